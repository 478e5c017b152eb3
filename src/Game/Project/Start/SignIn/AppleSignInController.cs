/*
 * Registers, logs in, links or verifies an account through the backend with an Apple identity, and
 * answers with true or false. The public methods share one pattern: call the backend, report to
 * analytics, and turn expected failures into a popup with its own text. Other failures go through
 * Explain, which decides whether a popup is due, and No shows it and supplies the false. Popups
 * are awaited, so the caller gets its answer only after the parent has closed them.
 */
using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>What a parent can do with an Apple identity. Every failure ends in a "no" for the screen, after it was explained here.</summary>
public sealed class AppleSignInController(
    PopupViewController popupViewController, AccountManagementMessagesConfig messages, ProjectAnalytics analytics, AppBackend appBackend)
{
    private const string LogPrefix = "AppleSignInController: ";

    public static bool IsSupported => AppleSignInManager.IsAppleSignInAvailable();

    /// <summary>
    /// True means that the account is registered, even if storing the email choice failed
    /// afterwards.
    /// </summary>
    public async Task<bool> RegisterAccountWithAppleAsync(bool acceptedEmailOptIn, CancellationToken ct)
    {
        Log.Info(LogPrefix + "Attempt account signup with given credentials.");
        try
        {
            await appBackend.RegisterWithAppleAsync(analytics.AnalyticsUserId, ct);
            analytics.Onboarding_AccountRegistered(SignupMethod.Apple, acceptedEmailOptIn);
        }
        catch (DuplicateErrorException)
        {
            Log.Info(LogPrefix + "AppleID already registered - presenting popup to user");
            analytics.Onboarding_AccountRegisterError(SignupMethod.Apple, "already_in_use");
            // Accepting raises the event for a new session from the app start. The answer is false
            // either way, because this account did not get registered.
            if (await popupViewController.OpenQueryPopupAsync(
                messages.SignInWithAppleAlreadyInUseMessage, messages.SignInWithAppleAlreadyInUseTitle,
                messages.SignInWithAppleAlreadyInUseAcceptButtonText, messages.SignInWithAppleAlreadyInUseCancelButtonText))
                new StartNewSessionEvent(SessionActionType.AppStart, null).Raise();
            return false;
        }
        catch (Exception failure)
        {
            // The method group hands Explain the matching analytics event, so that registering,
            // logging in and linking can share it.
            return await Explain(failure, analytics.Onboarding_AccountRegisterError);
        }
        try
        {
            // Has a try of its own, so that a failure here can't reach Explain and turn a finished
            // registration into a "no". Cancellation still passes to the caller.
            await appBackend.UpdateAccountWithEmailOptInAsync(acceptedEmailOptIn, RequestBehaviourVorn.GetDefault(), ct);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // The account is registered all the same.
            Log.Exception(failure);
        }
        return true;
    }

    public async Task<bool> SignInWithAppleAsync(CancellationToken ct)
    {
        Log.Info(LogPrefix + "Attempt account login with given credentials.");
        try
        {
            var login = await appBackend.LoginWithAppleAsync(analytics.AnalyticsUserId, ct);
            // Comes before the login event, so that the id is changed by the time that event is
            // reported. Without a DdnaId the current analytics id stays, and the account guid is
            // null when there is no token payload.
            analytics.ChangeUserId(login.DdnaId ?? analytics.AnalyticsUserId, appBackend.AccessTokenPayload?.AccountGuid);
            analytics.Onboarding_AccountLoggedIn(SignupMethod.Apple);
            return true;
        }
        catch (OperationCanceledException)
        {
            // Cancelling is a silent "no"; in Explain it would be reported and shown as an
            // unexpected error.
            return false;
        }
        catch (NotFoundErrorException)
        {
            // Reported before the popup, so the event doesn't wait for the parent to close it.
            analytics.Onboarding_AccountLoginError(SignupMethod.Apple, "not_found");
            Log.Info(LogPrefix + "User not found - presenting popup to user");
            return await No(messages.SignInWithAppleNotFoundErrorMessage, messages.SignInWithAppleNotFoundErrorTitle);
        }
        catch (Exception failure)
        {
            return await Explain(failure, analytics.Onboarding_AccountLoginError);
        }
    }

    public async Task<bool> LinkAccountWithAppleAsync(CancellationToken ct)
    {
        Log.Info(LogPrefix + "AttemptAccountClaim with Sign in with Apple.");
        try
        {
            await appBackend.LinkAccountWithAppleAsync(analytics.AnalyticsUserId, ct);
            analytics.Onboarding_AccountLinked(SignupMethod.Apple);
            return true;
        }
        catch (DuplicateErrorException)
        {
            Log.Info(LogPrefix + "AppleID already registered - presenting popup to user");
            analytics.Onboarding_AccountLinkError(SignupMethod.Apple, "already_in_use");
            // Only informs, while registration offers a new start in the same case.
            return await No(messages.LinkAppleAlreadyInUseMessage, messages.LinkAppleAlreadyInUseTitle);
        }
        catch (Exception failure)
        {
            return await Explain(failure, analytics.Onboarding_AccountLinkError);
        }
    }

    /// <summary>Whether the person at the device owns the account.</summary>
    public async Task<bool> VerifyWithAppleAsync(CancellationToken ct)
    {
        Log.Info(LogPrefix + "Attempt account verification with given credentials.");
        try
        {
            // Here a missing or different account comes back as a result and not as an exception,
            // so each gets its popup in the switch. Cancellation is left to the caller, unlike in
            // SignInWithAppleAsync.
            switch (await appBackend.VerifyWithAppleAsync(analytics.AnalyticsUserId, ct))
            {
                case AppleVerifyResult.Verified:
                    analytics.Onboarding("apple_verify_parent_area");
                    return true;
                case AppleVerifyResult.NotFound:
                    return await No(messages.SignInWithAppleNotFoundErrorMessage, messages.SignInWithAppleNotFoundErrorTitle);
                case AppleVerifyResult.Mismatch:
                    return await No(messages.AppleIdNotAMatchMessage, messages.AppleIdNotAMatchTitle);
                default:
                    // Any other result is a "no" without a popup.
                    return false;
            }
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // Verification has no analytics event for errors, so the report does nothing; Explain
            // still logs the failure and shows the popup.
            return await Explain(failure, static (_, _) => { });
        }
    }

    /// <summary>Whoever closes Apple's own dialog knows why.</summary>
    private Task<bool> Explain(Exception failure, Action<string, string> report)
    {
        // Stands before the check below, so that a SignInWithAppleException is reported too,
        // though it is neither logged nor shown.
        report(SignupMethod.Apple, failure.Message);
        if (failure is SignInWithAppleException)
            return Task.FromResult(false);
        Log.Exception(failure);
        return No(messages.SignInWithAppleUnexpectedErrorMessage, messages.SignInWithAppleUnexpectedErrorTitle);
    }

    /// <summary>
    /// Its result is false in every case, which lets a caller explain and refuse in one return
    /// statement.
    /// </summary>
    private async Task<bool> No(string message, string title)
    {
        await popupViewController.OpenAcceptPopupAsync(message, title);
        return false;
    }
}
