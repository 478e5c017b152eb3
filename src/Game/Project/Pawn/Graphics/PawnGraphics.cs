/*
 * Compares the state of each physics step with the one before and answers the differences with
 * triggers, sounds and effects. UpdateFrameState leads through it in order: lean, contact,
 * ejection and jumps, then the current ground, rolling sound, animator values and vehicle effects.
 * Only at the end does it store the state as _prevState, on which all those comparisons rest. The
 * ground it notes on the way also serves the footstep and landing reactions. SetGroundedIdle runs
 * the same path with a made-up state.
 */
namespace Vorn.Project.Pawn;

/// <summary>Root of every character model: turns what the motor does into animation, sound and effects.</summary>
public sealed partial class PawnGraphics : Component
{
    /// <summary>
    /// None is the value before the first call of SetRenderersEnabledState and equals neither
    /// request, so that call is never skipped.
    /// </summary>
    public enum RendererState { None, Showing, Hidden }

    private static readonly int IsCarrying = Animator.Hash("IsCarrying");
    private static readonly int CarryObjectSize = Animator.Hash("CarryObjectSize");

    /// <summary>Metres a second: over a crest or down a ramp wheels leave the ground for a moment, and nobody would call that a landing.</summary>
    private const float LeastFallOnWheels = 4;

    [Authored] private Animator _animator = null!;
    [Authored] private AnimatorAudioEventsHandler _audioEventHandler = null!;
    [Authored] private PawnVehicleAudio? _vehicleAudio;
    [Authored] private PawnModel _pawnModel = null!;
    [Authored] private List<ParticleSystem> _grindParticleVfx = [];
    [Authored] private List<TrailRenderer> _grindTrailVfx = [];
    [Authored] private ParticleSystem? _grindJumpVfx;
    [Authored] private ParticleSystem? _footStepsConcreteVfx;
    [Authored] private ParticleSystem? _footStepsDirtVfx;
    [Authored] private ParticleSystem? _footStepsMudVfx;
    [Authored] private ParticleSystem? _footStepsSandVfx;
    [Authored] private ParticleSystem? _footStepsGrassVfx;
    [Authored] private ParticleSystem? _footStepsSnowVfx;
    [Authored] private ParticleSystem? _waterSplashVfx;
    [Authored] private ParticleSystem? _oilSplashVfx;
    [Authored] private Entity? _ziplineModelRoot;
    [Authored] private ParticleSystem? _pawnAttackedVfx;
    [Authored] private ParticleSystem? _vehicleSlowdownMudVfx;
    [Authored] private ParticleSystem? _vehicleSlowdownGrassVfx;
    [Authored] private ParticleSystem? _vehicleSlowdownSandVfx;
    [Authored] private ParticleSystem? _vehicleSlowdownSnowVfx;
    [Authored] private PawnShadowHandling? _pawnShadowHandling;
    [Authored] private PawnGraphicsVfx _pawnGraphicsVfx = null!;
    [Authored] private Transform _pawnGraphicsMagnetTarget = null!;
    [Authored] private Transform? _carryableParentAnchor;

    private readonly List<Ground> _cachedGroundModifiers = [];
    /// <summary>
    /// What the last hide switched off; filled and emptied by SetRenderersEnabledState alone.
    /// </summary>
    private readonly List<Component> _hiddenRenderers = [];
    /// <summary>
    /// The step before. Beginnings and endings are found by comparing with it, so it may change
    /// only after everything that does so has run.
    /// </summary>
    private PawnGraphicsFrameState _prevState;
    /// <summary>
    /// The first ground of the last grounded step. It keeps its value in the air, as does the
    /// landing sound below.
    /// </summary>
    private GroundModifierId? _currentGroundId;
    private AudioEvent? _currentLandingAudioEvent;
    /// <summary>
    /// Stays 0 until VehicleChanged looks it up, and below 1 HandleVehicleVfx does not touch the
    /// shake.
    /// </summary>
    private int vehicleAnimatorShakeLayer;
    private bool _allowWetFootStepsVFX = true;
    private RendererState _renderersEnabled;

