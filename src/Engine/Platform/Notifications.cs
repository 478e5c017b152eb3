namespace Vorn.Engine;

/// <param name="Repeat">Comes again after each such time; once only when absent.</param>
public sealed record Notification(int Id, string Channel, string Title, string Text, string Data, DateTime Due, TimeSpan? Repeat = null);

/// <summary>
/// Reminders, as a phone's system would show them: on the desktop where it can, otherwise inside the game's window. The list
/// outlives the process; what fell due meanwhile and was shown by nobody is shown at the next start.
/// </summary>
public static class Notifications
{
    private const string FileName = "notifications.json";

    /// <summary>A notification is due: whoever draws the window shows it.</summary>
    public static event Action<Notification>? Shown { add => Here.Shown += value; remove => Here.Shown -= value; }

    /// <summary>The player pressed a notification that was shown.</summary>
    public static event Action<Notification>? Opened { add => Here.Opened += value; remove => Here.Opened -= value; }

    public static IReadOnlyList<Notification> Pending => List.Pending;

    /// <summary>Shows what falls due while the player looks elsewhere. False when it can't; then the window shows it.</summary>
    public static Func<Notification, Task<bool>>? Desktop { get => Here.Desktop; set => Here.Desktop = value; }

    private static State Here => GameLoop.Current.GetLasting<State>();

    private static Schedule List => Here.Schedule ??= Load();

    public static void RegisterChannel(string channel)
    {
        Here.Channels.Add(channel);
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

    public static void Open(Notification notification) => Here.Opened?.Invoke(notification);

    /// <summary>Pressed where no game runs: the next one is told.</summary>
    public static void OpenAtNextStart(Notification notification)
    {
        List.Pressed.Add(notification);
        Save();
    }

    /// <summary>Tells of those that were pressed before this start.</summary>
    public static void OpenPressed()
    {
        if (List.Pressed.Count == 0)
            return;
        var pressed = List.Pressed.ToArray();
        List.Pressed.Clear();
        Save();
        Array.ForEach(pressed, Open);
    }

    /// <summary>It is due still: nobody could show it.</summary>
    public static void PutBack(Notification notification)
    {
        List.Pending.RemoveAll(next => next.Id == notification.Id);
        List.Pending.Add(notification);
        Save();
    }

    /// <summary>Reads anew what another process may have written.</summary>
    public static void Refresh() => Here.Schedule = null;

    /// <summary>They are off the list then; one that repeats stands there with its next time.</summary>
    public static Notification[] TakeDue(DateTime now)
    {
        var due = List.Pending.Where(notification => notification.Due <= now).ToArray();
        if (due.Length == 0)
            return due;
        foreach (var notification in due)
        {
            List.Pending.Remove(notification);
            if (notification.Repeat is { } repeat && repeat > TimeSpan.Zero)
                List.Pending.Add(notification with { Due = notification.Due + repeat * (Math.Floor((now - notification.Due) / repeat) + 1) });
        }
        Save();
        return due;
    }

    private static void ShowWhatIsDue()
    {
        if (Here.Shown is not { } shown)
            return;
        foreach (var notification in TakeDue(GameLoop.Current.UtcNow).Where(notification => Here.Channels.Contains(notification.Channel)))
            if (Desktop != null && !GameLoop.Current.IsFocused)
                ShowOutside(notification).Forget();
            else
                shown(notification);
    }

    private static async Task ShowOutside(Notification notification)
    {
        if (!await Desktop!(notification))
            Here.Shown?.Invoke(notification);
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

    private sealed class State
    {
        public Schedule? Schedule;
        public Action<Notification>? Shown, Opened;

        public State() => DataFolder.Changed += () => Schedule = null;

        public HashSet<string> Channels { get; } = [];
        public Func<Notification, Task<bool>>? Desktop { get; set; }
    }

    private sealed class Schedule
    {
        public int LastId { get; set; }
        public List<Notification> Pending { get; set; } = [];
        public List<Notification> Pressed { get; set; } = [];
    }
}
