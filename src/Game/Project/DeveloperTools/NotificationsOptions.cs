using static Vorn.Project.MobileNotification;

namespace Vorn.Project;

/// <summary>Reminders without waiting for their day.</summary>
public sealed class NotificationsOptions(MobileNotificationBrain brain) : IDebugCategory
{
    public string CategoryName => "Notifications";

    IEnumerable<(string Name, Action Run)> IDebugCategory.Buttons =>
        brain.MobileNotificationStorageConfig.AllNotifications.Select(template => ($"Raise_{template.Id}", (Action)(() => template.Raise(brain, MobileNotificationBrain.Now))));

    public bool HasAskedPermission => brain.HasAskedPermission;
    public bool AuthorizedToSendNotifications => brain.AuthorizedToSendNotifications;
    public int Planned => Notifications.Pending.Count;

    public void Schedule_Test_MobileNotification()
    {
        foreach (var channel in Enum.GetValues<MobileNotificationBrain.NotificationChannel>())
            new ScheduleMobileNotificationEvent
            {
                Title = $"Test Notification {channel} Channel Title",
                Body = $"Test Notification {channel} Channel Body",
                Channel = channel,
                DeliveryAt = MobileNotificationBrain.Now.AddSeconds(10),
            }.Raise();
    }

    public void Select_A_Parent_Notification() => Select(NotificationTarget.Parent);
    public void Select_A_Child_Notification() => Select(NotificationTarget.Child);

    /// <summary>Only looks; the child's own choice stays as it is.</summary>
    private void Select(NotificationTarget audience) =>
        Log.Info(NotificationSelector.SelectNotification(audience, brain, 1).FirstOrDefault() is { } selected ? $"Selected Notification: {selected.Id}" : "No notifications selected.");
}
