/*
 * Stores a single guid in the device's preferences; an empty or missing entry reads as null and
 * setting null deletes it, so callers need to check for null alone.
 */
namespace Vorn.Project;

/// <summary>Remembers on this device which child played last.</summary>
public static class ProfileLoadHelper
{
    private const string LatestLoadedProfileGuidKey = "LatestLoadedProfileGuid";

    public static string? GetLatestLoadedProfileGuidOrNull() =>
        Preferences.GetText(LatestLoadedProfileGuidKey) is { Length: > 0 } guid ? guid : null;

    public static void SetLatestLoadedProfileGuid(string? profileGuid)
    {
        if (profileGuid == null)
            Preferences.Delete(LatestLoadedProfileGuidKey);
        else
            Preferences.Set(LatestLoadedProfileGuidKey, profileGuid);
    }
}
