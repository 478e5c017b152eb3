/*
 * Checks, stores and asks for consent to the current terms version, which is recorded through the
 * account controller. The popup's task completes with true on acceptance and has no false result.
 */
namespace Vorn.Project;

/// <summary>Asks for consent to the terms when they have changed.</summary>
public sealed class TermsAndConditionsController(
    AccountController account, ScreenViewController screenViewController, TermsAndConditionsView termsAndConditionsViewTemplate, ProjectAnalytics analytics)
{
    public bool DidAcceptTermsAndContidions => account.DidAcceptTermsAndConditions(AccountController.TermsVersion);

    public void SetCurrentTermsAndConditionsAccepted() => account.SetTermsAndConditionsVersionAccepted(AccountController.TermsVersion);

    public void SetTermsAndConditionsNotAccepted() => account.SetTermsAndConditionsNotAccepted();

    public Task<bool> OpenTermsAndConditionsPopupAsync(CancellationToken ct)
    {
        var accepted = new TaskCompletionSource<bool>();
        screenViewController.PopupTemplate(termsAndConditionsViewTemplate, view =>
        {
            view.Construct();
            view.OnAccepted += () =>
            {
                // Stored before the task completes, so whoever awaits it already finds the terms
                // accepted.
                SetCurrentTermsAndConditionsAccepted();
                analytics.Onboarding("termsAndConditions", "accepted");
                screenViewController.HideLatest();
                accepted.TrySetResult(true);
            };
        });
        // Cancelling ends only the waiting: the popup stays, and a later acceptance is still
        // stored.
        return accepted.Task.WaitAsync(ct);
    }
}
