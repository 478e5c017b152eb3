/*
 * MobileNotificationBrain initializes it with itself, then sends, cancels and asks permission
 * through it, and disposes it when removed.
 */
namespace Vorn.Project;

/// <summary>The device's own reminders.</summary>
public interface INotificationAPI : IDisposable
{
    void Initialize(MobileNotificationBrain brain);
    void CancelNotification(string id);
    void CancelChannel(MobileNotificationBrain.NotificationChannel channel);
    void SendNotification(ScheduleMobileNotificationEvent notification);
    Task<bool> RequestPermission();
}
