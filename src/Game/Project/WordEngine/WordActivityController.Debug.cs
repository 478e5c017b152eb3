/*
 * Builds a set of word activities from the authored debug list. FetchDebugWordsAsync draws up to
 * 25 random ids, asks the backend for their words and gives each third another kind of activity
 * through KindOf. The result then goes through the extraction of next activities, is shuffled and
 * gets its pop quiz.
 */
using System.Text.Json.Serialization;

namespace Vorn.Project;

/// <summary>Words of the developers' choice.</summary>
public sealed partial class WordActivityController
{
    private const int MostDebugWords = 25;

    private List<string> _debugWordGuids = [];

    /// <summary>Refreshes that would reuse the schedule take the debug word list instead.</summary>
    public bool ShouldUseDebugWords { get; set; }

    private sealed class DebugWord
    {
        [JsonPropertyName("id")] public string Id = "";
        [JsonPropertyName("word")] public string Word = "";
    }

    private async Task<WordActivities> FetchDebugWordsAsync(CancellationToken token)
    {
        Log.Info($"{kSystemPrefix} getting debug words!");
        await _wordEvents.WaitForPendingEventsAsync(token);
        var list = Json.Read<List<DebugWord>>(_debugWordList?.Text ?? "") ?? [];
        RandomUtilities.ShuffleInPlace(list);
        // Taken after the shuffle, so a list of more than 25 gives a different choice from one
        // call to the next.
        _debugWordGuids = [.. list.Take(MostDebugWords).Select(word => word.Id)];

        var answer = await _appBackend.GetWordsAsync<WordData>(Locale, _debugWordGuids, RetryOnBrokenAnswers, token);
        // Counts the words that came back, not those asked for. 25 words make thirds of 8: words 0
        // to 7, 8 to 15 and 16 to 23 get one kind each, and the last is dropped. With fewer than 3
        // nothing is taken, so the division by third never meets a 0.
        var third = answer.Data.Count / 3;
        var words = answer.Data.Values.Take(third * 3).Select((word, i) => word with
        {
            AvailableActivities = [KindOf(i / third, word)],
            CompletedActivities = [WordActivityType.MatchSentenceBlank],
        }).ToList();

        var activities = WordActivityProfileController.ExtractNextActivitiesFromWordEngineContent(_clock.NowUtc, 0, 0, 0, 16, 32, 4, words);
        RandomUtilities.ShuffleInPlace(activities.AllPendingWords);
        await AddPopQuiz(activities, token);
        return activities;
    }

    private static WordActivityType KindOf(int third, WordData word) => third switch
    {
        0 => WordActivityType.AssembleSyllables,
        1 => word.PreferredWordPairSource == WordPairType.Synonyms ? WordActivityType.MatchSynonyms : WordActivityType.MatchCollocations,
        _ => WordActivityType.MatchSentenceBlank,
    };
}
