/*
 * Checks the pages that people read in a browser: a device's events on one day, the parents'
 * report and crash reports. The tests send JSON over HTTP, then fetch a page and look for texts in
 * it; Send hands back the response whatever its status, while Read throws on an error status. Days
 * are cut by the zone of the test clock, so a test that depends on the zone sets it before it
 * sends or reads.
 */
using System.Net;
using System.Text;

namespace Vorn.Services.Tests;

public class PlayPageTests : ServicesTest
{
    private readonly HttpClient _http = new();

    [Fact]
    public async Task A_designer_reads_a_day_of_one_device_in_its_order()
    {
        await Send("/events/tablet", """
            [{ "time": "2026-01-14T12:00:05Z", "name": "pnsCompleted", "data": { "pnsWord": "<b>harbour", "pnsMistakes": 0, "pnsDuration": 2.766667, "profileID": "919317cd-af9b-449a-8260-7107d36d76a4" } },
             { "time": "2026-01-14T12:00:01Z", "name": "areaEntered", "data": { "areaID": "GullQuay", "loadDuration": 0.5 } },
             { "time": "2026-01-14T12:00:00Z", "name": "onboarding", "data": { "stepName": "select_language" } },
             { "time": "2026-01-14T12:00:06Z", "name": "empty" },
             { "time": "2026-01-12T12:00:00Z", "name": "another day" }]
            """);
        await Send("/events/phone", """[{ "time": "2026-01-14T12:00:02Z", "name": "far away" }]""");
        var page = await Read("/events/tablet?date=2026-01-14");
        var last = 0;
        foreach (var text in (string[])["Wednesday, January 14, 2026", "words solved: 1", "On the way in", "Select language", "Gull Quay", "Area entered", "Word completed", "&lt;b&gt;harbour", "2.8 s", "Empty"])
        {
            // Each search starts where the last text was found, so the texts must stand in this
            // order although the events were sent out of order. A text that is missing or stands
            // too early gives -1 and fails the check below.
            var at = page.IndexOf(text, last, StringComparison.Ordinal);
            Assert.True(at > 0, $"\"{text}\" is not where it belongs in {page[last..]}");
            last = at;
        }
        Assert.DoesNotMatch("919317cd|another day|far away|mistakes", page);

        await _http.DeleteAsync(Services.Address + "/events/tablet");
        Assert.Contains("Nothing was played.", await Read("/events/tablet?date=2026-01-14"));
        // The last date there is: no day follows it to mark its end, and the page must still
        // answer.
        Assert.Contains("Nothing was played.", await Read("/events/tablet?date=9999-12-31"));
        Assert.Contains("Far away", await Read("/events/phone?date=2026-01-14"));
    }

    /// <summary>Summer time begins at midnight in Chile, and the day on which it ends in New York has 25 hours.</summary>
    [Theory]
    [InlineData("America/Santiago", "2025-09-07", "2025-09-07T04:30:00Z")]
    [InlineData("America/New_York", "2025-11-02", "2025-11-03T04:30:00Z")]
    public async Task Days_are_whole_when_the_clocks_change(string zone, string day, string moment)
    {
        // In Santiago the clocks jump from 00:00 to 01:00 at 04:00 UTC, so 04:30 UTC is 01:30 on a
        // day that has no midnight. In New York 04:30 UTC on 3 November is 23:30 on 2 November, in
        // the 25th hour of that day.
        Clock.Zone = TimeZoneInfo.FindSystemTimeZoneById(zone);
        await Send("/events/tablet", $$"""[{ "time": "{{moment}}", "name": "late" }]""");
        Assert.Contains("Late", await Read("/events/tablet?date=" + day));

        // A week of which that day is the first.
        Clock.Ahead = DateTimeOffset.Parse(day + "T12:00:00Z").AddDays(6) - TimeProvider.System.GetUtcNow();
        var device = NewDevice();
        var child = await device.StartFamily();
        var start = DateTimeOffset.Parse(moment);
        await device.Post($"/nuvira/report/{child}", $"[{Play(start)},{Play(start.AddDays(1))}]");
        // Twenty seconds on each of two days are one minute, not two.
        Assert.Contains("Played 1 minute in the last seven days", await _http.GetStringAsync((string)(await device.Get("/nuvira/report/access")).Json["url"]!));

        // Each play gets an id of its own, since events with the same id count once.
        static string Play(DateTimeOffset start) =>
            $$"""{ "eventId": "{{Guid.NewGuid()}}", "eventDt": "{{start:O}}", "type": "timePlayed", "data": { "startDt": "{{start:O}}", "endDt": "{{start.AddSeconds(20):O}}" } }""";
    }

    [Fact]
    public async Task A_crash_report_needs_its_key_and_stands_among_the_events()
    {
        const string Report = """{ "event_id": "1", "message": "No more paint", "tags": { "device": "tablet" } }""";
        Assert.Equal(HttpStatusCode.Forbidden, (await Send("/api/1/store/", Report)).StatusCode);
        // As a default header the key goes with every later request of this test, so the 400 below
        // is about the body alone.
        _http.DefaultRequestHeaders.Add("X-Sentry-Auth", "Sentry sentry_version=5,sentry_key=local");
        Assert.Equal(HttpStatusCode.BadRequest, (await Send("/api/1/store/", "[]")).StatusCode);
        Assert.Equal(HttpStatusCode.OK, (await Send("/api/1/store/", Report)).StatusCode);
        // The report carries no time and the page is asked for without a day, yet the two meet;
        // the device comes from the report's tags.
        Assert.Contains("No more paint", await Read("/events/tablet"));
    }

    private Task<HttpResponseMessage> Send(string path, string json) => _http.PostAsync(Services.Address + path, new StringContent(json, Encoding.UTF8, "application/json"));

    private Task<string> Read(string path) => _http.GetStringAsync(Services.Address + path);
}
