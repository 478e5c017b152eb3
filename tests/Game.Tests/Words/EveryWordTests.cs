/*
 * Plays the whole word bank through the syllable, matching, sentence and quiz games and gathers
 * what goes wrong, so that one run can name many broken words. A test sets _word before a round,
 * because Look, Separate and Expect put it before what they add to _problems, and ends with
 * Report, which turns the list into a single assertion. A practice or sentence is closed and given
 * a frame before the next begins. A missing tile still throws out of First at once, and then the
 * gathered list isn't reported.
 */
namespace Vorn.Project.Tests;

/// <summary>Plays all words of the bank through every game that can ask them.</summary>
public sealed class EveryWordTests : WordGameTest
{
    private readonly List<string> _problems = [];
    private string _word = "";

    [Fact]
    public void EveryWordIsPutTogether()
    {
        foreach (var word in BankWords.All)
        {
            _word = word.Id;
            Begin(word, WordActivityType.AssembleSyllables);
            var game = (PnsViewSyllables)Layer.View!;
            Loop.Frame(0.02f);
            Look(Layer);
            game.TargetWord.PasColliderButton.Press();
            Seconds(2.2f);
            Look(Layer);
            Separate(game);
            // Pressed in the order of the word. Where a syllable occurs twice, its text alone
            // would find the same tile again, so a tile that can't be pressed any more is passed
            // over.
            foreach (var syllable in word.Syllables!)
                game.Words.First(tile => tile.Text == syllable.Text && tile.PasColliderButton.IsInteractable).PasColliderButton.Press();
            Expect(Practice.ResultOrNull != null, "never ends");
            Seconds(0.7f);
            Look(Layer);
            Practice.Cleanup();
            Loop.Frame(0.02f);
        }
        Report();
    }

    [Fact]
    public void EveryRelativeIsFoundAmongTwoOthers()
    {
        foreach (var word in BankWords.All)
        {
            var isPair = word.PreferredWordPairSource == WordPairType.Collocations;
            var activity = isPair ? WordActivityType.MatchCollocations : WordActivityType.MatchSynonyms;
            // Past plays choose what is asked: with played at 2 the activity stands twice in
            // CompletedActivities, and PreferredRelated[2] has to be the answer. The bank's own
            // word stays as it is, since "with" makes a copy.
            for (var played = 0; played < word.PreferredRelated!.Length; played++)
            {
                _word = $"{word.Id} {played}";
                Begin(word with { CompletedActivities = [.. Enumerable.Repeat(activity, played)] }, activity);
                Seconds(1.7f);
                Look(Layer);
                Separate(Layer.View!);
                var tiles = Layer.View!.Words;
                Expect(tiles.Select(tile => tile.Text).Distinct().Count() == 3, "does not offer three words");
                // Compared with all related words, not just the one asked for, since another of
                // them would be right as well. None at all is reported here too, before First
                // throws below.
                Expect(tiles.Count(tile => word.PreferredRelated.Any(related => related.FullWord.Text == tile.Text)) == 1, "has more than one right answer");
                tiles.First(tile => tile.Text == word.PreferredRelated[played].FullWord.Text).PasColliderButton.Press();
                Expect(Practice.ResultOrNull?.SelectedWordOption == word.PreferredRelated[played].FullWord.Text, "never ends");
                Practice.Cleanup();
                Loop.Frame(0.02f);
            }
        }
        Report();
    }

    [Fact]
    public void EverySentenceIsFilled()
    {
        foreach (var word in BankWords.All)
            foreach (var sentence in word.Sentences!)
            {
                _word = sentence.Id;
                var isFinished = false;
                Begin(word, sentence, results => isFinished = results.Count == 1);
                Seconds(0.5f);
                var view = Sentences.View!;
                Look(view);
                var answers = view.AnswerWidgets;
                Expect(answers.Select(answer => answer.AnswerText).Distinct().Count() == 3, "does not offer three words");
                var right = new SentenceGameContext(word, sentence).CorrectAnswerText;
                answers.First(answer => answer.AnswerText == right).Button.Press();
                Seconds(3.1f);
                Look(view);
                // Asked before the game is closed, so that closing can't be what finishes it.
                Expect(isFinished, "never ends");
                Sentences.CloseSentenceGame();
                Loop.Frame(0.02f);
            }
        Report();
    }

