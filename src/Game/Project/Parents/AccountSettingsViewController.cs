namespace Vorn.Project;

/// <summary>Who is signed in, and the ways out. The work itself is done by the session that is asked for here.</summary>
public sealed class AccountSettingsViewController(
    ScreenViewController screenViewController, PopupViewController popupViewController, AccountSettingsConfig config, DeleteAccountViewController deleteAccountViewController,
    SignInProviders signInProviders, AccountController accountController, ParentSection parentSection, string clientVersion)
{
    private static CancellationToken Quit => GlobalCancellationSources.ApplicationQuit.Token;

    public void OpenAccountSettingsPopup() => screenViewController.PopupTemplate(config.AccountSettingsTemplate, view => Wire(view).Forget());

    private async Task Wire(AccountSettingsView view)
    {
        view.SignOutButton.Entity.SetActive(false);
        view.DeleteAccountLinkLabel.Entity.SetActive(false);
        view.AdditionalSignInLinker.Entity.SetActive(false);
        view.AccountIdLabel.Text = accountController.IsLoggedIn ? accountController.AccountId.ToString() : "";
        view.VersionLabel.Text = clientVersion;
        view.CloseButton.onClick.Add(screenViewController.HideLatest);
        view.DeleteAccountLinkLabel.Text = config.DeleteAccountLinkData.GetAsRichTextLink();
        OnLink(view.DeleteAccountLinkHelper, config.DeleteAccountLinkData, () => deleteAccountViewController.PopupDeleteAccountView(DeleteAccount));
        view.SignOutButton.onClick.Add(() => SignOut().Forget());
        var linking = new PressedWork();
        view.AdditionalSignInLinker.SignInWithAppleButton.Button.onClick.Add(() => linking.Begin(() => HandleAppleLinkingAsync(view, Quit)));
        view.AdditionalSignInLinker.RegisterEmailLinkLabel.Text = config.RegisterEmailLinkData.GetAsRichTextLink();
        OnLink(view.AdditionalSignInLinker.RegisterEmailLinkHelper, config.RegisterEmailLinkData, () => GoToRegisterEmail().Forget());
        try
        {
            await DetermineSignedInStatusAndRefreshView(view, Quit);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            parentSection.Exit();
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
        var account = await accountController.GetAccountDataAsync(ct);
        if (!Alive(view))
            return;
        // Every account says whether it has a password; only one with an address can have use for it.
        var hasEmail = account.HasPassword != null && accountController.IsLoggedIn && AccountController.HasRealEmail(account);
        var hasApple = !string.IsNullOrEmpty(account.AppleId);
        var canLinkApple = !hasApple && signInProviders.IsAppleSignInAvailable;
        var more = view.AdditionalSignInLinker;
        more.Entity.SetActive(canLinkApple || !hasEmail);
        more.SignInWithAppleButton.Button.Interactable = true;
        more.SignInWithAppleButton.Entity.SetActive(canLinkApple);
        more.RegisterEmailLinkLabel.Entity.SetActive(!hasEmail);
        view.Link.SetLinked(hasEmail || hasApple);
        view.DeleteAccountLinkLabel.Entity.SetActive(hasEmail || hasApple);
        view.SignOutButton.Entity.SetActive(hasEmail || hasApple);
        string[] information = [hasApple && signInProviders.IsAppleSignInAvailable ? config.SignedInWithAppleText : "", RichText.Escape(account.Email ?? "")];
        view.AccountInformationLabel.Text = string.Join('\n', information.Where(line => line.Length > 0));
    }

    private async Task HandleAppleLinkingAsync(AccountSettingsView view, CancellationToken ct)
    {
        view.AdditionalSignInLinker.SignInWithAppleButton.Button.Interactable = false;
        if (await signInProviders.AppleSignInControllerOrNull!.LinkAccountWithAppleAsync(ct))
            new StartNewSessionEvent(SessionActionType.AppStart, null).Raise();
        else
            await DetermineSignedInStatusAndRefreshView(view, ct);
    }

    private async Task SignOut()
    {
        if (!await popupViewController.OpenQueryPopupAsync(config.ConfirmSignOutMessage, config.ConfirmSignOutTitle, "Sign Out", "Cancel"))
            return;
        parentSection.Exit();
        new StartNewSessionEvent(SessionActionType.SignOut, null).Raise();
    }

    private void DeleteAccount()
    {
        parentSection.Exit();
        Log.Info("User requested account deletion.");
        new StartNewSessionEvent(SessionActionType.DeleteAccount, null).Raise();
    }

    private async Task GoToRegisterEmail()
    {
        if (await popupViewController.OpenQueryPopupAsync(config.ConfirmGoToRegisterEmailMessage, config.ConfirmGoToRegisterEmailTitle, "Ok", "Cancel"))
            new StartNewSessionEvent(SessionActionType.RegisterActiveAccount, null).Raise();
    }

    private void ShowRestartSessionPopupwithMessage(string message) =>
        popupViewController.OpenAcceptPopup(message, static () => new StartNewSessionEvent(SessionActionType.AppStart, null).Raise());
}
