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

    /// <summary>With more words than this to repeat, a play day brings no new ones.</summary>
    private const int MostDueBesideNew = 15;

    /// <summary>Whoever asks for words gets some to play with, even if none needs practice.</summary>
    private const int FewestWords = 3;

    /// <summary>
    /// The words that come back today, those that have waited longest first, then new ones that suit the child's reading age; where
    /// these are few, known ones with nothing to practise.
    /// </summary>
    public async Task<List<Lesson>> TodaysWords(Child child, DateTime dayEnd, int newWords)
    {
        var met = Met(child);
        var due = met.Where(word => word.IsDue(dayEnd)).OrderBy(word => word.DueAt).ToList();
        if (await CatchesUp(child, dayEnd, due.Count))
            newWords = 0;
        List<Lesson> today =
        [
            .. due.Select(progress => Offer(progress, word => RepetitionPlan.For(word, progress.Step))),
            .. Fresh(child, met).Take(newWords).Select(word => new Lesson(word, [], RepetitionPlan.For(word, 0), RepetitionPlan.For(word, 1))),
        ];
        var spare = met.Except(due).OrderBy(word => word.DueAt).Take(FewestWords - today.Count).Select(progress => new Lesson(bank.Find(progress.Word)!, progress.Completed));
        return [.. today, .. spare];
    }

    /// <summary>The words that were asked least so far.</summary>
    public List<Lesson> Quiz(Child child) =>
        [.. Met(child).OrderBy(word => word.Completed.Count(RepetitionPlan.IsQuiz)).Take(QuizLength).Select(word => Offer(word, RepetitionPlan.Quiz))];

    /// <summary>What was new to the child then, in the order of its meeting, and how far it is by now.</summary>
    public IEnumerable<(BankWord Word, int Step)> NewWordsOf(Child child, DateTime then)
    {
        var met = Met(child);
        return Fresh(child, met.FindAll(word => word.MetAt < then)).Select(word => (word, met.Find(known => known.Word == word.Id)?.Step ?? 0));
    }

    /// <summary>Every word that the child has solved at least once, the newest first.</summary>
    public List<Lesson> Collected(Child child) =>
        [.. Met(child).AsEnumerable().Reverse().Select(word => new Lesson(bank.Find(word.Word)!, word.Completed))];

    /// <summary>Takes each answer once, however often it is sent.</summary>
    public Task Learn(Child child, IEnumerable<WordInteraction> answers) => database.Write(connection =>
    {
        var knownEnd = connection.First($"SELECT day_end FROM children WHERE guid = {child.Guid} AND day_end IS NOT NULL", row => (DateTime?)row.Time("day_end"));
        foreach (var answer in answers)
        {
            // A clock may stand at the first or the last of all days.
            if (answer is not { EventId: { } id, Activity: { } practice, EndDt.Year: > 1 and < 9999 } || bank.Find(answer.TargetId ?? "") is not { } word)
                continue;
            var at = answer.EndDt.UtcDateTime;
            var isNew = connection.Run($"""
                INSERT OR IGNORE INTO answers (event, child, word, activity, success, at)
                VALUES ({id}, {child.Guid}, {word.Id}, {practice.ToString()}, {answer.Success}, {at})
                """) == 1;
            if (!isNew || !answer.Success)
                continue;
            var progress = WordProgress.Find(connection, child.Guid, word.Id) ?? new(word.Id, [], 0, DateTime.MinValue, at);
            var dayEnd = PlayDay.EndOf(at, knownEnd);
            var neededAnotherTry = !RepetitionPlan.IsQuiz(practice) && connection.Number($"""
                SELECT count(*) FROM answers
                WHERE child = {child.Guid} AND word = {word.Id} AND NOT success AND activity NOT LIKE 'PopQuiz%' AND at > {dayEnd.AddDays(-1)} AND at <= {at}
                """) > 0;
            progress.After(practice, dayEnd, neededAnotherTry).Save(connection, child.Guid);
        }
    });

    /// <summary>Every practice that was solved is worth a word star; the quiz earns none.</summary>
    public int CountStars(Child child) => (int)database.Read(connection =>
        connection.Number($"SELECT count(*) FROM answers WHERE child = {child.Guid} AND success AND activity NOT LIKE 'PopQuiz%'"));

    public (int Practised, int Mastered) Count(Child child)
    {
        var met = Met(child);
        return (met.Count, met.Count(word => word.IsMastered));
    }

    /// <summary>Decided when a play day begins: whoever has worked through the backlog by noon gets new words tomorrow.</summary>
    private Task<bool> CatchesUp(Child child, DateTime dayEnd, int due) => database.Write(connection =>
    {
        DateTime? until = due > MostDueBesideNew ? dayEnd : null;
        connection.Run($"UPDATE children SET day_end = {dayEnd}, catches_up_until = {until} WHERE guid = {child.Guid} AND day_end IS NOT {dayEnd}");
        return connection.Number($"SELECT count(*) FROM children WHERE guid = {child.Guid} AND catches_up_until = {dayEnd}") > 0;
    });

    /// <summary>Those of the child's own reading age, then harder ones. Easier words come at the end, the least babyish first.</summary>
    private IEnumerable<BankWord> Fresh(Child child, List<WordProgress> met)
    {
        var known = met.Select(word => word.Word).ToHashSet();
        var age = (int)Math.Floor(child.ReadingAge);
        return bank.Words.Where(word => !known.Contains(word.Id)).OrderBy(word => word.ReadingAge < age).ThenBy(word => Math.Abs(word.ReadingAge - age));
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
