/*
 * Manages who is signed in to the document database on this device. The backend issues a token,
 * for the account or for one child, and SignIn hands it to the database's Auth, which holds the
 * current user. Initialize must run first, since Instance is looked up in the game loop and is
 * null until then. ProfileId is kept here apart from the sign-in, so the two can differ.
 * GetUserState asks a server function which child the present token names.
 */
using Vorn.Core.VornBackend;
using Vorn.Core.VornBackend.Generated.Model;

namespace Vorn.Core.VornCloudStore;

/// <summary>
/// GetUserState tells the last two apart by whether the token's claims name a child.
/// </summary>
public enum SignInState { NotSignedIn = 0, SignedIn = 1, SignedInWithCustomClaim = 2 }

/// <param name="CustomClaimGuid">The child that the sign-in is for, or empty.</param>
public sealed record UserState(SignInState SignInState, string CustomClaimGuid = "")
{
    public override string ToString() => $"SignInState: {SignInState}, CustomClaimGuid: {CustomClaimGuid}";
}

/// <summary>
/// Signs this device in to the document database, with tokens that the backend issues: for the account, or for one child of it.
/// </summary>
public sealed class CloudAuthVornClient
{
    private readonly DatabaseApp _app;
    private readonly AppBackendRequester _requester;

    private CloudAuthVornClient(AppBackendRequester requester, DatabaseApp app) => (_requester, _app) = (requester, app);

    public static CloudAuthVornClient? Instance => GameLoop.Current.Find<CloudAuthVornClient>();

    /// <summary>The child of the last profile sign-in; stays after a sign-out.</summary>
    public string? ProfileId { get; private set; }

    public bool IsSignedIn => _app.Auth.CurrentUser != null;
    public string AccountId => CurrentUser.UserId;

    /// <summary>
    /// Throws when nobody is signed in, so AccountId and GetIdToken need IsSignedIn to be true.
    /// </summary>
    private DatabaseUser CurrentUser => _app.Auth.CurrentUser ?? throw new InvalidOperationException("Nobody is signed in to the database.");

    private static string Ver => AppBackendRequester.kDefaultEndpointVersion;

    public static CloudAuthVornClient Initialize(AppBackendRequester requester, DatabaseApp app)
    {
        GameLoop.Current.Keep(new CloudAuthVornClient(requester, app));
        return Instance!;
    }

    public void SignOut()
    {
        Log.Info("Signing out of the document database");
        _app.Auth.SignOut();
    }

    public Task<NuviraDbTokenResponse> GetCloudStoreToken(CancellationToken ct) => GetToken($"/{Ver}/nuvira/data", ct);

    /// <summary>
    /// The id is escaped because it becomes a segment of the address path.
    /// </summary>
    public Task<NuviraDbTokenResponse> GetCloudStoreTokenWithCustomClaim(string userGuid, CancellationToken ct) =>
        GetToken($"/{Ver}/nuvira/data/{Uri.EscapeDataString(userGuid)}", ct);

    public Task<DatabaseUser> SignInWithCustomToken(NuviraDbTokenResponse token, CancellationToken ct)
    {
        // The old user goes before the new sign-in starts, so a failure leaves nobody signed in
        // rather than the previous account.
        SignOut();
        return SignIn(token, () => GetCloudStoreToken(CancellationToken.None), ct);
    }

    /// <param name="quickLoad">Leaves the present sign-in as it is.</param>
    public async Task SignInWithCustomTokenWithClaim(string userGuid, NuviraDbTokenResponse? token, bool quickLoad, CancellationToken ct)
    {
        // With quickLoad the current user stays and the token is not used, so it may be null;
        // otherwise the caller must pass one.
        if (!quickLoad)
            SignOut();
        // Set before the sign-in is awaited, so it names this child even if the sign-in then
        // fails.
        ProfileId = userGuid;
        if (!quickLoad)
            await SignIn(token!, () => GetCloudStoreTokenWithCustomClaim(userGuid, CancellationToken.None), ct);
    }

    public Task<string> GetIdToken()
    {
        // Read outside the retried call: a missing user throws at once, and each attempt asks the
        // same user.
        var user = CurrentUser;
        return RequestBehaviourCloudStore.GetDefault(retry: true, userAwaitUI: true).ExecuteRequestAsync(user.TokenAsync);
    }

    public async Task<UserState> GetUserState(CancellationToken ct)
    {
        if (!IsSignedIn)
            return new(SignInState.NotSignedIn);
        // The claims are read by a server function rather than from the token here, so this needs
        // the connection even for a user already signed in.
        var guid = await GetUserClaimsFromToken(await GetIdToken(), RequestBehaviourCloudStore.GetDefault(retry: true, userAwaitUI: true));
        ct.ThrowIfCancellationRequested();
        // No child in the claims means a sign-in for the account; ProfileId then keeps its earlier
        // value.
        if (string.IsNullOrEmpty(guid))
            return new(SignInState.SignedIn);
        ProfileId = guid;
        return new(SignInState.SignedInWithCustomClaim, guid);
    }

    /// <summary>
    /// The project id goes with each request, so that the token is asked for this database.
    /// </summary>
    private Task<NuviraDbTokenResponse> GetToken(string endPoint, CancellationToken ct) => _requester.GetAsync<NuviraDbTokenResponse>(
        endPoint, new Dictionary<string, string> { ["nuvira_db_id"] = _app.ProjectId }, RequestBehaviourVorn.GetDefault(), ct);

    private Task<DatabaseUser> SignIn(NuviraDbTokenResponse token, Func<Task<NuviraDbTokenResponse>> fetchAnother, CancellationToken ct) =>
        RequestBehaviourCloudStore.GetDefault(retry: true, userAwaitUI: true).ExecuteRequestAsync(async () =>
        {
            var user = await _app.Auth.SignInWithCustomTokenAsync(token.Token, async () => (await fetchAnother()).Token);
            // Cancellation is looked at after the sign-in has returned, so a cancelled call can
            // throw with the user already set.
            ct.ThrowIfCancellationRequested();
            return user;
        });

    private async Task<string?> GetUserClaimsFromToken(string token, RequestBehaviourCloudStore requestBehaviour)
    {
        var function = _app.Functions.GetCallable("getUserClaimsFromToken");
        return (string?)await requestBehaviour.ExecuteRequestAsync(() => function.CallAsync(token));
    }
}
