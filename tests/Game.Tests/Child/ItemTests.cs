/*
 * Checks the rules by which a child gains, spends and keeps things: items and bundles, currency,
 * food, area progress, race records and tutorial steps. Each test writes its own small config and
 * document, calls one of the profile's controllers and reads the result from the document, a
 * balance or the events heard. Several tests call the same method again, as the second call is
 * where the rule shows.
 */
using Vorn.Project.Storage;

namespace Vorn.Project.Tests;

public sealed class ItemTests : ProgressTest
{
    [Fact]
    public void EachItemFindsItsPlaceOnceAndIsReported()
    {
        var (cap, coins) = (Hat("Cap"), new CurrencyConfig { Name = "Coins" });
        var bundle = new ItemBundleConfig { Name = "Welcome", Items = [Some(cap), Some(coins, 50)] };
        Config.Value.ItemBundles = [bundle];
        var added = new List<string>();
        Items.OnItemAdded += item => added.Add($"{item.Item.ItemId} {item.Amount}");

        Items.AddItem(new(bundle, 1), addBadge: true);
        // The bundle is taken apart and its contents are reported, not the bundle itself.
        Assert.Equal(["Cap 1", "Coins 50"], added);
        Assert.Equal(("Cap", "Cap", 50), (Document.OwnedHats.Single(), Document.Notification.Hats.Single(), Currency.GetBalance("Coins").Amount));

        Assert.False(Items.CanAddItem(cap));
        // A hat that is owned is passed over without a report, alone or inside a bundle, while the
        // coins of the bundle are paid again.
        Items.AddItem(new(cap, 1), addBadge: true);
        Items.AddItem(new(bundle, 1), addBadge: true);
        Assert.Equal(["Cap 1", "Coins 50", "Coins 50"], added);
    }

    [Fact]
    public void NobodyPaysForNothing()
    {
        var gone = new ItemBundleConfig { Name = "Gone" };
        var owned = new ItemBundleConfig { Name = "Owned", Items = [Some(Hat("Cap"))] };
        Config.Value.ItemBundles = [owned];
        Document.OwnedHats.Add("Cap");
        // A bundle gives nothing if it is empty or if the child owns all that is in it.
        Assert.Equal((false, false, true), (Items.GivesSomething(gone), Items.GivesSomething(owned), Items.GivesSomething(Hat("Crown"))));
        Assert.False(Items.GivesSomething(new CharacterConfig { Name = "Nobody" }));

        Currency.AddCurrency("Coins", 20);
        // Prices in one currency are added up before they are compared: 12 and 8 are just covered
        // by 20, but 12 and 12 are not, though each alone would be. A price of zero needs no
        // balance.
        Assert.True(Currency.CanAfford([new("Coins", 12), new("Coins", 8), new("Cans", 0)]));
        Assert.False(Currency.CanAfford([new("Coins", 12), new("Coins", 12)]));
    }

    [Fact]
    public void FoodIsEatenOneBiteAtATime()
    {
        Config.Value.FoodsConfig.FoodConfigs = [new() { Name = "Pizza" }];
        Food.AddFood("Pizza", 2);
        Food.AddFood("Soup", 1);
        Assert.Equal("Pizza", Food.EquippedFood);
        Assert.True(Food.TryConsumeEquippedFood());
        // A second bite straight after the first is refused, though one pizza is left; it is
        // granted after the wait below.
        Assert.False(Food.TryConsumeEquippedFood());
        Frames(1, 5);
        Assert.Equal((true, false, 0), (Food.TryConsumeEquippedFood(), Food.TryConsumeEquippedFood(), Food.GetBalance("Pizza")));

        Config.Value.FoodsConfig.FoodConfigs = [];
        // Food that is no longer in the config does not stay equipped.
        Food.ValidateFoodStorage();
        Assert.Null(Food.EquippedFood);
    }

