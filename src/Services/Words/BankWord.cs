namespace Vorn.Services.Words;

/// <summary>One word of the bank. Its id is the written word in lower case; ids are the same in every locale.</summary>
public sealed record BankWord(
    string Id,
    int ReadingAge,
    int LexileScore,
    string PartOfSpeech,
    IReadOnlyList<string> Syllables,
    string Definition,
    IReadOnlyList<string> Synonyms,
    IReadOnlyList<string> Collocations,
    IReadOnlyList<string> Antonyms,
    IReadOnlyList<string> Unrelated,
    IReadOnlyList<BankSentence> Sentences)
{
    /// <summary>File and line, for whoever has to mend it.</summary>
    public string Place { get; init; } = "";
}

/// <summary>
/// An example sentence. <paramref name="Text"/> holds one "_" where <paramref name="Answer"/> goes, the form of
/// the word that fits there ("wandered" for "wander").
/// </summary>
public sealed record BankSentence(string Id, string Topic, string Text, string Answer, IReadOnlyList<string> WrongWords)
{
    /// <summary>File and line, for whoever has to mend it.</summary>
    public string Place { get; init; } = "";
}

/// <summary>The meaning of a choice, and the plain word under which it is written and recorded.</summary>
public sealed record Meaning(string Word, string Text);
