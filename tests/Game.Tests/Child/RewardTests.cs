/*
 * Checks the sums by which a child is paid, charged and ranked: areas, purchases, daily prizes,
 * word streaks, leagues and the end of a season. Most tests act through the Profile controllers of
 * a child who is already awake, and compare balances from before and after. Some build a small
 * config of their own, so that their numbers don't depend on the game's.
 */
using Vorn.Project.Storage;

namespace Vorn.Project.Tests;

/// <summary>What a child earns, pays and wins: each rule that would cheat somebody if it went wrong.</summary>
public sealed class RewardTests : ChildhoodTest
{
    /// <summary>
    /// xUnit makes a new instance for each test, so each starts with a freshly woken child.
    /// </summary>
    public RewardTests() => WakeUp(Child);

    private ProfileStateDocument Document => Documents.ProfileProgression.Value!;
    private string Coins => Config.Currencies[0].ItemId;
    private int Balance(string currency) => Profile.Currency.GetBalance(currency).Amount;

    [Fact]
    public void AnAreaPaysOnceWhenItIsWonBack()
    {
        var area = new AreaConfig
        {
            Name = "Meadow",
            AreaProgressionType = LevelProgressType.Standard,
            ProgressionConfig = new() { AmountOfProgressRequiredToCompleteArea = 2 },
            AreaCompletionReward = new() { Item = Config.Currencies[0], Amount = 50 },
        };
        var (before, balances) = (Balance(Coins), new List<int>());
        // The area needs 2 steps: the first mission pays nothing, the second pays 50, and the
        // third and fourth must add nothing more.
        for (var mission = 0; mission < 4; mission++)
        {
            Profile.Area.AddAreaProgress(area, ActivityType.DailyWords, Profile, Analytics);
            balances.Add(Balance(Coins) - before);
        }
        Assert.Equal([0, 50, 50, 50], balances);
    }

    [Fact]
    public void EveryPriceIsTaken()
    {
        var cans = Config.Currencies[1].ItemId;
        Profile.Currency.AddCurrency(Coins, 100);
        Profile.Currency.AddCurrency(cans, 5);
        // Read after the money is added, so the check holds whatever the child owned at the start.
        var (coins, paint) = (Balance(Coins), Balance(cans));
        // A hat that can still be added; one the child already has could make the purchase fail
        // for a reason other than its price.
        var hat = Config.GearConfig.Hats.First(hat => Profile.CanAddItem(hat));
        // Two currencies are asked at once, 30 and 4, to show that the second price is not skipped
        // after the first.
        Assert.True(Profile.TryBuyItem("test", new(hat, 1), [new(Coins, 30), new(cans, 4)]));
        Assert.Equal((coins - 30, paint - 4), (Balance(Coins), Balance(cans)));
    }

    /// <summary>A juice that no key drinks is none, nor are cans that are gone when the next mission begins.</summary>
    [Fact]
    public void EveryDailyPrizeIsOfUse()
    {
        var prizes = Config.PopQuizConfig.DayCycleRewardConfig;
        // Hotkeys that are switched off count as well, since a key may be hidden while the prefab
        // is not in play.
        var eaten = Content.Current.Get<Entity>("hud/DesktopControls").GetAllInChildren<FoodDesktopHotkey>(includeInactive: true).Select(key => key.FoodConfig);
        // Prizes come from two places, the introductory tracks and the slots of the regular
        // layout, so both are joined before the check.
        Assert.DoesNotContain(
            prizes.IntroRewardTracks.SelectMany(track => track.TrackPrizes).Concat(prizes.TrackLayout.SelectMany(slot => slot.Prizes).Select(prize => prize.Item)),
            prize => prize.Item == Config.GraffitiGame.SpraycanCurrency || prize.Item is FoodConfig food && !eaten.Contains(food));
    }

    [Fact]
    public void ANewWordIsCountedAsNewAlone()
    {
        var practice = Words.GetWordsForActivity(ActivityType.DailyWords).AllWordsForActivity.First(context => context.Word.IsNew());
        Profile.SubmitPnsResult(new() { Word = practice.Word, Activity = practice.Activity });
        // One practice of a new word raises the first counter only; counted in both, it would give
        // (1, 1).
        Assert.Equal((1, 0), (Document.DailyActivities.NewWordsToday, Document.DailyActivities.WordRepetitions));
    }

    /// <summary>
    /// A streak of 1 is below the lowest tier of 2 and falls back to 5. A streak of 2 meets its
    /// tier exactly and pays 10, and 7 is past the tier of 5 and pays 20.
    /// </summary>
    [Theory]
    [InlineData(1, 5)]
    [InlineData(2, 10)]
    [InlineData(7, 20)]
    public void ALongerStreakPaysMore(int streak, int coins)
    {
        static ItemConfigValue Pay(int amount) => new() { Item = new CurrencyConfig { Name = "Coins" }, Amount = amount };
        var config = new WordStreakConfig { FallbackReward = Pay(5), StreakRewardTiers = [new() { StreakRequirement = 2, Reward = Pay(10) }, new() { StreakRequirement = 5, Reward = Pay(20) }] };
        Assert.Equal(coins, config.RewardForStreak(streak).Amount);
    }

    [Fact]
    public void WhoHasAsManyPointsAsAnotherStandsBeforeHim()
    {
        Profile.LeagueModel.RecordNewLeagueStart([new("a", "x", new() { ["0"] = 3 }), new("b", "x", new() { ["0"] = 4 })], []);
        Document.CurrentLeagueOrNull!.LeaguePoints = 3;
        // Placement counts from 0: b with 4 points stands at 0, and the child with 3 comes next at
        // 1, before a who also has 3.
        Assert.Equal(1, League.CurrentLeaguePlayerPlacement);
    }

    [Fact]
    public void WhatIsLeftOfASeasonBecomesCoinsOnce()
    {
        var season = new SeasonController(Profile, Config.SeasonControllerConfig, WallClock.Instance, debugHud: null);
        var winter = Config.SeasonControllerConfig.SeasonConfigs[0];
        // Any season seen earlier is cleared, so winter is the one that ends below.
        Profile.Season.ResetSeasonExposure();
        Profile.Season.RecordSeasonExposure(winter);
        Profile.Currency.AddCurrency(winter.SeasonCurrencyConfig.ItemId, 30);
        var before = Balance(Coins);
        season.EndExposedSeason();
        // The second call must find nothing left: 30 of the season's currency give 30 coins, not
        // 60.
        season.EndExposedSeason();
        Assert.Equal((before + 30, 0), (Balance(Coins), Balance(winter.SeasonCurrencyConfig.ItemId)));
    }
}
