using System.Collections;

namespace Vorn.Project;

/// <summary>Lies in the world until the pawn touches it, then flies to the pawn and is collected there.</summary>
[Needs(typeof(Spawnable))]
public class PickupBase : Component, IHideable
{
    /// <summary>Begun already: it needs no pawn that moves.</summary>
    private const float FirstMoment = 0.01f;

    /// <summary>What a refused pickup does: a hop, in metres and seconds.</summary>
    [Authored] private float jumpPower = 3;
    [Authored] private float jumpDuration = 1;
    [Authored] private AudioEvent? _pickupAudioEvent;
    [Authored] private AudioEvent? failedPickupAudioEvent;

    /// <summary>The visible part, which flies and shrinks.</summary>
    [Authored] private Transform graphicsTransform = null!;

    /// <summary>What the pawn must touch; the first one on it or below, unless another is named.</summary>
    [Authored] private PawnTrigger? _pawnTrigger;

    /// <summary>Off while it flies; all it has, unless some are named.</summary>
    [Authored] private Collider[] physicsColliders = [];

    private Spawnable _spawnable = null!;
    private Collider _triggerCollider = null!;
    private Body? rb;
    private Vector3 _initialScale, _initialPosition, _initialTriggerColliderCenter;
    private Tween? failedPickupSeq;
    private List<Renderer> _hideableRenderers = [];

    public event Action<PickupBase>? OnPickupDestroyed;

    public Transform GraphicsTransform { get => graphicsTransform; internal set => graphicsTransform = value; }
    public Vector3 InitialScale => _initialScale;
    public IReadOnlyList<Collider> PhysicsColliders => physicsColliders;
    public Body? Rigidbody => rb;
    public bool IsBeingPickedUp { get; set; }
    public Vector3 PositionAtStartOfFlight { get; set; }

    /// <summary>Seconds flown, of <see cref="PickupDuration"/>.</summary>
    public float FlightTime { get; set; }
    public float PickupDuration { get; set; }

    /// <summary>Seconds from <see cref="TimeSpawned"/> until it may fly; -1 once that has been seen to.</summary>
    public float DelayBeforeFlyingTowardsPawn { get; set; }
    public double TimeSpawned { get; private set; }

    /// <summary>The base takes part in being picked up; kinds say what it is good for, and whether it is wanted.</summary>
    protected virtual bool TryPickup(PawnController pawn) => true;

    /// <summary>Ends the flight: collected, or refused with a hop.</summary>
    public void TryToPickup(PawnController pawn)
    {
        if (TryPickup(pawn))
        {
            pawn.Graphics?.PlayAudioEvent(_pickupAudioEvent);
            _spawnable.Despawn();
            pawn.NotifyObjectPickup();
            return;
        }
        (graphicsTransform.LocalScale, graphicsTransform.LocalPosition) = (_initialScale, _initialPosition);
        failedPickupSeq = Transform.TweenJump(Transform.Position, jumpPower, 1, jumpDuration);
        pawn.Graphics?.PlayAudioEvent(failedPickupAudioEvent);
    }

    /// <summary>Belongs to the magnet from now on. What has just burst out of something falls on until its delay is over.</summary>
    public void BeginFlight()
    {
        IsBeingPickedUp = true;
        if (DelayBeforeFlyingTowardsPawn <= 0)
            SetPhysical(false);
        PositionAtStartOfFlight = graphicsTransform.Position;
    }

    public void SetPhysical(bool physical)
    {
        if (Alive(rb))
            rb.IsKinematic = !physical;
        foreach (var collider in physicsColliders)
            if (Alive(collider))
                collider.Enabled = physical;
    }

    /// <summary>For what bursts out of something: it can be seen flying before it is collected.</summary>
    public void SetCollectableDelay(float delay, double timeSpawned, bool autoSetMagnetic, bool ignoreVelocityGating)
    {
        (DelayBeforeFlyingTowardsPawn, TimeSpawned) = (delay, timeSpawned);
        if (delay <= 0)
            return;
        _triggerCollider.Enabled = false;
        Start(BecomeCollectable(delay, autoSetMagnetic, ignoreVelocityGating));
    }

    IReadOnlyList<Renderer> IHideable.GetHideableRenderers() => _hideableRenderers;

    /// <summary>Flies at once, whatever it had to wait for.</summary>
    public void SkipDelay() => (FlightTime, DelayBeforeFlyingTowardsPawn) = (FirstMoment, 0);

    public void SetTriggerColliderCenterOffset(Vector3 offset) => _triggerCollider.Center = _initialTriggerColliderCenter + offset;

    protected override void OnCreated()
    {
        _spawnable = Get<Spawnable>()!;
        _pawnTrigger ??= GetInChildren<PawnTrigger>(includeInactive: true) ?? Entity.Add<PawnTrigger>();
        _triggerCollider = _pawnTrigger.Get<Collider>()!;
        rb = Get<Body>();
        if (physicsColliders.Length == 0)
            physicsColliders = [.. GetAllInChildren<Collider>()];
        (_initialScale, _initialPosition, _initialTriggerColliderCenter) = (graphicsTransform.LocalScale, graphicsTransform.LocalPosition, _triggerCollider.Center);
        _hideableRenderers = GetAllInChildren<Renderer>(includeInactive: true);
        _spawnable.OnSpawned += OnSpawned;
        _pawnTrigger.OnPawnEnter += OnPawnEnter;
    }

    protected override void OnEnabled()
    {
        // It may have been put away while nobody played.
        ((IHideable)this).EnableRendering();
        ((IHideable)this).AddListener();
    }

    protected override void OnDisabled()
    {
        SetTriggerColliderCenterOffset(default);
        ((IHideable)this).RemoveListener();
    }

    protected override void OnRemoved() => OnPickupDestroyed?.Invoke(this);

    private void OnPawnEnter(PawnController pawn)
    {
        if (IsBeingPickedUp || failedPickupSeq is { IsPlaying: true })
            return;
        _spawnable.DisableTimedDespawning();
        pawn.RegisterMagneticPickup(this);
    }

    private void OnSpawned(Spawnable spawnable)
    {
        SetPhysical(true);
        // A delay that was cut short by the end of its last life has left it off.
        _triggerCollider.Enabled = true;
        (IsBeingPickedUp, FlightTime, DelayBeforeFlyingTowardsPawn) = (false, 0, 0);
        (graphicsTransform.LocalScale, graphicsTransform.LocalPosition) = (_initialScale, _initialPosition);
    }

    private IEnumerator BecomeCollectable(float delay, bool autoSetMagnetic, bool ignoreVelocityGating)
    {
        yield return Wait.Seconds(delay);
        _triggerCollider.Enabled = true;
        if (autoSetMagnetic || ignoreVelocityGating)
            FlightTime = FirstMoment;
        if (!autoSetMagnetic)
            yield break;
        DelayBeforeFlyingTowardsPawn = 0;
        new RegisterPickup(this).Raise();
    }
}
