/*
 * Tests error reports from the log line to the service, which is played by a local HTTP server.
 * The constructor starts the server and gives its address to the proxy; Receive then parses in the
 * background what arrives and puts it into _received. Tests write to the log and run frames until
 * the expected number of reports is there. They move _clock by hand, so that limits in seconds
 * need no real waiting.
 */
using System.Net;
using System.Text;
using System.Text.Json;
using Vorn.Engine.Tests.Net;

namespace Vorn.Core.Tests.Analytics;

public sealed class CrashReportTests : GameTest
{
    private readonly DeviceClock _clock = new();
    private readonly HttpListener _service;
    private readonly List<(JsonElement Report, string Auth)> _received = [];

    public CrashReportTests()
    {
        Loop.Clock = _clock;
        _service = LocalServer.Start(out var address);
        Task.Run(Receive);
        Proxy = new(new("7", "1.0.0", "device", "Test"), new()
        {
            IsEnabled = true,
            DebugMode = true,
            Dns = address.Replace("//", "//open:sesame@") + "/5",
            MaxBreadcrumbs = 3,
            CollapseBreadcrumbs = true,
            MaxErrorsBeforeConsideredOnGoing = 50,
            RateLimitInSeconds = 5,
            EventByteSizeThresholdBeforeSizePruning = 20_000,
            SentryFieldByteSizePruneLimits = new() { BreadcrumbsBytes = 500, StackTraceBottomBytes = 2_000, SentryEventMessageBytes = 100, ErrorSpecTypeBytes = 50 },
        });
    }

    private LogsToSentryProxy Proxy { get; }

    public override void Dispose()
    {
        // The proxy goes before the server it sends to, and the game last.
        Proxy.Dispose();
        _service.Close();
        base.Dispose();
    }

    [Fact]
    public void AnErrorWithoutEndIsToldTwice()
    {
        // Sixty equal errors, a second apart, go past the limit of 50 set above. Two reports are
        // to come of them: the first error and a single one marked as ongoing.
        for (var second = 0; second < 60; second++)
        {
            Log.Error("No more paint");
            _clock.Now += TimeSpan.FromSeconds(1);
        }
        FramesUntil(() => _received.Count == 2);
        // The frames run from the outermost call to the innermost, so the method that logged is in
        // the last one.
        var calls = _received[0].Report.GetProperty("exception").GetProperty("values")[0].GetProperty("stacktrace").GetProperty("frames").EnumerateArray();
        Assert.Contains(nameof(AnErrorWithoutEndIsToldTwice), calls.Last().GetProperty("function").GetString());
        // Sorted, so that the order of arrival does not matter; by ordinal comparison "N" comes
        // before "[".
        Assert.Equal(["No more paint", "[Ongoing error] No more paint"], _received.Select(sent => sent.Report.GetProperty("message").GetString()).Order(StringComparer.Ordinal));

        // The last error came at second 59 and the clock now stands at 66. That gap is longer than
        // the limit of 5 seconds, so the same message is reported again.
        _clock.Now += TimeSpan.FromSeconds(6);
        Log.Error("No more paint");
        FramesUntil(() => _received.Count == 3);
    }

