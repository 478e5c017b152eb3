/*
 * Checks how the engine deals with what lies outside the game: links, addresses, settings files
 * and notifications. These services are static, so each test gets a data folder of its own through
 * the constructor, and handlers on static events are taken off again within the test. A TestLoop
 * supplies the frames in which handed-over links and due notifications arrive.
 */
namespace Vorn.Engine.Tests.Platform;

public sealed class OutsideTests : IDisposable
{
    private readonly TestLoop _test = new();
    private readonly string _folder = Path.Combine(Path.GetTempPath(), "outside-" + Guid.NewGuid().ToString("N")[..8]);

    public OutsideTests() => DataFolder.Use(_folder);

    public void Dispose()
    {
        // The loop is closed first, while the folder it may still use exists.
        _test.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void LinksReachTheRunningGameAndStayOutOfTheLog()
    {
        AppLinks.Scheme = "wordgame";
        AppLinks.Feed("wordgame://open?code=top%20secret&x");
        AppLinks.Feed("https://example.org?code=top");
        var got = new List<IReadOnlyDictionary<string, string>>();
        // Both links were fed before anyone subscribed. The one with the matching scheme was kept
        // for the first subscriber, and the other was dropped.
        AppLinks.Subscribe(got.Add);
        Assert.Equal("top secret", Assert.Single(got)["code"]);

        using var end = new CancellationTokenSource();
        AppLinks.Listen(end.Token);
        Assert.True(AppLinks.HandOver("wordgame://open?code=second"));
        // The link that was handed over arrives through the loop, so frames have to run until it
        // does.
        _test.Until(() => got.Count == 2);
        Assert.Equal("second", got[1]["code"]);
        Assert.DoesNotContain(_test.Lines, line => line.Message.Contains("top") || line.Message.Contains("second"));
        // This creates a new delegate, but it equals the subscribed one because target and method
        // are the same.
        AppLinks.Unsubscribe(got.Add);
        end.Cancel();
    }

    [Fact]
    public void OnlyWebAndMailAddressesAreOpened()
    {
        var opened = new List<string>();
        // Takes the place of the real opener, so no browser starts. Addresses arrive in escaped
        // form, with the blank as %20.
        Browser.Opener = address => opened.Add(address.AbsoluteUri);
        foreach (var address in new[] { "https://example.org/a b", "mailto:help@example.org", "file:///etc/passwd", "--help", "/bin/sh" })
            Browser.Open(address);
        Assert.Equal(["https://example.org/a%20b", "mailto:help@example.org"], opened);
    }

    [Fact]
    public void SettingsFromAfarNeedNoQuotesAndABrokenFileLeavesTheFormerOnes()
    {
        var file = DataFolder.Of("remote-settings.json");
        File.WriteAllText(file, """{ "group": "blue", "test": 7, "isOn": true }""");
        Assert.True(RemoteSettings.Fetch().IsCompletedSuccessfully);
        // The text breaks off after "red". A reader that applied values as it went would already
        // have replaced "blue".
        File.WriteAllText(file, """{ "group": "red", """);
        // A task wraps its failure in an AggregateException, so the message that names the file is
        // one level deeper.
        Assert.Contains("remote-settings.json", RemoteSettings.Fetch().Exception!.InnerException!.Message);
        Assert.Equal(("blue", "7", true), (RemoteSettings.GetText("group"), RemoteSettings.GetText("test"), RemoteSettings.GetBool("isOn")));
    }

    [Fact]
    public void NotificationsOutliveTheGame()
    {
        var now = new DateTime(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        var clock = new Clock { Now = now };
        GameLoop.Current.Clock = clock;
        var first = Notifications.Post("streak", "Come back", "", "x", now.AddHours(1));
        var daily = Notifications.Post("streak", "Daily", "", "", now.AddHours(2), TimeSpan.FromDays(1));
        Notifications.Cancel(Notifications.Post("streak", "Cancelled", "", "", now));
        Notifications.Post("nobody's", "Unseen", "", "", now);

        // Choosing the same folder again stands for a restart: the notifications must come back
        // from what was stored there.
        DataFolder.Use(_folder);
        var shown = new List<string>();
        void Show(Notification notification) => shown.Add(notification.Title);
        Notifications.Shown += Show;
        Notifications.RegisterChannel("streak");
        // The daily one fell due on 1, 2 and 3 January at 2:00. It is shown once for all three,
        // and its next date is 4 January.
        clock.Now = now = now.AddDays(3);
        _test.Frames(2);
        Notifications.Shown -= Show;
        Assert.Equal(["Come back", "Daily"], shown);
        Assert.Equal((daily, new DateTime(2026, 1, 4, 2, 0, 0)), (Notifications.Pending.Single().Id, Notifications.Pending.Single().Due));
        // Four numbers were given out before, up to first + 3. Counting goes on after the reload,
        // so an old number can't come to mean a new notification.
        Assert.True(Notifications.Post("streak", "", "", "", now) > first + 3);
    }

    private sealed class Clock : TimeProvider
    {
        public DateTimeOffset Now { get; set; }

        public override DateTimeOffset GetUtcNow() => Now;
    }
}
