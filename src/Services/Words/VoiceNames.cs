namespace Vorn.Services.Words;

/// <summary>File names of the recordings. Each is unique over the whole bank, since the game keeps them in one folder.</summary>
public static class VoiceNames
{
    /// <summary>A word as it is offered or practiced, whatever its role.</summary>
    public static string Word(string text) => text.ToLowerInvariant().Replace(' ', '-') + ".ogg";

    public static string Syllable(BankWord word, int index) => $"{word.Id}.{index + 1}.ogg";

    public static string Meaning(string plainWord) => $"{plainWord}.means.ogg";

    public static string Sentence(BankSentence sentence) => $"{sentence.Id}.ogg";
}
