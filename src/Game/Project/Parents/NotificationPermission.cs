/*
 * Ties the two stored reminder settings to their switches and to the device's permission. Wire
 * shows and stores the settings, and RequestIfWanted asks the device only if at least one is
 * wanted and permission is missing. A refusal or a failed request turns both settings off.
 */
namespace Vorn.Project;

/// <summary>The two reminders that a parent can want, and the device's leave to send them.</summary>
internal sealed class NotificationPermission(MobileNotificationBrain mobileNotificationBrain, AccountController accountController)
{
    private bool IsAnyWanted => accountController.GetNotificationsInsightsForParentsEnabled() || accountController.GetNotificationsRemindersForChildrenEnabled();

    /// <summary>Both switches show what is stored.</summary>
    public void Wire(Toggle insightsForParents, Toggle remindersForChildren, Action? onChanged = null)
    {
        Wire(insightsForParents, accountController.GetNotificationsInsightsForParentsEnabled(), accountController.SetNotificationsInsightsForParentsEnabled, onChanged);
        Wire(remindersForChildren, accountController.GetNotificationsRemindersForChildrenEnabled(), accountController.SetNotificationsRemindersForChildrenEnabled, onChanged);
    }

    /// <param name="done">Runs in any case, whatever the device answers.</param>
    public void RequestIfWanted(Action? done = null)
    {
        if (mobileNotificationBrain.AuthorizedToSendNotifications || !IsAnyWanted)
        {
            done?.Invoke();
            return;
        }
        try
        {
            mobileNotificationBrain.RequestPermission(isGranted =>
            {
                // With both settings off, IsAnyWanted is false, so the device is not asked again
                // until a parent switches one on.
                if (!isGranted)
                    WantNone();
                done?.Invoke();
            });
        }
        catch (InvalidOperationException failure)
        {
            mobileNotificationBrain.DeclineNotifications();
            Log.Error("Failed to request notification permission: " + failure.Message);
            WantNone();
            done?.Invoke();
        }
    }

    private static void Wire(Toggle toggle, bool isOn, Action<bool> store, Action? onChanged)
    {
        // Set before the handler is added, so that showing the stored value neither stores it nor
        // runs onChanged.
        toggle.SetSilently(isOn);
        toggle.Changed.Add(wanted =>
        {
            // Stored first, because onChanged may call RequestIfWanted, which reads the stored
            // settings.
            store(wanted);
            onChanged?.Invoke();
        });
    }

    private void WantNone()
    {
        accountController.SetNotificationsInsightsForParentsEnabled(false);
        accountController.SetNotificationsRemindersForChildrenEnabled(false);
    }
}
