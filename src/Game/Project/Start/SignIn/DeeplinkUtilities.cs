namespace Vorn.Project;

/// <summary>Addresses of sign-in pages, and the way there.</summary>
public static class DeeplinkUtilities
{
    /// <summary>Where the sign-in page sends its answer. The backend is told the same address.</summary>
    public static string GetRedirectLink(string deeplinkContent, string redirectUri) =>
        URLQueryHelper.AppendKeyValuesToUrl([new("deep_link_value", deeplinkContent)], redirectUri);

    public static string CreateSchoolsSignInLink(string redirectUri, string clientId, string baseLink, string responseType, string deeplinkContent) =>
        DebugCreateSchoolsSignInLink(responseType, GetRedirectLink(deeplinkContent, redirectUri), clientId, baseLink);

    /// <summary>With the redirect address as it stands.</summary>
    public static string DebugCreateSchoolsSignInLink(string responseType, string redirectUri, string clientId, string baseLink) =>
        URLQueryHelper.AppendKeyValuesToUrl([new("response_type", responseType), new("redirect_uri", redirectUri), new("client_id", clientId)], baseLink);

    /// <summary>In the system's browser, whose answer comes back as a link.</summary>
    public static void OpenURL(string url) => Browser.Open(url);
}

public static class InstallUtilities
{
    private const string LastSchoolProviderSelectedKey = "LastSchoolProviderSelectedKey";

    public static string? GetLastSchoolProviderSelectedLoginKey() =>
        Preferences.Has(LastSchoolProviderSelectedKey) ? Preferences.GetText(LastSchoolProviderSelectedKey) : null;

    public static void SetLastSchoolProviderLoginSelectedKey(string value) => Preferences.Set(LastSchoolProviderSelectedKey, value);
}
