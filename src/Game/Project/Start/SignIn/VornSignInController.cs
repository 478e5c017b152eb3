/*
 * Turns the device's anonymous account into one registered by e-mail, and translates the backend's
 * answer into a SignupResult and an analytics event.
 */
using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>
/// Failed means the player has already read the reason in a popup. FailedDuplicateAccount is
/// returned without one, so telling the player is left to the caller.
/// </summary>
public enum SignupResult { AccountCreatedAndLoggedIn, Failed, FailedDuplicateAccount }

/// <summary>Gives the account that the device has made for itself an e-mail address.</summary>
public sealed class VornSignInController(ProjectAnalytics analytics, AppBackend appBackend, PopupViewController popupViewController)
{
    public async Task<SignupResult> SignUpAsync(string email, bool acceptedEmailOptIn, CancellationToken ct)
    {
        Log.Info("Attempt account registration.");
        try
        {
            await appBackend.UpdateAnonymousAccountWithEmailAsync(email, analytics.AnalyticsUserId, acceptedEmailOptIn, RequestBehaviourVorn.GetDefault(), ct);
            // Reported only after the backend has answered without an exception, so a failed
            // attempt isn't counted as a registration.
            analytics.Onboarding_AccountRegistered(SignupMethod.Email, acceptedEmailOptIn);
            return SignupResult.AccountCreatedAndLoggedIn;
        }
        catch (ValidationErrorException failure)
        {
            var message = failure.Error?.Message ?? "";
            analytics.Onboarding_AccountRegisterError(SignupMethod.Email, message);
            await popupViewController.OpenAcceptPopupAsync(message);
            return SignupResult.Failed;
        }
        catch (DuplicateErrorException)
        {
            analytics.Onboarding_AccountRegisterError(SignupMethod.Email, "already_in_use");
            return SignupResult.FailedDuplicateAccount;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // Unexpected failures are counted and then passed on to the caller. Cancellation is
            // filtered out, so it reaches the caller without being reported as an error.
            analytics.Onboarding_AccountRegisterError(SignupMethod.Email, $"{failure.GetType().Name}: {failure.Message}");
            throw;
        }
    }
}
