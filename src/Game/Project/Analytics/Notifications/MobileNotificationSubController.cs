namespace Vorn.Project;

/// <summary>Plans reminders when play stops, and takes them back when it goes on.</summary>
public abstract class MobileNotificationSubController(MobileNotificationBrain brain, ProfileController profileController, params string[] templateIds)
{
    private readonly MobileNotification?[] _templates = [.. templateIds.Select(brain.MobileNotificationStorageConfig.GetNotificationFromId)];

    protected MobileNotificationBrain Brain => brain;

    private bool IsAllowed => brain.AuthorizedToSendNotifications && profileController.IsLoaded;

    public void OnPlayerStartedPlaying()
    {
        if (!IsAllowed)
            return;
        foreach (var template in _templates)
            template?.CancelAllScheduledNotifications(brain);
    }

    public void OnPlayerStoppedPlaying()
    {
        OnPlayerStartedPlaying();
        if (IsAllowed)
            ScheduleNotifications();
    }

    protected abstract void ScheduleNotifications();

    protected void Raise(int template, DateTime date) => _templates[template]?.Raise(brain, date);
}

/// <summary>Asks the child back three times, after the pauses that the reminders name; a day later each when today's quiz is done.</summary>
public sealed class ComebackNextDaySubController(MobileNotificationBrain brain, ProfileController profileController)
    : MobileNotificationSubController(brain, profileController, "ComebackNextDay_1", "ComebackNextDay_3", "ComebackNextDay_7")
{
    protected override void ScheduleNotifications()
    {
        var from = MobileNotificationBrain.Now.AddDays(Brain.HasCompletedPopQuizToday ? 1 : 0);
        for (var time = 0; time < 3; time++)
            Raise(time, from + Brain.MobileNotificationStorageConfig.ComebackPauses.GetClampedValue(time));
    }
}

/// <summary>Asks the child back on the same day, once, while its quiz is still open.</summary>
public sealed class DayCycleSubController(MobileNotificationBrain brain, ProfileController profileController)
    : MobileNotificationSubController(brain, profileController, "ComebackNextDay")
{
    private readonly DayRecord<bool> _hasSentDayCycleNotificationToday = new("DayCycleDailyData");

    protected override void ScheduleNotifications()
    {
        if (Brain.HasCompletedPopQuizToday || _hasSentDayCycleNotificationToday.Value)
            return;
        Raise(0, WallClock.Instance.Today());
        _hasSentDayCycleNotificationToday.Value = true;
    }
}
