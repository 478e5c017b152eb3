namespace Vorn.Project;

/// <summary>One game of the practice layer: joins its view, its judge and the layer.</summary>
public abstract class PnsControllerBase : Component
{
    public abstract PnsViewBase View { get; }
    public abstract PnsModelBase Model { get; }
    public PnsManager Mngr { get; set; } = null!;
    public WordActivityContext WordContext { get; set; }
    public WordData Word => WordContext.Word;

    public abstract bool Plays(WordActivityType activity);

    /// <summary>With the word of the context.</summary>
    public abstract void Begin(Sprite? background);

    public void ClickWord(PnsWordView word) => Model.CheckWin(word.Text);

    public void Correct()
    {
        View.Correct();
        Mngr.OnCorrectWord();
    }

    public void Incorrect()
    {
        View.Incorrect();
        Mngr.OnIncorrectWord();
    }

    /// <param name="selected">The option with which the game ended; empty where there are none.</param>
    public virtual void EndPoundAndSound(string selected)
    {
        View.SetButtonsInteractable(false);
        Mngr.Complete(new() { Word = Word, SelectedWordOption = selected, Activity = WordContext.Activity });
    }

    public void CleanupView() => View.Cleanup();

    protected override void OnCreated() => View.DisableGraphics();
}

/// <summary>Judges the answers of one practice.</summary>
public abstract class PnsModelBase
{
    public abstract void CheckWin(string text);
}
