namespace Vorn.Project;

/// <summary>The parents' area: the children of the account, and the services around them.</summary>
public sealed class ParentOverviewViewController(
    ScreenViewController screenViewController, ParentOverviewView template, PopupViewController popupViewController, AccountSettingsViewController accountSettings,
    NotificationsSettingsViewController notificationsSettings, ProgressReportController progressReport, SupportMailController supportMail, AccountController accountController,
    ProfileController profileController, ProfileCreationViewController profileCreation, ProfileSettingsViewController profileSettings, ParentOverviewConfig config,
    ParentSection parentSection, ProjectAnalytics analytics, ParentToChildDeeplinkHandler parentToChildDeeplinkHandler)
{
    private static CancellationToken Quit => GlobalCancellationSources.ApplicationQuit.Token;

    /// <param name="onLoadProfile">Takes the guid of the child that shall play.</param>
    public void PopupParentOverviewView(Action onClose, Action<string> onLoadProfile)
    {
        parentSection.Enter();
        analytics.Onboarding("parent_area_entered");
        screenViewController.ReplaceLatestWithPopupTemplate(template, view =>
        {
            view.ProgressReportButton.onClick.Add(progressReport.OpenProgressReportUrl);
            view.AccountButton.onClick.Add(accountSettings.OpenAccountSettingsPopup);
            view.NotificationsButton.onClick.Add(notificationsSettings.Open);
            view.SupportButton.onClick.Add(supportMail.SendSupportMail);
            view.CloseButton.onClick.Add(() =>
            {
                parentSection.Exit();
                onClose();
            });
            ShowChildren(view, onLoadProfile).Forget();
        });
    }

    private async Task ShowChildren(ParentOverviewView view, Action<string> onLoadProfile)
    {
        await RefreshProfileWidgetsAsync(view, Quit);
        if (!Alive(view))
            return;
        foreach (var widget in view.ProfileWidgets)
        {
            widget.SelectProfileButton.onClick.Add(() => Select(widget, onLoadProfile));
            parentToChildDeeplinkHandler.Wire(widget.DeeplinkSharingWidget, widget.User?.Guid, Quit);
            widget.ProfileSettingsButton.Entity.SetActive(widget.IsSelected);
            widget.ProfileSettingsButton.onClick.Add(profileSettings.PopupProfileSettingsView);
            widget.CreateProfileButton.onClick.Add(profileCreation.PopupProfileCreationView);
        }
    }

    private async Task RefreshProfileWidgetsAsync(ParentOverviewView view, CancellationToken ct)
    {
        view.LoadingSpinner.SetActive(true);
        view.ProfileWidgetArea.SetActive(false);
        var children = await accountController.GetUserList(ct);
        if (!Alive(view))
            return;
        if (children.Length > view.ProfileWidgets.Count)
            Log.Error("Account has more users than we support, shouldn't happen.");
        foreach (var (i, widget) in view.ProfileWidgets.Index())
        {
            var child = children.ElementAtOrDefault(i);
            widget.Populate(child, parentToChildDeeplinkHandler.DeeplinkingAvailable);
            widget.SetSelected(child != null && child.Guid == profileController.ProfileGuid);
        }
        view.LoadingSpinner.SetActive(false);
        view.ProfileWidgetArea.SetActive(true);
    }

    private void Select(ProfileWidget widget, Action<string> onLoadProfile)
    {
        if (widget.IsSelected)
            profileSettings.PopupProfileSettingsView();
        else
            popupViewController.OpenQueryPopup(config.SelectProfileMessage, () =>
            {
                parentSection.Exit();
                onLoadProfile(widget.User!.Guid!);
            }, null, config.SelectProfileTitle);
    }
}
