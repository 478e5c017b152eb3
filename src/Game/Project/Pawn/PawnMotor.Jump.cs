/*
 * Jump only notes a wish; UpdateJump ages it each step and carries it out once CanJump agrees. An
 * ejection goes first, then a jump used up from outside, then a regular jump. ExecuteJump sets the
 * speed and tells the figure and the listeners, except on a zipline, where LeaveZipline takes
 * over. CountJump ends each of these jumps and restarts the counters that keep the ground from
 * catching the pawn.
 */
namespace Vorn.Project.Pawn;

/// <summary>Jumps: asked for at any time, done at the first step that allows them.</summary>
public sealed partial class PawnMotor
{
    private enum JumpType { Unknown, RegularJump, Ejection }

    private struct JumpState
    {
        public int NumJumpsSinceGrounded;
        public int NumFramesSinceLastJump;
        public bool JumpQueued;
        public float JumpQueueTimer;
        public float TimeSinceLastJump;
    }

    private JumpState _jumpState;

    /// <summary>The next step counts the first jump as used: the pawn left a wind flow through its top.</summary>
    private bool _consumeFirstJumpExternally;

    public int NumFramesSinceLastJump => _jumpState.NumFramesSinceLastJump;

    public void Jump()
    {
        if (IsZiplining && Time.Now - _grindingState.InitTime < _config.GrindIgnoreJumpInputAfterInitDuration)
            return;
        // The wish alone lets go of the platforms, even if it lapses without a jump.
        _platforms.Clear();
        // Within the grace period after an ejection the press earns the bonus and queues nothing.
        // Putting the end at negative infinity lets only one press count.
        if (_ejectionState.EjectionInfo.TimedJumpEnabled && Time.Now <= _ejectionState.GracePeriodExpirationTime)
        {
            _ejectionState.GrantGracePeriodTimedJumpBonus = true;
            _ejectionState.GracePeriodExpirationTime = double.NegativeInfinity;
            return;
        }
        (_jumpState.JumpQueued, _jumpState.JumpQueueTimer) = (true, 0);
        (_ejectionState.JumpQueued, _ejectionState.JumpQueueTimer) = (true, 0);
    }

    private void UpdateJump(in GroundState ground, in MoveInput input, bool willHitEjection, ref PawnGraphicsFrameState frame)
    {
        _jumpState.NumFramesSinceLastJump++;
        _jumpState.TimeSinceLastJump += Time.UnscaledDelta;
        if (_jumpState.JumpQueued)
        {
            _jumpState.JumpQueueTimer += Time.UnscaledDelta;
            // With a queue time of 0.15 s and steps of 0.02 s, a wish is tried for seven steps and
            // lapses in the eighth.
            _jumpState.JumpQueued = _jumpState.JumpQueueTimer <= _config.JumpQueueDuration;
        }
        if (_ejectionState.JumpQueued)
        {
            _ejectionState.JumpQueueTimer += Time.UnscaledDelta;
            _ejectionState.JumpQueued = _ejectionState.JumpQueueTimer <= _config.EjectionCollisionPredictionTimeInSeconds;
        }

        // Taken and cleared before TryEject, whose early return would otherwise leave the flag for
        // a later step.
        var isUsedUp = _consumeFirstJumpExternally;
        _consumeFirstJumpExternally = false;
        var canJump = CanJump(ground.Grounded);
        if (TryEject(input, ref frame))
            return;
        // Sets the counters as after a first jump, without touching the velocity, and drops a
        // waiting wish.
        if (isUsedUp)
            (_jumpState.JumpQueued, _jumpState.NumJumpsSinceGrounded, _jumpState.NumFramesSinceLastJump) = (false, 1, 0);
        else if (canJump && _jumpState.JumpQueued && !willHitEjection && !Modifiers.Zapped && !InRagdollMode && !_ejectionState.GrantGracePeriodTimedJumpBonus)
            ExecuteJump(JumpType.RegularJump, CurrentJumpHeight, input, ref frame);
    }

