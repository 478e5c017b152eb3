/*
 * Runs the closing screen of the onboarding and completes its task with Continue, the one result
 * there is. The callback given to AskAsync wires the sharing widget, fills in the texts with the
 * child's name, and leaves the last step to NotificationPermission. The answer is thus given
 * inside the callback of RequestIfWanted and not by the press itself.
 */
namespace Vorn.Project;

public enum ConfirmationViewResult { Continue }

public sealed class ConfirmationViewController(
    ScreenViewController screenViewController, ConfirmationView template, ConfirmationViewConfig config, OnboardingInputData onboardingData,
    MobileNotificationBrain mobileNotificationBrain, ParentToChildDeeplinkHandler parentToChildDeeplinkHandler, ProfileController profileController, AccountController accountController)
{
    public Task<ConfirmationViewResult> OpenConfirmationViewAsync(CancellationToken ct) =>
        screenViewController.AskAsync<ConfirmationView, ConfirmationViewResult>(template, (view, answer) =>
        {
            parentToChildDeeplinkHandler.Wire(view.DeeplinkSharingWidget, ProfileLoadHelper.GetLatestLoadedProfileGuidOrNull(), ct);
            Log.Info($"ConfirmationViewController: {(mobileNotificationBrain.HasAskedPermission
                ? "User has already been asked about notification-permissions, therefore we just show regular flow"
                : "User hasn't been asked about notification-permissions. Asking now.")}");
            // Shown just while the permission question is still open; once it has been asked, the
            // parent sees the screen without this group.
            view.NotificationsParentGroup.SetActive(!mobileNotificationBrain.HasAskedPermission);
            // Whose account is registered later has told its name long ago.
            var name = RichText.Escape(onboardingData.Name.Length > 0 ? onboardingData.Name : profileController.ProfileName ?? "");
            // The name comes from this onboarding if one was typed, else from the loaded profile,
            // else it is empty. It is escaped once above, because both labels read rich text and a
            // name with markup signs would change how the sentence looks.
            view.ConfirmationLabel.Text = string.Format(config.ConfirmationTextFormat, name);
            view.RemindersLabel.Text = string.Format(config.RemindersTextFormat, name);
            var permission = new NotificationPermission(mobileNotificationBrain, accountController);
            permission.Wire(view.NotificationInsightsForParents, view.NotificationRemindersForChildren);
            view.StartGameButton.onClick.Add(() => permission.RequestIfWanted(() => answer(ConfirmationViewResult.Continue)));
        }, ct);
}
