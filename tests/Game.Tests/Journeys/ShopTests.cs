/*
 * Plays a whole shopping trip through the game's own buttons, once for each of four input kinds,
 * and checks what it leaves behind. A first GameRun sets stars, coins and the day's prize, then
 * buys food and a hat, with coins falling from 135 to 85, 75 and 15. A second GameRun on the same
 * folder must read the same balances back, so the first has to be disposed before it starts. Each
 * step waits with Until for a state of the game before the next one relies on it.
 */
using Vorn.Project.Storage;

namespace Vorn.Journeys;

/// <summary>A child goes shopping: for a snack, for a hat, and for what it can't have yet.</summary>
public sealed class ShopTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each case, so each kind of hands starts from an empty folder.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("shop-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private static ProfileController Profile => GameRun.Game.Profile;
    /// <summary>
    /// Read from the profile at each use, because the profile changes with every purchase.
    /// </summary>
    private static int Coins => Profile.Currency.GetBalance("Coins").Amount;

    [Theory]
    [InlineData(Hands.Mouse)]
    [InlineData(Hands.Keys)]
    [InlineData(Hands.Gamepad)]
    [InlineData(Hands.Touch)]
    public void AChildBuysASnackAndAHat(Hands hands)
    {
        using (var run = new GameRun(_folder, device: hands == Hands.Touch ? DeviceOS.Android : null))
        {
            var child = new PlayingChild(run.Frames, hands);
            run.Until(() => GameRun.IsPlaying, "play");
            Profile.DebugAddWordStars(30);
            // On other days: after a good one a phone asks how the game is.
            CloudDocumentDataManager.Instance!.ProfileProgression.Value!.DailyActivities.Stars = 0;
            // Adds the difference, so the balance is 135 whatever the child had: with 20 coins it
            // adds 115.
            Profile.Currency.AddCurrency("Coins", 135 - Coins);
            // The tent promises a cap that the child buys before the quiz.
            var prize = Profile.RewardTrack.CurrentDailyPrizeReward!;
            (prize.ItemId, prize.ItemType) = ("SkyCap", ItemType.Hat);
            Profile.RewardTrack.ResetNonPersistedRuntimeState();
            // Loading the current area again lets the tent be set up with the changed prize. The
            // wait for play to stop comes first, as the wait for play would otherwise be met by
            // the old visit.
            new LoadAreaEvent { Area = GameRun.Game.AreaLogic.CurrentArea!.Config }.Raise();
            run.Until(() => !GameRun.IsPlaying, "the way");
            run.Until(() => GameRun.IsPlaying, "play with stars");
            // High Hat is shown as it opens.
            run.Frames(30);
            run.Until(() => GameRun.IsPlaying, "play after the tours");

            GoTo(run, FindAll<FoodVendor>().First().Transform);
            FoodVendorView? stall = null;
            run.Until(() => (stall = FindFirst<FoodVendorView>()) != null, "the stall");
            run.Frames(40);
            // Nothing is chosen yet, so there is nothing to buy.
            Assert.False(stall!._buyButton.IsInteractable);
            Assert.True(stall._descriptionTitleLabel is { Entity.ActiveInScene: true, Text: "Hungry legs?" });
            var offers = stall.GetAllInChildren<FoodItemDisplay>();
            child.Press(offers[1].Button);
            child.Press(stall._buyButton);
            // The first offer takes 50 coins. The next takes 10 and adds one burger, which gives
            // 75 and 10.
            Assert.Equal((85, 9), (Coins, Profile.Food.GetBalance("Food_Burger")));
            child.Press(offers[0].Button);
            child.Press(stall._buyButton);
            child.Press(stall._backButton);
            run.Until(() => GameRun.IsPlaying, "play after the stall");
            Assert.Equal((75, 10), (Coins, Profile.Food.GetBalance("Food_Burger")));

            GoTo(run, FindAll<GearVendor>().First(shop => shop.Name == "HighHat").Transform);
            GearVendorView? shop = null;
            run.Until(() => (shop = FindFirst<GearVendorView>()) != null, "the shop");
            run.Until(() => !shop!._beforeGearLoadedDummyBackground!.Active, "the mirror");
            run.Frames(90);
            // Too few stars, too few coins: both can be tried on, and none can be bought.
            TryOn("GreenBeanie");
            Assert.True(shop!._lockedButtonRoot.Active && !shop._buyButton.Entity.Active);
            TryOn("SunCap");
            Assert.True(shop._buyButton is { IsInteractable: false, Entity.Active: true });
            TryOn("SkyCap");
            child.Press(shop._buyButton);
            // Raises the click a second time, straight after the first. A hat paid for twice would
            // not leave the 15 coins that remain of 75 after one price of 60.
            shop._buyButton.onClick.Raise();
            Assert.Equal((15, "SkyCap"), (Coins, Profile.Character.CurrentGearSet!.Hat));
            run.Frames(20);
            child.Press(shop._backButton);
            run.Until(() => GameRun.IsPlaying, "play after the shop");
            // The child now owns the promised cap, so the day's prize must have become something
            // else, in the profile and in the picture at the tent.
            Assert.Equal("NightBoots", Profile.RewardTrack.GetCurrentDailyPrizeReward().Item.ItemId);
            run.Until(static () => !FindFirst<DayCycleRewardDisplay>()!.GetAllInChildren<Image>().Exists(static image => image.Sprite?.Name == "cap-sky"), "another prize at the tent");
            Assert.False(Profile.Notification.HasAnyInventoryNotification);
            run.Quit();
            Assert.DoesNotContain(run.Lines, line => line.Kind is LogKind.Error or LogKind.Exception);

            // Nothing happens while the last thing is still being put on.
            void TryOn(string id) => run.Until(() =>
            {
                // Until calls this again and again, so the offer is looked up and pressed anew
                // until the shop has it selected.
                var offer = shop!.Displays.First(offer => offer.VendorItem!.Item.ItemId == id);
                child.Press(offer.Button);
                return shop.SelectedDisplay == offer;
            }, id);
        }
        using (var run = new GameRun(_folder))
        {
            run.Until(() => GameRun.IsPlaying, "another day");
            Assert.Equal((15, 10, "SkyCap"), (Coins, Profile.Food.GetBalance("Food_Burger"), Profile.Character.CurrentGearSet!.Hat));
            run.Quit();
        }
    }

    private static void GoTo(GameRun run, Transform shop)
    {
        // Puts the child 3.4 units from the shop, against its forward direction and turned the
        // same way, so that it faces the shop. The frames after it let the child settle before it
        // uses what is in front of it.
        GameRun.Game.Pawn.Teleport(shop.Position - shop.Forward * 3.4f + System.Numerics.Vector3.UnitY * 0.1f, shop.Rotation);
        run.Frames(30);
        run.Use();
    }
}
