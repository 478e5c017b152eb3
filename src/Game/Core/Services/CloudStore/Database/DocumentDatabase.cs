using System.Text.Json;

namespace Vorn.Core.VornCloudStore;

/// <summary>Where a read looks.</summary>
public enum Source
{
    /// <summary>The service; when it can't be reached, that is a failure, never a missing document.</summary>
    Default,
    Server,
    /// <summary>What this process has seen last.</summary>
    Cache,
}

/// <summary>The hosted documents, each under "collection/id".</summary>
public sealed class DocumentDatabase
{
    private readonly DatabaseConnection _connection;
    private readonly DatabaseAuth _auth;
    private readonly WriteQueue _writes;
    private readonly Dictionary<string, DocumentSnapshot> _seen = [];

    internal DocumentDatabase(DatabaseConnection connection, DatabaseAuth auth)
    {
        _connection = connection;
        _auth = auth;
        _writes = new WriteQueue(connection);
    }

    /// <summary>Writes that the service has not acknowledged yet.</summary>
    public bool HasPendingWrites => _writes.Count > 0;

    public DocumentReference Document(string path) => new(this, path.TrimStart('/'));

    public WriteBatch StartBatch() => new(this);

    /// <summary>Ends when everything that was handed over before is acknowledged.</summary>
    public Task WaitForPendingWritesAsync() => _writes.WaitForAll();

    /// <summary>Documents whose field has this value.</summary>
    public Task<IReadOnlyList<DocumentSnapshot>> WhereEqualTo(string collection, string field, object? value) =>
        Query(collection, $$"""{"collection":{{Json.Write(collection)}},"field":{{Json.Write(field)}},"value":{{DocumentValues.Write(value)}}}""");

    public Task<IReadOnlyList<DocumentSnapshot>> WhereIdIn(string collection, IEnumerable<DocumentReference> documents) =>
        Query(collection, Json.Write(new { collection, ids = documents.Select(document => document.Id).ToArray() }));

    internal async Task<DocumentSnapshot> Read(DocumentReference document, Source source)
    {
        if (source == Source.Cache)
            return _seen.GetValueOrDefault(document.Path) ?? throw Fail("The document is not in the cache.", DatabaseError.Unavailable);
        // What was handed over just before must be in it: whoever keeps the old state would write it back.
        await _writes.WaitForAll();
        return Keep(document, await _connection.Send("GET", $"/database/documents/{document.EscapedPath}", null, _auth.CurrentUser, Fail));
    }

    internal ListenerRegistration Listen(DocumentReference document, Action<DocumentSnapshot> onChange)
    {
        var user = _auth.CurrentUser;
        return new(new LineStream(
            $"{_connection.Address}/database/listen/{document.EscapedPath}",
            () => DatabaseConnection.Headers(user?.IdToken),
            line =>
            {
                using var snapshot = Json.Parse(line);
                onChange(Keep(document, snapshot.RootElement));
            },
            signInAgain: () => user?.Renew(user.IdToken) ?? Task.CompletedTask));
    }

    internal Task Commit(string writes, string? device) => _writes.Add(writes, _auth.CurrentUser, device);

    /// <summary>Sends what an earlier run could not, unless another device has written the document since.</summary>
    internal async Task SendKept(DocumentReference document)
    {
        foreach (var (id, commit) in KeptWrites.Of(document.Path))
            try
            {
                Log.Info("Cloud store: sending a write that was left by an earlier run.");
                await _writes.SendKept(id, commit, _auth.CurrentUser);
            }
            catch (DocumentException failure) when (failure.ErrorCode == DatabaseError.Aborted)
            {
                Log.Info($"Cloud store: {failure.Message} The write is dropped.");
            }
            catch (DocumentException failure)
            {
                Log.Exception(failure);
            }
    }

    internal static Exception Fail(string message, int code) => new DocumentException(message, code);

    private async Task<IReadOnlyList<DocumentSnapshot>> Query(string collection, string query)
    {
        var found = await _connection.Send("POST", "/database/query", query, _auth.CurrentUser, Fail);
        return [.. found.EnumerateArray().Select(snapshot => Keep(Document($"{collection}/{snapshot.GetProperty("id").GetString()}"), snapshot))];
    }

    private DocumentSnapshot Keep(DocumentReference document, JsonElement snapshot)
    {
        var fields = snapshot.GetProperty("exists").GetBoolean() ? (Dictionary<string, object?>?)DocumentValues.Read(snapshot.GetProperty("fields")) : null;
        return _seen[document.Path] = new(document, fields);
    }
}

public sealed record DocumentReference
{
    private readonly DocumentDatabase _database;

    internal DocumentReference(DocumentDatabase database, string path) => (_database, Path) = (database, path);

    public string Path { get; }
    public string Id => Path[(Path.IndexOf('/') + 1)..];

    internal string EscapedPath => string.Join('/', Path.Split('/', 2).Select(Uri.EscapeDataString));

    public Task<DocumentSnapshot> GetSnapshotAsync(Source source = Source.Default) => _database.Read(this, source);

    /// <summary>Replaces the whole document, or makes it.</summary>
    public Task SetAsync(Dictionary<string, object?> fields) => _database.StartBatch().Set(this, fields).CommitAsync();

    internal Task SendKept() => _database.SendKept(this);

    /// <summary>Tells the present state soon, then every change in order, one's own included.</summary>
    public ListenerRegistration Listen(Action<DocumentSnapshot> onChange) => _database.Listen(this, onChange);
}

/// <param name="Fields">None when there is no such document.</param>
public sealed record DocumentSnapshot(DocumentReference Reference, IReadOnlyDictionary<string, object?>? Fields)
{
    public bool Exists => Fields != null;
    public string Id => Reference.Id;

    public string? GetText(string field) => Fields?.GetValueOrDefault(field) as string;

    public T ConvertTo<T>() where T : new() =>
        DocumentMapping.FromMap<T>(Fields ?? throw new InvalidOperationException($"There is no document {Reference.Path}."));
}

public sealed class ListenerRegistration(LineStream lines)
{
    public void Stop() => lines.Dispose();
}
