using Microsoft.Data.Sqlite;

namespace Vorn.Services;

/// <summary>What a child has done with one word.</summary>
/// <param name="Completed">Every practice that was solved, in order, extra ones and quizzes included.</param>
/// <param name="Step">The next step of the repetition plan.</param>
/// <param name="DueAt">The word is due on play days that end after this.</param>
internal sealed record WordProgress(string Word, IReadOnlyList<Practice> Completed, int Step, DateTime DueAt, DateTime MetAt)
{
    public bool IsMastered => Step >= RepetitionPlan.Length;

    /// <summary>
    /// Mastered words come back too, after two to three months, each in its own time. A date further off than any pause comes from
    /// a clock that was ahead.
    /// </summary>
    public bool IsDue(DateTime dayEnd) =>
        (IsMastered ? DueAt.AddDays(60 + Word.Sum(letter => letter) % 31) : DueAt) < dayEnd || DueAt > dayEnd.AddDays(RepetitionPlan.LongestPause);

    /// <summary>All words that the child has met, in the order of their meeting.</summary>
    public static List<WordProgress> Of(SqliteConnection connection, string child) =>
        connection.All($"SELECT * FROM word_progress WHERE child = {child} ORDER BY met_at, word", Read);

    public static WordProgress? Find(SqliteConnection connection, string child, string word) =>
        connection.First($"SELECT * FROM word_progress WHERE child = {child} AND word = {word}", Read);

    /// <summary>
    /// A solved practice moves the word on only when it was due: playing it again on the same day teaches no more. A word that
    /// needed another try keeps its step and comes back tomorrow.
    /// </summary>
    public WordProgress After(Practice practice, DateTime dayEnd, bool neededAnotherTry)
    {
        var practised = this with { Completed = [.. Completed, practice] };
        if (RepetitionPlan.IsQuiz(practice) || !IsDue(dayEnd))
            return practised;
        if (neededAnotherTry)
            return practised with { DueAt = dayEnd };
        var step = Math.Min(Step + 1, RepetitionPlan.Length);
        var pause = step < RepetitionPlan.Length ? RepetitionPlan.Pause(step) : 0;
        // Twice on one day is for the first day alone, when both practices are offered at once.
        if (MetAt <= dayEnd.AddDays(-1))
            pause = Math.Max(1, pause);
        return practised with { Step = step, DueAt = dayEnd.AddDays(pause - 1) };
    }

    public void Save(SqliteConnection connection, string child) => connection.Run($"""
        INSERT INTO word_progress (child, word, completed, step, due_at, met_at)
        VALUES ({child}, {Word}, {string.Join(' ', Completed)}, {Step}, {DueAt}, {MetAt})
        ON CONFLICT DO UPDATE SET completed = excluded.completed, step = excluded.step, due_at = excluded.due_at
        """);

    private static WordProgress Read(SqliteDataReader row) => new(
        (string)row["word"],
        [.. ((string)row["completed"]).Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Enum.Parse<Practice>)],
        (int)(long)row["step"], row.Time("due_at"), row.Time("met_at"));
}
