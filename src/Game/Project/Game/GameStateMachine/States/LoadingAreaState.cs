/*
 * A state of the game that leads from one area to another. EnterWithEvent stores what to load,
 * Enter stops the pawn and shows the loading view, Execute runs the loading over many frames, and
 * Exit forgets the request. LoadAndEnter does the real work in a fixed order: unload, refresh
 * words, load, enter the area, place the pawn, show the HUD and start play. Guarded runs it step
 * by step, so that an exception ends in a popup instead of an endless loading screen.
 */
using System.Collections;
using System.Diagnostics;
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Takes the child out of play, brings up another area and sets the child down in it.</summary>
public sealed class LoadingAreaState(
    PawnInputController pawnInput, PawnController pawn, AreaLoader areaLoader, AreaLogicSystem areaLogic, AreaLoadingView loadingView,
    ProfileController profileController, GameConfig gameConfig, ScreenViewController screenViewController, HudView hud, ScreenFaderView screenFader,
    ProjectAnalytics analytics, PopupViewController popupViewController, WordActivityController wordActivityController, WordEngineAssetPrefetcher wordPrefetcher,
    HubNews hubNews)
    : IGameControllerState, IGameControllerStateEnterEvent<LoadAreaEvent>, IGameControllerStateEnterEvent<LoadAreaWithActivityEvent>, IGameControllerStateEnterEvent<GoToHubworldEvent>
{
    private const string kLogPrefix = "LoadingAreaState:";
    private const float FadeInSeconds = 0.2f;

    /// <summary>
    /// The three events are brought into this one form. Null, when no event came, means the
    /// starting area.
    /// </summary>
    private LoadAreaWithActivityEvent? _loadData;

    public void EnterWithEvent(LoadAreaEvent value) => _loadData = new()
    {
        Area = value.Area,
        StartingZoneIdOrNull = value.StartingZoneIdOrNull,
        HubWorldSpawnTarget = value.HubWorldSpawnTarget,
        AreaEnteredAction = value.AreaEnteredAction,
    };

    public void EnterWithEvent(LoadAreaWithActivityEvent value) => _loadData = value;

    public void EnterWithEvent(GoToHubworldEvent value) => _loadData = new() { Area = gameConfig.StartingArea, AreaEnteredAction = value.AreaEnteredAction };

    public void Enter(IGameControllerState? previous)
    {
        pawnInput.InControl = false;
        // Motor and collider are switched on again in PlacePawn, once there is ground to stand on,
        // and not in Exit.
        pawn.Motor.Active = false;
        // It stands where the next town is raised, and being pushed out of all its stones takes longer than the rest of the loading.
        pawn.CapsuleCollider!.Enabled = false;
        SetPawnAudible(false);
        PlaylistPlayer.Instance?.FadeToVolume("Active", 0.5f, 1);
        PlaylistPlayer.Instance?.FadeToVolume("Calm", 0.5f, 1);
        screenViewController.NavigateTo(loadingView);
    }

    /// <summary>
    /// The request is read when Execute is called, so clearing it in Exit doesn't disturb steps
    /// already running.
    /// </summary>
    public IEnumerator Execute(GameStateMachine stateMachine) => Guarded(LoadAndEnter(_loadData ?? new() { Area = gameConfig.StartingArea }));

    public void ExecuteFixed(GameStateMachine stateMachine) { }

    public void Exit(IGameControllerState? next)
    {
        _loadData = null;
        SetPawnAudible(true);
    }

    private void SetPawnAudible(bool audible)
    {
        // Without graphics there is nothing to mute.
        if (pawn.Graphics is not { } graphics)
            return;
        graphics.LandingSoundEnabled = audible;
        graphics.PawnModel.VehicleAudio?.SetMuted(!audible);
    }

    private IEnumerator LoadAndEnter(LoadAreaWithActivityEvent data)
    {
        Log.Info($"{kLogPrefix} LoadingAreaState! {data}");
        areaLogic.UnloadCurrentArea();
        RandomUtilities.Seed((int)DateTime.Now.Ticks);
        hubNews.SetUpDay(data.Area);

        // Started after unloading and read before the area is entered: the reported seconds cover
        // words, area and prefetch, not placing or fading.
        var stopwatch = Stopwatch.StartNew();
        // Has to end first: both the prefetch and the time of day below depend on today's words.
        // Entering the hub forces the refresh.
        yield return RefreshWords(data.Area.IsHubWorld);
        // Not awaited yet, so that words are fetched while the area loads; Ended waits for the
        // rest below.
        var prefetch = wordPrefetcher.PrefetchWordsAsync(wordActivityController.GetTodaysWords(), GlobalCancellationSources.ApplicationQuit.Token);
        // A request without a target leaves an earlier one standing until the hub uses it.
        if (!string.IsNullOrEmpty(data.HubWorldSpawnTarget))
            areaLogic.HubWorldSpawnTarget = data.HubWorldSpawnTarget;
        // The area's own setting wins. Otherwise it is night once the available word activities
        // are done, and day before that.
        var timeOfDay = data.Area.TimeOfDayOverrideEnabled ? data.Area.TimeOfDayOverride
            : wordActivityController.HasCompletedAvailableWordActivities ? SceneTimeOfDay.Night : SceneTimeOfDay.Day;
        yield return areaLoader.LoadArea(data.Area, loadingView, timeOfDay);
        yield return Ended(prefetch);
        // No current area after loading means failure, though nothing was thrown.
        if (areaLoader.CurrentArea is not { } area)
        {
            ReportFailure();
            yield break;
        }
        // Selected before EnterArea, because GetCurrentArea below reads the state of the selected
        // area.
        profileController.Area.SelectArea(data.Area);
        analytics.IngameOnboarding("area_loaded", $"{data.Area.Id} {data.AreaEnteredAction} {stopwatch.Elapsed.TotalSeconds:0.0}");

        hubNews.PrepareArea(data.Area, area);
        areaLogic.EnterArea(new(data.Area, profileController.Area.GetCurrentArea().State), area, data.StartingZoneIdOrNull, timeOfDay);
        PlacePawn(area, timeOfDay);
        screenViewController.NavigateTo(hud);
        // The fade waits until the change from loading view to HUD is over.
        while (screenViewController.HasCurrentNavigation)
            yield return null;
        yield return FadeIn();
        areaLogic.TriggerAreaFtue(data.Area);
        yield return hubNews.Tell(data.Area, data.AreaEnteredAction);
        // Play starts only after the fade, the area's tutorial and the hub's news.
        new StartPlayEvent().Raise();

        if (gameConfig.PlayTestConfig is { Enabled: true, SkipAllFtue: true })
            profileController.Ftue.DebugFinishFtue();
        pawn.FetchAndSetCurrentPathGraphArea();
    }

    /// <summary>What the child practises today. Without an answer the former words stay.</summary>
    private IEnumerator RefreshWords(bool forceUpdate) =>
        Ended(wordActivityController.RefreshAvailableWordActivitiesAsync(forceUpdate, GlobalCancellationSources.ApplicationQuit.Token));

    /// <summary>
    /// Waits for a task one frame at a time. A failure is logged and not thrown, so missing words
    /// don't stop the loading; a cancelled task has no exception and ends silently.
    /// </summary>
    private static IEnumerator Ended(Task task)
    {
        while (!task.IsCompleted)
            yield return null;
        if (task.Exception is { } failure)
            Log.Exception(failure.InnerException ?? failure);
    }

    private IEnumerator FadeIn()
    {
        // Set dark at once, so that the fade has something to start from.
        screenFader.SetFadedOut();
        screenFader.FadeIn(FadeInSeconds, null);
        while (screenFader.IsFading)
            yield return null;
    }

    private void PlacePawn(Area area, SceneTimeOfDay timeOfDay)
    {
        var (position, rotation) = GetPawnSpawnLocation(area, timeOfDay);
        // Looks down from one unit above the place, so a place sunk a little into the ground still
        // finds it. With the place at height 2 the ray starts at 3, and ground at 1.8 puts the
        // pawn at 1.8. Without a hit the place stays as it is.
        if (Physics.Ray(position + Vector3.UnitY, -Vector3.UnitY, out var ground, mask: LayerMask.Default))
            position = ground.Point;
        pawn.CapsuleCollider!.Enabled = true;
        pawn.Motor.Active = true;
        // The teleporter gets the same location, so it doesn't keep one from the former area.
        pawn.Motor.Teleporter!.SpawnLocation = new(position, rotation);
        pawn.Teleport(position, rotation);
    }

    /// <summary>In the hub beside the door or gate that the child came through, else where the area begins.</summary>
    public (Vector3 Position, Quaternion Rotation) GetPawnSpawnLocation(Area area, SceneTimeOfDay timeOfDay)
    {
        Entity? target = null;
        if (area.Config.IsHubWorld && areaLogic.HubWorldSpawnTarget is { Length: > 0 } name)
        {
            target = FindByName(name);
            if (target == null)
                Log.Warning($"{kLogPrefix} No object named {name} was found to appear at.");
            // Used up whether found or not, so a later visit doesn't start at an old door.
            areaLogic.HubWorldSpawnTarget = null;
        }
        // A target that wasn't found falls back to the area's own spawn location. Without that
        // either it throws, and during loading Guarded turns this into the popup.
        var place = target?.Transform ?? PawnSpawnLocationUtility.GetPawnSpawnLocationOrNull(area.AreaId, fallbackAllowed: true)?.Transform
            ?? throw new InvalidOperationException($"Area {area.AreaId} has no place for the pawn to appear.");
        return (place.Position, place.Rotation);
    }

    /// <summary>A loading screen that stays for ever is the worst of all ends.</summary>
    private IEnumerator Guarded(IEnumerator steps)
    {
        // Nested steps such as RefreshWords have to be unrolled here: the loop below yields only
        // null and never passes on what a step yielded.
        steps = GameStateMachine.Flatten(steps);
        while (true)
        {
            // Only MoveNext is inside the try, since C# allows no yield return in a try block with
            // a catch.
            try
            {
                if (!steps.MoveNext())
                    yield break;
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
                ReportFailure();
                yield break;
            }
            yield return null;
        }
    }

    private void ReportFailure()
    {
        Log.Error($"{kLogPrefix} The area could not be loaded.");
        // Accepting starts a new session, because the former area is already unloaded and there is
        // nothing to return to.
        popupViewController.OpenAcceptPopup(
            "This place can't be opened right now. Let's start again.", static () => new StartNewSessionEvent(SessionActionType.AppStart, null).Raise(), "Oh no!");
    }
}
