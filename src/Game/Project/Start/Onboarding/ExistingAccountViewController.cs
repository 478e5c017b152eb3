/*
 * Lets a family that already has an account choose how to sign in, and answers with the next
 * screen or with LoggedIn. Only the Apple sign-in does its work here; email and school accounts
 * lead to screens of their own. All ways out go through the local Leave, which does nothing while
 * the Apple sign-in runs, since its late result would otherwise answer a screen that was left.
 */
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
            var work = new PressedWork();
            view.ViewHeaderText.Text = config.ExistingAccountLoginHeaderText;
            view.PersonalLogInSubheader.SetActive(true);
            // IsAccountPresent is read at the press and not on opening, so an account that appears
            // meanwhile counts.
            view.BackButton.onClick.Add(() => Leave(IsAccountPresent ? ExistingAccountViewResult.GoToSignup : ExistingAccountViewResult.GoBack));
            view.LoginWithEmailParent.SetActive(true);
            view.LoginWithEmailButton.onClick.Add(() => Leave(ExistingAccountViewResult.GoToSignInWithEmail));
            view.GoToExistingSchoolAccountButton.onClick.Add(() => Leave(ExistingAccountViewResult.GoToExistingSchoolAccount));
            WireApple(view, work, answer, ct);
            view.GoToGetStartedLabel.Text = config.GoToGetStartedLinkData.GetAsRichTextLink();
            view.GoToGetStartedLinkHelper.OnNonUrlLinkClicked!.Add(link =>
            {
                if (link == config.GoToGetStartedLinkData.Link)
                    Leave(IsAccountPresent ? ExistingAccountViewResult.GoToSignup : ExistingAccountViewResult.GoToGetStarted);
                else
                    Log.Error("Unhandled link: " + link);
            });
            ObjectUtilities.RebuildUiLayout(view.Entity);

            void Leave(ExistingAccountViewResult result) => work.Leave(() => answer(result));
        }, ct);

    /// <summary>
    /// Where Apple sign-in isn't available, both the group and the button are hidden. The handler
    /// is attached all the same and relies on that: it takes the controller to be present.
    /// </summary>
    private void WireApple(ExistingAccountView view, PressedWork work, Action<ExistingAccountViewResult> answer, CancellationToken ct)
    {
        view.IOSParent.SetActive(signInProviders.IsAppleSignInAvailable);
        view.SignInWithAppleButton.Entity.SetActive(signInProviders.IsAppleSignInAvailable);
        view.SignInWithAppleButton.Button.onClick.Add(() => work.Begin(async () =>
        {
            // False gives no answer, so the parent stays on this screen and can choose again.
            if (await signInProviders.AppleSignInControllerOrNull!.SignInWithAppleAsync(ct))
                answer(ExistingAccountViewResult.LoggedIn);
        }));
    }
}
