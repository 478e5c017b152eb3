/*
 * Drives the account paths over HTTP with simulated devices and checks the answers to registering,
 * logging in, changing an address or password, one-time tokens, reset links, outside sign-in and
 * deletion. Each Device keeps its login in its own Token, so two devices stand for two visitors,
 * and a new one has no login. Answers are mostly compared through Reply.Outcome, which is "ok" for
 * status 200 and otherwise the type of the refusal. Order matters within a test, because later
 * steps use the accounts, tokens and clock that earlier steps left. Clock.Ahead shifts the time,
 * so nothing has to wait for it.
 */
using System.Text.RegularExpressions;

namespace Vorn.Services.Tests;

public class AccountTests : ServicesTest
{
    [Fact]
    public async Task An_anonymous_family_comes_back_after_a_restart_and_can_get_an_address()
    {
        var device = NewDevice();
        var registered = await device.Post("/auth/register-anonymous", new { ddna_id = "device-1" });
        Assert.Equal("application/json; charset=utf-8", registered.ContentType);
        // This device has no login, so the refusal comes from the ddna_id alone: it must be unique
        // among all families.
        Assert.Equal("Duplicate", (await NewDevice().Post("/auth/register-anonymous", new { ddna_id = "device-1" })).Outcome);

        // The token lives in the device and not in the services, so the next request succeeds only
        // if the account and the means to check its token outlast the restart.
        Restart();
        var account = (await device.Get("/account")).Json;
        // Without an address, email holds the word ANONYMOUS and not null, so a caller can't test
        // for null to recognise such a family.
        Assert.Equal(("ANONYMOUS", "device-1", false), ((string)account["email"]!, (string)account["ddna_id"]!, (bool)account["has_password"]!));

        Assert.Equal("ok", (await device.Post("/auth/update", new { email = "Ann@example.org", password = "secret1", email_opt_in = true })).Outcome);
        // Only the case of the letters differs from the address just stored, before the @ as well
        // as after it, so the whole address must be compared without regard to case. The logins
        // below use yet another spelling.
        Assert.Equal("Duplicate", (await NewDevice().Post("/auth/register", new { email = "ann@EXAMPLE.org", password = "another" })).Outcome);
        Assert.Equal("Validation", (await device.Post("/auth/update", new { email = "no address" })).Outcome);

        var other = NewDevice();
        // With without_cookie the password is checked but no cookie is set, so Send finds nothing
        // to put into Token. The last login leaves the flag out and is the one that fills it.
        Assert.Equal("ok", (await other.Post("/auth/login", new { email = "ann@example.org", password = "secret1", without_cookie = true })).Outcome);
        Assert.Null(other.Token);
        // A wrong password and an unknown address have the same outcome, so a login doesn't tell
        // whether the address has an account.
        Assert.Equal("Unauthorized", (await other.Post("/auth/login", new { email = "ann@example.org", password = "secret2" })).Outcome);
        Assert.Equal("Unauthorized", (await other.Post("/auth/login", new { email = "bob@example.org", password = "secret1" })).Outcome);
        await other.Post("/auth/login", new { email = "ann@example.org", password = "secret1" });
        // This guid was read while the family was still anonymous. Getting it again shows that the
        // address was added to the same account and no second one was made.
        Assert.Equal((string)account["guid"]!, (string)(await other.Get("/account")).Json["guid"]!);
    }

