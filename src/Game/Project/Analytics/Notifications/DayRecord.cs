/*
 * Stores a value in Preferences with the day it was set, and gives a fresh one when nothing is
 * stored or the day is another. A value changed in place must be assigned back to be kept.
 */
namespace Vorn.Project;

/// <summary>What the device remembers until midnight.</summary>
internal sealed class DayRecord<T>(string key) where T : new()
{
    public T Value
    {
        get => StoredJson.Read<Entry>(key) is { } entry && DateTimeUtilities.IsSameDay(entry.LastUpdated, WallClock.Instance.Now) ? entry.Value : new();
        set => Preferences.Set(key, Json.Write(new Entry { LastUpdated = WallClock.Instance.Today(), Value = value }));
    }

    private sealed class Entry
    {
        public DateTime LastUpdated { get; set; }
        public T Value { get; set; } = new();
    }
}
