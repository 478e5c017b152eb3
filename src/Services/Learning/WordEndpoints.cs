/*
 * Answers the game's calls about words: it reads numbers and dates from the request, lets the word
 * engine choose or record, and has a WordWriter shape the lessons. Learning goes the other way,
 * from a batch of events into the engine. Recordings are served from the archive under the
 * addresses that the writer puts into its answers.
 */
using System.Globalization;
using Vorn.Services.Words;

namespace Vorn.Services;

/// <summary>The words of the day, the child's answers, and the recordings.</summary>
internal sealed class WordEndpoints(WordEngine engine, WordBank bank, VoiceArchive voice)
{
    private const int MostNewWords = 100, LongestPage = 200;

    public void Map(IEndpointRouteBuilder api, IEndpointRouteBuilder files)
    {
        api.MapGet("/nuvira/content/{guid}", Today);
        api.MapGet("/nuvira/pop-quiz/{guid}", (CallersChild child, HttpRequest request) => Write(request, engine.Quiz(child.Child)));
        api.MapGet("/nuvira/completed/{guid}", Collected);
        api.MapGet("/nuvira/word-stats/{guid}", Count);
        api.MapGet("/nuvira/words", ById);
        api.MapPost("/users/{guid}/activity", Learn);
        files.MapGet("/voice/{name}", Voice);
    }

    /// <summary>
    /// The game names the end of its play day in a header. A time with an offset is converted, so
    /// 04:00+02:00 becomes 02:00 UTC; one without is taken as UTC. Though this is a GET, it writes:
    /// the engine stores a new day end with the child.
    /// </summary>
    private async Task<IResult> Today(CallersChild child, HttpRequest request)
    {
        if (!DateTime.TryParse(request.Headers["now_dt"], CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out var dayEnd))
            throw ServiceFailure.Invalid("now_dt", "The end of the day is missing.");
        return Write(request, await engine.TodaysWords(child.Child, dayEnd, Number(request, "new_word_count", 3, MostNewWords)));
    }

    private IResult Collected(CallersChild child, HttpRequest request)
    {
        var words = engine.Collected(child.Child);
        // The page size is at least 1, as it divides below. With 100 words and 48 to a page there
        // are (100 + 47) / 48 = 3 pages, and the third skips 96. The skip is reckoned as a long
        // and capped at the word count, so a huge page number gives an empty page and no overflow.
        var (page, pageSize) = (Number(request, "page", 1, int.MaxValue), Math.Max(1, Number(request, "pageSize", 48, LongestPage)));
        return Answer.CamelJson(new
        {
            Data = words.Skip((int)Math.Min((Math.Max(page, 1) - 1L) * pageSize, words.Count)).Take(pageSize).Select(Writer(request).Write),
            Paging = new { TotalWords = words.Count, TotalPages = (words.Count + pageSize - 1) / pageSize, Page = page, PageSize = pageSize },
        });
    }

    private IResult Count(CallersChild child)
    {
        // Mastered words are counted among the practised ones too. Stars count solved practices,
        // so one word can bring several.
        var (practised, mastered) = engine.Count(child.Child);
        return Answer.CamelJson(new { PractisedTotal = practised, MasteredTotal = mastered, StarsTotal = engine.CountStars(child.Child) });
    }

    private IResult ById(Caller caller, HttpRequest request)
    {
        // Distinct is needed because ToDictionary throws on a key that comes twice. A lookup gives
        // an empty list for a missing key, so either side may have no ids.
        var ids = request.Query["wordIds"].OfType<string>().Distinct().ToLookup(id => bank.Find(id) != null);
        return Answer.CamelJson(new
        {
            Data = ids[true].ToDictionary(id => id, id => Writer(request).Write(new(bank.Find(id)!, []))),
            Errors = ids[false].Select(id => new { Message = "There is no such word.", Id = id }),
        });
    }

    private async Task<IResult> Learn(ReportedChild child, HttpRequest request)
    {
        // The answer waits for the write, since the game repeats a batch until it is answered.
        // Repeats do no harm: the engine skips event ids it already has.
        await engine.Learn(child.Child, await EventBatch.Read<WordInteraction>(request));
        return Answer.Nothing;
    }

    private IResult Voice(string name) => voice.Read(name) is { } recording
        ? Results.Bytes(recording.Data, "audio/ogg", lastModified: recording.LastModified)
        : throw ServiceFailure.NotFound("The recording");

    private IResult Write(HttpRequest request, IEnumerable<Lesson> lessons) => Answer.CamelJson(lessons.Select(Writer(request).Write));

    private WordWriter Writer(HttpRequest request) => new(bank, voice, Page.Root(request.HttpContext));

    /// <summary>
    /// Only plain digits count: "-5", "1.5" or a number too big for an int give the default, while
    /// 500 with a limit of 100 gives 100. Zero passes, so callers that can't use it must guard
    /// themselves.
    /// </summary>
    private static int Number(HttpRequest request, string name, int otherwise, int most) =>
        int.TryParse(request.Query[name], NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? Math.Min(number, most) : otherwise;
}
