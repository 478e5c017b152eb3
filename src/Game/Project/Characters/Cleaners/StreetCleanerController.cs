/*
 * Holds what the states of a street cleaner share: its navigation, senses, lamp, zapper and the
 * state machine itself. OnCreated builds the lasting parts and must come before the first spawn.
 * OnSpawned then makes a new patrol path and new states, begins with Roaming and sets _isOut,
 * which lets OnFrame run the current state. The states call back into the controller to sense, to
 * move and to change state. Leave undoes the spawn, whether the cleaner is despawned or removed.
 */
using Vorn.Project.LookAtSpotLight;
using Vorn.Project.StreetCleaners;

namespace Vorn.Project;

/// <summary>
/// A machine that washes whatever runs. Its lamp is its eye: it goes its round, looks after noises, runs after the pawn that it
/// sees, and scrubs it. What it does at the moment is a state of its own.
/// </summary>
public sealed class StreetCleanerController : Component
{
    private const string kAllowStreetCleanersKey = "DebugAllowStreetCleanersKey";

    /// <summary>
    /// Has an effect only if the entity also has a PathFollower that is no NavigationAgent; see
    /// ChooseNavigation.
    /// </summary>
    [Authored] private bool _usePathGraph;
    [Authored] private NavigationAgent? _agent;
    [Authored] private Spawnable _spawnable = null!;

    /// <summary>From here to the pawn is measured whether it has caught it.</summary>
    [Authored] private Transform _apprehensionOrigin = null!;
    [Authored] private StreetCleanerGraphics _graphics = null!;
    [Authored] private Spot _streetCleanerSpot = null!;
    [Authored] private StreetCleanerControllerConfig _config = null!;
    [Authored] private float _apprehensionRadius = 2;
    [Authored] private float _waypointDistanceThreshold = 1;

    private readonly UnreachableDestinations _unReachableDestinations = new(TimeSpan.FromSeconds(1), tolerance: 0.25f);
    private readonly IgnoreTargets _ignoreTargets = new();
    private SimpleStateContainer<StreetCleanerController> _stateContainer = new();
    private SimpleStateMachine<StreetCleanerController> _simpleStateMachine = null!;
    private PatrolPathController _patrolPathController = null!;
    private Zapper _zapper = null!;
    /// <summary>
    /// The last place that the navigation accepted, which need not be where it says it is heading.
    /// </summary>
    private Vector3 _requestedDestination;
    private bool _agentWasStoppedWhenSetInactive;
    /// <summary>
    /// True from the end of OnSpawned until Leave; outside that time no state is executed.
    /// </summary>
    private bool _isOut;

    /// <summary>It has seen the pawn and runs after it.</summary>
    public static event Action<StreetCleanerController> OnPawnDetected { add => Told.Detected += value; remove => Told.Detected -= value; }
    public static event Action<StreetCleanerController> OnPawnZapped { add => Told.Zapped += value; remove => Told.Zapped -= value; }

    /// <summary>For developers, and kept on their device.</summary>
    public static bool DebugAllowStreetCleaners
    {
        get => Preferences.GetInt(kAllowStreetCleanersKey) == 1;
        set => Preferences.Set(kAllowStreetCleanersKey, value ? 1 : 0);
    }

    /// <summary>
    /// The handlers of the static events live on an object of the current game loop, not in static
    /// fields, so adding and removing one must happen under the same loop.
    /// </summary>
    private static News Told => GameLoop.Current.Get<News>();

    public StreetCleanerControllerConfig Config => _config;
    public string PrettyName { get; private set; } = "";
    public StreetCleanerNavigation Navigation { get; private set; } = null!;
    public StreetCleanerGraphics Graphics => _graphics;
    public Vector3 TracePosition => _streetCleanerSpot.Transform.Position;
    public float SpotRange => _streetCleanerSpot.SpotRange;

