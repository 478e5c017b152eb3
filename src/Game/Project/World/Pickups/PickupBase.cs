using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Lies in the world until the pawn touches it, then flies to the pawn and is collected there.</summary>
[Needs(typeof(Spawnable))]
[Needs(typeof(PawnTrigger))]
public class PickupBase : Component
{
    /// <summary>What a refused pickup does: a hop, in metres and seconds.</summary>
    [Authored] private float jumpPower = 3;
    [Authored] private float jumpDuration = 1;
    [Authored] private AudioEvent? _pickupAudioEvent;
    [Authored] private AudioEvent? failedPickupAudioEvent;

    /// <summary>The visible part, which flies and shrinks.</summary>
    [Authored] private Transform graphicsTransform = null!;

    private Spawnable _spawnable = null!;
    private Collider _triggerCollider = null!;
    private Vector3 _initialScale, _initialPosition;
    private Tween? _failedPickup;

    public event Action<PickupBase>? OnPickupDestroyed;

    public Transform GraphicsTransform { get => graphicsTransform; internal set => graphicsTransform = value; }
    public Vector3 InitialScale => _initialScale;
    public AudioEvent? PickupAudioEvent => _pickupAudioEvent;
    public bool IsBeingPickedUp { get; set; }
    public Vector3 PositionAtStartOfFlight { get; set; }

    /// <summary>Seconds flown, of <see cref="PickupDuration"/>.</summary>
    public float FlightTime { get; set; }
    public float PickupDuration { get; set; }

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
        graphicsTransform.LocalScale = _initialScale;
        graphicsTransform.LocalPosition = _initialPosition;
        _failedPickup = Transform.TweenJump(Transform.Position, jumpPower, 1, jumpDuration);
        pawn.Graphics?.PlayAudioEvent(failedPickupAudioEvent);
    }

    /// <summary>Nobody can touch it twice while it flies.</summary>
    public void BeginFlight()
    {
        IsBeingPickedUp = true;
        _triggerCollider.Enabled = false;
        PositionAtStartOfFlight = graphicsTransform.Position;
    }

    protected override void OnCreated()
    {
        (_spawnable, _triggerCollider) = (Get<Spawnable>()!, Get<Collider>()!);
        (_initialScale, _initialPosition) = (graphicsTransform.LocalScale, graphicsTransform.LocalPosition);
        _spawnable.OnSpawned += _ => Reset();
        Get<PawnTrigger>()!.OnPawnEnter += pawn =>
        {
            if (!IsBeingPickedUp && _failedPickup is not { IsPlaying: true })
                pawn.RegisterMagneticPickup(this);
        };
    }

    protected override void OnRemoved() => OnPickupDestroyed?.Invoke(this);

    private void Reset()
    {
        (IsBeingPickedUp, FlightTime, _triggerCollider.Enabled) = (false, 0, true);
        (graphicsTransform.LocalScale, graphicsTransform.LocalPosition) = (_initialScale, _initialPosition);
    }
}
