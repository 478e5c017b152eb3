/*
 * Takes a child through its daily words: travel to an area, touch a wall, solve the word, close
 * the card. The helpers at the end do these steps, and Paint joins them into one finished wall.
 * Touching needs a spray can, so the tests hand out cans before they paint. Several tests then
 * break off at an awkward moment, by a change of area, a new session or a restart on the same
 * folder, and compare stars, coins and painted words. Walls and balances are read afresh each
 * time, since painting changes them.
 */
namespace Vorn.Journeys;

/// <summary>A child's day in the real game: it paints all walls with its words, and comes back to see them.</summary>
public sealed class WallDayTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("wall-day-").FullName;

    /// <summary>
    /// These shortcuts ask the running game at each use, so they stay right when a test starts a
    /// second GameRun.
    /// </summary>
    private static ActivitySystem Activities => GameRun.Game.ActivitySystem;
    private static ProfileController Profile => GameRun.Game.Profile;
    private static int Coins => Profile.Currency.GetBalance("Coins").Amount;
    private static int Cans => Profile.Currency.GetBalance("Spraycans").Amount;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void WordsArePaintedOnWallsAndStay()
    {
        using (var run = new GameRun(_folder))
        {
            run.Until(() => GameRun.IsPlayingIn == "Starwick", "play");
            Travel(run, "GullQuay");
            var paints = Activities.DebugCurrentActivity!;
            // One mission more, and the place is won back.
            var place = GameRun.Game.AreaLogic.CurrentArea!.Config;
            // Brings the area so far that the one mission painted below completes it.
            Profile.Area.DebugProgressAreaToCompletionThreshold(place);
            var news = new List<MobileNotificationEvent>();
            // Collects the reports from here on. The one about the area won back is looked for
            // after the last wall.
            GameEventChannel<MobileNotificationEvent>.Instance.AddListener(news.Add);
            Assert.Equal((ActivityType.DailyWords, 6), (paints.ActivityType, paints.ProgressState.TargetValue));

            // Without a can nothing happens but a word about it.
            var wall = Walls().First();
            // The child has no can yet, so the wall refuses and no word game opens.
            Assert.False(Touch(wall));
            Assert.True(GameRun.IsPlaying);

            for (var painted = 0; painted < 6; painted++)
            {
                Assert.True(Activities.IsAnyActivityActive);
                // One can at a time: after each wall the count is back at 0 and the stars are one
                // more, so a wall costs exactly one can and gives one star.
                Profile.Currency.AddCurrency("Spraycans", 1);
                // A painted wall drops out of the list, so the first one is a new wall in each
                // round.
                Paint(run, Walls().First());
                Assert.Equal((painted + 1, 0), (Profile.CollectedStarCount, Cans));
            }
            Assert.Equal((true, 6), (Profile.Area.IsAreaProgressCompleted(place), PaintedWords().Count));
            // Six words are done, and the walls that were not used are closed to the child as
            // well.
            Assert.Empty(Walls());
            run.Until(() => news.Exists(report => report.PlayerHasReclaimedALevel?[0] == place), "news of it for reminders");
            run.Quit();
            Assert.DoesNotContain(run.Lines, line => line.Kind == LogKind.Exception);
        }

        // Starts from what the first run saved in the folder. That run has been disposed by then.
        using var later = new GameRun(_folder);
        later.Until(() => GameRun.IsPlayingIn == "Starwick", "the next start");
        Travel(later, "GullQuay");
        // The words are done: now the child can race past what it has painted.
        Assert.Equal((ActivityType.RaceActivity, 6), (Activities.DebugCurrentActivity!.ActivityType, PaintedWords().Count));
    }

    /// <summary>Whoever leaves in the middle keeps what it has earned and goes on where it was.</summary>
    [Fact]
    public void LeavingInTheMiddleCostsNothing()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "play");
        Travel(run, "GullQuay");
        Assert.Equal(9, Walls().Count());
        // The tenth takes part as soon as it can be reached.
        GameRun.Game.AreaLogic.UnlockZone("Heron's Back");
        Assert.Equal(10, Walls().Count());
        // The camera's look has to begin before its end can be awaited, as play is still going on
        // when the zone opens.
        run.Until(() => GameRun.Game.CurrentState is CameraSequenceState, "a look at the Heron");
        run.Until(() => GameRun.IsPlaying, "play after it");
        Profile.Currency.AddCurrency("Spraycans", 1);
        // Comes after the can is given, so the refusal in there can only be due to the goon.
        RestWhileAGoonCharges(run);
        Paint(run, Walls().Last());

        // Down by the water the wall on the ship is the nearest. No star leads a child to and fro below it, nor sets out from the flowers before its eyes.
        foreach (var place in (Vector3[])[new(-25, -1.1f, 0), new(-8, 0.1f, -35.4f)])
        {
            GameRun.Game.Pawn.Teleport(place, Quaternion.Identity);
            run.Frames(30);
            new PointTheWayEvent(Content.Current.Get<FtueElementId>("WallToPaint")).Raise();
            run.Frames(5);
            // A partial path would end short of the wall, so the star must have one that reaches
            // all the way.
            Assert.Contains(FindAll<PathFollower>(), static star => star is { Name: "Scout", HasPath: true, PathIsPartial: false });
        }

        // In the middle of a word game the door to the hub opens by itself.
        Profile.Currency.AddCurrency("Spraycans", 1);
        // Opens the second word but never solves it.
        Assert.True(Touch(Walls().First()));
        run.Frames(60);
        new GoToHubworldEvent(AreaEnteredAction.Debug).Raise();
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "home");
        // One star for the finished wall, and five of the six words still wait. The word that was
        // broken off counts as not done.
        Assert.Equal((1, 5, false), (Profile.CollectedStarCount, GameRun.Game.WordActivityController.PendingWordsCount, Activities.IsAnyActivityActive));

        Travel(run, "GullQuay");
        // The mission starts again with the five words that are left, and the wall painted before
        // still shows its word.
        Assert.Equal((5, 1), (Activities.DebugCurrentActivity!.ProgressState.TargetValue, PaintedWords().Count));
        new StartNewSessionEvent(SessionActionType.SkipOnboarding, null).Raise();
        // Lets the old session stop first, since the wait for play could otherwise be met by it.
        run.Frames(5);
        run.Until(() => GameRun.IsPlaying, "the next session");
        Assert.Equal((1, false), (Profile.CollectedStarCount, Activities.IsAnyActivityActive));
        Assert.DoesNotContain(run.Lines, line => line.Kind == LogKind.Exception);
    }

    /// <summary>
    /// Both ways out leave the card unanswered: without a login the game simply quits, with one a
    /// new session of the same profile begins first.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoIsCalledAwayOverTheLastCardHasDoneTheMissionAndGetsItsCoins(bool loginEnds)
    {
        // Kept outside the first run, because the second one compares with it.
        var coins = 0;
        using (var run = new GameRun(_folder))
        {
            run.Until(() => GameRun.IsPlayingIn == "Starwick", "play");
            Travel(run, "GullQuay");
            Profile.Currency.AddCurrency("Spraycans", 6);
            // Stops at five of six, so that the last word can be left at its card.
            while (Activities.DebugCurrentActivity!.ProgressState is { CurrentValue: < 5 })
                Paint(run, Walls().First());
            Assert.True(Touch(Walls().First()));
            WordWallTests.Solve(run, GameRun.Game.WordActivityController.GetTodaysWords()[0].Word);
            run.Until(() => FindFirst<DefinitionCardView>() != null, "the card");
            // Noted while the card is open and before the mission's coins are paid.
            coins = Coins;
            if (loginEnds)
            {
                new StartNewSessionEvent(SessionActionType.AppStart, Profile.ProfileGuid).Raise();
                run.Frames(5);
                run.Until(() => GameRun.IsPlaying, "the next session");
            }
            run.Quit();
            Assert.DoesNotContain(run.Lines, line => line.Kind == LogKind.Exception);
        }
        using var later = new GameRun(_folder);
        later.Until(() => GameRun.IsPlayingIn == "Starwick", "the next start");
        // The reward must arrive exactly once. With 40 coins at the card, 55 are right, while 40
        // would mean it was lost and 70 that it was paid twice.
        Assert.Equal((6, 1, coins + 15), (Profile.CollectedStarCount, Profile.Area.GetAreaProgress(Content.Current.Get<AreaConfig>("GullQuay")), Coins));
    }

    /// <summary>A child can become somebody else in the middle of a mission.</summary>
    [Fact]
    public void AWallIsSignedByWhoPaintsIt()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "play");
        // The activity is set up before the journey starts it.
        var paints = (GraffitiGameActivity)Activities.FindActivityFor(ActivityType.DailyWords);
        (paints.DebugUseEnforcedPaddingWallsCounts, paints.DebugEnforcedAmountOfPaddingWalls) = (true, 2);
        Travel(run, "GullQuay");
        Profile.Currency.AddCurrency("Spraycans", 2);
        foreach (var name in (string[])["Leo", "Zoe"])
        {
            // Changed while the mission is running, so the sign can't be one chosen when the
            // mission began.
            Profile.Character.SelectCharacter(Content.Current.Get<CharacterConfig>(name));
            var wall = Walls().First();
            Assert.True(Touch(wall));
            // The wall carries a part named after the character, such as SignLeo for Leo.
            Assert.Contains(wall.GetAllInChildren<Transform>(), part => part.Name == "Sign" + name);
        }
    }

    /// <summary>Walls want a quiet moment.</summary>
    private static void RestWhileAGoonCharges(GameRun run)
    {
        NpcBehaviourRunner? goon = null;
        run.Until(() => (goon = FindFirst<NpcBehaviourRunner>()) != null, "a goon");
        var home = goon!.Transform.Position;
        // Brought within four units of the child. Its blackboard is needed next, so the wait goes
        // on until it has one and is no longer paused.
        goon.Transform.Position = GameRun.Game.Pawn.WorldPosition + new Vector3(4, 0, 0);
        run.Until(() => goon is { IsPaused: false, Blackboard: not null }, "a goon that looks up");
        goon.Blackboard!.CanInterruptWordGames = true;
        // Refused while a goon near the child may interrupt. The can isn't spent and is still
        // there for the wall that the caller paints next.
        Assert.False(Touch(Walls().Last()));
        goon.Blackboard.CanInterruptWordGames = false;
        // Sent back with its flag cleared, so that it doesn't disturb the painting that follows.
        goon.Transform.Position = home;
        run.Frames(30);
    }

    internal static void Travel(GameRun run, string area)
    {
        Activities.AutoStartNextActivity(Content.Current.Get<AreaConfig>(area), null, AreaEnteredAction.Door);
        // Gives the journey two frames to begin before the arrival is awaited.
        run.Frames(2);
        run.Until(() => GameRun.IsPlayingIn == area, area);
    }

    /// <summary>
    /// A fresh list of the walls that can be painted now. It doesn't follow later changes, so
    /// callers ask again after each wall.
    /// </summary>
    internal static List<GraffitiObject> Walls() => [.. GraffitiObject.AllObjects.Where(wall => wall.EnabledForTagging)];

    private static List<string> PaintedWords() => [.. FindAll<GraffitiView>().Select(view => view.SingleGraffitiPrimary.MainText.Text)];

    /// <summary>
    /// True when the marker accepts the touch. A wall without a marker makes the test fail here.
    /// </summary>
    private static bool Touch(GraffitiObject wall) => wall.GetInChildren<WorldArMarker>()!.Interact();

    internal static void Paint(GameRun run, GraffitiObject wall)
    {
        // The word is read before the wall is touched, while it is still the first of those to do.
        // The caller must have given the child a can.
        var word = GameRun.Game.WordActivityController.GetTodaysWords()[0].Word;
        Assert.True(Touch(wall));
        WordWallTests.Solve(run, word);
        run.Until(() => FindFirst<DefinitionCardView>() != null, "the card");
        // The card gets half a second before its button is pressed. Only after that does play go
        // on, and the last frames let the result settle for the caller's checks.
        run.Frames(30);
        FindFirst<DefinitionCardView>()!.ContinueButton.Press();
        run.Until(() => GameRun.IsPlaying, "play");
        run.Frames(5);
    }
}
