namespace Vorn.Project;

/// <summary>A kind of reminder as designers write it: whom it is for, what it waits for, when it comes, and its texts.</summary>
public sealed class MobileNotification : RenameableIdAsset<MobileNotification>
{
    public const int kMaxRelevance = 20;
    public const int kMaxImpact = 20;

    [Authored] public bool Enabled = true;

    /// <summary>A kind without any is never chosen.</summary>
    [Authored] public int RelevancePoints = 10;
    [Authored] public int RelevanceRate = 10;
    [Authored] public int DecayRate = 1;

    /// <summary>The highest comes first.</summary>
    [Authored] public int ImpactPoints = 10;
    [Authored] public NotificationTarget TargetAudience;

    /// <summary>May stand in when there is nothing else to say.</summary>
    [Authored] public bool IsStandalone;

    /// <summary>The game raises it by itself; the daily choice leaves it out.</summary>
    [Authored] public bool ManuallyScheduledByScript;
    [Authored] public NotificationSchedulingDayType SchedulingDayType = NotificationSchedulingDayType.SameDay;
    [Authored] public NotificationSendingHourType SendingHourType = NotificationSendingHourType.PredictedPlayTime;
    [Authored] public HourRange WeekendHourRangeChildren = MobileNotificationTimePredictor.Weekend;
    [Authored] public HourRange WeekdayHourRangeChildren = MobileNotificationTimePredictor.Weekday;
    [Authored] public HourRange WeekendHourRangeParents = MobileNotificationTimePredictor.Weekend;
    [Authored] public HourRange WeekdayHourRangeParents = MobileNotificationTimePredictor.Weekday;
    [Authored] public List<MobileNotificationEvent> EventList = [];
    [Authored] public List<MobileNotificationState> StateList = [];

    /// <summary>With their braces: "{coins}".</summary>
    [Authored] public List<string> PlaceholderList = [];

    /// <summary>One of them is sent. One that speaks of something the child doesn't have is left out.</summary>
    [Authored] public List<ScheduleMobileNotificationEvent> Notifications = [];

    public enum NotificationTarget { Parent, Child }

    public enum NotificationSchedulingDayType { Default, SameDay, TheFollowingDay, TheSameDayIfPopQuizNotCompletedOtherwiseTheFollowingDay }

    public enum NotificationSendingHourType { None, Custom, PredictedPlayTime }

    public void Raise(MobileNotificationBrain brain, DateTime date)
    {
        if (!Enabled)
            return;
        if (Notifications.Count == 0)
            Log.Error($"Raise_{Id}: No notifications to raise!");
        CancelAllScheduledNotifications(brain);
        var texts = Notifications.Select(text => Fill(text, brain)).OfType<ScheduleMobileNotificationEvent>().ToArray();
        if (texts.Length == 0)
            return;
        var chosen = RandomUtilities.RandomElement(texts);
        chosen.DeliveryAt = AtGoodHour(OnGoodDay(date, brain));
        brain.HandleMobileNotification(chosen);
    }

    public void CancelAllScheduledNotifications(MobileNotificationBrain brain)
    {
        foreach (var notification in Notifications)
            brain.CancelNotification(notification.identifier);
    }

    private ScheduleMobileNotificationEvent? Fill(ScheduleMobileNotificationEvent text, MobileNotificationBrain brain)
    {
        var filled = text.Clone();
        filled.MobileNotification = this;
        filled.Title = brain.Placeholders.ParsePlaceholder(text.Title, PlaceholderList) ?? "";
        filled.Body = brain.Placeholders.ParsePlaceholder(text.Body, PlaceholderList) ?? "";
        return filled is { Title.Length: > 0, Body.Length: > 0 } ? filled : null;
    }

    private DateTime OnGoodDay(DateTime date, MobileNotificationBrain brain) => SchedulingDayType switch
    {
        NotificationSchedulingDayType.Default => date,
        NotificationSchedulingDayType.TheFollowingDay => date.Date.AddDays(1),
        NotificationSchedulingDayType.TheSameDayIfPopQuizNotCompletedOtherwiseTheFollowingDay when brain.HasCompletedPopQuizToday => date.Date.AddDays(1),
        _ => MobileNotificationBrain.Now,
    };

    private DateTime AtGoodHour(DateTime date) => SendingHourType switch
    {
        NotificationSendingHourType.Custom when TargetAudience == NotificationTarget.Child =>
            MobileNotificationTimePredictor.GetAppropriateTimeToSend(date, WeekendHourRangeChildren, WeekdayHourRangeChildren),
        NotificationSendingHourType.Custom => MobileNotificationTimePredictor.GetAppropriateTimeToSend(date, WeekendHourRangeParents, WeekdayHourRangeParents),
        NotificationSendingHourType.PredictedPlayTime => date.Date + MobileNotificationTimePredictor.PlayerPredictedPlayTime,
        _ => date,
    };
}

public sealed class MobileNotificationStorageConfig : IdAsset<MobileNotificationStorageConfig>
{
    [Authored] public List<MobileNotification> AllNotifications = [];

    /// <summary>How long a child has been away when it is asked back for the first, second and third time.</summary>
    [Authored] public TimeSpanList ComebackPauses = new() { Values = [TimeSpan.FromDays(1), TimeSpan.FromDays(3), TimeSpan.FromDays(7)] };

    public MobileNotification? GetNotificationFromId(string id) => AllNotifications.Find(template => template.Id == id);
}
