/*
 * Checks the document database over HTTP: how values are kept, which commits are refused, who may
 * read or write, and what a listener hears. Each test makes a family with StartFamily and opens
 * its documents with SignInToDatabase before it commits, and ReadDocument then shows what was
 * really kept. Refusals are numbers: 3 for a malformed commit, 5 for a missing document, 7 for one
 * that the caller may not use, 14 for a commit that can be sent again and 16 for a missing login.
 */
namespace Vorn.Services.Tests;

public class DocumentTests : ServicesTest
{
    [Fact]
    public async Task Values_keep_their_type_through_changes_and_a_restart()
    {
        var device = NewDevice();
        var child = await device.StartFamily();
        await device.SignInToDatabase(child);
        var path = $"profile-progression_v1/{child}";
        // An update needs an existing document even when it changes nothing. The set that follows
        // creates it.
        Assert.Equal("code 5", (await device.Commit(new { document = path, update = Array.Empty<object>() })).Outcome);

        // Written by hand because the serializer would send 5.0 as 5, and the difference between
        // the two is what has to be kept. "Half" and "half" must stay separate fields as well.
        Assert.Equal("ok", (await device.Post("//database/commit", $$$"""
            {"id":"1","writes":[{"document":"{{{path}}}","set":{"Whole":5,"Half":5.0,"half":0.5,"None":null,"List":[1,1.0],"Words":{"a.b":{"Stars":1}},
             "At":{"@time":"2026-01-31T13:00:00.1234567+01:00"} }}]}
            """)).Outcome);
        // A path is a list of names, so "a.b" is one name and not two steps, and missing levels
        // such as New and Deep are made on the way. For the list, 1.0 is already there and 2 is
        // added once, which gives [1,1.0,2]; removing the whole number 1 leaves 1.0 in place:
        // [1.0,2].
        Assert.Equal("ok", (await device.Post("//database/commit", $$$"""
            {"id":"2","writes":[{"document":"{{{path}}}","update":[
             {"path":["Words","a.b","Stars"],"value":2}, {"path":["New","Deep","Field"],"value":null}, {"path":["Whole"],"delete":true},
             {"path":["List"],"add":[1.0,2,2],"remove":[1]}, {"path":["Names"],"add":["Ann"]}]}]}
            """)).Outcome);
        Restart();
        // The time is turned into UTC, 13:00 at +01:00 being 12:00, and its fraction is cut to six
        // digits, not rounded: .1234567 becomes .123456. The comparison as text also checks the
        // order of the fields, with new ones at the end.
        Assert.Equal(
            """{"Half":5.0,"half":0.5,"None":null,"List":[1.0,2],"Words":{"a.b":{"Stars":2}},"At":{"@time":"2026-01-31T12:00:00.123456Z"},"New":{"Deep":{"Field":null}},"Names":["Ann"]}""",
            (await device.ReadDocument(path))!.ToJsonString());

        // The second write fails because the account has no document yet. The first would be fine
        // by itself, but a commit is kept whole or not at all, so the field All must not appear.
        var refused = await device.Post("//database/commit", $$$"""
            {"id":"3","writes":[{"document":"{{{path}}}","set":{"All":1}},{"document":"accounts_v1/{{{AccountOf(device)}}}","update":[]}]}
            """);
        Assert.Equal("code 5", refused.Outcome);
        Assert.Null((await device.ReadDocument(path))!["All"]);
    }

    [Fact]
    public async Task A_commit_that_is_sent_twice_counts_once()
    {
        var device = NewDevice();
        var child = await device.StartFamily();
        await device.SignInToDatabase(child);
        var path = $"profile-progression_v1/{child}";
        var first = new { id = "first", writes = new[] { new { document = path, set = new { Coins = 1 } } } };
        // The next commit is answered with code 14, and the same body with the same id is accepted
        // right after it.
        Services.Switches.RefuseNextCommit();
        Assert.Equal("code 14", (await device.Post("//database/commit", first)).Outcome);
        Assert.Equal("ok", (await device.Post("//database/commit", first)).Outcome);
        await device.Commit(new { document = path, set = new { Coins = 2 } });
        // Carried out once more, this would set Coins from 2 back to 1. Its id is known, so it
        // gets ok and changes nothing.
        Assert.Equal("ok", (await device.Post("//database/commit", first)).Outcome);
        Assert.Equal(2, (int)(await device.ReadDocument(path))!["Coins"]!);
    }

