using Vorn.Core.VornCloudStore;

namespace Vorn.Project;

/// <summary>How the application presents itself to the backend and when it stores.</summary>
public sealed class AppConfig : Asset
{
    [Authored] public int AppId = 3;
    [Authored] public StorageConfig StorageConfig;
}

[AuthoredRecord]
public struct StorageConfig
{
    public int idleTimeBeforeSaveInSeconds;

    public readonly TimeSpan IdleTimeBeforeSave => TimeSpan.FromSeconds(idleTimeBeforeSaveInSeconds);
}

/// <summary>An environment that a build is made for.</summary>
public sealed class EnvironmentConfig : EnvironmentId<EnvironmentConfig, EnvironmentData>;

[AuthoredRecord]
public struct EnvironmentData
{
    public BackendEnvironmentSetupData BackendEnvironmentSetupData;
    public WebRequesterSettings WebRequesterSettings;
    public ClientEnvironmentData Client;
    public SentryConfig SentrySetupData;
}

[AuthoredRecord]
public struct WebRequesterSettings
{
    public bool EnableDebugMode;
    public int RequestTimeoutInSeconds;
}

[AuthoredRecord]
public struct ClientEnvironmentData
{
    public bool DebugWindowEnabled;

    /// <summary>What the developer's button at the parents' gate makes the account's password; the button is there only with one.</summary>
    public string? DeveloperPassword;
}

[AuthoredRecord]
public struct BackendEnvironmentSetupData
{
    public string OnlineServicesEnvironmentName;
    public string OnlineServicesEnvironmentId;
    public bool AttributionUseDevEnvironment;
    public bool DeeplinkLoggingEnabled;
    public string DeeplinkRedirectURI;
    public string CleverClientId;
    public string WondeClientId;
    public string EdLinkClientId;

    /// <summary>The start of the program puts the address of the local services in its place.</summary>
    public string GameServerUrl;

    /// <summary>Where the mails of the local services can be read.</summary>
    public string? MailFile;
    public DatabaseLogLevel LogLevel;
    public bool EnableCloudStoreDataValidationMode;
}
