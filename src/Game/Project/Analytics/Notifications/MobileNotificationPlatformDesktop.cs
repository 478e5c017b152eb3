/*
 * Posts, cancels and opens reminders through Notifications, and shows them on the desktop once a
 * connection is found. A saved map links each reminder's own identifier to the id that
 * Notifications gave it, so that it can be cancelled or recognised by name later. Initialize must
 * run first, as it registers the channels and sets the brain that OnOpened needs; Dispose undoes
 * the subscription and the desktop link.
 */
using Map = System.Collections.Generic.Dictionary<string, int>;

namespace Vorn.Project;

/// <summary>Reminders on the desktop while another window is in front, else inside the game's own. Neither needs anybody's leave.</summary>
public sealed class MobileNotificationPlatformDesktop : INotificationAPI
{
    private const string MapKey = "NotificationCrossPlatformIdentifierToPlatformIdMap";

    private MobileNotificationBrain? _brain;
    private DesktopNotifications? _desktop;

    /// <summary>
    /// Each read parses the saved text into a new dictionary, so a change counts only when a whole
    /// map is assigned back.
    /// </summary>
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
        // The connection isn't awaited, so reminders can be posted before the desktop is ready.
        if (Window.IsOpen)
            FindDesktop().Forget();
    }

    public void Dispose()
    {
        Notifications.Opened -= OnOpened;
        // Unhooked before the connection is disposed, so that nothing is shown through a closed
        // one.
        Notifications.Desktop = null;
        _desktop?.Dispose();
    }

    public void SendNotification(ScheduleMobileNotificationEvent notification)
    {
        // A reminder sent again under the same identifier replaces the earlier one instead of
        // joining it.
        CancelNotification(notification.identifier);
        // DeliveryAt is local time in the game clock's zone. Its offset at that very moment is
        // subtracted, so 16:20 at +2 hours becomes 14:20 UTC; SpecifyKind only labels the result.
        var due = DateTime.SpecifyKind(notification.DeliveryAt - GameLoop.Current.Clock.LocalTimeZone.GetUtcOffset(notification.DeliveryAt), DateTimeKind.Utc);
        var id = Notifications.Post(
            notification.Channel.ToString(), notification.Title, notification.Body, notification.Data, due, notification.Repeats ? notification.RepeatInterval : null);
        // One without an identifier isn't entered, so it can't be cancelled by name.
        if (notification.identifier.Length > 0)
            IdentifierToPlatformIdMap = new(IdentifierToPlatformIdMap) { [notification.identifier] = id };
    }

    /// <summary>One that was shown already keeps its name: play begins, and takes reminders back, before it is told who was followed.</summary>
    public void CancelNotification(string id)
    {
        if (IdentifierToPlatformIdMap.TryGetValue(id, out var platformId))
            Notifications.Cancel(platformId);
    }

    public void CancelChannel(MobileNotificationBrain.NotificationChannel channel)
    {
        // Copied to an array first, so that cancelling can't disturb the list being walked.
        foreach (var planned in Notifications.Pending.Where(planned => planned.Channel == channel.ToString()).ToArray())
            Notifications.Cancel(planned.Id);
    }

    public Task<bool> RequestPermission() => Task.FromResult(true);

    private async Task FindDesktop()
    {
        _desktop = await DesktopNotifications.Connect();
        if (_desktop == null)
            return;
        // A press is handed to this loop, so the window and the notification are handled there and
        // not where Pressed is raised.
        var loop = GameLoop.Current;
        _desktop.Pressed += pressed => loop.Post(() =>
        {
            Window.ComeForward();
            Notifications.Open(pressed);
        });
        // Set last, so nothing appears on the desktop before a press on it can be answered.
        Notifications.Desktop = _desktop.Show;
    }

    /// <summary>
    /// Looks the map up backwards, from platform id to identifier; an id that isn't in it gives a
    /// null identifier.
    /// </summary>
    private void OnOpened(Notification opened) => _brain!.PlayerClickedOnNotification(IdentifierToPlatformIdMap.FirstOrDefault(entry => entry.Value == opened.Id).Key);
}