    [Fact]
    public async Task A_commit_that_will_never_do_is_told_so()
    {
        var device = NewDevice();
        var child = await device.StartFamily();
        await device.SignInToDatabase(child);
        var path = $"profile-progression_v1/{child}";
        await device.Commit(new { document = path, set = new { Coins = 1 } });
        // Both the value, fifty arrays inside each other, and the path, fifty names long, are
        // deeper than a commit may go.
        var deep = string.Concat(Enumerable.Repeat("[", 50)) + string.Concat(Enumerable.Repeat("]", 50));
        var far = string.Join(',', Enumerable.Repeat("\"a\"", 50));
        string Update(string change) => $$$"""{"id":"1","writes":[{"document":"{{{path}}}","update":[{{{change}}}]}]}""";
        foreach (var commit in new[]
        {
            "no commit", "{}", """{"id":"1"}""", """{"id":"1","writes":[null]}""", """{"id":"1","writes":[{}]}""",
            Update("null"), Update("""{"value":1}"""), Update("""{"path":[null],"value":1}"""), Update($$"""{"path":["a"],"value":{{deep}}}"""),
            Update($$"""{"path":[{{far}}],"value":1}"""), Update("""{"path":["a"],"value":{"b":1,"b":2}}"""), Update("""{"path":["a"],"value":{"@b":1}}"""), Update("""{"path":["a"],"value":"\ud800"}"""),
        })
            Assert.Equal((commit, "code 3"), (commit, (await device.Post("//database/commit", commit)).Outcome));
        Assert.Equal("""{"Coins":1}""", (await device.ReadDocument(path))!.ToJsonString());
    }

    [Fact]
    public async Task Of_many_commits_at_once_only_the_bad_ones_fail()
    {
        var device = NewDevice();
        var child = await device.StartFamily();
        await device.SignInToDatabase(child);
        var (path, missing) = ($"profile-progression_v1/{child}", $"public-profile-identity_v1/{child}");
        // Only this document is made. A commit that also touches the missing one has to fail as a
        // whole.
        await device.Commit(new { document = path, set = new { } });
        object Change(string document, int number) => new { document, update = new[] { new { path = new[] { $"Field{number}" }, value = number } } };
        // The numbers 0, 3, 6 up to 57 fail, which is 20 of 60, and the other 40 leave one field
        // each. If a failed commit kept its first half, or spoiled others sent at the same time,
        // the count would differ. WhenAll keeps the order, so each outcome belongs to its number.
        var outcomes = await Task.WhenAll(Enumerable.Range(0, 60).Select(async number => number % 3 == 0
            ? (await device.Commit(Change(path, number), Change(missing, number))).Outcome
            : (await device.Commit(Change(path, number))).Outcome));
        Assert.Equal(Enumerable.Range(0, 60).Select(number => number % 3 == 0 ? "code 5" : "ok"), outcomes);
        Assert.Equal(40, (await device.ReadDocument(path))!.AsObject().Count);
    }

