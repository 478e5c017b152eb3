namespace Vorn.Project;

/// <summary>A box of air that streams upwards, strong at the vent and weak at its end, and takes loose things along.</summary>
public sealed class AirVent : Component
{
    [Authored] private float targetHeight = 5;

    /// <summary>Metres a second.</summary>
    [Authored] private float startWindSpeed = 10;
    [Authored] private float endWindSpeed = 2;

    /// <summary>Leaves everything its own speed beside that of the wind.</summary>
    [Authored] private bool isSideWays;
    [Authored] private float boxWidth = 1;
    [Authored] private float boxLength = 1;

    private readonly Collider[] _found = new Collider[32];

    protected override void OnStep()
    {
        var up = Transform.Up;
        var count = Physics.InBox(Transform.Position + up * targetHeight / 2, new(boxWidth / 2, targetHeight / 2, boxLength / 2), Transform.Rotation, _found);
        for (var i = 0; i < count; i++)
        {
            if (_found[i].Body is not { IsKinematic: false } body)
                continue;
            var height = Vector3.Dot(body.Position - Transform.Position, up) / targetHeight;
            var wind = float.Lerp(startWindSpeed, endWindSpeed, Math.Clamp(height, 0, 1));
            var kept = isSideWays ? body.Velocity : body.Velocity - body.Velocity * up;
            var change = up * wind + kept - body.Velocity;
            if (change.Length() is > 1e-5f and var strength)
                body.Push(change * MathF.Min(1, MathF.Abs(wind) / strength), ForceKind.VelocityChange);
        }
    }
}