    [Fact]
    public void EveryWordIsAskedOnTheQuizStage()
    {
        PopQuizView view = null!;
        ScreenViewController.Instance.PopupTemplate(Content.Current.Get<PopQuizConfig>("QuizDay").PopQuizView, shown => view = shown);
        foreach (var word in BankWords.All)
        {
            var (rights, wrongs) = (word.PreferredRelated!, word.PreferredUnrelated!);
            // The longer list sets the number of rounds and the shorter starts over: 3 right and 2
            // wrong words give the pairs 0-0, 1-1 and 2-0. Each word gets its turn, but not each
            // pair. An empty list beside a filled one would divide by zero.
            for (var asked = 0; asked < Math.Max(rights.Length, wrongs.Length); asked++)
            {
                _word = $"{word.Id} {asked}";
                var (right, wrong) = (rights[asked % rights.Length], wrongs[asked % wrongs.Length]);
                view.Populate(word, right, wrong, 1, 1, null, Streak);
                Loop.Frame(0.02f);
                Look(view);
                Expect(!rights.Any(related => related.FullWord.Text == wrong.FullWord.Text), "has more than one right answer");
                Expect(wrong.FullWord.Text != word.FullWord.Text && right.FullWord.Text != word.FullWord.Text, "answers itself");
            }
        }
        Report();
    }

    /// <summary>Everything that is shown stands inside the screen, and every text inside its place.</summary>
    private void Look(Component screen)
    {
        foreach (var part in screen.GetAllInChildren<Graphic>())
        {
            var (low, high) = Corners(part.Rect);
            // What has slid away is nobody's to press.
            var isSeen = high.X > 0 && high.Y > 0 && low.X < Screen.Width && low.Y < Screen.Height;
            if (part is Button && isSeen && (low.X < -1 || low.Y < -1 || high.X > Screen.Width + 1 || high.Y > Screen.Height + 1))
                _problems.Add($"{_word}: {part.Name} reaches {low:0} to {high:0}");
            if (part is Label label && label.Text.Length > 0 && label.Color.A > 0 && label.TextSize.X > label.Rect.Width + 1)
                _problems.Add($"{_word}: \"{label.Text}\" is {label.TextSize.X:0} wide, its place {label.Rect.Width:0}");
        }
    }

    /// <summary>
    /// Takes each pair of active tiles once. Two are apart if one ends before or just where the
    /// other begins, along either axis: 0 to 100 and 100 to 200 may touch, while 0 to 100 and 90 to
    /// 200 must differ in height.
    /// </summary>
    private void Separate(PnsViewBase game)
    {
        var places = game.Words.Where(tile => tile.Entity.ActiveInScene).Select(tile => (tile.Text, Place: Corners(tile.PasColliderButton.Rect))).ToList();
        for (var i = 0; i < places.Count; i++)
            for (var j = 0; j < i; j++)
                Expect(places[i].Place.High.X <= places[j].Place.Low.X || places[j].Place.High.X <= places[i].Place.Low.X
                    || places[i].Place.High.Y <= places[j].Place.Low.Y || places[j].Place.High.Y <= places[i].Place.Low.Y, $"{places[i].Text} lies on {places[j].Text}");
    }

    /// <summary>
    /// Two opposite corners do for a place that isn't turned askew. Smaller and larger values are
    /// sorted out because a mirrored transform swaps them.
    /// </summary>
    private static (Vector2 Low, Vector2 High) Corners(UiRect rect)
    {
        var (area, to) = (rect.Area, rect.Transform);
        Vector3 a = to.PointToWorld(new(area.X, area.Y, 0)), b = to.PointToWorld(new(area.Right, area.Top, 0));
        return (new(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y)), new(MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y)));
    }

    private void Expect(bool isSo, string problem)
    {
        if (!isSo)
            _problems.Add($"{_word}: {problem}");
    }

    /// <summary>
    /// The number counts repeats; the list leaves them out and ends after 60 lines.
    /// </summary>
    private void Report() => Assert.True(_problems.Count == 0, $"{_problems.Count} problems\n" + string.Join("\n", _problems.Distinct().Take(60)));
}
