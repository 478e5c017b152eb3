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

    /// <summary>The one question by a field that anybody may ask: who has this gamer tag?</summary>
    public string[] FindChild(Query query) =>
        query is { Collection: Collections.PublicProfiles, Field: "GamerTagLowerCase", Value: JsonValue value } && value.TryGetValue<string>(out var tag)
            ? [.. database.Read(connection => connection.All($"SELECT guid FROM children WHERE gamer_tag_key = {tag}", row => row.GetString(0)))]
            : throw new DatabaseFailure(DatabaseError.PermissionDenied, "Documents are found by their ids, and public profiles by their gamer tag.");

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