    [Fact]
    public async Task Nobody_gets_in_without_a_good_token_or_to_a_child_of_others()
    {
        var (ann, bob) = (NewDevice(), NewDevice());
        var child = await ann.StartFamily();
        await bob.StartFamily("Bob");
        // Both families are logged in, so ownership alone makes the difference. The other family
        // gets NotFound, the answer for a child that doesn't exist, and not a refusal that would
        // confirm it.
        foreach (var path in new[] { $"/users/{child}", $"/nuvira/data/{child}" })
        {
            Assert.Equal("ok", (await ann.Get(path)).Outcome);
            Assert.Equal("NotFound", (await bob.Get(path)).Outcome);
        }
        Assert.Equal("NotFound", (await bob.Put($"/users/{child}", new { name = "Mine" })).Outcome);
        Assert.Equal("NotFound", (await bob.Delete($"/users/{child}")).Outcome);

        var good = ann.Token!;
        var parts = good.Split('.');
        // Must come before the list below, which reads IdToken. From here on Send also adds that
        // token as the Authorization header, so the requests show as well that this header opens
        // none of these paths.
        await ann.SignInToDatabase();
        // In turn: no token, for which Send leaves the header out; text that is no token; a token
        // with its last part empty; the other family's middle part between this family's first and
        // last; and the login of the document database, which must not pass for one of the
        // backend.
        foreach (var bad in new[] { null, "x", $"{parts[0]}.{parts[1]}.", $"{parts[0]}.{bob.Token!.Split('.')[1]}.{parts[2]}", ann.IdToken })
        {
            ann.Token = bad;
            foreach (var path in new[] { "/account", "/users", $"/users/{child}", "/nuvira/data", "/nuvira/auth/one-time-token" })
                Assert.Equal("Unauthorized", (await ann.Get(path)).Outcome);
        }
        // Nothing else brings an anonymous family back, so its login doesn't end. One with an address can log in again.
        ann.Token = good;
        // An address without a password is enough to give a login an end. After 4000 days, nearly
        // eleven years, this family is refused while the anonymous one still gets in.
        await bob.Post("/auth/update", new { email = "bob@example.org" });
        Clock.Ahead = TimeSpan.FromDays(4000);
        Assert.Equal("ok", (await ann.Get("/account")).Outcome);
        Assert.Equal("Unauthorized", (await bob.Get("/account")).Outcome);
    }

    [Fact]
    public async Task Who_guesses_passwords_waits_and_a_new_one_ends_other_logins()
    {
        var (parent, guest) = (NewDevice(), NewDevice());
        await parent.StartFamily();
        // The first password is no reason to log anybody out.
        var first = parent.Token;
        await parent.Post("/auth/update", new { email = "ann@example.org", password = "secret1" });
        // An answer that sets a cookie replaces Token in Send, so the older token is put back to
        // make sure that it is the one tested.
        parent.Token = first;
        Assert.Equal("ok", (await parent.Get("/account")).Outcome);

        // A successful try also replaces guest.Token, which the requests for /account further down
        // rely on.
        Task<Reply> Try(string password) => guest.Post("/auth/login", new { email = "ann@example.org", password });
        Assert.Equal("ok", (await Try("secret1")).Outcome);
        // The eight guesses overlap, so they must be counted correctly even when they arrive
        // together. Afterwards the right password is told to wait too, and six seconds later it is
        // accepted again.
        await Task.WhenAll(Enumerable.Range(0, 8).Select(_ => Try("guess")));
        Assert.Contains("wait", (string)(await Try("secret1")).Json["message"]!);
        Clock.Ahead = TimeSpan.FromSeconds(6);
        Assert.Equal("ok", (await Try("secret1")).Outcome);

        await parent.Post("/auth/update", new { password = "secret2" });
        // The parent's oldest token and its present one both stay good, while the guest's login,
        // made with the replaced password, ends. A new Device for each token keeps a cookie in an
        // answer from changing the parent's own.
        foreach (var login in new[] { first, parent.Token })
            Assert.Equal("ok", (await new Device(Services.Address) { Token = login }.Get("/account")).Outcome);
        Assert.Equal("Unauthorized", (await guest.Get("/account")).Outcome);

        // A clock that was ahead and is set right keeps nobody out.
        Clock.Ahead = TimeSpan.FromDays(-40);
        // The clock now stands forty days before the guesses and password changes above. Recorded
        // times that lie in the future must therefore neither make anybody wait nor end a login
        // that is made now.
        Assert.Equal("ok", (await Try("secret2")).Outcome);
        Assert.Equal("ok", (await guest.Get("/account")).Outcome);
    }

    [Fact]
    public async Task Only_own_pages_are_answered()
    {
        // A Host must match the address including its port, so plain localhost is refused too. An
        // Origin may be absent, as in the other tests, but if present it must be the services'
        // own, which the last request sends.
        foreach (var (name, value) in new[] { ("Host", "evil.example:80"), ("Host", "localhost"), ("Origin", "http://evil.example"), ("Origin", "null") })
            Assert.Equal("Forbidden", (await NewDevice().Post("/auth/register-anonymous", new { }, (name, value))).Outcome);
        Assert.Equal("ok", (await NewDevice().Post("/auth/register-anonymous", new { }, ("Origin", Services.Address))).Outcome);
    }

