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
        var stars = profile.CollectedStarCount;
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
        }
        new StartPopQuizMiniGameEvent().Raise();
        Play(run, child);
        Assert.Equal(PopQuizState.CompletedForToday, words.PopQuizState);
        Assert.Equal(profile.CollectedStarCount - stars, run.Lines.Count(line => line.Message.StartsWith("Words: Added word exposure")));
        run.Quit();
        Assert.DoesNotContain(run.Lines, line => line.Kind == LogKind.Exception);
    }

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
