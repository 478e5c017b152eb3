/*
 * Simulates a player over a number of days and returns one SimulatedDay for each. SimulateDays
 * creates a single Run, whose word states, clock and totals carry over, so the days have to be
 * played in order. PlayDay passes the due and the new words to the game's own scheduling, plays
 * activities until none is left or none can take a word, and then counts rewards. Practise moves a
 * word along its repetition schedule and sets when it is due, which GetTodaysWords reads on later
 * days.
 */
namespace Vorn.Project;

/// <summary>How far the simulated child is with a word.</summary>
public sealed class SimulatedWordState
{
    /// <summary>
    /// Its count is also the word's position in the schedule: after two practices the entry at
    /// index 2 is next.
    /// </summary>
    public List<WordActivityType> CompletedActivities = [];
    public SimulatedActivityType NextSimulatedActivity;
    /// <summary>
    /// DateTime.MaxValue once the schedule is finished, so the word is not due again.
    /// </summary>
    public DateTime NextActivityAt;
    public int RepetitionScheduleIndex;
}

public sealed class CompletedActivity
{
    public ActivityType Activity;
    /// <summary>
    /// One entry for each practice, naming its kind and not the word.
    /// </summary>
    public List<WordActivityType> Words = [];
}

public sealed class SimulatedDay
{
    public DateTime StartedTimeUtc;
    public int NewWordsToday;
    public int WordRepetitions;
    /// <summary>
    /// The part of WordRepetitions that fell on words without an earlier sentence practice.
    /// </summary>
    public int EarlyRepetitions;
    public int CoinsToday;
    public int TotalStars;
    public int TotalWords;
    public int CoinsTotal;
    public int PopQuiz;
    public float PlayTimeInMinutes;
    public int TotalCompletedWords;
    public List<CompletedActivity> Activities = [];
}

/// <summary>Plays a simulated child day by day through the real schedule, so that designers see what their rules do.</summary>
public sealed partial class DaySimulatorRulesConfig
{
    private static readonly TimeSpan OneDay = TimeSpan.FromDays(1);

    public List<SimulatedDay> SimulateDays(SimulatedPlayerConfig player, DaySimulatorRepScheduleConfig schedules, int days)
    {
        var run = new Run(this, player, schedules);
        // The spread runs the days at once and in order. A negative count gives an empty list.
        return [.. Enumerable.Range(0, Math.Max(0, days)).Select(run.PlayDay)];
    }

    /// <summary>What the backend's word engine would send: the words that are due, then new ones.</summary>
    public List<WordData> GetTodaysWords(
        SimulatedPlayerConfig player, DaySimulatorRepScheduleConfig schedules, DateTime dayEnd, IReadOnlyDictionary<string, SimulatedWordState> wordStates, int newWords)
    {
        // A word is due if its time lies before the end of the day, so words left over from
        // earlier days come too. Each brings only its next practice.
        var words = wordStates.Where(word => word.Value.NextActivityAt < dayEnd).Select(word => new WordData
        {
            Id = word.Key,
            CompletedActivities = [.. word.Value.CompletedActivities],
            AvailableActivities = [KindOf(word.Value.NextSimulatedActivity)],
        }).ToList();
        for (var i = 0; i < newWords; i++)
        {
            // Counts on from the known words: with 5 known, the first new one asks for the
            // schedule of word 5.
            var schedule = schedules.RepetitionSchedules[player.GetRepetitionScheduleIndex(i + wordStates.Count, schedules.RepetitionSchedules.Length)].Value;
            // Adds up the gaps between practices, starting afresh for each word. Gaps of 0, 10 and
            // 20 hours give 0, 10 and 30, so the first two practices are available on the first
            // day and the third is not.
            var offset = TimeSpan.Zero;
            words.Add(new()
            {
                Id = Guid.NewGuid().ToString(),
                CompletedActivities = [],
                AvailableActivities = [.. schedule.TakeWhile(entry => (offset += entry.OffsetFromLastExposure) < OneDay).Select(entry => KindOf(entry.SimulatedActivity))],
            });
        }
        return words;
    }

    private static WordActivityType KindOf(SimulatedActivityType activity) => activity switch
    {
        SimulatedActivityType.WordJumble => WordActivityType.AssembleSyllables,
        SimulatedActivityType.Synonyms => WordActivityType.MatchSynonyms,
        SimulatedActivityType.Sentence => WordActivityType.MatchSentenceBlank,
        _ => throw new ArgumentOutOfRangeException(nameof(activity)),
    };

    private sealed class Run(DaySimulatorRulesConfig rules, SimulatedPlayerConfig player, DaySimulatorRepScheduleConfig schedules)
    {
        // Kept in the order in which the words became known.
        private readonly OrderedDictionary<string, SimulatedWordState> _words = [];
        private DateTime _time = WallClock.Instance.Now;
        private int _coins;
        private int _completedWords;
        private int _popQuizzes;

