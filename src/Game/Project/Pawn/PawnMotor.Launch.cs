/*
 * Throws the pawn when a launch pad reports an impact, and shortens a fast fall so that it ends on
 * the surface below. EjectionImpact only stores the pad's data and a flag; TryEject spends them
 * later and picks the regular or the timed height. WillHitEjection looks ahead for a pad, and
 * OnStep hands its answer to PredictLanding and to the jump update. PredictLanding rewrites the
 * body's velocity, so whatever needs the real falling speed must read it before.
 */
using LaunchInfo = Vorn.Project.EjectionInfo;

namespace Vorn.Project.Pawn;

/// <summary>Launch pads, and what keeps a fast pawn from passing through the ground.</summary>
public sealed partial class PawnMotor
{
    private struct EjectionState
    {
        public bool HasImpact;
        public bool JumpQueued;
        public float JumpQueueTimer;
        public double GracePeriodExpirationTime;
        public bool GrantGracePeriodTimedJumpBonus;
        public LaunchInfo EjectionInfo;
    }

    /// <summary>
    /// Negative infinity lies before any Time.Now, so no grace period is open until a pad has been
    /// hit.
    /// </summary>
    private EjectionState _ejectionState = new() { GracePeriodExpirationTime = double.NegativeInfinity };

    /// <summary>Speed that a fall lost in this step to end on the ground. The figure lands as hard as it fell.</summary>
    private float _fallTakenAway;

    /// <summary>Takes effect in the next step.</summary>
    public void EjectionImpact(LaunchInfo ejectionInfo) => (_ejectionState.EjectionInfo, _ejectionState.HasImpact) = (ejectionInfo, true);

    /// <summary>
    /// The ray follows the velocity as far as the pawn gets in the prediction time: at 20 units a
    /// second and 0.1 s it looks 2 units ahead. A pawn that rises or moves level gets false without
    /// a ray.
    /// </summary>
    private bool WillHitEjection()
    {
        var velocity = _rigidbody.Velocity;
        return velocity.Y < 0
            && Physics.Ray(_rigidbody.Position, velocity, out var hit, velocity.Length() * _config.EjectionCollisionPredictionTimeInSeconds, triggers: true)
            && hit.Entity.Get<Ejection>() != null;
    }

    /// <summary>Shortens a long fall so that this step ends on the ground.</summary>
    private void PredictLanding(bool willHitEjection)
    {
        _fallTakenAway = 0;
        var velocity = _rigidbody.Velocity;
        // A way of more than 1 unit in a step is tested along its full length. A shorter one is
        // tested only when it drops more than 0.1, with a ray as long as the drop.
        var way = velocity.Length() * Time.Delta;
        var fall = MathF.Min(velocity.Y, 0) * Time.Delta;
        var isFar = way > 1;
        if ((!isFar && fall >= -0.1f) || !MayMove
            || !Physics.Ray(_rigidbody.Position, velocity, out var hit, isFar ? way : -fall, _config.GroundLayerMask) || hit.Body == _rigidbody)
            return;

        // Ground that rises or sinks adds its own vertical speed, so the pawn meets it where it
        // will be. A wall hit on a long way adds none.
        var lift = fall < -0.1f && (!isFar || hit.Normal.Y > 0) ? hit.Entity.GetInParents<Platforms.IMovable>()?.GetVelocity().Y ?? 0 : 0;
        // A long way is scaled as a whole to the distance of the hit: 0.5 units in 0.02 s give 25
        // units a second. A short one changes only Y, so the horizontal speed stays.
        var landing = isFar
            ? velocity.Unit() * (hit.Distance / Time.Delta) + new Vector3(0, lift, 0)
            : velocity with { Y = lift - hit.Distance / Time.Delta };
        if (!willHitEjection && TransitMode == TransitMode.Vehicle && velocity.Unit().AlongPlane(hit.Normal) is { Y: < 0 } slope)
            landing += slope * ((velocity.Length() - landing.Length()) * _projectionVelocityScaleCurve.Evaluate(Vector3.Dot(velocity.Unit(), hit.Normal)));
        _rigidbody.Velocity = landing;
        // From -30 to -10 gives 20.
        _fallTakenAway = landing.Y - velocity.Y;
    }

    /// <summary>True when a pad throws the pawn in this step; then no ordinary jump follows.</summary>
    private bool TryEject(in MoveInput input, ref PawnGraphicsFrameState frame)
    {
        ref var launch = ref _ejectionState;
        var target = launch.EjectionInfo.RegularEjectionTargetY;
        // The grace period pays out without a new impact, because the impact that opened it has
        // already cleared HasImpact. EjectionInfo still holds that pad's heights.
        if (launch.EjectionInfo.TimedJumpEnabled && launch.GrantGracePeriodTimedJumpBonus)
        {
            (launch.GrantGracePeriodTimedJumpBonus, launch.GracePeriodExpirationTime) = (false, double.NegativeInfinity);
            (target, frame.DidTimedEjection) = (launch.EjectionInfo.TimedEjectionTargetY, true);
        }
        else if (!launch.HasImpact)
            return false;
        else if (launch.EjectionInfo.TimedJumpEnabled && launch.JumpQueued)
        {
            // A jump queued before the impact earns the timed height at once, so no grace period
            // may stay open for a second throw.
            launch.GracePeriodExpirationTime = double.NegativeInfinity;
            (target, frame.DidTimedEjection) = (launch.EjectionInfo.TimedEjectionTargetY, true);
        }
        else if (launch.EjectionInfo.TimedJumpEnabled)
            launch.GracePeriodExpirationTime = Time.Now + _config.EjectionGracePeriodInSeconds;
        launch.HasImpact = false;

        // The target is a height in the world, not a jump height: target 12 from Y 9 gives a jump
        // of 3. At or above the target nothing is thrown, but the impact is still spent.
        var height = target - _rigidbody.Position.Y;
        if (height > 0)
        {
            KillVerticalVelocity();
            UseFloatingConfig();
            OnEjection?.Invoke();
            ExecuteJump(JumpType.Ejection, height, input, ref frame);
        }
        (_jumpState.JumpQueued, _jumpState.NumJumpsSinceGrounded, _jumpState.NumFramesSinceLastJump) = (false, 1, 0);
        // One counted jump makes ExecuteBaseMovementState choose MoveInAir even while ground is
        // still found, and the zeroed step count keeps TakeStep from pulling the pawn onto an
        // edge.
        return true;
    }

    /// <summary>A vehicle in the air handles differently until it lands.</summary>
    private void UseFloatingConfig()
    {
        // Without the last test a second call would store the floating config as the one to go
        // back to.
        if (TransitMode != TransitMode.Vehicle || _floatingVehicleMotorConfig == null || _config == _floatingVehicleMotorConfig)
            return;
        _cachedVehicleMotorConfig = _config;
        SetMotorConfig(_floatingVehicleMotorConfig, _groundAudio);
    }
}
