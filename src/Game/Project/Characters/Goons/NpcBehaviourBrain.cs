using Vorn.Project.AI.BehaviourTree;

namespace Vorn.Project;

/// <summary>Ticks the trees of all goons, and lets all of them rest together: outside play and behind a popup.</summary>
public sealed class NpcBehaviourBrain : Component
{
    /// <summary>Of the ball around a goon in which the camera looks for it.</summary>
    private const float Radius = 2;

    private readonly List<NpcAndCullState> _npcs = [];
    private readonly List<NpcBehaviourRunner> _runnerCache = [];
    private bool _isPaused;
    private bool _popupIsShown;
    private bool _showsDebugGraphics;
    private ScreenViewController _screens = null!;

    public event Action<bool>? OnPausedEvent;

    /// <summary>Made at its first use; it outlives the scenes.</summary>
    public static NpcBehaviourBrain Instance => SystemHost.GetOrMake<NpcBehaviourBrain>();

    public static bool DebugGraphicsEnabled => Existing is { _showsDebugGraphics: true };

    /// <summary>For those who would not have one made.</summary>
    private static NpcBehaviourBrain? Existing => GameLoop.Current.Find<NpcBehaviourBrain>();

    public IReadOnlyList<NpcAndCullState> NPCs => _npcs;

    /// <summary>Written when play begins and ends. A popup that closes outside play wakes nobody: goons would bump a child that reads.</summary>
    public bool IsPaused
    {
        get => _isPaused || _popupIsShown;
        set => Pause(ref _isPaused, value);
    }

    public static void Register(NpcBehaviourRunner runner)
    {
        var brain = Instance;
        if (!brain._npcs.Exists(npc => npc.Npc == runner))
        {
            var state = new NpcAndCullState(runner, new(() => runner.Transform.Position, Radius, onStateChanged: runner.OnCulled));
            brain._npcs.Add(state);
            DynamicFrustumCuller.Register(state.CullData);
        }
        runner.Context.GoonContext.SetDebugGraphics(brain._showsDebugGraphics);
    }

    public static void Unregister(NpcBehaviourRunner runner)
    {
        if (Existing is not { } brain || brain._npcs.Find(npc => npc.Npc == runner) is not { } state)
            return;
        DynamicFrustumCuller.Unregister(state.CullData);
        brain._npcs.Remove(state);
    }

    public static void SetDebugGraphics(bool on)
    {
        Instance._showsDebugGraphics = on;
        foreach (var npc in Instance._npcs)
            npc.Npc.Context.GoonContext.SetDebugGraphics(on);
        foreach (var figure in FindAll<AnimationBehaviourTree>())
            figure.Context.SetDebugGraphics(on);
    }

    /// <summary>Whether a goon stands in the way of what the child wants to use.</summary>
    public static bool ActivityShouldBeBlockedByGoons(out Transform? goon)
    {
        goon = Existing?._npcs.Find(static npc => npc.Npc.ActivityBlocker.GoonShouldBlockActivity())?.Npc.Transform;
        return goon != null;
    }

    protected override void OnCreated()
    {
        _screens = ScreenViewController.Instance;
        _screens.OnChangedDisplayingActivePopup += OnPopupChanged;
    }

    // When the whole game ends the screens may be gone already; asking for them would make new ones, which stayed for ever.
    protected override void OnRemoved() => _screens.OnChangedDisplayingActivePopup -= OnPopupChanged;

    protected override void OnFrame()
    {
        // Goons come and go while others are ticked.
        _runnerCache.Clear();
        foreach (var (npc, _) in _npcs)
            if (npc.Entity.Active)
                _runnerCache.Add(npc);
        foreach (var npc in _runnerCache)
            if (Alive(npc) && (!IsPaused || npc.IsDying))
                npc.OnUpdate();
    }

    private void OnPopupChanged(bool isShown) => Pause(ref _popupIsShown, isShown);

    private void Pause(ref bool reason, bool value)
    {
        reason = value;
        OnPausedEvent?.Invoke(IsPaused);
        MusicController.Instance?.SetGoonsMutedState(IsPaused);
    }
}

/// <summary>A goon, and whether the camera sees it.</summary>
public sealed record NpcAndCullState(NpcBehaviourRunner Npc, DynamicFrustumCuller.DynamicFrustrumCullingData CullData);

/// <summary>How many goons an area has, and how many of them cost time.</summary>
public static class NpcBehaviourBrainStats
{
    private static IReadOnlyList<NpcAndCullState> All => NpcBehaviourBrain.Instance.NPCs;

    public static int EnemyCount => All.Count;
    public static int ActiveEnemyCount => All.Count(static npc => npc.Npc.CanExecute && (!NpcBehaviourBrain.Instance.IsPaused || npc.Npc.IsDying));
    public static int VisibleEnemyCount => All.Count(static npc => npc.CullData.IsVisible);
}
