/*
 * Runs each navigation as a routine over one list of open screens. A full-screen request stops the
 * full-screen routine before it, hides what is open and shows its view; popups wait in
 * AfterFullscreen and then go on top. ShowScreen and HideScreen serve both kinds, and FinishHiding
 * disposes of a view by the way it came in: deactivated, destroyed, or its scene unloaded. Fill
 * callbacks, listeners and view overrides run amid these steps and may call the navigator again,
 * so the routines check the list anew after such calls and after waits.
 */
using System.Collections;

namespace Vorn.Core;

/// <summary>
/// The one navigator: all screens and popups are opened and closed through it. It keeps their stack, runs their animations,
/// decides who takes input, and hands on the orientation and the mouse state that the top screen wants.
/// Steps that need no waiting happen inside the call.
/// </summary>
public sealed class ScreenViewController : Component
{
    private const string LogPrefix = "ScreenViewController: ";

    [Authored] private bool _debugBreakInTransition;

    /// <summary>
    /// Oldest first, the top screen last. A screen is listed before it is filled and is taken off
    /// when its hiding begins, not when its animation ends.
    /// </summary>
    private readonly List<ScreenViewInfo> _activeScreens = [];
    /// <summary>
    /// Off the stack, but with a hide animation still to finish. Whoever takes an entry out of this
    /// list finishes its hiding, so that it happens once.
    /// </summary>
    private readonly List<ScreenViewInfo> _leavingScreens = [];
    private readonly List<Routine> _navigations = [];
    private OrientationHelper? _orientationHelper;
    private IScreenMouse? _gameInputOrNull;
    private Routine? _fullscreenNavigation;
    /// <summary>
    /// Set while a scene loads for a navigation. No stack entry knows that scene yet, so an
    /// interruption needs the name to unload it.
    /// </summary>
    private string? _loadingSceneName;
    private int _fullscreenRequests;
    /// <summary>
    /// Covers the first steps of a full-screen navigation, which run before its routine can be
    /// stored in _fullscreenNavigation.
    /// </summary>
    private bool _isBeginningFullscreen;
    private int _wentBackInFrame = -1;

    public event Action<bool>? OnChangedDisplayingActivePopup;

    public static ScreenViewController Instance => SystemHost.GetOrMake<ScreenViewController>();

    public int ActivePopupsCount { get; private set; }

    public bool HasCurrentNavigation => _navigations.Exists(static navigation => !navigation.IsDone);

    public ScreenView? TopScreen => _activeScreens.Count > 0 ? _activeScreens[^1].Screen : null;

    public void Construct(OrientationHelper orientationHelper) => _orientationHelper = orientationHelper;

    /// <param name="onShowing">Fills the view before it can be seen.</param>
    public void NavigateTo<T>(T view, Action<T>? onShowing = null) where T : ScreenView =>
        BeginFullscreen(DoNavigateToInstance(view, onShowing));

    public void NavigateToTemplate<T>(T template, Action<T>? onShowing = null) where T : ScreenView =>
        BeginFullscreen(DoNavigateToTemplate(template, onShowing));

    public void NavigateToScene<T>(string sceneName, Action<T>? onShowing = null) where T : ScreenView =>
        BeginFullscreen(DoNavigateToScene(sceneName, onShowing));

    /// <summary>Opens above the screens already there, as soon as a full-screen navigation that runs has shown its view.</summary>
    public void PopupTemplate<T>(T template, Action<T>? onShowing = null) where T : ScreenView =>
        Begin(AfterFullscreen(() => DoPopupTemplate(template, onShowing)));

    public void ReplaceLatestWithPopupTemplate<T>(T template, Action<T>? onShowing = null) where T : ScreenView =>
        Begin(AfterFullscreen(() => DoReplaceLatest(template, onShowing)));

