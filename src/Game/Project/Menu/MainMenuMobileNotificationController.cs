namespace Vorn.Project;

public sealed class MainMenuMobileNotificationControllerConfig : Asset
{
    [Authored] public string NewDayMobileNotificationTitle = "";
    [Authored] public string NewDayMobileNotificationBody = "";

    /// <summary>As hours and minutes of the new day.</summary>
    [Authored] public TimeSpan NewDayMobileNotificationDeliveryTime = new(16, 0, 0);
}

/// <summary>Whoever goes home after the day's quiz hears tomorrow that a new day has begun.</summary>
public sealed class MainMenuMobileNotificationController(MainMenuMobileNotificationControllerConfig config)
{
    public void ScheduleNotification() => new ScheduleMobileNotificationEvent
    {
        Title = config.NewDayMobileNotificationTitle,
        Body = config.NewDayMobileNotificationBody,
        DeliveryAt = MobileNotificationBrain.Now.Date.AddDays(1) + config.NewDayMobileNotificationDeliveryTime,
        Channel = MobileNotificationBrain.NotificationChannel.ChildReminders,
        // The menu opens many times a day.
        identifier = "NewDay",
    }.Raise();
}
