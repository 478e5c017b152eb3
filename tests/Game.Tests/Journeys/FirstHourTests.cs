using Vorn.Engine.Tests;
using Vorn.Project.Pawn;
using Vorn.Project.Storage;
using Xunit.Abstractions;

namespace Vorn.Journeys;

/// <summary>A new child learns to play, from who it wants to be to its first ride, with a real mouse and real keys.</summary>
public sealed class FirstHourTests(ITestOutputHelper output) : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("first-hour-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void ANewChildComesToItsFirstWheelsWhateverItDoesWrong()
    {
        using (var run = new GameRun(_folder, new HostOptions().ContentFolders))
            Play(run);
        // What left the house tells how it went, and not who played.
        var reports = ReceivedReports.Read(_folder);
        Assert.Contains("onboarding", reports);
        Assert.Contains("crash", reports);
        Assert.DoesNotMatch(@"\bAda\b|@example|eyJ|dragon7", reports);
    }

    /// <summary>The way out of the shop would have taught it.</summary>
    [Fact]
    public void WhoClosesTheGameInTheShopLearnsToRideAllTheSame()
    {
        using (var run = new GameRun(_folder, new HostOptions().ContentFolders))
        {
            Begin(run);
            // The last one is done by a race as well.
            foreach (var step in (string[])["TutorialStart", "TutorialCamera", "TutorialMove", "FirstMission"])
                FtueSystem.Instance.SetFtueState(Content.Current.Get<FtueId>(step), FtueStateType.Completed, null);
            new OpenGearVendorEvent(FindAll<GearVendor>().First(static shop => shop.Config!.FirstVendorFtueIdOrNull != null)).Raise();
            TakePresent(run);
            GameRun.Game.Profile.Area.UnlockDoor("GullQuay");
            run.Quit();
        }
        using var later = new GameRun(_folder, new HostOptions().ContentFolders);
        later.Until(static () => GameSceneController.Instance != null, "the game scene");
        // It came to the shop before its first word, and would still have to find the blue door and learn how to paint one.
        Is("FirstDoor", FtueStateType.None);
        Is("FirstWordStarted", FtueStateType.None);
        GameRun.Game.GameConfig.Ftue.CatchupOrder.ForEach(static step => step.Complete());
        var offers = FindFirst<HubworldIdleCountdown>()!;
        Project.Tests.PawnStage.Set(offers, "_config", new HubworldIdleCountdownConfig { DurationInSeconds = 0.1f, GracePeriodDurationInSeconds = 0.1f });
        later.Until(() => GameRun.IsPlaying, "play");
        Says(later, "Hop on your skateboard");
        // Nothing is offered to a child that can't take a step yet.
        later.Frames(40);
        Assert.Null(FindFirst<HubworldIdleCountdownPopupViewModule>());
        offers.Debug_Disable_HubIdle(true);
        // Who can't read looks for what it has chosen.
        Assert.Equal(("skateboard", "skateboard"), (PictureOn("Wheels"), PictureOn("RideHotkey")));
        var buttons = GameRun.Game.Hud.GetAllInChildren<VornButton>(includeInactive: true).FindAll(static button => button.Name is "Ride" or "RideHotkey");
        Assert.Equal(["sun", "sun"], buttons.Select(static button => button.Paint));
        var child = new ChildAtKeys(later);
        child.Tap(Key.F);
        Assert.Equal(["plain", "plain"], buttons.Select(static button => button.Paint));
        Assert.Equal((TransitMode.Vehicle, "on-foot"), (GameRun.Game.Pawn.TransitMode, PictureOn("RideHotkey")));
        // Far from the square, where the ring road is told of, it is shown all the same what has opened.
        later.Until(() => GameRun.Game.CurrentState is CameraSequenceState, "the look at what has opened");
        later.Until(() => GameRun.IsPlaying, "play after it");
        // How to get off the rail above the square hears only who rides on it, however high wheels jump, and who falls past.
        Input.Devices.Set(Key.Space, true);
        foreach (var height in (ReadOnlySpan<float>)[0.1f, 9])
        {
            GameRun.Game.Pawn.Teleport(new(10, height, 0), Quaternion.Identity);
            for (var i = 0; i < 90; i++)
            {
                child.Wait(1 / 60f);
                Assert.DoesNotContain(GameRun.Game.Hud.FtueMessage.GetAllInChildren<Label>(), static label => label.Text.Contains("get off"));
            }
        }
        Input.Devices.Set(Key.Space, false);
        GameRun.Game.Pawn.Teleport(new(17, 6.5f, -1), Quaternion.Identity);
        Input.Devices.Set(Key.W, true);
        Says(later, "get off");
        Input.Devices.Set(Key.W, false);
        child.Tap(Key.Space);
        child.Wait(2);
        // Who rides up to its first lap isn't told to hop on: another F would put the wheels away.
        new LoadAreaWithActivityEvent { Area = Content.Current.Get<AreaConfig>("Starwick"), ActivityOrNone = ActivityType.RaceActivity }.Raise();
        later.Until(() => !GameRun.IsPlaying, "the way to the lap");
        later.Until(() => GameRun.IsPlaying, "the lap");
        GameRun.Game.Pawn.Teleport(new(-2.5f, -5.9f, -55), Quaternion.Identity);
        later.Frames(30);
        Assert.Equal((TransitMode.Vehicle, false), (GameRun.Game.Pawn.TransitMode, GameRun.Game.Hud.FtueMessage.IsShowing));
        child.Tap(Key.F);
        var profile = GameRun.Game.Profile;
        profile.AddFreeItem(new(GameRun.Game.GameConfig.GearConfig.GetVehicleConfigOrNull("KickSledge")!, 1));
        var gear = profile.Character.CurrentGearSet!.Clone();
        gear.Vehicle = "KickSledge";
        profile.Character.SelectGearSet(gear);
        later.Until(() => PictureOn("RideHotkey") == "kick-sledge", "the other vehicle on its button");

        static string PictureOn(string place) =>
            GameRun.Game.Hud.GetAllInChildren<Image>().First(image => image.Name == place || image.Name == "Icon" && image.Transform.Parent!.Name == place).Sprite!.Name;
    }

    private void Play(GameRun run)
    {
        var child = new ChildAtKeys(run);
        Begin(run);

        // Keys rest until it has looked around; who stands still is in no hurry.
        Says(run, "Have a look around");
        child.Wait(15);
        // Its room is open to it all the same, and changes nothing.
        VisitRoom(run, child);
        Says(run, "Have a look around");
        Input.Devices.Set(Key.W, true);
        child.Wait(1);
        Input.Devices.Set(Key.W, false);
        Assert.True(ChildAtKeys.Place.Z < -79);
        child.LookAround(4);
        Is("TutorialCamera", FtueStateType.Completed);

        // It runs the wrong way first, and jumps.
        Says(run, "run to the star");
        child.RunTo(0, -84);
        child.Tap(Key.Space);
        child.RunTo(0, -67);
        Is("TutorialMove", FtueStateType.Completed);
        child.RunTo(0, -59);
        Says(run, "blue door");

        // Up into town instead of to the door: it is told where that is.
        child.RunTo(0, -28);
        Says(run, "down by the water");
        child.RunTo(0, -54);
        child.RunTo(24, -52);
        // Right up to the door, and not to its middle: the padlock opens for it all the same, then the door.
        child.RunTo(22.5f, -48);
        child.RunTo(22.5f, -45);
        Says(run, "In you go");
        child.Tap(Key.E);
        child.Wait(2.5f);
        child.Tap(Key.E);
        run.Until(() => GameRun.IsPlayingIn == "GullQuay", "Gull Quay");
        Is("FirstMission", FtueStateType.Completed);
        Is("FirstDoor", FtueStateType.Completed);
        // No star calls it out again before the walls are painted.
        Assert.False(ShinesWayHome());

        // The crates: nothing moves until it swings its brush. It leaves without that, and is free in the next place.
        child.RunTo(9, -27, near: 1.5f);
        Says(run, "Swing your brush");
        // Who can't read sees which button that is, on a phone as on a computer.
        Assert.Equal((true, true), (Shines("Use"), Shines("UseHotkey")));
        var stuck = ChildAtKeys.Place;
        foreach (var interrupt in (Action[])[() => VisitRoom(run, child), () => AnswerMessage(run), static () => { }])
        {
            Input.Devices.Set(Key.W, true);
            child.Wait(1);
            Input.Devices.Set(Key.W, false);
            Assert.True(Vector3.Distance(stuck, ChildAtKeys.Place) < 0.5f);
            interrupt();
            Says(run, "Swing your brush");
        }
        new GoToHubworldEvent(AreaEnteredAction.QuickTravel).Raise();
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "home");
        Is("TutorialAttack", FtueStateType.None);
        // As if it had left in the middle of its first word: its cans are gone, and it is told of them anew.
        Content.Current.Get<FtueId>("FirstWordStarted").Complete();
        child.RunTo(24, -46);
        child.Tap(Key.E);
        run.Until(() => GameRun.IsPlayingIn == "GullQuay", "Gull Quay again");
        Says(run, "Take a spray can");
        child.RunTo(9, -27, near: 1.5f);
        Says(run, "Swing your brush");
        child.Wait(0.5f);
        child.Tap(Key.E);
        Is("TutorialAttack", FtueStateType.Completed);
        Assert.Equal((false, false), (Shines("Use"), Shines("UseHotkey")));

        // Without a can a wall only says what is missing.
        child.RunTo(3, -24);
        child.RunTo(2, -22.9f, near: 0.6f);
        output.WriteLine($"{child.Seconds:0} s: before the first wall");
        Assert.DoesNotContain(GameRun.Game.Hud.FtueMessage.GetAllInChildren<Label>(), static label => label.Text.Contains("paint the wall"));
        child.Tap(Key.E);
        Assert.True(GameRun.IsPlaying);
        child.RunTo(0, -24, near: 0.5f);
        Says(run, "paint the wall");
        child.RunTo(-3, -26, near: 0.5f);
        Assert.True(GameRun.Game.Profile.Currency.GetBalance("Spraycans").Amount > 0);
        // A fall into the water may end where it was told to take one.
        child.RunTo(-3, -30);
        Assert.DoesNotContain(GameRun.Game.Hud.FtueMessage.GetAllInChildren<Label>(), static label => label.Text.Contains("Take a spray can"));
        child.RunTo(-2.5f, -18.8f, near: 0.9f);
        Says(run, "Jump!");
        child.Tap(Key.Space);
        Is("TutorialJump", FtueStateType.Completed);
        PaintNextWall(run, child);
        Says(run, "One word, one star");
        Assert.False(VoiceOverAudioController.Instance!.IsPlayingAudio);
        // A star shows with the words where the next can lies: behind the crates, where a brush is swung first.
        Assert.Contains(FindAll<PathFollower>(), static star => star is { Name: "Scout", Destination: { } can } && Vector3.Distance(can, new(13.8f, 0, -26)) < 2);
        child.Wait(1);
        child.Tap(Key.Space);
        for (var painted = 1; painted < 6; painted++)
            PaintNextWall(run, child, isSlantwise: painted % 2 == 1);
        Is("FirstWord", FtueStateType.Completed);
        Assert.True(ShinesWayHome());
        output.WriteLine($"{child.Seconds:0} s: all walls are painted");

        // Home again: the child stands before the shop that has a present for it.
        new GoToHubworldEvent(AreaEnteredAction.QuickTravel).Raise();
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "home");
        Assert.True(Vector3.Distance(ChildAtKeys.Place, new(-18, 0, 12.7f)) < 1);
        Assert.True(IsNextWorthDoing(ChildAtKeys.Place));
        // The camera shows that the shop is open.
        child.Wait(1);
        run.Until(() => GameRun.IsPlaying, "play after the look at the shop");
        // It runs off and comes back.
        child.RunTo(-8, 0);
        child.RunTo(-18.4f, 8.6f);
        Says(run, "first wheels");
        child.RunTo(-19.4f, 10, near: 0.7f);
        TakePresent(run);
        // The shop has more to look at.
        FindFirst<GearVendorView>()!._backButton.Press();
        run.Until(() => GameRun.IsPlaying, "play after the shop");
        run.Frames(10);
        Assert.False(IsNextWorthDoing(ChildAtKeys.Place));
        Says(run, "Hop on your skateboard");
        // Not on foot through the next door: there nothing would teach it to ride, and its lesson would hold it for good.
        Assert.False(GameInput.Instance!.IsInputEnabled(GameInput.DisabledInput.Movement));
        child.Tap(Key.F);
        Assert.Equal(TransitMode.Vehicle, GameRun.Game.Pawn.TransitMode);
        Is("TutorialVehicle", FtueStateType.Completed);
        Says(run, "The ring road is all yours");
        // The balloons stand far from here. Who rides off at once still hears of them, and only then what else has opened.
        Assert.Contains(FindAll<PathFollower>(), static star => star.Name == "Scout");
        child.RunTo(-10, -8);
        Assert.True(GameRun.IsPlaying);
        Assert.Contains(FindAll<AudioSource>(), static source => source.IsPlaying && source.Clip?.Name == "star_lap");
        run.Until(() => GameRun.Game.CurrentState is CameraSequenceState, "the look at what has opened");
        Assert.DoesNotContain(FindAll<AudioSource>(), static source => source.IsPlaying && source.Clip?.Name == "star_lap");
        output.WriteLine($"{child.Seconds:0} s: on wheels");
        // Six words take a child four minutes.
        Assert.True(child.Seconds < 360);
        Assert.DoesNotContain(run.Lines, line => line.Kind == LogKind.Exception);
        Log.Error("A mistake of ada@example.com with password=dragon7 and eyJhbGciOiJIUzI1NiJ9.e30.c2lnbmF0dXJl");
        child.Wait(1);
        run.Quit();
    }

    /// <summary>There the stars lead a child that stands about.</summary>
    private static bool IsNextWorthDoing(Vector3 place) =>
        CameraFocusTarget.FindClosest(Content.Current.Get<FtueElementId>("WorthDoing"), place) is { } target && Vector3.Distance(target.Target.Position, place) < 5;

    private static void Begin(GameRun run)
    {
        run.Introduce("Ada");
        run.Until(() => FindFirst<SelectCharacterFtueView>() != null, "the cards");
        run.Frames(60);
        FindFirst<SelectCharacterFtueDisplay>()!.Button.Press();
        FindFirst<SelectCharacterFtueView>()!.ContinueButton.Press();
        run.Until(() => GameRun.IsPlaying, "play");
    }

    private static void TakePresent(GameRun run)
    {
        run.Until(() => FindFirst<FirstVehicleFtueView>() != null, "the present");
        // Whoever has called the child in speaks no more.
        Assert.Single(FindAll<AudioSource>(), static source => source.IsPlaying && source.Output?.Name == "FirstVoice");
        run.Frames(30);
        var child = new Hand(() => run.Frames(1));
        child.Tap(Key.Right, Key.Right, Key.Right, Key.Enter);
        run.Frames(30);
        child.Tap(Key.Enter);
        // It would like another one as well.
        run.Frames(30);
        FindAll<VehicleFtueDisplay>().First().Button.Press();
        FindFirst<FirstVehicleFtueView>()!.ContinueButton.Press();
        GameRun.Tell("No connection.");
        run.Until(() => FindFirst<FirstVehicleFtueView>() == null, "the end of the celebration");
        run.Accept("No connection.");
        Assert.Single(GameRun.Game.Profile.Character.OwnedVehicles);
    }

    private static void Is(string step, FtueStateType state) => Assert.Equal((step, state), (step, FtueSystem.Instance.GetFtueState(Content.Current.Get<FtueId>(step))));

    private static bool Shines(string button) =>
        GameRun.Game.Hud.GetAllInChildren<Image>(includeInactive: true).Find(image => image.Name == "Shine" && image.Transform.Parent!.Name == button)!.Entity.Active;

    private static void Says(GameRun run, string text) => run.Until(
        () => GameRun.Game.Hud.FtueMessage is { IsShowing: true } bubble && bubble.GetAllInChildren<Label>().Exists(label => label.Text.Contains(text)), $"\"{text}\"");

    private static void VisitRoom(GameRun run, ChildAtKeys child)
    {
        child.Tap(Key.Escape);
        run.Until(() => FindFirst<GameInput>()!.CanCloseMainMenu && !GameRun.IsPlaying, "its room");
        child.Tap(Key.Escape);
        run.Until(() => GameRun.IsPlaying, "play after the room");
    }

    private static void AnswerMessage(GameRun run)
    {
        GameRun.Game.Hud.OpenAcceptPopup(null, "The disk is full.", null);
        run.Frames(60);
        ((PopupView)ScreenViewController.Instance.TopScreen!).AcceptButton!.Press();
        run.Until(() => FindFirst<PopupView>() == null, "the answer");
    }

    private static bool ShinesWayHome() => FindFirst<GoToHubworldTeleporter>()!.Transform.Find("Star")!.Entity.Active;

    private static void PaintNextWall(GameRun run, ChildAtKeys child, bool isSlantwise = false)
    {
        // One more than it needs.
        GameRun.Game.Profile.Currency.AddCurrency("Spraycans", Math.Max(0, 2 - GameRun.Game.Profile.Currency.GetBalance("Spraycans").Amount));
        var wall = GraffitiObject.AllObjects.Where(wall => wall.EnabledForTagging).MinBy(wall => Vector3.Distance(wall.Transform.Position, ChildAtKeys.Place))!;
        var word = GameRun.Game.WordActivityController.GetTodaysWords()[0].Word;
        // Right up to it, as a child runs: to its middle, or slantwise to the end where the sign hangs behind the child's back.
        var (along, turned) = isSlantwise ? (-1.7f, -55) : (0, 0);
        GameRun.Game.Pawn.Teleport(wall.Transform.PointToWorld(new(along, 0.1f, -1.2f)), wall.Transform.Rotation * Angles.ToRotation(0, turned, 0));
        child.Wait(0.5f);
        child.Tap(Key.E);
        WordWallTests.Solve(run, word);
        run.Until(() => FindFirst<DefinitionCardView>() != null, "the card");
        run.Frames(30);
        // A quick tap, over within a frame. It also uses what the child stands before, and this wall is done.
        Input.Devices.MoveMouseTo(Hand.Center(FindFirst<DefinitionCardView>()!.ContinueButton.Rect));
        Input.Devices.Set(MouseButton.Left, true);
        Input.Devices.Set(MouseButton.Left, false);
        run.Until(() => GameRun.IsPlaying, "play after the word");
        child.Wait(1);
        Assert.True(GameRun.IsPlaying);
    }
}
