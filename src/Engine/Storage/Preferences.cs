/*
 * Keeps a dictionary of strings in memory and mirrors it to a JSON file in the data folder. The
 * first access loads it into the lasting state of the current game loop; readers then work on
 * memory alone, while a change rewrites the whole file. Numbers pass through the text methods in
 * invariant culture. A second file, written at load and by the bulk deletions, stands in when the
 * first can't be parsed.
 */
using System.Globalization;

namespace Vorn.Engine;

/// <summary>Small settings of this device, by key. A change is on disk when the call returns.</summary>
public static class Preferences
{
    private const string FileName = "preferences.json", CopyName = FileName + ".copy";

    /// <summary>
    /// Loaded at first use and again after State has dropped it. Load must not touch this property:
    /// the field is still null then, so it would call itself without end.
    /// </summary>
    private static Dictionary<string, string> Values => GameLoop.Current.GetLasting<State>().Values ??= Load();

    public static bool Has(string key) => Values.ContainsKey(key);

    public static string GetText(string key, string absent = "") => Values.GetValueOrDefault(key, absent);

    /// <summary>
    /// A missing key and a text that is no whole number, such as 12.5, both give the absent value.
    /// </summary>
    public static int GetInt(string key, int absent = 0) =>
        int.TryParse(GetText(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : absent;

    public static float GetFloat(string key, float absent = 0) =>
        float.TryParse(GetText(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : absent;

    /// <summary>Setting no text removes the key.</summary>
    public static void Set(string key, string? value)
    {
        if (value == null)
            Delete(key);
        else if (!Values.TryGetValue(key, out var known) || known != value)
        {
            Values[key] = value;
            Save();
        }
    }

    public static void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));
    public static void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    public static void Delete(string key)
    {
        if (Values.Remove(key))
            Save();
    }

    /// <summary>Everything whose key or value has this text goes, also from the copy.</summary>
    public static void DeleteMentions(string text)
    {
        foreach (var (key, value) in Values.ToArray())
            if (key.Contains(text, StringComparison.OrdinalIgnoreCase) || value.Contains(text, StringComparison.OrdinalIgnoreCase))
                Values.Remove(key);
        Save();
        // Set and Delete leave the copy alone until the next load, so without this the removed
        // text could come back from it after damage.
        Write(CopyName, Values);
    }

    public static void DeleteAll()
    {
        Values.Clear();
        Save();
        Write(CopyName, Values);
    }

    /// <summary>
    /// The only login of a family may be in here. So each start keeps a copy, which takes the place of a file that a power cut has damaged.
    /// </summary>
    private static Dictionary<string, string> Load()
    {
        if (DataFolder.Read(FileName) is not { } text)
            return [];
        if (Parse(text) is { } values)
        {
            Write(CopyName, values);
            return values;
        }
        values = Parse(DataFolder.Read(CopyName) ?? "");
        // Has to come before the write below, which would otherwise replace the damaged file.
        DataFolder.SetAside(FileName, "it is damaged", values == null ? "a new one begins" : "the copy of the last start takes its place");
        values ??= [];
        Write(FileName, values);
        return values;
    }

    private static Dictionary<string, string>? Parse(string text)
    {
        try
        {
            return Json.Read<Dictionary<string, string>>(text);
        }
        catch (Exception failure) when (failure is JsonSyntaxException or JsonShapeException)
        {
            return null;
        }
    }

    private static void Save() => Write(FileName, Values);

    private static void Write(string name, Dictionary<string, string> values)
    {
        try
        {
            DataFolder.Replace(name, Json.Write(values, indented: true));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // The change stays in memory, and the next write that succeeds carries it along, since
            // the whole dictionary is written.
            Log.Error($"The preferences can't be saved: {failure.Message}");
        }
    }

    private sealed class State
    {
        public Dictionary<string, string>? Values;

        /// <summary>
        /// After a change of folder the next access loads from the new one.
        /// </summary>
        public State() => DataFolder.Changed += () => Values = null;
    }
}
