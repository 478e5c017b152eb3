/*
 * Opens the overview screen, connects its service buttons to the other parent pages and fills the
 * child widgets once the account's user list has arrived. PopupParentOverviewView enters the
 * parent section and starts ShowChildren without waiting for it; ShowChildren awaits
 * RefreshProfileWidgetsAsync and only then connects the widgets' buttons. The section is left
 * again by the close button or by a confirmed choice of another child, in both cases before the
 * callback runs.
 */
namespace Vorn.Project;

/// <summary>The parents' area: the children of the account, and the services around them.</summary>
public sealed class ParentOverviewViewController(GameScene scene, ParentPages pages)
{
    private static CancellationToken Quit => GlobalCancellationSources.ApplicationQuit.Token;

    /// <param name="onLoadProfile">Takes the guid of the child that shall play.</param>
    public void PopupParentOverviewView(Action onClose, Action<string> onLoadProfile)
    {
        scene.Context.ParentSection.Enter();
        scene.Analytics.Onboarding("parent_area_entered");
        scene.Screens.ReplaceLatestWithPopupTemplate(scene.Config.GameSceneConfig.ParentOverviewView, view =>
        {
            view.ProgressReportButton.onClick.Add(pages.ProgressReport.OpenProgressReportUrl);
            view.AccountButton.onClick.Add(pages.Account.OpenAccountSettingsPopup);
            view.NotificationsButton.onClick.Add(pages.Notifications.Open);
            view.SupportButton.onClick.Add(pages.SupportMail.SendSupportMail);
            view.CloseButton.onClick.Add(() =>
            {
                scene.Context.ParentSection.Exit();
                onClose();
            });
            ShowChildren(view, onLoadProfile).Forget();
        });
    }

    private async Task ShowChildren(ParentOverviewView view, Action<string> onLoadProfile)
    {
        // The wiring below reads the user and the selection of each widget, so the widgets have to
        // be filled first.
        await RefreshProfileWidgetsAsync(view, Quit);
        if (!Alive(view))
            return;
        foreach (var widget in view.ProfileWidgets)
        {
            widget.SelectProfileButton.onClick.Add(() => Select(widget, onLoadProfile));
            scene.Context.ParentToChildDeeplinkHandler.Wire(widget.DeeplinkSharingWidget, widget.User?.Guid, Quit);
            widget.ProfileSettingsButton.Entity.SetActive(widget.IsSelected);
            widget.ProfileSettingsButton.onClick.Add(pages.Child.PopupProfileSettingsView);
            widget.CreateProfileButton.onClick.Add(pages.NewChild.PopupProfileCreationView);
        }
    }

    private async Task RefreshProfileWidgetsAsync(ParentOverviewView view, CancellationToken ct)
    {
        view.LoadingSpinner.SetActive(true);
        view.ProfileWidgetArea.SetActive(false);
        var children = await scene.Account.GetUserList(ct);
        // The screen may have been closed while the list was loading.
        if (!Alive(view))
            return;
        // Children beyond the last widget are logged and not shown: with 4 widgets and 5 children
        // the fifth is missing.
        if (children.Length > view.ProfileWidgets.Count)
            Log.Error("Account has more users than we support, shouldn't happen.");
        foreach (var (i, widget) in view.ProfileWidgets.Index())
        {
            // Widgets beyond the last child get null: with 2 children, the widget at index 2 has
            // no child and is not selected.
            var child = children.ElementAtOrDefault(i);
            widget.Populate(child, scene.Context.ParentToChildDeeplinkHandler.DeeplinkingAvailable);
            widget.SetSelected(child != null && child.Guid == scene.Profile.ProfileGuid);
        }
        view.LoadingSpinner.SetActive(false);
        view.ProfileWidgetArea.SetActive(true);
    }

    private void Select(ProfileWidget widget, Action<string> onLoadProfile)
    {
        // The child that already plays opens its settings at once; another child is loaded only
        // after the parent confirms.
        if (widget.IsSelected)
            pages.Child.PopupProfileSettingsView();
        else
            scene.Popups.OpenQueryPopup(scene.Config.ParentOverviewConfig.SelectProfileMessage, () =>
            {
                scene.Context.ParentSection.Exit();
                onLoadProfile(widget.User!.Guid!);
            }, null, scene.Config.ParentOverviewConfig.SelectProfileTitle);
    }
}