        public SimulatedDay PlayDay(int index)
        {
            var day = new SimulatedDay { StartedTimeUtc = _time.ToUniversalTime() };
            var dayEnd = WordActivityController.GetEndOfLocalDayInUtc(day.StartedTimeUtc);
            var newWords = index == 0 ? rules.MaxNewWordsPerDayOnDay0 : rules.MaxNewWordsPerDay;
            // The pattern repeats: with 3 entries, day 4 uses entry 1. A day off passes in no
            // words but still yields a result and moves the clock.
            var plays = player.PlaysOnDay.Length == 0 || player.PlaysOnDay[index % player.PlaysOnDay.Length];
            var activities = WordActivityProfileController.ExtractNextActivitiesFromWordEngineContent(
                dayEnd, 0, 0, 0, rules.MaxEarlyRepetitionsPerDay, rules.MaxWordExposuresPerDay, newWords,
                plays ? rules.GetTodaysWords(player, schedules, dayEnd, _words, newWords) : []);

            // Settings that let no practice in would never come to an end.
            while (activities.HasNextActivity && PlayActivity(day, activities))
            {
            }
            CountRewards(day);
            day.TotalWords = _words.Count;
            day.TotalStars = _words.Values.Sum(word => word.CompletedActivities.Count);
            if (!activities.HasNextActivity)
            {
                // A child who knows 3 words gets 3 quiz words even if the rules allow 5.
                day.PopQuiz = Math.Min(rules.PopQuizMaxWords, _words.Count);
                _popQuizzes += day.PopQuiz;
                day.TotalStars += _popQuizzes;
            }
            day.TotalCompletedWords = _completedWords;
            _time += OneDay;
            return day;
        }

        /// <summary>
        /// Plays one activity and returns false if the limits let no practice in, which ends the
        /// day's loop.
        /// </summary>
        private bool PlayActivity(SimulatedDay day, WordActivities activities)
        {
            var words = activities.GetWords();
            // The limits come from the first activity in the rules, or from the defaults of
            // ActivityWordSettings if there is none.
            var limits = (rules.Activities.Length > 0 ? rules.Activities[0].ActivityWordSettings : null) ?? new();
            // By default 10 early and 4 late repetitions give 6 early and 4 late ones; without
            // late ones, 7 early ones are taken.
            var mostEarly = words.LateRepetitions.Count > 0 ? limits.MaxEarlyRepetitionsInActivity : limits.MaxEarlyRepetitionsIfNoLateRepetitionsInActivity;
            var activity = new CompletedActivity { Activity = ActivityType.DailyWords };
            // Copied to a list first, so that consuming words in the loop can't disturb the
            // enumeration.
            foreach (var practice in words.EarlyRepetitions.Take(mostEarly).Concat(words.LateRepetitions.Take(limits.MaxLateRepetitions)).ToList())
            {
                Practise(day, practice);
                activity.Words.Add(practice.Activity);
                activities.ConsumeWord(practice.Word.Id, practice.Activity);
            }
            if (activity.Words.Count == 0)
                return false;
            day.Activities.Add(activity);
            return true;
        }

        private void Practise(SimulatedDay day, WordActivityContext practice)
        {
            // The index is worked out before the word is added, so the count is the number of
            // words known before it, 0 for the first.
            if (!_words.TryGetValue(practice.Word.Id, out var word))
                _words[practice.Word.Id] = word = new() { RepetitionScheduleIndex = player.GetRepetitionScheduleIndex(_words.Count, schedules.RepetitionSchedules.Length) };
            if (word.CompletedActivities.Count == 0)
                day.NewWordsToday++;
            else
            {
                day.WordRepetitions++;
                // Checked before the current practice is added, so the first sentence practice is
                // still early. Jumble, synonyms, sentence, sentence count as one new word and
                // three repetitions, two of them early.
                if (!word.CompletedActivities.Contains(WordActivityType.MatchSentenceBlank))
                    day.EarlyRepetitions++;
            }
            word.CompletedActivities.Add(practice.Activity);

            var schedule = schedules.RepetitionSchedules[word.RepetitionScheduleIndex].Value;
            // The count already includes this practice. In a schedule of 3, the first practice
            // leads to entry 1 and the third finishes the word.
            if (word.CompletedActivities.Count < schedule.Length)
            {
                // The gap is counted from the start of this day and not from the time when the
                // practice was due, so a late practice pushes the following ones back.
                var next = schedule[word.CompletedActivities.Count];
                (word.NextSimulatedActivity, word.NextActivityAt) = (next.SimulatedActivity, day.StartedTimeUtc + next.OffsetFromLastExposure);
            }
            else
            {
                (word.NextSimulatedActivity, word.NextActivityAt) = (SimulatedActivityType.WordJumble, DateTime.MaxValue);
                _completedWords++;
            }
        }

        private void CountRewards(SimulatedDay day)
        {
            var seconds = 0;
            foreach (var activity in day.Activities)
            {
                // An activity that the rules don't list gives a default struct, so it earns no
                // coins and takes no time.
                var settings = Array.Find(rules.Activities, known => known.Activity == activity.Activity);
                // A base of 10 and 2 per word gives 22 coins for 6 words.
                day.CoinsToday += settings.BaseCoinReward + settings.CoinsPerWord * activity.Words.Count;
                seconds += settings.BaseDurationInSeconds + settings.DurationPerWordInSeconds * activity.Words.Count;
            }
            // Needs the finished sum of the day, so it stands after the loop.
            day.CoinsTotal = _coins += day.CoinsToday;
            // Divides by a float to keep fractions: 90 seconds are 1.5 minutes.
            day.PlayTimeInMinutes = seconds / 60f;
        }
    }
}
