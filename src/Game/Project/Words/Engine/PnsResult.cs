namespace Vorn.Project;

/// <summary>How a word game ended.</summary>
public sealed class PnsResult
{
    /// <summary>The option with which it ended; empty where there are none.</summary>
    public string SelectedWordOption = "";
    public WordData Word;
    public WordActivityType Activity;
}