    /// <summary>None while it is put away.</summary>
    public Type? CurrentState => _isOut ? _simpleStateMachine.GetCurrentState() : null;

    public static void SetActiveForAllInstances(bool active) => StreetCleanerManager.ActivateAll(active);

    public void ChangeState<T>(Action<T>? prepare = null) where T : ISimpleState<StreetCleanerController>
    {
        // States are kept and used again within one spawn, so whatever prepare doesn't set is left
        // from the last time.
        var state = _stateContainer.GetState<T>();
        // Must run before the change, so that the state's Enter finds its target or place already
        // set.
        prepare?.Invoke(state);
        _simpleStateMachine.ChangeState(state);
    }

    /// <summary>Out of play it stands, and does not see.</summary>
    public void SetActive(bool active)
    {
        // Without this, a second call with false would save the stop that the first one made, and
        // the cleaner would never walk on when activated.
        if (active == Enabled)
            return;
        if (!active)
            _agentWasStoppedWhenSetInactive = Navigation.IsStopped;
        Enabled = active;
        // Inactive means stopped in any case. Active brings back what was saved: one that was
        // walking walks on, one that was standing stays so.
        Navigation.IsStopped = !active || _agentWasStoppedWhenSetInactive;
    }

    public void Attack() => ChangeState<Destruction>();

    public void TellDetected() => Told.Detected?.Invoke(this);
    public void TellZapped() => Told.Zapped?.Invoke(this);

    // ---- Its legs.

    public bool SetAgentDestination(Vector3 place)
    {
        // A refused place leaves the last accepted one remembered, in step with the navigation,
        // which keeps its old way.
        if (!Navigation.SetDestination(place))
            return false;
        _requestedDestination = place;
        return true;
    }

    public void AddUnReachableDestination(Vector3 place) => _unReachableDestinations.Add(place);
    public void AddRequestedDestinationToUnreachableDestinations() => AddUnReachableDestination(_requestedDestination);

    /// <summary>
    /// Compares squares to spare a root: 1.5 m apart with a range of 2 is 2.25 against 4, so true.
    /// Exactly at the range still counts, unlike in DistanceToTargetXZ.
    /// </summary>
    public bool IsAgentDestinationWithinRequestedDestinationTolerance(float range) =>
        Vector3.DistanceSquared(_requestedDestination, Navigation.Destination) <= range * range;

    /// <summary>
    /// Height is left out, so a place right above or below counts as near.
    /// </summary>
    public bool DistanceToTargetXZ(Vector3 place, float range) => (place - Transform.Position).Flat().LengthSquared() < range * range;

    public void RotateAroundY(Vector3 direction, float speed)
    {
        // A direction without a level part gives no heading and leaves the rotation alone.
        // Otherwise it turns by a share of what is left: 0.02 seconds at speed 5 is a tenth. The
        // cap at 1 keeps a long frame from turning too far.
        if (direction.Flat().Unit() is var ahead && ahead != default)
            Transform.Rotation = Quaternion.Normalize(Quaternion.Lerp(Transform.Rotation, Angles.Facing(ahead, Vector3.UnitY), MathF.Min(1, Time.Delta * speed)));
    }

    // ---- Its senses.

    public bool HasLineOfSight(IStreetCleanerTarget target, float range) =>
        Perception.HasLineOfSight(target, TracePosition, target.ZapTransform.Position, range, _config.Perception.ObstacleLayerMask);

    /// <summary>
    /// Fills the caller's list without emptying it first, so the caller must clear it between
    /// searches. Null also when proximity detection is switched off; callers then try the spot.
    /// </summary>
    public IStreetCleanerTarget? GetValidTargetInProximityOrNull(List<IStreetCleanerTarget> found)
    {
        if (!_config.Perception.ProximityDetectionEnabled)
            return null;
        Perception.AddTargetsInProximity(_config.Perception.PerceptionRadiusRange, Transform.Position, _config.Perception.DetectionLayerMask, found);
        return FirstNotIgnored(found);
    }

