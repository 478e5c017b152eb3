using System.Globalization;

namespace Vorn.Project;

/// <summary>Opens the sign-in page of one school service. What the page answers comes back as a link.</summary>
public sealed class SchoolsServiceSignInController(SchoolsServiceSignInControllerSettings settings, string clientId, string redirectUri)
{
    private const string StartedAtKey = "SchoolSignInStartedAt";

    /// <summary>An answer that comes later was not asked for here.</summary>
    private static readonly TimeSpan LongestSignIn = TimeSpan.FromMinutes(10);

    private string? _debugRedirectUri;

    public SchoolsServiceSignInControllerSettings SchoolsServiceSignInSettings { get; } = settings;

    /// <summary>Whether somebody at this device has opened a sign-in page a short while ago. One page has one answer.</summary>
    public static bool TakeExpectedAnswer()
    {
        var isExpected = long.TryParse(Preferences.GetText(StartedAtKey), out var ticks) && (GameLoop.Current.UtcNow - new DateTime(ticks)).Duration() < LongestSignIn;
        Preferences.Delete(StartedAtKey);
        return isExpected;
    }

    /// <param name="baseLinkSuffix">Leads some schools to a page of their own.</param>
    public void PerformSignIn(string? baseLinkSuffix = null)
    {
        var settings = SchoolsServiceSignInSettings;
        if (!settings.Enabled)
        {
            Log.Error($"Attempted to call sign in with {settings.SchoolServiceIdentifier} while it is not enabled! Bailing");
            return;
        }
        _debugRedirectUri = null;
        Open(DeeplinkUtilities.CreateSchoolsSignInLink(
            redirectUri, clientId, OwnPages.Complete(settings.BaseAuthorizationLink) + baseLinkSuffix, settings.ResponseTypeValue, settings.DeeplinkContentValue));
    }

    /// <summary>The address that the last page was told to answer to.</summary>
    public string GetRedirectLink() => _debugRedirectUri ?? DeeplinkUtilities.GetRedirectLink(SchoolsServiceSignInSettings.DeeplinkContentValue, redirectUri);

    public void DebugPerformSignIn(string debugRedirectUri, string? debugClientIdOrNull)
    {
        var settings = SchoolsServiceSignInSettings;
        if (!settings.Enabled)
            Log.Warning($"Attempted to call sign in with {settings.SchoolServiceIdentifier} while it is not enabled! Might not work");
        if (string.IsNullOrEmpty(debugRedirectUri))
        {
            Log.Error($"Attempted to call sign in with {settings.SchoolServiceIdentifier} with an empty redirectURI! Bailing!");
            return;
        }
        _debugRedirectUri = debugRedirectUri;
        Open(DeeplinkUtilities.DebugCreateSchoolsSignInLink(
            settings.ResponseTypeValue, debugRedirectUri, string.IsNullOrEmpty(debugClientIdOrNull) ? clientId : debugClientIdOrNull, OwnPages.Complete(settings.BaseAuthorizationLink)));
    }

    private void Open(string link)
    {
        // The game may be closed while the browser is open.
        Preferences.Set(StartedAtKey, GameLoop.Current.UtcNow.Ticks.ToString(CultureInfo.InvariantCulture));
        DeeplinkUtilities.OpenURL(link);
    }
}
