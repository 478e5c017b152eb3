/*
 * Fills the account popup and leads from it into new sessions. Wire connects the buttons and links
 * first and then waits for the account data, from which DetermineSignedInStatusAndRefreshView
 * decides which ways are offered. Signing out, deleting, registering an email and a successful
 * Apple link all end by raising StartNewSessionEvent with a matching action. An unexpected failure
 * while the data loads leaves the parent section and offers a restart.
 */
namespace Vorn.Project;

/// <summary>Who is signed in, and the ways out. The work itself is done by the session that is asked for here.</summary>
public sealed class AccountSettingsViewController(GameScene scene, DeleteAccountViewController deleteAccount)
{
    private static CancellationToken Quit => GlobalCancellationSources.ApplicationQuit.Token;

    private AccountSettingsConfig Config => scene.Config.AccountSettingsConfig;
    private SignInProviders SignIn => scene.Context.SignInProviders;

    public void OpenAccountSettingsPopup() => scene.Screens.PopupTemplate(Config.AccountSettingsTemplate, view => Wire(view).Forget());

    private async Task Wire(AccountSettingsView view)
    {
        // Hidden until the account data is there, so that nothing is offered which may not apply
        // to this account.
        view.SignOutButton.Entity.SetActive(false);
        view.DeleteAccountLinkLabel.Entity.SetActive(false);
        view.AdditionalSignInLinker.Entity.SetActive(false);
        view.AccountIdLabel.Text = scene.Account.IsLoggedIn ? scene.Account.AccountId.ToString() : "";
        view.VersionLabel.Text = scene.Context.BuildInfo.AsLongVersion;
        view.CloseButton.onClick.Add(scene.Screens.HideLatest);
        view.DeleteAccountLinkLabel.Text = Config.DeleteAccountLinkData.GetAsRichTextLink();
        // The link only opens a further popup; DeleteAccount runs when its delete button is
        // pressed.
        OnLink(view.DeleteAccountLinkHelper, Config.DeleteAccountLinkData, () => deleteAccount.PopupDeleteAccountView(DeleteAccount));
        view.SignOutButton.onClick.Add(() => SignOut().Forget());
        var linking = new PressedWork();
        view.AdditionalSignInLinker.SignInWithAppleButton.Button.onClick.Add(() => linking.Begin(() => HandleAppleLinkingAsync(view, Quit)));
        view.AdditionalSignInLinker.RegisterEmailLinkLabel.Text = Config.RegisterEmailLinkData.GetAsRichTextLink();
        OnLink(view.AdditionalSignInLinker.RegisterEmailLinkHelper, Config.RegisterEmailLinkData, () => GoToRegisterEmail().Forget());
        try
        {
            // Cancellation, as when the application quits, passes the filter below and shows no
            // error popup.
            await DetermineSignedInStatusAndRefreshView(view, Quit);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            scene.Context.ParentSection.Exit();
            ShowRestartSessionPopupwithMessage("App encountered an unforeseen error.");
        }
    }

    private static void OnLink(RichTextLinkHelper helper, LinkData expected, Action follow) => helper.OnNonUrlLinkClicked!.Add(link =>
    {
        if (link == expected.Link)
            follow();
        else
            Log.Error("Unhandled link: " + link);
    });

    private async Task DetermineSignedInStatusAndRefreshView(AccountSettingsView view, CancellationToken ct)
    {
        var account = await scene.Account.GetAccountDataAsync(ct);
        // The popup may have been closed during the wait, and its widgets must not be touched
        // then.
        if (!Alive(view))
            return;
        // Every account says whether it has a password; only one with an address can have use for it.
        var hasEmail = account.HasPassword != null && scene.Account.IsLoggedIn && AccountController.HasRealEmail(account);
        var hasApple = !string.IsNullOrEmpty(account.AppleId);
        var canLinkApple = !hasApple && SignIn.IsAppleSignInAvailable;
        var more = view.AdditionalSignInLinker;
        // Shown if at least one way is left to add. With Apple linked and no email only the
        // register link appears; with an email and Apple available but not linked, only the Apple
        // button; with both linked, nothing.
        more.Entity.SetActive(canLinkApple || !hasEmail);
        // HandleAppleLinkingAsync switches the button off and comes back here when linking did not
        // succeed, so it has to be made usable again.
        more.SignInWithAppleButton.Button.Interactable = true;
        more.SignInWithAppleButton.Entity.SetActive(canLinkApple);
        more.RegisterEmailLinkLabel.Entity.SetActive(!hasEmail);
        view.Link.SetLinked(hasEmail || hasApple);
        // An account with neither email nor Apple gets no sign-out and no deletion, only the ways
        // to link it.
        view.DeleteAccountLinkLabel.Entity.SetActive(hasEmail || hasApple);
        view.SignOutButton.Entity.SetActive(hasEmail || hasApple);
        // Empty parts are dropped before joining, so an email alone stands without a blank line
        // above it. It is escaped so that its characters are not read as rich text.
        string[] information = [hasApple && SignIn.IsAppleSignInAvailable ? Config.SignedInWithAppleText : "", RichText.Escape(scene.Account.AccountEmail ?? "")];
        view.AccountInformationLabel.Text = string.Join('\n', information.Where(line => line.Length > 0));
    }

    private async Task HandleAppleLinkingAsync(AccountSettingsView view, CancellationToken ct)
    {
        // Switched off before the wait, so that the button cannot be pressed again meanwhile.
        // After success it stays off, since a new session begins.
        view.AdditionalSignInLinker.SignInWithAppleButton.Button.Interactable = false;
        if (await SignIn.AppleSignInControllerOrNull!.LinkAccountWithAppleAsync(ct))
            new StartNewSessionEvent(SessionActionType.AppStart, null).Raise();
        else
            await DetermineSignedInStatusAndRefreshView(view, ct);
    }

    private async Task SignOut()
    {
        if (!await scene.Popups.OpenQueryPopupAsync(Config.ConfirmSignOutMessage, Config.ConfirmSignOutTitle, "Sign Out", "Cancel"))
            return;
        scene.Context.ParentSection.Exit();
        new StartNewSessionEvent(SessionActionType.SignOut, null).Raise();
    }

    /// <summary>
    /// Asks nothing more, because the popup that calls it has already told what will be lost.
    /// </summary>
    private void DeleteAccount()
    {
        scene.Context.ParentSection.Exit();
        Log.Info("User requested account deletion.");
        new StartNewSessionEvent(SessionActionType.DeleteAccount, null).Raise();
    }

    private async Task GoToRegisterEmail()
    {
        if (await scene.Popups.OpenQueryPopupAsync(Config.ConfirmGoToRegisterEmailMessage, Config.ConfirmGoToRegisterEmailTitle, "Ok", "Cancel"))
            new StartNewSessionEvent(SessionActionType.RegisterActiveAccount, null).Raise();
    }

    private void ShowRestartSessionPopupwithMessage(string message) =>
        scene.Popups.OpenAcceptPopup(message, static () => new StartNewSessionEvent(SessionActionType.AppStart, null).Raise());
}
