namespace Vorn.Project;

/// <summary>One reminder with its text and its time.</summary>
[AuthoredRecord]
public sealed class ScheduleMobileNotificationEvent : IGameEvent
{
    public string Title = "";
    public string Body = "";

    /// <summary>A later reminder of the same name takes the place of this one. Without a name it can't be taken back.</summary>
    public string identifier = "";
    public MobileNotificationBrain.NotificationChannel Channel;
    public bool Repeats;
    public UTimeSpan RepeatInterval;
    public string Data = "";

    /// <summary>In the device's local time.</summary>
    public DateTime DeliveryAt { get; internal set; }

    /// <summary>What it was made from, if anything.</summary>
    public MobileNotification? MobileNotification { get; internal set; }

    public ScheduleMobileNotificationEvent Clone() => (ScheduleMobileNotificationEvent)MemberwiseClone();
}
