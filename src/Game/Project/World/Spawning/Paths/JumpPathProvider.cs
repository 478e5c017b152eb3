namespace Vorn.Project;

/// <summary>The way of a jump, forwards from here: who jumps at the first thing meets them all.</summary>
public sealed class JumpPathProvider : SpawnPathProvider
{
    private const float SmallestSpacing = 0.1f;

    [Authored] private float _height = 5;

    /// <summary>How much higher the landing lies.</summary>
    [Authored] private float _heightOffset;
    [Authored] private float _speed = 8;

    public override IEnumerable<(Vector3 Position, Quaternion Rotation)> GetSpawnLocations(PathSpawnSettings settings) =>
        Arc(Transform.Position, Transform.Forward, _height, _heightOffset, _speed, settings).Select(static place => (place, Quaternion.Identity));

    public static IEnumerable<Vector3> Arc(Vector3 from, Vector3 way, float height, float heightOffset, float speed, PathSpawnSettings settings)
    {
        var gravity = Physics.Gravity.Y;
        var rise = PhysicsUtilities.JumpVelocity(height, gravity);
        var forward = way * speed;
        // Without a number there is no landing, and no time comes before it.
        var landing = (-rise - MathF.Sqrt(rise * rise + 2 * gravity * heightOffset)) / gravity;
        var end = float.IsNaN(landing) ? 0 : MathF.Min(settings.MaxDistance / speed, landing);
        var step = MathF.Max(settings.Spacing, SmallestSpacing) / speed;
        for (var time = settings.StartOffset / speed; time < end; time += step)
            yield return from + new Vector3(forward.X * time, rise * time + gravity * time * time / 2, forward.Z * time);
    }
}
