using Vorn.Project.Pawn;
using Vorn.Project.TriggerSystem;

namespace Vorn.Project.AI.BehaviourTree;

/// <summary>The parts of a figure, for its tree. What its template leaves out is found on the figure itself.</summary>
[AuthoredRecord]
public sealed class AnimationContext
{
    private PawnMotor? _pawnMotor;

    public Animator? Animator;
    public Body? Physics;

    /// <summary>For figures that walk.</summary>
    public PathFollower? Agent;
    public CarryableObject? CarryableObjectSelf;

    /// <summary>Holds the sign that offers to lift it.</summary>
    public Entity? CarryableObjectARMarkerRoot;
    public bool MakeCarryableObjectOnDeath;
    public WorldArMarker? WorldArMarker;

    /// <summary>Comes to life again where it was set down.</summary>
    public bool CanRespawn = true;

    /// <summary>Where it strolls; without one it does so within the sphere.</summary>
    public SplinePath? PatrolPath;
    public float IdleSphereRadius = 5;
    public TriggerBase? FullBodyTrigger;
    public TriggerBase? HeadTrigger;
    public Entity? DebugGraphicsGO;
    public Entity? GraphicsGO;

    public Entity ownerObject { get; private set; } = null!;
    public Transform transform { get; private set; } = null!;
    public Vector3 SpawnPosition { get; private set; }
    public Quaternion SpawnRotation { get; private set; }

    /// <summary>Very long while there is no pawn.</summary>
    public Vector3 WayToPawn
    {
        get
        {
            if (!Alive(_pawnMotor))
                _pawnMotor = FindFirst<PawnMotor>();
            return _pawnMotor == null ? new(float.MaxValue / 4) : _pawnMotor.Transform.Position - transform.Position;
        }
    }

    /// <summary>It can go somewhere from here.</summary>
    public bool IsOnNavmesh => Agent is { Enabled: true } && Navigation.HasGround(transform.Position);

    public void CreateFromObject(Entity figure)
    {
        (ownerObject, transform, SpawnPosition, SpawnRotation) = (figure, figure.Transform, figure.Transform.Position, figure.Transform.Rotation);
        Animator ??= figure.GetInChildren<Animator>(includeInactive: true);
        Physics ??= figure.Get<Body>();
        Agent ??= figure.Get<PathFollower>();
        CarryableObjectSelf ??= figure.GetInChildren<CarryableObject>(includeInactive: true);
        WorldArMarker ??= figure.GetInChildren<WorldArMarker>(includeInactive: true);
        StopNavmeshAgent();
    }

    /// <summary>Lies about and can be lifted, or stands on its own again.</summary>
    public void ShowAsThing(bool isThing)
    {
        (CarryableObjectARMarkerRoot ?? WorldArMarker?.Entity)?.SetActive(isThing);
        if (Physics != null)
            (Physics.IsKinematic, Physics.Velocity, Physics.AngularVelocity) = (!isThing, default, default);
    }

    public void SetDebugGraphics(bool on)
    {
        DebugGraphicsGO?.SetActive(on);
        GraphicsGO?.SetActive(!on);
    }

    public void StartNavmeshAgent() => Switch(true);

    public void StopNavmeshAgent() => Switch(false);

    public void PauseNavmeshAgent()
    {
        if (IsOnNavmesh)
            Agent!.IsStopped = true;
    }

    public void ResumeNavmeshAgent()
    {
        if (IsOnNavmesh)
            Agent!.IsStopped = false;
    }

    public void SetNavmeshDestination(Vector3 destination)
    {
        if (IsOnNavmesh)
            Agent!.Destination = destination;
    }

    private void Switch(bool on)
    {
        if (Agent != null)
            Agent.Enabled = on;
    }
}