    /// <summary>
    /// The top screen is chosen at the call, and unlike a new popup the hiding does not wait for a
    /// full-screen navigation.
    /// </summary>
    public void HideLatest() => Begin(DoHide(_activeScreens.LastOrDefault(), restoresOrientation: true));

    /// <summary>For a screen that ends by itself: a message may have opened above it meanwhile, and stays.</summary>
    public void Hide(ScreenView view) => Begin(DoHide(_activeScreens.Find(info => info.Screen == view), restoresOrientation: true));

    public void NavigateToNone()
    {
        // Must come first: a navigation left running could still show its view after everything
        // was hidden.
        Interrupt();
        UpdateMouseCaptureState(ScreenViewMouseCaptureState.Released);
        Log.Info($"{LogPrefix}{nameof(DoNavigateToNone)}: UI: Navigating to None");
        Begin(DoNavigateToNone());
    }

    /// <summary>Tells the top screen; what happens then is for its controller to say.</summary>
    public void RequestGoBack()
    {
        // The game and a form both hear the key, and the one that comes second would close the screen below as well.
        if (_wentBackInFrame == Time.Frame)
            return;
        // Stored before the event, so a handler that asks again in the same frame is turned away
        // too.
        _wentBackInFrame = Time.Frame;
        TopScreen?.NotifyGoBackRequested();
    }

    private void BeginFullscreen(IEnumerator steps)
    {
        // The old navigation has to stop before Begin, which runs the new steps up to their first
        // wait inside this call.
        Interrupt();
        // Say this is request 5 and its fill callback navigates elsewhere: the inner call makes
        // the count 6 and stores its own routine. Back here 5 no longer matches, and the newer
        // routine is not overwritten.
        var request = ++_fullscreenRequests;
        _isBeginningFullscreen = true;
        var navigation = Begin(steps);
        _isBeginningFullscreen = false;
        // Whoever was called on the way may have asked for the next screen already.
        if (request == _fullscreenRequests)
            _fullscreenNavigation = navigation;
    }

    private Routine Begin(IEnumerator steps)
    {
        if (_debugBreakInTransition && System.Diagnostics.Debugger.IsAttached)
            System.Diagnostics.Debugger.Break();
        _navigations.RemoveAll(static navigation => navigation.IsDone);
        var navigation = Start(steps);
        // Steps without a wait are over when Start returns and need no entry.
        if (!navigation.IsDone)
            _navigations.Add(navigation);
        return navigation;
    }

    // Only a full-screen request ends another one. Popups that wait go on waiting, now for the new one.
    private void Interrupt()
    {
        if (HasCurrentNavigation)
            Log.Warning($"{LogPrefix}InterruptCurrentNavigation: UI: Interrupting current navigation, ");
        // Stopping the routine leaves its view on the stack; both callers go on to HideAllScreens,
        // which takes it off.
        _fullscreenNavigation?.Stop();
        _fullscreenNavigation = null;
        if (_loadingSceneName is { } name)
            Scenes.Unload(name);
        _loadingSceneName = null;
    }

    private IEnumerator AfterFullscreen(Func<IEnumerator> steps)
    {
        // The flag holds back popups that are opened from within the first steps of a navigation,
        // the routine those that come later.
        while (_isBeginningFullscreen || _fullscreenNavigation is { IsDone: false })
            yield return null;
        yield return steps();
    }

    private IEnumerator DoNavigateToInstance<T>(T view, Action<T>? onShowing) where T : ScreenView
    {
        Log.Info($"{LogPrefix}{nameof(DoNavigateToInstance)}: UI: Navigating to screen {view.Name}", view);
        HideAllScreens();
        yield return ShowScreen(view, ScreenAssetType.Instance, ViewType.Fullscreen, onShowing);
    }

