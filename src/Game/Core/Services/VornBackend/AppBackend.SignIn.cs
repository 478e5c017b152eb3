/*
 * Turns an outside proof of identity (Apple credentials, a school provider's code or a token) into
 * a backend login, or fetches tokens for use elsewhere. The Apple paths have two steps: the
 * platform delivers credentials under RequestBehaviourSignInWithApple, then the backend receives
 * them under RequestBehaviourVorn, so each step handles its own kind of failure. Login,
 * registration, linking and verification share the first step and differ in what they do with the
 * credentials. The school paths differ in the code field they fill and meet in
 * SignInWithSchoolAsync.
 */
using System.Text.Json.Serialization;
using Vorn.Core.VornBackend.Generated.Model;

namespace Vorn.Core.VornBackend;

/// <summary>
/// Outcomes that VerifyWithAppleAsync reports as a value. Other failures, such as a lost
/// connection, still leave it as exceptions, so a caller has to handle both.
/// </summary>
public enum AppleVerifyResult
{
    Verified = 0,
    Cancelled = 1,
    NotFound = 2,
    /// <summary>Another Apple identity than the account's.</summary>
    Mismatch = 3,
}

/// <summary>Whose identity token it is.</summary>
public sealed class IdTokenSubValue
{
    /// <summary>
    /// The token's subject claim, which VerifyWithAppleAsync compares with the account's AppleId.
    /// It stays null when the payload has no such claim.
    /// </summary>
    [JsonPropertyName("sub")] public string? SubValue { get; set; }
}

/// <summary>Ways into an account without its password: Apple, schools, and tokens that open other doors.</summary>
public sealed partial class AppBackend
{
    public const string ServicesTokenHeader = "x-services-token";
    private const string ServicesTokenPath = "/nuvira/auth/services-token";

    public Task<AppleCredentials> GetAppleCredentialsAppleAsync(RequestBehaviourSignInWithApple requestBehaviour, CancellationToken ct) =>
        requestBehaviour.ExecuteRequestAsync(() => _appleSignInManager.SignInWithAppleAsync(ct));

    /// <summary>
    /// Calls the requester directly because the Post helper sends no headers, and this request
    /// needs one: register travels as the text "True" or "False" in x-sso-registration. That header
    /// is what distinguishes registration from login here, as path and body are the same for both.
    /// </summary>
    public Task<LoginResponseBody> GetRefreshTokenWithAppleCredentialsAsync(
        AppleCredentials credentials, string? ddnaId, bool register, RequestBehaviourVorn requestBehaviour, CancellationToken ct)
    {
        var body = new LoginRequestBody { AppleAuthCode = credentials.authCode, AppleIdToken = credentials.idToken, DdnaId = ddnaId };
        return AppBackendRequester.PostAsync<LoginResponseBody>(
            $"/{Ver}/auth/login", Header("x-sso-registration", register.ToString()), body, requestBehaviour, ct);
    }

    public async Task<LoginResponseBody> PerformSignInWithAppleAsync(bool register, string? ddnaId, CancellationToken ct)
    {
        var credentials = await GetAppleCredentialsAppleAsync(RequestBehaviourSignInWithApple.GetDefault(), ct);
        return await GetRefreshTokenWithAppleCredentialsAsync(credentials, ddnaId, register, RequestBehaviourVorn.GetDefault(), ct);
    }

    public Task<LoginResponseBody> LoginWithAppleAsync(string? ddnaId, CancellationToken ct) => PerformSignInWithAppleAsync(false, ddnaId, ct);

    public Task<LoginResponseBody> RegisterWithAppleAsync(string? ddnaId, CancellationToken ct) => PerformSignInWithAppleAsync(true, ddnaId, ct);

    /// <summary>
    /// Sends the same Apple fields as a login, but through LoginWithoutCookieAsync and so to
    /// another endpoint, without the registration header.
    /// </summary>
    public async Task<LoginResponseBody> LinkAccountWithAppleAsync(string? ddnaId, CancellationToken ct)
    {
        var credentials = await GetAppleCredentialsAppleAsync(RequestBehaviourSignInWithApple.GetDefault(), ct);
        var body = new LoginRequestBody { AppleIdToken = credentials.idToken, AppleAuthCode = credentials.authCode, DdnaId = ddnaId };
        return await LoginWithoutCookieAsync(body, RequestBehaviourVorn.GetDefault(), ct);
    }

