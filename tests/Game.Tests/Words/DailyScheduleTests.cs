/*
 * Checks the rules of a day of word practice: which words are offered and in what order, how
 * budgets cut them, when the day ends, and how a simulated child progresses. Words turns a short
 * text into word data and Build passes it to the scheduler with fixed budgets, so a case differs
 * just in its kinds of words and in what was done earlier. The remaining tests cover definitions,
 * reading ages and the simulator.
 */
using System.Diagnostics;
using Vorn.Core.Tests;
using static Vorn.Project.WordActivityType;

namespace Vorn.Project.Tests;

public sealed class DailyScheduleTests : GameTest
{
    /// <summary>"new2 late early" and so on: a word for each part; new2 offers two practices.</summary>
    private static List<WordData> Words(string kinds) => [.. kinds.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select((kind, i) => new WordData
    {
        Id = $"{kind}{i}",
        FullWord = WordFragment.FromText(kind),
        CompletedActivities = kind switch { "late" => [AssembleSyllables, MatchSentenceBlank], "early" => [AssembleSyllables], _ => null },
        AvailableActivities = kind switch { "new2" => [AssembleSyllables, MatchSynonyms], "done" => [], _ => [MatchSynonyms] },
    })];

    /// <summary>
    /// The space at the end is harmless, since Words drops empty parts; a count of 0 gives empty
    /// text.
    /// </summary>
    private static string Many(string kind, int count) => string.Concat(Enumerable.Repeat(kind + " ", count));

    /// <summary>
    /// The fixed budgets are 16 for early repetitions together with new words and their second
    /// practices, 20 for the whole day and 6 for new words.
    /// </summary>
    private static WordActivities Build(List<WordData> words, int newDone = 0, int repetitionsDone = 0, int earlyDone = 0) =>
        WordActivityProfileController.ExtractNextActivitiesFromWordEngineContent(DateTime.UtcNow, newDone, repetitionsDone, earlyDone, 16, 20, 6, words);

    /// <summary>
    /// In the first row 6 of 8 new words are let in; with 7 early repetitions that leaves 16 - 13 =
    /// 3 second practices, and 3 late ones bring the day to 19 of 20. In the third, 2 + 18 have
    /// spent the 20, yet 6 - 2 = 4 new words still come. In the fourth, 16 - 13 = 3 is less than
    /// the 6 new words, which come all the same and leave nothing for early or second ones.
    /// </summary>
    [Theory]
    [InlineData("a whole day", 3, 7, 8, 0, 0, 0, "late3 early7 new6 second3")]
    [InlineData("no new words left", 2, 2, 5, 6, 0, 0, "late2 early2 new0 second0")]
    [InlineData("exposures spent: new words all the same", 5, 5, 8, 2, 18, 0, "late0 early0 new4 second0")]
    [InlineData("early budget smaller than the new words", 2, 3, 6, 0, 0, 13, "late2 early0 new6 second0")]
    [InlineData("nothing sent", 0, 0, 0, 0, 0, 0, "late0 early0 new0 second0")]
    public void BudgetsHold(string why, int late, int early, int fresh, int newDone, int repetitionsDone, int earlyDone, string expected)
    {
        var day = Build(Words(Many("late", late) + Many("early", early) + Many("done", 1) + Many("new2", fresh)), newDone, repetitionsDone, earlyDone);
        // FullWord holds the kind, whereas Id also has the position. The activity tells the first
        // practice of a new2 word from its second.
        int Count(string kind, WordActivityType activity) => day.AllPendingWords.Count(p => p.Word.FullWord.Text == kind && p.Activity == activity);
        // The reason stands on both sides so that a failure names its row.
        Assert.Equal((why, expected), (why, $"late{Count("late", MatchSynonyms)} early{Count("early", MatchSynonyms)} new{Count("new2", AssembleSyllables)} second{Count("new2", MatchSynonyms)}"));
        // Words done earlier count towards the stars, but earlyDone is not added a second time.
        Assert.Equal(newDone + repetitionsDone + day.AllPendingWords.Count, day.TotalWordStarsToday);
        // At most three fallback words, drawn from whatever was sent: the 1 is the "done" word,
        // which has nothing left to practise and still qualifies.
        Assert.Equal(Math.Min(3, late + early + 1 + fresh), day.FallbackWords.Count);
    }

    [Fact]
    public void RepetitionsComeFirstAndSecondPracticesLast()
    {
        var day = Build(Words("new2 early new late new2"));
        // Ids are kind plus position, so new20 is the "new2" at 0, while new2 is the "new" at 2.
        // That one offers a single practice and is therefore not repeated at the end.
        Assert.Equal("early1 late3 new20 new2 new24 new20 new24", string.Join(' ', day.AllPendingWords.Select(p => p.Word.Id)));

        var split = day.GetWords();
        // Whatever is not a late repetition is put with the early ones, new words included: 7 - 1
        // = 6.
        Assert.Equal((7, 6, 1), (split.AllWordsForActivity.Count, split.EarlyRepetitions.Count, split.LateRepetitions.Count));
        // Takes out the second practice of new20 and keeps the first. The next call finds nothing,
        // because ids respect case.
        day.ConsumeWord("new20", MatchSynonyms);
        day.ConsumeWord("NEW20", AssembleSyllables);
        Assert.Equal("early1 late3 new20 new2 new24 new24", string.Join(' ', day.AllPendingWords.Select(p => p.Word.Id)));
    }

