/*
 * Stands for the quiz in an area: it shows the figure for the quiz state, the prize and the stars,
 * and sends the child into the quiz. OnStarted registers it with PopQuizDay, which answers with
 * Construct and later passes each new state of the day to HandleNewContextData. That updates the
 * looks at once and, when there is news, Tell asks for camera steps that play the new stars again.
 * Touching either marker raises the start event, and AreaUnloading takes the registration back.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>What is there in one state of the quiz only.</summary>
[AuthoredRecord]
public sealed class StatePopquizGraphics
{
    public PopQuizState State;

    /// <summary>Who stands there instead of the usual figure.</summary>
    public Animator? OverrideGraphicsOrNull;
    public string AnimationTriggerOrNull = "";
    public List<Entity> Props = [];
}

/// <summary>The place where the day ends: the quiz character, today's prize and the line of today's stars.</summary>
public sealed class PopQuizNpc : Component, IAreaLogicHandler
{
    /// <summary>Above every other while it is on.</summary>
    private const int CameraPriority = 1000;

    [Authored] private WorldArMarker _npcInteraction = null!;
    [Authored] private WorldArMarker _prizeDisplayInteraction = null!;
    [Authored] private PointOfInterest _pointOfInterest = null!;
    [Authored] private Animator _graphics = null!;
    [Authored] private StatePopquizGraphics[] _statePopquizGraphics = [];
    [Authored] private ObjectPathSpawner[] _objectPathSpawners = [];
    [Authored] private VirtualCamera _activityCamera = null!;
    [Authored] private VirtualCamera _prizeViewCamera = null!;
    [Authored] private VirtualCamera _popQuizUnavailableCamera = null!;
    [Authored] private DayCycleRewardDisplay _dayCycleRewardDisplay = null!;

    /// <summary>With the number of words that are left.</summary>
    [Authored] private CameraStepRequesterData? _starProgressCameraStep;
    [Authored] private CameraStepRequesterData? _popQuizAvailableCameraStep;
    /// <summary>After that: what there is to win.</summary>
    [Authored] private CameraStepRequesterData? _popQuizPrizeUnlockableCameraStep;
    /// <summary>Shown to a child that comes back, as long as the day's words wait.</summary>
    [Authored] private CameraStepRequesterData? _popQuizPrizeWelcomeItemCameraStep;
    [Authored] private Entity _claimableOnRoot = null!;
    [Authored] private Entity _claimableOffRoot = null!;

    /// <summary>
    /// Set by Construct; showing the stars and telling the news both need it.
    /// </summary>
    private PopQuizConfig? _config;

    public bool ActiveWhileZoneIsLocked => true;
    public PopQuizState CurrentState { get; private set; }
    public CameraStepRequesterData? PopQuizPrizeWelcomeBackCameraStep => _popQuizPrizeWelcomeItemCameraStep;

    /// <summary>During the quiz.</summary>
    public VirtualCamera ActivityCamera => _activityCamera;

    /// <summary>
    /// A finished day has its own view; in each other state the camera looks at the prize.
    /// </summary>
    public VirtualCamera DialogueCamera => CurrentState == PopQuizState.CompletedForToday ? _popQuizUnavailableCamera : _prizeViewCamera;

    public static void SetCameraActive(VirtualCamera camera, bool active)
    {
        // Priority and entity change together, so a camera that is switched off also gives up its
        // place above the others.
        camera.Priority = active ? CameraPriority : 0;
        camera.Entity.SetActive(active);
    }

    public void Construct(PopQuizConfig config, PopQuizContextData day, RewardTrackProfileController rewardTrack, GameConfig gameConfig)
    {
        // Comes first, since HandleNewContextData at the end of this method reads it.
        _config = config;
        // Whoever knows every word has days without one.
        foreach (var stars in day.TodaysStarsRequiredForPopQuiz > 0 ? _objectPathSpawners : [])
        {
            stars.Construct(day.TodaysStarsRequiredForPopQuiz);
            stars.InstantiateObjects();
        }
        _dayCycleRewardDisplay.Construct(rewardTrack, gameConfig);
        ShowPrize();
        HandleNewContextData(day);
    }

    public void HandleNewContextData(PopQuizContextData day)
    {
        // Must be worked out before UpdateState overwrites CurrentState, or the change could not
        // be seen.
        var hasBecomeAvailable = CurrentState == PopQuizState.NeedToCompleteDailyWordStars && day.State == PopQuizState.Available;
        UpdateState(day.State);
        // Old and new are the same, so the stars stand at once. The animation comes later, if a
        // camera step gets the focus.
        ShowStars(day.CollectedWordStarsToday, day.CollectedWordStarsToday);
        // The looks above are always brought up to date; only the camera steps are held back, by
        // an unreached breakpoint or a blocking tutorial that is not completed. Without a blocking
        // tutorial the pattern does not match and nothing is held back.
        if (!day.HitProgressBreakpoint || _config!.CameraSequenceBlockingFtueId is { IsCompleted: false })
            return;
        // Becoming available goes before mere progress and brings two looks, the quiz and then the
        // prize. Progress needs at least one star since the last telling.
        if (hasBecomeAvailable)
            Tell(day, _config.PopquizCategoryOrNull, _popQuizAvailableCameraStep, _popQuizPrizeUnlockableCameraStep);
        else if (day is { State: PopQuizState.NeedToCompleteDailyWordStars, DeltaStarsEarned: > 0 })
            Tell(day, day.CameraFocusStepCategoryOrNull ?? _config.PopquizCategoryOrNull, _starProgressCameraStep);
    }

    public void ShowPrize() => _dayCycleRewardDisplay.UpdateItemDisplay();

    /// <summary>What the day brings from now on is for the corner of the next visit to show.</summary>
    public void AreaUnloading() => new UnregisterPopquizNPC().Raise();

    /// <summary>Signs have no place in the pictures of the quiz.</summary>
    public void SetMarkersShown(bool shown)
    {
        _npcInteraction.Entity.SetActive(shown);
        _prizeDisplayInteraction.Entity.SetActive(shown);
    }

    protected override void OnCreated()
    {
        _npcInteraction.SetIcon(Sprite.FindIcon("quiz")!);
        _prizeDisplayInteraction.SetIcon(Sprite.FindIcon("gift")!);
        // Both markers do the same: the state registered for this event takes over from here.
        _npcInteraction.InteractHandler = _prizeDisplayInteraction.InteractHandler = static () =>
        {
            new StartPopQuizMiniGameEvent().Raise();
            return true;
        };
        foreach (var camera in (VirtualCamera[])[_activityCamera, _prizeViewCamera, _popQuizUnavailableCamera])
            SetCameraActive(camera, false);
    }

    protected override void OnStarted() => new RegisterPopquizNPC(this).Raise();

    private void UpdateState(PopQuizState state)
    {
        CurrentState = state;
        // A state without an entry, or with an entry that has no figure of its own, falls back to
        // the usual one.
        var figure = Array.Find(_statePopquizGraphics, looks => looks.State == state)?.OverrideGraphicsOrNull ?? _graphics;
        _graphics.Entity.SetActive(figure == _graphics);
        foreach (var looks in _statePopquizGraphics)
        {
            // Compared by figure and not by state, so two states can share one figure without the
            // second entry switching it off.
            looks.OverrideGraphicsOrNull?.Entity.SetActive(looks.OverrideGraphicsOrNull == figure);
            foreach (var prop in looks.Props)
                prop.SetActive(looks.State == state);
            // Comes after the figure has been switched on in this same pass.
            if (looks.State == state && looks.AnimationTriggerOrNull.Length > 0)
                figure.SetTrigger(looks.AnimationTriggerOrNull);
        }
        if (state == PopQuizState.CompletedForToday)
            ShowPrize();
        // The place is tracked as a point of interest only while the quiz can be played.
        _pointOfInterest.Tracked = state == PopQuizState.Available;
        SetClaimable(state == PopQuizState.Available);
    }

    private void SetClaimable(bool claimable)
    {
        _claimableOnRoot.SetActive(claimable);
        _claimableOffRoot.SetActive(!claimable);
    }

    /// <summary>The child is shown how the new stars come in, if nothing more important takes the camera.</summary>
    private void Tell(PopQuizContextData day, CameraFocusStepCategory? category, params CameraStepRequesterData?[] looks)
    {
        // Looks that were not authored are dropped; with none left no sequence is registered.
        var steps = looks.OfType<CameraStepRequesterData>().Select(look => look.CreateSimpleStep(category, _config!.PopquizPriorityOrNull)).ToList();
        if (steps.Count == 0)
            return;
        // The message and the stars belong to whichever look comes first, so the later ones do not
        // play the stars again.
        var first = steps[0].SequenceStep!;
        // The message is a format string in which {0} becomes the number of words left; literal
        // braces in it have to be doubled.
        first.Message = string.Format(CultureInfo.InvariantCulture, first.Message, day.RemainingWordStarsForPopquiz);
        // Goes back to the count before the news and fills up from there: with 7 stars of which 2
        // are new, 5 stand and the sixth and seventh appear with their notes.
        first.OnStepFocused = () => ShowStars(day.CollectedWordStarsToday - day.DeltaStarsEarned, day.CollectedWordStarsToday);
        // The filling may outlast the look, and its notes should not follow the child back into
        // the game.
        first.OnStepConcluded = () => Array.ForEach(_objectPathSpawners, static stars => stars.SkipAudio());
        new RegisterMultipleSimpleCameraSequenceSteps(steps).Raise();
    }

    private void ShowStars(int old, int now)
    {
        // When the stars of the word engine are not in use, the line is shown with nothing filled.
        foreach (var stars in _objectPathSpawners)
            stars.SetSpawnedCount(_config!.WordStarSettings.UseWordEngineStarCount ? old : 0, _config.WordStarSettings.UseWordEngineStarCount ? now : 0);
    }
}