    /// <summary>The swing has reached the moment in which it hits.</summary>
    public event Action? OnAttackAnimationTrigger;

    public bool LandingSoundEnabled { get; set; } = true;
    public AnimatorAudioEventsHandler AudioEventHandler => _audioEventHandler;
    public Transform PawnGraphicsMagnetTarget => _pawnGraphicsMagnetTarget;
    public Transform? CarryableParentAnchor => _carryableParentAnchor;
    public PawnGraphicsVfx PawnGraphicsVfx => _pawnGraphicsVfx;
    public PawnModel PawnModel => _pawnModel;

    public bool AnimatorActive { get => _animator.Enabled; set => _animator.Enabled = value; }

    protected override void OnCreated()
    {
        LandingSoundEnabled = true;
        HideWeapon();
    }

    protected override void OnLateFrame()
    {
        _pawnModel.UpdateEyeUV();
        // A run, a jump or a blow cuts a swing short at any moment.
        if (_pawnModel.WeaponRoot is { Active: true } && !_animator.CurrentStateHasTag("Attack"))
            HideWeapon();
    }

    /// <summary>Once for each physics step.</summary>
    public void UpdateFrameState(PawnGraphicsFrameState state)
    {
        // Returns before _prevState is stored: once a controller is there, the next step is
        // compared with the last one that was processed.
        if (!_animator.HasController)
            return;
        ProcessVisualAlignment(state.AlignmentNormal, state.AlignmentLocalPosition, state.AlignmentSpeed);
        _pawnShadowHandling?.UpdateShadow();
        HandleContactChanges(state);
        HandleEjection(state);
        HandleJumps(state);
        // Must come before Landing and HandleVehicleVfx, so that wheels touching down use the
        // ground they touch and not the one they left. Where several grounds are listed the first
        // one counts; with none the old values stay.
        if (state is { Grounded: true, GroundModifiers: [var main, ..] })
            (_currentGroundId, _currentLandingAudioEvent) = (main.Id, main.Audio?.Landing);
        if (state.TransitMode == TransitMode.Vehicle)
        {
            HandleGroundAudio(state.GroundModifiers ?? [], state.LocalSpaceVelocity.Length());
            // Feet are heard when their clip puts them down. Wheels have no such clip.
            if (state.Grounded && !_prevState.Grounded && _prevState.LocalSpaceVelocity.Y < -LeastFallOnWheels)
                Landing();
        }

        // A change from 3 to 4 within 0.02 s makes 50. The lower bound keeps a step without any
        // time from dividing by 0.
        var acceleration = (state.LocalSpaceVelocity - _prevState.LocalSpaceVelocity) / MathF.Max(Time.Delta, 1e-4f);
        if (state.DidRegularJumpThisFrame)
            Jump();
        _animator.SetBool("Grinding", state is { Grinding: true, Ziplining: false });
        _animator.SetBool("Ziplining", state.Ziplining);
        _animator.SetBool("Grounded", state.Grounded);
        SetVector("Acceleration", acceleration);
        SetVector("LocalVelocity", state.LocalSpaceVelocity);
        HandleVehicleVfx(state);
        // The share of the top speed along the model's own Z axis: 6 of 12 gives 0.5, and rolling
        // backwards gives a negative number. Without a top speed it is 0 instead of a division by
        // 0.
        _vehicleAudio?.SetSpeed(state.MaxMoveSpeed > 0 ? state.LocalSpaceVelocity.Z / state.MaxMoveSpeed : 0);
        if (state.TransitMode != _prevState.TransitMode)
            HideWeapon();
        // Last, because every comparison above needs the old state.
        SetLastFrameState(state);
    }

    public void SetLastFrameState(PawnGraphicsFrameState state) => _prevState = state.Copy(_cachedGroundModifiers);

    /// <summary>Stands still on the ground, whatever went before; after a teleport.</summary>
    public void SetGroundedIdle()
    {
        var state = new PawnGraphicsFrameState { Grounded = true, TransitMode = _prevState.TransitMode, GroundModifiers = _cachedGroundModifiers, AlignmentNormal = Vector3.UnitY };
        // A ride and a shake have ends of their own, and would go on for ever without them.
        SetLastFrameState(state with { Grinding = _prevState.Grinding, VehicleShakeAmount = _prevState.VehicleShakeAmount });
        // The stored step is grounded and in the same transit mode too, so this one counts neither
        // as a landing nor as a change of mode. What it can still find is the end of a ride or a
        // shake.
        UpdateFrameState(state);
        _animator.Play("Idle");
    }

