/*
 * Checks what hangs on the calendar: when a day ends, how time played is counted, what a wrongly
 * set clock does, how a streak survives missed days and which prize a day brings. The tests set
 * the device clock, mostly by local time through SetLocalTime, call the model and compare its
 * answer with the stored document. Order matters in them, as the models remember earlier loads,
 * claims and clock readings.
 */
namespace Vorn.Project.Tests;

public sealed class DayTests : ProgressTest
{
    private DailyActivitiesProfileController Day => field ??= new(Clock, Storage, Analytics);

    /// <summary>
    /// Four o'clock itself still belongs to the old day, and one second later it is over. A day
    /// begun at 23:00 lasts five hours, one begun at exactly 04:00 a full day. The last two rows
    /// lie around the nights in which European summer time begins and ends.
    /// </summary>
    [Theory]
    [InlineData("2026-01-14T03:59:59", "2026-01-14T04:00:00", false)]
    [InlineData("2026-01-14T03:59:59", "2026-01-14T04:00:01", true)]
    [InlineData("2026-01-14T04:00:00", "2026-01-15T04:00:00", false)]
    [InlineData("2026-01-14T23:00:00", "2026-01-15T04:00:01", true)]
    [InlineData("2026-03-29T01:30:00", "2026-03-29T04:00:01", true)]
    [InlineData("2026-10-24T12:00:00", "2026-10-25T03:59:59", false)]
    public void ADayEndsAtFourInTheNight(string started, string now, bool isOver)
    {
        SetLocalTime(started);
        Day.SetupNewDay();
        SetLocalTime(now);
        Assert.Equal(isOver, Day.IsExpired);
    }

    [Fact]
    public void AClockSetAheadAndBackCostsNoDayAndTouchesNoSibling()
    {
        Day.HandleProfileLoad();
        SetLocalTime("2026-01-16T10:00:00");
        Day.HandleProfileLoad();
        SetLocalTime("2026-01-14T17:00:00");
        Day.HandleProfileLoad();
        // The first load and the one on the 16th make two days; the return to the 14th adds none.
        // The game's clock does not follow the device back but stays at the later time.
        Assert.Equal((2, false), (Document.DaysPlayed, Day.IsExpired));
        Assert.Equal(new DateTime(2026, 1, 16, 10, 0, 0), Clock.Now);

        // A fresh document stands for the sibling. Once the first child is unloaded, the new day
        // starts at the device's time and not at the later one.
        Day.HandleProfileUnload();
        Storage.Value = new();
        Day.HandleProfileLoad();
        Assert.Equal(Device.Now.UtcDateTime, Document.DailyActivities.StartedTimeUtc);
    }

    [Fact]
    public void ALaptopThatWasShutHasNotPlayed()
    {
        var time = new TimePlayedTracker(Clock);
        time.Reset();
        for (var half = 0; half < 10; half++)
        {
            // Before the seventh round three hours pass between two ticks. They are left out, so
            // ten rounds of half a minute give 5, counted in minutes.
            Device.Now += half == 6 ? TimeSpan.FromHours(3) : TimeSpan.Zero;
            time.Tick(isTouched: true);
            Device.Now += TimeSpan.FromMinutes(0.5);
            time.Tick(isTouched: true);
        }
        Assert.Equal(5, time.CurrentPlayTimeSecondsOrNull);
    }

    /// <summary>
    /// The clock is ahead by ten years or by 3 days and 17 hours. Unlike the 41 hours in the test
    /// above, this is not kept: the day starts again at the device's time and the league begun in
    /// the future is dropped.
    /// </summary>
    [Theory]
    [InlineData("2036-01-14T10:00:00")]
    [InlineData("2026-01-18T10:00:00")]
    public void AClockThatWasFarAheadDoesNotLockTheChildOut(string ahead)
    {
        SetLocalTime(ahead);
        Day.HandleProfileLoad();
        new LeagueProfileModel(Storage, Clock).RecordNewLeagueStart([], []);
        SetLocalTime("2026-01-14T17:00:00");
        Day.HandleProfileLoad();
        Assert.Equal((Device.Now.UtcDateTime, TimeSpan.Zero, null), (Document.DailyActivities.StartedTimeUtc, Clock.DebugOffset, Document.CurrentLeagueOrNull));
    }