    private IEnumerator DoNavigateToTemplate<T>(T template, Action<T>? onShowing) where T : ScreenView
    {
        Log.Info($"{LogPrefix}{nameof(DoNavigateToTemplate)}: UI: Navigating to screen {template.Name}", template);
        HideAllScreens();
        yield return ShowScreen(CreateView(template), ScreenAssetType.Template, ViewType.Fullscreen, onShowing);
    }

    private IEnumerator DoNavigateToScene<T>(string sceneName, Action<T>? onShowing) where T : ScreenView
    {
        Log.Info($"{LogPrefix}{nameof(DoNavigateToScene)}: UI: Navigating to screen {sceneName}");
        _loadingSceneName = sceneName;
        var load = Scenes.LoadAdditive(sceneName);
        while (!load.Done)
            yield return null;
        _loadingSceneName = null;
        Log.Info($"{LogPrefix}{nameof(DoNavigateToScene)}: UI: Finished loading the Scene {sceneName} Asynchronously.");
        // The old screens stay up during the load and go now that the new scene is there.
        HideAllScreens();
        // The loaded scene's own roots come first, so that a view of the same type elsewhere is
        // not taken for it; the search through everything is the fallback.
        if ((load.Scene?.Roots.Select(static root => root.GetInChildren<T>(includeInactive: true)).FirstOrDefault(static view => view != null)
            ?? FindFirst<T>(includeInactive: true)) is { } view)
            yield return ShowScreen(view, ScreenAssetType.Scene, ViewType.Fullscreen, onShowing, sceneName);
        else
            Log.Error($"{LogPrefix}{nameof(DoNavigateToScene)}: UI: There is no {typeof(T).Name} in the scene {sceneName}.");
    }

    private IEnumerator DoPopupTemplate<T>(T template, Action<T>? onShowing) where T : ScreenView
    {
        Log.Info($"{LogPrefix}{nameof(DoPopupTemplate)}: UI: Navigating to screen {template.Name}", template);
        var view = CreateView(template);
        // With two screens open the popup gets 3. This has to precede ShowScreen, which adds the
        // popup to the list and would raise the number.
        view.SetSortOrder(_activeScreens.Count + 1);
        yield return ShowScreen(view, ScreenAssetType.Template, ViewType.Popup, onShowing);
    }

    private IEnumerator DoReplaceLatest<T>(T template, Action<T>? onShowing) where T : ScreenView
    {
        // The hide runs as a routine of its own, so the new popup need not wait for the old one's
        // animation. The old one leaves the list at once: of two screens one remains, and the new
        // popup gets sort order 2. Orientation is not restored, as the new popup asks for its own.
        if (_activeScreens.Count == 0)
            Log.Error($"{LogPrefix}{nameof(ReplaceLatestWithPopupTemplate)}: UI: There is no latest view to replace, opening a plain popup instead.");
        else
            Begin(DoHide(_activeScreens[^1], restoresOrientation: false));
        yield return DoPopupTemplate(template, onShowing);
    }

    private IEnumerator DoHide(ScreenViewInfo? info, bool restoresOrientation)
    {
        // The stack was empty, or the view to hide is no longer open: nothing to do, and no error.
        if (info == null)
            yield break;
        yield return HideScreen(info, immediate: false, raisesPopupEvent: true);
        // Read after the hiding, so the state is that of the screen on top by now, which may have
        // opened meanwhile.
        if (_activeScreens.Count > 0)
            UpdateMouseCaptureState(_activeScreens[^1].Screen.MouseCaptureState);
        // Screens with Any have no say, so the nearest one below them decides: Landscape under Any
        // gives Landscape.
        if (restoresOrientation && _activeScreens.FindLast(static info => info.Screen.Orientation != ScreenViewOrientation.Any) is { } oriented)
            yield return SetOrientation(oriented.Screen.Orientation);
    }

    private IEnumerator DoNavigateToNone()
    {
        HideAllScreens();
        yield break;
    }

