using System.Globalization;
using System.Text.Json;

namespace Vorn.Services;

internal sealed record LoginAnswer(string Token, bool DidRegister, string? DdnaId);

/// <summary>Gives out the cookie that keeps a device logged in, and reads it back from a request.</summary>
internal sealed class Logins(Database database, Tokens tokens, TimeProvider clock, Switches switches)
{
    private const string Purpose = "login";
    private static readonly TimeSpan Lifetime = TimeSpan.FromDays(3650);

    public IResult Welcome(HttpContext http, Account account, bool registered = false, bool withoutCookie = false)
    {
        var token = withoutCookie ? MakeToken(http, account) : SetCookie(http, account);
        return Answer.Json(new LoginAnswer(token, registered, account.AnalyticsId));
    }

    public string SetCookie(HttpContext http, Account account)
    {
        var token = MakeToken(http, account);
        http.Response.Headers.SetCookie = $"access_token={token}; Path=/; HttpOnly";
        return token;
    }

    /// <summary>The account that is logged in. None when it has been removed; whoever isn't logged in is refused.</summary>
    public Account? Find(HttpRequest request)
    {
        if (switches.TakeRefusedLogin() || Read(request) is not { } claims)
            throw ServiceFailure.LoggedOut();
        var account = database.Read(connection => Account.Find(connection, claims.GetProperty("account_guid").GetString()!));
        return account == null || Holds(claims, account) ? account : throw ServiceFailure.LoggedOut();
    }

    /// <summary>Tells this login from all others of the account. None when nobody is logged in.</summary>
    public string? IdOf(HttpRequest request) => Read(request) is { } claims ? Text(claims, "login") : null;

    private JsonElement? Read(HttpRequest request) => tokens.Read(Purpose, request.Headers["x-access-token"]);

    /// <summary>A new password ends all logins but the one that asked for it.</summary>
    private static bool Holds(JsonElement claims, Account account) =>
        (claims.TryGetProperty("at", out var at) ? at.GetInt64() : 0) >= account.LoginsFrom.Ticks
        || (account.KeptLogin is { } kept && kept == Text(claims, "login"));

    private static string? Text(JsonElement claims, string name) => claims.TryGetProperty(name, out var value) ? value.GetString() : null;

    private string MakeToken(HttpContext http, Account account)
    {
        // An anonymous family has nothing but this token to come back with.
        TimeSpan? lifetime = account.AuthType == AuthType.Anonymous ? null : Lifetime;
        var now = clock.GetUtcNow();
        return tokens.Sign(Purpose, lifetime, new()
        {
            ["app_id"] = int.TryParse(http.Request.Headers["x-app-id"], NumberStyles.None, CultureInfo.InvariantCulture, out var app) ? app : 0,
            ["account_id"] = account.Id,
            ["account_guid"] = account.Guid,
            ["sub"] = account.Guid,
            ["auth_type"] = (int)account.AuthType,
            ["valid_until"] = (lifetime == null ? now.AddYears(1000) : now + lifetime.Value).UtcDateTime,
            ["p"] = account.Roles.Split(' ', StringSplitOptions.RemoveEmptyEntries),
            ["login"] = Guid.NewGuid().ToString("N"),
            // Somebody may have set the clock back since the last new password.
            ["at"] = Math.Max(now.UtcTicks, account.LoginsFrom.Ticks),
        });
    }
}
