/*
 * Turns the word bank of the services into the WordData that the game works with, so tests can go
 * through the real content without a backend. The bank is read once, on first use, and the
 * converted list is shared, so tests should not change its words.
 */
using Vorn.Services;
using Vorn.Services.Words;

namespace Vorn.Project.Tests;

/// <summary>All words that the game teaches, without their voices.</summary>
internal static class BankWords
{
    /// <summary>
    /// Must stay above All: static initialisers run in the order of the text, and Read needs the
    /// bank.
    /// </summary>
    private static readonly WordBank Bank = WordBank.Load(Path.Combine(new ServiceOptions().ContentFolder, "words"));

    public static IReadOnlyList<WordData> All { get; } = [.. Bank.Words.Select(Read)];

    /// <summary>
    /// Respects case and throws if the word is not in the bank.
    /// </summary>
    public static WordData Find(string id) => All.First(word => word.Id == id);

    /// <summary>
    /// A sentence gets a WordOverride only if its answer differs from the word's id; otherwise it
    /// stays default.
    /// </summary>
    private static WordData Read(BankWord word) => new()
    {
        Id = word.Id,
        PartOfSpeech = word.PartOfSpeech,
        FullWord = WordFragment.FromText(word.Id),
        Syllables = [.. word.Syllables.Select(WordFragment.FromText)],
        Definition = WordFragment.FromText(word.Definition),
        Synonyms = Choices(word.Synonyms),
        Antonyms = Choices(word.Antonyms),
        Collocations = Choices(word.Collocations),
        Unrelated = Choices(word.Unrelated),
        CompletedActivities = [],
        Sentences = [.. word.Sentences.Select(sentence => new SentenceData
        {
            Id = sentence.Id,
            Sentence = sentence.Text,
            Categories = [new() { CategoryName = sentence.Topic }],
            WrongWords = Choices(sentence.WrongWords),
            WordOverride = sentence.Answer == word.Id ? default : WordFragment.FromText(sentence.Answer),
        })],
    };

    /// <summary>
    /// The text serves as id too. A choice that the bank has no meaning for gets a null definition.
    /// </summary>
    private static WordContent[] Choices(IReadOnlyList<string> words) => [.. words.Select(static word => new WordContent
    {
        Id = word,
        FullWord = WordFragment.FromText(word),
        Definition = Bank.MeaningOf(word) is { } meaning ? WordFragmentWithNullableAudio.FromText(meaning.Text) : null,
    })];
}
