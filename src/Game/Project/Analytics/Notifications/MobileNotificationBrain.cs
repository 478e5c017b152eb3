namespace Vorn.Project;

public enum MobileNotificationPermissionRequestType { PermissionRequested, PermissionGranted, PermissionDenied }

/// <summary>Knows whether this device may remind its people of the game. The reminders themselves are still to come.</summary>
public sealed class MobileNotificationBrain(ProjectAnalytics analytics)
{
    private const string kHasAskedPermissionKey = "HasAskedNotificationPermission";
    private const string kAuthorizedToSendNotificationsKey = "AuthorizedToSendNotificationsKey";

    public bool HasAskedPermission
    {
        get => Preferences.GetInt(kHasAskedPermissionKey) != 0;
        private set => Preferences.Set(kHasAskedPermissionKey, value ? 1 : 0);
    }

    public bool AuthorizedToSendNotifications
    {
        get => Preferences.GetInt(kAuthorizedToSendNotificationsKey) != 0;
        private set => Preferences.Set(kAuthorizedToSendNotificationsKey, value ? 1 : 0);
    }

    /// <summary>Asks the device once. Here reminders appear inside the game's own window, which needs nobody's leave.</summary>
    /// <param name="callback">Hears the answer; true when it was asked before, whatever was answered then.</param>
    public void RequestPermission(Action<bool> callback)
    {
        if (!HasAskedPermission)
        {
            Report(MobileNotificationPermissionRequestType.PermissionRequested);
            (HasAskedPermission, AuthorizedToSendNotifications) = (true, true);
            Report(MobileNotificationPermissionRequestType.PermissionGranted);
        }
        callback(true);
    }

    public void DeclineNotifications()
    {
        (HasAskedPermission, AuthorizedToSendNotifications) = (true, false);
        Report(MobileNotificationPermissionRequestType.PermissionDenied);
    }

    private void Report(MobileNotificationPermissionRequestType outcome) => analytics.MobileNotificationPermissionRequest(outcome);
}
