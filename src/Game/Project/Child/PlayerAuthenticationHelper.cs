/*
 * Signs the player of the online services in and out, anonymously or with tokens that the backend
 * gives for an account. A new account is linked to the player already signed in, while
 * ReSignInForCurrentUserAsync drops that player and takes the account's own. The sign-in state is
 * held by OnlinePlayer, not here.
 */
using Vorn.Core.ErrorHandling;
using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>Keeps the player of the online services in step with the parent's account.</summary>
public sealed class PlayerAuthenticationHelper(AppBackend appBackend)
{
    public static RequestBehaviourVorn GetAuthRequestBehaviour()
    {
        const ExceptionConfigFlags All = ExceptionConfigFlags.LogError | ExceptionConfigFlags.ShowErrorToUser | ExceptionConfigFlags.Retry;
        // The same texts and retry serve both exceptions; others keep the behaviour of
        // GetNoErrorHandling.
        var again = ExceptionConfig.FlagsWithTexts(All, "Something went wrong. Please try again!", "Retry");
        return RequestBehaviourVorn.GetNoErrorHandling().AddExceptionConfig<PlayerSignInException>(again).AddExceptionConfig<PlayerRequestException>(again);
    }

    public Task SignInUserAnonymouslyAsync(RequestBehaviourVorn requestBehaviour, CancellationToken ct) => requestBehaviour.ExecuteRequestAsync(async () =>
    {
        Log.Info("PlayerAuthenticationHelper: signing in as anon!");
        await OnlinePlayer.SignInAnonymously();
        // The sign-in takes no token, so cancelling is noticed only after it: the caller gets an
        // exception although the player may be signed in.
        ct.ThrowIfCancellationRequested();
        Log.Info("PlayerAuthenticationHelper: successfully signed in as anon!");
        return true;
    });

    /// <summary>Tells the backend which player belongs to the new account.</summary>
    public async Task LinkAccountAsync(string analyticsUserId, CancellationToken ct)
    {
        // Called for its effect on the backend; the tokens in the answer aren't used, as the
        // player stays the same. A player must be signed in already to have an access token.
        await appBackend.GetServicesTokenAsync(analyticsUserId, OnlinePlayer.AccessToken, ct);
        ct.ThrowIfCancellationRequested();
    }

    public async Task ReSignInForCurrentUserAsync(string analyticsUserId, CancellationToken ct)
    {
        // The former player is forgotten before the request, so when that fails or is cancelled,
        // nobody is signed in.
        OnlinePlayer.SignOut(forgetPlayer: true);
        var token = await appBackend.GetServicesTokenAsync(analyticsUserId, "", ct);
        ct.ThrowIfCancellationRequested();
        await OnlinePlayer.SignIn(token.AccessToken ?? "", token.SessionToken ?? "");
    }

    public async Task SignOutAsync(RequestBehaviourVorn requestBehaviour, bool clearCredentials, bool signInAnonymously, CancellationToken ct)
    {
        // Happens whatever the token says; ct and requestBehaviour matter only for the anonymous
        // sign-in that may follow.
        OnlinePlayer.SignOut(clearCredentials);
        if (signInAnonymously)
            await SignInUserAnonymouslyAsync(requestBehaviour, ct);
    }
}
