/*
 * Gathers contacts between steps and turns them into one GroundState. Touch sums up normals and
 * contacts and notes each surface; TakeOverGround makes those surfaces current. ProbeGround
 * corrects the contact count by a cast downwards, so it has to come before ReadGround, whose
 * result ApplyGroundModifiers then narrows. Landing and the counters for time on and off the
 * ground build on that.
 */
namespace Vorn.Project.Pawn;

/// <summary>What the pawn stands on.</summary>
public sealed partial class PawnMotor
{
    /// <summary>How strongly a probe that finds ground bends the way towards it.</summary>
    private const float SnapStrength = 0.3f;

    /// <summary>Steps after a jump in which ground does not catch the pawn again.</summary>
    private const int StepsToLeaveGround = 2;

    /// <summary>
    /// Shared by all motors, so it must stay empty.
    /// </summary>
    private static readonly List<Ground> _emptyGroundModifiers = [];

    private readonly RayHit[] _cachedHits = new RayHit[10];
    private readonly List<Ground> _groundModifiers = [];
    /// <summary>
    /// Filled by contacts, kept apart from the list in use until TakeOverGround.
    /// </summary>
    private readonly List<Ground> _incomingGroundModifiers = [];
    /// <summary>
    /// A sum while contacts come in, not a unit vector; ReadGround normalises it.
    /// </summary>
    private Vector3 _groundedLastFrameNormal;
    private int _groundedContactCount;
    private bool _groundedLastFrameState;
    private bool _isGroundSafeForRespawn;
    private int _numFramesSinceGrounded;
    private int _numFramesGrounded;
    private float _timeSinceGrounded;
    private float _timeSinceFloating;
    private float _cachedAirReactivenessMultiplier = 1;

    private struct GroundState
    {
        public Vector3 Normal;
        public bool Grounded;
        public float MaxSpeed;
        public float Grip;
        public float Drag;
        /// <summary>Above 0 when the pawn faces uphill.</summary>
        public float GroundInclination;
        public float AirReactivenessMultiplier;
    }

    /// <summary>Right in frame code; between the motor's step and the simulation it is always false.</summary>
    public bool Grounded => _groundedContactCount > 0;
    public float TimeSinceGrounded => _timeSinceGrounded;

    void IContactHandler.OnContactEnter(Contact contact) => Touch(contact);

    void IContactHandler.OnContactStay(Contact contact) => Touch(contact);

    private void Touch(Contact contact)
    {
        if (!_active)
            return;
        var entity = contact.Other.Entity;
        // Reported before the slope test, so walls count too. Parents are searched before
        // children.
        if ((entity.GetInParents<IAttackable>() ?? entity.GetInChildren<IAttackable>()) is { } attackable)
            OnCollidedWithAttackable?.Invoke(attackable, contact.Points[0].Position, contact.Other, contact.Points[0].Normal.Y);
        // Cosine of the steepest walkable slope: 60 degrees would give 0.5, and a normal must
        // point up at least about that much.
        var steepest = MathF.Cos(_config.MaxSlopeAngle * MathF.PI / 180);
        var up = Vector3.Transform(Vector3.UnitY, _rigidbody.Rotation);
        var count = 0;
        foreach (var point in contact.Points)
        {
            // Both get each point before the slope test, since they look at surfaces that do not
            // count as ground.
            _lowStep.Notice(point, steepest, _lastWorldMoveDir);
            _steepSurface.Notice(point, steepest);
            // A point is dropped only if it is too steep both for the body's own up and for the
            // world's. A tilted pawn therefore keeps the ground it is aligned to.
            if (!(steepest < Vector3.Dot(point.Normal, up)) && !(steepest <= point.Normal.Y))
                continue;
            count++;
            _groundedLastFrameNormal += point.Normal;
        }
        if (count == 0)
            return;
        _groundedContactCount += count;

        var modifier = entity.GetInChildren<GroundModifier>();
        // Ground without a modifier is safe. With several contacts the last walkable one decides.
        _isGroundSafeForRespawn = modifier is not { IsSafeForRespawn: false };
        // A rail or zipline goes before a modifier, and that before the default.
        var id = entity.Get<IGrindObject>() != null ? _grindModifierConfig : modifier != null ? modifier.ConfigOrDefault : GroundModifier.DefaultConfig;
        _incomingGroundModifiers.Add(new(id, _config.GroundBehaviours.GetConfig(id), _groundAudio?.GetGroundAudio(id)));
    }

    private void TakeOverGround()
    {
        // Without new contacts the old ground stays in force, so a pawn in the air keeps its
        // modifiers.
        if (_incomingGroundModifiers.Count == 0)
            return;
        _groundModifiers.Clear();
        _groundModifiers.AddRange(_incomingGroundModifiers);
        _incomingGroundModifiers.Clear();
    }

    /// <summary>
    /// Looks below the feet. It keeps a pawn on the ground that runs over a crest, and unmasks a single contact
    /// that is only the edge of something.
    /// </summary>
    private void ProbeGround(Vector3 up)
    {
        if (!FindGround(up, out var hit))
        {
            // Two or more contacts are believed even without a hit from the probe.
            if (_groundedContactCount == 1)
                _groundedContactCount = 0;
            _isGroundSafeForRespawn = false;
            return;
        }
        if (_timeSinceGrounded <= 0 && !_jumpState.JumpQueued)
            CollectPlatforms(hit);

        // Catches a pawn that has just lost contact, unless it is fast, dazed, has just jumped or
        // finds the slope too steep. The speed is kept and only the direction bends: running level
        // at 5 over flat ground becomes about 4.79 forward and 1.44 down.
        var velocity = _rigidbody.Velocity;
        var speed = velocity.Length();
        if (_numFramesSinceGrounded > 1 || _groundedContactCount != 0 || speed >= _config.MaxSnapToGroundSpeed
            || hit.Normal.Y < MathF.Cos(_config.MaxSlopeAngle * MathF.PI / 180)
            || _jumpState.NumFramesSinceLastJump <= StepsToLeaveGround || Modifiers.Dazed)
            return;
        (_groundedContactCount, _groundedLastFrameNormal) = (1, hit.Normal);
        if (_config.SnapToGround && MayMove)
            _rigidbody.Velocity = speed * (velocity.Unit() - SnapStrength * hit.Normal).Unit();
    }

