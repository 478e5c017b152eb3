namespace Vorn.Core;

/// <summary>Which errors become crash reports, and how large one may be.</summary>
[AuthoredRecord]
public struct SentryConfig
{
    public bool IsEnabled;

    /// <summary>Where reports go, with the key that opens the door there: scheme, key, host and project.</summary>
    public string Dns;

    public bool DebugMode;
    public int MaxBreadcrumbs;
    public bool UseProxyLogHandler;
    public int MaxErrorsBeforeConsideredOnGoing;
    public int RateLimitInSeconds;
    public bool CollapseBreadcrumbs;
    public ProxyLogHandlerConfig ProxyLogHandlerConfig;
    public int EventByteSizeThresholdBeforeSizePruning;
    public SentryFieldByteSizePruneLimits SentryFieldByteSizePruneLimits;

    public readonly bool EnableSentry => IsEnabled;

    public override readonly string ToString() =>
        $"Dns: {Dsn.WithoutKeys(Dns)}, DebugMode: {DebugMode}, MaxBreadcrumbs: {MaxBreadcrumbs}, IsEnabled: {IsEnabled}, UseProxyLogHandler: {UseProxyLogHandler}, " +
        $"MaxErrorsBeforeConsideredOnGoing: {MaxErrorsBeforeConsideredOnGoing}, RateLimitInSeconds: {RateLimitInSeconds}, ProxyLogHandlerConfig: {ProxyLogHandlerConfig}";
}

[AuthoredRecord]
public struct ProxyLogHandlerConfig
{
    /// <summary>The least severe kind of line that still reaches the console.</summary>
    public LogKind FilterLogTypeConsoleWrite;

    public override readonly string ToString() => $"FilterLogTypeConsoleWrite: {FilterLogTypeConsoleWrite.ReportName()}";
}

/// <summary>Bytes that are left of each part of a report that was too large.</summary>
[AuthoredRecord]
public struct SentryFieldByteSizePruneLimits
{
    public int BreadcrumbsBytes;
    public int StackTraceBottomBytes;
    public int StackTraceTopBytes;
    public int SentryEventMessageBytes;
    public int ExceptionSpecTypeBytes;
    public int ExceptionSpecValueBytes;
    public int ErrorSpecTypeBytes;
}

/// <summary>What every report says about this build and device.</summary>
public sealed record SentryEventRuntimeConfig(string Dist, string Release, string Username, string Environment);

public static class LogKinds
{
    /// <summary>The name under which a kind of line travels in reports.</summary>
    public static string ReportName(this LogKind kind) => kind == LogKind.Info ? "Log" : kind.ToString();
}
