/*
 * Fills the frame state for the figure from the ground, the input and the body, then passes it to
 * Graphics. HandOverFrameState is the way in and needs Graphics to be present. AnimationVelocity
 * supplies a velocity for the legs that can differ from the real one on platforms and slippery
 * ground, and ShakeAmount a value from 0 to 1. The body itself is only read.
 */
namespace Vorn.Project.Pawn;

/// <summary>What the figure is told after each step.</summary>
public sealed partial class PawnMotor
{
    private void HandOverFrameState(in GroundState ground, in MoveInput input, ref PawnGraphicsFrameState frame)
    {
        frame.Grounded = ground.Grounded;
        (frame.Grinding, frame.Ziplining) = (IsGrinding, IsZiplining);
        frame.LocalSpaceVelocity = InRagdollMode ? default : AnimationVelocity(ground, input);
        frame.GrindDirection = _grindingState.LastGrindDirection;
        frame.TransitMode = TransitMode;
        frame.MaxMoveSpeed = _config.MaxMoveSpeed;
        // In the air the figure gets the shared empty list, though _groundModifiers still holds
        // the last ground.
        frame.GroundModifiers = ground.Grounded ? _groundModifiers : _emptyGroundModifiers;
        frame.AlignmentSpeed = ground.Grounded ? _config.VisualAlignSpeedGrounded : _config.VisualAlignSpeedAirborne;
        // Upright unless the ray below hits. Without a hit AlignmentLocalPosition keeps the value
        // it came in with.
        frame.AlignmentNormal = Vector3.UnitY;
        if (_config.VisualAlignToGround && ground.Grounded && !IsGrinding
            && Physics.Ray(_rigidbody.Position + new Vector3(0, 0.1f, 0), -Vector3.UnitY, out var hit, _config.VisualAlignCheckDistance, _config.GroundLayerMask))
            (frame.AlignmentNormal, frame.AlignmentLocalPosition) = (hit.Normal, Graphics!.Transform.PointToLocal(hit.Point));
        frame.VehicleShakeAmount = ShakeAmount(ground);
        Graphics!.UpdateFrameState(frame);
    }

    private Vector3 AnimationVelocity(in GroundState ground, in MoveInput input)
    {
        // A local copy; the correction for the air does not reach the body.
        var velocity = _rigidbody.Velocity;
        if (!ground.Grounded)
            velocity.Y -= _fallTakenAway;
        var back = Quaternion.Inverse(_rigidbody.Rotation);
        var local = Vector3.Transform(velocity, back);
        if (_platforms.Count > 0)
            return new(0, local.Y, SpeedOnPlatforms(velocity.Length(), input.HasMoveInput));
        // In the air it still has the grip of the ground that it has left.
        if (ground.Grip >= 1 || !ground.Grounded)
            return local;
        // Facing downhill, the slope is taken off the grip: grip 0.4 and inclination -0.3 leave a
        // factor of 0.05. Uphill or level, grip 0.4 gives 0.2.
        if (!input.HasMoveInput)
            return local * (0.5f * (Vector3.Dot(ground.Normal, Forward) > 0 ? MathF.Max(0, ground.Grip - MathF.Abs(ground.GroundInclination)) : ground.Grip));

        // On slippery ground the legs run as fast as the player wants, not as fast as the pawn gets along.
        var wanted = input.WorldMoveDirection.AlongPlane(ground.Normal).Unit();
        var speed = TargetSpeed(velocity.Length(), ground, input);
        // The last argument is 0 when the wanted way is straight ahead, 0.5 sideways and 1
        // straight back.
        if (_config.UseSteeringAcceleration)
            speed = SteepTurnSpeed(speed, velocity.Length(), velocity.AngleTo(wanted), MathUtilities.Remap(Vector3.Dot(wanted, Forward), 1, -1, 0, 1));
        return Vector3.Transform(wanted * speed, back);
    }

    /// <summary>
    /// Compares speeds, not directions, and adds up over the platforms. Standing 2 m from the
    /// centre of a disc turning at 1 rad/s, the pawn moves at 2 and is carried at 2, so the legs
    /// rest. Without input, a difference within one step of acceleration also counts as standing.
    /// </summary>
    private float SpeedOnPlatforms(float speed, bool hasMoveInput)
    {
        var sum = 0f;
        foreach (var platform in _platforms)
        {
            var relative = MathF.Abs(speed - platform.Velocity.Length());
            var carried = MathF.Abs(Vector3.Distance(_rigidbody.Position, platform.Position) * platform.AngularVelocity.Y);
            sum += hasMoveInput ? relative : Math.Clamp(MathF.Abs(relative - carried) - _config.MoveAcceleration * Time.Delta, 0, 100);
        }
        return sum;
    }

    /// <summary>
    /// Averages the two level axes: 3 and 4 give 3.5, and divided by 5 a shake of 0.7. From an
    /// average of 5 on it stays at 1.
    /// </summary>
    private float ShakeAmount(in GroundState ground)
    {
        var velocity = _rigidbody.Velocity;
        var speed = (MathF.Abs(velocity.X) + MathF.Abs(velocity.Z)) / 2;
        return IsGrinding || !ground.Grounded || ground.Drag <= 0 || speed <= 0.1f ? 0 : MathF.Min(speed / 5, 1);
    }
}
