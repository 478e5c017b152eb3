using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>The child's play day: when it began, when it ends, and what begins anew with the next.</summary>
public sealed class DailyActivitiesProfileController(WallClock clock, IProfileStorage<ProfileStateDocument> storage, ProjectAnalytics analytics)
{
    private const int PrizesInTrack = 5;

    /// <summary>Of another device or another place of the world.</summary>
    private static readonly TimeSpan MostCredibleLead = TimeSpan.FromDays(2);

    private TimeSpan? _offsetBefore;

    /// <summary>With the counters of the day that is over.</summary>
    public event Action<DailyActivities>? OnDayEnded;

    public DateTime ExpiresAt => WordActivityController.GetEndOfLocalDayInUtc(DayStartedAtUtc ?? clock.NowUtc.AddHours(1));
    public bool IsExpired => clock.NowUtc > ExpiresAt;
    public TimeSpan TimeUntilExpiration => ExpiresAt - clock.NowUtc;
    public DateTime? DayStartedAtUtc => storage.Value?.DailyActivities?.StartedTimeUtc;

    private ProfileStateDocument Document => storage.Value!;

    public void HandleProfileLoad()
    {
        var started = Document.DailyActivities.StartedTimeUtc;
        if (started - clock.NowUtc > MostCredibleLead)
            ForgetWrongDay(started);
        else if (clock.NowUtc < started)
        {
            Log.Warning($"Time: Current day is in the future ({started}). Advancing debug time offset to match start of day.");
            _offsetBefore = clock.DebugOffset;
            clock.DebugOffset += started - clock.NowUtc;
        }
        if (IsExpired)
            SetupNewDay();
    }

    /// <summary>The next child gets the device's own time back.</summary>
    public void HandleProfileUnload()
    {
        clock.DebugOffset = _offsetBefore ?? clock.DebugOffset;
        _offsetBefore = null;
    }

    public void SetupNewDay()
    {
        var before = Document.DailyActivities;
        Document.DaysPlayed++;
        Document.DidLoseWordStreakToday = false;
        Document.MinutesPlayedToday = 0;
        Document.DailyActivities = new() { StartedTimeUtc = clock.NowUtc };
        new MobileNotificationState
        {
            StateType = MobileNotificationState.StateTypes.PlayerIsPlayingOnDayX,
            PlayerIsPlayingOnDayX = Document.DaysPlayed,
        }.Raise();
        OnDayEnded?.Invoke(before);
    }

    public void DailyWordsCompleted()
    {
        Document.DailyActivities.DailyWordsCompleted = true;
        analytics.DailyActivitiesCompleted();
    }

    public void CollectCoin(int amount) => Document.DailyActivities.CollectedCoins += amount;

    public bool HasTakenSpawn(string place) => Document.DailyActivities.TakenSpawns.ContainsKey(place);

    /// <summary>The place stays empty until the next play day.</summary>
    public void TakeSpawn(string place) => Document.DailyActivities.TakenSpawns[place] = true;

    /// <summary>Progress of early versions knows no day cycles; the prizes tell how many there were.</summary>
    public void SetupDayCyclesCompleted()
    {
        var cycles = (Document.CurrentDailyPrizeTrack?.PositionInTrack ?? 0) + PrizesInTrack * Document.CompletedDailyPrizeTracks;
        if (Document.DayCyclesCompleted != 0 || cycles <= 0)
            return;
        Log.Info("Updating DaysCompleted");
        Document.DayCyclesCompleted = cycles;
    }

    public void DebugExpireDay() => clock.DebugOffset += TimeUntilExpiration;

    /// <summary>Following a clock that was once far ahead, the child would find its day done until that day comes.</summary>
    private void ForgetWrongDay(DateTime started)
    {
        Log.Warning($"Time: Current day began on {started}, which can't be. Beginning today.");
        Document.DailyActivities = new();
        if (Document.CurrentLeagueOrNull is { } league && league.StartDateUtc > clock.NowUtc)
            Document.CurrentLeagueOrNull = null;
    }
}
