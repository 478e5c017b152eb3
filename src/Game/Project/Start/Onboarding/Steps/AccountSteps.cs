/*
 * Leads a parent into an account by login or sign-up, each step turning its screen's answer into
 * the next FlowCommand. A login goes on to DetermineRegistrationState, which may still ask for
 * registration. SignUp and RegisterAccount both go through CompleteAccountRegistration to
 * Confirmation, which ends the flow. The ParentSection is shared between steps: a login or a
 * completed registration enters it, and a later step exits it.
 */
using Vorn.Core.FlowController;

namespace Vorn.Project;

public sealed class ExistingAccount(
    ExistingAccountViewController viewController, ProjectAnalytics analytics, ParentSection parentSection, AccountController accountController) : FlowStepBase
{
    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        analytics.Onboarding("existing_account");
        switch (await viewController.OpenExistingAccountViewAsync(ct))
        {
            case ExistingAccountViewResult.LoggedIn:
                parentSection.Enter();
                // The former account is left before anything is loaded, so that loading starts
                // from the one just logged in. The load in turn comes before
                // DetermineRegistrationState, which decides by the account's kind and credentials.
                await accountController.LeaveFormerAccountAsync(ct);
                await accountController.LoadAccountAsync(ct);
                return NextStep<DetermineRegistrationState>();
            case ExistingAccountViewResult.GoToSignInWithEmail:
                return NextStep<EmailPasswordLogin>();
            case ExistingAccountViewResult.GoToExistingSchoolAccount:
                return NextStep<ExistingSchoolAccount>();
            case ExistingAccountViewResult.GoToSignup:
                return NextStep<SignUp>();
            // Any other answer starts over at GetStarted without history. On Windows the splash
            // comes right before this step, so a plain GoBack could play it again.
            default:
                return ClearHistoryAndGoTo<GetStarted>();
        }
    }
}

/// <summary>Whoever logs in here does it in the browser, and comes back with a link that begins a new session.</summary>
public sealed class ExistingSchoolAccount(ExistingAccountSchoolViewController viewController, ProjectAnalytics analytics) : FlowStepBase
{
    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        analytics.Onboarding("existing_school_account");
        return await viewController.OpenExistingSchoolAccountViewAsync(ct) == ExistingSchoolAccountViewResult.GoToSignup ? NextStep<SignUp>() : GoBack();
    }
}

public sealed class EmailPasswordLogin(EmailPasswordLoginViewController viewController, ProjectAnalytics analytics, ParentSection parentSection) : FlowStepBase
{
    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        analytics.Onboarding("password_login");
        var result = await viewController.OpenEmailPasswordLoginViewAsync(ct);
        if (result == EmailPasswordLoginViewResult.GoBack)
            return GoBack();
        // Every answer except GoBack goes on to DetermineRegistrationState, but only a real login
        // enters the parent section.
        if (result == EmailPasswordLoginViewResult.LoggedIn)
            parentSection.Enter();
        return NextStep<DetermineRegistrationState>();
    }
}

public sealed class SignUp(SignUpViewController viewController, ProjectAnalytics analytics) : FlowStepBase
{
    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        analytics.Onboarding("sign_up");
        return await viewController.OpenSignUpViewAsync(ct) switch
        {
            SignUpViewResult.Continue => NextStep<CompleteAccountRegistration>(),
            SignUpViewResult.GoToLogin => NextStep<ExistingAccount>(),
            var other => throw new ArgumentOutOfRangeException(nameof(flowController), other, "An account is there, so nothing leads back."),
        };
    }
}

/// <summary>The account that was made for the first child gets an address.</summary>
public sealed class RegisterAccount(SignUpViewController viewController, ProjectAnalytics analytics, TrackingPrePromptFlow trackingPrePromptFlow) : FlowStepBase
{
    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        analytics.Onboarding("register_account");
        switch (await viewController.OpenSignUpViewForAccountRegistrationAsync(ct))
        {
            case SignUpViewResult.Continue:
                // Awaited so that the prompt is answered before the confirmation comes up. Where
                // the platform isn't iOS this returns without opening a screen. The SignUp step
                // has no such prompt.
                await trackingPrePromptFlow.ExecuteFlowIfNeededAsync(ct);
                return NextStep<CompleteAccountRegistration>();
            case SignUpViewResult.GoToLogin:
                return NextStep<ExistingAccount>();
            // The screen was opened with canGoBack false, which hides its back button. A GoBack
            // here would mean that the two no longer agree, so the flow fails instead of choosing
            // a way by itself.
            default:
                throw new InvalidOperationException("Register Account step resulted in a GoBack, but BackButton should be disabled in this context.");
        }
    }
}

public sealed class CompleteAccountRegistration(AccountController accountController, ProjectAnalytics analytics, ParentSection parentSection) : FlowStepBase
{
    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        analytics.Onboarding("load_account");
        parentSection.Enter();
        // Sent before the load, so that a load that throws doesn't lose the event. Both sign-up
        // roads pass through this step, so neither has to send it.
        analytics.AttributionCustomEvent("af_complete_registration");
        await accountController.LoadAccountAsync(ct);
        return NextStep<Confirmation>();
    }
}

public sealed class Confirmation(ConfirmationViewController viewController, ParentSection parentSection) : FlowStepBase
{
    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        // The answer isn't looked at, as there is only one way on. The parent section is left
        // after the wait, so the confirmation still belongs to it.
        await viewController.OpenConfirmationViewAsync(ct);
        parentSection.Exit();
        return EndFlow();
    }
}
