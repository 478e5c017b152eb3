/*
 * Turns simulated days into a text table followed by two averages. GetSimulationLog converts each
 * day into a LogEntry, and AppendListAsCsv writes the entries by reading their public fields
 * through reflection. ShortCodes supplies the letters that ToLogEntry both counts and prints.
 */
using System.Globalization;
using System.Text;

namespace Vorn.Project;

public sealed partial class DaySimulatorRulesConfig
{
    /// <summary>One row of the table; the columns are its fields.</summary>
    private sealed class LogEntry
    {
        /// <summary>
        /// The names are the column headers, so renaming a field renames its column. Fields have to
        /// be public, since GetFields finds no others here.
        /// </summary>
        public int Day, Today, TReps, LReps, EReps, New, Seen, Stars, Done, PQ;
        public string TimeM = "";
        public int Coins, CoinsT, A, B, C, M, W;
        public string Activities = "";
    }

    /// <summary>The days as a table with tabs between its columns.</summary>
    public static string GetSimulationLog(List<SimulatedDay> days)
    {
        // Without this, days[0] and Average would throw on an empty list.
        if (days.Count == 0)
            return "No data to log";
        var text = new StringBuilder();
        AppendListAsCsv(text, [.. days.Select(day => ToLogEntry(day, days[0].StartedTimeUtc))]);
        text.Append(CultureInfo.InvariantCulture, $"Avg new words per day: {days.Average(day => day.NewWordsToday)}\n");
        text.Append(CultureInfo.InvariantCulture, $"Avg repetitions per day: {days.Average(day => day.WordRepetitions)}\n");
        return text.ToString();
    }

    /// <summary>
    /// Works for any type with public fields; properties are left out. Each cell ends with a tab,
    /// the last one too, and a null value leaves its cell empty.
    /// </summary>
    public static void AppendListAsCsv<T>(StringBuilder text, List<T> records)
    {
        var fields = typeof(T).GetFields();
        text.Append(string.Concat(fields.Select(field => field.Name + "\t"))).Append('\n');
        foreach (var record in records)
            text.Append(string.Concat(fields.Select(field => string.Create(CultureInfo.InvariantCulture, $"{field.GetValue(record)}\t")))).Append('\n');
    }

    private static LogEntry ToLogEntry(SimulatedDay day, DateTime firstDay)
    {
        // All practices of the day in one list, whichever activity they belong to. A, B and C
        // count these, while M and W count whole activities. LReps is what remains of the
        // repetitions: 7 with 5 early ones gives 2.
        var practices = day.Activities.SelectMany(activity => activity.Words).Select(ShortCodes.Of).ToList();
        return new()
        {
            // A day on which the clocks change has 23 or 25 hours.
            Day = (int)Math.Round((day.StartedTimeUtc - firstDay).TotalDays) + 1,
            Today = day.NewWordsToday + day.WordRepetitions,
            TReps = day.WordRepetitions,
            LReps = day.WordRepetitions - day.EarlyRepetitions,
            EReps = day.EarlyRepetitions,
            New = day.NewWordsToday,
            Seen = day.TotalWords,
            Stars = day.TotalStars,
            Done = day.TotalCompletedWords,
            PQ = day.PopQuiz,
            TimeM = day.PlayTimeInMinutes.ToString("0.0", CultureInfo.InvariantCulture),
            Coins = day.CoinsToday,
            CoinsT = day.CoinsTotal,
            A = practices.Count(code => code == "A"),
            B = practices.Count(code => code == "B"),
            C = practices.Count(code => code == "C"),
            M = day.Activities.Count(activity => activity.Activity is ActivityType.DailyWords or ActivityType.SentenceGame),
            W = day.Activities.Count(activity => activity.Activity == ActivityType.SketchingGame),
            Activities = string.Join(", ", day.Activities.Select(activity => $"{ShortCodes.Of(activity.Activity)} ({string.Join(", ", activity.Words.Select(ShortCodes.Of))})")),
        };
    }
}

/// <summary>How tables for developers name practices and activities.</summary>
internal static class ShortCodes
{
    /// <summary>
    /// ToLogEntry compares with these letters, so a letter changed only here would leave its column
    /// at zero.
    /// </summary>
    public static string Of(WordActivityType activity) => activity switch
    {
        WordActivityType.AssembleSyllables => "A",
        WordActivityType.MatchSynonyms or WordActivityType.MatchCollocations => "B",
        WordActivityType.MatchSentenceBlank => "C",
        WordActivityType.PopQuizSynonym or WordActivityType.PopQuizCollocation => "D",
        _ => "X",
    };

    /// <summary>
    /// Stands before the practice letters in the last column, as in "Graffiti (A, A, B)".
    /// </summary>
    public static string Of(ActivityType activity) => activity switch
    {
        ActivityType.DailyWords => "Graffiti",
        ActivityType.SentenceGame => "Sentence",
        ActivityType.SketchingGame => "stew",
        _ => "X",
    };
}