    [Fact]
    public async Task Documents_open_for_their_owners_only()
    {
        var (ann, bob, guest) = (NewDevice(), NewDevice(), NewDevice());
        var (annsChild, bobsChild) = (await ann.StartFamily(), await bob.StartFamily("Bob"));
        await ann.SignInToDatabase(annsChild);
        await bob.SignInToDatabase(bobsChild);
        var account = AccountOf(ann);

        await ann.Put($"/users/{annsChild}", new { gamer_tag = "Ann" });
        string[] own = [$"accounts_v1/{account}", $"profile-progression_v1/{annsChild}", $"public-profile-identity_v1/{annsChild}"];
        foreach (var path in own)
        {
            // For the public profile this write is answered with ok but doesn't take the tag: the
            // query below still finds the child under "ann", the tag given through /users.
            var write = new { document = path, set = new { GamerTagLowerCase = "bob" } };
            Assert.Equal("ok", (await ann.Commit(write)).Outcome);
            Assert.Equal("code 7", (await bob.Commit(write)).Outcome);
            Assert.Equal("code 16", (await guest.Commit(write)).Outcome);
            // Other families may read the public profile but not write it, and without a login
            // even reading is refused.
            Assert.Equal(path.StartsWith("public") ? "ok" : "code 7", (await bob.Get($"//database/documents/{path}")).Outcome);
            Assert.Equal("code 16", (await guest.Get($"//database/documents/{path}")).Outcome);
        }
        // Being the owner doesn't help here: the game can't write friend lists, version manifests
        // or unknown collections directly.
        foreach (var path in new[] { $"profile-friend-list_v1/{annsChild}", "version-manifests_v1/1.0.0", "anything/else" })
            Assert.Equal("code 7", (await ann.Commit(new { document = path, set = new { } })).Outcome);

        object byTag = new { collection = "public-profile-identity_v1", field = "GamerTagLowerCase", value = "ann" };
        var found = (await bob.Post("//database/query", byTag)).Json[0]!;
        Assert.Equal((annsChild, "Ann"), ((string)found["id"]!, (string)found["fields"]!["GamerTag"]!));
        // A query is limited to certain collections and fields. The refusal doesn't depend on a
        // match, so a value that nobody has gets code 7 as well.
        Assert.Equal("code 7", (await bob.Post("//database/query", new { collection = "public-profile-identity_v1", field = "DeviceId", value = "" })).Outcome);
        Assert.Equal("code 16", (await guest.Post("//database/query", byTag)).Outcome);
        Assert.Equal("code 7", (await bob.Post("//database/query", new { collection = "accounts_v1", field = "GamerTagLowerCase", value = "ann" })).Outcome);
        Assert.Equal("code 7", (await bob.Post("//database/query", new { collection = "accounts_v1", field = "GamerTagLowerCase", value = "nobody" })).Outcome);

        // Version manifests can be read without any login, and a changed status shows at once.
        Assert.Equal("live", (string)(await guest.ReadDocument("version-manifests_v1/1.2.3"))!["Status"]!);
        await Services.SetVersionStatus("1.2.3", "updateRequired");
        Assert.Equal("updateRequired", (string)(await guest.ReadDocument("version-manifests_v1/1.2.3"))!["Status"]!);
    }

    [Fact]
    public async Task A_listener_hears_the_present_state_and_every_change_in_order()
    {
        var device = NewDevice();
        var child = await device.StartFamily();
        await device.SignInToDatabase(child);
        var path = $"profile-progression_v1/{child}";
        using var listener = await device.Listen(path);
        // The first line is the state at the start, here a missing document, and has to be read
        // before the changes.
        Assert.False((bool)(await listener.Next())["exists"]!);
        // All twenty commits are done before the first change is read, so the changes must be
        // queued singly and not merged into the latest state.
        for (var coins = 1; coins <= 20; coins++)
            await device.Commit(new { document = path, set = new { Coins = coins } });
        for (var coins = 1; coins <= 20; coins++)
            Assert.Equal(coins, (int)(await listener.Next())["fields"]!["Coins"]!);
        // Removing the child removes its documents, which the listener hears as one that no longer
        // exists.
        await device.Delete($"/users/{child}");
        Assert.False((bool)(await listener.Next())["exists"]!);

        Services.Switches.Offline = true;
        // Going offline also cuts open listeners. EndOfStreamException, which Next throws at the
        // end of the stream, is an IOException too, so a broken connection and an ended one both
        // pass.
        await Assert.ThrowsAnyAsync<IOException>(() => listener.Next());
        await Assert.ThrowsAsync<HttpRequestException>(() => device.Get("/account"));
        Services.Switches.Offline = false;
        Assert.Equal("ok", (await device.Get("/account")).Outcome);
    }

    /// <summary>
    /// The guid of the account is also the name of its document in accounts_v1. The device must be
    /// logged in to the backend.
    /// </summary>
    private static string AccountOf(Device device) => (string)device.Get("/account").Result.Json["guid"]!;
}
