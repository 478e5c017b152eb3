/*
 * Plays the quiz that closes the day and checks what it leaves behind: coins, the prize track, the
 * streak, its reminders and the days that testers skip. FinishWords has to come first, since the
 * host turns the child away while words are left. Talk then brings up the host, and PlayQuiz,
 * which calls Talk itself, goes from the first question to the end of the celebration. Tests that
 * span several days start a new GameRun on the same folder, so the saved state carries over.
 */
using Vorn.Project.Storage;

namespace Vorn.Journeys;

/// <summary>The day ends in the quiz tent.</summary>
public sealed class QuizTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("quiz-").FullName;

    /// <summary>
    /// Looked up afresh on each use, so it follows the current run when a test starts several in
    /// turn.
    /// </summary>
    private static ProfileController Profile => GameRun.Game.Profile;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void TheQuizWaitsForTheLastWordGivesOnePrizeAndEndsTheDay()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "play");
        // For the league.
        Profile.DebugAddDaysPlayed(1);
        // Before the host, as a child goes there.
        GameRun.Game.Pawn.Teleport(new(0, 0.1f, -17), Quaternion.Identity);
        run.Frames(60);
        run.Use();
        run.Until(() => FindFirst<PopQuizNPCView>() != null, "the quiz character");
        Assert.Contains("more Word Stars", FindFirst<PopQuizNPCView>()!.DescriptionText.Text);
        run.Press(Key.E);
        Assert.True(IsHeard("quiz_more_stars"));
        run.Frames(60);
        run.Press(Key.E);
        run.Until(() => GameRun.IsPlaying, "play after the key that began the talk");
        // Going back to play must also silence the host.
        Assert.False(IsHeard("quiz_more_stars"));

        var looks = new List<CameraFocusSequenceRunner.SequenceStep>();
        // The listener has to be in place before the words are finished, because the camera steps
        // are announced on the way and would be missed later.
        GameEventChannel<RegisterMultipleSimpleCameraSequenceSteps>.Instance.AddListener(told => looks.AddRange(told.Datas.Select(look => look.SequenceStep!)));
        FinishWords(run);
        Assert.Equal(["The tent is open. Come and win a prize!", "Look what you can win today!"], looks.Select(look => look.Message));
        Assert.All(looks, look => Assert.True(Alive(look.OverrideCamera)));
        Assert.Equal("Host", FindFirst<QuizMaster>()!.Name);
        // Whoever comes back later still sees that there is something to win.
        Talk(run).DeclineQuizButton.Press();
        run.Until(() => GameRun.IsPlaying, "play");
        Assert.True(PrizeShines());
        // Gives the league display something to show. The check below compares with the live
        // points and not with 77, as they may change during the quiz.
        Profile.LeagueModel.Debug_Set_LeaguePoints(77);
        // Taken before the quiz, so that the checks below measure only what changes from here on.
        var (coins, position) = (Profile.Currency.GetBalance("Coins").Amount, Profile.RewardTrack.CurrentDailyPrizeTrack!.PositionInTrack);
        var questions = PlayQuiz(run);
        run.Accept("No connection.");
        run.Until(() => GameRun.IsPlaying, "play");
        Assert.Equal((position + 1, 1), (Profile.RewardTrack.CurrentDailyPrizeTrack!.PositionInTrack, Profile.DayCyclesCompleted));
        // PlayQuiz gets the first question wrong and the others right, at 8 coins or more each:
        // five questions must bring at least 4 × 8 = 32. Other rewards may add to that, hence no
        // exact sum.
        Assert.True(Profile.Currency.GetBalance("Coins").Amount >= coins + (questions - 1) * 8);
        Assert.Contains(FindFirst<LeagueInWorldDisplay>()!.GetAllInChildren<Label>(), label => label.Text == $"{Profile.LeagueModel.CurrentLeagueOrNull!.LeaguePoints}");

        Assert.Equal("EveningHost", Assert.Single(FindAll<QuizMaster>()).Name);
        Assert.False(PrizeShines());
        Assert.Contains("tomorrow", Talk(run).DescriptionText.Text);
        Leave(run);
        run.Quit();
        Assert.DoesNotContain(run.Lines, line => line.Kind == LogKind.Exception);
    }

    /// <summary>The first answer earns them.</summary>
    [Fact]
    public void PrizeAndStreakStayWithWhoClosesTheGameInTheMiddle()
    {
        // The 15th is left out on purpose: the missed day puts the streak at risk on the 16th, and
        // the 17th shows what that day's single answer has saved.
        foreach (var day in (int[])[14, 16, 17])
        {
            using var run = new GameRun(_folder);
            // The clock is set before any frame is awaited, so that the game starts up on the
            // right day.
            run.Clock.Now = new(2026, 1, day, 15, 0, 0, TimeSpan.FromHours(1));
            if (day == 16)
            {
                run.Until(() => IsHeard("save_streak"), "what is asked of a child that can't read");
                run.Accept("streak");
            }
            run.Until(() => GameRun.IsPlayingIn == "Starwick", "play");
            if (day == 14)
            {
                // Reminders need both the account's setting and the permission. They are arranged
                // on the first day, so that one is pending on the 16th.
                var family = CloudDocumentDataManager.Instance!.AccountStorage;
                family.Account!.MobileNotificationRemindersForChildrenEnabled = true;
                family.Save();
                FindFirst<MobileNotificationBrain>()!.RequestPermission(static _ => { });
            }
            else if (day == 16)
            {
                Assert.Equal(DailyStreakState.AtRisk, Profile.DailyStreak.CurrentState);
                FinishWords(run);
                // A brother's streak saves nobody else's.
                new MobileNotificationEvent { Type = MobileNotificationEvent.EventTypes.DailystreakReachThreshold, DailystreakReachThreshold = 2 }.Raise();
                Assert.Contains(Notifications.Pending, AsksForStreak);
                Talk(run).StartQuizButton.Press();
                run.Until(() => FindFirst<PopQuizOption>() is { Button.IsInteractable: true }, "a question");
                // Takes whichever option comes first, right or wrong: having answered is what
                // counts. The run then quits with the quiz unfinished.
                FindFirst<PopQuizOption>()!.Button.Press();
                run.Frames(5);
                Assert.DoesNotContain(Notifications.Pending, AsksForStreak);
            }
            else
                Assert.Equal((DailyStreakState.OnStreak, 2, 1), (Profile.DailyStreak.CurrentState, Profile.DailyStreak.CurrentStreakCount, Profile.RewardTrack.CurrentDailyPrizeTrack!.PositionInTrack));
            run.Quit();
        }

        static bool AsksForStreak(Notification reminder) => reminder.Title.Contains("streak");
    }

    [Fact]
    public void TestersSeeThreeDaysGoByAfterTheFirstQuiz()
    {
        using var run = new GameRun(_folder, GameRun.WithSettings(_folder, "PlayTest", """
            type: PlayTestConfig
            Enabled: true
            SkipOnboarding: true
            SkipCharacterSelectionScreen: true
            SkipAllFtue: true
            PopQuizSkipDaysAheadEnabled: true
            PopQuizSkipAheadDaysList: [2]
            """));
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "play");
        FinishWords(run);
        PlayQuiz(run);
        // Read after the quiz but before the popup is accepted, since accepting it starts the
        // skipping.
        var (days, offset) = (Profile.DaysPlayed, WallClock.Instance.DebugOffset);
        var wanted = GamePlayTestController.DaysToFinish([2], 0, days);
        run.Accept(GameRun.Game.GameConfig.PopQuizConfig.DayEndedPopupConfig.Message);
        run.Until(() => run.Lines.Exists(line => line.Message.Contains($"Skipping {wanted} days")), "the days that go by");
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "the morning after");
        Assert.Equal(days + wanted, Profile.DaysPlayed);
        // The clock may move by less than full days, as it lands on a morning: for two days,
        // anything from 24 to 48 hours passes.
        Assert.InRange(WallClock.Instance.DebugOffset - offset, TimeSpan.FromDays(wanted - 1), TimeSpan.FromDays(wanted));
        run.Quit();
        Assert.DoesNotContain(run.Lines, line => line.Kind == LogKind.Exception);
    }

    /// <summary>
    /// The rows follow on from each other: 1 + 3 = 4 and 4 + 6 = 10 are the days played in the next
    /// row. Session 2 lies past the end of the two-entry list and skips a single day.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 3)]
    [InlineData(1, 4, 6)]
    [InlineData(2, 10, 1)]
    public void EachQuizOfAPlayTestSkipsItsOwnDays(int session, int daysPlayed, int days) => Assert.Equal(days, GamePlayTestController.DaysToFinish([3, 5], session, daysPlayed));

    /// <returns>How many questions it had.</returns>
    private static int PlayQuiz(GameRun run)
    {
        Talk(run).StartQuizButton.Press();
        run.Until(() => FindFirst<PopQuizView>() != null, "the quiz");
        // The number of progress displays stands for the number of questions, and callers work out
        // the expected coins from it.
        var questions = FindFirst<PopQuizView>()!.ProgressionDisplays.Count;
        for (var i = 0; i < questions; i++)
        {
            run.Until(() => FindFirst<PopQuizOption>() is { Button.IsInteractable: true }, "a question");
            // Only the first question (i = 0) is answered wrongly, so both outcomes are seen in
            // one quiz.
            FindAll<PopQuizOption>().First(option => option.IsCorrectOption == (i > 0)).Button.Press();
            run.Frames(20);
            // The question is not read on over the answer.
            Assert.True(i > 0 || !FindFirst<PopQuizView>()!.Get<AudioSource>()!.IsPlaying);
            // Nor is a right answer crossed out when its card leaves or the next one comes.
            for (var frame = 0; i > 0 && frame < 240 && FindFirst<PopQuizView>() is { } quiz; frame++)
            {
                // A sign scaled to almost nothing counts as hidden. The loop watches up to 240
                // frames and stops early once the quiz view is gone, as after the last question.
                Assert.DoesNotContain(quiz.GetAllInChildren<Sign>(), static sign => !sign.IsRight && sign.Transform.WorldScale.X > 0.001f);
                run.Frames(1);
            }
        }
        run.Until(() => FindFirst<PopQuizNPCView>() != null, "the prize");
        run.Frames(10);
        FindAll<VornButton>().First(button => button.Name == "Claim").Press();
        run.Until(() => FindFirst<ClaimedRewardView>() != null, "the celebration");
        // The message arrives in the middle of the celebration, which must still come to its end.
        GameRun.Tell("No connection.");
        run.Until(() => FindFirst<ClaimedRewardView>() == null, "its end");
        run.Accept("What a day!");
        return questions;
    }

    private static PopQuizNPCView Talk(GameRun run)
    {
        // The event opens the talk from anywhere, so the pawn needn't stand before the host.
        new StartPopQuizMiniGameEvent().Raise();
        run.Until(() => FindFirst<PopQuizNPCView>() != null, "the quiz character");
        run.Frames(10);
        return FindFirst<PopQuizNPCView>()!;
    }

    private static bool PrizeShines() => FindFirst<DayCycleRewardDisplay>()!.Transform.Find("Rays")!.Entity.Active;

    /// <summary>
    /// A source without a clip matches nothing, and one that has stopped doesn't count even if it
    /// still holds the clip.
    /// </summary>
    private static bool IsHeard(string clip) => FindAll<AudioSource>().Any(source => source.IsPlaying && source.Clip?.Name == clip);

    private static void Leave(GameRun run)
    {
        // Needs an open talk in which the quiz is unavailable, as before the words are done or
        // after the prize.
        FindFirst<PopQuizNPCView>()!.PopQuizUnavailableButton.Press();
        run.Until(() => GameRun.IsPlaying, "play");
    }

    internal static void FinishWords(GameRun run)
    {
        // Does nothing if the words are done already. Otherwise each round adds today's words and
        // goes home, until the controller has none left.
        var words = GameRun.Game.WordActivityController;
        for (var round = 0; !words.HasCompletedAvailableWordActivities; round++)
        {
            Assert.True(round < 20, "The day's words never end.");
            Profile.DebugAddWordsToCollection(words.GetTodaysWords());
            new GoToHubworldEvent(AreaEnteredAction.Debug).Raise();
            // The hub may be left for the hub itself, so play has to stop first; otherwise the
            // next wait would be met by the old one.
            run.Until(() => !GameRun.IsPlaying, "the way home");
            run.Until(() => GameRun.IsPlayingIn == "Starwick", "the hub");
        }
    }
}