    private static T CreateView<T>(T template) where T : ScreenView
    {
        var view = Instantiate(template);
        // A template's view belongs to the navigator, not to a scene: it outlives scene changes
        // until FinishHiding destroys it.
        KeepAcrossScenes(view.Entity);
        return view;
    }

    // A screen that was taken off the stack meanwhile is none of this routine's business any more.
    private IEnumerator ShowScreen<T>(T view, ScreenAssetType assetType, ViewType viewType, Action<T>? onShowing, string sceneName = "") where T : ScreenView
    {
        if (!Alive(view))
            yield break;
        var info = new ScreenViewInfo(view, assetType, viewType, sceneName);
        // Listed before it is filled, so the callback already finds it as TopScreen and can close
        // it again; the test after the callback then ends the showing.
        _activeScreens.Add(info);
        view.SetInteractable(false);
        if (viewType == ViewType.Popup)
        {
            OnChangedDisplayingActivePopup?.Invoke(true);
            CountPopups();
        }
        if (onShowing != null)
            Guard.Call((onShowing, view), static call => call.onShowing(call.view));
        if (!IsOnStack(info))
            yield break;

        info.Transition = view.GetShowingTransition();
        UpdateMouseCaptureState(view.MouseCaptureState);
        // The turn is waited for before this routine activates the view. The screen may be closed
        // during that wait, hence another test.
        yield return SetOrientation(view.Orientation);
        if (!IsOnStack(info))
            yield break;
        view.Entity.SetActive(true);
        while (info.Transition is { Completed: false })
        {
            yield return null;
            if (!IsOnStack(info))
                yield break;
        }
        info.Transition = null;
        view.Shown();
        // A listener of Shown may have closed the screen, and one that is leaving must not get its
        // input back.
        if (IsOnStack(info))
            view.SetInteractable(true);
    }

    private IEnumerator HideScreen(ScreenViewInfo? info, bool immediate, bool raisesPopupEvent)
    {
        if (info == null)
        {
            Log.Error($"{LogPrefix}{nameof(HideScreen)}: UI: Attempt at hiding null screen - should not happen");
            yield break;
        }
        // Taken off before any animation, so TopScreen is already the next screen while this one
        // leaves.
        if (!_activeScreens.Remove(info))
        {
            Log.Error($"{LogPrefix}{nameof(HideScreen)}: UI: Attempt at hiding non-active screen - should not happen");
            yield break;
        }
        // HideAllScreens passes false and reports once itself, after its loop.
        if (raisesPopupEvent)
        {
            OnChangedDisplayingActivePopup?.Invoke(_activeScreens.Exists(static other => other.ViewType == ViewType.Popup));
            CountPopups();
        }
        if (!Alive(info.Screen))
            yield break;
        info.Screen.SetInteractable(false);
        // An immediate hide skips the animation. Otherwise StopRunningTransition is asked, and its
        // call also ends what was running; the hiding animation is started if nothing was.
        if (immediate)
            info.Screen.Entity.SetActive(false);
        else if (StopRunningTransition(info))
            Log.Warning($"{LogPrefix}{nameof(HideScreen)}: UI: Killing current transition.");
        else
        {
            info.Transition = info.Screen.GetHidingTransition();
            // From here FinishLeavingScreens may finish this screen first. Remove then returns
            // false and the routine ends, or Hidden would be called twice.
            _leavingScreens.Add(info);
            while (info.Transition is { Completed: false })
                yield return null;
            // Hidden at once meanwhile, by a full-screen navigation.
            if (!_leavingScreens.Remove(info))
                yield break;
        }
        FinishHiding(info);
    }

    // One animation at a time: a screen that is hidden while another animation runs goes without one of its own.
    // Others that are leaving are gone at once; others that are showing stay, so they show to their end.
    private bool StopRunningTransition(ScreenViewInfo hiding)
    {
        // Worked out before the calls below, which change the answer. If A is still leaving when B
        // is hidden, this is true: A is finished now and B goes without an animation.
        var wasRunning = hiding.Transition is { Completed: false } || _leavingScreens.Count > 0
            || _activeScreens.Exists(static other => other.Transition is { Completed: false });
        hiding.Transition?.Kill();
        FinishLeavingScreens();
        return wasRunning;
    }

