using Vorn.Services.Words;

namespace Vorn.Services;

/// <summary>Stands in for a teacher: each week the children of school accounts get the next list of words.</summary>
internal sealed class AssignmentEndpoints(WordBank bank, Database database, TimeProvider clock)
{
    private const int WordsInList = 8;
    private static readonly DateTime AnyMonday = new(2024, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public void Map(IEndpointRouteBuilder api)
    {
        api.MapGet("/nuvira/assignment", ThisWeek);
        api.MapGet("/nuvira/wordList/{id}", List);
    }

    private IResult ThisWeek(Caller caller)
    {
        var lists = bank.Words.Count / WordsInList;
        if (lists == 0 || !caller.Account.Roles.Contains("STUDENT"))
            return Answer.CamelJson(new { Errors = Array.Empty<string>(), Assignments = Array.Empty<string>() });

        // A clock may stand before that Monday.
        var week = (int)Math.Floor((clock.GetUtcNow().UtcDateTime - AnyMonday).TotalDays / 7);
        var list = ((week % lists) + lists) % lists;
        var assignment = new
        {
            Id = $"week-{week}",
            Name = "Words of the week",
            TeacherId = "ms-reed",
            Mode = "practice",
            StartDt = AnyMonday.AddDays(7 * week),
            // Children read the date as the last day on which they can do it.
            EndDt = AnyMonday.AddDays((7 * week) + 7).AddSeconds(-1),
            UserIds = database.Read(connection => Child.OfAccount(connection, caller.Account.Id)).Select(child => child.Guid),
            WordList = new { Id = $"{list}", Name = $"List {list + 1}" },
        };
        return Answer.CamelJson(new { Errors = Array.Empty<string>(), Assignments = new[] { assignment } });
    }

    private IResult List(Caller caller, string id)
    {
        if (!int.TryParse(id, out var number) || number < 0 || number >= bank.Words.Count / WordsInList)
            throw ServiceFailure.NotFound("The word list");
        var mastered = database.Read(connection => Child.OfAccount(connection, caller.Account.Id)
            .SelectMany(child => WordProgress.Of(connection, child.Guid)).Where(word => word.IsMastered).Select(word => word.Word).ToHashSet());
        return Answer.CamelJson(new
        {
            Id = id,
            Name = $"List {number + 1}",
            Type = "teacher",
            MinimumCompletionTime = 0.0,
            Author = "Ms Reed",
            Words = bank.Words.Skip(number * WordsInList).Take(WordsInList)
                .Select(word => new { Word = word.Id, word.PartOfSpeech, word.Id, Completed = mastered.Contains(word.Id) }),
        });
    }
}
