using Vorn.Project.Tests;

namespace Vorn.Journeys;

/// <summary>A child touches walls in the real game.</summary>
public sealed class WordWallTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("walls-").FullName;
    private readonly WordData _word = BankWords.Find("butterfly");

    private static int Stars => GameRun.Game.Profile.CollectedStarCount;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void EveryWallIsPaintedOnceAndPlayGoesOnWhateverItAsks()
    {
        using var run = Start();
        (WordActivityType Activity, WordData Word, int Stars)[] walls =
        [
            (WordActivityType.AssembleSyllables, _word, 1),
            (WordActivityType.MatchCollocations, _word, 2),
            (WordActivityType.MatchSynonyms, BankWords.Find("enormous"), 3),
            (WordActivityType.MatchSentenceBlank, _word, 4),
            // Nothing that can be played.
            (WordActivityType.MatchSentenceBlank, _word with { Sentences = [] }, 4),
            (WordActivityType.MatchSentenceBlank, _word with { Sentences = [new() { Sentence = "A _ and a _." }] }, 4),
            (WordActivityType.PopQuizSynonym, _word, 4),
        ];
        foreach (var (activity, word, stars) in walls)
        {
            var (before, isComplete) = (Stars, false);
            // Whoever still speaks of something else makes way for the task.
            FtueSystem.Instance.ShowHudMessage(new() { Message = "Grey posters!", VoiceAudioEvent = Content.Current.Get<AudioEvent>("TellGreyPosters") });
            run.Frames(5);
            Touch(activity, word, () => isComplete = true);
            run.Frames(5);
            Assert.True(GameRun.IsPlaying || !FindAll<AudioSource>().Any(static source => source.IsPlaying && source.Clip?.Name == "grey_posters"));
            if (stars > before)
            {
                Solve(run, word);
                run.Until(() => FindFirst<DefinitionCardView>() != null, "the card");
                run.Frames(30);
                run.Press(Key.Enter);
            }
            run.Until(() => GameRun.IsPlaying, "play");
            Assert.Equal((stars, true, true), (Stars, isComplete, GameRun.Game.Pawn.Enabled));
        }
        run.Quit();
        Assert.DoesNotContain(run.Lines, line => line.Kind == LogKind.Exception);
    }

    [Fact]
    public void LateWordsFollowEachOtherOnOneWallAlsoWhenTheServicesAreGone()
    {
        using var run = Start();
        run.StopServices();
        var unheard = _word with { FullWord = new() { Text = _word.Id, Audio = new() { AudioUri = "http://127.0.0.1:9/voice/butterfly.ogg" } } };
        var done = new List<string>();
        WordActivityType[] kinds = [WordActivityType.AssembleSyllables, WordActivityType.PopQuizSynonym, WordActivityType.MatchSentenceBlank, WordActivityType.MatchCollocations];
        new StartLateRepsMiniGameState(Wall(), [.. kinds.Select(kind => new WordActivityContext(kind, unheard))], () => done.Add("all"), () => done.Add("one")).Raise();
        // Nobody waits for a voice.
        run.Frames((int)(0.3f * 60));
        Assert.NotEmpty(Tiles());
        for (var i = 1; i <= 3; i++)
        {
            Solve(run, _word);
            run.Until(() => done.Count >= i, "the next word");
            // Until its star has landed.
            run.Frames(200);
        }
        run.Until(() => GameRun.IsPlaying, "play");
        Assert.Equal((3, "one one one all"), (Stars, string.Join(' ', done)));
    }

    [Fact]
    public void WhoeverClosesTheGameAfterTheLastAnswerKeepsItsStar()
    {
        foreach (var (activity, stars) in new[] { (WordActivityType.AssembleSyllables, 1), (WordActivityType.MatchSentenceBlank, 2) })
            using (var run = Start())
            {
                Touch(activity, _word, null);
                Solve(run, _word);
                run.Quit();
                Assert.Equal(stars, Stars);
            }
        using var later = Start();
        Assert.Equal(2, Stars);
    }

    /// <summary>Otherwise no mission would count: its words are done and don't come back.</summary>
    [Theory]
    [InlineData(WordActivityType.AssembleSyllables, WordActivityType.MatchSentenceBlank)]
    [InlineData(WordActivityType.MatchSentenceBlank, WordActivityType.AssembleSyllables)]
    public void WhoeverClosesTheGameOverTheLastStarOfALateWallHasDoneItAll(WordActivityType first, WordActivityType last)
    {
        foreach (var solved in new[] { 1, 2 })
            using (var run = Start())
            {
                var (done, isComplete) = (0, false);
                new StartLateRepsMiniGameState(Wall(), [new(first, _word), new(last, _word)], () => isComplete = true, () => done++).Raise();
                Solve(run, _word);
                if (solved == 2)
                {
                    run.Until(() => done == 1, "the next word");
                    run.Frames(200);
                    Solve(run, _word);
                }
                run.Quit();
                Assert.Equal(solved == 2, isComplete);
            }
    }

    [Fact]
    public void ASessionThatBeginsAnewInTheMiddleOfAGameLeavesNothingBehind()
    {
        using var run = Start();
        Touch(WordActivityType.AssembleSyllables, _word, null);
        Solve(run, _word);
        new StartNewSessionEvent(SessionActionType.SkipOnboarding, null).Raise();
        run.Until(() => GameRun.IsPlaying, "the next session");
        Assert.Equal((1, 1), (Stars, GameRun.Game.WordStreakController.CurrentStreak));

        Touch(WordActivityType.AssembleSyllables, _word, null);
        Solve(run, _word);
        Assert.Equal(2, GameRun.Game.WordStreakController.CurrentStreak);

        // Nor do the speakers over the words of a game stay in the street.
        foreach (var activity in (WordActivityType[])[WordActivityType.MatchCollocations, WordActivityType.MatchSentenceBlank])
        {
            run.Until(() => GameRun.IsPlaying || FindFirst<DefinitionCardView>() != null, "the card");
            FindFirst<DefinitionCardView>()?.ContinueButton.Press();
            run.Until(() => GameRun.IsPlaying, "play");
            Touch(activity, _word, null);
            run.Until(() => FindAll<VornButton>().Any(static button => button.Name == "HearAll"), "the help");
            FindAll<VornButton>().First(static button => button.Name == "HearAll").Press();
            Assert.NotNull(FindFirst<VoiceOverOverlay>());
            new StartNewSessionEvent(SessionActionType.SkipOnboarding, null).Raise();
            run.Until(() => GameRun.IsPlaying, "the next session");
            Assert.Null(FindFirst<VoiceOverOverlay>());
        }
    }

    /// <summary>It comes while a star still flies, and the next sentence opens above it.</summary>
    [Fact]
    public void AMessageBelowASentenceWaitsForItsEnd()
    {
        using var run = Start();
        new StartLateRepsMiniGameState(Wall(), [new(WordActivityType.AssembleSyllables, _word), new(WordActivityType.MatchSentenceBlank, _word)], null, null).Raise();
        Solve(run, _word);
        run.Frames(100);
        GameRun.Game.Hud.OpenAcceptPopup(null, "The disk is full.", null);
        run.Until(() => FindFirst<SentenceGameView>() != null, "the sentence");
        run.Frames(60);
        new PlayingChild(run.Frames, Hands.Mouse).Press(FindFirst<PopupView>()!.AcceptButton!);
        run.Frames(30);
        Assert.NotNull(FindFirst<SentenceGameView>());
    }

    /// <summary>It comes when the answer is stored, and the next word is there before it is read.</summary>
    [Fact]
    public void AMessageAboveASolvedSentenceDoesNotKeepItOverTheNextWord()
    {
        using var run = Start();
        new StartLateRepsMiniGameState(Wall(), [new(WordActivityType.MatchSentenceBlank, _word), new(WordActivityType.AssembleSyllables, _word)], null, null).Raise();
        Solve(run, _word);
        run.Frames(100);
        GameRun.Game.Hud.OpenAcceptPopup(null, "The disk is full.", null);
        run.Until(() => Tiles().Any(), "the next word");
        run.Frames(60);
        var child = new PlayingChild(run.Frames, Hands.Mouse);
        child.Press(FindFirst<PopupView>()!.AcceptButton!);
        run.Until(() => !child.Answer() && GameRun.IsPlaying, "play");
        Assert.Equal(2, Stars);
    }

    private GameRun Start()
    {
        var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "play");
        return run;
    }

    private static void Touch(WordActivityType activity, WordData word, Action? onComplete) =>
        new StartGraffitiWallMiniGameEvent(new(activity, word), Wall(), onComplete).Raise();

    private static WallInteractionData Wall()
    {
        var wall = Instantiate(Content.Current.Template("walls/Wall")).Get<GraffitiObject>()!;
        wall.SetUp(new() { Name = "Test" });
        wall.Entity.SetActive(true);
        return new() { Target = wall, Source = PnsSource.FromUI("test", null) };
    }

    /// <summary>Up to the last right answer.</summary>
    internal static void Solve(GameRun run, WordData word)
    {
        run.Until(() => Tiles().Any() || FindFirst<SentenceGameView>() != null, "the game");
        if (FindFirst<SentenceGameView>() is { } sentence)
        {
            run.Frames(60);
            sentence.AnswerWidgets.First(answer => answer.AnswerText == new SentenceGameContext(word, word.Sentences![0]).CorrectAnswerText).Button.Press();
            return;
        }
        if (Tiles().FirstOrDefault(tile => tile.Text == word.Id) is { index: -1 } whole)
            whole.PasColliderButton.Press();
        run.Frames(150);
        var right = word.Syllables!.Concat(word.PreferredRelated!.Select(related => related.FullWord)).Select(fragment => fragment.Text);
        foreach (var text in right)
        {
            Tiles().FirstOrDefault(tile => tile.Text == text)?.PasColliderButton.Press();
            run.Frames(2);
        }
    }

    private static IEnumerable<PnsWordView> Tiles() => FindAll<PnsWordView>();
}
