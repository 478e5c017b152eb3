namespace Vorn.Engine;

/// <param name="Repeat">Comes again after each such time; once only when absent.</param>
public sealed record Notification(int Id, string Channel, string Title, string Text, string Data, DateTime Due, TimeSpan? Repeat = null);

/// <summary>
/// Reminders, as a phone's system would show them: here they appear inside the game's window. The list outlives the process;
/// what fell due meanwhile is shown at the next start.
/// </summary>
public static class Notifications
{
    private const string FileName = "notifications.json";

    private static readonly HashSet<string> Channels = [];
    private static Schedule? _schedule;

    static Notifications() => DataFolder.Changed += () => _schedule = null;

    /// <summary>A notification is due: whoever draws the window shows it.</summary>
    public static event Action<Notification>? Shown;

    /// <summary>The player pressed a notification that was shown.</summary>
    public static event Action<Notification>? Opened;

    public static IReadOnlyList<Notification> Pending => List.Pending;

    private static Schedule List => _schedule ??= Load();

    public static void RegisterChannel(string channel)
    {
        Channels.Add(channel);
        GameLoop.Current.Get<Alarm>();
    }

    /// <summary>Returns an id that no other notification ever has on this device.</summary>
    public static int Post(string channel, string title, string text, string data, DateTime due, TimeSpan? repeat = null)
    {
        var id = ++List.LastId;
        List.Pending.Add(new(id, channel, title, text, data, due.ToUniversalTime(), repeat));
        Save();
        return id;
    }

    public static void Cancel(int id)
    {
        if (List.Pending.RemoveAll(notification => notification.Id == id) > 0)
            Save();
    }

    public static void Open(Notification notification) => Opened?.Invoke(notification);

    private static void ShowWhatIsDue()
    {
        var now = GameLoop.Current.UtcNow;
        if (Shown == null || !List.Pending.Exists(notification => notification.Due <= now))
            return;
        var due = List.Pending.Where(notification => notification.Due <= now).ToArray();
        foreach (var notification in due)
        {
            List.Pending.Remove(notification);
            if (notification.Repeat is { } repeat && repeat > TimeSpan.Zero)
                List.Pending.Add(notification with { Due = notification.Due + repeat * (Math.Floor((now - notification.Due) / repeat) + 1) });
        }
        Save();
        foreach (var notification in due.Where(notification => Channels.Contains(notification.Channel)))
            Shown(notification);
    }

    private static Schedule Load()
    {
        try
        {
            return Json.Read<Schedule>(DataFolder.Read(FileName) ?? "") ?? new();
        }
        catch (Exception failure) when (failure is JsonSyntaxException or JsonShapeException)
        {
            DataFolder.SetAside(FileName, failure.Message);
            return new();
        }
    }

    private static void Save()
    {
        try
        {
            DataFolder.Replace(FileName, Json.Write(List));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Reminders can't be written: {failure.Message}");
        }
    }

    /// <summary>Looks at the clock in every frame of its loop.</summary>
    private sealed class Alarm
    {
        public Alarm() => GameLoop.Current.Add(Phase.Input, ShowWhatIsDue);
    }

    private sealed class Schedule
    {
        public int LastId { get; set; }
        public List<Notification> Pending { get; set; } = [];
    }
}
