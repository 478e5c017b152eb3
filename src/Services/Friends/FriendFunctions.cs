/*
 * Answers the game's named calls, most of which change friend lists. Call reads the caller's child
 * from the token and picks the function; one that concerns two children goes through Both, which
 * loads both lists in one store transaction, applies the rule and saves them unless it refused.
 * The rules return null or a reason, and check everything before they alter a list. Answered turns
 * that result into the text that the game reads.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;

namespace Vorn.Services;

/// <summary>
/// The functions that the game calls by name. Who is calling stands in the ID token, never in what the game says;
/// a change touches the lists of both children in one step.
/// </summary>
internal sealed class FriendFunctions(DocumentStore documents, DatabaseSignIn signIn)
{
    /// <summary>Both children and their lists.</summary>
    private sealed record Pair(Child Me, FriendList Mine, Child Other, FriendList Others);

    public void Map(IEndpointRouteBuilder app) => app.MapPost("/functions/{name}", async (string name, JsonObject call) =>
        Answer.CamelJson(new { Data = await Call(name, call["data"]) }));

    private async Task<string> Call(string name, JsonNode? data)
    {
        // The token stands under "idToken", or the data is the token itself.
        var token = (data as JsonObject)?["idToken"] ?? data as JsonValue;
        var me = signIn.ReadIdToken((string?)token).Child ?? "";
        // "getUserClaimsFromToken" answers with the bare child id, the functions on lists with
        // JSON written as text.
        return name switch
        {
            "getUserClaimsFromToken" => me,
            "fs-createFriendDocument" => await Answered(Create(me)),
            "fs-sendFriendRequest" => await Change(SendRequest),
            "fs-acceptFriendRequest" => await Change(Accept),
            "fs-deleteFriend" => await Change(Delete),
            "fs-blockFriend" => await Change(Block),
            "fs-unBlockFriend" => await Change(Unblock),
            "fs-ackNotification" => await Change(Acknowledge),
            _ => throw new DatabaseFailure(DatabaseError.NotFound, $"There is no function {name}."),
        };

        Task<string> Change(Func<Pair, string?> change) => Answered(Both(me, (string?)data!["otherProfileId"] ?? "", change));
    }

    /// <summary>What a change returns is why it was refused; null means that it was made.</summary>
    private static async Task<string> Answered(Task<string?> change)
    {
        // A refusal is no HTTP error: it travels in an ordinary answer as {"Message":"You are
        // friends already.","ResponseState":1}.
        var refusal = await change;
        return JsonSerializer.Serialize(new { Message = refusal ?? "", ResponseState = refusal == null ? 0 : 1 });
    }

    private async Task<string?> Create(string me)
    {
        string? refusal = null;
        await documents.Change((connection, changes) =>
        {
            // A list that exists already is left as it is and counts as success, so the call may
            // be repeated.
            if (Find(connection, me) == null)
                refusal = "You need a gamer tag first.";
            else if (changes.Get(new(Collections.FriendLists, me)) == null)
                new FriendList(changes, me).Save();
        });
        return refusal;
    }

    private async Task<string?> Both(string me, string other, Func<Pair, string?> change)
    {
        string? refusal = null;
        await documents.Change((connection, changes) =>
        {
            // The same child on both sides is refused: its list would be loaded twice, and the
            // second save would undo the first.
            if (me == other || Find(connection, me) is not { } myself || Find(connection, other) is not { } them)
            {
                refusal = "This player was not found.";
                return;
            }
            var pair = new Pair(myself, new(changes, me), them, new(changes, other));
            refusal = change(pair);
            if (refusal != null)
                return;
            // Both are written even if a rule altered just one, so a child without a list gets one
            // and listeners to either list are told.
            pair.Mine.Save();
            pair.Others.Save();
        });
        return refusal;
    }

    /// <summary>Only children with a gamer tag can have friends.</summary>
    private static Child? Find(SqliteConnection connection, string child) =>
        Child.Find(connection, child) is { GamerTag: not null } found ? found : null;

    private static string? SendRequest(Pair pair)
    {
        var (me, mine, other, others) = pair;
        if (mine.HasBlocked(other.Guid) || others.HasBlocked(me.Guid))
            return "You can't send this player a request.";
        if (mine.Is(other.Guid, FriendState.Friends))
            return "You are friends already.";
        // Requests that cross become a friendship: if B has asked A, A's own request to B accepts
        // the one from B.
        if (mine.Is(other.Guid, FriendState.RequestReceived))
            return Accept(pair);
        mine.Set(other, FriendState.RequestSent);
        others.Set(me, FriendState.RequestReceived);
        others.Notify(me.Guid, FriendState.RequestReceived);
        return null;
    }

    private static string? Accept(Pair pair)
    {
        var (me, mine, other, others) = pair;
        if (!mine.Is(other.Guid, FriendState.RequestReceived) || mine.HasBlocked(other.Guid) || others.HasBlocked(me.Guid))
            return "There is no request from this player.";
        mine.Set(other, FriendState.Friends);
        // The request is dealt with, so its notification goes from this list, while the asker is
        // notified of the new friend.
        mine.Seen(other.Guid);
        others.Set(me, FriendState.Friends);
        others.Notify(me.Guid, FriendState.Friends);
        return null;
    }

    private static string? Delete(Pair pair)
    {
        var (me, mine, other, others) = pair;
        // Any state will do, so this also declines a received request or withdraws a sent one.
        if (!mine.Knows(other.Guid))
            return "This player is not in your list.";
        mine.Remove(other.Guid);
        others.Seen(me.Guid);
        // The block is kept in the other child's entry, so removing that entry would lift it.
        if (!others.HasBlocked(me.Guid))
            others.Remove(me.Guid);
        return null;
    }

    private static string? Block(Pair pair) => SetBlocked(pair, true);

    private static string? Unblock(Pair pair) => SetBlocked(pair, false);

    private static string? SetBlocked(Pair pair, bool blocked)
    {
        if (!pair.Mine.Knows(pair.Other.Guid))
            return "This player is not in your list.";
        // FriendState stays as it was, so friends are friends again after unblocking, provided the
        // other one hasn't left.
        pair.Mine.Block(pair.Other.Guid, blocked);
        if (blocked)
            pair.Mine.Seen(pair.Other.Guid);
        // The other one has left meanwhile. What was kept for the block's sake would pass for a friend, whom nobody can ask again.
        else if (!pair.Others.Knows(pair.Me.Guid))
            pair.Mine.Remove(pair.Other.Guid);
        return null;
    }

    private static string? Acknowledge(Pair pair)
    {
        // Having nothing to acknowledge is no refusal.
        pair.Mine.Seen(pair.Other.Guid);
        return null;
    }
}
