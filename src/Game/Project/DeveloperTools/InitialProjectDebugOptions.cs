/*
 * Starts account, sign-in, profile and report actions by hand. Backend requests are started from
 * void options without being awaited there, carry the application's quit token, and tell how they
 * went through the log. Signing out and restarting only raise a session event; the work is done by
 * whoever listens. The three school sign-ins share one helper that picks the normal or the debug
 * way, and removing profiles goes through one method that a flag keeps to a single run at a time.
 */
using System.Buffers.Text;
using System.Text;
using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>What can be tried before anybody plays: accounts, logins that fail, profiles, reports. Text that is typed here is not kept.</summary>
public sealed class InitialProjectDebugOptions(AccountController accountController, AppBackend appBackend, string gameServerUrl, SignInProviders signInProviders)
{
    private const string kAuthentication = "X Authentication";
    private const string kProfileManagement = "X ProfileManagement";
    private const string kSentryTesting = "X Sentry-Testing";
    private const string KUtilities = "X Utilities";

    /// <summary>
    /// True from the start of a removal until its requests have ended, well or badly. It is shared
    /// by the four Remove options, so they also block each other.
    /// </summary>
    private bool _isRemovingProfile;

    /// <summary>
    /// Passed to the requests, so that those still waiting can be cancelled when the application
    /// quits.
    /// </summary>
    private static CancellationToken Quit => GlobalCancellationSources.ApplicationQuit.Token;

    /// <summary>
    /// The returned bool is dropped here; the log tells the outcome. Code that needs the result can
    /// await the static method itself.
    /// </summary>
    [Option(Category = kAuthentication)] public void Set_Default_Password() => Debug_Set_Default_Password(appBackend).Forget();

    /// <summary>Whoever has the address reads about a child, and the log may leave this computer: it says only where the report is.</summary>
    [Option(Category = kAuthentication)] public void Open_Progress_Report() => GetReport("Progress report url: ", opens: true).Forget();
    [Option(Category = kAuthentication)] public void Log_Parent_Report_URL() => GetReport("Parent report url: ", opens: false).Forget();

    [Option(Category = kAuthentication)]
    public void CreateAnonAccount()
    {
        // The work sits in a local async function so that the option can stay void. The second log
        // line is reached only if the account was created without an exception.
        Create().Forget();

        async Task Create()
        {
            Log.Info("Creating anon account");
            await accountController.CreateAnonymousAccount(Quit);
            Log.Info("Anon account created");
        }
    }

    /// <summary>The next request finds out that nobody is signed in.</summary>
    [Option(Category = kAuthentication)]
    public void SetJunkToken() => Preferences.Set(AppBackendRequester.GetPreferenceKeyFromUrl(gameServerUrl), "access_token=" + string.Join('.', new[]
    {
        """{"alg":"HS256","typ":"JWT"}""",
        """{"account_id":0,"account_guid":"00000000-0000-0000-0000-000000000000","auth_type":1,"valid_until":"2000-01-01T00:00:00Z"}""",
        "not a signature",
    }.Select(part => Base64Url.EncodeToString(Encoding.UTF8.GetBytes(part)))));

    [Option(Category = kAuthentication)]
    public void SignOut()
    {
        Log.Info("Signing out authentication client");
        new StartNewSessionEvent(SessionActionType.SignOut, null).Raise();
    }

    /// <summary>
    /// Raises the same event as signing out, but with the AppStart action, so listeners can tell
    /// the two apart.
    /// </summary>
    [Option(Category = kAuthentication)] public void RestartSession() => new StartNewSessionEvent(SessionActionType.AppStart, null).Raise();

    /// <summary>Empty for the normal way; otherwise where the page of the school service shall answer to.</summary>
    [Option(Category = kAuthentication)] public string SignInWithCleverRedirectUrl { get; set; } = "";
    /// <summary>
    /// Used only when the redirect address above is filled in. With that one empty the normal
    /// sign-in runs and this text is ignored; the same holds for the other two services.
    /// </summary>
    [Option(Category = kAuthentication)] public string SignInWithCleverOverrideClientIdOrNull { get; set; } = "";

    [Option(Category = kAuthentication)]
    public void SignInWithClever() => SignIn(
        signInProviders.SignInWithCleverProviderOrNull, SignInWithCleverRedirectUrl, SignInWithCleverOverrideClientIdOrNull, "SignInWithClever is disabled");

    [Option(Category = kAuthentication)] public string SignInWithWondeRedirectUrl { get; set; } = "";
    [Option(Category = kAuthentication)] public string SignInWithWondeOverrideClientIdOrNull { get; set; } = "";

    [Option(Category = kAuthentication)]
    public void SignInWithWonde() => SignIn(
        signInProviders.SignInWithWondeControllerOrNull, SignInWithWondeRedirectUrl, SignInWithWondeOverrideClientIdOrNull, "SignInWithWonde is disabled through config");

    [Option(Category = kAuthentication)] public string SignInWithEdlinkRedirectUrl { get; set; } = "";
    [Option(Category = kAuthentication)] public string SignInWithEdLinkOverrideClientIdOrNull { get; set; } = "";

    [Option(Category = kAuthentication)]
    public void SignInWithEdlink() => SignIn(
        signInProviders.SignInWithEdlinkControllerOrNull, SignInWithEdlinkRedirectUrl, SignInWithEdLinkOverrideClientIdOrNull, "SignInWithEdlink is disabled through config");

