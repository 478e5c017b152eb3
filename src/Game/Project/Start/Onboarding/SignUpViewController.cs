/*
 * Shows the sign-up form and registers the account by email or through Apple. Open wires the
 * buttons and WireForm the fields, whose changes run ValidateInput to decide which buttons work
 * and which message shows. A press goes through Register, which records consent, awaits one of the
 * two roads and takes the consent back if that road returns false and there was none before. A
 * road that succeeds loads the account, sees to a child and only then answers Continue. Typed
 * values live in the shared onboarding data, so they outlast the screen.
 */
namespace Vorn.Project;

public enum SignUpViewResult { GoBack, Continue, GoToLogin }

/// <summary>Where a parent gives the account an address and agrees to the terms.</summary>
public sealed class SignUpViewController(
    ScreenViewController screenViewController, OnboardingFlowConfig onboardingFlowConfig, OnboardingInputData onboardingData, SignInProviders signInProviders,
    AccountController accountController, ProfileController profileController, ProjectAnalytics analytics)
{
    private readonly SignUpViewConfig _signUpViewConfig = onboardingFlowConfig.SignUpViewConfig;
    /// <summary>
    /// Kept apart from the overall result because analytics is told about the address alone,
    /// whatever the toggles say.
    /// </summary>
    private bool _emailValidityState;
    /// <summary>
    /// The overall result last told to the view; ValidateInput compares with it to raise the event
    /// only on a change.
    /// </summary>
    private bool _lastInputValidState;

    private bool IsAccountPresent => accountController.IsLoaded || accountController.IsLoggedIn;

    public Task<SignUpViewResult> OpenSignUpViewAsync(CancellationToken ct) => Open(canGoBack: true, ct);

    /// <summary>For the account that the device has made already; there is nothing behind it.</summary>
    public Task<SignUpViewResult> OpenSignUpViewForAccountRegistrationAsync(CancellationToken ct) => Open(canGoBack: false, ct);

    private Task<SignUpViewResult> Open(bool canGoBack, CancellationToken ct) =>
        screenViewController.AskAsync<SignUpView, SignUpViewResult>(onboardingFlowConfig.SignUpViewTemplate, (view, answer) =>
        {
            view.BackButton.Entity.SetActive(canGoBack);
            var work = new PressedWork();
            view.BackButton.onClick.Add(() => work.Leave(() => answer(IsAccountPresent ? SignUpViewResult.GoToLogin : SignUpViewResult.GoBack)));
            // Stays off until a run of ValidateInput finds nothing wrong, so an untouched form
            // can't be sent.
            view.ContinueButton.Interactable = false;
            view.ContinueButton.onClick.Add(() => Register(() => RegisterWithEmail(view, answer, ct)));
            view.RegisterWithAppleButton.Entity.SetActive(signInProviders.IsAppleSignInAvailable);
            view.RegisterWithAppleButton.Button.onClick.Add(() => Register(() => RegisterWithApple(answer, ct)));
            WireForm(view);
            view.FeedbackLabelLinkHelper.OnNonUrlLinkClicked!.Add(link =>
            {
                // This link gets into the label through RegisterWithEmail, when the address is in
                // use already.
                if (link == _signUpViewConfig.GoToLoginLinkData.Link)
                    answer(SignUpViewResult.GoToLogin);
                else
                    Log.Error("Unhandled non-url link recieved on SignUpView!");
            });

            // Consent goes first: whoever closes the game while the account is registered has given it all the same.
            void Register(Func<Task<bool>> road) => work.Begin(async () =>
            {
                // Has to be read before the next line records the consent. Someone who had agreed
                // earlier keeps that consent when the road returns false; someone who had not
                // loses it again. If the road throws, the withdrawal isn't reached and the consent
                // stays.
                var hadAgreed = accountController.DidAcceptTermsAndConditions(AccountController.TermsVersion);
                accountController.SetTermsAndConditionsVersionAccepted(AccountController.TermsVersion);
                if (!await road() && !hadAgreed)
                    accountController.SetTermsAndConditionsNotAccepted();
            });
        }, ct);

    private void WireForm(SignUpView view)
    {
        // Reported when editing ends and not on each change, so analytics gets one "True" or
        // "False" for an edit instead of one for each letter.
        view.InputField.Ended.Add(_ =>
        {
            ValidateInput(view);
            analytics.Onboarding("sign_up_email_input_validity", _emailValidityState.ToString());
        });
        view.InputField.Changed.Add(text =>
        {
            onboardingData.Email = text;
            ValidateInput(view);
        });
        // Brings back an address given earlier in the flow. The Changed handler is already in
        // place, so a change raised by this would be validated too.
        if (onboardingData.Email.Length > 0)
            view.InputField.Text = onboardingData.Email;

        // With the current terms accepted the question is hidden, but the toggle is still switched
        // on, because ValidateInput reads the toggle and would otherwise ask for a consent nobody
        // can see.
        if (accountController.DidAcceptTermsAndConditions(AccountController.TermsVersion))
        {
            view.TermsAndConditionsElements.SetActive(false);
            view.TermsAndPrivacyToggle.IsOn = true;
        }
        else
        {
            var pages = onboardingFlowConfig.TermsAndPrivacyConfig;
            view.TermsAndPrivacyLabel.Text = string.Format(_signUpViewConfig.TermsAndConditionTextFormat,
                WritePage(pages.TermsAndConditionsLinkData), WritePage(pages.PrivacyPolicyLinkData));
            view.TermsAndPrivacyToggle.Changed.Add(isOn =>
            {
                onboardingData.TermsAccepted = isOn;
                ValidateInput(view);
            });
            view.TermsAndPrivacyToggle.IsOn = onboardingData.TermsAccepted;
        }
        view.UpdatesToggle.Changed.Add(isOn =>
        {
            onboardingData.UpdatesAccepted = isOn;
            ValidateInput(view);
        });
        view.UpdatesToggle.IsOn = onboardingData.UpdatesAccepted;
        view.RegisterWithAppleButton.Button.Interactable = view.TermsAndPrivacyToggle.IsOn;
        // Comes last, since filling in the fields above may already have validated them; a form
        // that was just opened shows no complaint.
        view.FeedbackLabel.Entity.SetActive(false);
    }

    private static string WritePage(LinkData page) => page.To(OwnPages.Complete(page.Link)).GetAsRichTextLink();

    /// <summary>
    /// Checks run in the order address, format, terms, updates, and the first one that fails gives
    /// the message. With no address and the terms unticked, only the missing address is shown.
    /// Ticking the terms then leaves that message and keeps Continue off, but frees the Apple
    /// button if updates aren't required.
    /// </summary>
    private void ValidateInput(SignUpView view)
    {
        var config = _signUpViewConfig;
        var hasEmail = onboardingData.Email.Length > 0;
        // With the regex check switched off in the config, any text that isn't empty passes.
        _emailValidityState = hasEmail && (!config.EnableRegexEmailValidation || RegexUtilities.IsValidEmail(onboardingData.Email));
        var termsAccepted = view.TermsAndPrivacyToggle.IsOn;
        var updatesAccepted = !config.IsUserAcceptingUpdatesRequired || view.UpdatesToggle.IsOn;
        var problem =
            !hasEmail ? config.ErrorMessageEmailNotProvided
            : !_emailValidityState ? config.ErrorMessageEmailNotValidFormat
            : !termsAccepted ? config.ErrorMessageTermsNotAccepted
            : !updatesAccepted ? config.ErrorMessageUpdatesNotAccepted
            : null;

        // The Apple road never uses the typed address, so only the two toggles count for it.
        view.RegisterWithAppleButton.Button.Interactable = termsAccepted && updatesAccepted;
        view.ContinueButton.Interactable = problem == null;
        // Raised on a flip only: from an invalid state, further letters raise nothing until the
        // one that makes the form valid raises true.
        if (_lastInputValidState != (problem == null))
            view.ValidInputStateChanged.Raise(_lastInputValidState = problem == null);
        ShowFeedback(view, problem);
    }

    private static void ShowFeedback(SignUpView view, string? text)
    {
        view.FeedbackLabel.Text = text ?? "";
        view.FeedbackLabel.Entity.SetActive(text != null);
    }

    /// <returns>False when the address was refused.</returns>
    private async Task<bool> RegisterWithEmail(SignUpView view, Action<SignUpViewResult> answer, CancellationToken ct)
    {
        // Asked again on each try, so a retry makes no second anonymous account while the first is
        // logged in.
        if (!accountController.IsLoggedIn)
        {
            Log.Info("Creating anon account");
            await accountController.CreateAnonymousAccount(ct);
        }
        Log.Info("Attempting signup with email");
        switch (await signInProviders.VornSignInController.SignUpAsync(onboardingData.Email, onboardingData.UpdatesAccepted, ct))
        {
            case SignupResult.AccountCreatedAndLoggedIn:
                // Has to finish before the answer, because the answer lets the flow move on from
                // this screen.
                await OnPostRegistrationAnonymousAccountAsync(ct);
                answer(SignUpViewResult.Continue);
                return true;
            case SignupResult.Failed:
                Log.Info("Failed - Should be handled internally, presenting user with an error popup.");
                return false;
            // Takes every result not named above, so a value added to SignupResult would be shown
            // to the parent as an address in use unless it gets its own case.
            default:
                Log.Info("FailedDuplicateAccount - Offer user GoToLogin");
                ShowFeedback(view, string.Format(_signUpViewConfig.EmailAlreadyInUseFormat, _signUpViewConfig.GoToLoginLinkData.GetAsRichTextLink()));
                return false;
        }
    }

    private async Task<bool> RegisterWithApple(Action<SignUpViewResult> answer, CancellationToken ct)
    {
        // The button for this road is shown only where Apple sign-in is available, which is what
        // the null-forgiving mark relies on.
        if (!await signInProviders.AppleSignInControllerOrNull!.RegisterAccountWithAppleAsync(onboardingData.UpdatesAccepted, ct))
            return false;
        await OnPostRegistrationAnonymousAccountAsync(ct);
        answer(SignUpViewResult.Continue);
        return true;
    }

    /// <summary>Whichever road led here: the account has a child to play with.</summary>
    private async Task OnPostRegistrationAnonymousAccountAsync(CancellationToken ct)
    {
        await accountController.LoadAccountAsync(ct);
        // Null and an empty list count alike as no child. FinishAccountSetupAsync then creates one
        // only if a reading age above 0 was chosen. If there are children and a profile is already
        // loaded, nothing more happens.
        if (await accountController.GetUserList(ct) is not { Length: > 0 } children)
            await FinishAccountSetupAsync(ct);
        else if (!profileController.IsLoaded)
        {
            // Prefers the child loaded last on this device. With children A and B, a remembered B
            // loads B; nothing remembered, or a child of another account, loads A.
            var last = ProfileLoadHelper.GetLatestLoadedProfileGuidOrNull();
            await profileController.LoadAsync((Array.Find(children, child => child.Guid == last) ?? children[0]).Guid!, ct, quickLoad: false);
        }
    }

    /// <summary>Nothing was asked when the way began at this screen; then the session asks before it loads the child.</summary>
    private Task FinishAccountSetupAsync(CancellationToken ct) =>
        onboardingData.ReadingAge > 0 ? onboardingData.CreateProfileAsync(profileController, ct) : Task.CompletedTask;
}