    private void SetVector(string name, Vector3 value)
    {
        _animator.SetFloat(name + "X", value.X);
        _animator.SetFloat(name + "Y", value.Y);
        _animator.SetFloat(name + "Z", value.Z);
    }

    /// <summary>The model keeps looking where the pawn looks and only leans with the ground.</summary>
    private void ProcessVisualAlignment(Vector3 normal, Vector3 offset, float speed)
    {
        // The part of the way covered in this step: a speed of 10 over 0.02 s gives 0.2. At 1 the
        // model snaps to the goal, and the clamp lets it go no further.
        var share = Math.Clamp(Time.Delta * speed, 0, 1);
        var rotation = Transform.Rotation;
        // FromTo stands on the left, so it acts after the current rotation and tips the model's
        // present up toward the normal.
        var leant = Quaternion.Slerp(rotation, FromTo(Vector3.Transform(Vector3.UnitY, rotation), normal) * rotation, share);
        var up = Vector3.Transform(Vector3.UnitY, leant);
        // The heading comes from the parent at full strength, and only the tilt is eased. Taking
        // out the part along up makes the two directions perpendicular.
        var forward = Transform.Parent!.Forward;
        forward -= up * Vector3.Dot(forward, up);
        // When the parent looks almost straight along up, no heading is left, and the model keeps
        // its rotation for this step.
        if (forward.Length() > 1e-5f)
            Transform.Rotation = Angles.Facing(forward, up);
        Transform.LocalPosition = Vector3.Lerp(Transform.LocalPosition, offset, share);
    }

