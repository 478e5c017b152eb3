/*
 * Builds the progress report of an account, one section for each child. Word counts and the word
 * list come from the word engine, while stars, answers, days and time played are worked out from
 * the stored answers and milestones at each request. Names and words are encoded here, since the
 * page takes its body as it stands.
 */
using System.Globalization;
using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Vorn.Services;

/// <summary>What each child of an account has played and learned.</summary>
internal sealed class ReportPage(Database database, WordEngine engine)
{
    private const int NewestWords = 12;

    public IResult Show(long account)
    {
        var children = database.Read(connection => Child.OfAccount(connection, account));
        return Page.Show("Progress report", children.Count == 0 ? "<p>There is no child yet.</p>" : string.Concat(children.Select(Describe)));
    }

    private string Describe(Child child)
    {
        var (practised, mastered) = engine.Count(child);
        var words = engine.Collected(child).Take(NewestWords).Select(lesson => lesson.Word.Id);
        // Played yields its spans lazily, so they must be summed in here while the connection may
        // be used. Dividing a time in ticks by the ticks of a day drops the time of day: two
        // answers at 9:00 and 17:00 of one date count as one day.
        var (played, days, stars, answers, right) = database.Read(connection => (
            Played(connection, child).Sum(time => time.TotalMinutes),
            connection.Number($"SELECT count(DISTINCT at / {TimeSpan.TicksPerDay}) FROM answers WHERE child = {child.Guid}"),
            connection.Number($"SELECT count(*) FROM milestones WHERE child = {child.Guid} AND type = {"starReceived"}"),
            connection.Number($"SELECT count(*) FROM answers WHERE child = {child.Guid}"),
            connection.Number($"SELECT count(*) FROM answers WHERE child = {child.Guid} AND success")));
        // Without answers a dash stands in for the share, as 0 / 0 is no number. The cast matters
        // too: 3 right of 4 give 0.75, where whole numbers would give 0.
        return $"""
            <h2>{Page.Text(child.Name)}</h2>
            <table>
            <tr><td>Words practised</td><td>{practised}</td></tr>
            <tr><td>Words mastered</td><td>{mastered}</td></tr>
            <tr><td>Word stars</td><td>{stars}</td></tr>
            <tr><td>Right answers</td><td>{(answers == 0 ? "–" : (right / (double)answers).ToString("P0", CultureInfo.InvariantCulture))}</td></tr>
            <tr><td>Days with words</td><td>{days}</td></tr>
            <tr><td>Time played</td><td>{played:0} minutes</td></tr>
            </table>
            <p>{(practised == 0 ? "" : "Newest words: " + Page.Text(string.Join(", ", words)))}</p>
            """;
    }

    /// <summary>
    /// A span counts only when it has both ends and the end is later, so none can shorten the sum.
    /// </summary>
    private static IEnumerable<TimeSpan> Played(SqliteConnection connection, Child child)
    {
        foreach (var text in connection.All($"SELECT data FROM milestones WHERE child = {child.Guid} AND type = {"timePlayed"}", row => row.GetString(0)))
        {
            var data = JsonSerializer.Deserialize<JsonElement>(text);
            if (data.TryGetProperty("startDt", out var start) && start.TryGetDateTimeOffset(out var from)
                && data.TryGetProperty("endDt", out var end) && end.TryGetDateTimeOffset(out var to) && to > from)
                yield return to - from;
        }
    }
}
