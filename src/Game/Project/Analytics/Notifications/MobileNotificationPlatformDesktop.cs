using Map = System.Collections.Generic.Dictionary<string, int>;

namespace Vorn.Project;

/// <summary>Reminders inside the game's own window, which needs nobody's leave for them.</summary>
public sealed class MobileNotificationPlatformDesktop : INotificationAPI
{
    private const string MapKey = "NotificationCrossPlatformIdentifierToPlatformIdMap";

    private MobileNotificationBrain? _brain;

    private static Map IdentifierToPlatformIdMap
    {
        get => StoredJson.Read<Map>(MapKey) ?? [];
        set => Preferences.Set(MapKey, Json.Write(value));
    }

    public void Initialize(MobileNotificationBrain brain)
    {
        Notifications.RegisterChannel(nameof(MobileNotificationBrain.NotificationChannel.ChildReminders));
        Notifications.RegisterChannel(nameof(MobileNotificationBrain.NotificationChannel.ParentInsights));
        _brain = brain;
        Notifications.Opened += OnOpened;
    }

    public void Dispose() => Notifications.Opened -= OnOpened;

    public void SendNotification(ScheduleMobileNotificationEvent notification)
    {
        CancelNotification(notification.identifier);
        var due = DateTime.SpecifyKind(notification.DeliveryAt - GameLoop.Current.Clock.LocalTimeZone.GetUtcOffset(notification.DeliveryAt), DateTimeKind.Utc);
        var id = Notifications.Post(
            notification.Channel.ToString(), notification.Title, notification.Body, notification.Data, due, notification.Repeats ? notification.RepeatInterval : null);
        if (notification.identifier.Length > 0)
            IdentifierToPlatformIdMap = new(IdentifierToPlatformIdMap) { [notification.identifier] = id };
    }

    public void CancelNotification(string id)
    {
        var map = IdentifierToPlatformIdMap;
        if (!map.Remove(id, out var platformId))
            return;
        Notifications.Cancel(platformId);
        IdentifierToPlatformIdMap = map;
    }

    public Task<bool> RequestPermission() => Task.FromResult(true);

    private void OnOpened(Notification opened) => _brain!.PlayerClickedOnNotification(IdentifierToPlatformIdMap.FirstOrDefault(entry => entry.Value == opened.Id).Key);
}
