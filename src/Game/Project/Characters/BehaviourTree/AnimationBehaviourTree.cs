namespace Vorn.Project.AI.BehaviourTree;

/// <summary>Ticks the trees of all who are only there to be looked at.</summary>
public sealed class AnimationBehaviourBrain : UpdateSystemBase<AnimationBehaviourBrain, AnimationBehaviourTree>;

/// <summary>Lets a figure without a goon's body live by a tree: it turns, looks and plays its animations.</summary>
public sealed class AnimationBehaviourTree : Component, IFrameUpdatable
{
    /// <summary>Farther from the pawn nobody sees whether it moves.</summary>
    private const float FarAway = 70;

    [Authored] public BehaviourTree Tree { get; private set; } = null!;
    [Authored] private AnimationContext _context = new();

    private BehaviourTree _asset = null!;
    private int _version = -1;

    public AnimationContext Context => _context;

    public void OnUpdate()
    {
        if (_asset.Version != _version)
            Think();
        var isSeen = _context.WayToPawn.LengthSquared() < FarAway * FarAway;
        if (_context.Animator != null)
            _context.Animator.Enabled = isSeen;
        if (isSeen)
            Tree.Update();
    }

    protected override void OnCreated() => _asset = Tree;

    protected override void OnEnabled() => AnimationBehaviourBrain.Register(this);

    protected override void OnDisabled() => AnimationBehaviourBrain.Unregister(this);

    /// <summary>From the beginning, with a tree as it is written now.</summary>
    private void Think()
    {
        if (_context.transform == null)
            _context.CreateFromObject(Entity);
        (_version, Tree) = (_asset.Version, _asset.Clone());
        Tree.Bind(new() { AnimationContext = _context });
        Tree.AreaEntered();
    }
}
