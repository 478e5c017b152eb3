/*
 * Turns the ground, the input and the platforms into a velocity and a rotation.
 * ExecuteBaseMovementState chooses MoveOnGround or MoveInAir, writes the result only when MayMove
 * allows it, and then calls Turn. Turn leaves the body alone and stores a rotation, which
 * TurnAfterSteps applies after the simulation. TakeStep comes earlier in the same step, before the
 * ground is probed, so that the probe sees the raised position. Both ways of moving, and Turn,
 * read _platforms, which OnStep empties at its start.
 */
namespace Vorn.Project.Pawn;

/// <summary>One new velocity and one new turn for each step.</summary>
public sealed partial class PawnMotor
{
    private readonly SteepSurface _steepSurface = new();
    private LowStep _lowStep = null!;

    private void TakeStep()
    {
        // TakeTouch stands first so that it is called in every step, even when one of the other
        // conditions ends the method.
        if (!_lowStep.TakeTouch() || !MayMove || IsGrinding || !_moveInput.HasMoveInput || InRagdollMode || _jumpState.NumFramesSinceLastJump <= StepsToLeaveGround)
            return;
        var way = _moveInput.WorldMoveDirection.Flat().Unit();
        if (_lowStep.FindTop(way, _config.GroundLayerMask) is not { } top)
            return;
        _rigidbody.MoveTo(top);
        // The speed from before the bump.
        var speed = _velocityLastFrame.Flat();
        // The bump may have cost speed. With 5 along the way before and 1 now, the 5 comes back;
        // if the pawn is already as fast, nothing changes. The restored speed is flat, so vertical
        // speed is dropped with it.
        if (Vector3.Dot(speed, way) > Vector3.Dot(_rigidbody.Velocity, way))
            _rigidbody.Velocity = speed;
    }

    private void ExecuteBaseMovementState(in GroundState ground, in MoveInput input)
    {
        // Right after a jump the probe can still find ground. The jump count sends the pawn to
        // MoveInAir then, or the ground movement would work against the jump.
        var velocity = ground.Grounded && _jumpState.NumJumpsSinceGrounded < 1
            ? MoveOnGround(_rigidbody.Velocity, ground, input)
            : MoveInAir(_rigidbody.Velocity, ground, input);
        if (MayMove)
            _rigidbody.Velocity = velocity;
        // The hub's ferries go on behind a question, and whoever stands on one goes along.
        else if (!_rigidbody.IsKinematic && _platforms.Count > 0)
            _rigidbody.Velocity = GetPlatformsVelocity(default, default, 0, 0);
        if (_stepsToSetOff > 0)
            _stepsToSetOff--;
        Turn(ground, input);
    }

    private Vector3 MoveOnGround(Vector3 velocity, in GroundState ground, in MoveInput input)
    {
        // A raft that waited behind a popup goes on at full speed at once, and would slip away below the pawn.
        if (_stepsToSetOff > 0 && _platforms.Count > 0 && !_jumpState.JumpQueued)
            velocity = GetPlatformsVelocity(default, default, 0, 0);
        // The direction is laid into the ground's plane, so walking up or down a slope follows the
        // surface instead of pushing into it or off it.
        var direction = input.WorldMoveDirection.AlongPlane(ground.Normal);
        var wanted = direction.Unit();
        var speed = velocity.Length();
        var targetSpeed = TargetSpeed(speed, ground, input);
        var factor = 1f;
        if (_config.UseSteeringAcceleration)
        {
            // Straight ahead gives 0, sideways 0.5 and backwards 1; both steering curves are read
            // with this value.
            var turn = MathUtilities.Remap(Vector3.Dot(wanted, Forward), 1, -1, 0, 1);
            targetSpeed = SteepTurnSpeed(targetSpeed, speed, velocity.AngleTo(wanted), turn);
            factor = _config.SteeringAccelerationCurve.Evaluate(turn);
        }
        else
            factor = _config.AccelerationCurve.Evaluate(Vector3.Dot(velocity, wanted));

        // Without input the brake value takes the place of the acceleration, and the curve factor
        // has no say.
        var acceleration = (input.HasMoveInput ? factor * _config.MoveAcceleration : _config.BrakeDeacceleration) * DazedFactor();
        var target = wanted * targetSpeed;
        // On a platform the target is the platform's speed plus the walk, so a pawn without input
        // settles at the platform's speed and not at zero. A queued jump leaves this out.
        if (_platforms.Count > 0 && !_jumpState.JumpQueued)
            target = GetPlatformsVelocity(velocity, direction, acceleration * ground.Grip, CurrentMaxMoveSpeed);
        // Grip limits how fast the speed may change: acceleration 20, grip 0.5 and a step of 0.02
        // s allow a change of 0.2.
        velocity = velocity.Towards(target, acceleration * ground.Grip * Time.Delta);
        // Drag takes a share of the flat speed: a drag of 2 at 0.02 s takes 4 percent in a step.
        if (_config.AppliesGroundModifiers)
            velocity -= velocity.Flat() * (ground.Drag * Time.Delta);
        return velocity + GravityOnGround(velocity.Length(), ground, input) * Time.Delta;
    }

    /// <summary>
    /// Full throttle never asks for less than the ground's maximum and keeps extra speed up to
    /// MaxGroundedSpeed. With 10 and 20 as these limits, a speed of 8 aims at 10, 15 stays 15, and
    /// 25 aims at 20.
    /// </summary>
    private float TargetSpeed(float speed, in GroundState ground, in MoveInput input) => input.IsMaxThrottle
        ? MathF.Max(ground.MaxSpeed, MathF.Min(_config.MaxGroundedSpeed, speed))
        : input.InputStrength01 * ground.MaxSpeed;

