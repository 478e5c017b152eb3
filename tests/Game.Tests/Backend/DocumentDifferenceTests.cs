/*
 * Covers the three steps between a document object and what is sent to the store.
 * JsonDataToDictionary and DocumentMapping turn objects into maps and back, DocumentDiffChanges
 * compares two maps, and DocumentDirectChanges collects edits that are given by path. Changes are
 * keyed by a dotted path, with list items added and removed kept apart from plain values.
 */
using Vorn.Core.VornCloudStore;
using Vorn.Project.Storage;

namespace Vorn.Core.Tests.Backend;

public sealed class DocumentDifferenceTests : GameTest
{
    private sealed class Record
    {
        public Dictionary<string, int> Map { get; set; } = new() { ["a"] = 1 };
        public List<int> List { get; set; } = [1, 2];
        public DateTime Time { get; set; } = new(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);
        /// <summary>
        /// A text that looks like a time, to show that the declared type of the member decides and
        /// not its content.
        /// </summary>
        public string? Text { get; set; } = "2026-01-01T12:00:00Z";
        public float Share { get; set; } = 0.1f;
        public List<GearSet> Records { get; set; } = [new()];
        public GearSet? Gear { get; set; }
    }

    [Fact]
    public void FindsEveryChangeByItsPath()
    {
        Assert.Equal("", Differ(_ => { }));
        Assert.Equal("Map.b=2", Differ(record => record.Map["b"] = 2));
        // The key itself contains a dot. Without the backticks it would read as a member "noun"
        // inside "cat".
        Assert.Equal("Map.`cat.noun`=2", Differ(record => record.Map["cat.noun"] = 2));
        Assert.Equal("Map.b=2 Map.a=(delete)", Differ(record => record.Map = new() { ["b"] = 2 }));
        // Lists are compared by which items they contain: from [1, 2] to [3, 2] is 3 added and 1
        // removed. Another order or a repeated item, as in the next check, is no change.
        Assert.Equal("List:+3-1", Differ(record => record.List = [3, 2]));
        Assert.Equal("", Differ(record => record.List = [2, 1, 1]));
        // Nine ticks are 900 nanoseconds, below a microsecond, and don't count as a change.
        Assert.Equal("", Differ(record => record.Time = record.Time.AddTicks(9)));
        Assert.Equal("Time=" + new DateTime(2026, 1, 1, 12, 0, 1), Differ(record => record.Time = record.Time.AddSeconds(1)));
        Assert.Equal("Text=", Differ(record => record.Text = null));
        // Changes inside a list of records are not found; a line in the log tells of it instead.
        Assert.Equal("", Differ(record => record.Records[0].Hat = "cap"));
        Assert.Contains(Lines, line => line.Message == "Found custom object list. Ignoring");
        Assert.StartsWith("Gear=", Differ(record => record.Gear = new()));
    }

    [Fact]
    public void WritesRecordsByTheTypesOfTheirMembers()
    {
        var map = JsonDataToDictionary.ObjectToDictionary(new Record());
        // The float 0.1f has to become the double 0.1, not 0.10000000149 as a plain widening would
        // give.
        Assert.Equal((typeof(DateTime), typeof(string), 0.1), (map["Time"]!.GetType(), map["Text"]!.GetType(), map["Share"]));
        // Whole numbers and doubles are converted to the member's type, an unknown key is passed
        // over, and a missing one leaves the default.
        var back = DocumentMapping.FromMap<Record>(new Dictionary<string, object?> { ["Share"] = 2L, ["List"] = new List<object?> { 3.0 }, ["Unknown"] = 1L });
        Assert.Equal((2f, 3, "2026-01-01T12:00:00Z"), (back.Share, back.List[0], back.Text));
        Assert.Throws<InvalidCastException>(() => DocumentMapping.FromMap<Record>(new Dictionary<string, object?> { ["Map"] = "text" }));
    }

    [Fact]
    public void ReadsAProgressDocumentAsItWasStored()
    {
        var document = new ProfileStateDocument { FtueStates = { ["jump"] = FtueStateType.Completed }, LastPopQuizTime = new DateTime(2026, 1, 1, 10, 0, 0, DateTimeKind.Local) };
        var map = JsonDataToDictionary.ObjectToDictionary(document);
        Assert.Equal(((Dictionary<string, object?>)map["FtueStates"]!)["jump"], ((Dictionary<string, object?>)map["FtueStatesSerialized"]!)["jump"]);
        Assert.Equal((8L, "us", null), (map["Version"], map["Locale"], map["CurrentLeagueOrNull"]));
        Assert.DoesNotContain("FtueStatesSerialized", DocumentMapping.ToMap(document, asNew: true).Keys);
        var back = DocumentMapping.FromMap<ProfileStateDocument>(map);
        Assert.Equal(FtueStateType.Completed, back.FtueStates["jump"]);
        // Equality of DateTime ignores the kind, so this checks that ten o'clock local time comes
        // back as ten o'clock, not shifted by the time zone.
        Assert.Equal(new DateTime(2026, 1, 1, 10, 0, 0, DateTimeKind.Utc), back.LastPopQuizTime);
        Assert.False(new DocumentDiffChanges().GetDeltaChanges(map, JsonDataToDictionary.ObjectToDictionary(back)).DeltaChangesDetected);
    }

    [Fact]
    public void AnEditOfAParentTakesThePlaceOfThoseBelow()
    {
        var edits = new DocumentDirectChanges();
        edits.UpdateValueAtPath("a.b.c", 1);
        edits.AddEntriesToList("a.b.list", [5]);
        edits.UpdateValueAtPath("a.b", new Dictionary<string, int> { ["x"] = 1 });
        edits.UpdateValueAtPath("a.b.d", 2);
        edits.AddEntriesToList("a.b.list", [5]);
        edits.UpdateValueAtPath("a.bc", 3);
        edits.AddEntriesToList("list", [5]);
        edits.RemoveEntriesFromList("list", [5L]);
        edits.DeleteValueAtPath("old.x");
        // Setting "a.b" removes the edits below it, and later ones below it add no entry. "a.bc"
        // only shares its first letters and stays. In "list" the added 5 and the removed 5L cancel
        // out, although one is an int and the other a long.
        Assert.Equal(["a.b", "a.bc", "old.x"], edits.Changes.deltaData.Keys);
        Assert.Empty(edits.Changes.deltaListItems);

        var server = new Dictionary<string, object?> { ["old"] = new Dictionary<string, object?> { ["x"] = 1L } };
        edits.SyncServerData(server);
        Assert.Equal("""{"old":{},"a":{"b":{"x":1},"bc":3}}""", Json.Write(server));
    }

    /// <summary>
    /// Compares an untouched record with a changed one and writes the result as text: path=value
    /// for fields, then path:+added-removed for lists.
    /// </summary>
    private static string Differ(Action<Record> change)
    {
        var (old, now) = (new Record(), new Record());
        change(now);
        var changes = new DocumentDiffChanges().GetDeltaChanges(JsonDataToDictionary.ObjectToDictionary(old), JsonDataToDictionary.ObjectToDictionary(now));
        return string.Join(' ', changes.deltaData.Select(field => $"{field.Key}={field.Value}").Concat(changes.deltaListItems.Select(list =>
            $"{list.Key}:{string.Concat(list.Value.AddedItems.Select(item => $"+{item}"))}{string.Concat(list.Value.RemovedItems.Select(item => $"-{item}"))}")));
    }
}
