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
        return popupViewController.OpenAcceptPopupAsync(message, () =>
        {
            analytics.Onboarding_WithStepError("deeplink_unauthorized", error);
            onAccepted?.Invoke();
        }, config.UnauthorizedPopupTitle);
    }

    public Task PopUpNotFoundErrorViewAsync(DeeplinkSignInHandler handler, Action? onAccepted = null) => popupViewController.OpenAcceptPopupAsync(handler switch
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
        popupViewController.OpenQueryPopupAsync(string.Format(config.SignedInMessageFormat, RichText.Escape(accountName)), config.SignedInTitle, config.SignedInAcceptButtonText, config.SignedInDeclineButtonText);

    private static string Unknown(DeeplinkSignInHandler handler)
    {
        Log.Error($"Didnt find handling for handler of type {handler}!");
        return "Something went wrong. Please try again";
    }

    /// <summary>Compares the link with who plays here. True when it may go on.</summary>
    private async Task<bool> ProcessDeeplinkData(DeeplinkSignInData data, CancellationToken ct)
    {
        analytics.Onboarding("deeplink_data_recieved");
        var accepted = await Compare(data).WaitAsync(ct);
        analytics.Onboarding(accepted ? "deeplink_user_accepted" : "deeplink_user_declined");
        return accepted;
    }

    private async Task<bool> Compare(DeeplinkSignInData data)
    {
        var texts = data.DeeplinkSignInHandler == DeeplinkSignInHandler.ParentToChild ? config.NonSchoolsTexts : config.SchoolsTexts;
        if (!accountController.IsLoggedIn)
        {
            analytics.Onboarding("deeplink_no_account_signed_in");
            return true;
        }
        // A login that doesn't say whose it is counts as another account's.
        if (string.IsNullOrEmpty(data.AccountGuid) || data.AccountGuid != accountController.AccountGuid)
            return await Confirm("deeplink_different_account", texts.DeeplinkWarnLogoutAccountPopupConfig);
        var last = ProfileLoadHelper.GetLatestLoadedProfileGuidOrNull();
        if (last == null)
        {
            analytics.Onboarding("deeplink_no_previously_loaded_profile");
            return true;
        }
        if (!string.IsNullOrEmpty(data.ProfileGuid) && data.ProfileGuid != last)
            return await Confirm("deeplink_different_profile", texts.DeeplinkWarnSameAccountDifferentProfilePopupConfig);
        analytics.Onboarding("deeplink_same_account_and_profile");
        await popupViewController.OpenAcceptPopupAsync(
            texts.DeeplinkInformUserSameAccountAndProfileText, texts.DeeplinkInformUserSameAccountAndProfileTitle, texts.DeeplinkInformUserSameAccountAndProfileAcceptButtonText);
        analytics.Onboarding("deeplink_same_account_and_profile_accepted");
        return false;
    }

    private async Task<bool> Confirm(string step, ConfirmationPopupConfig popup)
    {
        analytics.Onboarding(step);
        var answer = new TaskCompletionSource<bool>();
        popupViewController.OpenConfirmationPopup(popup, () => answer.TrySetResult(true), () => answer.TrySetResult(false));
        var accepted = await answer.Task;
        analytics.Onboarding(step + (accepted ? "_accepted" : "_declined"));
        return accepted;
    }
}
