/*
 * Plays whole sessions through GameRun and checks that launches, interrupted sessions, journeys
 * between towns and broken settings or services end in play or in a message. A test waits in
 * run.Until for a condition, acts through input devices or raised events, and then reads
 * GameRun.Game, the loaded scenes or the collected log lines. What must outlast a session is
 * proved by a second GameRun on the same folder, opened after the first is disposed. The running
 * game is reached through static members of GameRun, so two runs in a test follow one another and
 * don't overlap.
 */
using Vorn.Services;

namespace Vorn.Journeys;

/// <summary>Plays the real game from its launch.</summary>
public sealed class LaunchTests : IDisposable
{
    /// <summary>
    /// Where a new child must stand, within 1 unit. Running with W raises Z, so the distance run is
    /// measured from here too.
    /// </summary>
    private static readonly Vector3 Pier = new(0, -6, -80);
    /// <summary>
    /// The child is put 5 units before it on Z, at -48.4, to open it, and has to come back within 8
    /// units of it.
    /// </summary>
    private static readonly Vector3 DoorToGullQuay = new(24, -6, -43.4f);

    /// <summary>
    /// xUnit builds a new object for each test, so no test sees another's saved data, while two
    /// runs within one test share theirs.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("journey-").FullName;

    /// <summary>
    /// Comes after the test method, whose using has by then disposed the run, so the folder is
    /// deleted when the game has ended.
    /// </summary>
    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void ANewFamilyReachesTheHubTravelsAndComesBackAnotherDay()
    {
        // Declared outside the first run because the second one compares against it.
        string? child;
        using (var run = new GameRun(_folder))
        {
            run.Until(() => GameRun.IsPlaying, "play");
            Assert.Equal("Starwick", GameRun.Area);
            // Sorted, so the order of loading doesn't matter, but a scene that stays behind or is
            // missing fails the exact list.
            Assert.Equal(["Game", "Start", "Starwick"], Scenes.Loaded.Select(scene => scene.Name).Order());
            run.Frames(30);
            var pawn = GameRun.Game.Pawn;
            Assert.True(Vector3.Distance(pawn.WorldPosition, Pier) < 1, $"The child stands at {pawn.WorldPosition}.");

            // A key stays down until it is set to false. W is held for 70 frames and Space for the
            // last 10 of them, so the child is checked in mid-jump while still running; the 90
            // frames without keys come before the distance is measured.
            Input.Devices.Set(Key.W, true);
            run.Frames(60);
            Input.Devices.Set(Key.Space, true);
            run.Frames(10);
            Assert.False(pawn.Motor.Grounded);
            Input.Devices.Set(Key.Space, false);
            Input.Devices.Set(Key.W, false);
            run.Frames(90);
            Assert.True(pawn.WorldPosition.Z > Pier.Z + 4, $"The child ran only to {pawn.WorldPosition}.");

            // The first press opens the lock, the second the way.
            pawn.Teleport(DoorToGullQuay - new Vector3(0, 0, 5), Quaternion.Identity);
            run.Use();
            run.Frames(150);
            run.Use();
            run.Until(() => GameRun.IsPlayingIn == "GullQuay", "Gull Quay");
            // The prompt isn't ignored here, so the journey waits for the question that the next
            // line accepts.
            new RequestGoToHubworldEvent(IgnorePromptIfActivityEnded: false, AreaEnteredAction.QuickTravel).Raise();
            run.Accept(string.Format(GameRun.Game.GameConfig.HubWorldConfig.ReturnToHubMessage, "Starwick"));
            run.Until(() => GameRun.IsPlayingIn == "Starwick", "the way back");
            // The pier is about 44 units from this door, so a distance below 8 tells a return to
            // the door from a fresh start at the pier.
            Assert.True(Vector3.Distance(pawn.WorldPosition, DoorToGullQuay) < 8, $"The child came back to {pawn.WorldPosition}.");

            child = GameRun.Game.Profile.ProfileGuid;
            run.Quit();
            // Whoever starts the game again now isn't sent to this one.
            Assert.False(AppLinks.HandOver(""));
            // What is wrong with content files is for the check to say.
            Assert.DoesNotContain(run.Lines, line => (line.Kind is LogKind.Error or LogKind.Exception) && !line.Message.StartsWith("Content: "));
        }
        using (var run = new GameRun(_folder))
        {
            run.Until(() => GameRun.IsPlayingIn == "Starwick", "play on another day");
            Assert.Equal(child, GameRun.Game.Profile.ProfileGuid);
            run.Quit();
        }
    }

