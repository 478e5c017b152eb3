namespace Vorn.Project;

public enum ExistingAccountViewResult { GoBack, LoggedIn, GoToSignInWithEmail, GoToExistingSchoolAccount, GoToGetStarted, GoToSignup }

public sealed class ExistingAccountViewController(
    ScreenViewController screenViewController, ExistingAccountView template, ExistingAccountViewConfig config, SignInProviders signInProviders, AccountController accountController)
{
    /// <summary>Then the way of new families leads to its registration, and not to another account.</summary>
    private bool IsAccountPresent => accountController.IsLoaded || accountController.IsLoggedIn;

    public Task<ExistingAccountViewResult> OpenExistingAccountViewAsync(CancellationToken ct) =>
        screenViewController.AskAsync<ExistingAccountView, ExistingAccountViewResult>(template, (view, answer) =>
        {
            view.ViewHeaderText.Text = config.ExistingAccountLoginHeaderText;
            view.PersonalLogInSubheader.SetActive(true);
            view.BackButton.onClick.Add(() => answer(IsAccountPresent ? ExistingAccountViewResult.GoToSignup : ExistingAccountViewResult.GoBack));
            view.LoginWithEmailParent.SetActive(true);
            view.LoginWithEmailButton.onClick.Add(() => answer(ExistingAccountViewResult.GoToSignInWithEmail));
            view.GoToExistingSchoolAccountButton.onClick.Add(() => answer(ExistingAccountViewResult.GoToExistingSchoolAccount));
            WireApple(view, answer, ct);
            view.GoToGetStartedLabel.Text = config.GoToGetStartedLinkData.GetAsRichTextLink();
            view.GoToGetStartedLinkHelper.OnNonUrlLinkClicked!.Add(link =>
            {
                if (link == config.GoToGetStartedLinkData.Link)
                    answer(IsAccountPresent ? ExistingAccountViewResult.GoToSignup : ExistingAccountViewResult.GoToGetStarted);
                else
                    Log.Error("Unhandled link: " + link);
            });
            ObjectUtilities.RebuildUiLayout(view.Entity);
        }, ct);

    private void WireApple(ExistingAccountView view, Action<ExistingAccountViewResult> answer, CancellationToken ct)
    {
        view.IOSParent.SetActive(signInProviders.IsAppleSignInAvailable);
        view.SignInWithAppleButton.Entity.SetActive(signInProviders.IsAppleSignInAvailable);
        var work = new PressedWork();
        view.SignInWithAppleButton.Button.onClick.Add(() => work.Begin(async () =>
        {
            if (await signInProviders.AppleSignInControllerOrNull!.SignInWithAppleAsync(ct))
                answer(ExistingAccountViewResult.LoggedIn);
        }));
    }
}
