/*
 * Lets a parent log in with email and password, or ask for a mail that resets the password. Each
 * change in a field is stored and then checked by ValidateInput, which decides about the button
 * and the message. LogIn, ResetPassword and the way back share one PressedWork per opening, so
 * while one request runs the others do nothing. The email lives in OnboardingInputData and
 * outlasts the screen, while the password stays in this controller and is emptied on opening and
 * after a login.
 */
using Vorn.Core.VornBackend;

namespace Vorn.Project;

public enum EmailPasswordLoginViewResult { GoBack, LoggedIn, LoggedInSchoolAccount }

public sealed class EmailPasswordLoginViewController(
    ScreenViewController screenViewController, PopupViewController popupViewController, EmailPasswordLoginView template, EmailPasswordLoginViewConfig config,
    AccountController accountController, OnboardingInputData onboardingData, AppBackend appBackend, ProjectAnalytics analytics)
{
    private string _inputPassword = "";

    public Task<EmailPasswordLoginViewResult> OpenEmailPasswordLoginViewAsync(CancellationToken ct) =>
        screenViewController.AskAsync<EmailPasswordLoginView, EmailPasswordLoginViewResult>(template, (view, answer) =>
        {
            // The field is empty again.
            _inputPassword = "";
            var work = new PressedWork();
            view.BackButton.onClick.Add(() => work.Leave(() => answer(EmailPasswordLoginViewResult.GoBack)));
            view.LogInButton.Interactable = false;
            view.LogInButton.onClick.Add(() => work.Begin(() => LogIn(view, answer, ct)));
            view.EmailInputField.Changed.Add(text =>
            {
                onboardingData.Email = text;
                ValidateInput(view);
            });
            view.PasswordInputField.Changed.Add(text =>
            {
                _inputPassword = text;
                ValidateInput(view);
            });
            if (onboardingData.Email.Length > 0)
                view.EmailInputField.Text = onboardingData.Email;
            // Comes after the email is filled in, so that a message from a check at that point
            // doesn't greet the parent.
            view.FeedbackLabel.Entity.SetActive(false);
            view.ResetPasswordLabel.Text = config.ResetPasswordLinkData.GetAsRichTextLink();
            view.ResetPasswordLinkHelper.OnNonUrlLinkClicked!.Add(link => work.Begin(() => ResetPassword(view, link, ct)));
        }, ct);

    /// <summary>
    /// The message speaks of the email alone, while the button needs a password too. With the regex
    /// check switched off, "abc" counts as valid: no message appears, and the button opens once the
    /// password has a character.
    /// </summary>
    private void ValidateInput(EmailPasswordLoginView view)
    {
        var email = onboardingData.Email;
        var isValid = email.Length > 0 && (!config.EnableRegexEmailValidation || RegexUtilities.IsValidEmail(email));
        view.LogInButton.Interactable = isValid && _inputPassword.Length > 0;
        SetFeedbackLabelText(view, isValid ? null : email.Length == 0 ? config.ErrorMessageEmailNotProvided : config.ErrorMessageEmailNotValidFormat);
    }

    /// <summary>
    /// Null hides the label, so a refusal that carries no message shows none.
    /// </summary>
    private static void SetFeedbackLabelText(EmailPasswordLoginView view, string? text)
    {
        view.FeedbackLabel.Text = text ?? "";
        view.FeedbackLabel.Entity.SetActive(text != null);
    }

    /// <summary>
    /// Handles just the refusal of the credentials and keeps the screen open for another try. Other
    /// exceptions leave through PressedWork, whose finally block frees the buttons again.
    /// </summary>
    private async Task LogIn(EmailPasswordLoginView view, Action<EmailPasswordLoginViewResult> answer, CancellationToken ct)
    {
        try
        {
            await accountController.LoginWithEmailPasswordAsync(onboardingData.Email, _inputPassword, ct);
            _inputPassword = "";
            answer(accountController.IsSchoolAccount ? EmailPasswordLoginViewResult.LoggedInSchoolAccount : EmailPasswordLoginViewResult.LoggedIn);
        }
        catch (UnauthorizedErrorException failure)
        {
            SetFeedbackLabelText(view, failure.Error?.Message);
            view.PasswordInputField.AskAgain();
        }
    }

    private async Task ResetPassword(EmailPasswordLoginView view, string link, CancellationToken ct)
    {
        if (link != config.ResetPasswordLinkData.Link)
        {
            Log.Error("Unhandled link: " + link);
            return;
        }
        var email = onboardingData.Email;
        // Without an address there is nobody to write to, so the press ends here without a
        // request.
        if (email.Length == 0)
            return;
        try
        {
            await appBackend.ResetPasswordAsync(email, RequestBehaviourVorn.GetDefault(), ct);
            analytics.Onboarding("email_reset_requested");
            // The address is escaped for the popup's rich text only; the request above gets it as
            // typed, without outer blanks.
            MailNotice.Open(popupViewController, string.Format(config.ResetMailPopupMessageFormat, RichText.Escape(email), OwnPages.MailFile));
        }
        catch (ValidationErrorException failure)
        {
            Log.Warning(failure.Message);
            SetFeedbackLabelText(view, failure.Error?.Message);
        }
    }
}
