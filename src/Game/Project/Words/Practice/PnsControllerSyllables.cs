/*
 * Runs the game in which a word is built syllable by syllable. Begin hands the syllables to
 * ActivatePas, which makes a fresh model and sets up the view. Each tapped piece then reaches
 * CheckWin, which reports back to the controller, and the last right syllable ends the practice
 * through EndPoundAndSound.
 */
namespace Vorn.Project;

/// <summary>Puts a word together from its syllables, in the order in which they are spoken.</summary>
public sealed class PnsControllerSyllables : PnsControllerBase
{
    [Authored] private PnsViewSyllables _view = null!;

    private PnsModelSyllables _model = null!;

    public override PnsViewBase View => _view;
    public override PnsModelBase Model => _model;

    public override bool Plays(WordActivityType activity) => activity == WordActivityType.AssembleSyllables;

    /// <summary>
    /// A word without syllables is played as a single piece, its full text, so that the model has
    /// something to compare.
    /// </summary>
    public override void Begin(Sprite? background) =>
        ActivatePas(Word.FullWord, Word.Syllables is { Count: > 0 } syllables ? syllables : [Word.FullWord], background);

    public void ActivatePas(WordFragment fullWord, List<WordFragment> syllables, Sprite? background)
    {
        _model = new(this, [.. syllables.Select(static syllable => syllable.Text)]);
        _view.Setup(this, fullWord, syllables, background);
    }

    public override void EndPoundAndSound(string selected)
    {
        base.EndPoundAndSound(selected);
        _view.WordComplete = true;
    }
}

/// <summary>Two equal syllables may stand for each other.</summary>
public sealed class PnsModelSyllables(PnsControllerSyllables controller, IReadOnlyList<string> syllables) : PnsModelBase
{
    private int _numberSyllablesCorrect;

    public override void CheckWin(string text)
    {
        // The count of right answers is also the index of the next syllable: for ba, na, na it
        // goes 0, 1, 2, and either na fits at 1. After the last one EndPoundAndSound turns the
        // buttons off, since index 3 would lie past the end.
        if (text != syllables[_numberSyllablesCorrect])
        {
            Report(success: false);
            controller.Incorrect();
            return;
        }
        controller.Correct();
        if (++_numberSyllablesCorrect < syllables.Count)
            return;
        Report(success: true);
        controller.EndPoundAndSound("");
    }

    private static void Report(bool success) => new WordActivityInteractionEvent(null, null, success, null, WordActivityType.AssembleSyllables, null).Raise();
}