    private bool FindGround(Vector3 up, out RayHit nearest)
    {
        nearest = default;
        if (!Modifiers.GroundCheckEnabled)
            return false;
        // Starts above the feet and ends below them. With an upright pawn and a trace distance of
        // 0.4, the sphere's centre goes from 1.2 above the position to 0.2 below.
        var origin = _rigidbody.Position + up + new Vector3(0, 0.5f * _config.GroundTraceDistance, 0);
        var count = Physics.SphereAll(origin, _config.GroundTraceRadius, -up, _cachedHits, _config.GroundTraceDistance + 1, _config.GroundLayerMask);
        for (var i = 0; i < count; i++)
            if (_cachedHits[i].Body != _rigidbody && !IsInFlight(_cachedHits[i]))
            {
                nearest = _cachedHits[i];
                return true;
            }
        return false;
    }

    /// <summary>What was just thrown is no ground.</summary>
    private static bool IsInFlight(in RayHit hit) => hit.Body is { IsKinematic: false } body && body.Get<CarryableObject>() is { State: not CarryableState.Idle };

    private GroundState ReadGround()
    {
        // In the air the normal is zero, which makes the inclination 0 as well. Facing up a slope
        // of 30 degrees it is 0.5.
        var normal = Grounded ? _groundedLastFrameNormal.Unit() : Vector3.Zero;
        return new()
        {
            Normal = normal,
            Grounded = Grounded,
            MaxSpeed = CurrentMaxMoveSpeed,
            Grip = _config.BaseGripFactor,
            Drag = _config.Drag * Modifiers.GroundFrictionMultiplier,
            GroundInclination = -Vector3.Dot(normal, Forward),
            AirReactivenessMultiplier = 1,
        };
    }

    private Vector3 Forward => Vector3.Transform(Vector3.UnitZ, _rigidbody.Rotation);

    private void ApplyGroundModifiers(ref GroundState ground)
    {
        foreach (var entry in _groundModifiers)
        {
            if (entry.Config is not { } config || (!_config.AppliesGroundModifiers && !config.AlwaysApplies))
                continue;
            // The last applicable entry decides here, while the limits below take the strictest:
            // grips of 0.8 and 0.3 give 0.3.
            ground.AirReactivenessMultiplier = config.AirReactivenessMultiplier;
            ground.MaxSpeed = MathF.Min(ground.MaxSpeed, config.MaxSpeed);
            ground.Grip = MathF.Min(ground.Grip, config.GripFactor);
            ground.Drag = MathF.Max(ground.Drag, config.Drag);
        }
    }

    private void ExecuteGroundLanding(in GroundState ground)
    {
        if (_config.Mode == PawnMotorMode.Vehicle)
        {
            if (ground.GroundInclination < 0 && MayMove)
            {
                var range = _config.LandingDisinclinationSpeedBoostRange;
                // The boost grows with the downhill slope. At a maximum angle of 45 degrees the
                // far end is -0.5, so an inclination of -0.25 gives the middle of the range.
                var boost = MathUtilities.Remap(ground.GroundInclination, 0, -MathUtilities.Remap(_config.MaxSlopeAngle, 0, 90, 0, 1), range.X, range.Y);
                _rigidbody.Velocity += boost * Forward.AlongPlane(ground.Normal);
            }
            if (_config == _floatingVehicleMotorConfig)
                SetMotorConfig(_cachedVehicleMotorConfig, _groundAudio);
        }
        EndDazeOnGrounded();
        OnGrounded?.Invoke();
    }

    private void CountGroundedTime(bool grounded, bool playerHasControl)
    {
        // Asked before the counters below change.
        var canRecord = CanRecordSafePosition(grounded, playerHasControl);
        _timeSinceFloating = IsFloating ? 0 : _timeSinceFloating + Time.UnscaledDelta;
        if (grounded)
        {
            _numFramesSinceGrounded = 0;
            _numFramesGrounded++;
            if (canRecord && _numFramesGrounded > StepsOfSafeGround)
                RecordSafePosition();
            // A contact right after take-off must not give the jump back, or the pawn could jump
            // again from the air as if from the ground.
            if (_jumpState.NumFramesSinceLastJump > StepsToLeaveGround)
                (_jumpState.NumJumpsSinceGrounded, _timeSinceGrounded) = (0, 0);
        }
        else
        {
            _numFramesGrounded = 0;
            _numFramesSinceGrounded++;
            _timeSinceGrounded += Time.UnscaledDelta;
            if (!IsInsideWindFlow)
                RescueFromHangingInTheAir();
        }
        if (IsInsideWindFlow)
            ApplyWind();
        // A jump soon after landing would leave before the count above is reached, so the place is
        // recorded now.
        if (_jumpState.JumpQueued && canRecord && _numFramesGrounded is > 0 and <= StepsOfSafeGround)
            RecordSafePosition();
    }
}