    /// <summary>A fast vehicle keeps some of its speed through a steep turn.</summary>
    private float SteepTurnSpeed(float targetSpeed, float speed, float angle, float turn) =>
        angle > _config.MinSteepTurningAngle && angle < _config.MaxSteepTurningAngle && speed > CurrentMaxMoveSpeed
            ? speed + (speed - CurrentMaxMoveSpeed) * _config.SteepTurningCurve.Evaluate(turn)
            : targetSpeed;

    private float DazedFactor() => Modifiers.Dazed ? _config.DazedProgressCurve.Evaluate(Modifiers.DazedStatus.Progress01) : 1;

    /// <summary>Presses a standing pawn into the ground so that it does not creep, and lets slippery ground pull it down.</summary>
    private Vector3 GravityOnGround(float speed, in GroundState ground, in MoveInput input)
    {
        var gravity = Physics.Gravity;
        var pull = gravity;
        // Only the part of gravity along the normal is left, so nothing pulls a standing pawn down
        // the slope.
        if (!input.HasMoveInput)
            pull = gravity.AlongLine(ground.Normal);
        else if (ground.Grip < 1)
            pull = gravity * ground.Grip;

        // At full speed uphill gravity is left out altogether, or it would eat into the speed the
        // config wants to keep.
        if (speed >= ground.MaxSpeed && ground.GroundInclination > 0 && _config.MaintainMaxSpeedWhenGoingUpSlope)
            return Vector3.Zero;
        // Slippery ground pulls harder the less it grips and the steeper it is. Grip 0.5 on level
        // ground adds 0.75 of gravity; at an inclination of -0.5 it adds 1.125.
        if (ground.Grip < 1 && (!input.HasMoveInput || ground.GroundInclination < 0))
            pull += (1 - ground.Grip * ground.Grip) * (MathF.Abs(ground.GroundInclination) + 1) * gravity;
        return pull;
    }

    private Vector3 MoveInAir(Vector3 velocity, in GroundState ground, in MoveInput input)
    {
        // Until a move input has come, steering, air brake and drag are skipped and only gravity
        // acts, so the pawn keeps its flat speed.
        if (_hasReceivedMoveInputSinceGrinding)
        {
            var flat = velocity.Flat();
            // The larger of the present speed and the maximum is the goal, so full input steers a
            // fast pawn without slowing it: 12 stays 12 with a maximum of 8.
            var target = input.WorldMoveDirection.Flat().Unit() * (input.InputStrength01 * MathF.Max(flat.Length(), CurrentMaxMoveSpeed));
            var acceleration = (input.HasMoveInput ? _config.MoveAccelerationAir : _config.BrakeDeaccelerationAir) * DazedFactor();
            if (!ground.Grounded)
                acceleration *= _cachedAirReactivenessMultiplier;
            // Must come before the target, the fall limit and Turn, which all ask whether a
            // platform is there.
            FindPlatformsBelow();
            if (_platforms.Count > 0 && _config.InheritVelocityFromMovingPlatformDuringJump)
                target = GetPlatformsVelocity(velocity, input.WorldMoveDirection.Flat(), acceleration, CurrentMaxMoveSpeed).Flat();
            // Only the change made in this step is filtered. The speed the pawn already has stays
            // untouched.
            velocity += _steepSurface.WithoutPushInto(flat.Towards(target, acceleration * Time.Delta) - flat);
            if (_config.AppliesLastGroundModifiersInAir)
                velocity -= velocity.Flat() * (ground.Drag * Time.Delta);
        }
        velocity += Physics.Gravity * (Modifiers.GravityMultiplier * Time.Delta);
        // The limit is negative, so the larger value is the slower fall. Above a platform it
        // doesn't apply, and the pawn may fall faster.
        if (_platforms.Count == 0)
            velocity.Y = MathF.Max(velocity.Y, _downwardYMagnitudeCap);
        return velocity;
    }

    private void Turn(in GroundState ground, in MoveInput input)
    {
        var rotation = _rigidbody.Rotation;
        // The first platform is the one nearest to the entity that was hit, because AddPlatforms
        // climbs from there to the parents. The sum looks halfway between platform and pawn.
        var forward = _platforms.Count > 0 ? _platforms[0].Transform.Forward + Forward : Forward;
        Quaternion target;
        if (ground.Grounded)
        {
            var direction = (input.HasMoveInput ? input.WorldMoveDirection.AlongPlane(ground.Normal) : _lastWorldMoveDir).Flat();
            if (direction.LengthSquared() <= 0.001f)
                direction = forward.Flat();
            // On a platform that looks exactly the other way nothing is left of the two.
            if (direction.LengthSquared() < 1e-10f)
                direction = Forward.Flat();
            target = Angles.Facing(direction, Vector3.UnitY);
            if (_config.RotateWithPlatformEnabled && !input.HasMoveInput && _platforms.Count > 0)
                target *= _platforms[0].Rotation;
            // Kept so that a turn goes on to its end after the input has stopped.
            _lastWorldMoveDir = direction;
        }
        else
        {
            var direction = (_platforms.Count > 0 ? _lastWorldMoveDir
                : input.WorldMoveDirection != Vector3.Zero ? input.WorldMoveDirection : forward).Flat();
            // A direction that is zero or points straight up or down has no facing. The rotation
            // stored by the step before stays in place.
            if (direction.LengthSquared() < 1e-10f)
                return;
            // In the air the pawn's own up is used instead of the world's, so a tilt isn't
            // straightened before the landing.
            target = Angles.Facing(direction, Vector3.Transform(Vector3.UnitY, rotation));
        }
        var rate = ground.Grounded ? _config.TurnSpeed : _config.TurnSpeedInAir;
        _nextRotationForLatePhysicsUpdate = Quaternion.Normalize(rotation.Towards(target, rate * Time.Delta));
    }
}
