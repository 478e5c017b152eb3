namespace Vorn.Project;

/// <summary>Content writes pages of the game's own services as "services:/page": where these answer is known only when they run.</summary>
public static class OwnPages
{
    private const string Scheme = "services:";

    /// <summary>For texts that tell a parent where to look for a mail.</summary>
    public static string MailFile => RichText.Escape(EnvironmentConfig.Current.BackendEnvironmentSetupData.MailFile ?? "");

    public static string Complete(string link) =>
        link.StartsWith(Scheme, StringComparison.Ordinal) ? EnvironmentConfig.Current.BackendEnvironmentSetupData.GameServerUrl + link[Scheme.Length..] : link;
}
