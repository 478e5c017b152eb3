/*
 * Holds what is known of the present login. Two sources feed it: the access token, which gives ids
 * and roles as soon as somebody has logged in, and Account, which is empty until it is fetched
 * from the backend. LoadAccountAsync joins them after a login: it fetches the account, signs in to
 * the cloud database, loads the account's document and then brings terms, authentication and
 * remote configuration in line. Signing out puts an empty Account back.
 */
using Vorn.Core.VornBackend;
using Vorn.Core.VornBackend.Generated.Model;
using Vorn.Core.VornCloudStore;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Owns the parent's account on this device: who is signed in, in which role, and the settings kept with the account.</summary>
public sealed partial class AccountController(
    ProfileController profileController, ProjectAnalytics analytics, CloudAuthVornClient cloudAuth, AccountStorage accountStorage,
    CloudDocumentDataManager documentDataManager, AppBackend appBackend, PlayerAuthenticationHelper authenticationHelper, RemoteConfigSystem remoteConfig)
{
    public const string DebugIsSchoolAccountKey = "DebugIsSchoolAccount";
    private const string AccountIdReportKey = "accountID";
    private const string LogPrefix = "Account: ";

    /// <summary>The terms that this program asks for.</summary>
    public const string TermsVersion = "0.0.1";

    /// <summary>
    /// An empty account stands for none, so readers need no null check; IsLoaded tests its Guid.
    /// </summary>
    public VornAccount Account { get; private set; } = new();
    public string? AccountEmail => HasRealEmail(Account) ? Account.Email : null;

    /// <summary>By what a person knows which account it is.</summary>
    public string ReadableName => AccountEmail ?? $"{(AccountType == AccountType.halvery ? "account" : AccountType + " account")} {AccountId}";

    public AccountType AccountType => Account.AccountType ?? AccountType.halvery;
    public AccessTokenPayload? AccessTokenPayload => appBackend.AccessTokenPayload;
    /// <summary>
    /// Can be true while IsLoaded is still false: the token is there after the login, the account
    /// only after GetAccountDataAsync.
    /// </summary>
    public bool IsLoggedIn => AccessTokenPayload != null;
    public bool IsLoaded => !string.IsNullOrEmpty(Account.Guid);
    public int AccountId => AccessTokenPayload?.AccountId ?? 0;
    public string? AccountGuid => AccessTokenPayload?.AccountGuid;
    public bool IsSchoolAccount => CheckIfSchoolAccount();

    /// <summary>Whether the parent could sign in again on this kind of device.</summary>
    public bool DoesAccountHaveValidCredentialsForCurrentPlatform { get; private set; } = true;

    /// <summary>Brings everything that depends on the account in line with the present login.</summary>
    public async Task LoadAccountAsync(CancellationToken ct)
    {
        Log.Info($"{LogPrefix}Loading account. WasAlreadyLoaded={IsLoaded}");
        // Comes first because it fills Account, from which AccountType is read further down.
        var account = await GetAccountDataAsync(ct);
        SentryWrapper.SetExtraData(AccountIdReportKey, account.Guid ?? "");
        analytics.ChangeUserId(account.DdnaId ?? analytics.AnalyticsUserId, AccountGuid);
        // An existing database login is kept, and the document is then loaded under its id.
        // Whoever switches accounts therefore has to sign out of cloudAuth before this runs, as
        // the sign-out and LeaveFormerAccountAsync do.
        if (!cloudAuth.IsSignedIn)
        {
            Log.Info(LogPrefix + "SignIn with custom claim");
            await cloudAuth.SignInWithCustomToken(await cloudAuth.GetCloudStoreToken(ct), ct);
        }
        Log.Info(LogPrefix + "Loading remote account data");
        // Has to precede the questions about the terms, which are answered from this document once
        // it is there.
        await accountStorage.Load(cloudAuth.AccountId);
        // Accepted on the device before there was an account to keep it.
        if (TermsAndConditionsLocal.AcceptedVersion == TermsVersion && !DidAcceptTermsAndConditions(TermsVersion))
            SetTermsAndConditionsVersionAccepted(TermsVersion);
        // Asked after the device's acceptance has been carried over, so that consent given before
        // the login counts.
        MobileAttribution.SetConsent(DidAcceptTermsAndConditions(TermsVersion));
        await authenticationHelper.ReSignInForCurrentUserAsync(analytics.AnalyticsUserId, ct);
        await remoteConfig.ApplyRemoteConfigAsync("abTesting_account_loaded", RemoteConfigSystem.GetRemoteConfigBehaviour(), ct);
        analytics.Onboarding("loaded_account_type", AccountType.ToString());
    }

    /// <summary>
    /// Replaces Account and derives the credentials flag from it. When the request throws, both
    /// keep their former values.
    /// </summary>
    public async Task<VornAccount> GetAccountDataAsync(CancellationToken ct)
    {
        Account = await appBackend.GetAccountDataAsync(RequestBehaviourVorn.GetDefault(), ct);
        DoesAccountHaveValidCredentialsForCurrentPlatform = DoesAccountHaveSignInCredentialsForPlatform(Account);
        return Account;
    }

    public Task<VornUser[]> GetUserList(CancellationToken ct) => appBackend.GetUserListAsync(RequestBehaviourVorn.GetDefault(), ct);

    /// <summary>
    /// An Apple id counts only on iOS, while a real email counts on every platform.
    /// </summary>
    public static bool DoesAccountHaveSignInCredentialsForPlatform(VornAccount account) =>
        HasRealEmail(account) || PlatformDetectionUtilities.IsIOSPlatform() && !string.IsNullOrEmpty(account.AppleId);

    /// <summary>
    /// The backend's "ANONYMOUS" is treated like a missing email.
    /// </summary>
    public static bool HasRealEmail(VornAccount account) => !string.IsNullOrEmpty(account.Email) && account.Email != "ANONYMOUS";

    /// <summary>
    /// The preference set to 1 decides alone; otherwise one matching role is enough, and without a
    /// token or roles the answer is false.
    /// </summary>
    public bool CheckIfSchoolAccount() =>
        Preferences.GetInt(DebugIsSchoolAccountKey) == 1 || GetUserRoles().Any(role => role is "TEACHER" or "STUDENT");

    public string GetUserRolesString() => string.Join(",", GetUserRoles());

    /// <summary>
    /// The wait itself does not get the token, so a cancellation takes effect only once the wait
    /// has ended.
    /// </summary>
    public async Task WaitForPendingWritesAsync(CancellationToken ct)
    {
        await documentDataManager.WaitForPendingWritesAsync(RequestBehaviourCloudStore.GetDefault(retry: true, userAwaitUI: true));
        ct.ThrowIfCancellationRequested();
    }

    private string[] GetUserRoles()
    {
        if (AccessTokenPayload is not { } payload)
            Log.Error(LogPrefix + "AccessTokenPayload not yet set");
        else if (payload.UserRoles is { } roles)
            return roles;
        else
            Log.Warning(LogPrefix + "No user roles contained in the accesstoken");
        return [];
    }
}
