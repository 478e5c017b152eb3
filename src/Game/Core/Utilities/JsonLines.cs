namespace Vorn.Core;

/// <summary>Files of this device with a JSON object on each line. The process may be killed, or the power cut, while one is written.</summary>
public static class JsonLines
{
    /// <summary>The lines that are whole; a damaged one doesn't hold up the others.</summary>
    public static string[] Read(string file) => [.. (DataFolder.Read(file) ?? "").Split('\n').Where(IsWhole)];

    private static bool IsWhole(string line)
    {
        try
        {
            using var json = line.StartsWith('{') ? Json.Parse(line) : null;
            return json != null;
        }
        catch (JsonSyntaxException)
        {
            return false;
        }
    }
}
