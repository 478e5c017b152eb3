/*
 * Sets the order of a physics step, on which the other methods rely. OnStep first shortens falls
 * and climbs low edges, then probes the ground, then handles jumps, and last either grinds or
 * moves. The stages hand velocity on through the body itself, so each one sees what the one before
 * wrote, and moving one changes the result of the rest. Ground and input travel as local copies
 * that are adjusted on the way. The rotation is only stored during the step, and a coroutine
 * applies it after the simulation.
 */
namespace Vorn.Project.Pawn;

/// <summary>
/// Moves the pawn. All its work is done in the physics step: what stands under the pawn, one new velocity, jumps,
/// and the turn towards where it goes. Others only set values, which count from the next step.
/// </summary>
[RunOrder(100)]
[Needs(typeof(Body))]
public sealed partial class PawnMotor : Component, IContactHandler, IForecast
{
    /// <summary>Until all that waited behind a popup moves again.</summary>
    private const int StepsToSetOff = 3;

    [Authored] private PawnMotorConfig? _defaultConfig;
    [Authored] private PawnMotorConfig? _floatingVehicleMotorConfig;
    [Authored] private GroundModifierId? _grindModifierConfig;
    [Authored] private GroundAudioCollectionConfig? _defaultGroundAudio;
    [Authored] private LayerMask _grindingHitCheckLayers;
    [Authored] private Vector3 _grindAttachOffset;
    [Authored] private Vector3 _ziplineAttachOffset = new(0, 1.75f, 0);

    /// <summary>How much of the speed lost by a landing vehicle goes on down the slope.</summary>
    [Authored] private Curve _projectionVelocityScaleCurve = Curve.Constant(0);

    private Body _rigidbody = null!;
    private PawnMotorConfig _config = null!;
    private GroundAudioCollectionConfig? _groundAudio;
    /// <summary>
    /// The config that was in use, or was asked for, when the floating one took its place.
    /// </summary>
    private PawnMotorConfig? _cachedVehicleMotorConfig;
    private GrindingMotorState _grindingState = null!;
    /// <summary>
    /// Filled by Turn and SetRotation, and put on the body by TurnAfterSteps.
    /// </summary>
    private Quaternion _nextRotationForLatePhysicsUpdate = Quaternion.Identity;
    /// <summary>
    /// Negative: the lowest vertical speed that MoveInAir allows when no platform is below.
    /// </summary>
    private float _downwardYMagnitudeCap;
    private MoveInput _moveInput;
    private Vector3 _lastWorldMoveDir;
    /// <summary>
    /// What Move left on the body before the simulation ran. TakeStep compares it with the speed
    /// after a bump.
    /// </summary>
    private Vector3 _velocityLastFrame;
    private bool _active = true;
    private bool _screenActive;
    private int _stepsToSetOff;
    private bool _hasReceivedMoveInputSinceGrinding;

    /// <summary>A launch pad threw the pawn.</summary>
    public event Action? OnEjection;
    public event Action<int>? OnAttackedByOther;

    /// <summary>With the first point of touch, and how much its surface looks up.</summary>
    public event Action<IAttackable, Vector3, Collider, float>? OnCollidedWithAttackable;
    public event Action<int>? OnJumped;
    public event Action? OnGrindStarted;
    public event Action? OnGrounded;
    public event Action? OnFloating;
    public event Action? OnGrindingHit;

    /// <summary>One frame of what the player wants.</summary>
    public record struct MoveInput
    {
        public bool HasMoveInput;
        public float InputStrength01;

        /// <summary>Relative to the camera; neither flat nor of length 1.</summary>
        public Vector3 WorldMoveDirection;
        public bool IsMaxThrottle;
        public bool InControl;
    }

    public PawnMotorModifiers Modifiers { get; set; } = new();
    public TransitMode TransitMode { get; set; }

    /// <summary>Caught by a street cleaner: no moves, no jumps.</summary>
    public bool InRagdollMode { get; set; }

