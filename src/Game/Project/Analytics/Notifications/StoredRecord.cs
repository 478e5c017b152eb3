namespace Vorn.Project;

/// <summary>Small records in the device's preferences.</summary>
internal static class StoredRecord
{
    /// <summary>None when there is none, or none that can be read.</summary>
    public static T? Read<T>(string key) where T : class
    {
        try
        {
            return Json.Read<T>(Preferences.GetText(key));
        }
        catch (Exception failure) when (failure is JsonSyntaxException or JsonShapeException)
        {
            Log.Warning($"'{key}' begins anew: {failure.Message}");
            return null;
        }
    }
}

/// <summary>What the device remembers until midnight.</summary>
internal sealed class DayRecord<T>(string key) where T : new()
{
    public T Value
    {
        get => StoredRecord.Read<Entry>(key) is { } entry && DateTimeUtilities.IsSameDay(entry.LastUpdated, WallClock.Instance.Now) ? entry.Value : new();
        set => Preferences.Set(key, Json.Write(new Entry { LastUpdated = WallClock.Instance.Today(), Value = value }));
    }

    private sealed class Entry
    {
        public DateTime LastUpdated { get; set; }
        public T Value { get; set; } = new();
    }
}