    public IStreetCleanerTarget? GetValidTargetInSpotFrustrumOrNull(List<IStreetCleanerTarget> found)
    {
        var spot = _streetCleanerSpot;
        Perception.AddTargetsInFrustum(spot.SpotAngle, spot.SpotRange, spot.Transform.Forward, TracePosition, spot.FarPlane, _config.Perception.DetectionLayerMask, found);
        return FirstNotIgnored(found);
    }

    public void IgnoreTargetForDuration(IStreetCleanerTarget target, float seconds) => _ignoreTargets.AddToIgnoreTargets(target, seconds);

    /// <summary>The nearest noise that it could go and look after.</summary>
    public bool TryGetInvestigationEvent(out InvestigationEvent investigationEvent)
    {
        // Comes first, as the search below is handed the same object to leave out places that it
        // can't get to.
        _unReachableDestinations.Refresh();
        return InvestigationEventManager.TryGetClosesInvestigationEventWithinCylinder(
            TracePosition, _config.Perception.InvestigationEventDetectionRange, _config.Perception.InvestigationDetectionHeight, out investigationEvent, _unReachableDestinations);
    }

    // ---- Its lamp.

    public void SetToLookAt(IStreetCleanerTarget target) => _streetCleanerSpot.SetToLookAt(new StreetCleanerLookTarget(target));

    public void SetSpotLightBeam(float angle, Color color)
    {
        _streetCleanerSpot.SetSpotAngle(angle);
        _streetCleanerSpot.SetColor(color);
    }

    public void SetSpotAnimationBehaviour(LookAtSpotAnimationBehaviourConfig sweep) => _streetCleanerSpot.SetAnimationBehaviour(sweep);
    public void ResetSpotAnimation() => _streetCleanerSpot.ResetAnimation();

    /// <summary>For the developer console: whom it notices, and from where.</summary>
    public string DescribeSenses()
    {
        // Uses lists of its own, so a state's list isn't disturbed. Unlike StandardRoamingBehavior
        // it reports a hidden target too.
        var target = GetValidTargetInProximityOrNull([]) ?? GetValidTargetInSpotFrustrumOrNull([]);
        return target == null ? "nobody" : $"{Vector3.Distance(TracePosition, target.WorldPosition):0.0} m, {(HasLineOfSight(target, _config.ZapRange) ? "in sight" : "hidden")}";
    }

    protected override void OnCreated()
    {
        _streetCleanerSpot.SetRange(_config.Perception.SpotPerceptionRange);
        _simpleStateMachine = new(this);
        // Made once and kept over all spawns; it isn't ready until CreateAIStates resets its
        // cooldown.
        _zapper = new(_graphics, _config, this);
        _spawnable.OnSpawned += OnSpawned;
        _spawnable.OnDespawned += _ => Leave();
        // Has to be done before a spawn, because Roaming sets the destination and speed on
        // entering.
        ChooseNavigation();
    }

    protected override void OnFrame()
    {
        if (!_isOut)
            return;
        if (!Navigation.IsOnGround)
        {
            Log.Error("Street cleaner not on nav mesh", this);
            return;
        }
        // No state acts on half a way.
        if (Navigation.PathPending)
            return;
        // Before the state, so that it chooses its target by the ignore list of this frame.
        // Neither is reached while the cleaner is off the ground or waits for a path.
        _ignoreTargets.Update();
        _simpleStateMachine.ExecuteCurrentState();
    }

    protected override void OnRemoved() => Leave();

    /// <summary>
    /// Takes the path graph if it is asked for and there is a follower for it; otherwise _agent
    /// must be assigned.
    /// </summary>
    private void ChooseNavigation()
    {
        // A NavigationAgent is a PathFollower as well, so it has to be passed over by type.
        var follower = Entity.Components.OfType<PathFollower>().FirstOrDefault(static one => one is not NavigationAgent);
        if (_usePathGraph && follower != null)
        {
            Navigation = new(follower, new(Transform, follower));
            if (_agent != null)
                _agent.Enabled = false;
        }
        else
            Navigation = new(_agent!, null);
    }

