namespace Vorn.Project;

/// <summary>Lets a tester see in one sitting what a child sees over weeks: after each quiz some days pass.</summary>
public sealed class GamePlayTestController(
    PlayTestConfig playTestConfig, WordActivityController words, ThinkingOverlayController busyOverlay, ProfileController profile, AreaLogicSystem areaLogic)
{
    private const string PopQuizSkipDaysSessionIndexKey = "PopQuizSkipDaysSessionIndex";

    public void ExecuteSkipDaysForPopQuizSession()
    {
        if (playTestConfig is not { Enabled: true, PopQuizSkipDaysAheadEnabled: true })
            return;
        var session = Math.Max(0, Preferences.GetInt(PopQuizSkipDaysSessionIndexKey));
        var days = DaysToFinish(playTestConfig.PopQuizSkipAheadDaysList, session, profile.DaysPlayed);
        Preferences.Set(PopQuizSkipDaysSessionIndexKey, session + 1);
        ActivitiesOptions.FinishXDaysAsync(
            days, words, busyOverlay, profile, areaLogic, shouldOutputLogFile: false,
            () => Tell($"Skipping {days} days. Player profile is now on day: {profile.DaysPlayed}"),
            (day, total) => Tell($"Started finishing {day} of total {total}")).Forget();

        static void Tell(string what) => Log.Info($"{nameof(GamePlayTestController)}.{nameof(ExecuteSkipDaysForPopQuizSession)}: {what}");
    }

    /// <summary>After the first day each session also ends its own. Sessions that the list doesn't name skip no other day.</summary>
    public static int DaysToFinish(IReadOnlyList<int> skipAhead, int session, int daysPlayed) =>
        (session < skipAhead.Count ? skipAhead[session] : 0) + (daysPlayed == 1 ? 0 : 1);
}
