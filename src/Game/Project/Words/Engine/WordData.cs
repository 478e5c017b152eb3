/*
 * Describes a word with its definition, syllables, related words and sentences, and picks from
 * these what a game should use. The backend's JSON fills the fields; the computed properties are
 * marked JsonIgnore and work from the fields at each call, so they hold no state of their own.
 * Lists may be null, and the properties treat null like empty, except IsValid, which tests for
 * null alone. FromError builds a placeholder with one entry in each list of related words.
 */
using System.Text.Json.Serialization;

namespace Vorn.Project;

/// <summary>One word as the backend's word engine sends it. What a message leaves out stays null.</summary>
public struct WordData
{
    /// <summary>
    /// Lower case here; WordActivityController turns the profile's locale into upper case for its
    /// requests.
    /// </summary>
    public const string kLocale_uk = "uk";
    public const string kLocale_us = "us";
    public const string kDefaultLocale = kLocale_us;

    [JsonPropertyName("id")] public string Id;
    [JsonPropertyName("oldId")] public int? OldId;
    [JsonPropertyName("partOfSpeech")] public string PartOfSpeech;
    [JsonPropertyName("fullWord")] public WordFragment FullWord;
    [JsonPropertyName("lexileScore")] public int? LexileScore;
    /// <summary>
    /// Null and empty both mean that nothing was practised yet. A kind may occur more than once,
    /// which CompletedSentenceActivitesCount relies on.
    /// </summary>
    [JsonPropertyName("completedActivities")] public WordActivityType[]? CompletedActivities;
    /// <summary>What the word offers next, in the order in which it is to be practised.</summary>
    [JsonPropertyName("availableActivities")] public WordActivityType[]? AvailableActivities;
    /// <summary>
    /// WordData is a struct, but its copies share this list and the arrays: replace them, as the
    /// debug words do, rather than change them in place.
    /// </summary>
    [JsonPropertyName("syllables")] public List<WordFragment>? Syllables;
    [JsonPropertyName("definition")] public WordFragment Definition;
    [JsonPropertyName("synonyms")] public WordContent[]? Synonyms;
    [JsonPropertyName("antonyms")] public WordContent[]? Antonyms;
    /// <summary>Words that go with this one.</summary>
    [JsonPropertyName("collocations")] public WordContent[]? Collocations;
    [JsonPropertyName("unrelatedWords")] public WordContent[]? Unrelated;
    [JsonPropertyName("sentences")] public SentenceData[]? Sentences;

    /// <summary>The definition, or the synonyms where a word has none.</summary>
    [JsonIgnore]
    public readonly List<WordFragment> DefinitionWords =>
        !string.IsNullOrEmpty(Definition.Text) ? [Definition] : [.. (Synonyms ?? []).Select(synonym => synonym.FullWord)];

    /// <summary>
    /// Needs an id, one list of wrong options and one of related words. An empty list passes, so
    /// callers must still be ready for no options. A word from FromError fails by its empty id.
    /// </summary>
    [JsonIgnore]
    public readonly bool IsValid =>
        !string.IsNullOrEmpty(Id) && (Antonyms ?? Unrelated) != null && (Collocations ?? Synonyms) != null;

    /// <summary>
    /// The match is exact: "Verb" gives "verb", but "verb" or null gives "unknown".
    /// </summary>
    [JsonIgnore]
    public readonly string PartOfSpeechLongForm => PartOfSpeech is "Verb" or "Noun" or "Adjective" or "Adverb" ? PartOfSpeech.ToLowerInvariant() : "unknown";

    /// <summary>
    /// Makes the same test as PreferredRelated, so the kind named here fits the list given there;
    /// change both together.
    /// </summary>
    [JsonIgnore]
    public readonly WordPairType PreferredWordPairSource => Synonyms is { Length: > 0 } ? WordPairType.Synonyms : WordPairType.Collocations;

    [JsonIgnore]
    public readonly WordContent[]? PreferredRelated => Synonyms is { Length: > 0 } ? Synonyms : Collocations;

    /// <summary>
    /// Falls back to Unrelated when antonyms are null or empty; the result can still be null.
    /// </summary>
    [JsonIgnore]
    public readonly WordContent[]? PreferredUnrelated => Antonyms is { Length: > 0 } ? Antonyms : Unrelated;

    /// <summary>
    /// Counts repeats: one syllable practice and two sentence practices give 2.
    /// </summary>
    [JsonIgnore]
    public readonly int CompletedSentenceActivitesCount => (CompletedActivities ?? []).Count(activity => activity == WordActivityType.MatchSentenceBlank);

    /// <summary>
    /// Three synonyms read as "big, large or huge", two as "big or large". The message with the id
    /// appears only when there is neither a definition nor a synonym.
    /// </summary>
    public readonly string GetDefinitionText()
    {
        var words = DefinitionWords;
        return words.Count switch
        {
            0 => "MISSING DEFINITION FOR " + Id,
            1 => words[0].Text,
            _ => string.Join(", ", words.SkipLast(1).Select(word => word.Text)) + " or " + words[^1].Text,
        };
    }

    public static string? AudioFileNameFor(WordFragment fragment) => AudioFileNameForUri(fragment.Audio.AudioUri);

    /// <summary>The last part of the address, by which the recording is kept on this device.</summary>
    public static string? AudioFileNameForUri(string? uri)
    {
        if (string.IsNullOrEmpty(uri))
            return null;
        // The query goes first, as it may hold slashes itself: "audio/cat.ogg?v=a/b" becomes
        // "audio/cat.ogg", then "cat.ogg".
        var path = uri.Split('?', '#')[0];
        // Without a slash LastIndexOf gives -1, so the cut starts at 0 and keeps the whole path. A
        // path ending in a slash gives an empty name, not null.
        return path[(path.LastIndexOf('/') + 1)..];
    }

    /// <summary>Stands in for a word that could not be had.</summary>
    public static WordData FromError(string wordId) => new()
    {
        Id = "",
        PartOfSpeech = "Verb",
        FullWord = WordFragment.FromText(wordId),
        Definition = WordFragment.FromText("Missing Definition " + wordId),
        Syllables = [WordFragment.FromText("SYL"), WordFragment.FromText("LA"), WordFragment.FromText("BLE")],
        Synonyms = [WordContentFromError(wordId)],
        Antonyms = [WordContentFromError(wordId)],
        Collocations = [WordContentFromError(wordId)],
        Unrelated = [WordContentFromError(wordId)],
    };

    /// <summary>
    /// Shows the word's id as its text, since FromError has nothing else to show.
    /// </summary>
    public static WordContent WordContentFromError(string wordId) =>
        new() { OldId = 0, Id = "", FullWord = WordFragment.FromText(wordId), PartOfSpeech = "Verb", LexileScore = 999 };
}

/// <summary>A related word: an option of a game.</summary>
public struct WordContent
{
    [JsonPropertyName("oldId")] public int? OldId;
    [JsonPropertyName("id")] public string Id;
    [JsonPropertyName("fullWord")] public WordFragment FullWord;
    [JsonPropertyName("partOfSpeech")] public string PartOfSpeech;
    [JsonPropertyName("lexileScore")] public int? LexileScore;
    [JsonPropertyName("definition")] public WordFragmentWithNullableAudio? Definition;

    /// <summary>
    /// Unlike WordContentFromError it carries the id "invalid" and leaves the old id and the score
    /// null.
    /// </summary>
    public static WordContent FromError(string text) => new() { Id = "invalid", FullWord = WordFragment.FromText(text), PartOfSpeech = "n/a" };
}
