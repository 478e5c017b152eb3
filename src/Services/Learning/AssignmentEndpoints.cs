namespace Vorn.Services;

/// <summary>Stands in for a teacher: each week a child with a school account gets a list of the words that are new to it then.</summary>
internal sealed class AssignmentEndpoints(WordEngine engine, Database database, TimeProvider clock)
{
    private const int WordsInList = 8;

    /// <summary>A word that is met by Wednesday gets so far by Sunday.</summary>
    private const int StepsInAWeek = 4;

    private static readonly DateTime AnyMonday = new(2024, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public void Map(IEndpointRouteBuilder api)
    {
        api.MapGet("/nuvira/assignment", ThisWeek);
        api.MapGet("/nuvira/wordList/{id}", List);
    }

    private IResult ThisWeek(Caller caller)
    {
        if (!caller.Account.Roles.Contains("STUDENT") || FindChild(caller) is not { } child)
            return Answer.CamelJson(new { Errors = Array.Empty<string>(), Assignments = Array.Empty<string>() });

        // A clock may stand before that Monday.
        var week = (int)Math.Floor((clock.GetUtcNow().UtcDateTime - AnyMonday).TotalDays / 7);
        // What was done on Sunday evening can still bring its reward on Monday.
        var weeks = child.CreatedAt < MondayOf(week) ? new[] { week, week - 1 } : [week];
        // The game takes an empty list for a mistake: who knows every word has none.
        return Answer.CamelJson(new { Errors = Array.Empty<string>(), Assignments = weeks.Where(week => engine.NewWordsOf(child, MondayOf(week)).Any()).Select(Ask) });

        object Ask(int week) => new
        {
            Id = $"week-{week}",
            Name = "Words of the week",
            TeacherId = "ms-reed",
            Mode = "practice",
            StartDt = MondayOf(week),
            // Children read the date as the last day on which they can do it.
            EndDt = MondayOf(week + 1).AddSeconds(-1),
            UserIds = new[] { child.Guid },
            WordList = new { Id = $"{week}", Name = $"Week {week}" },
        };
    }

    private IResult List(Caller caller, string id)
    {
        if (!short.TryParse(id, out var week) || FindChild(caller) is not { } child)
            throw ServiceFailure.NotFound("The word list");
        return Answer.CamelJson(new
        {
            Id = id,
            Name = $"Week {week}",
            Type = "teacher",
            MinimumCompletionTime = 0.0,
            Author = "Ms Reed",
            Words = engine.NewWordsOf(child, MondayOf(week)).Take(WordsInList)
                .Select(word => new { Word = word.Word.Id, word.Word.PartOfSpeech, word.Word.Id, Completed = word.Step >= StepsInAWeek }),
        });
    }

    private static DateTime MondayOf(int week) => AnyMonday.AddDays(7 * week);

    /// <summary>A school account belongs to one.</summary>
    private Child? FindChild(Caller caller) => database.Read(connection => Child.OfAccount(connection, caller.Account.Id)).FirstOrDefault();
}
