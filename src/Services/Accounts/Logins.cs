using System.Globalization;

namespace Vorn.Services;

internal sealed record LoginAnswer(string Token, bool DidRegister, string? DdnaId);

/// <summary>Gives out the cookie that keeps a device logged in, and reads it back from a request.</summary>
internal sealed class Logins(Tokens tokens, TimeProvider clock)
{
    private const string Purpose = "login";

    // An anonymous family has nothing but this token to come back with, so it lasts as long as the device may.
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

    /// <summary>The number of the account that is logged in.</summary>
    public long Read(HttpRequest request) =>
        (tokens.Read(Purpose, request.Headers["x-access-token"]) ?? throw ServiceFailure.LoggedOut()).GetProperty("account_id").GetInt64();

    private string MakeToken(HttpContext http, Account account) => tokens.Sign(Purpose, Lifetime, new()
    {
        ["app_id"] = int.TryParse(http.Request.Headers["x-app-id"], NumberStyles.None, CultureInfo.InvariantCulture, out var app) ? app : 0,
        ["account_id"] = account.Id,
        ["account_guid"] = account.Guid,
        ["sub"] = account.Guid,
        ["auth_type"] = (int)account.AuthType,
        ["valid_until"] = clock.GetUtcNow().Add(Lifetime).UtcDateTime,
        ["p"] = account.Roles.Split(' ', StringSplitOptions.RemoveEmptyEntries),
    });
}
