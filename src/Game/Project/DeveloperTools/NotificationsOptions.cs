/*
 * Schedules test reminders, opens the screen for choosing one, and logs which one the selector
 * would pick. Scheduling only raises events, one for each channel; the selection asks for a single
 * result and sends nothing.
 */
using static Vorn.Project.MobileNotification;
using static Vorn.Project.MobileNotificationBrain;

namespace Vorn.Project;

/// <summary>Reminders without waiting for their day.</summary>
public sealed class NotificationsOptions(MobileNotificationBrain brain, NotificationDebugSelectScreen selectScreen) : IDebugCategory
{
    public string CategoryName => "Notifications";

    public int Planned => Notifications.Pending.Count;

    /// <summary>One for each channel.</summary>
    public void Schedule_Test_MobileNotification()
    {
        // The clock is read once, so the delays share one start: Updates is due after 5 seconds,
        // News after 10, and Game, ParentInsights and ChildReminders after 60.
        var now = Now;
        foreach (var (channel, seconds) in new[]
        {
            (NotificationChannel.Game, 60), (NotificationChannel.News, 10), (NotificationChannel.ParentInsights, 60), (NotificationChannel.ChildReminders, 60), (NotificationChannel.Updates, 5),
        })
            new ScheduleMobileNotificationEvent
            {
                Title = $"Test Notification {channel} Channel Title",
                Body = $"Test Notification {channel} Channel Body",
                Channel = channel,
                DeliveryAt = now.AddSeconds(seconds),
            }.Raise();
    }

    public void Open_Notification_Screen()
    {
        DeveloperConsole.Current.HidePanel();
        selectScreen.OpenView();
    }

    /// <summary>
    /// Parent and child differ only in the audience handed to the selector. An empty result is
    /// logged too, so a press always leaves an answer.
    /// </summary>
    public void Select_A_Parent_Notification() => Select(NotificationTarget.Parent);
    public void Select_A_Child_Notification() => Select(NotificationTarget.Child);

    /// <summary>Only looks; the child's own choice stays as it is.</summary>
    private void Select(NotificationTarget audience) =>
        Log.Info(NotificationSelector.SelectNotification(audience, brain, 1).FirstOrDefault() is { } selected ? $"Selected Notification: {selected.Id}" : "No notifications selected.");
}
