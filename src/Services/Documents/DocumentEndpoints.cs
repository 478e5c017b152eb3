/*
 * Serves sign-in, reading, listening, queries and commits over HTTP. Every route but sign-in takes
 * the user from the request's token and asks AccessRules before it touches a document. A commit
 * runs all its writes in one store transaction, after which the store passes the changes on to
 * listeners. Listen holds its connection open and writes out what its listener has queued, until
 * the client goes or the switches end connections.
 */
using System.Text;
using Microsoft.Data.Sqlite;

namespace Vorn.Services;

/// <summary>The document database (the wire form stands in DocumentRequests.cs).</summary>
internal sealed class DocumentEndpoints(
    DocumentStore documents, DocumentListeners listeners, DatabaseSignIn signIn, Switches switches, TimeProvider clock)
{
    private static readonly TimeSpan SignOfLife = TimeSpan.FromSeconds(10);

    public void Map(IEndpointRouteBuilder app)
    {
        app.MapPost("/database/sign-in", (SignInRequest request) => Answer.CamelJson(signIn.SignIn(request.Token)));
        app.MapGet("/database/documents/{collection}/{id}", Get);
        app.MapGet("/database/listen/{collection}/{id}", Listen);
        app.MapPost("/database/query", Find);
        app.MapPost("/database/commit", Commit);
    }

    private IResult Get(string collection, string id, HttpRequest request)
    {
        var path = new DocumentPath(collection, id);
        AccessRules.CheckRead(signIn.Of(request), path);
        return Answer.CamelJson(Read(path));
    }

    private Snapshot Read(DocumentPath path)
    {
        // A manifest that isn't stored still exists for the reader, with the status "live"; any
        // other missing document gives Exists false and null fields.
        var fields = documents.Read(path) ?? (path.Collection == Collections.Manifests ? VersionManifest.Default : null);
        return new(path.Id, fields != null, fields);
    }

    private IResult Find(Query query, HttpRequest request)
    {
        var user = signIn.Of(request);
        // A rule that refuses one of them refuses the query; one whose result isn't known yet is checked as well.
        foreach (var id in query.Ids ?? ["?"])
            AccessRules.CheckRead(user, new(query.Collection, id));
        // Ids win over Field and Value when both are sent, and an empty list of ids finds nothing.
        var ids = query.Ids?.Distinct() ?? documents.FindChild(query);
        return Answer.CamelJson(ids.Select(id => Read(new(query.Collection, id))).Where(document => document.Exists));
    }

    private async Task<IResult> Commit(Commit commit, HttpRequest request)
    {
        if (commit is not { Id: not null, Writes: not null } || commit.Writes.Contains(null))
            throw new DatabaseFailure(DatabaseError.InvalidArgument, "This is no commit.");
        var user = signIn.Of(request);
        // All paths are parsed and checked before the transaction begins, so one bad path refuses
        // the commit with nothing written.
        var writes = commit.Writes.Select(write => (Path: DocumentPath.Parse(write.Document), write.Set, write.Update)).ToArray();
        foreach (var (path, _, _) in writes)
            AccessRules.CheckWrite(user, path);
        if (switches.TakeRefusedCommit())
            throw new DatabaseFailure(DatabaseError.Unavailable, "The commit was refused, as a test has asked for.");

        // A null user gets this far only with an empty list of writes, since CheckWrite refuses it
        // for any path. The commit's id is noted in the same transaction as its writes, so the two
        // stand or fall together.
        await documents.Change((connection, changes) =>
        {
            // The child may have been removed on another device. Its game goes on writing until it hears of that, and would
            // ask the player to try again and again if it was refused.
            if (user == null || !Exists(connection, user))
                return;
            // The answer to the first sending may have been lost on its way.
            if (connection.Run($"INSERT OR IGNORE INTO commits (id, at) VALUES ({commit.Id}, {clock.GetUtcNow().UtcDateTime})") == 0)
                return;
            foreach (var (path, set, update) in writes)
            {
                // The names are compared when both are non-empty: with "A" stored, a commit from
                // "B" is answered with 409, while one without a device passes and may put a new
                // name there.
                if (commit.Device is { Length: > 0 } && changes.Get(path)?["DeviceId"]?.ToString() is { Length: > 0 } device && device != commit.Device)
                    throw new DatabaseFailure(DatabaseError.Aborted, $"Another device has gone on with {path}.");
                // Set wins over Update. With neither, the update has no changes but still demands
                // that the document exists.
                if (set != null)
                    changes.Set(path, DocumentValues.Clean(set)!.AsObject());
                else
                    changes.Update(path, update ?? []);
                if (path.Collection == Collections.PublicProfiles)
                    SetGamerTag(connection, changes, path);
            }
        });
        return Answer.Nothing;
    }

    /// <summary>Under what name others find a child is not for its game to say.</summary>
    private static void SetGamerTag(SqliteConnection connection, DocumentChanges changes, DocumentPath path)
    {
        // This runs after the game's write, so it replaces whatever was sent in these two fields,
        // and Get is sure to find the document. Without a gamer tag both become null.
        var (fields, tag) = (changes.Get(path)!, Child.Find(connection, path.Id)?.GamerTag);
        (fields["GamerTag"], fields["GamerTagLowerCase"]) = (tag, tag == null ? null : GamerTags.Key(tag));
        changes.Set(path, fields);
    }

    /// <summary>
    /// An ID token is good for 30 days and so can outlive the account or child it names.
    /// </summary>
    private static bool Exists(SqliteConnection connection, DatabaseUser user) =>
        connection.Any($"SELECT 1 FROM accounts WHERE guid = {user.Id}") && (user.Child == null || Child.Find(connection, user.Child) != null);

    private async Task Listen(string collection, string id, HttpContext http)
    {
        var path = new DocumentPath(collection, id);
        AccessRules.CheckRead(signIn.Of(http.Request), path);
        var listener = await documents.Listen(path);
        using var gone = CancellationTokenSource.CreateLinkedTokenSource(http.RequestAborted, switches.ConnectionsEnd);
        http.Response.ContentType = "application/json; charset=utf-8";
        try
        {
            while (true)
            {
                var line = await NextLine(listener, gone.Token);
                await http.Response.Body.WriteAsync(Encoding.UTF8.GetBytes(line + "\n"), gone.Token);
                await http.Response.Body.FlushAsync(gone.Token);
            }
        }
        catch (OperationCanceledException)
        {
            // The endless answer has no proper last line, so the connection is cut rather than
            // ended as if it were complete.
            http.Abort();
        }
        finally
        {
            listeners.Remove(listener);
        }
    }

    /// <summary>
    /// Waits up to ten seconds for a line. A timeout gives the empty line that shows life; when the
    /// connection is to end, the filter lets the cancellation through, which ends the loop in
    /// Listen.
    /// </summary>
    private static async Task<string> NextLine(DocumentListener listener, CancellationToken gone)
    {
        using var wait = CancellationTokenSource.CreateLinkedTokenSource(gone);
        wait.CancelAfter(SignOfLife);
        try
        {
            return await listener.Lines.ReadAsync(wait.Token);
        }
        catch (OperationCanceledException) when (!gone.IsCancellationRequested)
        {
            return "";
        }
    }
}