    [Fact]
    public void TwoThousandKnownWordsTakeNoTime()
    {
        var words = Words(Many("late", 1500) + Many("early", 500) + Many("new2", 10));
        var (writer, fastest) = (Log.Writer, TimeSpan.MaxValue);
        // Log output is kept out of the measurement, and the writer is put back afterwards because
        // it is static.
        Log.Writer = _ => true;
        for (var i = 0; i < 20; i++)
        {
            var start = Stopwatch.GetTimestamp();
            Build(words);
            fastest = TimeSpan.FromTicks(Math.Min(fastest.Ticks, Stopwatch.GetElapsedTime(start).Ticks));
        }
        Log.Writer = writer;
        // What else the machine has to do is no fault of the schedule.
        Assert.InRange(fastest.TotalMilliseconds, 0, 5);
    }

    /// <summary>
    /// A definition wins over synonyms. Without one the synonyms are joined with commas and a final
    /// "or", and without both the text names the word that lacks them.
    /// </summary>
    [Theory]
    [InlineData("", "", "MISSING DEFINITION FOR swift")]
    [InlineData("", "quick", "quick")]
    [InlineData("", "quick fast rapid", "quick, fast or rapid")]
    [InlineData("moving fast", "quick", "moving fast")]
    public void TheDefinitionFallsBackToSynonyms(string definition, string synonyms, string expected) => Assert.Equal(expected, new WordData
    {
        Id = "swift",
        Definition = WordFragment.FromText(definition),
        Synonyms = [.. synonyms.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(s => new WordContent { FullWord = WordFragment.FromText(s) })],
    }.GetDefinitionText());

    [Fact]
    public void ReadingAgesOutsideTheTableTakeItsEnds()
    {
        var table = new LexileScoresConfig { ReadingAgeLexileScores = [new() { LexileMin = 6 }, new() { LexileMin = 7 }, new() { LexileMin = 8 }] };
        // The table begins at age 6, and each minimum equals its age. 7.99 is cut to 7 and not
        // rounded; 5.9 and 40 fall outside and take the first and last row.
        Assert.Equal([6, 7, 8], new[] { 5.9f, 7.99f, 40 }.Select(age => table.GetLexileRangeForReadingAge(age).Min));
    }

    /// <summary>
    /// Four o'clock is local time. In Berlin that is 03:00 UTC in winter, and at that very moment
    /// the next day has begun. When the clocks change overnight, the offset of the coming morning
    /// counts: 02:00 UTC in Berlin in March, 12:00 UTC in Los Angeles in November.
    /// </summary>
    [Theory]
    [InlineData("Europe/Berlin", "2026-01-10T02:59:59Z", "2026-01-10T03:00:00Z")]
    [InlineData("Europe/Berlin", "2026-01-10T03:00:00Z", "2026-01-11T03:00:00Z")]
    [InlineData("Europe/Berlin", "2026-03-28T12:00:00Z", "2026-03-29T02:00:00Z")]
    [InlineData("America/Los_Angeles", "2026-10-31T20:00:00Z", "2026-11-01T12:00:00Z")]
    public void ThePlayDayEndsAtFourInTheNight(string zone, string now, string end)
    {
        Loop.Clock = new Abroad(zone);
        Assert.Equal(DateTimeOffset.Parse(end).UtcDateTime, WordActivityController.GetEndOfLocalDayInUtc(DateTimeOffset.Parse(now).UtcDateTime));
    }

    private sealed class Abroad(string zone) : TimeProvider
    {
        /// <summary>
        /// Replaces the zone alone; the tests hand in the time themselves, so the running clock
        /// plays no part.
        /// </summary>
        public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.FindSystemTimeZoneById(zone);
    }

    [Fact]
    public void ASimulatedChildMeetsEachWordOnTime()
    {
        static SpacedRepetitionEntry Entry(int days, SimulatedActivityType activity) => new() { OffsetFromLastExposure = TimeSpan.FromDays(days), SimulatedActivity = activity };
        // Two exposures on the first day and a third one day later.
        var schedules = new DaySimulatorRepScheduleConfig
        {
            RepetitionSchedules = [new() { Value = [Entry(0, SimulatedActivityType.WordJumble), Entry(0, SimulatedActivityType.Synonyms), Entry(1, SimulatedActivityType.Sentence)] }],
        };
        var rules = new DaySimulatorRulesConfig { Activities = [new() { Activity = ActivityType.DailyWords, BaseCoinReward = 5, CoinsPerWord = 1, DurationPerWordInSeconds = 30 }] };
        var days = rules.SimulateDays(new() { PlaysOnDay = [true, true, false] }, schedules, 4);
        // Day one has 8 new words, each repeated once. Day two has 3 new ones with 3 repetitions,
        // plus the 8 due from the day before, 11 in all. The pattern of three days makes day three
        // a rest and starts again on day four, where 3 + 3 repetitions are due.
        Assert.Equal("8+8 3+11 0+0 3+6", string.Join(' ', days.Select(day => $"{day.NewWordsToday}+{day.WordRepetitions}")));
        Assert.Equal((14, 31), (days[3].TotalWords, days[0].CoinsToday));
        // The clocks go back in the last night.
        days[3].StartedTimeUtc = days[0].StartedTimeUtc.AddHours(3 * 24 + 1);
        // The fourth start now lies 73 hours after the first, and its row must still be numbered
        // 4. The last two rows of the log are no days and are left out below.
        var rows = DaySimulatorRulesConfig.GetSimulationLog(days).TrimEnd('\n').Split('\n');
        Assert.Equal(["Day", "1", "2", "3", "4"], rows[..^2].Select(row => row.Split('\t')[0]));
    }
}
