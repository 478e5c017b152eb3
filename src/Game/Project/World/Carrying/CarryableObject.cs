/*
 * Lets a pawn pick up, carry, throw and put down an object, with SetState as the centre. OnPickUp
 * runs through PickUp to Carried, where the object hangs on the pawn's anchor with a kinematic
 * body. TryThrow frees it, and the next OnStep gives it its velocity and then GracePeriod, in
 * which it passes through the pawn until the two are apart. TryDiscard goes straight to Idle, and
 * Hidden covers the time it is gone. Body, marker, layers and pawn collision follow the state, so
 * change it through SetState.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>A crate, a ball, a bomb: the pawn picks it up, carries it, throws it or puts it down. The body lies on the same entity.</summary>
[Needs(typeof(Body))]
public sealed partial class CarryableObject : Component, IAreaLogicHandler, IContactHandler, IForecast
{
    /// <summary>In front of the pawn and above its head.</summary>
    private const float ReleaseDistance = 0.33f;

    /// <summary>Below every sea bed: from here on it would fall for ever.</summary>
    private const float Lost = -30;

    /// <summary>Offers to pick it up. Hangs on an entity of its own.</summary>
    [Authored] private WorldArMarker? _arMarker;
    [Authored] private Collider _collider = null!;
    [Authored] private Transform? _carriedOffsetAnchor;
    [Authored] private Entity _visualObject = null!;
    [Authored] private MeshRenderer? _visualMeshRenderer;
    [Authored] private NavigationObstacle? _navmeshCut;

    /// <summary>Without one it comes back where it began.</summary>
    [Authored] private Transform? _respawnPoint;
    [Authored] private CarryableObjectConfig _config = new();
    [Authored] public Hook OnPickedUp = new();
    [Authored] public Hook OnThrown = new();
    [Authored] public Hook OnDiscarded = new();
    [Authored] public Hook OnDespawned = new();
    [Authored] public Hook OnRespawned = new();
    [Authored] public Hook OnDestroyed = new();

    private Body _rigidbody = null!;
    private Vector3 _spawnPosition;
    private Quaternion _spawnRotation;
    private Transform? _startingParent;
    private Transform? _carriedParent;
    /// <summary>
    /// Kept after the release: the throw velocity, the touch test and the end of ignoring the pawn
    /// still need it.
    /// </summary>
    private CapsuleCollider? _pawnColliderOrNull;
    private PawnMotor? _motorOrNull;
    /// <summary>
    /// Stored by TryThrow for the next OnStep, which works out the velocity.
    /// </summary>
    private PawnMotor.MoveInput _moveInput;
    private bool _shouldJumpThrow;
    private CarryableState _carryableState;
    /// <summary>
    /// Measured once at creation in world axes, so the marker does not turn with the object.
    /// </summary>
    private Vector3 _markerOffset;

    public WorldArMarker? AttachedMarker => _arMarker;
    public CarryableObjectConfig Config => _config;
    public CarryableState State => _carryableState;
    public Vector3 ColliderCenter => _collider.Bounds.Center;
    public Vector3 ColliderHalfExtents => _collider.Bounds.Size / 2;

    /// <summary>Takes the place of coming back: a bomb goes off instead.</summary>
    public Action? OnHandleRespawn { get; set; }

    /// <summary>What it does hangs on the area, not on its zone.</summary>
    public bool ActiveWhileZoneIsLocked => false;

    public void OnPickUp(Transform carryAnchor, CapsuleCollider pawnCollider)
    {
        (_pawnColliderOrNull, _carriedParent) = (pawnCollider, carryAnchor);
        // Must come before SetState: the search goes round the place where the object still lies,
        // and afterwards it would already be in the pawn's hands.
        WakeNeighbours();
        // Runs through to Carried at once, and so needs the collider and the anchor stored above.
        SetState(CarryableState.PickUp);
        OnPickedUp.Raise();
        CutNavigation(false);
        HearJumpsOf(pawnCollider.Entity.GetInParents<PawnMotor>());
    }

    /// <summary>Where there is no room it drops above the pawn instead.</summary>
    public void TryThrow(PawnMotor.MoveInput moveInput)
    {
        if (IsReleaseBlocked())
        {
            DiscardIntoGracePeriod();
            return;
        }
        _moveInput = moveInput;
        ApplyWeight();
        Place(ReleasePosition);
        // Only frees the body. The push comes with the next OnStep, so listeners to OnThrown do
        // not find the throw velocity yet.
        SetState(CarryableState.PrepThrow);
        OnThrown.Raise();
        CutNavigation(true);
    }

    public void TryDiscard()
    {
        if (IsReleaseBlocked())
        {
            DiscardIntoGracePeriod();
            return;
        }
        Place(ReleasePosition);
        _carriedParent = null;
        // No grace period here: it collides with the pawn again at once and is on offer.
        SetState(CarryableState.Idle);
        OnDiscarded.Raise();
        CutNavigation(true);
    }

    /// <summary>For what goes off while somebody holds it.</summary>
    public void LeaveHands()
    {
        // Goes by way of the pawn, so that the pawn lets go too. Nothing happens unless the object
        // is Carried and is the very one this pawn holds.
        if (_carryableState == CarryableState.Carried && _pawnColliderOrNull?.Entity.Get<PawnController>() is { } pawn && pawn.CurrentCarriedObject == this)
            pawn.DiscardCarriedObject();
    }

    public void Hide() => SetState(CarryableState.Hidden);

    /// <summary>What rests on something that goes away would hang in the air.</summary>
    public void ForceWakeUp()
    {
        // A kinematic body is carried, hidden or held in place and must not be pushed.
        if (_rigidbody.IsKinematic)
            return;
        _rigidbody.Wake();
        _rigidbody.Velocity += new Vector3(0, 0.01f, 0);
    }

    public void RefreshShadowCaster(bool isOff)
    {
        if (Alive(_visualMeshRenderer))
            _visualMeshRenderer.CastsShadow = !isOff;
    }

    /// <summary>
    /// Lasts only until SetState next frees or holds the body.
    /// </summary>
    public void RefreshKinematicState(bool isKinematic) => _rigidbody.IsKinematic = isKinematic;

    public void RefreshConstraints(BodyAxes frozen) => _rigidbody.Frozen = frozen;

    protected override void OnCreated()
    {
        // Comes first, since ApplyWeight and SetState below work on the body.
        _rigidbody = Get<Body>()!;
        (_spawnPosition, _spawnRotation, _startingParent) = (Transform.Position, Transform.Rotation, Transform.Parent);
        ApplyWeight();
        if (_arMarker != null)
        {
            _markerOffset = _arMarker.Transform.Position - Transform.Position;
            _arMarker.InteractHandler = () =>
            {
                // Who reached for it while it burst comes too late.
                if (_carryableState == CarryableState.Hidden)
                    return false;
                _arMarker.Pawn?.ProcessInteractedCarryable(this);
                return true;
            };
        }
        SetState(CarryableState.Idle);
    }

    /// <summary>
    /// Leaves the motor's events, which would otherwise keep calling a removed object.
    /// </summary>
    protected override void OnRemoved() => HearJumpsOf(null);

    protected override void OnStep()
    {
        // Taken before a respawn or a throw below sets a new velocity; OnContactEnter measures
        // hits with it.
        _cachedVelocity = _rigidbody.Velocity;
        // The two checks keep it from asking again in each step while it is already on its way
        // back.
        if (Transform.Position.Y < Lost && !_respawnQueued && _carryableState != CarryableState.Hidden)
            OnRespawn(0);
        // The respawn routine, OnRespawnInstant and OnDisabled only set the flag; the move itself
        // is done here, in the step.
        if (_respawnQueued)
            Respawn();
        if (_carryableState == CarryableState.GracePeriod && !TouchesPawn())
            SetState(CarryableState.Idle);
        else if (_carryableState == CarryableState.Throw)
        {
            // It was on its way already: nobody runs into what they throw, nor leaves it behind on a ferry.
            _rigidbody.Velocity = ThrowVelocity(_moveInput);
            // The pawn has been ignored since the pick-up and still is. The touch test first runs
            // in the next step, and Idle then ends the ignoring.
            SetState(CarryableState.GracePeriod);
        }
    }

    // It stays above, however the thing rolls.
    protected override void OnFrame()
    {
        if (_carryableState == CarryableState.Idle && Alive(_arMarker))
            _arMarker.Transform.Position = Transform.Position + _markerOffset;
    }

    /// <summary>
    /// The new state is stored first, because PickUp and PrepThrow move on to another state from
    /// within. Throw and GracePeriod have no case: whoever enters them must have freed the body
    /// already.
    /// </summary>
    private void SetState(CarryableState state)
    {
        _carryableState = state;
        switch (state)
        {
            case CarryableState.Idle:
                _visualObject.SetActive(true);
                LetGo();
                IgnorePawn(false);
                Offer(true);
                break;
            case CarryableState.PickUp:
                _visualObject.SetActive(true);
                SetLayer(_config.CarriedLayerInt);
                (_rigidbody.IsKinematic, _rigidbody.Interpolates) = (true, false);
                IgnorePawn(true);
                Offer(false);
                // Each pick-up starts a new count, so the next throw may strike the same victims
                // again.
                _attackablesHit.Clear();
                SetState(CarryableState.Carried);
                break;
            case CarryableState.Carried:
                // The parent comes first, as the local position and rotation below are measured
                // from it.
                Transform.SetParent(_carriedParent);
                Transform.LocalPosition = _carriedOffsetAnchor?.LocalPosition ?? default;
                Transform.LocalRotation = _carriedOffsetAnchor?.LocalRotation ?? Quaternion.Identity;
                RefreshShadowCaster(isOff: true);
                break;
            case CarryableState.PrepThrow:
                LetGo();
                _carryableState = CarryableState.Throw;
                break;
            case CarryableState.Hidden:
                (_rigidbody.IsKinematic, _rigidbody.Interpolates) = (true, false);
                // The collider is not touched here; Break and the bomb switch it off themselves.
                _visualObject.SetActive(false);
                Offer(false);
                break;
        }
    }

    private void Offer(bool isFree)
    {
        if (!Alive(_arMarker))
            return;
        // The highlight is taken away while the marker is still awake.
        if (!isFree)
            _arMarker.SetHighlight(false);
        _arMarker.SetActive(isFree);
        _arMarker.Entity.SetActive(isFree);
    }

    /// <summary>Falls and collides like any loose thing.</summary>
    private void LetGo()
    {
        SetLayer(_config.IdleLayerInt);
        RefreshShadowCaster(isOff: false);
        // If its first parent is gone, it is left without one.
        Transform.SetParent(Alive(_startingParent) ? _startingParent : null);
        (_rigidbody.IsKinematic, _rigidbody.Interpolates) = (false, true);
    }

    private void DiscardIntoGracePeriod()
    {
        // Called by hand, since GracePeriod does nothing in SetState. The object then hangs one
        // unit above the pawn's position without speed and may fall through it; with no pawn body
        // left it drops where it is.
        LetGo();
        (_rigidbody.Velocity, _rigidbody.AngularVelocity) = (default, default);
        if (PawnBody is { } pawn)
            Place(pawn.Transform.Position + Vector3.UnitY);
        _carriedParent = null;
        SetState(CarryableState.GracePeriod);
        OnDiscarded.Raise();
        CutNavigation(true);
    }

    private Body? PawnBody => Alive(_pawnColliderOrNull) ? _pawnColliderOrNull.Body : null;

    /// <summary>
    /// A pawn at (0, 0, 0) that looks along (0, 0, 1) lets go at (0, 1, 0.33). Without a pawn body
    /// it is the object's own position.
    /// </summary>
    private Vector3 ReleasePosition =>
        PawnBody is { } pawn ? pawn.Transform.Position + _pawnColliderOrNull!.Transform.Forward * ReleaseDistance + Vector3.UnitY : Transform.Position;

    /// <summary>
    /// One collider on the obstacle layers is enough; which one does not matter.
    /// </summary>
    private bool IsReleaseBlocked() =>
        Physics.InBox(ReleasePosition, ColliderHalfExtents, Transform.Rotation, _neighbourCollidersCheckResults, _config.ThrowObstacleLayers) > 0;

    /// <summary>
    /// Compares bounding boxes, so the grace period may outlast the real contact a little. A pawn
    /// that is gone counts as not touching, which ends it.
    /// </summary>
    private bool TouchesPawn() => Alive(_pawnColliderOrNull) && _pawnColliderOrNull.Bounds.Overlaps(_collider.Bounds);

    private void Place(Vector3 position) => Transform.Position = position;

    /// <summary>How it would fly if it were thrown now.</summary>
    void IForecast.DrawForecast()
    {
        if (_config.DrawDebugs && _carryableState == CarryableState.Carried && Alive(_motorOrNull))
            DebugDraw.DrawWay(CalculatePredictedThrowTrajectory(ReleasePosition, ThrowVelocity(_motorOrNull.CurrentMoveInput)), _config.DebugThrowThickness, _config.DebugColor, tip: 0.3f);
    }

    /// <summary>One place for each step.</summary>
    public Vector3[] CalculatePredictedThrowTrajectory(Vector3 position, Vector3 velocity)
    {
        // The first place is the start itself. Each step adds gravity, takes off drag and then
        // moves: with steps of 0.02, gravity of -10, no drag and a speed of 5 upwards, the speed
        // becomes 4.8 and the second place lies 0.096 higher.
        var places = new Vector3[_config.DebugArcSteps];
        for (var i = 0; i < places.Length; i++)
        {
            places[i] = position;
            velocity = (velocity + Physics.Gravity * Time.StepLength) * (1 - _config.Drag * Time.StepLength);
            position += velocity * Time.StepLength;
        }
        return places;
    }

    /// <summary>
    /// The force is divided by the mass: 10 on a mass of 2 adds a speed of 5 to what Flat leaves of
    /// the pawn's velocity. The forecast uses this too, so both follow the same rule.
    /// </summary>
    private Vector3 ThrowVelocity(in PawnMotor.MoveInput input) => (PawnBody?.Velocity.Flat() ?? default) + ThrowImpulse(input) / _config.Mass;

    private Vector3 ThrowImpulse(in PawnMotor.MoveInput input)
    {
        // Input exactly at the threshold already counts as forward.
        var isForward = input.InputStrength01 >= _config.ForwardThrowInputRatioThreshold;
        var (force, angle) = (isForward, _shouldJumpThrow) switch
        {
            (true, true) => (_config.ForwardJumpThrowForce, _config.ForwardJumpThrowAngle),
            (true, false) => (_config.ForwardThrowForce, _config.ForwardThrowAngle),
            (false, true) => (_config.JumpThrowForce, _config.JumpThrowAngle),
            _ => (_config.DropThrowForce, _config.DropThrowAngle),
        };
        // Without a main camera the pawn's collider gives the directions, and without a pawn the
        // object itself.
        var frame = _config.AimStyle == CarryableObjectConfig.ThrowableAimStyle.CameraForward && Camera.Main is { } camera ? camera.Transform
            : Alive(_pawnColliderOrNull) ? _pawnColliderOrNull.Transform : Transform;
        // Up is tipped over by what the angle lacks to 90: an angle of 90 throws straight up, one
        // of 30 turns it by 60 degrees and so throws flatter.
        return Vector3.Transform(frame.Up, Quaternion.CreateFromAxisAngle(frame.Right, (90 - angle) * MathF.PI / 180)) * force;
    }

    private void ApplyWeight() => (_rigidbody.Mass, _rigidbody.Drag, _rigidbody.AngularDrag) = (_config.Mass, _config.Drag, _config.AngularDrag);

    private void SetLayer(int layer) => (_visualObject.Layer, _collider.Entity.Layer) = (layer, layer);

    private void CutNavigation(bool cut)
    {
        if (Alive(_navmeshCut))
            _navmeshCut.Enabled = cut;
    }

    private void IgnorePawn(bool ignored)
    {
        // Ignoring holds for this pair of colliders, so the same pawn collider must still be known
        // when it is lifted.
        if (Alive(_pawnColliderOrNull))
            Physics.Ignore(_collider, _pawnColliderOrNull, ignored);
    }

    private void WakeNeighbours()
    {
        var count = Physics.InSphere(Transform.Position, _config.WakeUpNeighboursRange, _neighbourCollidersCheckResults, _config.WakeUpNeighboursLayers);
        // The buffer holds ten, so no more neighbours than that are woken. Colliders that belong
        // to no CarryableObject are passed over.
        for (var i = 0; i < count; i++)
            _neighbourCollidersCheckResults[i].Entity.GetInParents<CarryableObject>()?.ForceWakeUp();
    }

    private void HearJumpsOf(PawnMotor? motor)
    {
        // The same pawn picking it up again must not subscribe twice. After a release the object
        // goes on listening until another motor or null comes.
        if (motor == _motorOrNull)
            return;
        if (Alive(_motorOrNull))
        {
            _motorOrNull.OnJumped -= OnJumped;
            _motorOrNull.OnGrounded -= OnGrounded;
        }
        _motorOrNull = motor;
        if (motor == null)
            return;
        motor.OnJumped += OnJumped;
        motor.OnGrounded += OnGrounded;
    }

    /// <summary>
    /// Whichever jump it was, the jump forces and angles hold until the pawn is grounded again.
    /// </summary>
    private void OnJumped(int jump) => _shouldJumpThrow = true;

    private void OnGrounded() => _shouldJumpThrow = false;
}