    [Fact]
    public async Task A_child_whose_answer_got_lost_is_not_made_again()
    {
        var device = NewDevice();
        await device.StartFamily();
        // The x-request-id decides whether a request is a repeat, not the name. "first" makes one
        // child although it is sent twice, "second" makes another of the same name, and with the
        // child from StartFamily that is 1 + 1 + 1 = 3.
        foreach (var request in new[] { "first", "first", "second" })
            Assert.Equal("ok", (await device.Post("/users", new { name = "Bob" }, ("x-request-id", request))).Outcome);
        Assert.Equal(3, (await device.Get("/users")).Json.AsArray().Count);
    }

    [Fact]
    public async Task A_removed_account_is_not_found_and_leaves_nothing_behind()
    {
        var device = NewDevice();
        var child = await device.StartFamily();
        await device.SignInToDatabase(child);
        await device.Commit(new { document = $"profile-progression_v1/{child}", set = new { Coins = 5 } });
        Assert.NotNull(await device.ReadDocument($"profile-progression_v1/{child}"));
        await device.Post("/auth/update", new { email = "ann@example.org" });
        // Leaves a mail with the address in the outbox, so the deletion has something to remove
        // outside the database as well.
        await device.Get("/auth/reset-password", ("email", "ann@example.org"));
        // The disk was full when this one was written.
        File.WriteAllText(Path.Combine(Options.DataFolder, "outbox", "empty.txt"), "");

        Assert.Equal("ok", (await device.Delete("/account")).Outcome);
        Assert.DoesNotContain("ann@", File.ReadAllText(Services.MailFile));
        // The database login outlives the account, and an update of the removed document is
        // answered with ok, unlike one of a document that was never made, which gets code 5. It
        // has no effect, as the next read shows.
        Assert.Equal("ok", (await device.Commit(new { document = $"profile-progression_v1/{child}", update = new[] { new { path = new[] { "Coins" }, value = 6 } } })).Outcome);
        Assert.Null(await device.ReadDocument($"profile-progression_v1/{child}"));
        Assert.Equal("NotFound", (await device.Get("/account")).Outcome);
        // With the same token, /account says NotFound and /users says Unauthorized, so of the two
        // it is /account that tells a removed account from a bad login.
        Assert.Equal("Unauthorized", (await device.Get("/users")).Outcome);
        // The answer may have got lost.
        Assert.Equal("ok", (await device.Delete("/account")).Outcome);

        // Whoever comes next gets a number of its own, so no old login opens its account.
        var next = NewDevice();
        await next.StartFamily();
        Assert.Equal("NotFound", (await device.Get("/account")).Outcome);
    }

    [Fact]
    public async Task A_one_time_token_lets_one_device_in_once()
    {
        var (parent, child, thief) = (NewDevice(), NewDevice(), NewDevice());
        await parent.StartFamily();
        var token = (string)(await parent.Get("/nuvira/auth/one-time-token")).Json["token"]!;
        // The answer's cookie gives this device a Token of its own, with which it sees the
        // family's one child.
        Assert.Equal("ok", (await child.Get($"/nuvira/auth/token?query_token={token}")).Outcome);
        Assert.Single((await child.Get("/users")).Json.AsArray());
        Assert.Equal("Unauthorized", (await thief.Get($"/nuvira/auth/token?query_token={token}")).Outcome);

        // The first token is spent, so the time limit needs a new one: unused, but eleven minutes
        // old.
        token = (string)(await parent.Get("/nuvira/auth/one-time-token")).Json["token"]!;
        Clock.Ahead = TimeSpan.FromMinutes(11);
        Assert.Equal("Unauthorized", (await thief.Get($"/nuvira/auth/token?query_token={token}")).Outcome);
    }

