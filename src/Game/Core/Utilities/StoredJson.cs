namespace Vorn.Core;

/// <summary>What the preferences keep as JSON.</summary>
internal static class StoredJson
{
    /// <summary>None where nothing of this shape is stored.</summary>
    public static T? Read<T>(string key) where T : class
    {
        try
        {
            return Json.Read<T>(Preferences.GetText(key));
        }
        catch (Exception failure) when (failure is JsonSyntaxException or JsonShapeException)
        {
            return null;
        }
    }
}
