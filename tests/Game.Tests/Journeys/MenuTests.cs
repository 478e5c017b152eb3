/*
 * Dresses characters in the room by keyboard, gamepad and touch, and checks that hats, characters
 * and name tags are kept as chosen. Hand taps keys and presses buttons, running a frame through
 * its callback, while the local Tap does the same for the gamepad. Give adds a hat to the profile,
 * and WaitForRoom must follow the opening of the menu before anything there is pressed. The first
 * test also ends one session from the settings and one run from the room, and looks at the saved
 * gear in a second run.
 */
using Vorn.Core.Interaction;
using Vorn.Engine.Tests;
using Vorn.Project.Pawn;

namespace Vorn.Journeys;

/// <summary>A child that can't read finds its new hat, whatever it holds in its hands.</summary>
public sealed class MenuTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("menu-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Belongs to whoever is the current character, so it changes when the character does, even if
    /// no hat was touched.
    /// </summary>
    private static string? Hat => GameRun.Game.Profile.Character.CurrentGearSet!.Hat;

    [Fact]
    public void AChildChoosesWhoItIsAndPutsOnItsNewHat()
    {
        using (var run = new GameRun(_folder, GameRun.WithSettings(_folder, "PlayTest", "type: PlayTestConfig\nEnabled: true\nSkipOnboarding: true\n")))
        {
            var hand = new Hand(() => run.Frames(1));
            // Kept outside the condition so that the view found there can be used after the wait.
            SelectCharacterFtueView? choice = null;
            run.Until(() => (choice = FindFirst<SelectCharacterFtueView>()) != null, "the first question");
            // The frame of the menu is not there yet, and neither comes nor goes under the voice.
            Assert.DoesNotContain(FindAll<AudioSource>(), static source => source.IsPlaying && source.Clip?.Name.StartsWith("menu_", StringComparison.Ordinal) == true);
            run.Frames(40);
            // Nothing is chosen yet, so Continue must not work, and the Escape and Enter that
            // follow must not open the menu either.
            Assert.False(choice!.ContinueButton.IsInteractable);
            // There is no way round it.
            hand.Tap(Key.Escape, Key.Enter);
            Assert.Null(FindFirst<NavigationBar>());
            // Two steps to the right lead to Zoe, as the check after the wait confirms.
            hand.Tap(Key.Right, Key.Right, Key.Enter, Key.Enter);
            run.Until(() => GameRun.IsPlaying, "play");
            Assert.Equal("Zoe", GameRun.Game.Profile.Character.CurrentCharacter);

            GameRun.Game.Profile.Ftue.DebugFinishFtue();
            Give(run, "RedCap");
            hand.Tap(Key.Escape);
            WaitForRoom(run);
            hand.Tap(Key.Right, Key.Enter, Key.Escape);
            run.Until(() => GameRun.IsPlaying, "play with the hat on");
            Assert.Equal("RedCap", Hat);
            // Putting the hat on counts as having seen it, so nothing new is left to point out.
            Assert.False(GameRun.Game.Profile.Notification.HasAnyInventoryNotification);

            Give(run, "SkyCap");
            // The same errand by gamepad: East opens the room and later leaves it, and South puts
            // on the hat that Right has reached.
            Tap(run, PadButton.East);
            WaitForRoom(run);
            Tap(run, PadButton.Right, PadButton.South, PadButton.East);
            run.Until(() => GameRun.IsPlaying, "play with the other hat");
            Assert.Equal("SkyCap", Hat);

            // What is tried on and then somebody else is picked stays with the one who wore it.
            hand.Tap(Key.Escape);
            WaitForRoom(run);
            var view = FindFirst<InventoryView>()!;
            // Zoe tries on RedCap just before Sam is picked. The second run finds it on her,
            // although she never went back to play in it.
            hand.Press(view.HatButtons.First(button => button.Key.ItemId == "RedCap").Value.Button);
            hand.Press(view.CharacterButtons.First(button => button.Key.ItemId == "Sam").Value.Button);
            run.Frames(30);
            // Sam's hair was not on the shelf before, and lies where it will lie tomorrow.
            var shelf = view.HatButtons.Where(static place => place.Value.Entity.Active).OrderBy(static place => place.Value.Transform.SiblingIndex).Select(static place => place.Key.ItemId).ToList();
            Assert.Contains("SamHair", shelf);
            Assert.Equal(GameRun.Game.Profile.Character.OwnedHats.Where(shelf.Contains), shelf);
            // Nor does Sam bring a vehicle that nobody owns yet.
            Assert.Empty(FindAll<MenuVehicleModel>());
            hand.Press(FindFirst<NavigationBar>()!.PlayButton);
            run.Until(() => GameRun.IsPlaying, "play as Sam");
            // Sam wears his own hair and not RedCap, which stayed with Zoe.
            Assert.Equal(("Sam", "SamHair"), (GameRun.Game.Profile.Character.CurrentCharacter, Hat));

            // Another child is chosen in the settings: what this one has just put on stays on.
            hand.Tap(Key.Escape);
            WaitForRoom(run);
            hand.Press(FindFirst<InventoryView>()!.HatButtons.First(button => button.Key.ItemId == "RedCap").Value.Button);
            hand.Press(FindFirst<NavigationBar>()!.SettingsButton);
            run.Until(() => FindFirst<SettingsView>() != null, "the settings");
            // Asks for the same profile again while the settings are open, so the hat has to be
            // kept without a return to play.
            new StartNewSessionEvent(SessionActionType.AppStart, GameRun.Game.Profile.ProfileGuid).Raise();
            // Play is already off in the menu, so the end of the session shows only when the
            // navigation bar is gone as well.
            run.Until(() => !GameRun.IsPlaying && FindFirst<NavigationBar>() == null, "the end of the session");
            run.Until(() => GameRun.IsPlaying, "another session");
            Assert.Equal(("Sam", "RedCap"), (GameRun.Game.Profile.Character.CurrentCharacter, Hat));

            // The window is closed in the room.
            hand.Tap(Key.Escape);
            WaitForRoom(run);
            // The last press before quitting. The second run expects SkyCap on Sam, so closing the
            // window must not lose it.
            hand.Press(FindFirst<InventoryView>()!.HatButtons.First(button => button.Key.ItemId == "SkyCap").Value.Button);
            run.Quit();
            Assert.DoesNotContain(run.Lines, line => line.Kind is LogKind.Error or LogKind.Exception);
        }
        using (var run = new GameRun(_folder))
        {
            run.Until(() => GameRun.IsPlaying, "play on another day");
            Assert.Equal("SkyCap", Hat);
            // Asks for Zoe's gear by her config, because Sam is the current character now.
            Assert.Equal("RedCap", GameRun.Game.Profile.Character.GetGearSetForCharacter(GameRun.Game.GameConfig.GetCharacterConfigOrNull("Zoe")!).Hat);
            run.Quit();
        }
    }

    [Fact]
    public void FingersFindTheHatAndStyleTheNameTag()
    {
        // Runs as an Android device, where the child uses the buttons on the screen.
        using var run = new GameRun(_folder, device: DeviceOS.Android);
        var hand = new Hand(() => run.Frames(1));
        run.Until(() => GameRun.IsPlaying, "play");
        Give(run, "RedCap");
        var food = GameRun.Game.Hud.Food;
        // Opens the food selection first, so that the check after the menu can show that it was
        // closed on the way.
        hand.Press(food.GetAllInChildren<HudButton>().First(button => button.Name == "Toggle").GetInChildren<Graphic>()!);
        Assert.True(food.IsFoodSelectionShown);
        hand.Press(GameRun.Game.Hud.MainMenuButtons[0]);
        WaitForRoom(run);
        hand.Press(FindFirst<InventoryView>()!.HatButtons.First(button => button.Key.ItemId == "RedCap").Value.Button);
        hand.Press(FindFirst<NavigationBar>()!.PlayButton);
        run.Until(() => GameRun.IsPlaying, "play with the hat on");
        Assert.Equal("RedCap", Hat);
        Assert.False(food.IsFoodSelectionShown);

        // The first pass moves on to the next style and the second only opens the page. The
        // background must be 1 after both, so a mere look may neither reset nor advance it.
        foreach (var changes in (bool[])[true, false])
        {
            hand.Press(GameRun.Game.Hud.MainMenuButtons[0]);
            WaitForRoom(run);
            hand.Press(FindFirst<NavigationBar>()!.Buttons.First(button => button.MenuView == MenuView.PlayerTag).Button);
            run.Frames(40);
            if (changes)
                hand.Press(FindFirst<PlayerTagViewMainMenu>()!.GetAllInChildren<VornButton>().First(button => button.Name == "Next"));
            hand.Press(FindFirst<NavigationBar>()!.PlayButton);
            run.Until(() => GameRun.IsPlaying, "play again");
            // Who only looks changes nothing.
            Assert.Equal(1, GameRun.Game.Profile.PlayerTag!.StyledState.BackgroundId);
        }

        // A game that was closed in the shop: the child has on what is still new.
        Give(run, "SkyCap");
        var character = GameRun.Game.Profile.Character;
        // Puts the hat on directly in the profile, past the room, so it is worn and still counts
        // as new. Pressing it in the room must then clear the notification although the outfit
        // doesn't change.
        character.SelectGearSet(character.CurrentGearSet!.CloneWithItem(GameRun.Game.GameConfig.GearConfig.GetHatConfigOrNull("SkyCap")!));
        hand.Press(GameRun.Game.Hud.MainMenuButtons[0]);
        WaitForRoom(run);
        hand.Press(FindFirst<InventoryView>()!.HatButtons.First(button => button.Key.ItemId == "SkyCap").Value.Button);
        Assert.False(GameRun.Game.Profile.Notification.HasAnyInventoryNotification);
        Assert.DoesNotContain(run.Lines, line => line.Kind is LogKind.Error or LogKind.Exception);
    }

    /// <summary>Also by who was at the far end of another shelf.</summary>
    [Fact]
    public void ANewBackpackLiesFirstAndIsSeenOnceTheChildHasCheered()
    {
        using var run = new GameRun(_folder);
        var hand = new Hand(() => run.Frames(1));
        run.Until(() => GameRun.IsPlaying, "play");
        // Owning all gear makes the shelf long enough to be scrolled.
        GameRun.Game.Profile.DebugAddAllGear();
        hand.Tap(Key.Escape);
        WaitForRoom(run);
        var view = FindFirst<InventoryView>()!;
        // Leaves the hats' shelf scrolled to its far end before the backpacks take its place,
        // since the old position must not hide them.
        view._gearScrollViewContent.GetInParents<ScrollView>()!.VerticalPosition = 1;
        run.Frames(2);
        hand.Press(view._backpacksButton);
        run.Frames(2);
        hand.Press(view.BackpackButtons.MaxBy(static place => place.Value.Transform.SiblingIndex).Value.Button);
        // Waited for in this order: the figure cheers first and shows the backpack afterwards. Any
        // animator in the scene may be the one that does.
        foreach (var pose in (string[])["CheerForBackpack", "ShowBackpack"])
            run.Until(() => FindAll<Animator>().Any(figure => figure.CurrentStateIs(pose)), pose);
        run.Quit();
    }

    /// <summary>
    /// The name must be in the gear config, as a missing hat isn't handled. The 30 frames let the
    /// game take notice before the room is opened.
    /// </summary>
    private static void Give(GameRun run, string hat)
    {
        GameRun.Game.Profile.AddFreeItem(new(GameRun.Game.GameConfig.GearConfig.GetHatConfigOrNull(hat)!, 1));
        run.Frames(30);
    }

    /// <summary>
    /// The view exists before it is ready for use, so 40 more frames pass before a button is
    /// pressed.
    /// </summary>
    private static void WaitForRoom(GameRun run)
    {
        run.Until(() => FindFirst<InventoryView>() != null, "the room");
        run.Frames(40);
    }

    /// <summary>
    /// Each button is down for one frame and up for one, so three buttons take 6 frames and the
    /// same button twice counts as two presses.
    /// </summary>
    private static void Tap(GameRun run, params PadButton[] buttons)
    {
        foreach (var button in buttons)
        {
            Input.Devices.Set(button, true);
            run.Frames(1);
            Input.Devices.Set(button, false);
            run.Frames(1);
        }
    }
}
