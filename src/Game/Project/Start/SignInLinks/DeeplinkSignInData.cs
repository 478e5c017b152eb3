namespace Vorn.Project;

/// <summary>A sign-in link that was understood.</summary>
public record struct DeeplinkSignInData
{
    public string? ProfileGuid;
    public string? AccountGuid;
    public string? AuthToken;
    public string? CleverAuthCode;
    public string? WondeAuthCode;
    public string? EdLinkAuthCode;
    /// <summary>Escaped, as the backend wants it.</summary>
    public string? RedirectURL;
    public string? AnalyticsUserId;
    public DeeplinkSignInHandler DeeplinkSignInHandler;

    /// <summary>A page was opened on this device a short while ago, and this is its answer.</summary>
    public bool WasAskedFor;

    public readonly bool IsValid => DeeplinkSignInHandler != DeeplinkSignInHandler.None;

    /// <summary>For the log: what would let somebody in is only told to be there.</summary>
    public override readonly string ToString() => $"""
        ProfileGuid: {ProfileGuid}
        AccountGuid: {AccountGuid}
        AuthToken: {Presence(AuthToken)}
        CleverAuthCode: {Presence(CleverAuthCode)}
        WondeAuthCode: {Presence(WondeAuthCode)}
        EdLinkAuthCode: {Presence(EdLinkAuthCode)}
        RedirectURL: {RedirectURL}
        AnalyticsUserId: {AnalyticsUserId}
        DeeplinkSignInHandler: {DeeplinkSignInHandler}
        IsValid: {IsValid}
        """;

    private static string Presence(string? secret) => string.IsNullOrEmpty(secret) ? "empty" : "set";
}
