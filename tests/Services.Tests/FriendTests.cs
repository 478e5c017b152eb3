/*
 * Plays out gamer tags and friendships between two devices, each with a child of its own, against
 * running services. The friend test takes both children through Player, which leaves each with a
 * friend document, then runs a table of calls and compares both documents after each one. The
 * order of the rows matters, because a row starts from the state that the rows above it have left.
 */
namespace Vorn.Services.Tests;

public class FriendTests : ServicesTest
{
    [Fact]
    public async Task Gamer_tags_are_unique_and_a_taken_one_brings_others()
    {
        var (ann, bob) = (NewDevice(), NewDevice());
        var (annsChild, bobsChild) = (await ann.StartFamily(), await bob.StartFamily("Bob"));
        const string Suggest = "?gamer_tag_suggestion_count=3";
        Assert.Equal("IRIS", (string)(await ann.Put($"/users/{annsChild}{Suggest}", new { gamer_tag = "IRIS" })).Json["gamer_tag"]!);
        // The child that holds the tag may write it in another case, while the same letters from
        // another child collide below: tags are compared without regard to case, but not against
        // their own holder.
        Assert.Equal("ok", (await ann.Put($"/users/{annsChild}{Suggest}", new { gamer_tag = "Iris" })).Outcome);

        var taken = await bob.Put($"/users/{bobsChild}{Suggest}", new { gamer_tag = "iris" });
        Assert.Equal("Duplicate", taken.Outcome);
        var others = taken.Json["details"]!["alternatives"]!.AsArray();
        Assert.Equal(3, others.Count);
        Assert.Equal("ok", (await bob.Put($"/users/{bobsChild}", new { gamer_tag = (string)others[0]! })).Outcome);
        foreach (var refused in new[] { "", "a", "Iris_B", "<b>bold</b>", new string('a', 50) })
            Assert.Equal("Validation", (await bob.Put($"/users/{bobsChild}", new { gamer_tag = refused })).Outcome);
    }

    [Fact]
    public async Task Two_children_become_friends_and_part_again()
    {
        var ((ann, a), (bob, b)) = (await Player("Ann"), await Player("Bob"));
        using var bobsList = await bob.Listen($"profile-friend-list_v1/{b}");
        // Takes the message that comes on listening, so that the one read after the story stems
        // from a change.
        await bobsList.Next();

        // What the caller does, whether it works, then both entries (state, "x" when blocked) and both notifications.
        (Device Caller, string Function, bool Works, string State)[] story =
        [
            (bob, "fs-acceptFriendRequest", false, "- - | - -"),
            (ann, "fs-sendFriendRequest", true, "1 2 | - 2"),
            (ann, "fs-acceptFriendRequest", false, "1 2 | - 2"),
            (bob, "fs-acceptFriendRequest", true, "0 0 | 0 -"),
            (ann, "fs-sendFriendRequest", false, "0 0 | 0 -"),
            (ann, "fs-ackNotification", true, "0 0 | - -"),
            (bob, "fs-blockFriend", true, "0 0x | - -"),
            (bob, "fs-unBlockFriend", true, "0 0 | - -"),
            (bob, "fs-blockFriend", true, "0 0x | - -"),
            (ann, "fs-deleteFriend", true, "- 0x | - -"),
            (ann, "fs-sendFriendRequest", false, "- 0x | - -"),
            (bob, "fs-unBlockFriend", true, "- - | - -"),
            (bob, "fs-deleteFriend", false, "- - | - -"),
            (ann, "fs-sendFriendRequest", true, "1 2 | - 2"),
            (bob, "fs-sendFriendRequest", true, "0 0 | 0 -"),
        ];
        // Ann's request writes 1 into her own entry and 2 into Bob's, with notification 2 for Bob;
        // his acceptance turns both entries to 0 and leaves notification 0 with Ann. A request
        // that answers a request does the same as accepting, as the last row shows.
        foreach (var (caller, function, works, state) in story)
        {
            var answer = await caller.CallFunction(function, caller == ann ? b : a);
            // The function's name stands on both sides so that a failure tells which step broke.
            Assert.Equal((function, works ? 0 : 1, state), (function, (int)answer["ResponseState"]!, await State()));
        }
        Assert.True((bool)(await bobsList.Next())["fields"]!["Friends"]!.AsObject().ContainsKey(a));

        Assert.Equal(a, (string)(await ann.Post("//functions/getUserClaimsFromToken", new { data = ann.IdToken })).Json["data"]!);
        Assert.Equal("code 16", (await ann.Post("//functions/fs-deleteFriend", new { data = new { idToken = "x", otherProfileId = b } })).Outcome);
        // The two are friends again after the last row, so an empty list here shows that deleting
        // a child also takes it out of its friend's document.
        await ann.Delete($"/users/{a}");
        Assert.Equal("{}", (await bob.ReadDocument($"profile-friend-list_v1/{b}"))!["Friends"]!.ToJsonString());

        async Task<string> State()
        {
            var (mine, theirs) = (await ann.ReadDocument($"profile-friend-list_v1/{a}"), await bob.ReadDocument($"profile-friend-list_v1/{b}"));
            // A missing document or entry reads as "-", so the state before the first request can
            // be compared too.
            string Entry(System.Text.Json.Nodes.JsonNode? list, string other) => list?["Friends"]?[other] is { } entry
                ? $"{entry["FriendState"]}{((bool)entry["Blocked"]! ? "x" : "")}"
                : "-";
            return $"{Entry(mine, b)} {Entry(theirs, a)} | {mine?["FriendsNotification"]?[b] ?? "-"} {theirs?["FriendsNotification"]?[a] ?? "-"}";
        }
    }

    private async Task<(Device, string)> Player(string tag)
    {
        var device = NewDevice();
        var child = await device.StartFamily(tag);
        await device.SignInToDatabase(child);
        // Without a gamer tag the function refuses with 1. The same call works once the tag is
        // set, so the tag has to come between the two calls.
        Assert.Equal(1, (int)(await device.CallFunction("fs-createFriendDocument"))["ResponseState"]!);
        await device.Put($"/users/{child}", new { gamer_tag = tag });
        Assert.Equal(0, (int)(await device.CallFunction("fs-createFriendDocument"))["ResponseState"]!);
        return (device, child);
    }
}