    private void FinishLeavingScreens()
    {
        while (_leavingScreens.Count > 0)
        {
            // Taken out before it is finished, because Hidden may call the navigator and come back
            // to this loop. Starting from the front each time copes with a list that changed that
            // way.
            var info = _leavingScreens[0];
            _leavingScreens.RemoveAt(0);
            info.Transition?.Kill();
            FinishHiding(info);
        }
    }

    private static void FinishHiding(ScreenViewInfo info)
    {
        info.Transition = null;
        if (!Alive(info.Screen))
            return;
        // Comes before the view is destroyed or its scene unloaded, so listeners still find it
        // whole. WhenUnanswered hears of a swept-away popup here.
        info.Screen.Hidden();
        switch (info.AssetType)
        {
            case ScreenAssetType.Instance:
                info.Screen.Entity.SetActive(false);
                break;
            case ScreenAssetType.Template:
                Destroy(info.Screen.Entity);
                break;
            case ScreenAssetType.Scene when info.SceneName == "":
                Log.Error($"{LogPrefix}HandleHiddenScreen: UI: Got request to hid screen of scene type, but no scene name was recorded - should never happen, unable to unload!");
                break;
            case ScreenAssetType.Scene:
                Scenes.Unload(info.SceneName);
                break;
        }
    }

    private void HideAllScreens()
    {
        FinishLeavingScreens();
        // Listeners of a hidden screen may close others, so the index is checked against the
        // present count. With three screens, if hiding the third closes the second as well, one is
        // left: index 1 is skipped and index 0 is hidden.
        for (var i = _activeScreens.Count - 1; i >= 0; i--)
            if (i < _activeScreens.Count)
            {
                _activeScreens[i].Transition?.Kill();
                // An immediate hide has no wait and is over when Start returns.
                Start(HideScreen(_activeScreens[i], immediate: true, raisesPopupEvent: false));
            }
        // Raised even if no popup was open, so listeners should take the value as a state and not
        // as a change.
        OnChangedDisplayingActivePopup?.Invoke(false);
        CountPopups();
    }

    /// <summary>
    /// An entry can outlast its view when that was destroyed elsewhere, so both are tested.
    /// </summary>
    private bool IsOnStack(ScreenViewInfo info) => _activeScreens.Contains(info) && Alive(info.Screen);

    private void CountPopups() => ActivePopupsCount = _activeScreens.Count(static info => info.ViewType == ViewType.Popup);

    private IEnumerator SetOrientation(ScreenViewOrientation orientation)
    {
        // A turn that failed or was cancelled is over too.
        var turning = _orientationHelper?.SetOrientationAsync(orientation, GlobalCancellationSources.ApplicationQuit.Token);
        // Watching the task instead of awaiting it keeps its exception out of the routine. Before
        // Construct there is no helper, the task is null and nothing waits.
        while (turning is { IsCompleted: false })
            yield return null;
    }

    private void UpdateMouseCaptureState(ScreenViewMouseCaptureState state)
    {
        // Looked up again whenever the known one is gone, as the game's input may come later or be
        // replaced. While there is none the cursor stays free and visible, even for a screen that
        // asks for Captured.
        if (!Alive(_gameInputOrNull))
            _gameInputOrNull = FindFirst<IScreenMouse>();
        if (_gameInputOrNull == null)
            (Input.CursorLocked, Input.CursorVisible) = (false, true);
        else if (state == ScreenViewMouseCaptureState.Captured)
            _gameInputOrNull.CaptureMouseAndUpdateHudElements();
        else
            _gameInputOrNull.ReleaseMouseAndStopCameraPan();
    }
}