    /// <summary>Each writing turns it over, whatever is written.</summary>
    [Option(Category = kAuthentication)]
    public bool DebugIsSchoolAccount
    {
        get => Preferences.GetInt(AccountController.DebugIsSchoolAccountKey) == 1;
        set => Preferences.Set(AccountController.DebugIsSchoolAccountKey, DebugIsSchoolAccount ? 0 : 1);
    }

    /// <summary>
    /// Removes the key altogether, whereas the switch above always leaves a stored 0 or 1 behind.
    /// </summary>
    [Option(Category = kAuthentication)] public void ClearDebugIsSchoolAccount() => Preferences.Delete(AccountController.DebugIsSchoolAccountKey);

    /// <summary>
    /// The number is a position in the list fetched at the moment of the press, not a lasting name
    /// for a profile. After a removal the same number can mean another child.
    /// </summary>
    [Option(Category = kProfileManagement)] public void Remove_0() => RemoveProfileAtIndex(0).Forget();
    [Option(Category = kProfileManagement)] public void Remove_1() => RemoveProfileAtIndex(1).Forget();
    [Option(Category = kProfileManagement)] public void Remove_2() => RemoveProfileAtIndex(2).Forget();
    [Option(Category = kProfileManagement)] public void Remove_3() => RemoveProfileAtIndex(3).Forget();

    [Option(Category = kSentryTesting)] public void Error() => Log.Error("Test error");
    /// <summary>
    /// Thrown straight out of the option and not caught here, so it takes the path of an unhandled
    /// failure, unlike the logged error above.
    /// </summary>
    [Option(Category = kSentryTesting)] public void Exception() => throw new InvalidOperationException("Test exception");

    [Option(Category = KUtilities)] public string EmailToSendTo { get; set; } = "tester@example.com";
    [Option(Category = KUtilities)] public void SendLog() => LogProvider.SendLogToEmail(EmailToSendTo);

    /// <summary>What today's play was like on this device, as the services tell it.</summary>
    [Option(Category = KUtilities)] public void Open_Day_Of_Play() => Browser.Open($"{gameServerUrl}/events/{Preferences.GetText(ProjectAnalytics.VornTrackingUserIdKey)}");

    /// <summary>Makes the password that a developer wrote into the settings of the environment the one of the account. Without one nothing is sent.</summary>
    public static async Task<bool> Debug_Set_Default_Password(AppBackend appBackend)
    {
        // Without a login there is no account to change, so this is checked before the settings
        // are read. The payload also supplies the ids for the success message.
        if (appBackend.AccessTokenPayload is not { } login)
        {
            Log.Warning("Not logged in, can't set default password");
            return false;
        }
        // The pattern turns down both null and an empty text, so an environment without a password
        // never leads to a request.
        if (EnvironmentConfig.Current.Client.DeveloperPassword is not { Length: > 0 } password)
        {
            Log.Warning("The settings of this environment have no DeveloperPassword, can't set default password");
            return false;
        }
        try
        {
            await appBackend.AccountUpdateAsync(new() { Password = password }, RequestBehaviourVorn.GetDefault(), Quit);
            Log.Info($"Debug: Default password set for account ID : {login.AccountId} GUID : {login.AccountGuid}");
            return true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // Other failures are logged and become false, so callers need not catch them.
            // Cancellation is let through by the filter: quitting in the middle of the request is
            // not reported as an error, and an awaiting caller sees the cancellation.
            Log.Exception(failure);
            return false;
        }
    }

    private async Task GetReport(string prefix, bool opens)
    {
        var address = (await appBackend.GetProgressReportUrl(RequestBehaviourVorn.GetDefault(), Quit)).Url ?? "";
        Clipboard.Text = address;
        // GetLeftPart with Path cuts off the query and the fragment, so an address ending in
        // /report?id=5 is logged as ending in /report. The full text goes only to the clipboard
        // and, when asked for, the browser. Keep it that way when changing this line.
        Log.Info($"{prefix}{new Uri(address).GetLeftPart(UriPartial.Path)} (all of it is in the clipboard)");
        if (opens)
            Browser.Open(address);
    }

    private static void SignIn(SchoolsServiceSignInController? provider, string redirectUrl, string clientId, string isDisabled)
    {
        // The order matters: a missing provider means the service is turned off, and only a
        // warning follows. After that the redirect address alone chooses between the normal and
        // the debug sign-in.
        if (provider == null)
            Log.Warning(isDisabled);
        else if (redirectUrl == "")
            provider.PerformSignIn();
        else
            provider.DebugPerformSignIn(redirectUrl, clientId);
    }

    private async Task RemoveProfileAtIndex(int index)
    {
        if (_isRemovingProfile)
        {
            Log.Info("Processing a profile removal already. Ignoring");
            return;
        }
        // Set before the first await, so that a second press during the request already meets the
        // check above and goes away.
        _isRemovingProfile = true;
        try
        {
            var profiles = await appBackend.GetUserListAsync(RequestBehaviourVorn.GetNoErrorHandling(), Quit);
            // Positions start at 0, so with two profiles Remove_2 finds 2 >= 2 and ends without a
            // request or a message. The finally block still runs on this return.
            if (index >= profiles.Length)
                return;
            Log.Info($"Removing profile: {profiles[index].Guid}");
            await appBackend.RemoveUserAsync(profiles[index].Guid!, RequestBehaviourVorn.GetNoErrorHandling(), Quit);
        }
        finally
        {
            // Has to be in finally: if a failed or cancelled request left the flag set, later
            // removals would be ignored until this object is made anew.
            _isRemovingProfile = false;
        }
    }
}
