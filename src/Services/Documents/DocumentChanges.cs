/*
 * Collects what one transaction does to documents: a write goes to the table at once and is also
 * kept in memory by path, so that later reads in the transaction see it and listeners can be told
 * after the commit. Several writes to one document leave a single entry with its last state. Get
 * may hand out the remembered object itself, so whoever alters it has to call Set for the row to
 * follow.
 */
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;

namespace Vorn.Services;

/// <summary>The changes of one transaction, and what the documents are afterwards.</summary>
internal sealed class DocumentChanges(SqliteConnection connection)
{
    /// <summary>
    /// A null value means deleted, which differs from a missing key: Get then returns null without
    /// asking the table.
    /// </summary>
    private readonly Dictionary<DocumentPath, JsonObject?> _changed = [];

    /// <summary>What listeners have to hear of.</summary>
    public IEnumerable<(DocumentPath Path, JsonObject? Fields)> Changed => _changed.Select(change => (change.Key, change.Value));

    public JsonObject? Get(DocumentPath path) => _changed.TryGetValue(path, out var fields) ? fields : DocumentStore.Read(connection, path);

    /// <summary>The ids of all documents of a collection.</summary>
    public List<string> Ids(string collection) =>
        connection.All($"SELECT id FROM documents WHERE collection = {collection}", row => row.GetString(0));

    public void Set(DocumentPath path, JsonObject fields)
    {
        _changed[path] = fields;
        connection.Run($"""
            INSERT INTO documents (collection, id, fields) VALUES ({path.Collection}, {path.Id}, {fields.ToJsonString()})
            ON CONFLICT DO UPDATE SET fields = excluded.fields
            """);
    }

    public void Delete(DocumentPath path)
    {
        if (connection.Run($"DELETE FROM documents WHERE collection = {path.Collection} AND id = {path.Id}") > 0)
            _changed[path] = null;
    }

    public void Update(DocumentPath path, FieldChange[] changes)
    {
        var fields = Get(path) ?? throw new DatabaseFailure(DatabaseError.NotFound, $"There is no document {path}.");
        foreach (var change in changes)
            Apply(fields, change);
        Set(path, fields);
    }

    private static void Apply(JsonObject fields, FieldChange change)
    {
        if (change?.Path is not [.., var last] || change.Path.Contains(null))
            throw new DatabaseFailure(DatabaseError.InvalidArgument, "A change needs a field path.");
        // The document itself is level 0, so a value at ["a","b"] lies at level 2. This is checked
        // here as well as in Clean because a deletion never gets there.
        var level = change.Path.Length;
        if (level > DocumentValues.MostLevels)
            throw new DatabaseFailure(DatabaseError.InvalidArgument, $"A document has at most {DocumentValues.MostLevels} levels.");
        var map = fields;
        foreach (var key in change.Path[..^1])
        {
            // Whatever is no map on the way gives way to an empty one: setting ["a","b"] to 1 in
            // {"a":5} makes {"a":{"b":1}}.
            if (map[key] is not JsonObject inner)
                map[key] = inner = [];
            map = inner;
        }
        // Delete wins over Add and Remove, and these over Value. A field that holds no list counts
        // as an empty one.
        if (change.Delete)
            map.Remove(last);
        else if (change.Add != null || change.Remove != null)
            map[last] = ChangeList(map[last] as JsonArray ?? [], [.. (change.Add ?? []).Select(item => DocumentValues.Clean(item, level + 1))], change.Remove ?? []);
        else
            map[last] = DocumentValues.Clean(change.Value, level);
    }

    private static JsonArray ChangeList(JsonArray list, JsonNode?[] added, JsonArray removed)
    {
        // Removing comes before adding: [1,2] with 1 removed and 1, 3, 3 added becomes [2,1,3].
        // Items are cloned because a JsonNode can have only one parent.
        var result = list.Where(item => !Holds(removed, item)).Select(item => item?.DeepClone()).ToList();
        foreach (var item in added)
            if (!Holds(result, item))
                result.Add(item);
        return [.. result];
    }

    private static bool Holds(IEnumerable<JsonNode?> list, JsonNode? value) => list.Any(item => DocumentValues.AreEqual(item, value));
}
