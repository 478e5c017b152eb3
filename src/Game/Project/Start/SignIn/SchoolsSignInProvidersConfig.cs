namespace Vorn.Project;

/// <summary>The sign-in services that schools use.</summary>
public sealed class SchoolsSignInProvidersConfig : Asset
{
    [Authored] public SchoolsServiceSignInControllerSettings CleverSignInSettings = new();
    [Authored] public SchoolsServiceSignInControllerSettings WondeSignInSettings = new();
    [Authored] public SchoolsServiceSignInControllerSettings EdLinkSignInSettings = new();
    [Authored] public SchoolsServiceAuthTokenControllerSettings SchoolsServiceAuthTokenControllerSettings = new();
}

/// <summary>One service with a sign-in page of its own.</summary>
[AuthoredRecord]
public sealed class SchoolsServiceSignInControllerSettings
{
    public DeeplinkSignInHandler HandlerType;
    /// <summary>For the log.</summary>
    public string SchoolServiceIdentifier = "";
    public string AnalyticsPrefix = "";
    public string BaseAuthorizationLink = "";
    /// <summary>Also the name under which the answer brings its code.</summary>
    public string ResponseTypeValue = "";
    /// <summary>By this the answer is known when it comes back.</summary>
    public string DeeplinkContentValue = "";
    public bool Enabled;
    public bool ApplePreferEphemeralBrowser = true;
    public string AccessTokenName = "one_time_token";
    public string ChildProfileQueryTokenName = "profile_index";
    public string AccountGuidTokenName = "account_guid";
}

/// <summary>A link that the backend makes for one pupil.</summary>
[AuthoredRecord]
public sealed class SchoolsServiceAuthTokenControllerSettings
{
    public DeeplinkSignInHandler HandlerType;
    public string AnalyticsPrefix = "";
    public string DeeplinkContentValue = "";
    public bool Enabled;
    public string AccessTokenName = "one_time_token";
    public string ProfileGuidTokenName = "profile_guid";
    public string AccountGuidTokenName = "account_guid";
}

public sealed class SchoolsAuthTokenSignInController(SchoolsServiceAuthTokenControllerSettings settings)
{
    public SchoolsServiceAuthTokenControllerSettings Settings { get; } = settings;
}