    /// <summary>
    /// A gap of one day adds one to the counter. Gaps of 2 and 3, which are one or two missed days,
    /// add one too but put the streak at risk; a gap of 4 loses it. A last date in the future, here
    /// -2, counts as at risk and not as lost.
    /// </summary>
    [Theory]
    [InlineData(0, 4, DailyStreakState.OnStreak, 4, 4)]
    [InlineData(0, 0, DailyStreakState.NoStreak, 0, 0)]
    [InlineData(1, 4, DailyStreakState.OnStreak, 5, 5)]
    [InlineData(2, 4, DailyStreakState.AtRisk, 5, 5)]
    [InlineData(3, 4, DailyStreakState.AtRisk, 5, 5)]
    [InlineData(4, 4, DailyStreakState.Lost, 0, 0)]
    [InlineData(-2, 4, DailyStreakState.AtRisk, 5, 5)]
    public void TheStreakForgivesTwoDays(int daysSinceLast, int counter, DailyStreakState state, int shown, int afterQuiz)
    {
        var streak = new DailyStreakProfileModel(Clock, Storage, Analytics, new());
        Document.DailyStreak = new() { LastDate = streak.GetLocalDate().AddDays(-daysSinceLast), Counter = counter };
        streak.EvaluateStreakForCurrentDay(enabled: true);
        Assert.Equal((state, shown), (streak.CurrentState, streak.CurrentStreakCount));
        if (state == DailyStreakState.AtRisk)
            streak.SaveStreakAtRisk();
        // Evaluated a second time on the same day, the streak must not grow again: 4 became 5 and
        // stays 5.
        streak.EvaluateStreakForCurrentDay(enabled: true);
        Assert.Equal((afterQuiz, streak.GetLocalDate()), (streak.CurrentStreakCount, Document.DailyStreak.LastDate));
    }

    [Fact]
    public void PrizesAreTheAuthoredOnesUnlessTheChildHasThem()
    {
        var coins = Some(new CurrencyConfig { Name = "Coins" }, 100);
        Config.Value.GearConfig.Hats = [Hat("Cap"), Hat("Beanie"), Hat("Crown")];
        Config.Value.Currencies = [(CurrencyConfig)coins.Item];
        var prizes = new DayCycleRewardConfig
        {
            IntroRewardTracks = [new() { TrackPrizes = [Some(Hat("Cap")), Some(Hat("Beanie"))] }],
            OneTimePrizes = [new() { ItemConfigValue = Some(Hat("Crown")) }],
            TrackLayout = [new() { Prizes = [new() { Item = coins, Weight = 1 }] }, new() { IsSpecialReward = true }, new() { IsSpecialReward = true }],
            FallbackReward = coins,
        };
        var track = new RewardTrackProfileController(Storage, Items, prizes);
        // Cap is the first prize of the intro track. As the child has it, the one-time Crown steps
        // in, and Beanie keeps its place for now.
        Document.OwnedHats.Add("Cap");
        Assert.Equal("Crown", track.GetCurrentDailyPrizeReward().Item.ItemId);
        track.ValidateRewardTrack();
        Assert.Equal("Crown Beanie", Ids());

        // Bought before its day came. The card tells the family's date, which is a day ahead of the services' now.
        SetLocalTime("2026-01-15T00:30:00");
        track.ClaimRewardAndProgressTrack();
        // Crown has been claimed and Beanie is now owned too, so no hat is left to give and the
        // second prize becomes the fallback.
        Document.OwnedHats.Add("Beanie");
        track.ValidateRewardTrack();
        Assert.Equal("Crown Coins", Ids());
        Assert.Equal($"{new DateTime(2026, 1, 15):MMM dd},", string.Join(',', track.CurrentDailyPrizeTrack!.ClaimedDateStrings()));

        // The second claim ends the intro track of two, and a track of three from the layout
        // begins. Its special places get coins as well, since Crown is already owned. The balance
        // is 100 because the first claim gave a hat and this one coins.
        track.ClaimRewardAndProgressTrack();
        Assert.Equal((1, 0), (track.DailyPrizeTracksCompleted, track.CurrentDailyPrizeTrack!.PositionInTrack));
        Assert.Equal("Coins Coins Coins", Ids());
        Assert.Equal(100, Currency.GetBalance("Coins").Amount);

        string Ids() => string.Join(' ', track.CurrentDailyPrizeTrack!.Rewards.Values.Select(reward => reward.ItemId));
    }

    /// <summary>
    /// Reads the text as wall time in the device's zone and stores the moment in UTC: with the zone
    /// one hour ahead, 04:00 becomes 03:00.
    /// </summary>
    private void SetLocalTime(string time) => Device.Now = TimeZoneInfo.ConvertTimeToUtc(DateTime.Parse(time, System.Globalization.CultureInfo.InvariantCulture), Device.LocalTimeZone);
}
