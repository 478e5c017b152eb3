namespace Vorn.Project;

/// <summary>For an account that has no child yet: the game needs one, so there is no way back.</summary>
public sealed class CreateProfileWithoutGoBackFlow(
    SelectGradeViewController selectGradeViewController, NameInputViewController nameInputViewController, ProfileController profileController,
    ProjectAnalytics analytics, OnboardingInputData input)
{
    public async Task ExecuteAsync(CancellationToken ct)
    {
        analytics.Onboarding("account_without_profile");
        var data = new OnboardingInputData { Locale = input.Locale };
        await selectGradeViewController.OpenSelectGradeViewAsync(data, canGoBack: false, ct);
        await nameInputViewController.OpenNameInputViewAsync(data, canGoBack: false, ct);
        await data.CreateProfileAsync(profileController, ct);
    }
}