    [Fact]
    public void AReportTellsWhatLedToTheErrorAndNotWhoSawIt()
    {
        var told = new List<string>();
        Log.Written += line => told.Add(line.Message);
        Proxy.SetTag("areaId", "Starwick");
        // Four lines come before the error and three are kept, so this one drops out. The limit
        // must apply before equal lines are collapsed, or three entries would be left and this one
        // among them.
        Log.Info("forgotten by then");
        Log.Info("Mail to anna@example.org, token=abc");
        Log.Warning("The same");
        Log.Warning("The same");
        try
        {
            // Really thrown, because an exception gets its stack trace only on the way; the folder
            // in the message must come out as "~".
            throw new InvalidOperationException("Broken: " + Environment.GetFolderPath(Environment.SpecialFolder.UserProfile) + "/x");
        }
        catch (InvalidOperationException failure)
        {
            Log.Exception(failure);
        }
        FramesUntil(() => _received.Count == 1);
        var (report, auth) = _received[0];
        // Each message is cut after its first "]", which drops a leading bracket but leaves the
        // count behind it. A message without one stays whole, since IndexOf gives -1 and the cut
        // starts at 0.
        Assert.Equal(
            ["Mail to (address), token=(secret)", "[Count:2] The same"],
            report.GetProperty("breadcrumbs").EnumerateArray().Select(crumb => crumb.GetProperty("message").GetString()!).Select(text => text[(text.IndexOf(']') + 1)..].Trim()));
        var exception = report.GetProperty("exception").GetProperty("values")[0];
        Assert.Equal(("InvalidOperationException", "Broken: ~/x"), (exception.GetProperty("type").GetString(), exception.GetProperty("value").GetString()));
        var frame = exception.GetProperty("stacktrace").GetProperty("frames").EnumerateArray().Last();
        Assert.Contains(nameof(AReportTellsWhatLedToTheErrorAndNotWhoSawIt), frame.GetProperty("function").GetString());
        Assert.True(frame.GetProperty("lineno").GetInt32() > 0);
        Assert.Equal("Starwick", report.GetProperty("tags").GetProperty("areaId").GetString());
        Assert.EndsWith("sentry_key=open,sentry_secret=sesame", auth);
        Assert.Contains(told, static line => line.StartsWith("sending exception to sentry.\ncondition. InvalidOperationException: Broken: ~/x\nstackTrace. ", StringComparison.Ordinal));
    }

    [Fact]
    public void AReportThatIsTooLargeLosesItsEnds()
    {
        // The letter takes two bytes in UTF-8, so the message has 60,000 bytes against a threshold
        // of 20,000. Cut to the 100 bytes allowed for a message, 50 letters are left.
        Log.Error(new string('ä', 30_000));
        FramesUntil(() => _received.Count == 1);
        var report = _received[0].Report;
        Assert.Equal((50, true), (report.GetProperty("message").GetString()!.Length, report.GetProperty("extra").GetProperty("Was truncated").GetBoolean()));
        Assert.True(report.GetRawText().Length < 20_000);
    }

    /// <summary>
    /// The rows lack the whole address, the key and the project in turn, and each is refused with a
    /// message of its own.
    /// </summary>
    [Theory]
    [InlineData("", "invalid argument - DSN cannot be empty")]
    [InlineData("http://127.0.0.1/5", "Invalid DSN: No public key provided.")]
    [InlineData("http://key@127.0.0.1/", "Invalid DSN: A Project Id is required.")]
    public void AnAddressWithoutAllItsPartsIsRefused(string text, string why) => Assert.Equal(why, Assert.Throws<ArgumentException>(() => new Dsn(text)).Message);

    [Fact]
    public void AnAddressMayHaveAPathAndNeverShowsItsKeys()
    {
        // The last segment is the project; what stands before it stays in front of "api", and the
        // keys are gone.
        Assert.Equal("https://host:8/a/api/5/store/", new Dsn("https://k:s@host:8/a/5").StoreAddress);
        Assert.Contains("Dns: https://host/5,", new SentryConfig { Dns = "https://k:s@host/5" }.ToString());
    }

    private async Task Receive()
    {
        // Closing the listener makes the pending GetContextAsync throw, which ends this task;
        // nobody awaits it.
        while (_service.IsListening)
        {
            var call = await _service.GetContextAsync();
            using var reader = new StreamReader(call.Request.InputStream, Encoding.UTF8);
            _received.Add((JsonSerializer.Deserialize<JsonElement>(await reader.ReadToEndAsync()), call.Request.Headers["X-Sentry-Auth"]!));
            call.Response.Close("{}"u8.ToArray(), willBlock: false);
        }
    }
}
