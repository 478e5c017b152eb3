namespace Vorn.Core;

/// <summary>Effects on single letters of a text. Each takes the place of the one before.</summary>
public static class RichTextUtilities
{
    /// <param name="textOffset">Units by which every other letter goes up, and those between down.</param>
    public static void SetCharOffset(Label text, float textOffset)
    {
        if (textOffset != 0 && text.IsRunning)
            text.Play = new(Zigzag: textOffset);
    }

    /// <param name="currentCharacter">Counts spaces too.</param>
    public static void SetCharAlpha(Label text, int currentCharacter, byte alpha) =>
        text.Play = text.Laid.Letters[currentCharacter].IsVisible ? new(FadedLetter: currentCharacter, Alpha: alpha / 255f) : default;
}
