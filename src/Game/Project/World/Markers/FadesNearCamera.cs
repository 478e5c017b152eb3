namespace Vorn.Project;

/// <summary>What hangs in the world must not lie over the whole picture when the camera passes it.</summary>
[Needs(typeof(CanvasGroup))]
public sealed class FadesNearCamera : Component
{
    /// <summary>Metres: gone at the first, whole at the second.</summary>
    [Authored] private Vector2 _distances = new(2.5f, 4.3f);

    protected override void OnLateFrame()
    {
        if (Camera.Main is { } camera)
            Get<CanvasGroup>()!.Alpha = (Vector3.Distance(camera.Transform.Position, Transform.Position) - _distances.X) / (_distances.Y - _distances.X);
    }
}