    private void OnSpawned(Spawnable spawned)
    {
        _graphics.UpdateStateFeedback(false);
        // It may have been put away lying.
        (_graphics.Transform.LocalPosition, _graphics.Transform.LocalRotation) = (default, Quaternion.Identity);
        // Must exist before CreateAIStates, which hands it to Roaming and ApprehendingPawn.
        _patrolPathController = new(_waypointDistanceThreshold, Transform, waypointDistanceThresholdIgnoreY: false);
        spawned.Spawner?.Get<PatrolPath>()?.AddPathToList(_patrolPathController.WaypointList);
        // Without a patrol path the list gets one point, the spawner or else the cleaner itself,
        // so Roaming has a waypoint to go to.
        if (_patrolPathController.WaypointList.Count == 0)
            _patrolPathController.WaypointList.Add(spawned.Spawner?.Transform ?? Transform);
        // Only now, since the starting index depends on a filled list.
        _patrolPathController.RefreshStartingWaypointIndex();
        // With the default format a zone called Harbour gives "Harbour Street Cleaner". Without a
        // zone the former name stays.
        if (Zone.GetObjects(spawned.Spawner ?? Entity).FirstOrDefault() is { } zone)
            PrettyName = string.Format(_config.NameFmt, zone.PrettyName);
        StreetCleanerManager.Register(this);
        CreateAIStates();
        ChangeState<Roaming>();
        // Last, so that CurrentState stays null and OnFrame idle until the first state has been
        // entered.
        _isOut = true;
    }

    private void CreateAIStates()
    {
        // New states for each spawn, so that no timer or remembered target comes over from the
        // last one.
        _stateContainer = new();
        // Makes it wait a full cooldown after spawning before the first squirt.
        _zapper.ResetCooldownTimer();
        _stateContainer.AddState(new Roaming(_config.RoamingConfig, _zapper, _patrolPathController));
        _stateContainer.AddState(new PursuingPawn(_config.PursuingPawnConfig, _zapper, _apprehensionOrigin, _apprehensionRadius));
        _stateContainer.AddState(new LostTarget(_config.LostTargetConfig, _zapper));
        _stateContainer.AddState(new ApprehendingPawn(_config.ApprehendingPawnConfig, _patrolPathController));
        _stateContainer.AddState(new GuardSuspiciousTarget(_config.GuardSuspiciousTargetConfig, _zapper));
        _stateContainer.AddState(new Investigating(_config.InvestigatingStateConfig, _zapper));
        _stateContainer.AddState(new PrepareInvestigationDestination(_config.PrepareInvestigationDestinationConfig));
        _stateContainer.AddState(new Destruction(_config.DestructionConfig));
        _stateContainer.AddState(new Repairing(_config.RepairConfig));
    }

    // Its state ends first: whoever it holds is let go, and the warning goes.
    private void Leave()
    {
        // Despawning and removal both lead here; the second call, or one without a spawn, must do
        // nothing.
        if (!_isOut)
            return;
        _isOut = false;
        _simpleStateMachine.ChangeStateToNone();
        StreetCleanerManager.Unregister(this);
    }

    private IStreetCleanerTarget? FirstNotIgnored(List<IStreetCleanerTarget> found)
    {
        // Backwards, since RemoveAt moves up only those already checked. The caller's list loses
        // the ignored ones too.
        for (var i = found.Count - 1; i >= 0; i--)
            if (_ignoreTargets.IsIgnored(found[i]))
                found.RemoveAt(i);
        return found.Count > 0 ? found[0] : null;
    }

    private sealed class News
    {
        public Action<StreetCleanerController>? Detected;
        public Action<StreetCleanerController>? Zapped;
    }
}
