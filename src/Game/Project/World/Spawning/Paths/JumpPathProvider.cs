namespace Vorn.Project;

/// <summary>The way of a jump, forwards from here: who jumps at the first thing meets them all.</summary>
public sealed class JumpPathProvider : SpawnPathProvider
{
    private const float SmallestSpacing = 0.1f;

    [Authored] private float _height = 5;

    /// <summary>How much higher the landing lies.</summary>
    [Authored] private float _heightOffset;
    [Authored] private float _speed = 8;

    public override IEnumerable<(Vector3 Position, Quaternion Rotation)> GetSpawnLocations(PathSpawnSettings settings)
    {
        var gravity = Physics.Gravity.Y;
        var rise = PhysicsUtilities.JumpVelocity(_height, gravity);
        var (from, forward) = (Transform.Position, Transform.Forward * _speed);
        // Without a number there is no landing, and no time comes before it.
        var landing = (-rise - MathF.Sqrt(rise * rise + 2 * gravity * _heightOffset)) / gravity;
        var end = float.IsNaN(landing) ? 0 : MathF.Min(settings.MaxDistance / _speed, landing);
        var step = MathF.Max(settings.Spacing, SmallestSpacing) / _speed;
        for (var time = settings.StartOffset / _speed; time < end; time += step)
            yield return (from + new Vector3(forward.X * time, rise * time + gravity * time * time / 2, forward.Z * time), Quaternion.Identity);
    }

    internal void SetUp(float height, float heightOffset, float speed) => (_height, _heightOffset, _speed) = (height, heightOffset, speed);
}
