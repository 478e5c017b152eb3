using Vorn.Core.VornBackend.Generated.Model;

namespace Vorn.Project;

/// <summary>The part of the settings that is for grown-ups: a family without an address, a registered family and a school each get their own buttons.</summary>
public sealed class SettingsAccountActions(
    SettingsViewConfig config, ScreenViewController screenViewController, PopupViewController popupViewController, AccountController accountController,
    PasswordVerifyViewController passwordVerifyViewController, ParentOverviewViewController parentOverviewViewController, ParentSection parentSection, ProjectAnalytics analytics,
    SignInProviders signInProviders, SupportMailController supportMailController, TermsAndConditionsController termsAndConditionsController)
{
    public void Wire(SettingsView view)
    {
        var isSchool = accountController.IsSchoolAccount;
        var isRegistered = !isSchool && accountController.DoesAccountHaveValidCredentialsForCurrentPlatform;
        var isUnregistered = !isSchool && !isRegistered;
        view.SupportLinkParent!.SetActive(isRegistered);
        view.UnregisteredElements!.SetActive(isUnregistered);
        Offer(view.SupportLinkButton!, isRegistered, supportMailController.SendSupportMail);
        Offer(view.ParentAreaButton!, isRegistered, OpenParentArea);
        Offer(view.RegisterButton!, isUnregistered, Register);
        Offer(view.AbandonAccountButton!, isUnregistered, () => popupViewController.OpenConfirmationPopup(config.LogOutConfirmationConfig, SignOut, null));
        Offer(view.ChangeAccountButton!, isSchool, () => popupViewController.OpenQueryPopup(GetSchoolPopupConfig(), PerformSchoolsChangeAccount, null));
        Offer(view.LogOutButton!, isSchool, () => popupViewController.OpenQueryPopup(config.LogoutAccountConfirmationConfig, SignOut, null));
    }

    public PopupConfig GetSchoolPopupConfig()
    {
        switch (accountController.AccountType)
        {
            case AccountType.edlink:
                return config.ChangeEdlinkAccountConfirmationConfig;
            case AccountType.clever:
                return config.ChangeCleverAccountConfirmationConfig;
            case AccountType.wonde:
                return config.ChangeWondeAccountConfirmationConfig;
            default:
                Log.Error("No appropriate school handling for " + accountController.AccountType);
                return config.ChangeCleverAccountConfirmationConfig;
        }
    }

    public void PerformSchoolsChangeAccount()
    {
        var (name, service) = accountController.AccountType switch
        {
            AccountType.edlink => ("EdLink", signInProviders.SignInWithEdlinkControllerOrNull),
            AccountType.clever => ("Clever", signInProviders.SignInWithCleverProviderOrNull),
            AccountType.wonde => ("Wonde", signInProviders.SignInWithWondeControllerOrNull),
            _ => (null, null),
        };
        if (service != null)
            service.PerformSignIn();
        else
            Log.Error(name == null ? "No appropriate school handling for " + accountController.AccountType : name + " not available");
    }

    private static void Offer(VornButton button, bool isThere, Action press)
    {
        button.Entity.SetActive(isThere);
        button.onClick.Add(press);
    }

    private static void SignOut() => new StartNewSessionEvent(SessionActionType.SignOut, null).Raise();

    private void Register()
    {
        analytics.Onboarding("account_settings_clicked");
        popupViewController.OpenQueryPopup(config.AnonAccountPopupConfig, static () => new StartNewSessionEvent(SessionActionType.RegisterActiveAccount, null).Raise(), null);
    }

    private void OpenParentArea()
    {
        analytics.Onboarding("parent_area_clicked");
        passwordVerifyViewController.PopupPasswordVerifyView(
            () => EnterParentArea().Forget(),
            () =>
            {
                parentSection.Exit();
                screenViewController.HideLatest();
            });
    }

    private async Task EnterParentArea()
    {
        // Terms that have changed are for a parent to accept, and here one surely is.
        if (!termsAndConditionsController.DidAcceptTermsAndContidions)
            await termsAndConditionsController.OpenTermsAndConditionsPopupAsync(GlobalCancellationSources.ApplicationQuit.Token);
        parentOverviewViewController.PopupParentOverviewView(
            screenViewController.HideLatest, static child => new StartNewSessionEvent(SessionActionType.AppStart, child).Raise());
    }
}
