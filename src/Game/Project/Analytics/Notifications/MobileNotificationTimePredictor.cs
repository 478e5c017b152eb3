using System.Globalization;

namespace Vorn.Project;

/// <summary>Hours of a day, the last one included.</summary>
[AuthoredRecord]
public struct HourRange
{
    public int Min;
    public int Max;
}

/// <summary>When it is good to be reminded: at the time of day when this device was last played on, never at night.</summary>
public sealed class MobileNotificationTimePredictor
{
    private const string kPredictedPlayTimeKey = "MobileNotifications_PredictedPlayTime_TimeSpan";

    internal static readonly HourRange Weekend = new() { Min = 14, Max = 20 };
    internal static readonly HourRange Weekday = new() { Min = 16, Max = 20 };

    public static TimeSpan PlayerPredictedPlayTime
    {
        get => TimeSpan.TryParse(Preferences.GetText(kPredictedPlayTimeKey), CultureInfo.InvariantCulture, out var time) ? time : new(16, 20, 0);
        private set => Preferences.Set(kPredictedPlayTimeKey, value.ToString("c"));
    }

    public static void PlayerStartedPlayingAt(DateTime now)
    {
        var time = GetAppropriateTimeToSend(now, Weekend, Weekday).TimeOfDay;
        PlayerPredictedPlayTime = new(time.Hours, time.Minutes, 0);
    }

    /// <summary>The time itself if it is a good one, otherwise another on the same date.</summary>
    public static DateTime GetAppropriateTimeToSend(DateTime time, HourRange weekend, HourRange weekday)
    {
        var hours = time.DayOfWeek is DayOfWeek.Saturday or DayOfWeek.Sunday ? weekend : weekday;
        return time.Hour >= hours.Min && time.Hour <= hours.Max ? time
            : time.Date.AddHours(RandomUtilities.Shared.Next(hours.Min, Math.Max(hours.Min + 1, hours.Max))).AddMinutes(RandomUtilities.Shared.Next(5, 55));
    }
}
