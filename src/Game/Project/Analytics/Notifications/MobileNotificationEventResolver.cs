/*
 * Collects the day's reports in one stored list with one entry per event type and child, and
 * answers whether any of them meets what a reminder declares. HandleMobileNotificationGameEvent
 * merges a report into its entry, and HasRelevantEvents, called by NotificationSelector, only
 * reads.
 */
namespace Vorn.Project;

/// <summary>What happened to each child of this device today, as far as reminders speak of it.</summary>
public sealed class MobileNotificationEventResolver
{
    private readonly DayRecord<List<MobileNotificationEventData>> _dailyData = new("MobileNotificationEventResolverDailyData");

    public void HandleMobileNotificationGameEvent(MobileNotificationEvent report, string profileGuid)
    {
        // The list is read, changed and assigned back at the end; that assignment is what stores
        // it.
        var reports = _dailyData.Value;
        if (reports.Find(known => known.Type == report.Type && known.ProfileGuid == profileGuid) is not { } data)
            reports.Add(data = new() { Type = report.Type, ProfileGuid = profileGuid });
        // The latest count replaces the earlier one, while names pile up over the day without
        // doubles: "cat", then "cat" and "dog", leaves both words once.
        data.Count = report.Count;
        data.Names = [.. data.Names.Union(report.Names ?? [])];
        _dailyData.Value = reports;
    }

    /// <summary>A child hears of its own day only, a parent of every child's.</summary>
    public bool HasRelevantEvents(IEnumerable<MobileNotificationEvent> declared, string profileGuid, MobileNotification.NotificationTarget audience)
    {
        var reports = _dailyData.Value.FindAll(report => audience == MobileNotification.NotificationTarget.Parent || report.ProfileGuid == profileGuid);
        // One shared name is enough to match, and a declared list that is empty matches nothing.
        // Kinds without names need equal counts.
        return declared.Any(awaited => awaited.Type != MobileNotificationEvent.EventTypes.None && reports.Exists(report =>
            report.Type == awaited.Type && (awaited.Names is { } names ? names.Intersect(report.Names).Any() : awaited.Count == report.Count)));
    }

    public sealed class MobileNotificationEventData
    {
        public MobileNotificationEvent.EventTypes Type { get; set; }
        public string ProfileGuid { get; set; } = "";
        public int Count { get; set; }
        public List<string> Names { get; set; } = [];
    }
}
