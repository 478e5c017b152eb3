/*
 * Lets developers play through the day, add new words, or practise a fixed word list in place of
 * the engine's schedule. DebugCompleteTodaysWordsAsync fetches, records and fetches again until no
 * practice is left, then stores the last schedule. FetchDebugWordsAsync is called by
 * RefreshAvailableWordActivitiesAsync and builds a schedule of the same type, which then takes the
 * normal way through Store. The methods share the backend, the event queue and the cached state
 * with the rest of the class.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>Words of the developers' choice.</summary>
public sealed partial class WordActivityController
{
    /// <summary>
    /// An upper limit only: 25 words make thirds of 8, so 24 are scheduled and one is dropped.
    /// </summary>
    private const int MostDebugWords = 25;

    private List<string> _debugWordGuids = [];

    /// <summary>Refreshes that would reuse the schedule take the debug word list instead.</summary>
    public bool ShouldUseDebugWords { get; set; }

    /// <summary>Plays all that is left of the day, as the child would.</summary>
    /// <param name="writeLogFile">Adds a line for each round to a table in the data folder.</param>
    public async Task DebugCompleteTodaysWordsAsync(ThinkingOverlayController busyOverlay, bool writeLogFile, CancellationToken token)
    {
        Log.Info($"{kSystemPrefix} - Debug: Starting completing all word activities");
        WordActivities activities;
        // Ends only when a fetch brings an empty schedule, so each round must record its practices
        // before the next fetch.
        while ((activities = await FetchFromWordEngineAsync(token)).HasNextActivity)
        {
            var words = activities.GetWords();
            if (writeLogFile)
                AppendToCompletionLog(words);
            Log.Info(
                $"DEBUG: DAY IS: {_profileController.DaysPlayed} \nDebugCompleteTodaysWordsAsync pendingwords: {activities.AllPendingWords.Count} \nwords for activities contain: {words} \n"
                + $"current start count before completing is: {_profileController.CollectedStarCount}");
            _profileController.DebugAddWordsToCollection(activities.AllPendingWords);
            // The next fetch depends on these results, so they have to be sent before the loop
            // asks again.
            await _wordEvents.WaitForPendingEventsAsync(token);
            busyOverlay.Hide();
        }
        Log.Info($"{kSystemPrefix} - Debug: Finished completing all word activities");
        // The last schedule is empty; storing it updates the star counts and tells listeners that
        // the day is done.
        Store(activities);
    }

    /// <summary>
    /// Leaves the cached schedule as it is; the added words show up there only after a later
    /// refresh that fetches.
    /// </summary>
    public async Task DebugAddNewWordsAsync(int amount, CancellationToken token)
    {
        Log.Info($"{kSystemPrefix} - Debug: Adding {amount} new words");
        var content = await _appBackend.GetWordEngineContentAsync<JsonElement>(
            _profileController.ProfileGuid!, Locale, _clock.Now.Date, amount, RequestBehaviourVorn.GetDefault(), token);
        await _wordEvents.WaitForPendingEventsAsync(token);
        // Keeps words with no completed activity, null or empty alike, and records each as one
        // syllable practice.
        _profileController.DebugAddWordsToCollection(
            [.. ReadWords(content).Where(word => word.CompletedActivities is not { Length: > 0 }).Select(word => new WordActivityContext(WordActivityType.AssembleSyllables, word))]);
        Log.Info($"{kSystemPrefix} - Debug: Finished adding new words");
    }

    /// <summary>
    /// Writes the header once, when the table is missing or empty, and then one row per round.
    /// GetWords puts each practice in either the early or the late list, so those two columns add
    /// up to the total.
    /// </summary>
    private void AppendToCompletionLog(WordsForActivity words)
    {
        var path = DataFolder.Of("DebugCompleteTodaysWordsAsync.csv");
        if (!File.Exists(path) || new FileInfo(path).Length == 0)
            File.WriteAllText(path, "Day,Early Repetitions,Late Repetitions, Total Reps,\n");
        File.AppendAllText(path, $"{_profileController.DaysPlayed},{words.EarlyRepetitions.Count},{words.LateRepetitions.Count},{words.AllWordsForActivity.Count}\n");
    }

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
        // Shuffled before the cut, so a list longer than the limit gives other words each time.
        RandomUtilities.ShuffleInPlace(list);
        _debugWordGuids = [.. list.Take(MostDebugWords).Select(word => word.Id)];

        var answer = await _appBackend.GetWordsAsync<WordData>(Locale, _debugWordGuids, RetryOnBrokenAnswers, token);
        // Splits the words evenly over three kinds of practice. With 25 words a third is 8:
        // indexes 0 to 7 get syllables, 8 to 15 pairs, 16 to 23 sentences. With fewer than three
        // words a third is 0, Take(0) yields nothing and the division by it never runs.
        var third = answer.Data.Count / 3;
        var words = answer.Data.Values.Take(third * 3).Select((word, i) => word with
        {
            AvailableActivities = [KindOf(i / third, word)],
            CompletedActivities = [WordActivityType.MatchSentenceBlank],
        }).ToList();

        var activities = WordActivityProfileController.ExtractNextActivitiesFromWordEngineContent(_clock.NowUtc, 0, 0, 0, 16, 32, 4, words);
        // The kinds stand in blocks until here; this mixes them.
        RandomUtilities.ShuffleInPlace(activities.AllPendingWords);
        await AddPopQuiz(activities, token);
        return activities;
    }

    /// <summary>
    /// Gets 0, 1 or 2. The middle third follows the word's own data, so that a pair game is chosen
    /// for which it has related words.
    /// </summary>
    private static WordActivityType KindOf(int third, WordData word) => third switch
    {
        0 => WordActivityType.AssembleSyllables,
        1 => word.PreferredWordPairSource == WordPairType.Synonyms ? WordActivityType.MatchSynonyms : WordActivityType.MatchCollocations,
        _ => WordActivityType.MatchSentenceBlank,
    };
}
