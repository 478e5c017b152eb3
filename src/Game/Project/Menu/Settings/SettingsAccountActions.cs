/*
 * Decides which account buttons the settings screen shows and what they do. Wire puts the account
 * in exactly one of three groups, school, registered or unregistered, and passes each button to
 * Offer. Logging out, registering and changing a school account ask in a popup first. The parent
 * area lies behind a password popup, and terms not yet accepted come before its overview.
 */
using Vorn.Core.VornBackend.Generated.Model;

namespace Vorn.Project;

/// <summary>The part of the settings that is for grown-ups: a family without an address, a registered family and a school each get their own buttons.</summary>
public sealed class SettingsAccountActions(
    GameScene scene, PasswordVerifyViewController gate, ParentOverviewViewController overview, SupportMailController supportMail, TermsAndConditionsController terms)
{
    private SettingsViewConfig Config => scene.Config.SettingsViewConfig;

    public void Wire(SettingsView view)
    {
        // School is asked first, so a school account with valid credentials still counts as a
        // school and not as registered. An account that is no school and has no valid credentials
        // gives false, false, true.
        var isSchool = scene.Account.IsSchoolAccount;
        var isRegistered = !isSchool && scene.Account.DoesAccountHaveValidCredentialsForCurrentPlatform;
        var isUnregistered = !isSchool && !isRegistered;
        view.SupportLinkParent!.SetActive(isRegistered);
        view.UnregisteredElements!.SetActive(isUnregistered);
        Offer(view.SupportLinkButton!, isRegistered, supportMail.SendSupportMail);
        Offer(view.ParentAreaButton!, isRegistered, OpenParentArea);
        Offer(view.RegisterButton!, isUnregistered, Register);
        // Signing out loses an unregistered account, so this popup also carries a message to
        // confirm; the school buttons only ask a plain question.
        Offer(view.AbandonAccountButton!, isUnregistered, () => scene.Popups.OpenConfirmationPopup(Config.LogOutConfirmationConfig, SignOut, null));
        Offer(view.ChangeAccountButton!, isSchool, () => scene.Popups.OpenQueryPopup(GetSchoolPopupConfig(), PerformSchoolsChangeAccount, null));
        Offer(view.LogOutButton!, isSchool, () => scene.Popups.OpenQueryPopup(Config.LogoutAccountConfirmationConfig, SignOut, null));
    }

    public PopupConfig GetSchoolPopupConfig()
    {
        // A type without a case is logged and still gets a popup, so the caller never has to deal
        // with null.
        switch (scene.Account.AccountType)
        {
            case AccountType.edlink:
                return Config.ChangeEdlinkAccountConfirmationConfig;
            case AccountType.clever:
                return Config.ChangeCleverAccountConfirmationConfig;
            case AccountType.wonde:
                return Config.ChangeWondeAccountConfirmationConfig;
            default:
                Log.Error("No appropriate school handling for " + scene.Account.AccountType);
                return Config.ChangeCleverAccountConfirmationConfig;
        }
    }

    public void PerformSchoolsChangeAccount()
    {
        // The pair tells two failures apart: no name means the account type has no case here,
        // while a name without a service means that provider is not there. A Clever account
        // without its provider logs "Clever not available".
        var (name, service) = scene.Account.AccountType switch
        {
            AccountType.edlink => ("EdLink", scene.Context.SignInProviders.SignInWithEdlinkControllerOrNull),
            AccountType.clever => ("Clever", scene.Context.SignInProviders.SignInWithCleverProviderOrNull),
            AccountType.wonde => ("Wonde", scene.Context.SignInProviders.SignInWithWondeControllerOrNull),
            _ => (null, null),
        };
        if (service != null)
            service.PerformSignIn();
        else
            Log.Error(name == null ? "No appropriate school handling for " + scene.Account.AccountType : name + " not available");
    }

    private static void Offer(VornButton button, bool isThere, Action press)
    {
        // The action is added to hidden buttons too, and it is added, not replaced. Wiring the
        // same view twice would make one press act twice.
        button.Entity.SetActive(isThere);
        button.onClick.Add(press);
    }

    private static void SignOut() => new StartNewSessionEvent(SessionActionType.SignOut, null).Raise();

    private void Register()
    {
        scene.Analytics.Onboarding("account_settings_clicked");
        scene.Popups.OpenQueryPopup(Config.AnonAccountPopupConfig, static () => new StartNewSessionEvent(SessionActionType.RegisterActiveAccount, null).Raise(), null);
    }

    private void OpenParentArea()
    {
        scene.Analytics.Onboarding("parent_area_clicked");
        // The first callback must be a plain action, so the task of entering is started there and
        // not awaited. The second leaves the parent section and then hides the latest screen.
        gate.PopupPasswordVerifyView(
            () => EnterParentArea().Forget(),
            () =>
            {
                scene.Context.ParentSection.Exit();
                scene.Screens.HideLatest();
            });
    }

    /// <summary>
    /// The overview opens only after the wait for the terms popup has ended, and that wait is given
    /// the token for quitting the app.
    /// </summary>
    private async Task EnterParentArea()
    {
        // Terms that have changed are for a parent to accept, and here one surely is.
        if (!terms.DidAcceptTermsAndContidions)
            await terms.OpenTermsAndConditionsPopupAsync(GlobalCancellationSources.ApplicationQuit.Token);
        // Choosing a child in the overview starts a new session with that child.
        overview.PopupParentOverviewView(
            scene.Screens.HideLatest, static child => new StartNewSessionEvent(SessionActionType.AppStart, child).Raise());
    }
}
