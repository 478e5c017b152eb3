/*
 * Runs a street figure by a small state machine: each frame its update hands over to the current
 * state, as long as it is spawned and near the camera. Construct has to come first, since it sets
 * the graphics, config and machine that the rest reads. A spawn then builds states around the path
 * of its spawn point, and the marker, talk and the states themselves switch between them, with
 * ChooseState as the way back to walking or standing.
 */
using Vorn.Project.Neighbours;

namespace Vorn.Project;

/// <summary>Lets all who only live here take their steps together.</summary>
public sealed class AmbientNpcControllerSystem : UpdateSystemBase<AmbientNpcControllerSystem, AmbientNpcController>;

/// <summary>Somebody who only lives here: goes a round or stands about, has an eye on the child, and talks.</summary>
public sealed class AmbientNpcController : AmbientCharacterControllerBase, IFrameUpdatable
{
    /// <summary>Farther from the camera nobody sees whether it moves.</summary>
    private const float FarAway = 60;
    /// <summary>
    /// The ray starts one unit above the step, so it finds ground down to three units below the
    /// figure.
    /// </summary>
    private const float GroundReach = 4;

    /// <summary>
    /// Made anew on each spawn, because the states hold that spawn's path.
    /// </summary>
    private SimpleStateContainer<AmbientNpcController> _stateContainer = new();
    private SimpleStateMachine<AmbientNpcController> _simpleStateMachine = null!;
    private AmbientNpcControllerConfig _config = null!;
    private NpcGraphics _graphics = null!;
    /// <summary>
    /// Kept from before the first fitting, so that FitMarker does not add one spawn's offset to the
    /// last.
    /// </summary>
    private Vector3 _markerPlace;
    private float _markerScale;
    private bool _hasPath;

    public override string PrettyName => _config.PrettyName;
    public override string AmbientCharacterId => Name;

    /// <summary>None before the child first came near.</summary>
    public Body? PawnRigidbody { get; private set; }
    public bool PawnInRange { get; private set; }
    public Type CurrentState => _simpleStateMachine.GetCurrentState();

    /// <summary>The child is near and runs about.</summary>
    public bool SeesPawnMove => PawnInRange && PawnRigidbody != null && PawnRigidbody.Velocity.LengthSquared() > 1;

    public void Construct(NpcGraphics graphics, AmbientNpcControllerConfig config)
    {
        (_graphics, _config, _simpleStateMachine) = (graphics, config, new(this));
        graphics.Transform.SetParent(Transform, keepWorldPlacement: false);
        if (Marker is { } marker)
            (_markerPlace, _markerScale) = (marker.CanvasTransform.LocalPosition, marker.CanvasTransform.LocalScale.X);
    }

    /// <summary>
    /// Wandering is added only when there is a path, so the test has to match CreateAIStates.
    /// </summary>
    public void ChooseState()
    {
        if (_hasPath)
            ChangeState<Wandering>();
        else
            ChangeState<Idling>();
    }

    public void ChangeState<T>() where T : ISimpleState<AmbientNpcController> => _simpleStateMachine.ChangeState(_stateContainer.GetState<T>());

    /// <summary>For what designers wire to it.</summary>
    public void SetGenericTrigger(string trigger) => _graphics.SetTrigger(trigger);

    /// <summary>Turns, and answers whether it looks there nearly enough to walk.</summary>
    public bool Face(Vector3 place, float degrees)
    {
        // A place straight above or below leaves no flat way: it does not turn, and the product of
        // 0 answers false.
        var way = (place - Transform.Position).Flat().Unit();
        if (way != default)
            Transform.Rotation = Transform.Rotation.Towards(Angles.Facing(way, Vector3.UnitY), degrees);
        // Measured after the turn; 0.94 is the cosine of about 20 degrees.
        return Vector3.Dot(Transform.Forward.Flat().Unit(), way) >= 0.94f;
    }

    /// <summary>A step ahead, up and down with the ground.</summary>
    public void Walk(float distance)
    {
        // Goes where it looks, not straight to a goal, and keeps its height where the ray finds no
        // ground.
        var place = Transform.Position + Transform.Forward.Flat().Unit() * distance;
        if (Physics.Ray(place + Vector3.UnitY, -Vector3.UnitY, out var ground, GroundReach, _config.GroundLayerMask))
            place.Y = ground.Point.Y;
        Transform.Position = place;
    }

    public void OnUpdate()
    {
        // Without a main camera it runs on. Both sides are squared, so the limit compared is 3600.
        if (IsSpawned && (Camera.Main is not { } camera || Vector3.DistanceSquared(camera.Transform.Position, Transform.Position) < FarAway * FarAway))
            _simpleStateMachine.ExecuteCurrentState();
    }

    protected override void OnSpawned(AmbientCharacterSpawnPoint point)
    {
        if (point.Config!.IdleTrigger is { Length: > 0 } trigger)
            _graphics.SetTrigger(trigger);
        var path = new PatrolPathController(_config.WaypointDistanceThreshold, Transform, _config.WaypointDistanceThresholdIgnoreY);
        point.Get<PatrolPath>()?.AddPathToList(path.WaypointList);
        path.RefreshStartingWaypointIndex();
        // The path object counts as a point itself: without children that makes 1, and the figure
        // stands; one child makes 2, and it walks.
        _hasPath = path.WaypointList.Count > 1;
        CreateAIStates(path);
        FitMarker();
        ChooseState();
    }

    protected override void OnDespawned() => _simpleStateMachine.ChangeStateToNone();

    /// <summary>
    /// The body stays known after the child has left, so SeesPawnMove asks for PawnInRange too.
    /// </summary>
    protected override void OnMarkerShow(PawnController pawn) => PawnRigidbody ??= pawn.Motor.Rigidbody;

    protected override void OnMarkerHighlighChanged(bool isHighlighted)
    {
        PawnInRange = isHighlighted;
        if (!IsSpawned)
            return;
        // A child that is near but still changes nothing yet; Wandering asks again each frame.
        if (!isHighlighted)
            ChooseState();
        else if (SeesPawnMove)
            ChangeState<LookAtPlayer>();
    }

    protected override void OnStartedTalking() => ChangeState<Talking>();

    protected override void OnStoppedTalking() => ChangeState<LookAtPlayer>();

    protected override void OnEnabled() => AmbientNpcControllerSystem.Register(this);

    protected override void OnDisabled() => AmbientNpcControllerSystem.Unregister(this);

    private void CreateAIStates(PatrolPathController path)
    {
        _stateContainer = new();
        _stateContainer.AddState(new Idling(_graphics, _config.AnimationConfig, _hasPath));
        _stateContainer.AddState(new LookAtPlayer(_graphics, _config));
        _stateContainer.AddState(new Talking(_graphics, _config));
        if (!_hasPath)
            return;
        _stateContainer.AddState(new Wandering(_graphics, _config.SpeedConfig, path));
        _stateContainer.AddState(new LookAround(_graphics, _config.AnimationConfig, _config.LookAroundConfig));
    }

    private void FitMarker()
    {
        if (Marker is not { } marker)
            return;
        // A kept scale of 0.5 with ARMarkerScale 2 gives 1 on each spawn.
        marker.OriginalScale = _markerScale * _config.ARMarkerScale;
        marker.CanvasTransform.LocalPosition = _markerPlace + _config.ARMarkerOffset;
    }
}
