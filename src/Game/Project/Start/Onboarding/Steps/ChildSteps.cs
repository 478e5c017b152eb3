/*
 * Asks in turn for language, grade, fine-tuning and name, then makes the first child from the
 * answers. The language, grade, name and building steps share one OnboardingInputData, which is
 * filled on the way and read by BuildingAnimation at the end. Each question after the language
 * goes on only with Continue and otherwise goes back; leaving the language question clears the
 * history instead.
 */
using Vorn.Core.FlowController;

namespace Vorn.Project;

public sealed class SelectLanguage(SelectLanguageViewController viewController, OnboardingInputData data, ProjectAnalytics analytics) : FlowStepBase
{
    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        analytics.Onboarding("select_language");
        var result = await viewController.OpenSelectLanguageViewAsync(ct);
        // Not over the film once more.
        if (result == SelectLanguageViewResult.GoBack)
            return ClearHistoryAndGoTo<GetStarted>();
        // Has to be set before SelectGrade runs, because its screen looks up the grades, labels
        // and header by this locale.
        data.Locale = result == SelectLanguageViewResult.EnglishUk ? "uk" : "us";
        return NextStep<SelectGrade>();
    }
}

public sealed class SelectGrade(SelectGradeViewController viewController, OnboardingInputData data, ProjectAnalytics analytics) : FlowStepBase
{
    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        analytics.Onboarding("select_grade");
        return await viewController.OpenSelectGradeViewAsync(data, canGoBack: true, ct) == SelectGradeViewResult.Continue ? NextStep<FineTune>() : GoBack();
    }
}

public sealed class FineTune(FineTuneViewController viewController, ProjectAnalytics analytics) : FlowStepBase
{
    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        analytics.Onboarding("fine_tune");
        return await viewController.OpenFineTuneViewAsync(ct) == FineTuneViewResult.Continue ? NextStep<NameInput>() : GoBack();
    }
}

public sealed class NameInput(NameInputViewController viewController, OnboardingInputData data, ProjectAnalytics analytics) : FlowStepBase
{
    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        analytics.Onboarding("name_input");
        return await viewController.OpenNameInputViewAsync(data, canGoBack: true, ct) == NameInputViewResult.Continue ? NextStep<BuildingAnimation>() : GoBack();
    }
}

/// <summary>Until here nothing has left the device: now the account and the first child are made.</summary>
public sealed class BuildingAnimation(
    BuildingAnimationViewController viewController, OnboardingInputData data, AccountController accountController, ProfileController profileController, ProjectAnalytics analytics) : FlowStepBase
{
    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        analytics.Onboarding("building_animation");
        viewController.OpenBuildingAnimationView();
        // The view was opened without waiting for an answer, so this delay is what keeps it up.
        // WaitTime is multiplied by 1000 and cut to a whole number: 2.5 becomes 2500.
        await Frames.Delay((int)(viewController.WaitTime * 1000), ct);
        // A device that is logged in already gets the new child in its present account. Otherwise
        // an account is made and loaded first, since the profile below needs one to belong to.
        if (!accountController.IsLoggedIn)
        {
            await accountController.CreateAnonymousAccount(ct);
            await accountController.LoadAccountAsync(ct);
        }
        await data.CreateProfileAsync(profileController, ct);
        return NextStep<DetermineRegistrationState>();
    }
}
