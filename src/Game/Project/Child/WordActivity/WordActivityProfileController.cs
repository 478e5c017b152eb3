/*
 * Plans a day's word practices from the words received, taking what was already done today from
 * the loaded profile and the limits from the configuration. The instance method gathers these
 * numbers and passes them to the static one, which works on its arguments alone and so can be run
 * without a profile. That one reserves room for new words, fills the rest with repetitions, and
 * adds second practices of the new words if budget is left. The result goes to the log before it
 * is returned.
 */
using System.Text;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Turns the words that the backend sends into the practices of a play day, within the day's budgets.</summary>
public sealed class WordActivityProfileController(IProfileStorage<ProfileStateDocument> storage, WordActivitySystemConfig config)
{
    private const int FallbackWordCount = 3;

    /// <summary>
    /// Stops at zero, as the count done may exceed a limit that is lower than it.
    /// </summary>
    public int RemainingNewWordsToday => Math.Max(0, config.MaxNewWordsPerDay - Today.NewWordsToday);
    public bool HasCompletedPopQuizToday => Today.PopQuizCompleted;
    /// <summary>
    /// Unlike the members that go through Today, this can be asked while no profile is loaded, and
    /// is then false.
    /// </summary>
    public bool HasDailyActivities => storage.Value?.DailyActivities != null;

    private DailyActivities Today => storage.Value!.DailyActivities;

    public WordActivities ExtractNextActivitiesFromWordEngineContent(DateTime endOfDay, List<WordData> words) => ExtractNextActivitiesFromWordEngineContent(
        endOfDay, Today.NewWordsToday, Today.WordRepetitions, Today.EarlyRepetitionsToday,
        config.MaxEarlyRepetitionsPerDay, config.MaxWordExposuresPerDay, config.MaxNewWordsPerDay, words);

    /// <param name="endOfDay">For the log alone.</param>
    public static WordActivities ExtractNextActivitiesFromWordEngineContent(
        DateTime endOfDay,
        int numNewWordsDone,
        int numRepetitionsDone,
        int numEarlyRepetitionsDone,
        int maxEarlyRepetitionsPerDay,
        int maxWordExposuresPerDay,
        int maxNewWordsPerDay,
        List<WordData> words)
    {
        // First practices and repetitions both count as exposures. With 1 new word and 3
        // repetitions done and a limit of 10, 6 exposures remain.
        var done = numNewWordsDone + numRepetitionsDone;
        var remainingNew = Math.Max(0, maxNewWordsPerDay - numNewWordsDone);
        var remainingEarly = Math.Max(0, maxEarlyRepetitionsPerDay - numEarlyRepetitionsDone);
        var remainingExposures = Math.Max(0, maxWordExposuresPerDay - done);

        var newWords = new List<WordActivityContext>();
        foreach (var word in words)
        {
            if (remainingNew == 0)
                break;
            if (!word.IsNew())
                continue;
            newWords.Add(new(word.AvailableActivities![0], word));
            remainingNew--;
            // A new word also uses up early budget, which can go below zero here; the later checks
            // therefore test for zero or less.
            remainingEarly--;
        }

        var pending = new List<WordActivityContext>();
        foreach (var word in words)
        {
            // Leaves room for the new words chosen above. With 6 exposures left and 2 new words,
            // at most 4 repetitions are taken, in the order of the list.
            if (pending.Count >= remainingExposures - newWords.Count)
                break;
            if (!word.IsRepetition())
                continue;
            // Late repetitions cost no early budget, so they are still taken after it has run out,
            // and the loop skips early ones instead of ending.
            if (!word.IsLate())
            {
                if (remainingEarly <= 0)
                    continue;
                remainingEarly--;
            }
            pending.Add(new(word.AvailableActivities![0], word));
        }

        // Repetitions come before new words in the day's order, and second practices of new words
        // last.
        pending.AddRange(newWords);
        // A new word may be practised twice on the same day, if it has a second activity. With
        // early budget 3 and 2 new words, 1 is left if no early repetition took it, so the first
        // new word with a second activity gets it, provided an exposure is free too.
        foreach (var (_, word) in newWords)
        {
            if (remainingEarly <= 0 || pending.Count >= remainingExposures)
                break;
            if (word.AvailableActivities!.Length < 2)
                continue;
            pending.Add(new(word.AvailableActivities[1], word));
            remainingEarly--;
        }

        // The fallback words are the first three received, or fewer, whether or not they are also
        // pending. The total holds what is done as well as what is planned: 4 done and 6 pending
        // give 10.
        var activities = new WordActivities
        {
            AllPendingWords = pending,
            FallbackWords = words[..Math.Min(FallbackWordCount, words.Count)],
            CollectedWordStarsToday = done,
            TotalWordStarsToday = pending.Count + done,
        };
        LogSchedule(activities, words, endOfDay, newWords.Count, numNewWordsDone);
        return activities;
    }

    private static void LogSchedule(WordActivities activities, List<WordData> words, DateTime endOfDay, int newWords, int newWordsDone)
    {
        // Leaves before the counting and text building below, which serve the log alone.
        if (!Log.ShowsInfo)
            return;
        var late = words.Count(word => word.IsLate());
        Log.Info($"DEBUG: day total amount of words received is: {words.Count}. Late : {late} early: {words.Count - late} new words {newWords}");

        var pending = activities.AllPendingWords;
        // Early is logged as whatever isn't late, so new words that aren't late are counted among
        // the early ones.
        var pendingLate = pending.Count(practice => practice.Word.IsLate());
        var pendingRepetitions = pending.Count(practice => practice.Word.CompletedActivities is { Length: > 0 });
        var text = new StringBuilder();
        text.Append($"Words: day={endOfDay:u} doneToday={activities.CollectedWordStarsToday} pendingWords={pending.Count} pendingRepetitions={pendingRepetitions} ")
            .Append($"pendingLateRepetitions={pendingLate} pendingEarlyRepetitions={pending.Count - pendingLate}  newWordsDone={newWordsDone}")
            .Append($" Has Next Activity: {activities.HasNextActivity}");
        foreach (var (activity, word) in pending)
            text.Append($"\n    {activity}: {word.FullWord.Text} ({word.Id}) #{word.CompletedActivities?.Length ?? 0}");
        text.Append($"\n  input: #{words.Count}");
        foreach (var word in words)
        {
            text.Append($"\n    {word.FullWord.Text} ({word.Id}) #{word.CompletedActivities?.Length ?? 0} - ");
            foreach (var activity in word.AvailableActivities ?? [])
                text.Append(activity).Append(',');
        }
        Log.Info(text.ToString());
    }
}
