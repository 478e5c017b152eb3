/*
 * Puts typed calls in front of AppBackendRequester, which does the sending. Public methods choose
 * path, headers and body; Get, Post and Delete put the version in front and pass everything on.
 * The RequestBehaviourVorn that comes with a call governs how its failures are handled, and
 * ReturnUnauthorizedToCaller adjusts it where a refusal is an expected answer. Initialize has to
 * run before Instance is of use; it also creates the Apple manager, whose work is bound to the
 * same cancellation token.
 */
using Vorn.Core.ErrorHandling;
using Vorn.Core.VornBackend.Generated.Model;

namespace Vorn.Core.VornBackend;

/// <summary>
/// The makers' account and content service: one operation for each of its endpoints. It keeps nothing itself; who is logged in
/// is the requester's knowledge. Here: the facade as a whole and the parent's account.
/// </summary>
public sealed partial class AppBackend
{
    /// <summary>
    /// Shares its name with its type, which C# allows: instance calls go to this object, while
    /// static members such as kDefaultEndpointVersion are found through the type.
    /// </summary>
    public readonly AppBackendRequester AppBackendRequester;
    private readonly AppleSignInManager _appleSignInManager;

    private AppBackend(AppBackendRequester requester, CancellationToken ct)
    {
        AppBackendRequester = requester;
        // Where Apple sign-in is supported, this already starts a loop that runs each frame, so
        // the token should live as long as the facade does.
        _appleSignInManager = new AppleSignInManager(ct);
    }

    /// <summary>
    /// Null before Initialize and after Destroy. It is looked up in the current game loop on each
    /// access, so callers needn't store it.
    /// </summary>
    public static AppBackend? Instance => GameLoop.Current.Find<AppBackend>();
    public static string Ver => AppBackendRequester.kDefaultEndpointVersion;

    /// <summary>
    /// Derived from the requester's token payload at each call, so it follows logins and logouts
    /// without any state here.
    /// </summary>
    public bool IsLoggedIn => AccessTokenPayload != null;
    public AccessTokenPayload? AccessTokenPayload => AppBackendRequester.AccessTokenPayload;

    public static AppBackend Initialize(AppBackendRequester requester, CancellationToken ct)
    {
        GameLoop.Current.Keep(new AppBackend(requester, ct));
        return Instance!;
    }

    /// <summary>
    /// Only takes the facade out of the game loop. The Apple manager's loop doesn't notice this; it
    /// runs until the token given to Initialize is cancelled.
    /// </summary>
    public static void Destroy() => GameLoop.Current.Forget<AppBackend>();

    /// <summary>Called before the first scene.</summary>
    public static void InitializeSubsystem() => Destroy();

    public Task SignOutAsync(CancellationToken ct) => AppBackendRequester.SignOutAsync(ct);

    /// <summary>
    /// Repeats the key for each item and escapes the values, but not the key, which must therefore
    /// be fit for a query already. With key "id", the items "x" and "y&amp;z" give
    /// id=x&amp;id=y%26z; no items give an empty string.
    /// </summary>
    public static string ParamsFromArray(string key, IEnumerable<string> items) =>
        string.Join("&", items.Select(item => $"{key}={Uri.EscapeDataString(item)}"));

