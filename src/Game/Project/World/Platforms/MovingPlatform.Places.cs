/*
 * Works out position and rotation for a phase from the share of its time that has passed, bent by
 * the phase's curve. Place hands the result to the body once the timer has advanced. The velocity
 * methods use the same calculation and compare it with where the body is at that moment, so a
 * rider gets the speed of the step under way.
 */
namespace Vorn.Project.Platforms;

/// <summary>Where the platform is at each moment of its phases.</summary>
public sealed partial class MovingPlatform
{
    /// <summary>
    /// The way from the body to where the timer wants it, over one step: 0.04 metres in 0.02
    /// seconds is 2 metres a second.
    /// </summary>
    public Vector3 GetVelocity() => IsMoving ? (PhasePosition(Phase!, RatioNow) - Position) / Time.Delta : default;

    public Vector3 GetPointVelocity(Vector3 point)
    {
        if (!IsMoving)
            return default;
        var turn = PhaseRotation(Phase!, RatioNow) * Quaternion.Inverse(Rotation);
        // It turns about its own place, which need not be its middle: an arm turns about its shoulder.
        return GetVelocity() + Vector3.Cross(Spin(turn), point - Position);
    }

    /// <summary>The shortest way round, as radians a second about an axis.</summary>
    internal static Vector3 Spin(Quaternion turn)
    {
        // A quaternion and its negative are the same turn, and a negative W means the long way
        // round. For 350 degrees, W is about -0.996; negated, it gives 10 degrees the other way.
        if (turn.W < 0)
            turn = -turn;
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        // The length of the axis is the sine of half the angle and W its cosine, hence the doubled
        // arctangent.
        return axis.Unit() * (2 * MathF.Atan2(axis.Length(), turn.W) / Time.Delta);
    }

    /// <summary>
    /// A phase without duration counts as complete, which also avoids dividing by zero.
    /// </summary>
    private float RatioNow => _phaseDurationTimer.GetDurationTime() > 0 ? _phaseDurationTimer.GetCurrentTime() / _phaseDurationTimer.GetDurationTime() : 1;

    private void Place(SequencePhase phase)
    {
        var ratio = _phaseDurationTimer.GetRatio();
        var (position, rotation) = (PhasePosition(phase, ratio), PhaseRotation(phase, ratio));
        // With a duration the body is moved there as a motion; without one it is put there
        // directly.
        if (phase.Duration > 0)
        {
            _platformRigidbody.MoveTo(position);
            _platformRigidbody.TurnTo(rotation);
        }
        else
            (_platformRigidbody.Position, _platformRigidbody.Rotation) = (position, rotation);
    }

    private Vector3 PhasePosition(SequencePhase phase, float ratio)
    {
        // The curve may leave the range from 0 to 1. From 0 to 10 metres a share of 1.1 gives 11
        // unclamped and 10 clamped.
        var share = phase.MovementCurve.Evaluate(ratio);
        return phase.ThisType switch
        {
            PhaseType.MoveFromAToBWithDuration or PhaseType.MoveFromAToBWithSpeed => Vector3.Lerp(phase.StartPosition!.Position, phase.EndPosition!.Position,
                phase.LerpMode == LerpMode.LerpUnclamped ? share : Math.Clamp(share, 0, 1)),
            PhaseType.RotateFromAToBWithDuration or PhaseType.RotateFromAToBWithSpeed => phase.StartPosition!.Position,
            PhaseType.MoveAlongPathWithDuration or PhaseType.MoveAlongPathWithSpeed => phase.Path!.PointAt(share),
            _ => Position,
        };
    }

    private Quaternion PhaseRotation(SequencePhase phase, float ratio)
    {
        var share = phase.MovementCurve.Evaluate(ratio);
        switch (phase.ThisType)
        {
            case PhaseType.MoveAlongPathWithDuration or PhaseType.MoveAlongPathWithSpeed:
                return Along(phase.Path!.DirectionAt(share));
            case PhaseType.RotateFromAToBWithDuration or PhaseType.RotateFromAToBWithSpeed:
                return Quaternion.Slerp(phase.StartPosition!.Rotation, phase.EndPosition!.Rotation, share);
        }
        // Only moves from A to B come this far with a choice: they face their way or keep the
        // platform's alignment.
        if (phase.Orientation != OrientationType.PathDirection)
            return AlignedRotation();
        var wanted = Along(phase.EndPosition!.Position - phase.StartPosition!.Position);
        // Smoothed, it turns from the present rotation by a limited amount a call, 90 times the
        // step unless a positive harshness is set, so the result hangs on the calls before and not
        // just on the ratio.
        return phase.OrientationSmoothing == OrientationSmoothing.None ? wanted
            : Rotation.Towards(wanted, (phase.SmoothingHarshness > 0 ? phase.SmoothingHarshness : 90) * Time.Delta);
    }

    /// <summary>
    /// No way means no direction to face, so the rotation stays.
    /// </summary>
    private Quaternion Along(Vector3 way) => way == default ? Rotation : Angles.Facing(way, Vector3.UnitY);

    private Quaternion AlignedRotation() => _platformRotationAlignment switch
    {
        PlatformRotationAlignment.Local => _initialLocalRotation * (Transform.Parent?.Rotation ?? Quaternion.Identity),
        PlatformRotationAlignment.RootParent => Transform.Parent?.Rotation ?? Rotation,
        _ => Rotation,
    };
}