    /// <summary>Belted to a platform, where nobody gets stuck in the air.</summary>
    public bool PlatformSeated { get; set; }

    /// <summary>None until the model has loaded.</summary>
    public PawnGraphics? Graphics { get; set; }

    public Body Rigidbody => _rigidbody;
    public Vector3 Velocity => _rigidbody.Velocity;
    public GrindingMotorState GrindingState => _grindingState;
    public bool IsGrinding => _grindingState.IsGrinding;
    public bool IsZiplining => _grindingState.IsZipline;
    public MoveInput CurrentMoveInput => _moveInput;
    /// <summary>
    /// The increase is added before the multiplier, so it is scaled too: (8 + 2) * 1.5 gives 15.
    /// </summary>
    public float CurrentMaxMoveSpeed => (_config.MaxMoveSpeed + Modifiers.MaxMoveSpeedIncrease) * Modifiers.MaxSpeedMultiplier;
    public float CurrentJumpHeight => _config.JumpHeight + Modifiers.JumpHeightIncrease;
    public float ResetPositionScreenFadeTime => _config.ResetPositionScreenFadeTime;

    public PawnMotorDebug MotorDebug { get; private set; } = null!;

    /// <summary>While a popup is open the motor writes no speed.</summary>
    private bool MayMove => !_rigidbody.IsKinematic && !_screenActive;

