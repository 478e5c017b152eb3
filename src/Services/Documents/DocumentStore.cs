using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;

namespace Vorn.Services;

/// <summary>The stored documents and whoever listens to them.</summary>
internal sealed class DocumentStore(Database database, DocumentListeners listeners)
{
    public JsonObject? Read(DocumentPath path) => database.Read(connection => Read(connection, path));

    public static JsonObject? Read(SqliteConnection connection, DocumentPath path) =>
        connection.First($"SELECT fields FROM documents WHERE collection = {path.Collection} AND id = {path.Id}",
            row => JsonNode.Parse(row.GetString(0))!.AsObject());

    /// <summary>All documents of the collection whose field has this value.</summary>
    public List<Snapshot> Find(string collection, string field, JsonNode? value) =>
        database.Read(connection => connection.All($"SELECT id, fields FROM documents WHERE collection = {collection}",
            row => new Snapshot(row.GetString(0), true, JsonNode.Parse(row.GetString(1))!.AsObject())))
        .FindAll(document => document.Fields!.TryGetPropertyValue(field, out var found) && DocumentValues.AreEqual(found, value));

    /// <summary>One transaction over documents and tables. Listeners hear of it in the order of the commits.</summary>
    public Task Change(Action<SqliteConnection, DocumentChanges> change) => database.Write(
        connection =>
        {
            var changes = new DocumentChanges(connection);
            change(connection, changes);
            return changes;
        },
        committed: changes => listeners.Tell(changes.Changed));

    /// <summary>Starts listening: the present state comes first, and no change is missed or told twice.</summary>
    public Task<DocumentListener> Listen(DocumentPath path) => database.Write(
        connection => new DocumentListener(path, Read(connection, path)),
        committed: listeners.Add);
}