    public Task<LoginResponseBody> RegisterAsync(string email, string password, string? ddnaId, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Post<LoginResponseBody>("/auth/register", new RegisterRequestBody { DdnaId = ddnaId, Email = email, Password = password }, requestBehaviour, ct);

    public Task<LoginResponseBody> RegisterAnonymousAsync(string? ddnaId, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Post<LoginResponseBody>("/auth/register-anonymous", new RegisterRequestBody { DdnaId = ddnaId }, requestBehaviour, ct);

    public Task<LoginResponseBody> LogInWithEmailAsync(string email, string password, string? ddnaId, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        LogInWithEmailAsync(email, password, ddnaId, false, requestBehaviour, ct);

    /// <param name="withoutCookie">Only checks the password and leaves the device's login alone.</param>
    public Task<LoginResponseBody> LogInWithEmailAsync(
        string email, string password, string? ddnaId, bool withoutCookie, RequestBehaviourVorn requestBehaviour, CancellationToken ct)
    {
        // Has to happen before the request goes out, so that a wrong password ends up with the
        // caller. The result isn't used, so the setting is made on the caller's own object.
        ReturnUnauthorizedToCaller(requestBehaviour);
        var body = new LoginRequestBody { Email = email, Password = password, DdnaId = ddnaId, WithoutCookie = withoutCookie };
        return Post<LoginResponseBody>("/auth/login", body, requestBehaviour, ct);
    }

    /// <summary>
    /// Fills only EmailOptIn. The update methods below share one endpoint and differ in the fields
    /// they set, so a new variant needs only another body.
    /// </summary>
    public Task<LoginResponseBody> UpdateAccountWithEmailOptInAsync(bool emailOptIn, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        UpdateAsync(new PartialRegisterRequestBody { EmailOptIn = emailOptIn }, requestBehaviour, ct);

    public Task<LoginResponseBody> UpdateAnonymousAccountWithEmailAsync(
        string email, string? ddnaId, bool emailOptIn, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        UpdateAsync(new PartialRegisterRequestBody { Email = email, EmailOptIn = emailOptIn, DdnaId = ddnaId }, requestBehaviour, ct);

    /// <summary>
    /// Unlike UpdateAnonymousAccountWithEmailAsync, this leaves DdnaId unset.
    /// </summary>
    public Task<LoginResponseBody> LinkEmailToAccountAsync(string email, bool emailOptIn, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        UpdateAsync(new PartialRegisterRequestBody { Email = email, EmailOptIn = emailOptIn }, requestBehaviour, ct);

    /// <summary>
    /// Sets a password as well, but leaves EmailOptIn unset, so the parent's choice has to be sent
    /// separately.
    /// </summary>
    public Task<LoginResponseBody> UpdateAnonymousAccountWithEmailCredentialsAsync(
        string email, string password, string? ddnaId, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        UpdateAsync(new PartialRegisterRequestBody { Email = email, Password = password, DdnaId = ddnaId }, requestBehaviour, ct);

    public Task<LoginResponseBody> AccountUpdateAsync(RegisterRequestBody body, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        UpdateAsync(body, requestBehaviour, ct);

    /// <summary>
    /// Takes a ready body, as LinkAccountWithAppleAsync passes its Apple fields through here. It
    /// uses an endpoint of its own, whereas LogInWithEmailAsync sets the WithoutCookie field on the
    /// ordinary login.
    /// </summary>
    public Task<LoginResponseBody> LoginWithoutCookieAsync(LoginRequestBody body, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Post<LoginResponseBody>("/auth/oauth-without-cookie", body, requestBehaviour, ct);

    /// <summary>
    /// The address travels as a header, which keeps it out of the URL. The empty answer is hidden
    /// behind a plain Task, so callers learn only of success or an exception.
    /// </summary>
    public Task ResetPasswordAsync(string email, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Get<NoData>("/auth/reset-password", Header("email", email), requestBehaviour, ct);

    public Task<VornAccount> GetAccountDataAsync(RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        GetAccountDataAsync(null, requestBehaviour, ct);

    public Task<VornAccount> GetAccountDataAsync(IReadOnlyDictionary<string, string>? headers, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Get<VornAccount>("/account", headers, requestBehaviour, ct);

    public Task<NoData> RemoveAccount(RequestBehaviourVorn requestBehaviour, CancellationToken ct) => Delete("/account", requestBehaviour, ct);

    private Task<LoginResponseBody> UpdateAsync(BackendRecord body, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Post<LoginResponseBody>("/auth/update", body, requestBehaviour, ct);

    /// <summary>
    /// The path must begin with "/", because it is joined directly to the version: "/account"
    /// becomes the version's segment followed by "/account". Callers must not add the version
    /// themselves.
    /// </summary>
    private Task<T> Get<T>(string path, IReadOnlyDictionary<string, string>? headers, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        AppBackendRequester.GetAsync<T>($"/{Ver}{path}", headers, requestBehaviour, ct);

    private Task<T> Post<T>(string path, BackendRecord body, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        AppBackendRequester.PostAsync<T>($"/{Ver}{path}", null, body, requestBehaviour, ct);

    private Task<NoData> Delete(string path, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        AppBackendRequester.DeleteAsync<NoData>($"/{Ver}{path}", null, requestBehaviour, ct);

    /// <summary>
    /// Makes a new dictionary each time, so a caller may add more headers to it, as
    /// GetWordEngineContentAsync does.
    /// </summary>
    private static Dictionary<string, string> Header(string name, string value) => new() { [name] = value };

    private static string Escape(string pathPart) => Uri.EscapeDataString(pathPart);

    /// <summary>A refused password or code is the caller's business, not the end of the session.</summary>
    private static RequestBehaviourVorn ReturnUnauthorizedToCaller(RequestBehaviourVorn requestBehaviour) =>
        requestBehaviour.AddExceptionConfig<UnauthorizedErrorException>(ExceptionConfig.NoErrorHandling);
}