    private static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        // A normal of zero length has no direction and could not be normalized, so the model keeps
        // its lean.
        if (to.LengthSquared() < 1e-8f)
            return Quaternion.Identity;
        to = Vector3.Normalize(to);
        var dot = Vector3.Dot(from, to);
        // Cross product and 1 + dot, once normalized, are the rotation by the angle between two
        // unit vectors. At 90 degrees both parts have length 1, which gives w = 0.707, the cosine
        // of 45. For opposite vectors both shrink to 0, so a half turn about X takes over. The
        // vector to turn from must have unit length already.
        return dot < -0.9999f ? Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI) : Quaternion.Normalize(new(Vector3.Cross(from, to), 1 + dot));
    }

    /// <summary>A rail or a rope begins or ends, or the feet come down.</summary>
    private void HandleContactChanges(in PawnGraphicsFrameState state)
    {
        // One branch at most runs in a step, so a step that begins or ends a ride shows no landing
        // effect even if the ground is touched in it.
        if (!_prevState.Grinding && state.Grinding)
        {
            _animator.SetTrigger("Attach");
            if (state.Ziplining)
            {
                _ziplineModelRoot?.SetActive(true);
                StartZipline();
            }
            else
            {
                PlayGrindVfx();
                StartGrind();
                PlayGrindSound();
            }
        }
        else if (_prevState.Grinding && !state.Grinding)
        {
            // Takes back both kinds of ride, since stopping the one that was not running costs
            // nothing and no record of the kind is needed.
            StopGrindSound();
            StopGrindVfx();
            _ziplineModelRoot?.SetActive(false);
        }
        else if (_prevState.Grinding && state.Ziplining)
        {
            // Reached in every step of a zipline after the first, and when a rail passes into a
            // rope. While the direction stays within 90 degrees of the last one the dot product is
            // positive and nothing happens; a sharper turn counts as a new grip.
            if (Vector3.Dot(state.GrindDirection, _prevState.GrindDirection) <= 0)
                _animator.SetTrigger("Attach");
        }
        else if (!_prevState.Grounded && state is { Grounded: true, GroundModifiers.Count: > 0 })
            _pawnGraphicsVfx.PlayLandingVFX(state.LocalSpaceVelocity, _prevState.LocalSpaceVelocity);
    }

    private void HandleEjection(in PawnGraphicsFrameState state)
    {
        if (state.EjectionInfo == EjectionInfo.SuperEjection)
            _pawnGraphicsVfx.PlaySuperEjectionJumpVfx(state.DidTimedEjection);
        else if (state.EjectionInfo == EjectionInfo.RegularEjection)
            _pawnGraphicsVfx.PlayEjectionJumpVfx(state.DidTimedEjection);
        // The effects above are shown for every ejection and are only told whether it was timed;
        // the sound is kept for the timed ones.
        if (state.DidTimedEjection && state.EjectionInfo != EjectionInfo.NoEjection)
            PlayAudioEvent(state.EjectionInfo == EjectionInfo.SuperEjection ? _superTimedEjection : _timedEjection);
    }

    private void HandleJumps(in PawnGraphicsFrameState state)
    {
        // An air jump goes first. A jump from a rail is told by the step before, because the grind
        // may already have ended in the step of the jump.
        if (state.DidAirJumpThisFrame)
            _pawnGraphicsVfx.PlayDoubleJumpVFX();
        else if (state.DidRegularJumpThisFrame && _prevState.Grinding)
            PlayGrindJumpVfx();
        else if (state.DidRegularJumpThisFrame)
            _pawnGraphicsVfx.PlayJumpVFX();
    }

    private void PlayGrindVfx()
    {
        foreach (var particles in _grindParticleVfx)
            particles.Play();
        foreach (var trail in _grindTrailVfx)
            trail.Emitting = true;
        Shake(1, 0.2f);
    }

    private void StopGrindVfx()
    {
        foreach (var particles in _grindParticleVfx)
            particles.Stop();
        foreach (var trail in _grindTrailVfx)
            trail.Emitting = false;
    }

    private void HandleVehicleVfx(in PawnGraphicsFrameState state)
    {
        if (state.TransitMode != TransitMode.Vehicle)
        {
            // Only the step that leaves the vehicle ends its shake. Doing so in every step on foot
            // would keep restarting the fade and disturb shakes from other causes.
            if (state.TransitMode != _prevState.TransitMode)
                CameraShake.Instance?.SetEndCameraShakeTime(0.1f);
            return;
        }
        // Coming to a standstill passes the check below even when the amount is the same, so
        // layer, camera and effect are set once more.
        var hasStopped = _prevState.LocalSpaceVelocity != Vector3.Zero && state.LocalSpaceVelocity == Vector3.Zero;
        // Reads as (same amount and not just stopped) or no shake layer. A steady shake therefore
        // does not start its particles again in each step.
        if (state.VehicleShakeAmount == _prevState.VehicleShakeAmount && !hasStopped || vehicleAnimatorShakeLayer < 1)
            return;
        _animator.SetLayerWeight(vehicleAnimatorShakeLayer, state.VehicleShakeAmount);
        if (state.VehicleShakeAmount <= 0)
        {
            CameraShake.Instance?.SetEndCameraShakeTime(0.1f);
            return;
        }
        // The camera gets half the strength of the animator layer: an amount of 0.8 shakes it with
        // 0.4. No end time is set here; the shake ends when the amount falls to 0 or the vehicle
        // is left.
        CameraShake.Instance?.BeginCameraShake(state.VehicleShakeAmount * 0.5f);
        (_currentGroundId?.Id switch
        {
            "Mud" or "Dirt" => _vehicleSlowdownMudVfx,
            "Grass" => _vehicleSlowdownGrassVfx,
            "Sand" => _vehicleSlowdownSandVfx,
            "Snow" => _vehicleSlowdownSnowVfx,
            _ => null,
        })?.Play();
    }

    /// <summary>
    /// Fades evenly from the intensity to 0 over the seconds given: 3.5 over 0.3 s is down to 1.75
    /// after 0.15 s. Without a camera shake in the game nothing happens.
    /// </summary>
    private static void Shake(float intensity, float seconds)
    {
        CameraShake.Instance?.BeginCameraShake(intensity);
        CameraShake.Instance?.SetEndCameraShakeTime(seconds);
    }
}