    /// <summary>
    /// Requests arrive while the game scene is still loading, and later while a question is open.
    /// The newest one must win, with one controller and one finished startup.
    /// </summary>
    [Fact]
    public void RequestsForSessionsInterruptEachOtherCleanly()
    {
        using var run = new GameRun(_folder);
        // The log line marks the moment when loading has begun. Waiting for play instead would
        // leave nothing to interrupt.
        run.Until(() => run.Lines.Exists(line => line.Message.StartsWith("Bootstrap: Executing LoadGameSceneBI")), "the game scene on its way");
        new StartNewSessionEvent(SessionActionType.AppStart, null).Raise();
        new StartNewSessionEvent(SessionActionType.AppStart, null).Raise();
        run.Until(() => GameRun.IsPlaying, "play");
        // Inactive ones count as well, so an abandoned controller that was merely switched off
        // would fail this.
        Assert.Single(FindAll<GameSceneController>(includeInactive: true));
        Assert.Single(run.Lines, line => line.Message == "Session: Startup completed");
        var child = GameRun.Game.Profile.ProfileGuid;

        new StartNewSessionEvent(SessionActionType.SignOut, null).Raise();
        // A question that nobody answers holds up no newer session.
        run.Until(() => FindFirst<ExistingAccountView>() != null, "the first question");
        new StartNewSessionEvent(SessionActionType.SignOut, null).Raise();
        // Waits for the gap after the old question, so that Introduce can't answer the one that is
        // being closed.
        run.Until(() => FindFirst<ExistingAccountView>() == null, "the end of the question");
        run.Introduce("Ada");
        run.Until(() => GameRun.IsPlaying, "play with a new account");
        Assert.NotEqual(child, GameRun.Game.Profile.ProfileGuid);
        Assert.Equal("Ada", GameRun.Game.Profile.ProfileName);
        Assert.DoesNotContain(run.Lines, line => line.Kind == LogKind.Exception);
    }

    /// <summary>
    /// Signs out as soon as the controller is being constructed. Only the new account's name at the
    /// end shows that the request wasn't lost.
    /// </summary>
    [Fact]
    public void ARequestWhileTheChildsBodyLoadsIsHeard()
    {
        using var run = new GameRun(_folder);
        run.Until(() => run.Lines.Exists(line => line.Message == "Constructing GameSceneController"), "the game scene");
        new StartNewSessionEvent(SessionActionType.SignOut, null).Raise();
        run.Introduce("Ada");
        run.Until(() => GameRun.IsPlaying, "play with a new account");
        Assert.Equal("Ada", GameRun.Game.Profile.ProfileName);
    }

    /// <summary>
    /// Sets out for a second town before the first is reached, then starts a session during a third
    /// journey. The exact scene lists prove that the abandoned towns are gone.
    /// </summary>
    [Fact]
    public void WhoTurnsBackOnTheWayStandsInOneTownOnly()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        SetOutFor("GullQuay");
        SetOutFor("WashlineLanes");
        run.Until(() => GameRun.IsPlaying, "play in the town that was named last");
        Assert.Equal("WashlineLanes", GameRun.Area);
        Assert.Equal(["Game", "Start", "WashlineLanes"], Scenes.Loaded.Select(scene => scene.Name).Order());

        SetOutFor("ClatterYard");
        new StartNewSessionEvent(SessionActionType.SkipOnboarding, null).Raise();
        run.Until(() => GameRun.IsPlaying, "play after all");
        Assert.Equal("Starwick", GameRun.Area);
        Assert.Equal(["Game", "Start", "Starwick"], Scenes.Loaded.Select(scene => scene.Name).Order());
        Assert.Single(FindAll<Area>());
        Assert.DoesNotContain(run.Lines, line => line.Kind == LogKind.Exception);