    /// <summary>Completed and required before, and required now: what the child has left to do stays the same.</summary>
    [Theory]
    [InlineData(3, 5, 8, 6, 8)]
    [InlineData(9, 5, 8, 9, 5)]
    [InlineData(6, 8, 5, 4, 5)]
    [InlineData(3, 8, 5, 3, 5)]
    [InlineData(2, 8, 0, 0, 0)]
    [InlineData(0, 5, 8, 0, 8)]
    [InlineData(4, 0, 8, 4, 8)]
    public void AChangedRequirementIsFair(int completed, int before, int now, int completedAfter, int seenAfter)
    {
        // A raised requirement lifts the count by the difference: 3 of 5 becomes 6 of 8, with 2
        // still to do. A lowered one keeps the count but holds it one below the goal, so 6 of 8
        // becomes 4 of 5 and 3 of 8 becomes 3 of 5. An area already complete, 9 of 5, stays as it
        // is, also in the requirement last seen, and a count of 0 stays 0.
        var area = new AreaConfig { Name = "Quay", ProgressionConfig = new() { AmountOfProgressRequiredToCompleteArea = now } };
        Document.Areas["Quay"] = new() { Unlocked = true, TimesCompleted = completed, LastSeenCompletionsRequiredForReclaim = before };
        new AreaProfileController(Config, Storage, new(Storage)).HandleAreaProgressionChanges([area]);
        var state = Document.Areas["Quay"];
        Assert.Equal((completedAfter, seenAfter), (state.TimesCompleted, state.LastSeenCompletionsRequiredForReclaim));
    }

    [Fact]
    public void ARaceIsWonAgainstTheBestTimesOfItsArea()
    {
        Config.Value.Areas = [new() { Name = "Quay" }];
        var coins = new CurrencyConfig { Name = "Coins" };
        Config.Value.RaceConfig = new() { FirstPlaceReward = Some(coins, 100), SecondPlaceReward = Some(coins, 10), CompletionReward = Some(coins, 1) };
        var race = new RaceProfileController(new(Config, Storage, new(Storage)), Config, Items);
        float[] times = [200, 180, 180.5f, 300, 170];
        // Select is lazy, so the races are run in order while this assertion reads them; the
        // checks below depend on that. The first time comes second and not first, as the area has
        // best times from the start.
        Assert.Equal(
            [RaceResult.SecondPlace, RaceResult.SecondPlace, RaceResult.ThirdPlace, RaceResult.NoRecord, RaceResult.FirstPlace],
            times.Select(time => race.TryBeatTopThree("Quay", time)));
        Assert.Equal([170, 180, 180], race.GetTopThreeRaceTimesInArea("Quay"));
        // One first place brings 100 and two second places 20, which leaves 1 coin for the two
        // remaining races together.
        Assert.Equal(121, Currency.GetBalance("Coins").Amount);

        // The last checkpoint decides. An equal 60 is no record despite the faster middle, 59 is
        // one despite the slower middle, and a run with fewer checkpoints is refused although it
        // ends at 50.
        Assert.True(race.TryBeatPersonalBest("Quay", [0, 20, 60]));
        Assert.False(race.TryBeatPersonalBest("Quay", [0, 10, 60]));
        Assert.False(race.TryBeatPersonalBest("Quay", [0, 50]));
        Assert.True(race.TryBeatPersonalBest("Quay", [0, 30, 59]));
        Assert.Equal([0, 30, 59], race.GetPlayersBestCheckpointTimesInArea("Quay"));
    }

    [Fact]
    public void ALaterTutorialStepCompletesThoseBeforeIt()
    {
        FtueId[] steps = [new() { Name = "look" }, new() { Name = "run" }, new() { Name = "jump" }, new() { Name = "ride" }];
        Config.Value.Ftue.CatchupOrder = [.. steps];
        Config.Value.Ftue.FtueItems = [new() { Id = steps[1], TargetState = FtueStateType.Completed, Items = [Some(Hat("Cap"))] }];
        var tutorial = new FtueProfileController(Config, Storage, Analytics, Items);
        var heard = new List<string>();
        tutorial.OnFtueStateChanged += (id, state) => heard.Add($"{id} {state}");
        Document.FtueStates = new() { ["look"] = FtueStateType.Initiated, ["jump"] = FtueStateType.Completed };

        tutorial.CompleteCatchupFtues();
        // Jump is completed, so look and run before it are caught up, while ride after it stays
        // untouched. Look had begun and is only completed; run passes through both states, and its
        // completion gives the cap.
        Assert.Equal(["look Completed", "run Initiated", "run Completed"], heard);
        Assert.Equal(("Cap", FtueStateType.None), (Document.OwnedHats.Single(), tutorial.GetFtueState(steps[3])));
    }
}
