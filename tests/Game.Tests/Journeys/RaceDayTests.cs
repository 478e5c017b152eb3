/*
 * Plays races through a running game and checks times, coins, saved results and what may interrupt
 * a lap. A test opens a GameRun on the temporary folder, waits for play, uses Travel to enter an
 * area with the race activity, then Race to pass the gates until the result overlay appears. Two
 * runs on the same folder, one after the other, show what outlives closing the game. Time is
 * counted in frames, 60 to the second, so waits and race times depend on how many frames a test
 * runs.
 */
namespace Vorn.Journeys;

/// <summary>A child that has done its words races in the real game.</summary>
public sealed class RaceDayTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("races-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void ABetterTimeWinsMoreAndOnceMoreIsAlwaysPossible()
    {
        // Disposed at the end of the test method, and so before Dispose deletes the folder the run
        // works in.
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        var (game, quay) = (GameRun.Game, Content.Current.Get<AreaConfig>("GullQuay"));
        Travel(run, quay);
        var coins = Coins();

        // A slow first run is the third best of all.
        Race(run, secondsBetweenGates: 10);
        // Five gaps of 10 seconds make 50, which pushes out the 55 that stands third before any
        // race is finished. The later run makes 5 × 5 = 25 and takes first place, so 50 drops out
        // again. Times are rounded because a few frames more or less don't matter here.
        Assert.Equal([28, 38, 50], game.Profile.Race.GetTopThreeRaceTimesInArea("GullQuay").Select(time => MathF.Round(time)));
        Assert.Equal(coins + 25, Coins());
        // What is pressed while running through the finish is no answer.
        run.Press(Key.Enter);
        // Two seconds later the result must still stand there. Only the Enter after this wait
        // counts as an answer and starts the next run.
        run.Frames(120);
        Assert.True(FindFirst<RaceCompletedOverlay>() != null && !GameRun.IsPlaying && NpcBehaviourBrain.Instance.IsPaused);
        run.Press(Key.Enter);
        run.Until(() => GameRun.IsPlayingIn == "GullQuay", "the next run");
        run.Frames(60);
        Assert.Empty(FindAll<AnnouncementHudTextDisplay>());
        Race(run, secondsBetweenGates: 5);
        Assert.Equal([25, 28, 38], game.Profile.Race.GetTopThreeRaceTimesInArea("GullQuay").Select(time => MathF.Round(time)));
        // The second reward comes on top of the first: 25 for the third place, then 60 for the
        // best time, 85 in all.
        Assert.Equal(coins + 25 + 60, Coins());
        run.Frames(120);
        run.Press(Key.Escape);
        run.Until(() => !game.ActivitySystem.IsAnyActivityActive, "the end of the race");
        run.Frames(30);
        Assert.True(GameRun.IsPlaying);

        // Reads the balance anew at each call, so it can be compared with the amount kept in the
        // variable before the first race.
        int Coins() => game.Profile.Currency.GetBalance("Coins").Amount;
    }

    [Fact]
    public void WhoLeavesARaceInItsMiddleLosesNothing()
    {
        var quay = "GullQuay";
        using (var run = new GameRun(_folder))
        {
            run.Until(() => GameRun.IsPlaying, "play");
            Travel(run, Content.Current.Get<AreaConfig>(quay));
            // Standing in the area is not yet a race: before the first gate is passed, quick
            // travel needs no question.
            Assert.False(GameRun.Game.ActivitySystem.RequiresCustomQuickTravelHandling);
            RunHalf(run);
            Leave("Keep racing");
            // Two gates were passed before the question, and the answer to go on must leave that
            // progress as it was.
            Assert.Equal(2, GameRun.Game.ActivitySystem.DebugCurrentActivity!.ProgressState.CurrentValue);
            Leave("Go home");
            run.Until(() => GameRun.IsPlayingIn == "Starwick", "home");
            Assert.False(GameRun.Game.ActivitySystem.IsAnyActivityActive);
            Travel(run, Content.Current.Get<AreaConfig>(quay));
            RunHalf(run);
            // Closes the game in the middle of a lap. The second run on this folder then has to
            // find the three times unchanged, with 55 still third.
            run.Quit();

            void Leave(string answer)
            {
                // Asks for the way home as quick travel does, with the prompt wanted, then presses
                // the button whose label is exactly the given answer. Both answers lead back to
                // play, so the caller has to check where the child is afterwards.
                new RequestGoToHubworldEvent(IgnorePromptIfActivityEnded: false, AreaEnteredAction.QuickTravel).Raise();
                run.Until(() => FindFirst<CustomAbortQueryView>() != null, "the question");
                run.Frames(40);
                FindFirst<CustomAbortQueryView>()!.GetAllInChildren<VornButton>().Find(button => button.GetAllInChildren<Label>().Exists(label => label.Text == answer))!.Press();
                run.Until(() => GameRun.IsPlaying, answer);
            }
        }
        using (var run = new GameRun(_folder))
        {
            run.Until(() => GameRun.IsPlaying, "play after closing the game");
            Assert.Equal([28, 38, 55], GameRun.Game.Profile.Race.GetTopThreeRaceTimesInArea(quay).Select(time => MathF.Round(time)));
            Travel(run, Content.Current.Get<AreaConfig>(quay));
            Race(run, secondsBetweenGates: 5);
            // Another device takes the child over while it reads its result.
            new StartNewSessionEvent(SessionActionType.SkipOnboarding, null).Raise();
            // Race has returned with the result overlay open, so the new session begins on top of
            // it. The overlay must be gone in town and nothing may have thrown on the way.
            run.Until(() => GameRun.IsPlayingIn == "Starwick", "the next session");
            Assert.Null(FindFirst<RaceCompletedOverlay>());
            Assert.DoesNotContain(run.Lines, line => line.Kind is LogKind.Exception);
        }

        static void RunHalf(GameRun run)
        {
            // Stops after two gates so that the race stays unfinished. The second of frames after
            // each gate gives the race time to count it and to lay the arrows to the next.
            foreach (var gate in FindFirst<RaceTrack>()!.CheckPoints.Take(2))
            {
                GameRun.Game.Pawn.Teleport(gate.Transform.Position + Vector3.UnitY * 0.2f, gate.Transform.Rotation);
                run.Frames(60);
            }
            // The way to the third one lies on the ground by now.
            var arrows = FindAll<SpriteRenderer>().Where(static sprite => sprite.Name == "Arrow").ToList();
            Assert.NotEmpty(arrows);
            Assert.All(arrows, static arrow => Assert.Equal(0.9f, arrow.Color.A, 0.01f));
        }
    }

    [Fact]
    public void WhatWasPlayedBeforeANightOverTheResultIsNotPlayedToday()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        Travel(run, Content.Current.Get<AreaConfig>("GullQuay"));
        for (var minute = 0; minute < 25; minute++)
        {
            // 25 steps of 58 seconds are 1450 seconds, a good 24 minutes of play. A key press
            // follows each step, so the child is never away for a whole minute.
            run.Clock.Now += TimeSpan.FromSeconds(58);
            run.Press(Key.W);
        }
        Race(run, secondsBetweenGates: 1);
        run.Frames(120);
        // The night passes while the result is still on the screen, so the change of day falls
        // between the finish and the next run.
        run.Clock.Now += TimeSpan.FromHours(17);
        run.Press(Key.Enter);
        run.Until(() => GameRun.IsPlaying, "the next run");
        new GoToHubworldEvent(AreaEnteredAction.ExitGate).Raise();
        run.Frames(2);
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "home");
        Assert.Equal(2, GameRun.Game.Profile.DaysPlayed);
        // Yesterday's 24 minutes would lie far outside this range. Only what was played since the
        // change of day may count.
        Assert.InRange(GameRun.Game.Profile.GetCurrentDayTimedPlayedInOtherSessions, 0, 2);
    }

    [Fact]
    public void NobodyOffersATripInTheMiddleOfALapRoundTheTown()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        GameRun.Game.Profile.Area.UnlockDoor("GullQuay");
        // Shortens the idle countdown to 2 seconds, so that the 360 frames below, 6 seconds, are
        // three times as long as it needs.
        Project.Tests.PawnStage.Set(FindFirst<HubworldIdleCountdown>()!, "_config", new HubworldIdleCountdownConfig { DurationInSeconds = 2 });
        Travel(run, GameRun.Game.GameConfig.StartingArea);
        // Standing in the first gate begins the lap. From here on the child does nothing, which
        // outside a race would bring the offer.
        GameRun.Game.Pawn.Teleport(FindFirst<RaceTrack>()!.CheckPoints[0].Transform.Position + Vector3.UnitY * 0.2f, Quaternion.Identity);
        run.Frames(360);
        Assert.True(GameRun.IsPlaying);
        Assert.Null(FindFirst<HubworldIdleCountdownPopupViewModule>());
        Race(run, secondsBetweenGates: 0.2f);
        Answer(run, "Once more!");
        run.Until(() => GameRun.IsPlaying, "the next lap");
        // The next lap begins near the first gate but at least 2 units from it, so the child has
        // to run into it.
        Assert.InRange(Vector3.Distance(GameRun.Game.Pawn.WorldPosition, FindFirst<RaceTrack>()!.CheckPoints[0].Transform.Position), 2, 8);
        Race(run, secondsBetweenGates: 0.2f);
        run.Frames(120);
        run.Press(Key.Escape);
        // Shows that the countdown does work once the race has ended. Without this, the missing
        // popup during the lap would prove nothing.
        run.Until(() => FindFirst<HubworldIdleCountdownPopupViewModule>() != null, "the offer of a trip after the race");
        Assert.DoesNotContain(run.Lines, line => line.Kind == LogKind.Exception);
    }

    internal static void Travel(GameRun run, AreaConfig area)
    {
        new LoadAreaWithActivityEvent { Area = area, ActivityOrNone = ActivityType.RaceActivity, AreaEnteredAction = AreaEnteredAction.Door }.Raise();
        // Lets the event take effect first. If the child is already in that area, the condition
        // below could hold before the journey has begun.
        run.Frames(2);
        run.Until(() => GameRun.IsPlayingIn == area.Id, area.Id);
    }

    /// <summary>Stands in one gate after the other.</summary>
    internal static void Race(GameRun run, float secondsBetweenGates)
    {
        var gates = FindFirst<RaceTrack>()!.CheckPoints;
        foreach (var gate in gates)
        {
            GameRun.Game.Pawn.Teleport(gate.Transform.Position + Vector3.UnitY * 0.2f, gate.Transform.Rotation);
            // No wait after the last gate, so a race takes one gap less than it has gates. The gap
            // is turned into whole frames: 0.2 seconds become 12.
            if (gate != gates[^1])
                run.Frames((int)(secondsBetweenGates * 60));
        }
        run.Until(() => FindFirst<RaceCompletedOverlay>() != null, "the result");
    }

    internal static void Answer(GameRun run, string text)
    {
        // Waits as long as the first test does before its answer, since a press right at the
        // finish is not taken.
        run.Frames(120);
        FindFirst<RaceCompletedOverlay>()!.GetAllInChildren<VornButton>().Find(button => button.GetAllInChildren<Label>().Exists(label => label.Text == text))!.Press();
    }
}