        // Returns once loading has been logged, not once the town is reached, so the caller can
        // interrupt the journey. Earlier lines stay in run.Lines, so a town named twice in one run
        // would match its old line at once.
        void SetOutFor(string town)
        {
            new LoadAreaEvent { Area = GameRun.Game.GameConfig.GetAreaConfigOrNull(town)! }.Raise();
            run.Until(() => run.Lines.Exists(line => line.Message.StartsWith($"AreaLoader: Loading area scene '{town}'")), "the way to " + town);
        }
    }

    /// <summary>
    /// The services stop before any wait for play, and they return only after the retry was
    /// accepted.
    /// </summary>
    [Fact]
    public void WithoutServicesTheParentReadsWhyAndCanTryAgain()
    {
        using var run = new GameRun(_folder);
        run.StopServices();
        run.Accept("Please retry");
        run.StartServicesAgain();
        run.Until(() => GameRun.IsPlaying, "play after the services came back");
    }

    [Fact]
    public void ServicesThatCanNotStartSayWhyAndStartAnew()
    {
        // Where their folder should be, there is a file.
        var obstacle = Path.Combine(_folder, "services");
        // A directory can't be created under a name that a file already has, which makes the
        // services fail to start.
        File.WriteAllText(obstacle, "");
        using var run = new GameRun(_folder);
        run.Until(() => FindFirst<PopupView>() != null, "the reason");
        // Must go before the message is accepted, or the new start would meet the same obstacle.
        File.Delete(obstacle);
        run.Accept("can't start");
        run.Until(() => GameRun.IsPlaying, "play");
        run.Quit();
    }

    [Fact]
    public void WhoIsLoggedInStaysSoWhenTheServicesMove()
    {
        string? child, address;
        using (var run = new GameRun(_folder))
        {
            run.Until(() => GameRun.IsPlaying, "play");
            (child, address) = (GameRun.Game.Profile.ProfileGuid, run.Host.Services!.Address);
            run.Quit();
        }
        // Without the remembered port the services come up at another address. The NotEqual below
        // guards that premise, since with an unchanged address the test would prove nothing.
        File.Delete(Path.Combine(_folder, "services", "port"));
        using (var run = new GameRun(_folder))
        {
            run.Until(() => GameRun.IsPlaying, "play");
            Assert.NotEqual(address, run.Host.Services!.Address);
            Assert.Equal(child, GameRun.Game.Profile.ProfileGuid);
            run.Quit();
        }
    }

    [Fact]
    public void DamagedPreferencesAreSetAside()
    {
        // Preferences are pointed at the folder before any GameRun exists, and one value is set so
        // that there is a file to damage.
        DataFolder.Use(_folder);
        Preferences.Set("a", "b");
        foreach (var file in Directory.GetFiles(_folder))
            File.WriteAllText(file, "\0{{{ not what it was");
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
    }

    [Fact]
    public void AMissingAreaEndsInAMessageAndNotInALoadingScreen()
    {
        // GullQuay has no value in these settings. The message is accepted twice because trying
        // again meets the same fault and has to report it again.
        using var run = new GameRun(_folder, WithSettings("Areas", "type: AreaConfig\nall:\n  Starwick: { IsHubWorld: true }\n  GullQuay:"));
        run.Accept("This place can't be opened right now");
        run.Accept("This place can't be opened right now");
    }

    [Fact]
    public void AGameSceneThatCannotBeBuiltLeavesNothingBehind()
    {
        var config = File.ReadAllLines(Path.Combine(new ServiceOptions().ContentFolder, "settings", "GameConfig.yaml"));
        // Drops just the lines that name AreaLoadingView from the real settings, so the rest of
        // the configuration stays as it is.
        using var run = new GameRun(_folder, WithSettings("GameConfig", string.Join('\n', config.Where(line => !line.Contains("AreaLoadingView")))));
        for (var attempt = 1; attempt <= 2; attempt++)
        {
            run.Accept("App encountered an unforeseen error.");
            run.Frames(5);
            // Accepting a message starts the next session. After the first acceptance there are 2
            // starts, the launch and the retry, but 1 constructed controller, because 5 frames
            // later the retry hasn't come as far as the scene; after the second there are 3 and 2.
            Assert.Equal(attempt + 1, run.Lines.Count(line => line.Message.StartsWith("Session: Starting new session")));
            Assert.Equal(attempt, run.Lines.Count(line => line.Message == "Constructing GameSceneController"));
            Assert.Null(GameSceneController.Instance);
        }
        // A session that somebody else asks for doesn't begin below the old question.
        PopupView? question = null;
        run.Until(() => (question = FindFirst<PopupView>()) != null, "the third message");
        run.Frames(30);
        new StartNewSessionEvent(SessionActionType.AppStart, null).Raise();
        run.Frames(3);
        // Asks about the very popup that was kept, since a search could find a newer one.
        Assert.False(Alive(question));
    }

    /// <summary>
    /// Zoe is chosen in the first run, and her model's name leads nowhere in the second.
    /// </summary>
    [Fact]
    public void WhoseModelIsGonePlaysWithAnother()
    {
        using (var run = new GameRun(_folder))
        {
            run.Until(() => GameRun.IsPlaying, "play");
            GameRun.Game.Profile.Character.SelectCharacter(GameRun.Game.GameConfig.GetCharacterConfigOrNull("Zoe")!);
            run.Quit();
        }
        var characters = File.ReadAllText(Path.Combine(new ServiceOptions().ContentFolder, "settings", "gear", "Characters.yaml"));
        using (var run = new GameRun(_folder, WithSettings("gear/Characters", characters.Replace("ZoeModel", "Gone"))))
        {
            run.Until(() => GameRun.IsPlaying, "play with a body");
            // Another body stands in, but the child's own choice must not be overwritten by it.
            Assert.Equal("Zoe", GameRun.Game.Profile.Character.CurrentCharacter);
        }
    }

    private string[] WithSettings(string name, string text) => GameRun.WithSettings(_folder, name, text);
}
