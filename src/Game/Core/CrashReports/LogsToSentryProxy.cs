/*
 * Sorts each line of Log.Written: warnings and info become breadcrumbs, other kinds count as
 * errors and may also be sent through the SentrySdk client. Errors that follow each other closely
 * form one run, kept in the error count, the first message and the time of the last error. Lines
 * that the optional ProxyLogHandler holds back from the console arrive through KeepUnwritten. Both
 * ways in pass through Guarded, and Dispose detaches them from the log.
 */
using System.Text.Json.Nodes;

namespace Vorn.Core;

/// <summary>
/// Listens to the log: errors become reports, everything else the breadcrumbs beside them. Of an error that comes again and
/// again only the first and the one that shows it won't end are reported.
/// </summary>
public sealed class LogsToSentryProxy : IDisposable
{
    /// <summary>
    /// Marks the frame of Log.Error in a stack. StackOfCaller drops everything up to the end of
    /// that frame, so the caller comes first. The namespace is plain text and must be changed by
    /// hand if Log moves.
    /// </summary>
    private const string LoggingCall = $"   at Vorn.Engine.{nameof(Log)}.{nameof(Log.Error)}(";

    /// <summary>These come with changing numbers; one text for all groups them.</summary>
    private static readonly string[] SanitizeLogSubstrings =
        ["Could not allocate memory: System out of memory!", "Failed to update dynamic font", "Screen position out of view frustum"];

    private static readonly string[] BlacklistedBreadcrumbMessages = [.. SanitizeLogSubstrings, "Unsupported motor", "BoxCollider does not support negative scale or size"];

    private readonly SentryConfig _config;
    private readonly SentrySdk _client;
    private readonly ProxyLogHandler? _proxyLogHandler;
    private readonly Dictionary<string, string> _tags = [], _extras = [];
    private int _errorCount;
    private string _firstError = "";
    /// <summary>
    /// Lets the first error open a new run, whatever the rate limit.
    /// </summary>
    private DateTime _lastErrorTime = DateTime.MinValue;
    private bool _isHandling;

    public LogsToSentryProxy(SentryEventRuntimeConfig runtime, SentryConfig config)
    {
        _config = config;
        if (config.UseProxyLogHandler)
        {
            _proxyLogHandler = new(config.ProxyLogHandlerConfig.FilterLogTypeConsoleWrite);
            _proxyLogHandler.OnLogReceived += KeepUnwritten;
        }
        _client = new(runtime, config);
        _client.OnEventSent += answer => OnEventSent?.Invoke(answer);
        Log.Written += HandleLog;
    }

    public event Action<string>? OnEventSent;

    /// <summary>
    /// True for one error of a run only: with a limit of 5 it is the fifth, since the count then
    /// moves past it.
    /// </summary>
    private bool IsOnGoingError => _errorCount == _config.MaxErrorsBeforeConsideredOnGoing;

    public void SetTag(string key, string value) => _tags[key] = value;
    public void RemoveTag(string key) => _tags.Remove(key);
    public void SetExtra(string key, string value) => _extras[key] = value;
    public void RemoveExtra(string key) => _extras.Remove(key);

    public void Dispose()
    {
        _proxyLogHandler?.Dispose();
        Log.Written -= HandleLog;
    }

    /// <summary>What is logged while a line is handled is left alone, or it would never end.</summary>
    private void HandleLog(LogLine line) => Guarded(() =>
    {
        if (line.Kind is LogKind.Warning or LogKind.Info)
        {
            // These are dropped altogether, but only as warnings or info; an error with the same
            // text is still kept and counted.
            if (!Array.Exists(BlacklistedBreadcrumbMessages, message => line.Message.StartsWith(message, StringComparison.Ordinal)))
                AddBreadcrumb(line);
            return;
        }
        var now = GameLoop.Current.UtcNow;
        // Measured from the previous error and not from the start of the run. With a limit of 10
        // seconds, errors 8 seconds apart stay one run however long they go on.
        if (now - _lastErrorTime > TimeSpan.FromSeconds(_config.RateLimitInSeconds))
            _errorCount = 0;
        _lastErrorTime = now;
        if (_errorCount++ == 0)
            _firstError = line.Message;
        // Comes before the report, so the client already holds this line as a breadcrumb when the
        // error reaches it.
        AddBreadcrumb(line);
        // Tested first, so that a limit of 1 sends a single report, marked as ongoing, and not
        // two.
        if (IsOnGoingError)
            Report(line with { Message = "[Ongoing error] " + line.Message });
        else if (_errorCount == 1)
            Report(line);
    });

    private void KeepUnwritten(LogLine line) => Guarded(() => AddBreadcrumb(line));

    private void Guarded(Action handle)
    {
        if (_isHandling)
            return;
        _isHandling = true;
        Guard.Call(handle);
        _isHandling = false;
    }

    private void Report(LogLine line)
    {
        var extras = new JsonObject { ["Time.frameCount"] = Time.Frame };
        if (IsOnGoingError)
            extras["first error"] = PrivateText.Hide(_firstError);
        // Looks anywhere in the message, so the fixed text is found behind the ongoing mark too.
        // It then replaces the whole message, and the full line survives only in the extras.
        var condition = Array.Find(SanitizeLogSubstrings, line.Message.Contains) ?? line.Message;
        if (condition != line.Message)
            extras["unsanitized logString"] = PrivateText.Hide(line.Message);
        // Written after the built-in entries, so a caller's extra of the same name replaces them.
        foreach (var (key, value) in _extras)
            extras[key] = value;
        var tags = new JsonObject { ["runtime.platform"] = PlatformDetectionUtilities.GetDeviceOS().ToString() };
        foreach (var (key, value) in _tags)
            tags[key] = value;
        _client.OnLogMessageReceived(condition, StackOfCaller(line), line.Kind, extras, tags);
    }

    /// <summary>How the log works is no part of the error.</summary>
    private static string StackOfCaller(LogLine line) =>
        line is { Kind: LogKind.Error, Stack: var stack } && stack.IndexOf(LoggingCall, StringComparison.Ordinal) is >= 0 and var call && stack.IndexOf('\n', call) is > 0 and var end
            ? stack[(end + 1)..]
            : line.Stack;

    private void AddBreadcrumb(LogLine line)
    {
        var (level, type) = line.Kind switch
        {
            LogKind.Warning => ("warning", "default"),
            LogKind.Info => ("info", "default"),
            _ => ("error", "error"),
        };
        _client.AddBreadcrumb(level, type, line.Kind, line.Message);
    }
}
