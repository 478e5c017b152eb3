using System.Text.Json;

namespace Vorn.Services;

/// <summary>Something that happened in play, as the game's analytics tell it.</summary>
internal sealed record PlayEvent(DateTimeOffset Time, string? Name, JsonElement Data);

/// <summary>
/// Takes product analytics and crash reports, and shows what a day of play was like on one device. Whoever knows the device's
/// random id may look; nothing in there tells who plays.
/// </summary>
internal sealed class DeviceEvents(Database database, TimeProvider clock)
{
    private const string CrashKey = "sentry_key=";

    public void Map(IEndpointRouteBuilder pages)
    {
        pages.MapPost("/events/{device}", Keep);
        pages.MapDelete("/events/{device}", Forget);
        pages.MapPost("/api/{project}/store/", KeepCrash);
        pages.MapGet("/events/{device}", Show);
    }

    private async Task<IResult> Keep(string device, HttpRequest request)
    {
        var events = await EventBatch.Read<PlayEvent>(request);
        await database.Write(connection =>
        {
            foreach (var play in events.Where(play => play is { Name: not null }))
                connection.Run($"INSERT INTO device_events (device, at, name, data) VALUES ({device}, {play.Time.UtcDateTime}, {play.Name}, {play.Data.ToString()})");
        });
        return Answer.Nothing;
    }

    private async Task<IResult> Forget(string device)
    {
        await database.Write(connection => connection.Run($"DELETE FROM device_events WHERE device = {device}"));
        return Answer.Nothing;
    }

    private async Task<IResult> KeepCrash(string project, HttpRequest request)
    {
        if (!request.Headers["X-Sentry-Auth"].ToString().Contains(CrashKey, StringComparison.Ordinal))
            throw new ServiceFailure(FailureType.Forbidden, "A crash report needs its key.");
        JsonElement report;
        try
        {
            report = await JsonSerializer.DeserializeAsync<JsonElement>(request.Body);
        }
        catch (JsonException)
        {
            throw ServiceFailure.Invalid("report", "This is no report.");
        }
        if (report.ValueKind != JsonValueKind.Object || Text(report, "event_id") is not { } id)
            throw ServiceFailure.Invalid("event_id", "A report has an id.");
        var device = report.TryGetProperty("tags", out var tags) && tags.ValueKind == JsonValueKind.Object ? Text(tags, "device") : null;
        await database.Write(connection => connection.Run(
            $"INSERT INTO device_events (device, at, name, data) VALUES ({device ?? "unknown"}, {clock.GetUtcNow().UtcDateTime}, {"crash"}, {report.GetRawText()})"));
        return Results.Json(new { id });

        static string? Text(JsonElement owner, string key) => owner.TryGetProperty(key, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString() : null;
    }

    /// <summary>One day, from its first event to its last; today without a date.</summary>
    private IResult Show(string device, string? date)
    {
        // The first and the last year have no day before or after.
        var day = DateOnly.TryParse(date, System.Globalization.CultureInfo.InvariantCulture, out var asked) && asked.Year is > 1 and < 9999
            ? asked.ToDateTime(default) : clock.GetLocalNow().Date;
        return PlayPage.Show(day, database.Read(connection => connection.All(
            $"SELECT at, name, data FROM device_events WHERE device = {device} AND at >= {Weeks.StartOf(day, clock)} AND at < {Weeks.StartOf(day.AddDays(1), clock)} ORDER BY at, rowid",
            row => new PlayEvent(TimeZoneInfo.ConvertTimeFromUtc(row.Time("at"), clock.LocalTimeZone), row.Text("name"), ReadData(row.Text("data")!)))));
    }

    /// <summary>An event may have come without any.</summary>
    private static JsonElement ReadData(string data) => data.StartsWith('{') ? JsonSerializer.Deserialize<JsonElement>(data) : default;
}
