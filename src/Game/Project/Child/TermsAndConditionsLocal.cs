namespace Vorn.Project;

/// <summary>The parent's acceptance of the terms, kept on the device until there is an account to keep it.</summary>
public static class TermsAndConditionsLocal
{
    private const string AcceptedKey = "DidAcceptTermsAndConditions";
    private const string VersionKey = "DidAcceptTermsAndConditionsVersion";

    public static bool Accepted
    {
        get => Preferences.GetInt(AcceptedKey) != 0;
        set => Preferences.Set(AcceptedKey, value ? 1 : 0);
    }

    public static string? AcceptedVersion
    {
        get => Preferences.Has(VersionKey) ? Preferences.GetText(VersionKey) : null;
        set => Preferences.Set(VersionKey, value ?? "");
    }

    public static void SetAccepted(string version) => (Accepted, AcceptedVersion) = (true, version);
    public static void RemoveAccepted() => (Accepted, AcceptedVersion) = (false, null);
}