    [Fact]
    public async Task The_link_in_the_mail_sets_a_new_password_once()
    {
        var device = NewDevice();
        await device.Post("/auth/register", new { email = "ann@example.org", password = "forgotten" });
        // Known and unknown addresses are both answered with ok. Only text that is no address is
        // refused.
        Assert.Equal("ok", (await device.Get("/auth/reset-password", ("email", "nobody@example.org"))).Outcome);
        Assert.Equal("Validation", (await device.Get("/auth/reset-password", ("email", "nobody"))).Outcome);
        Assert.Equal("ok", (await device.Get("/auth/reset-password", ("email", "ann@example.org"))).Outcome);

        // The files are sorted by name, and the test counts on that being the order of the
        // requests: the unknown address first, then the account's. The refused request between
        // them must not write a mail, or the indexes below would shift.
        var mails = Directory.GetFiles(Path.Combine(Options.DataFolder, "outbox")).Order().Select(File.ReadAllText).ToArray();
        // The game tells everybody that a mail waits.
        Assert.StartsWith("To: nobody@example.org", mails[0]);
        Assert.Contains("no Rovlex account", mails[0]);
        var link = Regex.Match(mails[1], @"http://\S+").Value;
        using var browser = new HttpClient();
        Assert.Contains("<form", await browser.GetStringAsync(link));
        // Sends the choice as the page's form would: to the link without its query, with the token
        // as a form field.
        Task<string> Choose(string password) => browser.PostAsync(link.Split('?')[0], new FormUrlEncodedContent(
            new Dictionary<string, string> { ["token"] = link.Split("token=")[1], ["password"] = password })).Result.Content.ReadAsStringAsync();
        // The order shows when the link is used up. A password that is too short leaves it good
        // for another try, and only the saved one spends it.
        Assert.Contains("at least", await Choose("short"));
        Assert.Contains("saved", await Choose("new-secret"));
        Assert.Contains("too old", await Choose("stolen-one"));

        Assert.Equal("Unauthorized", (await device.Post("/auth/login", new { email = "ann@example.org", password = "forgotten" })).Outcome);
        Assert.Equal("ok", (await device.Post("/auth/login", new { email = "ann@example.org", password = "new-secret" })).Outcome);
    }

    [Fact]
    public async Task Apple_and_schools_sign_in_with_what_the_services_have_signed()
    {
        var device = NewDevice();
        // The header says whether a new account is wanted: with "True" a known identity is a
        // Duplicate, with "False" an unknown one is NotFound. The function reads the variable
        // device at each call, so after the assignment below it posts from the new device.
        Task<Reply> Apple(string token, string registers) =>
            device.Post("/auth/login", new { apple_id_token = token }, ("x-sso-registration", registers));
        var mia = Services.MakeAppleIdentity("mia");
        Assert.Equal("NotFound", (await Apple(mia, "False")).Outcome);
        Assert.Equal("ok", (await Apple(mia, "True")).Outcome);
        Assert.Equal("Duplicate", (await Apple(mia, "True")).Outcome);
        Assert.Equal("ok", (await Apple(mia, "False")).Outcome);
        Assert.Equal("Unauthorized", (await Apple("eyJhbGciOiJub25lIn0.eyJzdWIiOiJtaWEifQ.", "False")).Outcome);
        // The refused token has set no cookie, so the device still holds the login of the last
        // successful call.
        Assert.Equal("mia", (string)(await device.Get("/account")).Json["apple_id"]!);

        // Who has played before registering is the same family afterwards.
        device = NewDevice();
        await device.Post("/auth/register-anonymous", new { });
        var family = (string)(await device.Get("/account")).Json["guid"]!;
        // The device already has a Token, which Send adds to this request. That is how the
        // services can tie the identity to the family that has played.
        Assert.Equal("ok", (await Apple(Services.MakeAppleIdentity("noa"), "True")).Outcome);
        Assert.Equal(family, (string)(await device.Get("/account")).Json["guid"]!);

        const string Redirect = "rovlexgame://login?deep_link_value=login_with_clever";
        var page = await new HttpClient().GetStringAsync(
            $"{Services.Address}/authorise/clever?response_type=code&redirect_uri={Uri.EscapeDataString(Redirect)}&client_id=x");
        // The page holds a link with the code, which is cut out up to the closing quote. It is
        // good for one login, so the same request is refused the second time.
        var code = Regex.Match(page, "code=([^\"]+)").Groups[1].Value;
        Task<Reply> School(string redirect) =>
            device.Post($"/auth/login?redirectUrl={Uri.EscapeDataString(redirect)}", new { clever_auth_code = code });
        Assert.Equal("ok", (await School(Redirect)).Outcome);
        Assert.Equal("Unauthorized", (await School(Redirect)).Outcome);
        Assert.Equal("clever", (string)(await device.Get("/account")).Json["account_type"]!);
    }
}
