namespace Vorn.Project;

/// <summary>Something like a sun that wanders along a path as the day's stars come in.</summary>
public sealed class StarProgressRotator : Component
{
    [Authored] private SplinePath _pathCreator = null!;

    /// <param name="progress">Share of the path; beyond its end it begins anew.</param>
    public void RotateSun(float progress) =>
        Transform.Rotation = Angles.Facing(Transform.Position - _pathCreator.PointAt(progress - MathF.Floor(progress)), Transform.Up);

    protected override void OnCreated() => RotateSun(GameSceneController.Instance!.WordActivityController.DailyWordStarProgress);
}
