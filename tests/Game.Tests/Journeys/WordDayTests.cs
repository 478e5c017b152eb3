using Vorn.Project.Tests;

namespace Vorn.Journeys;

/// <summary>A whole day of words, from the first wall to the quiz and good night.</summary>
public sealed class WordDayTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("words-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData(Hands.Mouse)]
    [InlineData(Hands.Keys)]
    [InlineData(Hands.Gamepad)]
    [InlineData(Hands.Touch)]
    public void AChildPlaysItWithOneDevice(Hands hands)
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "play");
        var (child, profile, words) = (new PlayingChild(run.Frames, hands), GameRun.Game.Profile, GameRun.Game.WordActivityController);
        var (stars, today, sun) = (profile.CollectedStarCount, Words(), Surroundings.Mood.SunDirection.Y);
        for (var mission = 0; words.PopQuizState != PopQuizState.Available; mission++)
        {
            Assert.True(mission < 6, "The day's words never end.");
            new LoadAreaWithActivityEvent { Area = GameRun.Game.GameConfig.GetAreaConfigOrNull("GullQuay")!, ActivityOrNone = ActivityType.DailyWords }.Raise();
            run.Until(() => !GameRun.IsPlaying, "the way");
            run.Until(() => GameRun.IsPlayingIn == "GullQuay", "Gull Quay");
            while (GameRun.Game.ActivitySystem.IsAnyActivityActive)
            {
                profile.Currency.AddCurrency("Spraycans", 1);
                run.Until(() => Wall(wall => wall.EnabledForTagging) != null, "a wall");
                Wall(wall => wall.EnabledForTagging)!.GetInChildren<WorldArMarker>(includeInactive: true)!.InteractHandler!();
                Play(run, child);
            }
            if (mission == 0)
                PlaySentences(run, child);
            new GoToHubworldEvent(AreaEnteredAction.Debug).Raise();
            run.Until(() => !GameRun.IsPlaying, "the way home");
            run.Until(() => GameRun.IsPlayingIn == "Starwick", "the hub");
            // The sun sinks with the day's words, until it is night.
            Assert.True(Surroundings.Mood.Night == 1 || Surroundings.Mood.SunDirection.Y < sun);
        }
        if (hands == Hands.Mouse)
            RaceTwice(run);
        new StartPopQuizMiniGameEvent().Raise();
        Play(run, child);
        Assert.Equal(PopQuizState.CompletedForToday, words.PopQuizState);
        Assert.Equal(profile.CollectedStarCount - stars, run.Lines.Count(line => line.Message.StartsWith("Words: Added word exposure")));
        if (hands == Hands.Mouse)
            SleepAndFindOtherWords(run, today);
        run.Quit();
        Assert.DoesNotContain(run.Lines, line => line.Kind == LogKind.Exception);
    }

    /// <summary>The words are done, so the same door leads to a race.</summary>
    private static void RaceTwice(GameRun run)
    {
        var quay = GameRun.Game.GameConfig.GetAreaConfigOrNull("GullQuay")!;
        GameRun.Game.ActivitySystem.AutoStartNextActivity(quay, null, AreaEnteredAction.Door);
        run.Until(() => GameRun.IsPlayingIn == quay.Id, "the race");
        RaceDayTests.Race(run, secondsBetweenGates: 10);
        var best = Best();
        RaceDayTests.Answer(run, "Once more!");
        run.Until(() => GameRun.IsPlayingIn == quay.Id, "the next run");
        RaceDayTests.Race(run, secondsBetweenGates: 5);
        Assert.True(Best() < best);
        RaceDayTests.Answer(run, "Stay here");
        run.Until(() => !GameRun.Game.ActivitySystem.IsAnyActivityActive, "the end of the race");
        run.Until(() => FindFirst<LevelProgressionWidget>()?.GetAllInChildren<Label>().Exists(label => label.Text == "Good night!") == true, "good night");
        new GoToHubworldEvent(AreaEnteredAction.Debug).Raise();
        run.Until(() => !GameRun.IsPlaying, "the way home");
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "the hub at night");

        float Best() => GameRun.Game.Profile.Race.GetTopThreeRaceTimesInArea(quay.Id).First();
    }

    private static void SleepAndFindOtherWords(GameRun run, List<string> before)
    {
        run.Clock.Now = new(2026, 1, 15, 7, 30, 0, TimeSpan.FromHours(1));
        run.Accept(GameRun.Game.GameConfig.DailyActivities.NewDayPopupMesssage);
        run.Until(() => !GameRun.IsPlaying, "the end of the day");
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "the next morning");
        Assert.NotEmpty(Words().Except(before));
    }

    private static List<string> Words() => [.. GameRun.Game.WordActivityController.GetTodaysWords().Select(context => context.Word.FullWord.Text)];

    /// <summary>They come when words are well known, which takes days.</summary>
    private static void PlaySentences(GameRun run, PlayingChild child)
    {
        var late = BankWords.All.Take(2).Select(word => new WordActivityContext(WordActivityType.MatchSentenceBlank, word));
        new StartLateRepsMiniGameState(new() { Target = Wall(_ => true)!, Source = PnsSource.FromUI("test", null) }, [.. late], null, null).Raise();
        Play(run, child);
    }

    private static GraffitiObject? Wall(Func<GraffitiObject, bool> fits) => FindAll<GraffitiObject>().FirstOrDefault(fits);

    /// <summary>One mistake, and then all is right.</summary>
    private static void Play(GameRun run, PlayingChild child)
    {
        child.Errs = true;
        run.Until(() =>
        {
            if (!GameRun.IsPlaying && !child.Answer())
                run.Frames(10);
            return GameRun.IsPlaying;
        }, "the end of the game");
        run.Frames(10);
    }
}
