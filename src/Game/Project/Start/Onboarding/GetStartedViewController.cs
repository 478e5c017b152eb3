/*
 * Opens the first fork of the onboarding and turns each of its three buttons into one result: a
 * new family, a login, or a login through school. The caller follows the chosen flow.
 */
namespace Vorn.Project;

public enum GetStartedViewResult { GetStartedFlow, LogInFlow, LogInFlowSchool }

public sealed class GetStartedViewController(ScreenViewController screenViewController, GetStartedView template)
{
    public Task<GetStartedViewResult> OpenGetStartedViewAsync(CancellationToken ct) => screenViewController.AskAsync<GetStartedView, GetStartedViewResult>(template, (view, answer) =>
    {
        view.GetStartedButton.onClick.Add(() => answer(GetStartedViewResult.GetStartedFlow));
        view.LogInButton.onClick.Add(() => answer(GetStartedViewResult.LogInFlow));
        view.SchoolLoginButton.onClick.Add(() => answer(GetStartedViewResult.LogInFlowSchool));
    }, ct);
}
