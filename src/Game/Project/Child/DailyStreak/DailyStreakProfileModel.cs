/*
 * Judges the streak from two stored values, the local date of the last counted day and the
 * counter. EvaluateStreakForCurrentDay compares that date with today, stores a new pair where the
 * day counts or the streak is lost, and raises OnStreakChanged. A streak at risk is left untouched
 * in the document until SaveStreakAtRisk counts it. The state itself isn't stored and has to be
 * evaluated anew after a start.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>
/// Disabled comes first and so is the state before the first evaluation.
/// </summary>
public enum DailyStreakState { Disabled, NoStreak, OnStreak, AtRisk, Lost }

public readonly record struct StreakChangedEventArgs(DailyStreakState State, int Counter);

/// <summary>Counts the days in a row on which the child came back.</summary>
public sealed class DailyStreakProfileModel(IWallClock clock, IProfileStorage<ProfileStateDocument> storage, ProjectAnalytics analytics, DailyStreakConfig config)
{
    public event Action<StreakChangedEventArgs>? OnStreakChanged;

    /// <summary>As of the last arrival in the hub.</summary>
    public DailyStreakState CurrentState { get; private set; }

    /// <summary>At risk it is what the child will have once today's quiz has saved it.</summary>
    public int CurrentStreakCount => (storage.Value?.DailyStreak.Counter ?? 0) + (CurrentState == DailyStreakState.AtRisk ? 1 : 0);

    /// <summary>
    /// With a last day of the 10th and 3 days this is the start of the 13th, yet Evaluate still
    /// lets the streak be saved during the 13th.
    /// </summary>
    public DateTime StreakExpirationDate => storage.Value is { } document ? document.DailyStreak.LastDate.AddDays(config.DaysUntilStreakLoss) : StoredDates.Never;

    /// <summary>Below zero on the last day of grace.</summary>
    public int HoursUntilStreakExpiration => storage.Value?.DailyStreak.LastDate is not { } last || last.IsNever() ? 0 : (int)(StreakExpirationDate - clock.Now).TotalHours;

    private DailyStreak Streak => storage.Value!.DailyStreak;

    public DateTime GetLocalDate() => clock.Now.Date;

    public void EvaluateStreakForCurrentDay(bool enabled)
    {
        CurrentState = enabled ? Evaluate() : DailyStreakState.Disabled;
        OnStreakChanged?.Invoke(new(CurrentState, CurrentStreakCount));
    }

    /// <summary>The day's quiz makes up for the days that were missed.</summary>
    public void SaveStreakAtRisk()
    {
        // Set before counting, because CurrentStreakCount adds one while at risk: a stored 5 reads
        // as 6 before and after, not as 7.
        CurrentState = DailyStreakState.OnStreak;
        Count(Streak.Counter + 1);
        analytics.DailyStreakSaved(Streak.Counter);
    }

    private DailyStreakState Evaluate()
    {
        // A first visit fixes today as the start and leaves the counter alone, so tomorrow's visit
        // counts as the next day.
        if (Streak.LastDate.IsNever())
        {
            Count(Streak.Counter);
            return StateOfCounter();
        }
        // Calendar days, not spans of 24 hours: playing at 23:50 and again at 00:10 makes 1.
        var days = (GetLocalDate() - Streak.LastDate).Days;
        if (days >= 1)
        {
            Report(MobileNotificationState.StateTypes.ThePlayerHasntPlayedInXDays, days);
            Report(MobileNotificationState.StateTypes.ThePlayerComesBack, days);
        }
        switch (days)
        {
            // Already counted today, so further arrivals change nothing.
            case 0:
                return StateOfCounter();
            case 1:
                Count(Streak.Counter + 1);
                analytics.DailyStreak(Streak.Counter);
                return DailyStreakState.OnStreak;
            // With a limit of 3, a gap of 4 days loses the streak, while 2 or 3 leave it at risk.
            case var missed when missed > config.DaysUntilStreakLoss:
                // Also moves the date to today, so the next arrival today finds day 0 and gives
                // NoStreak instead of Lost.
                Count(0);
                analytics.DailyStreak(0);
                return DailyStreakState.Lost;
            default:
                // Nothing is stored, so later arrivals come to the same verdict until the quiz
                // saves the streak or the limit passes.
                return DailyStreakState.AtRisk;
        }
    }

    private DailyStreakState StateOfCounter() => Streak.Counter != 0 ? DailyStreakState.OnStreak : DailyStreakState.NoStreak;

    /// <summary>
    /// Date and counter change together; a new counter with the old date would be counted again at
    /// the next arrival.
    /// </summary>
    private void Count(int counter) => (Streak.LastDate, Streak.Counter) = (GetLocalDate(), counter);

    private static void Report(MobileNotificationState.StateTypes type, int days) => new MobileNotificationState { StateType = type, DaysNotPlayed = (uint)days }.Raise();
}
