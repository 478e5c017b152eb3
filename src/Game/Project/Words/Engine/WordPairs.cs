namespace Vorn.Project;

/// <summary>Which of a word's relatives is asked for: every solved game of their kind moves on to the next one.</summary>
internal static class WordPairs
{
    /// <summary>None when there are no options.</summary>
    public static WordContent? NextOption(this in WordData word, WordContent[]? options, WordPairType pairs) =>
        options is { Length: > 0 } ? options[word.CountPairGames(pairs) % options.Length] : null;

    private static int CountPairGames(this in WordData word, WordPairType pairs) => (word.CompletedActivities ?? []).Count(activity => pairs == WordPairType.Synonyms
        ? activity is WordActivityType.PopQuizSynonym or WordActivityType.MatchSynonyms
        : activity is WordActivityType.PopQuizCollocation or WordActivityType.MatchCollocations);
}
