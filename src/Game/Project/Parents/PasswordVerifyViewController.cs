/*
 * Shows the gate and calls onVerified once the parent has passed by password, by Apple sign-in or,
 * with the developer console initialised, by the developer password. These routes all end in the
 * local Enter, which drops an answer that comes after the screen was left. They share one
 * PressedWork per opened screen with the requests for a password mail. Such a mail is requested on
 * opening when the account has an email but neither a password nor an Apple id.
 */
using Vorn.Core.VornBackend;
using Vorn.Core.VornBackend.Generated.Model;

namespace Vorn.Project;

/// <summary>Lets nobody into the parents' area who doesn't know the password of the account.</summary>
public sealed class PasswordVerifyViewController(GameScene scene)
{
    /// <summary>
    /// Follows the input field through its Changed handler and is what LogIn sends. It outlives the
    /// screen, so it is emptied on each opening and after a successful login.
    /// </summary>
    private string _inputPassword = "";

    private static CancellationToken Quit => GlobalCancellationSources.ApplicationQuit.Token;

    private string Email => scene.Account.AccountEmail ?? "";

    public void PopupPasswordVerifyView(Action onVerified, Action onGoBack) => scene.Screens.PopupTemplate(scene.Config.GameSceneConfig.PasswordVerifyView, view =>
    {
        _inputPassword = "";
        var work = new PressedWork();
        var hasLeft = false;
        view.BackButton.onClick.Add(() =>
        {
            hasLeft = true;
            onGoBack();
        });
        // Covers the ways of leaving that don't go through the back button.
        view.OnHidden += () => hasLeft = true;
        view.EmailLabel.Text = Email;
        OfferDeveloperPassword(view, work, Enter);
        // The field starts empty; the first character enables the button, and clearing the field
        // disables it again.
        view.LogInButton.Interactable = false;
        view.InputField.Changed.Add(text =>
        {
            _inputPassword = text;
            view.LogInButton.Interactable = text.Length > 0;
        });
        view.LogInButton.onClick.Add(() => work.Begin(() => LogIn(view, Enter)));
        ShowFeedback(view, null);
        view.ResetPasswordLabel.Text = view.ResetPasswordLinkData.GetAsRichTextLink();
        view.ResetPasswordLinkHelper.OnNonUrlLinkClicked!.Add(link => work.Begin(() => ResetPassword(view, link)));
        OfferApple(view, work, Enter);
        if (NeedsPassword(scene.Account.Account))
            work.Begin(() => SendFirstPassword(view));

        // The answer may come when nobody stands at the gate any more: the parent has gone back, or a new session has begun.
        void Enter()
        {
            if (!hasLeft)
                onVerified();
        }
    });

    /// <summary>
    /// An account with an Apple id is left out, as its parent can pass with the Apple button where
    /// that is available; without an email there is no address to write to.
    /// </summary>
    private static bool NeedsPassword(VornAccount account) => account.HasPassword == false && string.IsNullOrEmpty(account.AppleId) && !string.IsNullOrEmpty(account.Email);

    private static void ShowFeedback(PasswordVerifyView view, string? text)
    {
        // Null hides the label, while an empty text would leave it visible.
        view.FeedbackLabel.Text = text ?? "";
        view.FeedbackLabel.Entity.SetActive(text != null);
    }

    private void OfferApple(PasswordVerifyView view, PressedWork work, Action onVerified)
    {
        // Shown only if the platform offers the sign-in and the account is linked to it. The click
        // handler relies on this when it uses the controller without a null check.
        view.SignInWithAppleButton.Entity.SetActive(scene.Context.SignInProviders.IsAppleSignInAvailable && !string.IsNullOrEmpty(scene.Account.Account.AppleId));
        view.SignInWithAppleButton.Button.onClick.Add(() => work.Begin(async () =>
        {
            if (await scene.Context.SignInProviders.AppleSignInControllerOrNull!.VerifyWithAppleAsync(Quit))
                onVerified();
        }));
    }

    /// <summary>Only for a developer who has written one into the settings of the environment: it becomes the password of the account.</summary>
    private void OfferDeveloperPassword(PasswordVerifyView view, PressedWork work, Action onVerified)
    {
        var password = EnvironmentConfig.Current.Client.DeveloperPassword;
        view.DebugLoginButton.Entity.SetActive(DeveloperConsole.Current.IsInitialised && !string.IsNullOrEmpty(password));
        view.DebugLoginButton.onClick.Add(() => work.Begin(async () =>
        {
            // The account must have this password before LogIn can succeed with it, so a failure
            // ends the attempt here.
            if (!await InitialProjectDebugOptions.Debug_Set_Default_Password(scene.Context.AppBackend))
                return;
            // LogIn reads _inputPassword and not the field, so this assignment has to reach the
            // Changed handler first.
            view.InputField.Text = password!;
            await LogIn(view, onVerified);
        }));
    }

    private async Task LogIn(PasswordVerifyView view, Action onVerified)
    {
        try
        {
            // Without a cookie: this only asks, and whoever plays stays signed in.
            await scene.Context.AppBackend.LogInWithEmailAsync(Email, _inputPassword, scene.Analytics.AnalyticsUserId, withoutCookie: true, RequestBehaviourVorn.GetDefault(), Quit);
            _inputPassword = "";
            // The record is older than the mail in which the parent chose the password.
            scene.Account.Account.HasPassword = true;
            onVerified();
        }
        catch (UnauthorizedErrorException failure)
        {
            // Only a refused password is handled here: the screen stays open and asks again. Other
            // failures pass on to the caller.
            ShowFeedback(view, failure.Error?.Message);
            view.InputField.AskAgain();
        }
    }

    private async Task ResetPassword(PasswordVerifyView view, string link)
    {
        if (link != view.ResetPasswordLinkData.Link)
        {
            Log.Error("Unhandled link: " + link);
            return;
        }
        scene.Analytics.Onboarding("parent_area_password_reset_requested");
        // If the request was rejected, RequestMail has already shown the reason and no notice
        // opens.
        if (await RequestMail(view))
            MailNotice.Open(scene.Popups, string.Format(view.ResetMailPopupMessageFormat, RichText.Escape(Email), OwnPages.MailFile));
    }

    /// <summary>
    /// The conditions run from left to right and stop at the first false one: the account is
    /// fetched afresh, the mail is requested only if a password is still needed, and the notice
    /// opens only if the request succeeded and the screen is still there.
    /// </summary>
    private async Task SendFirstPassword(PasswordVerifyView view)
    {
        // Perhaps the parent has chosen one since, with the mail of the last time.
        if (NeedsPassword(await scene.Account.GetAccountDataAsync(Quit)) && await RequestMail(view) && Alive(view))
            MailNotice.Open(scene.Popups, string.Format(scene.Config.AutomaticPasswordResetConfig.PopupMessage, OwnPages.MailFile), scene.Config.AutomaticPasswordResetConfig.PopupTitle);
    }

    /// <summary>
    /// True means the request went through. A validation error becomes feedback on the screen and
    /// false; other exceptions pass on to the caller.
    /// </summary>
    private async Task<bool> RequestMail(PasswordVerifyView view)
    {
        try
        {
            await scene.Context.AppBackend.ResetPasswordAsync(Email, RequestBehaviourVorn.GetDefault(), Quit);
            Log.Info("Requested a password mail");
            return true;
        }
        catch (ValidationErrorException failure)
        {
            Log.Warning(failure.Message);
            ShowFeedback(view, failure.Error?.Message);
            return false;
        }
    }
}
