namespace Vorn.Project;

/// <summary>What this device knows of a child beside its documents: its tag, what reminders speak of, answers that were never delivered.</summary>
public static class ChildTraces
{
    /// <summary>For a child that was deleted, here or on another device.</summary>
    public static void Forget(string guid)
    {
        // It may come from a link, and a short text would be part of much else.
        if (!Guid.TryParse(guid, out _))
            return;
        Preferences.DeleteMentions(guid);
        ProfileEventQueue.Forget(guid);
        // Any of those that are planned may speak of it by name.
        foreach (var planned in Notifications.Pending.ToArray())
            Notifications.Cancel(planned.Id);
    }

    /// <summary>For a child that is called otherwise now: tomorrow's reminders are planned already.</summary>
    public static void ForgetName(string name)
    {
        foreach (var planned in Notifications.Pending.Where(planned => planned.Title.Contains(name) || planned.Text.Contains(name)).ToArray())
            Notifications.Cancel(planned.Id);
    }
}
