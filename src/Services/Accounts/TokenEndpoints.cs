/*
 * Lets a logged-in account obtain further tokens, and turns a one-time secret into a login on
 * another device. Handlers that take a Caller refuse whoever is logged out while the parameter is
 * bound, before their own code runs. MakeOneTimeToken puts the account's guid into a voucher under
 * HandOver, and UseOneTimeToken takes it out under the same purpose and sets the cookie.
 */
namespace Vorn.Services;

internal sealed record TokenAnswer(string Token);

internal sealed record ServicesTokenAnswer(string AccessToken, string SessionToken);

/// <summary>Tokens with which a logged-in account opens other doors.</summary>
internal sealed class TokenEndpoints(Database database, Logins logins, Vouchers vouchers, Tokens tokens, DatabaseSignIn signIn)
{
    private const string HandOver = "hand-over";

    public void Map(IEndpointRouteBuilder api)
    {
        api.MapGet("/nuvira/auth/one-time-token", MakeOneTimeToken);
        api.MapGet("/nuvira/auth/token", UseOneTimeToken);
        api.MapGet("/nuvira/auth/services-token", (Caller caller) => Answer.CamelJson(MakeServicesTokens(caller)));
        api.MapGet("/auth/corvane/token", (Caller caller) => Answer.Json(new { Token = Sign(caller, "corvane"), IdToken = Sign(caller, "corvane-id") }));
        api.MapGet("/nuvira/data", (Caller caller) => Answer.Json(new TokenAnswer(signIn.MakeSignInToken(caller.Account))));
        api.MapGet("/nuvira/data/{guid}", (Caller caller, CallersChild child) =>
            Answer.Json(new TokenAnswer(signIn.MakeSignInToken(caller.Account, child.Child))));
    }

    /// <summary>With it the parent lets the child's device into the account.</summary>
    private async Task<IResult> MakeOneTimeToken(Caller caller) =>
        Answer.Json(new TokenAnswer(await vouchers.Make(HandOver, caller.Account.Guid, TimeSpan.FromMinutes(10))));

    /// <summary>
    /// Takes no Caller, as the device has no login yet: the voucher alone decides which account it
    /// enters.
    /// </summary>
    private async Task<IResult> UseOneTimeToken(HttpRequest request)
    {
        var guid = await vouchers.Take(HandOver, request.Query["query_token"].ToString());
        // Without a valid voucher the guid is null and equals no row, so it is refused just like
        // an account removed meanwhile.
        var account = database.Read(connection => connection.First($"SELECT * FROM accounts WHERE guid = {guid}", Account.Read))
            ?? throw new ServiceFailure(FailureType.Unauthorized, "This link is not valid any more. Please make a new one.");
        logins.SetCookie(request.HttpContext, account);
        return Answer.Nothing;
    }

    private ServicesTokenAnswer MakeServicesTokens(Caller caller) => new(Sign(caller, "services"), Sign(caller, "services-session"));

    /// <summary>
    /// The purpose becomes the token's audience, so Tokens.Read refuses a "services" token where
    /// "services-session" is asked for.
    /// </summary>
    private string Sign(Caller caller, string purpose) =>
        tokens.Sign(purpose, TimeSpan.FromHours(12), new() { ["sub"] = caller.Account.Guid });
}
