/*
 * Opens the popup with the two notification switches; a change to either is stored first, and then
 * the device is asked for permission if a reminder is wanted and permission is missing.
 */
namespace Vorn.Project;

public sealed class NotificationsSettingsViewController(
    ScreenViewController screenViewController, AccountSettingsConfig config, MobileNotificationBrain mobileNotificationBrain, AccountController accountController)
{
    public void Open() => screenViewController.PopupTemplate(config.NotificationsSettingsTemplate, view =>
    {
        view.CloseButton.onClick.Add(screenViewController.HideLatest);
        var permission = new NotificationPermission(mobileNotificationBrain, accountController);
        permission.Wire(view.InsightsForParents, view.RemindersForChildren, () => permission.RequestIfWanted());
    });
}