    /// <summary>Whether the person at the device is the one whose Apple identity the account has.</summary>
    public async Task<AppleVerifyResult> VerifyWithAppleAsync(string? ddnaId, CancellationToken ct)
    {
        try
        {
            var credentials = await GetAppleCredentialsAppleAsync(RequestBehaviourSignInWithApple.GetDefault(), ct);
            // Fetched only after Apple has answered, so a cancelled sign-in costs no request to
            // the backend.
            var account = await GetAccountDataAsync(RequestBehaviourVorn.GetDefault(), ct);
            var subject = JsonWebToken.ReadPayload<IdTokenSubValue>(credentials.idToken)?.SubValue;
            // Compares only when both identities are known; if either is missing, the login below
            // decides. The check has to precede that login, so that credentials of a different
            // Apple identity are never sent: account "A" with subject "B" ends here as Mismatch.
            if (!string.IsNullOrEmpty(account.AppleId) && !string.IsNullOrEmpty(subject) && account.AppleId != subject)
                return AppleVerifyResult.Mismatch;
            // The response is dropped, as only success matters: register is false, and a
            // NotFoundErrorException from here or from the account request becomes NotFound below.
            await GetRefreshTokenWithAppleCredentialsAsync(credentials, ddnaId, false, RequestBehaviourVorn.GetDefault(), ct);
            return AppleVerifyResult.Verified;
        }
        catch (SignInWithAppleException failure) when (failure.AppleError.AuthorizationErrorCode == AppleAuthorizationErrorCode.Canceled)
        {
            return AppleVerifyResult.Cancelled;
        }
        catch (NotFoundErrorException)
        {
            return AppleVerifyResult.NotFound;
        }
    }

    public string GetAppleAuthURL() => AppBackendRequester.UriFromEndPoint($"/{Ver}/auth/nuvira/apple-auth-redirect");

    /// <param name="redirectUrl">Escaped by the caller, as the provider was given it.</param>
    public Task<LoginResponseBody> SignInWithCleverAsync(string authCode, string redirectUrl, string? ddnaId, CancellationToken ct) =>
        SignInWithSchoolAsync(new LoginRequestBody { DdnaId = ddnaId, CleverAuthCode = authCode }, redirectUrl, ct);

    public Task<LoginResponseBody> SignInWithWondeAsync(string authCode, string redirectUrl, string? ddnaId, CancellationToken ct) =>
        SignInWithSchoolAsync(new LoginRequestBody { DdnaId = ddnaId, WondeAuthCode = authCode }, redirectUrl, ct);

    public Task<LoginResponseBody> SignInWithEdlinkAsync(string authCode, string redirectUrl, string? ddnaId, CancellationToken ct) =>
        SignInWithSchoolAsync(new LoginRequestBody { DdnaId = ddnaId, EdLinkAuthCode = authCode }, redirectUrl, ct);

    /// <summary>With it another device gets into this account, once.</summary>
    public Task<OneTimeTokenResponse> GetOneTimeToken(RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Get<OneTimeTokenResponse>("/nuvira/auth/one-time-token", null, requestBehaviour, ct);

    /// <summary>
    /// The token is escaped because it stands in the query, where a "+" or "&amp;" would change its
    /// meaning. A refused token comes back to the caller as an exception without the usual error
    /// handling.
    /// </summary>
    public Task<NoData> AuthenticateWithToken(string token, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Get<NoData>($"/nuvira/auth/token?query_token={Escape(token)}", null, ReturnUnauthorizedToCaller(requestBehaviour), ct);

    /// <summary>
    /// The access token goes into a header and only ddnaId into the address. Without an access
    /// token the header is still sent, with an empty value.
    /// </summary>
    public Task<ServicesTokenResponse> GetServicesTokenAsync(string ddnaId, string? accessToken, CancellationToken ct) =>
        Get<ServicesTokenResponse>(
            $"{ServicesTokenPath}?ddna_id={Escape(ddnaId)}", Header(ServicesTokenHeader, accessToken ?? ""), RequestBehaviourVorn.GetDefault(), ct);

    public Task<PlanetCorvaneTokenResponse> GetPlanetCorvaneToken(RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Get<PlanetCorvaneTokenResponse>("/auth/corvane/token", null, requestBehaviour, ct);

    /// <summary>
    /// Puts redirectUrl into the query as it stands, so it must arrive escaped. Escaping it here
    /// again would turn "%2F" into "%252F", and it would no longer match what the provider was
    /// given. An expired or refused code reaches the caller as UnauthorizedErrorException.
    /// </summary>
    private Task<LoginResponseBody> SignInWithSchoolAsync(LoginRequestBody body, string redirectUrl, CancellationToken ct) =>
        Post<LoginResponseBody>($"/auth/login?redirectUrl={redirectUrl}", body, ReturnUnauthorizedToCaller(RequestBehaviourVorn.GetDefault()), ct);
}
