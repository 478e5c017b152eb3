using Vorn.Project.AI.BehaviourTree;

namespace Vorn.Project;

/// <summary>Gives a goon its own copy of its tree each time it appears. The brain ticks it.</summary>
[Needs(typeof(GoonActivityBlocker))]
public sealed class NpcBehaviourRunner : Component, IHideable
{
    /// <summary>What its kind does; from its first appearance on its own copy.</summary>
    [Authored] public BehaviourTree? Tree { get; private set; }
    [Authored] public Context Context = new();
    [Authored] private Spawnable? _spawnable;

    /// <summary>Once in each life.</summary>
    [Authored] private Hook _spawnOnDemandOrNull = new();

    private IReadOnlyList<Renderer> _hideableRenderers = [];
    private BehaviourTree? _asset;
    private int _version;
    private bool _hasEnteredArea;

    /// <summary>None before it has appeared.</summary>
    public GoonBlackboard? Blackboard => _hasEnteredArea ? Tree?.blackboard.GoonBlackboard : null;
    public GoonActivityBlocker ActivityBlocker { get; private set; } = null!;

    /// <summary>Too far away to be worth its time.</summary>
    public bool IsPaused { get; set; }

    /// <summary>Who dies does so to the end, whatever else rests.</summary>
    public bool IsDying => Blackboard is { } board && (board.ShouldBeKilledImmediately || board.IsDead);

    public bool CanExecute => _hasEnteredArea && Tree != null && (!IsPaused || IsDying);

    public IReadOnlyList<Renderer> GetHideableRenderers() => _hideableRenderers;

    public void OnUpdate()
    {
        if (!CanExecute)
            return;
        if (_asset!.Version != _version)
            Think();
        Tree!.Update();
    }

    /// <summary>Out of the picture its body rests until something moves it.</summary>
    public void OnCulled(bool disabled)
    {
        if (disabled && IsRunning)
            Get<Body>()!.Sleep();
    }

    protected override void OnCreated()
    {
        _spawnable ??= Get<Spawnable>();
        if (_spawnable != null)
        {
            _spawnable.OnSpawned += spawned => Appear(spawned.Spawner?.Get<EnemySpawnPoint>());
            _spawnable.OnDespawned += _ => Leave();
        }
        ActivityBlocker = Get<GoonActivityBlocker>()!;
    }

    protected override void OnEnabled() => ((IHideable)this).AddListener();

    // The figure hangs on its bones by now.
    protected override void OnStarted() => _hideableRenderers = GetAllInChildren<Renderer>(includeInactive: true);

    protected override void OnDisabled() => ((IHideable)this).RemoveListener();

    protected override void OnRemoved() => NpcBehaviourBrain.Unregister(this);

    private void Appear(EnemySpawnPoint? spawnPoint)
    {
        _asset ??= Tree;
        if (_asset == null)
        {
            Engine.Log.Error($"NpcBehaviourRunner: {Name} has no tree.", this);
            return;
        }
        var goon = Context.GoonContext;
        goon.CreateFromObject(Entity);
        goon.Patrol = spawnPoint?.Patrol;
        _hasEnteredArea = true;
        Think();
        Blackboard!.Home = spawnPoint?.Transform.Position ?? Transform.Position;
        NpcBehaviourBrain.Register(this);
    }

    private void Leave()
    {
        NpcBehaviourBrain.Unregister(this);
        // Its sounds and its bubble have left it: nobody could live in it again.
        if (IsDying)
            Destroy(Entity);
    }

    /// <summary>From the beginning, with a tree as it is written now.</summary>
    private void Think()
    {
        var (home, goon) = (Blackboard!.Home, Context.GoonContext);
        _version = _asset!.Version;
        Tree = _asset.Clone();
        Tree.Bind(Context);
        var board = Blackboard!;
        board.Home = home;
        board.InPatrolMode = goon.Patrol is { PatrolEnabled: true, PatrolPoints.Count: > 0 };
        board.HomeArea = goon.PathFinder.UpdatePathGraphReference();
        board.OnDeath += Die;
        Tree.AreaEntered();
    }

    private void Die()
    {
        Blackboard!.OnDeath -= Die;
        _spawnOnDemandOrNull.Raise();
    }
}
