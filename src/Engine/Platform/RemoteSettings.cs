using System.Text.Json;

namespace Vorn.Engine;

/// <summary>Settings that the makers can change from afar. Here they stand in a file of the data folder, if there is one.</summary>
public static class RemoteSettings
{
    private const string FileName = "remote-settings.json";

    private static State Here => GameLoop.Current.GetLasting<State>();

    public static string AssignmentId => GetText("assignmentId");

    /// <summary>Fails when the file can't be read; what was known before stays.</summary>
    public static Task Fetch()
    {
        try
        {
            // Numbers and flags are mostly written without quotes.
            var values = Json.Read<Dictionary<string, JsonElement>>(DataFolder.Read(FileName) ?? "") ?? [];
            Here.Values = values.ToDictionary(static setting => setting.Key, static setting => setting.Value.ToString());
            return Task.CompletedTask;
        }
        catch (Exception failure) when (failure is JsonSyntaxException or JsonShapeException or IOException)
        {
            return Task.FromException(new IOException($"{FileName} can't be read: {failure.Message}", failure));
        }
    }

    public static string GetText(string key, string absent = "") => Here.Values.GetValueOrDefault(key, absent);

    public static bool GetBool(string key, bool absent = false) => bool.TryParse(GetText(key), out var value) ? value : absent;

    private sealed class State
    {
        public Dictionary<string, string> Values = [];
    }
}
