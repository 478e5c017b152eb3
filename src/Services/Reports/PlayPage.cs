using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Vorn.Services;

/// <summary>A day of play on one device as a designer reads it: a section for each place, in each what happened there, one after the other.</summary>
internal static partial class PlayPage
{
    private const string Arrival = "areaEntered", Crash = "crash";

    /// <param name="events">In the device's local time, the first one first.</param>
    public static IResult Show(DateTime day, IReadOnlyList<PlayEvent> events)
    {
        var (before, after) = (day.AddDays(-1), day.AddDays(1));
        return Page.Show(
            day.ToString("D", CultureInfo.GetCultureInfo("en-US")),
            $"<p><a href=\"?date={before:yyyy-MM-dd}\">the day before</a> · <a href=\"?date={after:yyyy-MM-dd}\">the day after</a></p>"
            + (events.Count == 0 ? "<p>Nothing was played.</p>" : SumUp(events) + string.Concat(SplitByPlace(events).Select(Describe))));
    }

    private static string SumUp(IReadOnlyList<PlayEvent> events)
    {
        var crashes = Count(Crash);
        return $"<p class=\"well\">Played from {events[0].Time:HH:mm} to {events[^1].Time:HH:mm}; places entered: {Count(Arrival)}, words solved: {Count("pnsCompleted")}"
            + $"{(crashes == 0 ? "" : $", <b class=\"wrong\">errors: {crashes}</b>")}.</p>";

        int Count(string name) => events.Count(play => play.Name == name);
    }

    private static IEnumerable<List<PlayEvent>> SplitByPlace(IEnumerable<PlayEvent> events)
    {
        var visit = new List<PlayEvent>();
        foreach (var play in events)
        {
            if (play.Name == Arrival && visit.Count > 0)
            {
                yield return visit;
                visit = [];
            }
            visit.Add(play);
        }
        yield return visit;
    }

    private static string Describe(List<PlayEvent> visit) =>
        $"<h2>{(visit[0].Name == Arrival ? Page.Text(Seam.Replace(Text(visit[0], "areaID"), " ")) : "On the way in")}</h2><table class=\"play\">{string.Concat(visit.Select(Describe))}</table>";

    private static string Describe(PlayEvent play)
    {
        // What the steps of a tutorial and of the way in have in common says nothing.
        var name = Text(play, "stepName") is { Length: > 0 } step ? step : play.Name!;
        return $"<tr><td><small>{play.Time:HH:mm:ss}</small><td{(play.Name == Crash ? " class=\"wrong\"" : "")}>{Page.Text(Words(name))}<td>{DescribeValues(play)}</tr>";
    }

    private static string DescribeValues(PlayEvent play)
    {
        if (play.Name == Crash)
            return Page.Text(Text(play, "message"));
        return play.Data.ValueKind != JsonValueKind.Object ? "" : string.Join(" · ", play.Data.EnumerateObject()
            .Select(value => (value.Name, Value: Value(value))).Where(TellsSomething)
            .Select(value => $"<small>{Page.Text(Words(Short.Replace(value.Name, "")).ToLowerInvariant())}</small> {Page.Text(value.Value)}"));
    }

    /// <summary>Ids of children and accounts don't, nor does what did not happen; the place stands above.</summary>
    private static bool TellsSomething((string Name, string Value) value) =>
        value.Name is not ("stepName" or "areaID" or "zoneID" or "childID") && value.Value is not ("" or "0" or "0 s" or "NONE") && !Guid.TryParse(value.Value, out _);

    private static string Value(JsonProperty value)
    {
        var isTime = value.Name.EndsWith("uration", StringComparison.Ordinal);
        return value.Value.ValueKind == JsonValueKind.Number
            ? value.Value.GetDouble().ToString(isTime ? "0.# s" : "0.##", CultureInfo.InvariantCulture)
            : value.Value.ToString().Replace(",", ", ");
    }

    private static string Text(PlayEvent play, string key) =>
        play.Data.ValueKind == JsonValueKind.Object && play.Data.TryGetProperty(key, out var value) ? value.ToString() : "";

    /// <summary>"pnsCompleted" is "Word completed", "select_language" is "Select language".</summary>
    private static string Words(string name)
    {
        var words = Seam.Replace(Short.Replace(name, "word"), " ").Replace('_', ' ').Trim().ToLowerInvariant();
        return words.Length == 0 ? name : char.ToUpperInvariant(words[0]) + words[1..];
    }

    [GeneratedRegex("(?<=[a-z])(?=[A-Z])|(?<=[A-Z])(?=[A-Z][a-z])")]
    private static partial Regex Seam { get; }

    /// <summary>What stands before many names: of practising a word, and of a number.</summary>
    [GeneratedRegex("^(pns|num)(?=[A-Z])")]
    private static partial Regex Short { get; }
}
