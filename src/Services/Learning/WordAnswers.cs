/*
 * Holds the shapes in which words travel to the game, and the writer that fills them from a
 * lesson, the word bank and the voice archive. Write turns one lesson into one answer; every text
 * in it passes through Audio, which adds an address only where the archive has a recording. Most
 * lists are lazy, so the bank and the archive are still asked while the answer is being
 * serialised.
 */
using Vorn.Services.Words;

namespace Vorn.Services;

internal sealed record AudioAnswer(string Uri, DateTimeOffset? LastModified);

internal sealed record TextAnswer(string Text, AudioAnswer? Audio);

/// <summary>A word that is only offered as a choice.</summary>
internal sealed record ChoiceAnswer(string Id, TextAnswer FullWord, string PartOfSpeech, int? LexileScore, TextAnswer? Definition);

internal sealed record TopicAnswer(string Id, string Name);

internal sealed record SentenceAudioAnswer(string Uri, DateTimeOffset LastModified, WordTiming TargetWordTimestamp);

/// <summary>
/// Override is null when the blank takes the word itself. If the word is "run" and the sentence's
/// answer is "ran", it holds "ran" with its own recording.
/// </summary>
internal sealed record SentenceAnswer(
    string Id, TopicAnswer[] Categories, string Text, IEnumerable<ChoiceAnswer> WrongWords, TextAnswer? Override, SentenceAudioAnswer? Audio);

/// <summary>A word with everything that the word games show and say.</summary>
internal sealed record WordAnswer(
    string Id, string PartOfSpeech, TextAnswer FullWord, int LexileScore,
    IReadOnlyList<Practice> CompletedActivities, IReadOnlyList<Practice> AvailableActivities,
    IEnumerable<TextAnswer> Syllables, TextAnswer Definition, IEnumerable<ChoiceAnswer> Synonyms, IEnumerable<ChoiceAnswer> Antonyms,
    IEnumerable<ChoiceAnswer> Collocations, IEnumerable<ChoiceAnswer> UnrelatedWords, IEnumerable<SentenceAnswer> Sentences);

/// <summary>Writes words as the game reads them, with the addresses of their recordings.</summary>
internal sealed class WordWriter(WordBank bank, VoiceArchive voice, string address)
{
    /// <summary>
    /// The practices are passed on as the lesson has them; Offered may be empty, as for a known
    /// word that only fills up the day.
    /// </summary>
    public WordAnswer Write(Lesson lesson)
    {
        var word = lesson.Word;
        return new(
            word.Id, word.PartOfSpeech, Word(word.Id), word.LexileScore, lesson.Completed, lesson.Offered,
            word.Syllables.Select((syllable, i) => new TextAnswer(syllable, Audio(VoiceNames.Syllable(word, i)))),
            new(word.Definition, Audio(VoiceNames.Meaning(word.Id))),
            Choices(word, word.Synonyms), Choices(word, word.Antonyms), Choices(word, word.Collocations), Choices(word, word.Unrelated),
            word.Sentences.Select(sentence => Write(word, sentence)));
    }

    private SentenceAnswer Write(BankWord word, BankSentence sentence)
    {
        // One name serves both the look in the archive and the address, so the two can't drift
        // apart.
        var name = VoiceNames.Sentence(sentence);
        // A sentence has one topic, which gives both id and name: "Sport" becomes "sport" and
        // "Sport".
        return new(
            sentence.Id, [new(sentence.Topic.ToLowerInvariant(), sentence.Topic)], sentence.Text, Choices(word, sentence.WrongWords),
            sentence.Answer == word.Id ? null : Word(sentence.Answer),
            voice.LastModified(name) is { } date ? new(Address(name), date, voice.TimingOf(sentence)) : null);
    }

    /// <summary>
    /// A choice need not be in the bank. Then it borrows the part of speech of the word it is
    /// offered with and has no score. Its meaning may be kept under another word, so the recording
    /// is named after meaning.Word and not after the text.
    /// </summary>
    private IEnumerable<ChoiceAnswer> Choices(BankWord word, IEnumerable<string> texts) => texts.Select(text => new ChoiceAnswer(
        text, Word(text), bank.Find(text)?.PartOfSpeech ?? word.PartOfSpeech, bank.Find(text)?.LexileScore,
        bank.MeaningOf(text) is { } meaning ? new(meaning.Text, Audio(VoiceNames.Meaning(meaning.Word))) : null));

    private TextAnswer Word(string text) => new(text, Audio(VoiceNames.Word(text)));

    private AudioAnswer? Audio(string name) => voice.LastModified(name) is { } date ? new(Address(name), date) : null;

    /// <summary>
    /// Has to match the route that WordEndpoints maps to Voice, outside the versioned group.
    /// </summary>
    private string Address(string name) => $"{address}/voice/{name}";
}
