namespace Vorn.Core;

public static class UserIdentifier
{
    private const string InstallIdKey = "installIdKey";

    /// <summary>Tells this installation from all others.</summary>
    public static string InstallId
    {
        get
        {
            if (Preferences.GetText(InstallIdKey).Length == 0)
                Preferences.Set(InstallIdKey, Guid.NewGuid().ToString());
            return Preferences.GetText(InstallIdKey);
        }
    }
}
