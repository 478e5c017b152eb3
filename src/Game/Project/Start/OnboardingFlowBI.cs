/*
 * Runs onboarding as one item of the bootstrap. ExecuteAsync builds the steps, starts the flow at
 * T and reports success once a step has ended it. From then on the steps lead from one to the next
 * by themselves, naming the type that follows. What they learn travels in objects that BuildSteps
 * hands to several of them.
 */
using Vorn.Core.Bootstrapping;
using Vorn.Core.FlowController;

namespace Vorn.Project;

/// <summary>The screens in which a family signs up or in, beginning with one of them.</summary>
public sealed class OnboardingFlowBI<T>(ScreenViewController screens, GameContext context) : IBootstrapItem where T : IFlowStep
{
    /// <summary>
    /// The first step is part of the name, which tells items with different beginnings apart:
    /// starting at DetermineLoginState gives OnboardingFlowBI&lt;DetermineLoginState&gt;.
    /// </summary>
    public string Name => $"OnboardingFlowBI<{typeof(T).Name}>";

    public async Task<BootstrapItemResult> ExecuteAsync(IBoostrapProgressView view, CancellationToken ct)
    {
        // Built anew on each call, so a second run begins with empty answers and not with those of
        // the first.
        var flowController = new FlowController(BuildSteps());
        try
        {
            await flowController.Run<T>(ct);
            return BootstrapItemResult.FromSuccess();
        }
        catch
        {
            // The way through the screens tells most about what went wrong.
            Log.Info("flowController.HistoryString:\n" + flowController.HistoryString);
            // The catch takes every exception, a cancellation included, so the history is logged
            // for those too. Rethrowing leaves it to the caller to decide what a failure means.
            throw;
        }
    }

    /// <summary>
    /// Steps name each other by type, so T and each type used in NextStep or ClearHistoryAndGoTo
    /// has to be among those made here.
    /// </summary>
    private IFlowStep[] BuildSteps()
    {
        var config = context.GameConfigService.Value;
        var flow = config.OnboardingConfig.OnboardingFlowConfig;
        var (analytics, account, profile, parents, providers) = (context.Analytics, context.AccountController, context.ProfileController, context.ParentSection, context.SignInProviders);
        // One object for all who fill or read it. With a second one, a grade chosen in SelectGrade
        // would be missing when BuildingAnimation creates the child.
        var data = new OnboardingInputData();
        // SignUp and RegisterAccount get the same controller, so an address typed in one is still
        // there in the other.
        var signUp = new SignUpViewController(screens, flow, data, providers, account, profile, analytics);
        return
        [
            new DetermineLoginState(account, analytics),
            new TrustBuildingSplash(new(screens, flow.TrustBuildingViewTemplate), analytics),
            new GetStarted(new(screens, flow.GetStartedViewTemplate), analytics, context.OnboardingVideoURL),
            new OnboardingVideo(new(screens, flow.OnboardingVideoViewTemplate, analytics, context.OnboardingVideoURL), analytics),

            new SelectLanguage(new(screens, flow.SelectLanguageViewTemplate), data, analytics),
            new SelectGrade(new(screens, flow.SelectGradeViewTemplate, config.DifficultyConfigs, flow.SelectGradeViewDemoModeTemplate), data, analytics),
            new FineTune(new(screens, flow.FineTuneViewTemplate), analytics),
            new NameInput(new(screens, flow.NameInputViewTemplate), data, analytics),
            new BuildingAnimation(new(screens, flow.BuildingAnimationViewTemplate, data), data, account, profile, analytics),
            new DetermineRegistrationState(account, parents),

            new ExistingAccount(new(screens, flow.ExistingAccountViewTemplate, flow.ExistingAccountViewConfig, providers, account), analytics, parents, account),
            new ExistingSchoolAccount(new(screens, flow.ExistingAccountSchoolViewTemplate, flow.SchoolSignInSettings, providers, account), analytics),
            new EmailPasswordLogin(
                new(screens, context.PopupViewController, flow.EmailPasswordLoginViewTemplate, flow.EmailPasswordLoginViewConfig, account, data, context.AppBackend, analytics),
                analytics, parents),

            new SignUp(signUp, analytics),
            new RegisterAccount(signUp, analytics, new(new(screens, flow.TrackingPrePromptViewTemplate, flow.TrackingPrePromptViewConfig), analytics)),
            new CompleteAccountRegistration(account, analytics, parents),
            new Confirmation(
                new(screens, flow.ConfirmationViewTemplate, flow.ConfirmationViewConfig, data, context.MobileNotificationBrain, context.ParentToChildDeeplinkHandler, profile, account), parents),
        ];
    }
}
