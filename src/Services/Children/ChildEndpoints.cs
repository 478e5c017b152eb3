/*
 * Lists, adds, changes and removes the child profiles of the account that asks. Routes with a guid
 * bind a CallersChild first, which refuses another account's child, so the handlers don't check
 * ownership again. Add and Change check the body, then write the row and read it back within one
 * database.Write, and answer with what is stored. Remove goes through the DocumentStore, because a
 * child has documents besides its row.
 */
using System.Globalization;

namespace Vorn.Services;

/// <summary>The child profiles of an account.</summary>
internal sealed class ChildEndpoints(Database database, DocumentStore documents, TimeProvider clock)
{
    private const int LongestName = 40;

    public void Map(IEndpointRouteBuilder api)
    {
        api.MapGet("/users", List);
        api.MapPost("/users", Add);
        api.MapGet("/users/{guid}", (CallersChild child) => Answer.Json(new ChildAnswer(child.Child)));
        api.MapPut("/users/{guid}", Change);
        api.MapDelete("/users/{guid}", Remove);
    }

    private IResult List(Caller caller) =>
        Answer.Json(database.Read(connection => Child.OfAccount(connection, caller.Account.Id)).Select(child => new ChildAnswer(child)));

    /// <summary>When an answer gets lost, the game asks again under the same request id, and the child is already there.</summary>
    private async Task<IResult> Add(Caller caller, ChildBody body, HttpRequest http)
    {
        Check(body);
        var guid = Guid.NewGuid().ToString();
        // The account's guid in front keeps equal ids of two accounts apart. Without the header
        // this is null, which never conflicts, so a repeated call adds another child.
        var request = http.Headers["x-request-id"].ToString() is { Length: > 0 } id ? $"{caller.Account.Guid} {id}" : null;
        var child = await database.Write(connection =>
        {
            // Check lets a missing name pass for the sake of Change, so it is refused here, while
            // the values are gathered and before the statement runs.
            connection.Run($"""
                INSERT INTO children (guid, account, name, born, reading_age, locale, created_at, request) VALUES (
                    {guid}, {caller.Account.Id}, {body.Name ?? throw ServiceFailure.Invalid("name", "Please enter a name.")},
                    {body.Dob}, {body.ReadingAge ?? 7}, {(body.Locale ?? "US").ToUpperInvariant()}, {clock.GetUtcNow().UtcDateTime}, {request})
                ON CONFLICT (request) DO NOTHING
                """);
            // After a conflict the new guid has no row, and the request id finds the child of the
            // first call, unchanged even if this body differs.
            return Child.Find(connection, guid) ?? Child.FindByRequest(connection, request!)!;
        });
        return Answer.Json(new ChildAnswer(child));
    }

    private async Task<IResult> Change(CallersChild callers, ChildBody body, HttpRequest request)
    {
        Check(body);
        var guid = callers.Child.Guid;
        var suggestions = int.TryParse(request.Query["gamer_tag_suggestion_count"], CultureInfo.InvariantCulture, out var count) ? count : 0;
        var child = await database.Write(connection =>
        {
            if (body.GamerTag is { } tag)
            {
                // The child's own row is left out, so it may go from "Robin" to "ROBIN" although
                // both have the key "robin".
                if (GamerTags.IsTaken(connection, tag, guid))
                    throw GamerTags.Taken(connection, tag, suggestions);
                connection.Run($"UPDATE children SET gamer_tag = {tag}, gamer_tag_key = {GamerTags.Key(tag)} WHERE guid = {guid}");
            }
            // A field missing from the body is null and keeps its stored value: a body with only a
            // reading age of 9 leaves name, birthday and locale alone.
            connection.Run($"""
                UPDATE children SET
                    name = coalesce({body.Name}, name),
                    born = coalesce({body.Dob}, born),
                    reading_age = coalesce({body.ReadingAge}, reading_age),
                    locale = coalesce({body.Locale?.ToUpperInvariant()}, locale)
                WHERE guid = {guid}
                """);
            // The child may have been removed since it was bound; then the updates touched no row.
            return Child.Find(connection, guid) ?? throw ServiceFailure.NotFound("The child");
        });
        return Answer.Json(new ChildAnswer(child));
    }

    private async Task<IResult> Remove(CallersChild callers)
    {
        await documents.Change((connection, changes) => Child.Delete(connection, changes, callers.Child.Guid));
        await database.ForgetDeleted();
        return Answer.Nothing;
    }

    private static void Check(ChildBody body)
    {
        if (body.Name is { } name && (string.IsNullOrWhiteSpace(name) || name.Length > LongestName))
            throw ServiceFailure.Invalid("name", $"Please enter a name of up to {LongestName} letters.");
        if (body.Dob is { } born && !DateTime.TryParse(born, CultureInfo.InvariantCulture, out _))
            throw ServiceFailure.Invalid("dob", "This is no date.");
        // Null means not sent and passes; 3 and 99 pass too, 2.9 doesn't.
        if (body.ReadingAge is not (null or (>= 3 and <= 99)))
            throw ServiceFailure.Invalid("reading_age", "This is no reading age.");
        if (body.GamerTag is { } tag)
            GamerTags.Check(tag);
    }
}
