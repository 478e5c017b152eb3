/*
 * Builds the JSON body of one crash report and shrinks it when it is too large. The constructor
 * fills a single JsonObject that the other members read and edit in place, so tags and extras can
 * still change through Tags and Extra until the payload is made. GetSizeLimitedPayload serialises
 * that object and, only above the threshold, prunes it and serialises it again. The frames are
 * kept beside the JSON because pruning chooses from the list and writes the stack trace anew.
 */
using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;

namespace Vorn.Core;

/// <summary>One report in the form that the receiving service reads.</summary>
public sealed class SentryEvent
{
    public const string ClientName = "vorn.crash", ClientVersion = "0.0.4";

    private readonly JsonObject _fields;
    private readonly List<StackTraceSpec>? _frames;

    /// <param name="frames">None for a mere message.</param>
    /// <param name="exceptionType">None for an error that no exception caused: its text is its type.</param>
    public SentryEvent(
        SentryEventRuntimeConfig runtime, string message, string level, JsonArray breadcrumbs, JsonObject tags, JsonObject extra,
        List<StackTraceSpec>? frames = null, string? exceptionType = null)
    {
        _frames = frames;
        // The reported error stands in the log too; here it would be told twice.
        if (level != "info" && breadcrumbs.Count > 0)
            breadcrumbs.RemoveAt(breadcrumbs.Count - 1);
        // A JSON node can have only one parent, so breadcrumbs, tags and extra must not belong to
        // another report already, or these assignments throw.
        _fields = new()
        {
            ["event_id"] = Guid.NewGuid().ToString("N"),
            ["timestamp"] = TimeText(GameLoop.Current.UtcNow),
            ["platform"] = "csharp",
            ["level"] = frames == null ? "info" : level,
            ["logger"] = null,
            ["message"] = message,
            ["release"] = runtime.Release,
            ["dist"] = runtime.Dist,
            ["environment"] = runtime.Environment,
            ["sdk"] = new JsonObject { ["name"] = ClientName, ["version"] = ClientVersion },
            ["user"] = new JsonObject { ["username"] = runtime.Username },
            ["contexts"] = DeviceContexts.Describe(),
            ["breadcrumbs"] = breadcrumbs,
            ["tags"] = tags,
            ["extra"] = extra,
        };
        if (frames == null)
            return;
        // For an exception the type and its text stand apart. Otherwise the whole message becomes
        // the type and no value is written, and PruneSizeToMaxLimits later tells the two cases
        // apart by that missing value.
        var failure = new JsonObject { ["type"] = exceptionType ?? message };
        if (exceptionType != null)
            failure["value"] = message;
        _fields["exception"] = new JsonObject { ["values"] = new JsonArray(failure) };
        WriteFrames(frames);
    }

    public JsonObject Extra => _fields["extra"]!.AsObject();
    public JsonObject Tags => _fields["tags"]!.AsObject();

    /// <summary>
    /// Null for a mere message, since the constructor then returns before it writes an exception.
    /// </summary>
    private JsonObject? Failure => _fields["exception"]?["values"]?[0]?.AsObject();

    public static string TimeText(DateTime time) => time.ToString("yyyy-MM-ddTHH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>
    /// The threshold counts UTF-8 bytes, and a payload of exactly that size passes untouched.
    /// Pruning happens once: a result that is still too large is returned all the same, with a
    /// warning.
    /// </summary>
    public byte[] GetSizeLimitedPayload(int threshold, SentryFieldByteSizePruneLimits limits)
    {
        var payload = ToBytes();
        if (payload.Length <= threshold)
            return payload;
        Extra["Was truncated"] = true;
        PruneSizeToMaxLimits(limits);
        var pruned = ToBytes();
        if (pruned.Length > threshold)
            Log.Warning($"Payload is to large after pruning payloadPruned.Length: {pruned.Length}. payload.Length: {payload.Length}. eventByteSizeThresholdBeforeSizePruning: {threshold}.");
        return pruned;
    }

    private void PruneSizeToMaxLimits(SentryFieldByteSizePruneLimits limits)
    {
        Cut(_fields, "message", limits.SentryEventMessageBytes);
        var breadcrumbs = _fields["breadcrumbs"]!.AsArray();
        // Counts from the newest backwards, while the loop below removes from the front. Of ten
        // breadcrumbs whose last four fit, kept is 4 and the six oldest go.
        var kept = EventSize.CountThatFit(breadcrumbs.Reverse().Select(breadcrumb => breadcrumb!), limits.BreadcrumbsBytes);
        while (breadcrumbs.Count > kept)
            breadcrumbs.RemoveAt(0);
        if (Failure is not { } failure)
            return;
        // The frames can't be null here, because an exception is only written when the constructor
        // was given some.
        WriteFrames(StackTraceSpec.Prune(_frames!, limits));
        var isException = failure.ContainsKey("value");
        Cut(failure, "type", isException ? limits.ExceptionSpecTypeBytes : limits.ErrorSpecTypeBytes);
        if (isException)
            Cut(failure, "value", limits.ExceptionSpecValueBytes);
    }

    private void WriteFrames(List<StackTraceSpec> frames) =>
        Failure!["stacktrace"] = new JsonObject { ["frames"] = new JsonArray([.. frames.Select(frame => frame.ToJson())]) };

    private static void Cut(JsonObject owner, string key, int bytes) => owner[key] = EventSize.Cut((string)owner[key]!, bytes);

    private byte[] ToBytes() => Encoding.UTF8.GetBytes(_fields.ToJsonString());
}
