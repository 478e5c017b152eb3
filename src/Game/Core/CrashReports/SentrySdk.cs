/*
 * Collects breadcrumbs and turns log lines into crash reports that it posts to the service.
 * OnLogMessageReceived is the way in: errors and exceptions get a parsed stack trace, other kinds
 * go out as plain messages, and both end in Send, which waits for its answer across frames while
 * the caller goes on. If the constructor can't parse the DSN, _dsn stays null, and AddBreadcrumb
 * and OnLogMessageReceived return at once.
 */
using System.Text.Json.Nodes;

namespace Vorn.Core;

/// <summary>Keeps breadcrumbs, makes reports of errors and sends each on its own way. A report that can't be sent is lost.</summary>
public sealed class SentrySdk
{
    private readonly SentryEventRuntimeConfig _runtime;
    private readonly SentryConfig _config;
    private readonly Breadcrumbs _breadcrumbs;
    private readonly Dsn? _dsn;
    private bool _sentryIssueHasBeenReported;

    public SentrySdk(SentryEventRuntimeConfig runtime, SentryConfig config)
    {
        (_runtime, _config, _breadcrumbs) = (runtime, config, new(config.MaxBreadcrumbs, config.CollapseBreadcrumbs));
        try
        {
            _dsn = new(config.Dns ?? "");
        }
        catch (Exception failure) when (failure is ArgumentException or UriFormatException)
        {
            Log.Error($"Error parsing DSN: {failure.Message}");
        }
    }

    /// <summary>Told the answer to each report that was taken.</summary>
    public event Action<string>? OnEventSent;

    public void AddBreadcrumb(string level, string type, LogKind logType, string message)
    {
        if (_dsn == null)
            return;
        _breadcrumbs.Add(new()
        {
            Level = level,
            Type = type,
            LogType = logType,
            Message = PrivateText.Hide(message),
            TimeFrameCount = Time.Frame,
            Timestamp = SentryEvent.TimeText(GameLoop.Current.UtcNow),
        });
    }

    /// <summary>
    /// The tags are changed here, the extras in Send, and both become part of the report, so each
    /// call needs objects of its own.
    /// </summary>
    public void OnLogMessageReceived(string condition, string stackTrace, LogKind logType, JsonObject extras, JsonObject tags)
    {
        if (_dsn == null)
            return;
        // Done before the text is split or stored, so that the type and value cut from it hold the
        // hidden form too.
        condition = PrivateText.Hide(condition);
        tags["type"] = logType.ReportName();
        if (logType is not (LogKind.Error or LogKind.Exception))
        {
            CaptureMessage(condition, extras, tags, level: "info");
            return;
        }
        var isException = logType == LogKind.Exception;
        var (type, value) = isException ? SplitException(condition) : (null, condition);
        var report = new SentryEvent(_runtime, value, "error", _breadcrumbs.ToJson(), tags, extras, StackTraceSpec.Parse(stackTrace), type);
        Tell($"sending {(isException ? "exception" : "error")} to sentry.\n{(isException ? "condition" : "message")}. {condition}\nstackTrace. {stackTrace}");
        Send(report).Forget();
    }

    /// <summary>
    /// Splits at the first colon and skips the one character after it. "IOError: disk: full" gives
    /// "IOError" and "disk: full", "IOError:" gives an empty value, and a text without a colon
    /// serves as both type and value.
    /// </summary>
    private static (string Type, string Value) SplitException(string condition)
    {
        var colon = condition.IndexOf(':');
        return colon < 0 ? (condition, condition) : (condition[..colon], colon + 2 <= condition.Length ? condition[(colon + 2)..] : "");
    }

    private void CaptureMessage(string message, JsonObject extras, JsonObject tags, string level)
    {
        var report = new SentryEvent(_runtime, message, level, _breadcrumbs.ToJson(), tags, extras);
        Tell($"sending message to sentry.\nmessage. {message}");
        Send(report).Forget();
    }

    /// <summary>After the report is made: this line may become a breadcrumb itself.</summary>
    private void Tell(string line)
    {
        if (_config.DebugMode)
            Log.Info(line);
    }

    private async Task Send(SentryEvent report)
    {
        report.Extra["engine.version"] = typeof(GameLoop).Assembly.GetName().Version?.ToString(3);
        report.Extra["screenOrientation"] = "Landscape";
        using var request = new WebRequest(_dsn!.StoreAddress, "POST")
        {
            Body = report.GetSizeLimitedPayload(_config.EventByteSizeThresholdBeforeSizePruning, _config.SentryFieldByteSizePruneLimits),
        };
        request.SetHeader("X-Sentry-Auth", $"Sentry sentry_version=5,sentry_client={SentryEvent.ClientName}/{SentryEvent.ClientVersion},"
            + $"sentry_timestamp={SentryEvent.TimeText(GameLoop.Current.UtcNow)},sentry_key={_dsn.PublicKey},sentry_secret={_dsn.SecretKey}");
        request.Send();
        // Asks once per frame. The request stays undisposed until this method ends, so its result
        // and text can still be read below.
        while (!request.IsDone)
            await Frames.Next();

        // Only status 200 counts as taken. Any other outcome is logged as a warning, and only a
        // ProtocolError can lead on to a further report.
        if (request is { Result: WebResult.Success, Status: 200 })
        {
            Tell($"Sentry sent back: {request.Text}");
            OnEventSent?.Invoke(request.Text);
            return;
        }
        Log.Warning($"error sending request to sentry: {request.Error}");
        if (request.Result != WebResult.ProtocolError || _sentryIssueHasBeenReported)
            return;
        // Once: a service that refuses reports would refuse this one too.
        _sentryIssueHasBeenReported = true;
        // The tags still belong to the refused report and can't have a second parent, hence the
        // clone, which also keeps that report's "type" tag. This call comes back through Send, so
        // the flag has to be set before it.
        CaptureMessage(request.Error ?? "", [], (JsonObject)report.Tags.DeepClone(), level: "error");
        Tell("sending event to sentry.");
    }
}
