/*
 * Ties the parts of the pawn together: motor, body, attacks, magnet pickups and abilities.
 * OnCreated builds the helpers and connects their events, so it has to run before anything else
 * here is called. The body comes later through RegisterPawnGraphics, and until then code that
 * needs it checks for it. Changes between feet and vehicle go through the TransitMode setter,
 * which brings body and motor into line before it tells the listeners. Each late frame moves the
 * pickups, starts a queued swing and now and then looks up the walkable area.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>The player's character as everybody else sees it. It moves nothing itself.</summary>
[RunOrder(30)]
[Needs(typeof(PawnMotor))]
public sealed partial class PawnController : Component, IHideable
{
    [Authored] private PawnMotorConfig? _parkourMotorConfig;
    [Authored] public CapsuleCollider? CapsuleCollider;
    [Authored] private List<PawnAttackConfig> _attackConfigs = [];
    [Authored] private MagnetPickupSystemConfig _magnetPickupSystemConfig = new();
    [Authored] private List<AudioGroupConfig> _parkourAudioGroups = [];
    [Authored] private List<AudioGroupConfig> _sharedAudioGroups = [];

    /// <summary>Below the feet: what they come down on.</summary>
    [Authored] private CollisionHandler? _jumpAttackCollisionHandler;

    /// <summary>Lets the coins fly that a blow costs.</summary>
    [Authored] private SpawnOnDemand? _attackedSpawnOnDemand;

    /// <summary>
    /// Seconds between two lookups of the area. Landing and entering an area look it up at once and
    /// start the wait anew.
    /// </summary>
    private const float _pollCurrentPathGraphDelay = 0.66f;

    private readonly Listening _listening = new();
    private PawnMotor _motor = null!;
    private MagnetPickupSystem _magnetPickupSystem = null!;
    private PawnGraphics? _graphics;
    private VehicleConfig? _equippedVehicleConfig;
    private TransitMode _transitMode;
    /// <summary>
    /// Keeps its last value while no node is found nearby.
    /// </summary>
    private uint _currentPathGraphArea;
    private float _pollCurrentPathGraphTime;
    private Renderer[] _hideableRenderers = [];

    public event Action<TransitMode>? OnTransitModeChanged;
    public event Action? OnObjectPickedUp;
    public event Action<PawnController, StreetCleanerController>? OnCaughtByStreetCleanerStarted;

    /// <summary>Answers whether the currency was taken. With nobody to ask it is not.</summary>
    public Func<CurrencyValueConfig, bool>? TryPickupCurrency { get; set; }

    /// <summary>The same for pages that lie about.</summary>
    public Func<MagazinePickup, bool>? TryPickupMagazine { get; set; }
    /// <summary>
    /// May be missing; the calls here then simply do nothing.
    /// </summary>
    public PawnDeathHandler? DeathHandler { get; set; }
    public PawnMotor Motor => _motor;
    public PawnAttack PawnAttack { get; private set; } = null!;
    public SpawnOnDemand? AttackedSpawnOnDemand => _attackedSpawnOnDemand;
    public CollisionHandler? JumpAttackCollisionHandler => _jumpAttackCollisionHandler;
    public AbilityController Abilities { get; } = new();

    /// <summary>None until the model has loaded.</summary>
    public PawnGraphics? Graphics => _graphics;
    public Vector3 WorldPosition => Transform.Position;
    public Transform PawnGraphicsRoot => Transform;

    /// <summary>Where collected things fly to.</summary>
    public Vector3 PickupAttractPosition => Alive(_graphics) ? _graphics.PawnGraphicsMagnetTarget.Position : WorldPosition + new Vector3(0, 0.9f, 0);

    /// <summary>The number of the walkable area the pawn stands in.</summary>
    public uint CurrentPathGraphArea => _currentPathGraphArea;

    /// <summary>
    /// The setter does its whole work even when the value stays the same. RegisterPawnGraphics,
    /// SetEquippedVehicle and OnStarted rely on that when they assign the current mode to itself,
    /// so a shortcut for equal values would leave a new body or vehicle without its settings.
    /// </summary>
    public TransitMode TransitMode
    {
        get => _transitMode;
        set
        {
            // Without a vehicle there is only one way to go.
            _transitMode = _equippedVehicleConfig == null ? TransitMode.Parkour : value;
            // Without a body the motor config and the sounds wait too; RegisterPawnGraphics makes
            // up for it.
            if (Alive(_graphics))
                ApplyTransitMode(_graphics);
            (_motor.TransitMode, PawnAttack.CurrentTransitMode) = (_transitMode, _transitMode);
            OnTransitModeChanged?.Invoke(_transitMode);
        }
    }

    public void RegisterPawnGraphics(PawnGraphics graphics)
    {
        // A body that is replaced but still alive would otherwise go on triggering hits with its
        // own animation.
        if (Alive(_graphics))
            _graphics.OnAttackAnimationTrigger -= PawnAttack.HitAllRegisteredAttackables;
        _graphics = graphics;
        graphics.OnAttackAnimationTrigger += PawnAttack.HitAllRegisteredAttackables;
        Abilities.SetEffectParent(graphics.Transform);
        _motor.Graphics = graphics;
        // Gives the new body the model mode, the sounds and the motor config of the current mode.
        TransitMode = _transitMode;
    }

    /// <summary>What there is to ride; none puts the pawn on its feet.</summary>
    public void SetEquippedVehicle(VehicleConfig? vehicle)
    {
        // Stored first, as the setter reads it. Taking the vehicle away while riding ends in
        // Parkour; getting one while on foot leaves the pawn on foot.
        _equippedVehicleConfig = vehicle;
        TransitMode = _transitMode;
    }

    public void Teleport(Transform target) => Teleport(target.Position, target.Rotation);

    public void Teleport(Vector3 position, Quaternion rotation, bool requestFade = false)
    {
        // RespawnCarriedObject empties the hands but touches neither the body nor the markers, so
        // both follow here.
        if (IsCurrentlyCarrying)
        {
            RespawnCarriedObject();
            if (Alive(_graphics))
                _graphics.DiscardCarryable();
            RefreshWorldMarkerHighlightState(true);
        }
        if (Alive(_graphics))
            _graphics.ClearGroundAudio();
        if (requestFade)
            _motor.TeleportPawnWithFade(new(position, rotation));
        else
            _motor.Teleport(position, rotation);
    }

    public void EnteredArea()
    {
        // Does not wait for the next poll, which would leave the number of the former area in
        // place for a while.
        FetchAndSetCurrentPathGraphArea();
        ComeToRest();
    }

    public void ExitedArea()
    {
        // Cancel revives a dying pawn and does nothing for a living one, so the flags below are
        // cleared in either case.
        DeathHandler?.Cancel();
        _motor.Teleporter?.Cancel();
        (_motor.InRagdollMode, _motor.PlatformSeated) = (false, false);
        // The cleaner that caught it stays behind.
        Get<PawnStreetCleanerTarget>()?.HasBeenCaught = false;
        ComeToRest();
    }

    /// <summary>While a popup is open the pawn gets no new speed.</summary>
    public void SetScreenActive(bool active) => _motor.SetScreenActive(active);

    public void StartWordMinigame()
    {
        if (Alive(_graphics))
            _graphics.ClearGroundAudio();
        Enabled = false;
        // The velocity goes while the body is still dynamic. StopWordMinigame makes it dynamic
        // again before it kills the velocity once more.
        _motor.KillVelocity();
        _motor.Enabled = false;
        _motor.Rigidbody.IsKinematic = true;
    }

    public void StopWordMinigame()
    {
        Enabled = true;
        _motor.Enabled = true;
        _motor.Rigidbody.IsKinematic = false;
        _motor.KillVelocity();
    }

    /// <summary>A zipline is for empty hands.</summary>
    public void IntersectWithGrindObject(IGrindObject grindObject)
    {
        // Full hands rule out ziplines alone; other things to grind on are still taken.
        if (!IsCurrentlyCarrying || !grindObject.IsZipline)
            _motor.GrindOn(grindObject);
    }

    public void RegisterMagneticPickup(PickupBase pickup) => _magnetPickupSystem.RegisterPickup(pickup, this);

    public void PickupPickupsImmediately() => _magnetPickupSystem.PickupPickupsImmediately(this);

    public void NotifyObjectPickup() => OnObjectPickedUp?.Invoke();

    public void NotifyPowerupPickup(PowerupPickup pickup)
    {
        // The ability comes first, so listeners to the pickup find it already added.
        Abilities.AddAbility(pickup.Ability, pickup.Duration);
        OnObjectPickedUp?.Invoke();
    }

    /// <summary>The child is scrubbed clean and carried back to where its day began.</summary>
    public void StartApprehendingPawn(StreetCleanerController streetCleaner)
    {
        _motor.KillVelocity();
        _motor.InRagdollMode = true;
        // Asks for the spawn point of the zone, not the last safe place. Death also puts the pawn
        // on its feet and drops what it carries, unless it is dying already.
        DeathHandler?.Death(DeathHandlerConfig.PawnDeathType.DeathFallOver, zoneSpawnPoint: true);
        Abilities.RemoveAllAbilities();
        OnCaughtByStreetCleanerStarted?.Invoke(this, streetCleaner);
    }

    public void FinishApprehendingPawn()
    {
        if (Alive(_graphics))
            _graphics.CaughtByStreetCleaner();
        // The death handler clears this as well when it revives the pawn; whichever comes second
        // changes nothing.
        _motor.InRagdollMode = false;
    }

    public void FetchAndSetCurrentPathGraphArea()
    {
        // Reset even if no node is found, so a pawn off the walkable ground asks again after the
        // delay and not each frame.
        _pollCurrentPathGraphTime = 0;
        if (Navigation.Nearest(WorldPosition) is { } node)
            _currentPathGraphArea = (uint)node.Area;
    }

    protected override void OnCreated()
    {
        // Comes first, since the subscriptions below need the motor.
        _motor = Get<PawnMotor>()!;
        _magnetPickupSystem = new(_magnetPickupSystemConfig);
        PawnAttack = new(this, _attackConfigs);
        // The body is looked up at each swing, so one that loads later is used without subscribing
        // again.
        PawnAttack.OnAttackInCombo += index => _graphics?.Attack(index);
        // A zipline takes both hands.
        PawnAttack.OnAttack += () =>
        {
            if (!_motor.IsZiplining)
                return;
            _motor.SetLastZiplineIntentionallyDetachedFrom();
            _motor.GrindingState.StopGrinding();
        };
        PawnAttack.OnJumpAttack += top =>
        {
            // The target counts from the top of what was jumped on: a top at 2 and a jump height
            // of 1.5 give 3.5.
            _motor.EjectionImpact(new() { RegularEjectionTargetY = top + _motor.CurrentJumpHeight });
            _graphics?.Bonk();
        };
        // A blow drops the queued swing and the noted targets, and the combo starts over.
        _motor.OnAttackedByOther += _ => PawnAttack.CancelAttack();
        _motor.OnGrounded += PawnAttack.Grounded;
        _motor.OnGrounded += FetchAndSetCurrentPathGraphArea;
        _motor.OnGrindingHit += () => TransitMode = TransitMode.Parkour;
        _motor.OnGrindStarted += () =>
        {
            // Ziplines are for hands.
            if (_motor.IsZiplining && _transitMode == TransitMode.Vehicle)
                TransitMode = TransitMode.Parkour;
        };
        // Listening to its own event covers every way into the vehicle. Picking something up goes
        // the other way round: it leaves the vehicle first.
        OnTransitModeChanged += mode =>
        {
            if (mode == TransitMode.Vehicle && IsCurrentlyCarrying)
                DiscardCarriedObject();
        };
        // The body comes later, and is not hidden.
        _hideableRenderers = [.. GetAllInChildren<Renderer>(includeInactive: true)];
        _listening.To<RegisterPickup>(called => RegisterMagneticPickup(called.Pickup));
        // Both events share one handler, as it works out the values afresh and need not know
        // whether an ability came or went.
        Abilities.OnAbilityActivated += HandleActiveAbilitiesChanged;
        Abilities.OnAbilityRemoved += HandleActiveAbilitiesChanged;
    }

    protected override void OnEnabled() => ((IHideable)this).AddListener();

    protected override void OnDisabled() => ((IHideable)this).RemoveListener();

    public IReadOnlyList<Renderer> GetHideableRenderers() => _hideableRenderers;

    /// <summary>
    /// Brings the motor to the starting mode even if no body has registered yet.
    /// </summary>
    protected override void OnStarted() => TransitMode = _transitMode;

    protected override void OnRemoved() => _listening.Dispose();

    protected override void OnLateFrame()
    {
        _magnetPickupSystem.Tick(this, Time.Delta);
        // Without this call a queued swing would not start, and Interact would refuse presses
        // until a blow cancels it.
        PawnAttack.CheckAttacks();
        _pollCurrentPathGraphTime += Time.Delta;
        // At 60 frames a second this is about every 40th frame.
        if (_pollCurrentPathGraphTime > _pollCurrentPathGraphDelay)
            FetchAndSetCurrentPathGraphArea();
    }

    /// <summary>
    /// Computes each modifier from the abilities active now instead of adding and taking away. If
    /// two give 1 and 2 the sum is 3, and when the second ends it is 1.
    /// </summary>
    private void HandleActiveAbilitiesChanged(AbilityInstance changed)
    {
        var modifiers = _motor.Modifiers;
        modifiers.JumpHeightIncrease = Abilities.EvaluateAbilityParameter(AbilityParameterType.JumpHeightIncrease, EvaluateAbilityParameterType.Sum);
        modifiers.MaxMoveSpeedIncrease = Abilities.EvaluateAbilityParameter(AbilityParameterType.MaxMoveSpeed, EvaluateAbilityParameterType.Sum);
        // The motor hears of the speed just when the changed ability has to do with it, on arrival
        // and on removal.
        if (changed.Config.Has(AbilityParameterType.MaxMoveSpeed))
            _motor.MaxMoveSpeedIncreased(modifiers.MaxMoveSpeedIncrease);
        modifiers.AllowDoubleJump = Abilities.HasActiveAbilityOfType(AbilityParameterType.HasDoubleJump);
        modifiers.Zapped = Abilities.HasActiveAbilityOfType(AbilityParameterType.Zapped);
        modifiers.GroundFrictionMultiplier = Abilities.EvaluateAbilityParameter(AbilityParameterType.GroundFriction, EvaluateAbilityParameterType.Multiply);
        modifiers.MaxSpeedMultiplier = Abilities.EvaluateAbilityParameter(AbilityParameterType.MaxSpeedMultiplier, EvaluateAbilityParameterType.Multiply);
    }

    /// <summary>
    /// Called from the TransitMode setter, which lets Vehicle through only with a vehicle equipped;
    /// the config is therefore there in that branch.
    /// </summary>
    private void ApplyTransitMode(PawnGraphics graphics)
    {
        List<AudioGroupConfig> sounds;
        if (_transitMode == TransitMode.Vehicle)
        {
            graphics.PawnModel.SetParkourMode(false);
            var audio = graphics.PawnModel.VehicleAudio?.Config;
            _motor.SetMotorConfig(_equippedVehicleConfig!.MotorConfig, audio?.GroundAudioOverride);
            graphics.VehicleChanged();
            // A vehicle without audio leaves just the shared sounds.
            sounds = audio?.AudioGroups ?? [];
        }
        else
        {
            _motor.SetMotorConfig(_parkourMotorConfig, null);
            graphics.PawnModel.SetParkourMode(true);
            sounds = _parkourAudioGroups;
        }
        graphics.SetAudioGroupOverride([.. sounds, .. _sharedAudioGroups]);
    }

    private void ComeToRest()
    {
        // A word game or a death may have left the body kinematic. It is released before the
        // velocity is killed, in the same order as in StopWordMinigame.
        _motor.Rigidbody.IsKinematic = false;
        _motor.KillVelocity();
        if (Alive(_graphics))
            _graphics.PawnReset();
    }
}
