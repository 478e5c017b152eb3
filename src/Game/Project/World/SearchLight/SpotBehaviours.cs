namespace Vorn.Project.LookAtSpotLight;

/// <summary>Decides where a search light wants to point.</summary>
public interface ISpotBehaviour
{
    /// <summary>Pitch and yaw in degrees, as seen from what the light hangs on.</summary>
    Vector2 GetEulerXY();
}

public interface ISpotLookTarget
{
    /// <summary>None when it is gone.</summary>
    Vector3? WorldPos { get; }
}

/// <summary>Sweeps along two curves, again and again, also while it gives way to something else.</summary>
public sealed class SpotAnimationBehaviour(LookAtSpotAnimationBehaviourConfig config) : ISpotBehaviour
{
    private readonly float _length = MathF.Max(config.Pitch.LastTime, config.Yaw.LastTime);
    private float _time;

    public Vector2 GetEulerXY()
    {
        var aim = new Vector2(config.Pitch.Evaluate(_time), config.Yaw.Evaluate(_time));
        _time += Time.Delta;
        if (_time > _length)
            _time = _length > 0 ? _time % _length : 0;
        return aim;
    }
}

public sealed class SpotLookAtBehaviour(ISpotLookTarget lookAtTarget, Transform transform, Transform? parentTransform) : ISpotBehaviour
{
    public readonly record struct TransformLookTarget(Transform TargetTransform) : ISpotLookTarget
    {
        public Vector3? WorldPos => Alive(TargetTransform) ? TargetTransform.Position : null;
    }

    public readonly record struct PositionLookTarget(Vector3 Position) : ISpotLookTarget
    {
        public Vector3? WorldPos => Position;
    }

    public Vector2 GetEulerXY() => GetTargetEulerAngles(LocalDirection());

    /// <summary>Up counts as negative pitch, right as positive yaw.</summary>
    public static Vector2 GetTargetEulerAngles(Vector3 localDirection)
    {
        var flat = localDirection.Flat();
        if (flat.LengthSquared() * localDirection.LengthSquared() < 1e-30f)
            return default;
        var pitch = flat.AngleTo(localDirection);
        return new(localDirection.Y > 0 ? -pitch : pitch, MathF.Atan2(flat.X, flat.Z) * 180 / MathF.PI);
    }

    private Vector3 LocalDirection()
    {
        if (lookAtTarget.WorldPos is not { } target)
            return Vector3.UnitZ;
        var direction = (target - transform.Position).Unit();
        return parentTransform == null ? direction : Vector3.Transform(direction, Quaternion.Inverse(parentTransform.Rotation));
    }
}
