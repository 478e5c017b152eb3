/*
 * Offers developer console actions that start activities, finish words or whole days, and push
 * progress forward. Most options act directly on the controllers passed in. Those that finish
 * words or days go through Finish, which admits one run at a time, and FinishAsync, which tidies
 * up after it. FinishXDaysAsync is the loop behind the day options: it plays a day's words, moves
 * the clock past the day's end and sets up the next one.
 */
namespace Vorn.Project;

/// <summary>Plays the day's words, and whole days, in a moment.</summary>
public sealed class ActivitiesOptions(
    ProfileController profile, WordActivityController words, ThinkingOverlayController busyOverlay, AreaLogicSystem areaLogic, ActivitySystem activities,
    ActivityDebugViewController activityScreen, DebugFinishXDaysViewController daysScreen) : IDebugCategory
{
    private const int kWordActivityProfileControllerSort = 1;
    private const int kGraffitiPaddingSort = 2;
    private const int kGraffitiPaddingOptionsSort = 3;
    private const int kFinishDaysSort = 4;

    /// <summary>
    /// Serves the daily log and the option for today's words. FinishXDaysAsync creates a tracker of
    /// its own for each run.
    /// </summary>
    private readonly WordStatsTracker _wordStatsTracker = new(profile);
    private bool _isFinishing;

    /// <summary>
    /// Looked up once, at construction, and First throws if the debug activities contain no
    /// graffiti game.
    /// </summary>
    private GraffitiGameActivity Graffiti { get; } = activities.DebugActivities.OfType<GraffitiGameActivity>().First();

    private static CancellationToken ApplicationQuit => GlobalCancellationSources.ApplicationQuit.Token;

    public string CategoryName => "Activities";

    /// <summary>Each begins at once in the area where the child is.</summary>
    IEnumerable<(string Name, Action Run)> IDebugCategory.Buttons => activities.DebugActivities.Select(activity => ($"Start_{activity.ActivityType}", (Action)(() => Start(activity))));

    [Option(Sort = kWordActivityProfileControllerSort)] public bool AlwaysGetDebugWords { get => words.ShouldUseDebugWords; set => words.ShouldUseDebugWords = value; }

    [Option(Sort = kGraffitiPaddingSort)]
    public bool GraffitiGameUseEnforcedPaddingWallCounts { get => Graffiti.DebugUseEnforcedPaddingWallsCounts; set => Graffiti.DebugUseEnforcedPaddingWallsCounts = value; }

    [Option(Sort = kGraffitiPaddingOptionsSort, Least = 0, Most = 99)]
    public int GraffitiGameEnforcePaddingWallAmount { get => Graffiti.DebugEnforcedAmountOfPaddingWalls; set => Graffiti.DebugEnforcedAmountOfPaddingWalls = value; }

    [Option(Sort = kGraffitiPaddingOptionsSort)]
    public bool GraffitiGameAllowLateRepsWithPaddingWalls
    {
        get => Graffiti.DebugAllowLateRepetitionsWithForcedPaddingWalls;
        set => Graffiti.DebugAllowLateRepetitionsWithForcedPaddingWalls = value;
    }

    public void Expire_Day_Now()
    {
        profile.DailyActivities.DebugExpireDay();
        DeveloperConsole.Current.HidePanel();
    }

    public void Open_Activity_Debug_View()
    {
        // The panel closes even when there is no current area, in which case nothing opens.
        DeveloperConsole.Current.HidePanel();
        if (areaLogic.CurrentArea is { } area)
            activityScreen.OpenActivitySelection(area.Config);
    }

    [Option(Sort = kFinishDaysSort)] public bool ShouldOutputLogFile { get; set; }

    [Option(Sort = kFinishDaysSort)]
    public bool ShouldAlwaysFailDebugCompletingWordsOnce
    {
        get => profile.DebugShouldFailDebugCompletingWordsOnce;
        set => profile.DebugShouldFailDebugCompletingWordsOnce = value;
    }

    [Option(Sort = kFinishDaysSort)] public void Finish_Todays_Pending_Words() => Finish(FinishTodaysWordsAsync);
    [Option(Sort = kFinishDaysSort)] public void Finish_Today() => FinishDays(1);
    [Option(Sort = kFinishDaysSort)] public void Finish_2_Days() => FinishDays(2);
    [Option(Sort = kFinishDaysSort)] public void Finish_5_Days() => FinishDays(5);
    [Option(Sort = kFinishDaysSort)] public void Finish_10_Days() => FinishDays(10);
    [Option(Sort = kFinishDaysSort)] public void Finish_40_Days() => FinishDays(40);
    [Option(Sort = kFinishDaysSort)] public void Finish_80_Days() => FinishDays(80);

    /// <summary>
    /// With no offset set and three hours left, the clock jumps ahead by 2:59:55.
    /// </summary>
    public void Expire_Day_In_5_Seconds() => WallClock.Instance.DebugOffset = profile.DailyActivities.TimeUntilExpiration - TimeSpan.FromSeconds(5);

    public void Finish_Current_Activity() => activities.DebugFinishCurrentActivity(completeWords: true);

    public void NextWordOverride_MatchSentenceBlank() => Graffiti.DebugSetNextEarlyRepetitionsWordActivityType(WordActivityType.MatchSentenceBlank);

    /// <summary>What the wall next to the pawn would give.</summary>
    public void Spawn_Mission_Reward()
    {
        // Works only while a game scene is running, as the pawn's position is read from it.
        var pawn = GameSceneController.Instance!.Pawn.Transform.Position;
        // Squared distances rank the walls just as real ones would, without the square root. Walls
        // that are inactive in the scene don't count, and if none is left MinBy gives null and no
        // reward appears.
        if (GraffitiObject.AllObjects.Where(wall => wall.Entity.ActiveInScene).MinBy(wall => Vector3.DistanceSquared(wall.Transform.Position, pawn)) is { } nearest)
            Graffiti.DebugSpawnReward(nearest);
    }

    /// <summary>The next finished activity would do it; this is it.</summary>
    public void Reclaim_Current_Area()
    {
        if (activities.DebugCurrentActivity is not { } current)
            Log.Warning("Cannot reclaim area when no activity is active in the area. Bailing.");
        else if (current.ActivityType is not (ActivityType.SentenceGame or ActivityType.DailyWords))
            Log.Warning("Cannot reclaim area from an activity that isn't SentenceGame or DailyWords. Bailing.");
        else
        {
            // The progress has to be raised first, so that finishing the activity finds the area
            // already at its threshold.
            profile.Area.DebugProgressAreaToCompletionThreshold(profile.Area.GetCurrentArea().Config);
            Finish_Current_Activity();
        }
    }

    public void Increment_DailyRewards()
    {
        profile.RewardTrack.ClaimRewardAndProgressTrack();
        // Claiming changes only the profile, so a display that is on screen has to be told to
        // redraw. Without one this does nothing.
        FindFirst<DayCycleRewardDisplay>()?.UpdateItemDisplay();
    }

    public void Delete_Cached_Audio_Assets() => WordEngineAssetManager.DeleteCachedAudioAssets();

    public void Log_Daily_Stats() => _wordStatsTracker.SaveLogReportToFile();

    [Option(Least = 0, Most = 1000)]
    public int CurrentWordStreak { get => profile.IsValid ? profile.WordStreak.CurrentStreak : 0; set => profile.WordStreak.Debug_Set_Streak_Progress(value); }

    /// <param name="shouldPlayDay">Days it answers false for pass without a word.</param>
    public static async Task FinishXDaysAsync(
        int days, WordActivityController words, ThinkingOverlayController busyOverlay, ProfileController profile, AreaLogicSystem areaLogic, bool shouldOutputLogFile,
        Action? onFinished, Action<int, int>? onDayStarted, Func<int, bool>? shouldPlayDay = null)
    {
        // Created before the first day, and disposed when the method ends, even if a day throws.
        using var tracker = new WordStatsTracker(profile);
        for (var day = 0; day < days; day++)
        {
            // Days count from 0 here: a run of five reports 0 to 4, each with the total of 5.
            onDayStarted?.Invoke(day, days);
            // Without a callback each day is played. If it answers true only for even days, a run
            // of 5 plays days 0, 2 and 4, yet the clock still moves through all five.
            if (shouldPlayDay?.Invoke(day) ?? true)
                await words.DebugCompleteTodaysWordsAsync(busyOverlay, shouldOutputLogFile, ApplicationQuit);
            // The remaining time is added to the offset, so the days of a run build on each other:
            // with six hours left, the clock moves six hours further. This must come before
            // SetupNewDay, so that the new day begins after the old one has run out.
            WallClock.Instance.DebugOffset += profile.DailyActivities.TimeUntilExpiration;
            profile.DailyActivities.SetupNewDay();
            profile.DayCompleted();
        }
        // Reached only when all days went through. If one throws or is cancelled, the logs,
        // onFinished and the reload are skipped.
        tracker.SaveLogReportToFile();
        tracker.SaveEventLogToFile();
        // Runs before the reload, so for the console options the panel and the day screen are
        // closed by the time the area loads again.
        onFinished?.Invoke();
        areaLogic.DebugReloadCurrentArea();
    }

    private async Task FinishTodaysWordsAsync()
    {
        await words.DebugCompleteTodaysWordsAsync(busyOverlay, ShouldOutputLogFile, ApplicationQuit);
        _wordStatsTracker.SaveLogReportToFile();
        DeveloperConsole.Current.HidePanel();
        areaLogic.DebugReloadCurrentArea();
    }

    /// <summary>
    /// The day screen's show method serves as the callback for each started day, and Close as the
    /// one for the end of the run.
    /// </summary>
    private void FinishDays(int days) =>
        Finish(() => FinishXDaysAsync(days, words, busyOverlay, profile, areaLogic, ShouldOutputLogFile, Close, daysScreen.ShowFinishXDaysView));

    private void Close()
    {
        DeveloperConsole.Current.HidePanel();
        daysScreen.HideShowFinishXDaysView();
    }

    /// <summary>Two at once would mix up their days.</summary>
    private void Finish(Func<Task> work)
    {
        // A second request is dropped with a warning, not queued.
        if (_isFinishing)
            Log.Warning("Days are being finished already.");
        else
            FinishAsync(work).Forget();
    }

    private async Task FinishAsync(Func<Task> work)
    {
        // Set before the first await, so it already holds when Finish returns and the next click
        // sees it.
        _isFinishing = true;
        try
        {
            await work();
        }
        finally
        {
            // Has to be reset after a failure or cancellation as well, or each later request would
            // be refused as already running.
            _isFinishing = false;
            // Nobody else could close it after a day that failed.
            daysScreen.HideShowFinishXDaysView();
        }
    }

    /// <summary>Without a wall the day's words would never end; a race finds its way anywhere.</summary>
    internal static bool IsPossibleIn(AreaConfig area, ActivityType activity) => activity != ActivityType.DailyWords || area.Activities.Contains(activity);

    /// <summary>
    /// Refuses with a warning while another activity runs, or when the area has no place for this
    /// one. Otherwise it only raises an event that asks for the current area to be loaded with the
    /// activity.
    /// </summary>
    private void Start(IActivity activity)
    {
        DeveloperConsole.Current.HidePanel();
        var area = profile.Area.GetCurrentArea().Config;
        if (activities.IsAnyActivityActive)
            Log.Warning("Unable to start activity because another one is currently active");
        else if (!IsPossibleIn(area, activity.ActivityType))
            Log.Warning($"{area.PrettyName} has no walls for {activity.ActivityType}: go to a district first");
        else
            new LoadAreaWithActivityEvent { Area = area, ActivityOrNone = activity.ActivityType, AreaEnteredAction = AreaEnteredAction.Debug }.Raise();
    }
}