    /// <summary>Off, the pawn stands frozen and keeps its speed for later.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            // Switching off twice must do nothing the second time, or the kept speed would be
            // overwritten with the zero of the frozen body.
            if (_active == value)
                return;
            _active = value;
            if (value)
            {
                // Rotation stays frozen for the simulation, because the motor turns the body
                // itself.
                _rigidbody.Frozen = BodyAxes.Rotation;
                (_rigidbody.Velocity, _cachedVelocity) = (_cachedVelocity, default);
                return;
            }
            // Read before the next line clears it.
            _cachedVelocity = _rigidbody.Velocity;
            _rigidbody.Velocity = default;
            _rigidbody.Frozen = BodyAxes.All;
        }
    }

    /// <summary>
    /// Speed kept while the pawn is inactive. KillVelocity clears it as well, so that switching on
    /// again doesn't bring the old speed back.
    /// </summary>
    private Vector3 _cachedVelocity;

    protected override void OnCreated()
    {
        // The body's own gravity and drag are switched off below, because the motor adds gravity
        // and ground drag to the velocity itself; with both, the pawn would fall too fast.
        _rigidbody = Get<Body>()!;
        (_rigidbody.Frozen, _rigidbody.UsesGravity, _rigidbody.CanSleep) = (BodyAxes.Rotation, false, false);
        (_rigidbody.Drag, _rigidbody.Interpolates, _rigidbody.IsFast) = (0, true, true);
        // Fills _defaultConfig too when none is set, and SetMotorConfig relies on that when it is
        // given null.
        _config = _defaultConfig ??= new();
        _groundAudio = _defaultGroundAudio;
        // A fall of at most 0.75 units in a step, whatever the step length: at 0.02 s that is
        // -37.5 units a second.
        _downwardYMagnitudeCap = -0.75f / Time.StepLength;
        _nextRotationForLatePhysicsUpdate = Transform.Rotation;
        _lowStep = new(_rigidbody);
        _grindingState = new(_rigidbody, _grindingHitCheckLayers);
        _grindingState.OnHit += HandleGrindingHit;
        Start(TurnAfterSteps());
        MotorDebug = Entity.Add<PawnMotorDebug>();
        MotorDebug.Setup(this, _rigidbody);
    }

    /// <summary>
    /// Null for either value brings back its default. A new config takes effect at once, even in
    /// the middle of a grind or a flight.
    /// </summary>
    public void SetMotorConfig(PawnMotorConfig? config, GroundAudioCollectionConfig? groundAudio)
    {
        _config = config ?? _defaultConfig!;
        _groundAudio = groundAudio ?? _defaultGroundAudio;
        // Rails and ziplines have separate switches, so only the one in use is asked.
        if (IsGrinding && !(IsZiplining ? _config.ZiplineEnabled : _config.GrindEnabled))
            _grindingState.StopGrinding();
        // A vehicle config that arrives while the pawn floats is put aside for later and the
        // floating one is used. The right side is read first, so the new config is stored and not
        // the floating one.
        if (_config.Mode == PawnMotorMode.Vehicle && IsFloating && _floatingVehicleMotorConfig != null && _config != _floatingVehicleMotorConfig)
            (_cachedVehicleMotorConfig, _config) = (_config, _floatingVehicleMotorConfig);
    }

    public void UpdateInput(MoveInput input) => _moveInput = input;

    /// <summary>
    /// All three values change together. With the old stored rotation TurnAfterSteps would turn the
    /// body back, and with the old direction Turn would do so over the next steps.
    /// </summary>
    public void SetRotation(Quaternion rotation)
    {
        _rigidbody.Rotation = rotation;
        _nextRotationForLatePhysicsUpdate = rotation;
        _lastWorldMoveDir = Vector3.Transform(Vector3.UnitZ, rotation);
    }

    /// <summary>
    /// The count is set on opening and on closing. It may run out behind the popup, so it is the
    /// closing that gives MoveOnGround its steps at platform speed.
    /// </summary>
    public void SetScreenActive(bool active) => (_screenActive, _stepsToSetOff) = (active, StepsToSetOff);

    /// <summary>
    /// Input and direction are forgotten too, so the pawn stays put until the next UpdateInput, and
    /// Turn falls back to where the pawn looks.
    /// </summary>
    public void KillVelocity()
    {
        if (IsGrinding)
            _grindingState.StopGrinding();
        _jumpState.JumpQueued = false;
        _cachedVelocity = default;
        if (!_rigidbody.IsKinematic)
            _rigidbody.Velocity = default;
        (_moveInput, _lastWorldMoveDir) = (default, default);
    }

    public void KillVerticalVelocity()
    {
        if (!_rigidbody.IsKinematic)
            _rigidbody.Velocity = _rigidbody.Velocity.Flat();
    }

    /// <summary>An area begins to load: nothing of the old one holds the pawn any more.</summary>
    public void ResetStates()
    {
        // Set directly and not through SetWindState, so nothing is counted down or reported here;
        // the next line clears the count. The default state is OutsideWindFlow.
        _windTurbineState = default;
        Modifiers.DisableGroundCheckCount = 0;
        _groundedContactCount = 0;
        (InRagdollMode, PlatformSeated) = (false, false);
    }

    public void IncrementDisableGroundCheckCount() => Modifiers.DisableGroundCheckCount++;
    public void DecrementDisableGroundCheckCount() => Modifiers.DisableGroundCheckCount--;
    public void IncrementRecordingDisabledCount() => Modifiers.RespawnRecordingDisabledCount++;
    public void DecrementRecordingDisabledCount() => Modifiers.RespawnRecordingDisabledCount--;

    public void MaxMoveSpeedIncreased(float increase) => _grindingState.TryApplySpeedboost(increase, CurrentMaxMoveSpeed);

    protected override void OnStep()
    {
        // An inactive pawn skips the whole step, and what the last step stored stays as it was.
        if (!_active)
            return;
        MotorDebug.Note("from outside");
        ApplyAttack();
        MotorDebug.Note("attack");
        TakeOverGround();
        var frame = new PawnGraphicsFrameState();
        var up = Vector3.Transform(Vector3.UnitY, _rigidbody.Rotation);
        // Must be empty before the probe, or platforms from the last step would be added again and
        // carry the pawn twice as fast.
        _platforms.Clear();
        // Asked before PredictLanding, which changes the velocity that this ray follows.
        var willHitEjection = WillHitEjection();
        PredictLanding(willHitEjection);
        // Before the probe, so that the ground is read from on top of the edge.
        TakeStep();
        MotorDebug.Note("landing");
        ProbeGround(up);

        var ground = ReadGround();
        // Only the first grounded step after a time in the air counts as a landing. It gets the
        // ground before modifiers are applied; the stages after it get the modified one.
        if (ground.Grounded && !_groundedLastFrameState && !IsGrinding)
            ExecuteGroundLanding(ground);
        ApplyGroundModifiers(ref ground);

        var playerHasControl = _moveInput.InControl;
        // A copy, so what is cut away here doesn't touch _moveInput. In ragdoll mode it is empty,
        // while playerHasControl still tells what the player's input said.
        var input = InRagdollMode ? default : _moveInput;
        input.IsMaxThrottle &= !Modifiers.Zapped;
        if (input.HasMoveInput)
            _lastWorldMoveDir = input.WorldMoveDirection;

        CountGroundedTime(ground.Grounded, playerHasControl);
        // Before Move, because the jump count it leaves behind decides between ground and air
        // movement in this same step.
        UpdateJump(ground, input, willHitEjection, ref frame);
        MotorDebug.Note("jump");
        // Before the question below, so that a pawn whose grinding ends here already moves
        // normally in this step.
        StopForbiddenGrinding();
        if (IsGrinding)
            Grind(input, up);
        else
        {
            // Only the local direction is bent around posts; CurrentMoveInput still shows what the
            // player asked for.
            if (input.HasMoveInput)
                input.WorldMoveDirection = PawnSidestep.AroundPosts(_rigidbody, _config, input.WorldMoveDirection);
            Move(ground, input);
        }
        MotorDebug.Note("motor");
        MotorDebug.Transactions.AddLocalPawnMovmentTransaction("wish", input.WorldMoveDirection * (input.InputStrength01 * CurrentMaxMoveSpeed));

        if (Alive(Graphics))
            HandOverFrameState(ground, input, ref frame);
        _grindingState.GrindStreak.UpdateTimers();
        // Written last, as the landing test above needs the value of the step before.
        _groundedLastFrameState = ground.Grounded;
        // Not touched in the air, so MoveInAir steers with the value of the ground the pawn left.
        if (ground.Grounded)
            _cachedAirReactivenessMultiplier = ground.AirReactivenessMultiplier;
    }

    void IForecast.DrawForecast() => MotorDebug.Transactions.Draw(_rigidbody.Position + Vector3.UnitY);

    /// <summary>The simulation leaves the turn alone; it is applied right after.</summary>
    private System.Collections.IEnumerator TurnAfterSteps()
    {
        while (true)
        {
            yield return Wait.AfterStep;
            // An inactive pawn isn't turned, though the loop goes on and takes up its work when
            // the pawn is active again.
            if (_active && IsRunning)
                _rigidbody.TurnTo(_nextRotationForLatePhysicsUpdate);
        }
    }

    private void Move(in GroundState ground, in MoveInput input)
    {
        // Once true it stays true here, so letting go of the stick doesn't take the steering in
        // the air away again.
        _hasReceivedMoveInputSinceGrinding |= input.HasMoveInput;
        ExecuteBaseMovementState(ground, input);
        if (!_rigidbody.IsKinematic)
            ClampMaxVelocity();
        // Taken after the clamp, so it is the speed with which the simulation really starts.
        _velocityLastFrame = _rigidbody.Velocity;
        (_groundedLastFrameNormal, _groundedContactCount) = (default, 0);
    }

    private void ClampMaxVelocity()
    {
        var velocity = _rigidbody.Velocity;
        // Scales all axes alike and so keeps the direction: (30, 40, 0) with a limit of 25 becomes
        // (15, 20, 0). A velocity of zero never gets here, so the division is by more than zero.
        if (velocity.LengthSquared() > _config.MaxVelocity * _config.MaxVelocity)
            _rigidbody.Velocity = velocity / velocity.Length() * _config.MaxVelocity;
    }
}
