/*
 * Moves the child from one area to another as a state of the game's state machine. An
 * EnterWithEvent overload stores the destination, Enter silences and freezes the pawn behind the
 * loading view, and Execute runs LoadAndEnter under a guard. That routine refreshes the words,
 * loads the area, sets the pawn down, plays tours and lessons, and ends in HandOver, which raises
 * the event for what follows. When the area is missing or a step throws, ReportFailure offers a
 * new session instead. The stored destination outlives Exit only when the state is entered anew
 * from itself.
 */
using System.Collections;
using System.Diagnostics;
using Vorn.Core.VornBackend;
using Vorn.Project.Messages;

namespace Vorn.Project;

/// <summary>Takes the child out of play, brings up another area and sets the child down in it.</summary>
public sealed class LoadingAreaState(
    GameScene scene, AreaLoader areaLoader, AreaLogicSystem areaLogic, AreaLoadingView loadingView, ScreenFaderView screenFader,
    WordEngineAssetPrefetcher wordPrefetcher, HubNews hubNews, SeasonController seasonController, ActivitySystem activitySystem, FocusPart focus)
    : IGameControllerState, IGameControllerStateEnterEvent<LoadAreaEvent>, IGameControllerStateEnterEvent<LoadAreaWithActivityEvent>, IGameControllerStateEnterEvent<GoToHubworldEvent>
{
    private const string kLogPrefix = "LoadingAreaState:";
    private const float FadeInSeconds = 0.2f;

    private readonly ArrivalLessons _lessons = new(scene.Profile, scene.Config, areaLogic);
    /// <summary>
    /// Null until an event names a destination, and again after leaving for another state; Execute
    /// then falls back to the starting area.
    /// </summary>
    private LoadAreaWithActivityEvent? _loadData;

    private static CancellationToken Quit => GlobalCancellationSources.ApplicationQuit.Token;

    /// <summary>
    /// The activity is left unset here, since a plain area load carries none.
    /// </summary>
    public void EnterWithEvent(LoadAreaEvent value) => _loadData = new()
    {
        Area = value.Area,
        StartingZoneIdOrNull = value.StartingZoneIdOrNull,
        HubWorldSpawnTarget = value.HubWorldSpawnTarget,
        AreaEnteredAction = value.AreaEnteredAction,
    };

    public void EnterWithEvent(LoadAreaWithActivityEvent value) => _loadData = value;

    /// <summary>
    /// The hub is worked out when the event arrives, while CurrentArea still tells where the child
    /// is; LoadAndEnter unloads that area later.
    /// </summary>
    public void EnterWithEvent(GoToHubworldEvent value) => _loadData = new()
    {
        Area = seasonController.GetHubToReturnTo(areaLogic.CurrentArea?.Config, scene.Config.StartingArea),
        AreaEnteredAction = value.AreaEnteredAction,
    };

    /// <summary>
    /// Control, motor and collider stay off until PlacePawn turns the last two on again; control
    /// comes back only with the state that follows.
    /// </summary>
    public void Enter(IGameControllerState? previous)
    {
        scene.Pawn.DiscardCarriedObject();
        scene.PawnInput.InControl = false;
        scene.Pawn.Motor.Active = false;
        scene.Pawn.Motor.ResetStates();
        // It stands where the next town is raised, and being pushed out of all its stones takes longer than the rest of the loading.
        scene.Pawn.CapsuleCollider!.Enabled = false;
        SetPawnAudible(false);
        PlaylistPlayer.Instance?.FadeToVolume("Active", 0.5f, 1);
        PlaylistPlayer.Instance?.FadeToVolume("Calm", 0.5f, 1);
        new RequestClearAllMessages().RaiseIfHeard();
        scene.Screens.NavigateTo(loadingView);
        // Begins the shop lesson if it is due. FindShopFront tests the same condition again when
        // the pawn is placed.
        _lessons.Prepare();
    }

    /// <summary>
    /// The guard flattens the routine, so a yielded task or nested routine is waited for. A failed
    /// task is only logged and loading goes on, while an exception in the routine itself ends it
    /// through ReportFailure.
    /// </summary>
    public IEnumerator Execute(GameStateMachine stateMachine) =>
        GameStateMachine.Guard(LoadAndEnter(_loadData ?? new() { Area = scene.Config.StartingArea }), ReportFailure);

    public void ExecuteFixed(GameStateMachine stateMachine) { }

    public void Exit(IGameControllerState? next)
    {
        // Who changes its mind on the way enters this state anew, and has said already where to.
        if (next != this)
            _loadData = null;
        focus.Focus.BreakOff();
        // On re-entry from itself the machine calls Exit before Enter, so the pawn still ends up
        // muted.
        SetPawnAudible(true);
    }

    private void SetPawnAudible(bool audible)
    {
        if (scene.Pawn.Graphics is not { } graphics)
            return;
        graphics.LandingSoundEnabled = audible;
        graphics.PawnModel.VehicleAudio?.SetMuted(!audible);
    }

    private IEnumerator LoadAndEnter(LoadAreaWithActivityEvent data)
    {
        Log.Info($"{kLogPrefix} LoadingAreaState! HasCachedData:{scene.Words.HasCachedData}");
        FtueSystem.Instance.HideHudMessage();
        focus.Focus.Clear();
        // The logic of the old area goes first; its replacement is entered only once the new area
        // stands.
        areaLogic.UnloadCurrentArea();
        SystemMemory.GiveBack().Forget();
        RandomUtilities.Seed((int)WallClock.Instance.Now.Ticks);
        hubNews.SetUpDay(data.Area);

        var stopwatch = Stopwatch.StartNew();
        // Started before the assignments, because RefreshAssignments waits for this task before
        // its second attempt.
        var words = RefreshWords(data.Area.IsHubWorld);
        var assignments = data.Area.IsHubWorld && scene.Account.IsSchoolAccount ? RefreshAssignments(words) : Task.CompletedTask;
        // Today's words must be settled here: both the prefetch and the time of day below read
        // them.
        yield return words;
        new RequestZoomEvent(ResetZoom: true, ZoomTargetOverride: 0).RaiseIfHeard();
        // Runs alongside the area load and is waited for after it, so the two cost only as long as
        // the slower one.
        var prefetch = wordPrefetcher.PrefetchWordsAsync(scene.Words.GetTodaysWords(), Quit);
        // An event without a target leaves alone one that was set on areaLogic before.
        if (!string.IsNullOrEmpty(data.HubWorldSpawnTarget))
            areaLogic.HubWorldSpawnTarget = data.HubWorldSpawnTarget;
        // The area's own override wins. Otherwise it is night once the available word activities
        // are completed, and day until then.
        var timeOfDay = data.Area.TimeOfDayOverrideEnabled ? data.Area.TimeOfDayOverride
            : scene.Words.HasCompletedAvailableWordActivities ? SceneTimeOfDay.Night : SceneTimeOfDay.Day;
        yield return areaLoader.LoadArea(data.Area, loadingView, timeOfDay);
        yield return prefetch;
        // A load that ends without an area throws nothing, so the guard wouldn't notice; the
        // failure is reported by hand.
        if (areaLoader.CurrentArea is not { } area)
        {
            ReportFailure();
            yield break;
        }
        // Selected before EnterArea, which takes its state from the profile's current area.
        scene.Profile.Area.SelectArea(data.Area);
        scene.Profile.SaveNow();
        scene.Analytics.AreaEntered(data.Area.Id, data.AreaEnteredAction, (float)stopwatch.Elapsed.TotalSeconds);
        // Waited for only after the entry was reported, so the time in analytics doesn't count
        // what remains of the teacher's list.
        yield return assignments;

        hubNews.RefreshLeague(data.Area);
        var activity = FindActivity(data.ActivityOrNone);
        areaLogic.EnterArea(new(data.Area, scene.Profile.Area.GetCurrentArea().State), area, activity, data.StartingZoneIdOrNull, timeOfDay);
        PlayTestExecutor.SpawnAreaTeleporters(scene.Config.PlayTestConfig, area);
        // Before the loading screen fades, or it would uncover the place that the child has left.
        PlacePawn(area);
        scene.Screens.NavigateTo(scene.Hud);
        while (scene.Screens.HasCurrentNavigation)
            yield return null;
        // Choosing a character comes before tours, lessons and HandOver; this run ends here and
        // does none of them.
        if (!scene.Profile.Ftue.HasCompletedCharacterSelectFtue && scene.Config.PlayTestConfig is not { Enabled: true, SkipCharacterSelectionScreen: true })
        {
            new OpenMenuEvent(MenuView.FtueCharacterSelection).Raise();
            yield break;
        }
        hubNews.RegisterTours(area);
        yield return focus.Tours.Play(area, activity, data.AreaEnteredAction);
        var isSeasonHub = data.Area == seasonController.CurrentSeasonOrNull?.HubArea;
        focus.IdleCountdown.OnEnteredHub(area, data.Area.IsHubWorld || isSeasonHub, scene.Words.HasCompletedAvailableWordActivities);
        // The fade is made here only if no tour has played.
        if (!focus.Tours.HasPlayed)
            yield return FadeIn();
        areaLogic.TriggerAreaFtue(data.Area);
        _lessons.Tell();
        if (data.Area == scene.Config.StartingArea)
            activitySystem.ConsumeAbortedActivityData();
        yield return hubNews.Tell(data.Area, data.AreaEnteredAction);
        HandOver(data);

        if (scene.Config.PlayTestConfig is { Enabled: true, SkipAllFtue: true })
            scene.Profile.Ftue.DebugFinishFtue();
        scene.Pawn.FetchAndSetCurrentPathGraphArea();
    }

    /// <summary>Mostly the child plays on. At the start children of a class see first what their teacher has asked for.</summary>
    private void HandOver(LoadAreaWithActivityEvent data)
    {
        // The first match wins: in a hub at boot, a school child for whom CanRateApp is true gets
        // the rating question, not the assignments.
        if (data.AreaEnteredAction == AreaEnteredAction.BenchmarkTool)
        {
            new StartPlayEvent().Raise();
            scene.Context.BenchmarkTool.StartBenchmark();
        }
        else if (data.Area.IsHubWorld && scene.Context.RateAppOverlayController.CanRateApp)
            new RateAppEvent().Raise();
        else if (data.Area.IsHubWorld && scene.Account.IsSchoolAccount && data.AreaEnteredAction == AreaEnteredAction.Boot)
            new SchoolAssignmentEvent().Raise();
        else
            new StartPlayEvent().Raise();
    }

    /// <summary>
    /// Null means no activity, either because none was asked for or because the type is unknown.
    /// Other exceptions pass on and end the loading.
    /// </summary>
    private IActivity? FindActivity(ActivityType type)
    {
        try
        {
            return type == ActivityType.None ? null : activitySystem.FindActivityFor(type);
        }
        catch (ArgumentException unknown)
        {
            // A name from play-test settings; the area itself is there.
            Log.Exception(unknown);
            return null;
        }
    }

    /// <summary>
    /// What the teacher has set. The first attempt is silent; only the second may trouble the child with what went wrong, and there is no third:
    /// it comes home without the list, which is asked for again when it is opened.
    /// </summary>
    private async Task RefreshAssignments(Task words)
    {
        var cancellation = CancellationTokenSource.CreateLinkedTokenSource(Quit);
        try
        {
            await scene.Profile.AssignmentsProfileController.RefreshAssignmentsCacheAsync(cancellation);
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            // Who has no connection is asked there already, and two equal questions would want two answers.
            await Task.WhenAny(words);
            // WhenAny doesn't throw when the words have failed, so the second attempt is made
            // either way. Cancellation is caught by neither filter and ends the task.
            try
            {
                await scene.Profile.AssignmentsProfileController.RefreshAssignmentsCacheAsync(cancellation);
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                await RequestBehaviourVorn.GetNoRetries().HandleExceptionWithoutRetry(failure);
            }
        }
    }

    /// <summary>What the child practises today. Without an answer the former words stay.</summary>
    private Task RefreshWords(bool forceUpdate)
    {
        // The day must be passed, not just reached: with EnablePlayTestMissionsAfterDay at 2,
        // debug words are off at 2 days played and on at 3. Without play-test settings the flag
        // keeps its value.
        if (scene.Config.PlayTestConfig is { Enabled: true } playTest)
            scene.Words.ShouldUseDebugWords = playTest.EnablePlayTestMissions && playTest.EnablePlayTestMissionsAfterDay < scene.Profile.DaysPlayed;
        return scene.Words.RefreshAvailableWordActivitiesAsync(forceUpdate, Quit);
    }

    private IEnumerator FadeIn()
    {
        // Black has to be set first, so that the fade has something to lift; the routine ends when
        // the fader reports that it is done.
        screenFader.SetFadedOut();
        screenFader.FadeIn(FadeInSeconds, null);
        while (screenFader.IsFading)
            yield return null;
    }

    private void PlacePawn(Area area)
    {
        // The ray starts one unit above the chosen place and looks down. For a place at height 10
        // it starts at 11, and ground found at 9.6 puts the pawn at 9.6. Without a hit the place's
        // own height stays.
        var (position, rotation) = GetPawnSpawnLocation(area);
        if (Physics.Ray(position + Vector3.UnitY, -Vector3.UnitY, out var ground, mask: LayerMask.Default))
            position = ground.Point;
        scene.Pawn.CapsuleCollider!.Enabled = true;
        scene.Pawn.Motor.Active = true;
        if (scene.Pawn.Graphics is { } graphics)
            graphics.AnimatorActive = true;
        // PlayingState falls back on this location when the child drops out of the world and the
        // area offers no spawn location.
        scene.Pawn.Motor.Teleporter!.SpawnLocation = new(position, rotation);
        scene.Pawn.Teleport(position, rotation);
    }

    /// <summary>In the hub beside the door or gate that the child came through, else where the area begins.</summary>
    public (Vector3 Position, Quaternion Rotation) GetPawnSpawnLocation(Area area)
    {
        // A debug location beats everything and returns early, so a hub target isn't used up by
        // it.
        if (DebugPawnSpawnLocation.HasLocation)
            return (DebugPawnSpawnLocation.Instance!.Transform.Position, DebugPawnSpawnLocation.Instance.Transform.Rotation);
        Entity? target = null;
        if (area.Config.IsHubWorld && areaLogic.HubWorldSpawnTarget is { Length: > 0 } name)
        {
            target = FindByName(name);
            if (target == null)
                Log.Warning($"{kLogPrefix} No object named {name} was found to appear at.");
            // Used up even when no object has that name, or a later arrival in a hub would look
            // for it again.
            areaLogic.HubWorldSpawnTarget = null;
        }
        // The shop of the tutorial goes before the door the child came through. If neither is
        // found, the area's own spawn location serves, and without one the exception ends in
        // ReportFailure.
        target = _lessons.FindShopFront(area) ?? target;
        var place = target?.Transform ?? PawnSpawnLocationUtility.GetPawnSpawnLocationOrNull(area.AreaId, fallbackAllowed: true)?.Transform
            ?? throw new InvalidOperationException($"Area {area.AreaId} has no place for the pawn to appear.");
        return (place.Position, place.Rotation);
    }

    /// <summary>A loading screen that stays for ever is the worst of all ends.</summary>
    private void ReportFailure()
    {
        Log.Error($"{kLogPrefix} The area could not be loaded.");
        // AppStart, unlike SkipOnboarding, makes RestartSessionState unload a loaded profile too.
        scene.Popups.OpenAcceptPopup(
            "This place can't be opened right now. Let's start again.", static () => new StartNewSessionEvent(SessionActionType.AppStart, null).Raise(), "Oh no!");
    }
}