    private bool CanJump(bool grounded)
    {
        var jumps = _jumpState.NumJumpsSinceGrounded;
        // Time since the ground or since floating, whichever is shorter, leaves room for a late
        // first jump.
        var coyote = _timeSinceGrounded <= _config.CoyoteAirDuration || _timeSinceFloating <= _config.CoyoteAirDuration;
        // A double jump needs exactly one jump before it. Who walks off an edge and waits too long
        // still has none, and gets no jump in the plain air.
        return grounded || IsGrinding
            || (coyote && jumps == 0)
            || ((_config.DoubleJumpEnabled || Modifiers.AllowDoubleJump) && jumps == 1)
            || (IsFloating && _jumpState.TimeSinceLastJump > _config.WindTurbineJumpSpamDelay);
    }

    private void ExecuteJump(JumpType type, float height, in MoveInput input, ref PawnGraphicsFrameState frame)
    {
        if (IsZiplining)
        {
            LeaveZipline(input);
            return;
        }
        // Off a rail the pawn heads where the stick points, or straight ahead if the stick gives
        // next to nothing.
        if (IsGrinding)
        {
            _grindingState.StopGrinding();
            var up = Vector3.Transform(Vector3.UnitY, _rigidbody.Rotation);
            var wanted = input.WorldMoveDirection.AlongPlane(up);
            _lastWorldMoveDir = wanted.Length() > 0.001f ? wanted : Forward;
        }
        else
            _lastZiplineIntentionallyDetachedFrom = null;

        // For a jump speed of 5: falling at 3 gets a push of 8. Rising at 2 gets 5 on a first jump
        // and ends at 7, or 3 on a second and ends at 5. A second jump while rising at 6 adds
        // nothing.
        var rising = _rigidbody.Velocity.Y;
        var speed = PhysicsUtilities.JumpVelocityWithDefaultGravity(height);
        // A first jump adds to a rise, a second one only fills up to its own speed.
        var push = rising <= 0 ? speed - rising : _jumpState.NumJumpsSinceGrounded <= 0 ? speed : MathF.Max(speed - rising, 0);
        if (MayMove)
            _rigidbody.Velocity += new Vector3(0, push, 0);
        // After the push, which depends on the old count, and before the figure is told, as a
        // count above 1 marks an air jump.
        CountJump();

        if (type == JumpType.Ejection)
            frame.EjectionInfo = _ejectionState.EjectionInfo.IsSuperEjection ? EjectionInfo.SuperEjection : EjectionInfo.RegularEjection;
        else if (type == JumpType.RegularJump)
            frame.DidRegularJumpThisFrame = true;
        else
            Log.Warning($"Unknown jump type {type} handled. VFX/SFX may not trigger as intended.");
        frame.DidAirJumpThisFrame = _jumpState.NumJumpsSinceGrounded > 1;
        OnJumped?.Invoke(_jumpState.NumJumpsSinceGrounded);
    }

    /// <summary>Lets go in the direction of the ride, without a jump upwards.</summary>
    private void LeaveZipline(in MoveInput input)
    {
        SetLastZiplineIntentionallyDetachedFrom();
        // Both the bar and the speed are taken while the ride is still on. A slow ride is lifted
        // to the minimum speed.
        var speed = MathF.Max(_config.MinGrindJumpForwardSpeed, _grindingState.Velocity.Length());
        _grindingState.StopGrinding();
        // From 0 CountJump brings this to 1, so the release counts as the first jump and a double
        // jump may follow.
        _jumpState.NumJumpsSinceGrounded = 0;
        CountJump();
        if (MayMove)
            _rigidbody.Velocity = _grindingState.LastGrindDirection * speed;
        OnJumped?.Invoke(1);
    }

    private void CountJump()
    {
        // Keeps one wish from causing a second jump in the next step.
        _jumpState.JumpQueued = false;
        (_jumpState.TimeSinceLastJump, _jumpState.NumFramesSinceLastJump) = (0, 0);
        _jumpState.NumJumpsSinceGrounded++;
    }
}
