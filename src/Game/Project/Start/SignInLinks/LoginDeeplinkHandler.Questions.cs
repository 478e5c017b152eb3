/*
 * Decides whether a link may replace who plays here, and words what the player reads when signing
 * in fails. ProcessDeeplinkData runs before the sign-in, while the link is being consumed, and
 * wraps Compare in analytics steps. DeeplinkBI calls the error popups and ConfirmAccountAsync
 * after it has tried to sign in.
 */
namespace Vorn.Project;

/// <summary>What whoever sits at the device is asked and told about a link.</summary>
public sealed partial class LoginDeeplinkHandler
{
    public Task PopUpUnauthorizedViewAsync(DeeplinkSignInHandler handler, Action? onAccepted = null)
    {
        var (message, error) = handler switch
        {
            DeeplinkSignInHandler.Clever => (config.UnauthorizedPopupMessageCleverSignIn, "Clever login failed: Could not authorize code"),
            DeeplinkSignInHandler.ParentToChild => (config.UnauthorizedPopupMessageParentToChild, "Parent to child login failed: Could not authorize code"),
            DeeplinkSignInHandler.Wonde => (config.UnauthorizedPopupMessageWondeSignIn, "Wonde login failed: Could not authorize code"),
            DeeplinkSignInHandler.SchoolAuthToken => (config.UnauthorizedPopupMessageSchoolSignIn, "School login failed: Could not authorize code"),
            DeeplinkSignInHandler.EdLink => (config.UnauthorizedPopupMessageEdLinkSignIn, "EdLink login failed: Could not authorize code"),
            _ => (Unknown(handler), ""),
        };
        return Popups.OpenAcceptPopupAsync(message, () =>
        {
            // Runs when the message is accepted, so the error step is counted only once the player
            // has confirmed it.
            Analytics.Onboarding_WithStepError("deeplink_unauthorized", error);
            onAccepted?.Invoke();
        }, config.UnauthorizedPopupTitle);
    }

    public Task PopUpNotFoundErrorViewAsync(DeeplinkSignInHandler handler, Action? onAccepted = null) => Popups.OpenAcceptPopupAsync(handler switch
    {
        DeeplinkSignInHandler.Clever => config.NotFoundPopupMessageCleverSignin,
        DeeplinkSignInHandler.ParentToChild => config.NotFoundPopupMessageParentToChild,
        DeeplinkSignInHandler.Wonde => config.NotFoundPopupMessageWondeSignIn,
        DeeplinkSignInHandler.EdLink => config.NotFoundPopupMessageEdLinkSignIn,
        _ => Unknown(handler),
    }, onAccepted, config.NotFoundPopupTitle);

    /// <summary>
    /// Nobody here had begun to sign in: whoever sent the link would otherwise get to see what the child does from now on.
    /// False when that isn't wanted.
    /// </summary>
    public Task<bool> ConfirmAccountAsync(string accountName) =>
        Popups.OpenQueryPopupAsync(string.Format(config.SignedInMessageFormat, RichText.Escape(accountName)), config.SignedInTitle, config.SignedInAcceptButtonText, config.SignedInDeclineButtonText);

    /// <summary>
    /// Lets an unexpected handler still end in a readable message, while the log tells which one it
    /// was.
    /// </summary>
    private static string Unknown(DeeplinkSignInHandler handler)
    {
        Log.Error($"Didnt find handling for handler of type {handler}!");
        return "Something went wrong. Please try again";
    }

    /// <summary>Compares the link with who plays here. True when it may go on.</summary>
    private async Task<bool> ProcessDeeplinkData(DeeplinkSignInData data, CancellationToken ct)
    {
        Analytics.Onboarding("deeplink_data_recieved");
        // Compare takes no token, so WaitAsync is what ends the wait when a newer link cancels
        // this one. Neither accepted nor declined is reported in that case.
        var accepted = await Compare(data).WaitAsync(ct);
        Analytics.Onboarding(accepted ? "deeplink_user_accepted" : "deeplink_user_declined");
        return accepted;
    }

    /// <summary>
    /// With account A and last profile P, a link for A and P only informs and gives false, one for
    /// A and Q asks about the profile, and one for B asks about the account. With nobody signed in
    /// the answer is true at once, and DeeplinkBI may ask later instead.
    /// </summary>
    private async Task<bool> Compare(DeeplinkSignInData data)
    {
        var texts = data.DeeplinkSignInHandler == DeeplinkSignInHandler.ParentToChild ? config.NonSchoolsTexts : config.SchoolsTexts;
        if (!context.AccountController.IsLoggedIn)
        {
            Analytics.Onboarding("deeplink_no_account_signed_in");
            return true;
        }
        // A login that doesn't say whose it is counts as another account's.
        if (string.IsNullOrEmpty(data.AccountGuid) || data.AccountGuid != context.AccountController.AccountGuid)
            return await Confirm("deeplink_different_account", texts.DeeplinkWarnLogoutAccountPopupConfig);
        // Reached only for the same account. Without a remembered profile there is nothing that
        // the link could replace, so no question is needed.
        var last = ProfileLoadHelper.GetLatestLoadedProfileGuidOrNull();
        if (last == null)
        {
            Analytics.Onboarding("deeplink_no_previously_loaded_profile");
            return true;
        }
        if (!string.IsNullOrEmpty(data.ProfileGuid) && data.ProfileGuid != last)
            return await Confirm("deeplink_different_profile", texts.DeeplinkWarnSameAccountDifferentProfilePopupConfig);
        Analytics.Onboarding("deeplink_same_account_and_profile");
        await Popups.OpenAcceptPopupAsync(
            texts.DeeplinkInformUserSameAccountAndProfileText, texts.DeeplinkInformUserSameAccountAndProfileTitle, texts.DeeplinkInformUserSameAccountAndProfileAcceptButtonText);
        Analytics.Onboarding("deeplink_same_account_and_profile_accepted");
        // Nobody refused, but the link would change nothing. False makes the consumer return
        // invalid data, and DeeplinkBI then asks for an ordinary session.
        return false;
    }

    private async Task<bool> Confirm(string step, ConfirmationPopupConfig popup)
    {
        Analytics.Onboarding(step);
        // Turns the popup's two callbacks into one result that can be awaited. TrySetResult
        // ignores a second callback, where SetResult would throw.
        var answer = new TaskCompletionSource<bool>();
        Popups.OpenConfirmationPopup(popup, () => answer.TrySetResult(true), () => answer.TrySetResult(false));
        var accepted = await answer.Task;
        Analytics.Onboarding(step + (accepted ? "_accepted" : "_declined"));
        return accepted;
    }
}
