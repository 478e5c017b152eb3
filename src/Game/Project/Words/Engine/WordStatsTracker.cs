/*
 * Counts how often each word was answered correctly and keeps a list of those answers and a record
 * of each ended day, all in memory. HandleStarted notes the word, HandleAnswer turns a success
 * into an exposure of it, and HandleDayEnded closes the day. Exposure counts run on across days,
 * while the list of activities begins anew. The two Save methods write tab-separated text from
 * these lists and leave them unchanged. Dispose takes back the subscriptions made in the
 * constructor.
 */
using System.Globalization;
using System.Text;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Watches over several days what a child practises, and writes it down for developers.</summary>
public sealed class WordStatsTracker : IDisposable
{
    /// <summary>
    /// Compared with "greater than", so a word counts from its eighth exposure on, as the column "8
    /// reps" says.
    /// </summary>
    private const int ExposuresOfWellKnownWord = 7;

    /// <summary>
    /// Day is the number of days already ended at the time of the answer, so it starts at 0.
    /// </summary>
    private readonly record struct Event(int Day, string WordId, WordActivityType ActivityType, int Exposures);

    private sealed record Day(
        DailyActivities DailyProgress, int TotalWords, int TotalStars, List<WordActivityType> WordActivities, Dictionary<string, int> AccumulatedWordExposureCounts);

    private readonly ProfileController _profile;
    private readonly Dictionary<string, int> _accumulatedWordExposureCounts = [];
    private readonly List<Event> _events = [];
    private readonly List<Day> _days = [];
    /// <summary>
    /// Handed over to the day's record when the day ends and then replaced, which is why it can't
    /// be readonly.
    /// </summary>
    private List<WordActivityType> _wordActivities = [];
    private string? _currentWordId;

    public WordStatsTracker(ProfileController profile)
    {
        _profile = profile;
        _profile.DailyActivities.OnDayEnded += HandleDayEnded;
        GameEventChannel<WordActivityInteractionStartedEvent>.Instance.AddListener(HandleStarted);
        GameEventChannel<WordActivityInteractionEvent>.Instance.AddListener(HandleAnswer);
    }

    public static string WordEventsLogPath => DataFolder.Path + "/word-events.csv";
    public static string WordStatsReportLogPath => DataFolder.Path + "/word-report.csv";

    public void Dispose()
    {
        _profile.DailyActivities.OnDayEnded -= HandleDayEnded;
        GameEventChannel<WordActivityInteractionStartedEvent>.Instance.RemoveListener(HandleStarted);
        GameEventChannel<WordActivityInteractionEvent>.Instance.RemoveListener(HandleAnswer);
    }

    public void SaveEventLogToFile()
    {
        if (_events.Count == 0)
        {
            Log.Warning("No raw events to log");
            return;
        }
        var text = new StringBuilder("Words: Raw events\nDay\tWordId\tActivity\tExposures\n");
        // Days count from 0 in memory and from 1 in the text.
        foreach (var (day, word, activity, exposures) in _events)
            text.Append($"{day + 1}\t{word}\t{activity}\t{exposures}\t\n");
        Write(WordEventsLogPath, text.ToString());
    }

    public void SaveLogReportToFile()
    {
        // Only ended days are reported. The check also protects the averages below, since Average
        // throws on an empty list.
        if (_days.Count == 0)
        {
            Log.Warning("Words: No data to log");
            return;
        }
        var first = _days[0].DailyProgress.StartedTimeUtc;
        var text = new StringBuilder();
        text.Append(CultureInfo.InvariantCulture, $"Words: DailyStats - Starting at {first} - ends at {_days[^1].DailyProgress.StartedTimeUtc}\n");
        text.Append("Day\tToday\tReps\tNew\tSeen\tStars\t8 reps\tA\tB\tC\tD\tactivities\n");
        foreach (var day in _days)
        {
            var codes = day.WordActivities.ConvertAll(ShortCodes.Of);
            // The day number comes from the start times, not from the place in the list, so
            // skipped days leave gaps. A start 23 hours after the first gives Ceiling(0.96) + 1 =
            // 2, and one 47 hours after it gives 3.
            object[] values =
            [
                Math.Ceiling((day.DailyProgress.StartedTimeUtc - first).TotalHours / 24) + 1,
                day.DailyProgress.NewWordsToday + day.DailyProgress.WordRepetitions,
                day.DailyProgress.WordRepetitions,
                day.DailyProgress.NewWordsToday,
                day.TotalWords,
                day.TotalStars,
                day.AccumulatedWordExposureCounts.Values.Count(count => count > ExposuresOfWellKnownWord),
                .. new[] { "A", "B", "C", "D" }.Select(wanted => (object)codes.Count(code => code == wanted)),
                string.Join(", ", codes),
            ];
            text.Append(string.Concat(values.Select(value => value + "\t"))).Append('\n');
        }
        text.Append(CultureInfo.InvariantCulture, $"Avg new words per day: {_days.Average(day => day.DailyProgress.NewWordsToday)}\n");
        text.Append(CultureInfo.InvariantCulture, $"Avg repetitions per day: {_days.Average(day => day.DailyProgress.WordRepetitions)}\n");
        Write(WordStatsReportLogPath, text.ToString());
        Log.Info(text.ToString());
    }

    private static void Write(string path, string text)
    {
        // A file that can't be written is logged and not thrown, so the report still reaches the
        // log afterwards.
        try
        {
            File.WriteAllText(path, text);
            Log.Info("Log written to: " + path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Exception(failure);
        }
    }

    private void HandleStarted(WordActivityInteractionStartedEvent started) => _currentWordId = started.TargetWordId;

    private void HandleAnswer(WordActivityInteractionEvent answer)
    {
        // A wrong answer keeps the current word, so a later success still counts for it. A success
        // clears it, so wrong, right, right after one start makes a single exposure.
        if (!answer.Success || _currentWordId == null)
            return;
        var exposures = _accumulatedWordExposureCounts[_currentWordId] = _accumulatedWordExposureCounts.GetValueOrDefault(_currentWordId) + 1;
        _events.Add(new(_days.Count, _currentWordId, answer.Activity, exposures));
        _wordActivities.Add(answer.Activity);
        _currentWordId = null;
    }

    private void HandleDayEnded(DailyActivities ended)
    {
        // The counts are copied because they go on growing, and a shared dictionary would alter
        // the days already recorded. The activity list is passed on without a copy, so the next
        // line must assign a new list; clearing the old one would empty this record.
        _days.Add(new(ended, _accumulatedWordExposureCounts.Count, _accumulatedWordExposureCounts.Values.Sum(), _wordActivities, new(_accumulatedWordExposureCounts)));
        _wordActivities = [];
    }
}
