using Vorn.Core.ErrorHandling;
using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>Everything that changes who is signed in.</summary>
public sealed partial class AccountController
{
    /// <summary>An account that nobody can sign in to again until the parent registers it. It still has to be loaded.</summary>
    public async Task CreateAnonymousAccount(CancellationToken ct)
    {
        try
        {
            await RegisterAnonymously(analytics.AnalyticsUserId, RequestBehaviourVorn.GetDefault().AddExceptionConfig<DuplicateErrorException>(ExceptionConfig.NoErrorHandling), ct);
        }
        catch (DuplicateErrorException)
        {
            // The backend knows this device from an earlier account.
            await RegisterAnonymously(Guid.NewGuid().ToString(), RequestBehaviourVorn.GetDefault(), ct);
        }
    }

    /// <param name="owner">The account that the token was said to open; whoever sits here was asked about that one.</param>
    public Task LoginWithOneTimeToken(string token, CancellationToken ct, string? owner = null) => LoginWithAnalyticsAsync(SignupMethod.OneTimeToken, async () =>
    {
        await appBackend.AuthenticateWithToken(token, RequestBehaviourVorn.GetDefault(), ct);
        if (string.IsNullOrEmpty(owner) || owner == AccountGuid)
            return;
        await appBackend.SignOutAsync(ct);
        throw new OtherAccountException();
    }, ct);

    public Task LoginWithEmailPasswordAsync(string email, string password, CancellationToken ct) =>
        LoginWithAnalyticsAsync(SignupMethod.Email, () => appBackend.LogInWithEmailAsync(email, password, analytics.AnalyticsUserId, RequestBehaviourVorn.GetDefault(), ct), ct);

    public Task LoginWithCleverAsync(string authCode, string encodedRedirectUri, CancellationToken ct) =>
        LoginWithAnalyticsAsync(SignupMethod.Clever, () => appBackend.SignInWithCleverAsync(authCode, encodedRedirectUri, analytics.AnalyticsUserId, ct), ct);

    public Task LoginWithWondeAsync(string authCode, string encodedRedirectUri, CancellationToken ct) =>
        LoginWithAnalyticsAsync(SignupMethod.Wonde, () => appBackend.SignInWithWondeAsync(authCode, encodedRedirectUri, analytics.AnalyticsUserId, ct), ct);

    public Task LoginWithEdlinkAsync(string authToken, string encodedRedirectUri, CancellationToken ct) =>
        LoginWithAnalyticsAsync(SignupMethod.EdLink, () => appBackend.SignInWithEdlinkAsync(authToken, encodedRedirectUri, analytics.AnalyticsUserId, ct), ct);

    /// <summary>Whoever was signed in before is so again when this fails.</summary>
    /// <param name="loginFunc">The backend's call; it reads the analytics id after a former account has signed out.</param>
    public async Task LoginWithAnalyticsAsync(string signupMethod, Func<Task> loginFunc, CancellationToken ct)
    {
        var requester = appBackend.AppBackendRequester;
        var formerChild = ProfileLoadHelper.GetLatestLoadedProfileGuidOrNull();
        try
        {
            if (IsLoggedIn)
            {
                requester.HoldLogin();
                await SignOutAsync(mayComeBack: true, ct);
            }
            await loginFunc();
            OnReminderWishesChanged?.Invoke();
            await LoadAccountAsync(ct);
            requester.ForgetHeldLogin();
            analytics.Onboarding_AccountLoggedIn(signupMethod);
        }
        catch (Exception exception)
        {
            // The exception's own message holds the whole answer.
            if (exception is not OperationCanceledException)
                analytics.Onboarding_AccountLoginError(signupMethod, (exception as UnauthorizedErrorException)?.Error?.Message ?? exception.Message);
            if (requester.ReturnToHeldLogin())
                await ReturnToFormerAccount(formerChild, isCancelled: exception is OperationCanceledException, ct);
            throw;
        }
    }

    private async Task ReturnToFormerAccount(string? child, bool isCancelled, CancellationToken ct)
    {
        // The other one may have come as far as its documents.
        cloudAuth.SignOut();
        accountStorage.Unload();
        ProfileLoadHelper.SetLatestLoadedProfileGuid(child);
        // Whatever has interrupted the login begins with the account itself.
        if (!isCancelled)
            await LoadAccountAsync(ct);
    }

    /// <summary>Somebody else has logged in without a sign-out: the child and the documents of the former account must not stay.</summary>
    public async Task LeaveFormerAccountAsync(CancellationToken ct)
    {
        if (profileController.IsLoaded)
            await profileController.UnloadAsync(ct);
        cloudAuth.SignOut();
        accountStorage.Unload();
        ProfileLoadHelper.SetLatestLoadedProfileGuid(null);
    }

    public Task SignOutAsync(CancellationToken ct) => SignOutAsync(mayComeBack: false, ct);

    /// <param name="mayComeBack">Then what is planned to remind the family of stays for now: each day is planned only once.</param>
    private async Task SignOutAsync(bool mayComeBack, CancellationToken ct)
    {
        SentryWrapper.RemoveExtraData(AccountIdReportKey);
        Log.Info(LogPrefix + "Signing out");
        (DoesAccountHaveValidCredentialsForCurrentPlatform, Account) = (false, new());
        await profileController.UnloadAsync(ct);
        await WaitForPendingWritesAsync(ct);
        await appBackend.SignOutAsync(ct);
        accountStorage.Unload();
        if (!mayComeBack)
            OnReminderWishesChanged?.Invoke();
        ProfileLoadHelper.SetLatestLoadedProfileGuid(null);
        Preferences.Delete(DebugIsSchoolAccountKey);
        cloudAuth.SignOut();
        TermsAndConditionsLocal.RemoveAccepted();
        await authenticationHelper.SignOutAsync(PlayerAuthenticationHelper.GetAuthRequestBehaviour(), clearCredentials: true, signInAnonymously: true, ct);
        await analytics.ClearUserIdAndRestartTrackingAsync();
        await remoteConfig.ApplyRemoteConfigAsync("SignOutAsync", RemoteConfigSystem.GetRemoteConfigBehaviour(), ct);
    }

    public async Task DeleteAccount(CancellationToken ct)
    {
        analytics.ForgetMe();
        await profileController.UnloadAsync(ct);
        var children = await GetUserList(ct);
        await appBackend.RemoveAccount(RequestBehaviourVorn.GetDefault(), ct);
        await SignOutAsync(ct);
        foreach (var child in children)
            ChildTraces.Forget(child.Guid!);
    }

    private async Task RegisterAnonymously(string analyticsId, RequestBehaviourVorn behaviour, CancellationToken ct)
    {
        await appBackend.RegisterAnonymousAsync(analyticsId, behaviour, ct);
        analytics.ChangeUserId(analyticsId, AccountGuid);
        await authenticationHelper.LinkAccountAsync(analytics.AnalyticsUserId, ct);
    }
}

/// <summary>A link has opened another account than the one that it names.</summary>
public sealed class OtherAccountException() : Exception("The link opened another account than it names");
