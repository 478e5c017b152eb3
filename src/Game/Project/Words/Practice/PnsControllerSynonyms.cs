/*
 * Runs the game in which a related word is picked from a few options, for synonyms and
 * collocations alike. Begin gathers the right option and at most two wrong ones, and Setup gives
 * them to a new model and to the view. A tap comes back to the model's CheckWin, which answers
 * through the controller and ends the practice at the first right choice.
 */
namespace Vorn.Project;

/// <summary>Picks the one of up to three words that means the same as the practised one, or goes with it.</summary>
public sealed class PnsControllerSynonyms : PnsControllerBase
{
    private const int MostWrongOptions = 2;

    [Authored] private PnsViewSynonyms _view = null!;

    private PnsModelPickTheRightOne _model = null!;

    public override PnsViewBase View => _view;
    public override PnsModelBase Model => _model;

    public override bool Plays(WordActivityType activity) => activity is WordActivityType.MatchSynonyms or WordActivityType.MatchCollocations;

    public override void Begin(Sprite? background)
    {
        var (word, isPair) = (Word, WordContext.Activity == WordActivityType.MatchCollocations);
        // A copy, since the shuffling and cutting below would otherwise change the word's own
        // list.
        List<WordContent> wrong = [.. word.PreferredUnrelated ?? []];
        if (wrong.Count == 0)
            Log.Error($"Word {word.FullWord.Text} has no unrelated words. WordId: {word.Id}");
        RandomUtilities.ShuffleInPlace(wrong);
        // Of five shuffled words RemoveRange(2, 3) leaves two; with one word it becomes
        // RemoveRange(1, 0) and removes nothing.
        wrong.RemoveRange(Math.Min(MostWrongOptions, wrong.Count), Math.Max(0, wrong.Count - MostWrongOptions));

        // Without a related word the game still starts, with an error text as the right option.
        if (word.NextOption(isPair ? word.Collocations : word.Synonyms, isPair ? WordPairType.Collocations : WordPairType.Synonyms) is not { } right)
        {
            Log.Error($"Missing related words for word '{word.FullWord.Text}' ({word.Id}) in mode {WordContext.Activity}");
            right = WordContent.FromError("MISSING RELATED");
        }
        Setup(right, wrong);
    }

    public void Setup(WordContent right, List<WordContent> wrong)
    {
        Log.Info($"Setup {WordContext.Activity} for targetword: {Word.FullWord.Text}, id: {Word.Id}.");
        _model = new(this, right, wrong);
        _view.Setup(this, right, wrong);
    }
}

/// <summary>Goes by the text of an option, so that a wrong one that reads like the right one is right.</summary>
public sealed class PnsModelPickTheRightOne(PnsControllerBase controller, WordContent right, IReadOnlyList<WordContent> wrong) : PnsModelBase
{
    public override void CheckWin(string text)
    {
        var isRight = text == right.FullWord.Text;
        // First throws for a text that is no option at all, so the view may offer only what Setup
        // was given.
        var selected = isRight ? right.Id : wrong.First(option => option.FullWord.Text == text).Id;
        if (isRight)
        {
            controller.Correct();
            controller.EndPoundAndSound(text);
        }
        else
            controller.Incorrect();
        new WordActivityInteractionEvent(right.Id, selected, isRight, [.. wrong.Select(static option => option.Id)], controller.WordContext.Activity, null).Raise();
    }
}
