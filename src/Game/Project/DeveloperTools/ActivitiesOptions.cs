namespace Vorn.Project;

/// <summary>Plays the day's words, and whole days, in a moment.</summary>
public sealed class ActivitiesOptions(ProfileController profile, WordActivityController words, ThinkingOverlayController busyOverlay, AreaLogicSystem areaLogic) : IDebugCategory
{
    private const int kWordActivityProfileControllerSort = 1;
    private const int kFinishDaysSort = 4;

    private readonly WordStatsTracker _wordStatsTracker = new(profile);

    private static CancellationToken ApplicationQuit => GlobalCancellationSources.ApplicationQuit.Token;

    public string CategoryName => "Activities";

    [Option(Sort = kWordActivityProfileControllerSort)] public bool AlwaysGetDebugWords { get => words.ShouldUseDebugWords; set => words.ShouldUseDebugWords = value; }

    public void Expire_Day_Now()
    {
        profile.DailyActivities.DebugExpireDay();
        DeveloperConsole.Current.HidePanel();
    }

    [Option(Sort = kFinishDaysSort)] public bool ShouldOutputLogFile { get; set; }

    [Option(Sort = kFinishDaysSort)]
    public bool ShouldAlwaysFailDebugCompletingWordsOnce
    {
        get => profile.DebugShouldFailDebugCompletingWordsOnce;
        set => profile.DebugShouldFailDebugCompletingWordsOnce = value;
    }

    [Option(Sort = kFinishDaysSort)] public void Finish_Todays_Pending_Words() => FinishTodaysWordsAsync().Forget();
    [Option(Sort = kFinishDaysSort)] public void Finish_Today() => FinishDays(1);
    [Option(Sort = kFinishDaysSort)] public void Finish_2_Days() => FinishDays(2);
    [Option(Sort = kFinishDaysSort)] public void Finish_5_Days() => FinishDays(5);
    [Option(Sort = kFinishDaysSort)] public void Finish_10_Days() => FinishDays(10);
    [Option(Sort = kFinishDaysSort)] public void Finish_40_Days() => FinishDays(40);
    [Option(Sort = kFinishDaysSort)] public void Finish_80_Days() => FinishDays(80);

    public void Expire_Day_In_5_Seconds() => WallClock.Instance.DebugOffset = profile.DailyActivities.TimeUntilExpiration - TimeSpan.FromSeconds(5);

    public void Log_Daily_Stats() => _wordStatsTracker.SaveLogReportToFile();

    [Option(Least = 0, Most = 1000)] public int CurrentWordStreak { get => profile.WordStreak.CurrentStreak; set => profile.WordStreak.Debug_Set_Streak_Progress(value); }

    /// <param name="shouldPlayDay">Days it answers false for pass without a word.</param>
    public static async Task FinishXDaysAsync(
        int days, WordActivityController words, ThinkingOverlayController busyOverlay, ProfileController profile, AreaLogicSystem areaLogic, bool shouldOutputLogFile,
        Action? onFinished, Action<int, int>? onDayStarted, Func<int, bool>? shouldPlayDay = null)
    {
        using var tracker = new WordStatsTracker(profile);
        for (var day = 0; day < days; day++)
        {
            onDayStarted?.Invoke(day, days);
            if (shouldPlayDay?.Invoke(day) ?? true)
                await words.DebugCompleteTodaysWordsAsync(busyOverlay, shouldOutputLogFile, ApplicationQuit);
            WallClock.Instance.DebugOffset += profile.DailyActivities.TimeUntilExpiration;
            profile.DailyActivities.SetupNewDay();
            profile.DayCompleted();
        }
        tracker.SaveLogReportToFile();
        tracker.SaveEventLogToFile();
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

    private void FinishDays(int days) =>
        FinishXDaysAsync(days, words, busyOverlay, profile, areaLogic, ShouldOutputLogFile, DeveloperConsole.Current.HidePanel, null).Forget();
}
