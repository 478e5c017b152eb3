using Vorn.Project.Pawn;

namespace Vorn.Project.AI.BehaviourTree;

/// <summary>Ticks the trees of all who are only there to be looked at.</summary>
public sealed class AnimationBehaviourBrain : UpdateSystemBase<AnimationBehaviourBrain, AnimationBehaviourTree>;

/// <summary>Lets a figure without a goon's body live by a tree: it turns, looks and plays its animations.</summary>
public sealed class AnimationBehaviourTree : Component, IFrameUpdatable
{
    /// <summary>Farther from the pawn nobody sees whether it moves.</summary>
    private const float FarAway = 70;

    [Authored] public BehaviourTree Tree { get; private set; } = null!;

    private BehaviourTree _asset = null!;
    private int _version = -1;

    public Context Context { get; } = new() { AnimationContext = new() };

    public void OnUpdate()
    {
        var figure = Context.AnimationContext!;
        if (_asset.Version != _version)
            Think(figure);
        figure.Animator.Enabled = figure.WayToPawn.LengthSquared() < FarAway * FarAway;
        if (figure.Animator.Enabled)
            Tree.Update();
    }

    protected override void OnCreated() => _asset = Tree;

    protected override void OnEnabled() => AnimationBehaviourBrain.Register(this);

    protected override void OnDisabled() => AnimationBehaviourBrain.Unregister(this);

    /// <summary>From the beginning, with a tree as it is written now.</summary>
    private void Think(AnimationContext figure)
    {
        if (figure.transform == null)
            figure.CreateFromObject(Entity);
        (_version, Tree) = (_asset.Version, _asset.Clone());
        Tree.Bind(Context);
    }
}

/// <summary>The parts of such a figure, for its tree.</summary>
public sealed class AnimationContext
{
    private PawnMotor? _pawnMotor;

    public Transform transform { get; private set; } = null!;
    public Animator Animator { get; private set; } = null!;

    /// <summary>As it was set down.</summary>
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

    public void CreateFromObject(Entity figure) =>
        (transform, Animator, SpawnRotation) = (figure.Transform, figure.GetInChildren<Animator>(includeInactive: true)!, figure.Transform.Rotation);
}
