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
        Assert.Equal("Duplicate", (await NewDevice().Post("/auth/register-anonymous", new { ddna_id = "device-1" })).Outcome);

        Restart();
        var account = (await device.Get("/account")).Json;
        Assert.Equal(("ANONYMOUS", "device-1", false), ((string)account["email"]!, (string)account["ddna_id"]!, (bool)account["has_password"]!));

        Assert.Equal("ok", (await device.Post("/auth/update", new { email = "Ann@example.org", password = "secret1", email_opt_in = true })).Outcome);
        Assert.Equal("Duplicate", (await NewDevice().Post("/auth/register", new { email = "ann@EXAMPLE.org", password = "another" })).Outcome);
        Assert.Equal("Validation", (await device.Post("/auth/update", new { email = "no address" })).Outcome);

        var other = NewDevice();
        Assert.Equal("ok", (await other.Post("/auth/login", new { email = "ann@example.org", password = "secret1", without_cookie = true })).Outcome);
        Assert.Null(other.Token);
        Assert.Equal("Unauthorized", (await other.Post("/auth/login", new { email = "ann@example.org", password = "secret2" })).Outcome);
        Assert.Equal("Unauthorized", (await other.Post("/auth/login", new { email = "bob@example.org", password = "secret1" })).Outcome);
        await other.Post("/auth/login", new { email = "ann@example.org", password = "secret1" });
        Assert.Equal((string)account["guid"]!, (string)(await other.Get("/account")).Json["guid"]!);
    }

    [Fact]
    public async Task Nobody_gets_in_without_a_good_token_or_to_a_child_of_others()
    {
        var (ann, bob) = (NewDevice(), NewDevice());
        var child = await ann.StartFamily();
        await bob.StartFamily("Bob");
        foreach (var path in new[] { $"/users/{child}", $"/nuvira/data/{child}" })
        {
            Assert.Equal("ok", (await ann.Get(path)).Outcome);
            Assert.Equal("NotFound", (await bob.Get(path)).Outcome);
        }
        Assert.Equal("NotFound", (await bob.Put($"/users/{child}", new { name = "Mine" })).Outcome);
        Assert.Equal("NotFound", (await bob.Delete($"/users/{child}")).Outcome);

        var good = ann.Token!;
        var parts = good.Split('.');
        await ann.SignInToDatabase();
        foreach (var bad in new[] { null, "x", $"{parts[0]}.{parts[1]}.", $"{parts[0]}.{bob.Token!.Split('.')[1]}.{parts[2]}", ann.IdToken })
        {
            ann.Token = bad;
            foreach (var path in new[] { "/account", "/users", $"/users/{child}", "/nuvira/data", "/nuvira/auth/one-time-token" })
                Assert.Equal("Unauthorized", (await ann.Get(path)).Outcome);
        }
        ann.Token = good;
        Clock.Ahead = TimeSpan.FromDays(4000);
        Assert.Equal("Unauthorized", (await ann.Get("/account")).Outcome);
    }

    [Fact]
    public async Task A_removed_account_is_not_found_and_leaves_nothing_behind()
    {
        var device = NewDevice();
        var child = await device.StartFamily();
        await device.SignInToDatabase(child);
        await device.Commit(new { document = $"profile-progression_v1/{child}", set = new { Coins = 5 } });
        Assert.NotNull(await device.ReadDocument($"profile-progression_v1/{child}"));

        Assert.Equal("ok", (await device.Delete("/account")).Outcome);
        Assert.Equal("ok", (await device.Commit(new { document = $"profile-progression_v1/{child}", update = new[] { new { path = new[] { "Coins" }, value = 6 } } })).Outcome);
        Assert.Null(await device.ReadDocument($"profile-progression_v1/{child}"));
        Assert.Equal("NotFound", (await device.Get("/account")).Outcome);
        Assert.Equal("Unauthorized", (await device.Get("/users")).Outcome);
    }

    [Fact]
    public async Task A_one_time_token_lets_one_device_in_once()
    {
        var (parent, child, thief) = (NewDevice(), NewDevice(), NewDevice());
        await parent.StartFamily();
        var token = (string)(await parent.Get("/nuvira/auth/one-time-token")).Json["token"]!;
        Assert.Equal("ok", (await child.Get($"/nuvira/auth/token?query_token={token}")).Outcome);
        Assert.Single((await child.Get("/users")).Json.AsArray());
        Assert.Equal("Unauthorized", (await thief.Get($"/nuvira/auth/token?query_token={token}")).Outcome);

        token = (string)(await parent.Get("/nuvira/auth/one-time-token")).Json["token"]!;
        Clock.Ahead = TimeSpan.FromMinutes(11);
        Assert.Equal("Unauthorized", (await thief.Get($"/nuvira/auth/token?query_token={token}")).Outcome);
    }

    [Fact]
    public async Task The_link_in_the_mail_sets_a_new_password_once()
    {
        var device = NewDevice();
        await device.Post("/auth/register", new { email = "ann@example.org", password = "forgotten" });
        Assert.Equal("ok", (await device.Get("/auth/reset-password", ("email", "nobody@example.org"))).Outcome);
        Assert.Equal("Validation", (await device.Get("/auth/reset-password", ("email", "nobody"))).Outcome);
        Assert.Equal("ok", (await device.Get("/auth/reset-password", ("email", "ann@example.org"))).Outcome);

        var mail = File.ReadAllText(Directory.GetFiles(Path.Combine(Options.DataFolder, "outbox")).Single());
        var link = Regex.Match(mail, @"http://\S+").Value;
        using var browser = new HttpClient();
        Assert.Contains("<form", await browser.GetStringAsync(link));
        Task<string> Choose(string password) => browser.PostAsync(link.Split('?')[0], new FormUrlEncodedContent(
            new Dictionary<string, string> { ["token"] = link.Split("token=")[1], ["password"] = password })).Result.Content.ReadAsStringAsync();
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
        Task<Reply> Apple(string token, string registers) =>
            device.Post("/auth/login", new { apple_id_token = token }, ("x-sso-registration", registers));
        var mia = Services.MakeAppleIdentity("mia");
        Assert.Equal("NotFound", (await Apple(mia, "False")).Outcome);
        Assert.Equal("ok", (await Apple(mia, "True")).Outcome);
        Assert.Equal("Duplicate", (await Apple(mia, "True")).Outcome);
        Assert.Equal("ok", (await Apple(mia, "False")).Outcome);
        Assert.Equal("Unauthorized", (await Apple("eyJhbGciOiJub25lIn0.eyJzdWIiOiJtaWEifQ.", "False")).Outcome);
        Assert.Equal("mia", (string)(await device.Get("/account")).Json["apple_id"]!);

        const string Redirect = "rovlexgame://login?deep_link_value=login_with_clever";
        var page = await new HttpClient().GetStringAsync(
            $"{Services.Address}/authorise/clever?response_type=code&redirect_uri={Uri.EscapeDataString(Redirect)}&client_id=x");
        var code = Regex.Match(page, "code=([^\"]+)").Groups[1].Value;
        Task<Reply> School(string redirect) =>
            device.Post($"/auth/login?redirectUrl={Uri.EscapeDataString(redirect)}", new { clever_auth_code = code });
        Assert.Equal("ok", (await School(Redirect)).Outcome);
        Assert.Equal("Unauthorized", (await School(Redirect)).Outcome);
        Assert.Equal("clever", (string)(await device.Get("/account")).Json["account_type"]!);
    }
}
