using Vorn.Project.Platforms;

namespace Vorn.Project.Pawn;

/// <summary>Riding on things that move.</summary>
public sealed partial class PawnMotor
{
    private readonly List<IMovable> _platforms = new(2);

    /// <summary>It stands on something that moves, or will.</summary>
    public bool IsCarried => _platforms.Count > 0;

    private void CollectPlatforms(in RayHit hit)
    {
        var lift = AddPlatforms(hit.Entity);
        if (_config.MaxGroundDistanceBeforePlatformed <= MathF.Max(hit.Distance + MathF.Min(lift, 0), 0))
            _platforms.Clear();
    }

    private void FindPlatformsBelow()
    {
        if (_platforms.Count == 0
            && Physics.Ray(_rigidbody.Position + Vector3.Transform(Vector3.UnitY, _rigidbody.Rotation), -Vector3.UnitY, out var hit, _config.GroundTraceDistance + 3, _config.GroundLayerMask)
            && hit.Body is { } body && body != _rigidbody)
            AddPlatforms(body.Entity);
    }

    /// <summary>All that move on an entity and above it; answers how fast they rise together.</summary>
    private float AddPlatforms(Entity entity)
    {
        var lift = 0f;
        for (var at = entity.Transform; at != null; at = at.Parent)
            if (at.Entity.Get<IMovable>() is { } platform)
            {
                _platforms.Add(platform);
                lift += platform.GetVelocity().Y;
            }
        return lift;
    }

    private Vector3 GetPlatformsVelocity(Vector3 velocity, Vector3 moveDirection, float acceleration, float topSpeed)
    {
        var sum = CalculateMovementVelocity(topSpeed, acceleration, moveDirection, velocity);
        foreach (var platform in _platforms)
            sum += platform.GetPointVelocity(_rigidbody.Position);
        return sum;
    }

    private Vector3 CalculateMovementVelocity(float topSpeed, float speedSmoothing, Vector3 movementInput, Vector3 currentVelocity)
    {
        var speed = currentVelocity.Flat().Length();
        var reached = speed + Math.Clamp(speedSmoothing, 0, 1) * (movementInput.LengthSquared() - speed);
        // A curve that lets it start quickly doesn't make it faster than on the ground.
        return movementInput * (MathF.Min(1, _config.AccelerationCurve.Evaluate(reached)) * topSpeed);
    }
}
