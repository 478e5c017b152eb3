namespace Vorn.Project;

/// <summary>Ticks the trees of all goons, and lets all of them rest together: outside play and behind a popup.</summary>
public sealed class NpcBehaviourBrain : Component
{
    private readonly List<NpcBehaviourRunner> _npcs = [];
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

    public IReadOnlyList<NpcBehaviourRunner> NPCs => _npcs;

    /// <summary>Written when play begins and ends. A popup that closes outside play wakes nobody: goons would bump a child that reads.</summary>
    public bool IsPaused
    {
        get => _isPaused || _popupIsShown;
        set => Pause(ref _isPaused, value);
    }

    public static void Register(NpcBehaviourRunner runner)
    {
        var brain = Instance;
        if (!brain._npcs.Contains(runner))
            brain._npcs.Add(runner);
        runner.Context.GoonContext.SetDebugGraphics(brain._showsDebugGraphics);
    }

    public static void Unregister(NpcBehaviourRunner runner) => Existing?._npcs.Remove(runner);

    public static void SetDebugGraphics(bool on)
    {
        Instance._showsDebugGraphics = on;
        foreach (var npc in Instance._npcs)
            npc.Context.GoonContext.SetDebugGraphics(on);
    }

    /// <summary>Whether a goon stands in the way of what the child wants to use.</summary>
    public static bool ActivityShouldBeBlockedByGoons(out Transform? goon)
    {
        goon = Existing?._npcs.Find(static npc => npc.ActivityBlocker.GoonShouldBlockActivity())?.Transform;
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
        foreach (var npc in _npcs)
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
