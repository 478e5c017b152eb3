using Vorn.Services.Words;

namespace Vorn.Services;

/// <summary>A word for the child, with the practices that are offered next.</summary>
internal sealed record Lesson(BankWord Word, IReadOnlyList<Practice> Completed, params Practice[] Offered);

/// <summary>One answer in a word game, as the game sends it. Further fields are of no use here.</summary>
internal sealed record WordInteraction(string? EventId, string? TargetId, Practice? Activity, bool Success, DateTimeOffset EndDt);

/// <summary>Chooses each day's words for a child and learns from its answers.</summary>
internal sealed class WordEngine(Database database, WordBank bank)
{
    private const int QuizLength = 5;

    /// <summary>The words that come back today, those that have waited longest first, then new ones that suit the child's reading age.</summary>
    public async Task<List<Lesson>> TodaysWords(Child child, DateTime dayEnd, int newWords)
    {
        await database.Write(connection => connection.Run($"UPDATE children SET day_end = {dayEnd} WHERE guid = {child.Guid} AND day_end IS NOT {dayEnd}"));
        var met = Met(child);
        var known = met.Select(word => word.Word).ToHashSet();
        var due = met.Where(word => word.IsDue(dayEnd)).OrderBy(word => word.DueAt)
            .Select(progress => Offer(progress, word => RepetitionPlan.For(word, progress.Step)));
        var fresh = bank.Words.Where(word => !known.Contains(word.Id))
            .OrderBy(word => Math.Abs(word.ReadingAge - Math.Floor(child.ReadingAge))).ThenBy(word => word.ReadingAge).Take(newWords)
            .Select(word => new Lesson(word, [], RepetitionPlan.For(word, 0), RepetitionPlan.For(word, 1)));
        return [.. due, .. fresh];
    }

    /// <summary>The words that were asked least so far.</summary>
    public List<Lesson> Quiz(Child child) =>
        [.. Met(child).OrderBy(word => word.Completed.Count(RepetitionPlan.IsQuiz)).Take(QuizLength).Select(word => Offer(word, RepetitionPlan.Quiz))];

    /// <summary>Every word that the child has solved at least once, the newest first.</summary>
    public List<Lesson> Collected(Child child) =>
        [.. Met(child).AsEnumerable().Reverse().Select(word => new Lesson(bank.Find(word.Word)!, word.Completed))];

    /// <summary>Takes each answer once, however often it is sent.</summary>
    public Task Learn(Child child, IEnumerable<WordInteraction> answers) => database.Write(connection =>
    {
        var knownEnd = connection.First($"SELECT day_end FROM children WHERE guid = {child.Guid} AND day_end IS NOT NULL", row => (DateTime?)row.Time("day_end"));
        foreach (var answer in answers)
        {
            if (answer is not { EventId: { } id, Activity: { } practice } || bank.Find(answer.TargetId ?? "") is not { } word)
                continue;
            var at = answer.EndDt.UtcDateTime;
            var isNew = connection.Run($"""
                INSERT OR IGNORE INTO answers (event, child, word, activity, success, at)
                VALUES ({id}, {child.Guid}, {word.Id}, {practice.ToString()}, {answer.Success}, {at})
                """) == 1;
            if (!isNew || !answer.Success)
                continue;
            var progress = WordProgress.Find(connection, child.Guid, word.Id) ?? new(word.Id, [], 0, DateTime.MinValue, at);
            progress.After(practice, PlayDay.EndOf(at, knownEnd)).Save(connection, child.Guid);
        }
    });

    public (int Practised, int Mastered) Count(Child child)
    {
        var met = Met(child);
        return (met.Count, met.Count(word => word.IsMastered));
    }

    /// <summary>Without words that have left the bank.</summary>
    private List<WordProgress> Met(Child child) =>
        database.Read(connection => WordProgress.Of(connection, child.Guid)).FindAll(word => bank.Find(word.Word) != null);

    private Lesson Offer(WordProgress progress, Func<BankWord, Practice> choose)
    {
        var word = bank.Find(progress.Word)!;
        return new(word, progress.Completed, choose(word));
    }
}
