/*
 * Tests what is recorded about play and where it ends up. PlayEventTests points DataFolder at a
 * fresh temporary folder, lets ProjectAnalytics record and reads the calls back through Told, one
 * JSON object a line. Frame times and idle time are checked on the counters in memory instead.
 * EventPostTests sends events to the test services and asks them over HTTP what they hold for a
 * device.
 */
using System.Text.Json;
using Vorn.Core.Tests;
using Vorn.Core.Tests.Backend;
using Vorn.Core.VornBackend;
using Vorn.Project.Pawn;

namespace Vorn.Project.Tests;

/// <summary>What analytics are told, as it stands in the device's own file.</summary>
public sealed class PlayEventTests : GameTest
{
    private readonly string _folder = Directory.CreateTempSubdirectory("events-").FullName;
    private readonly ProjectAnalytics _analytics = new(null, usesDevEnvironment: false);

    public PlayEventTests() => DataFolder.Use(_folder);

    public override void Dispose()
    {
        // The game shuts down first, while the folder is still there.
        base.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void WhatAPausedGameHasToldIsNotToldAgainWhenItEnds()
    {
        var coins = new List<int>();
        // The cast is a check as well: a progress event of another kind would throw here.
        GameEventChannel<GameProgressEvent>.Instance.AddListener(progress => coins.Add(((ItemReceived)progress.GameEvent).TotalAmount));
        _analytics.StartTracking(null);
        _analytics.AreaEntered("GullQuay", AreaEnteredAction.Door, 1);
        _analytics.AreaSummaryTracker.NumJumps = 3;
        _analytics.AreaSummaryTracker.NumCoinsPickedUp = 5;
        _analytics.AreaSummary(AreaSummaryAction.AppPaused);
        // The first summary used up the counters, so this one has 0 jumps, and the coins are not
        // announced a second time.
        _analytics.AreaSummary(AreaSummaryAction.AppQuit);
        Assert.Equal([("AppPaused", 3), ("AppQuit", 0)], Told("areaSummary").Select(data => (data.GetProperty("action").GetString(), data.GetProperty("numJumps").GetInt32())));
        Assert.Equal([5], coins);
    }

    [Fact]
    public void TheDeviceKeepsItsIdUntilItsOwnerSignsOut()
    {
        // Tracking has not started, so this leaves a line in the log but no call in the file; Told
        // finds only the two later ones.
        _analytics.DailyStreak(1);
        Assert.Contains(Lines, line => line.Message.StartsWith("Analytics: Unable to record event"));

        Preferences.Set("DDSDK_USER_ID", "of old");
        _analytics.StartTracking("family");
        _analytics.SetPseudoAnonymousChildId("child");
        _analytics.DailyStreak(2);
        Run(_analytics.ClearUserIdAndRestartTrackingAsync());
        _analytics.DailyStreak(3);
        var told = Told("dailyStreak").ToArray();
        // The first hash is made of the stored id with the child's id right behind it, so
        // StartTracking must have taken "of old" over. After the sign-out the child is "default"
        // and the account is missing.
        Assert.Equal([HashUtilities.Sha1("of oldchild"), "default"], told.Select(data => data.GetProperty("childID").GetString()));
        Assert.Equal([true, false], told.Select(data => data.TryGetProperty("accountID", out _)));
        Assert.NotEqual("of old", _analytics.AnalyticsUserId);
    }

    /// <summary>
    /// With 800 frames, 267 slow ones are a share of 0.33375, just above 0.333, and 266 are 0.3325,
    /// just below. In the last row all frames are slow, but 700 are fewer than the 800 the rule
    /// asks for.
    /// </summary>
    [Theory]
    [InlineData(267, 533, true)]
    [InlineData(266, 534, false)]
    [InlineData(700, 0, false)]
    public void AThirdOfTheFramesMakesASessionSlow(int horrible, int good, bool isSlow)
    {
        for (var i = 0; i < horrible; i++)
            _analytics.AreaSummaryTracker.AddFrameTimeToBucket(0.045f);
        // 0.0339 seconds is slightly longer than a thirtieth of a second, yet has to count as
        // good.
        for (var i = 0; i < good; i++)
            _analytics.AreaSummaryTracker.AddFrameTimeToBucket(0.0339f);
        Assert.Equal(good, _analytics.AreaSummaryTracker.FpsBucketGood);
        var rule = new LowPerformanceSessionControllerConfig { MinimumFrameBucketCountBeforeApply = 800, BadFramesRatioRequiredToApply = 0.333f };
        Assert.Equal(isSlow, _analytics.IsHorribleFPSRatioAboveThresholdForLowPerformanceSession(rule));
    }

    /// <summary>Runs about with the stick alone, which is neither a key nor a button; the last press ends the time.</summary>
    [Theory]
    [InlineData(0, 30)]
    [InlineData(1, 0)]
    public void WhoPlaysWithTheStickIsNotAway(float stick, float idleSeconds)
    {
        var tracker = new IdleTracker(_analytics, new(), new());
        Input.Devices.Set(PadStick.Left, new(0, stick));
        // 900 ticks of 0.1 seconds make 90 seconds. Without the stick 30 of them are to count as
        // idle, with it none, give or take half a second.
        for (var i = 0; i < 900; i++)
            Tick();
        Input.Devices.Set(Key.Space, true);
        Tick();
        Assert.Equal(idleSeconds, _analytics.GetAndConsumeIdleDuration(), 0.5f);

        void Tick()
        {
            Loop.Frame(0.1f);
            tracker.Tick();
        }
    }

    /// <summary>
    /// Lazy: the file is read anew each time the result is enumerated, so a caller that looks twice
    /// should keep an array.
    /// </summary>
    private static IEnumerable<JsonElement> Told(string name) => File.ReadLines(DataFolder.Of("analytics.jsonl"))
        .Select(line => JsonSerializer.Deserialize<JsonElement>(line)).Where(call => call.GetProperty("call").GetString() == name).Select(call => call.GetProperty("data"));
}

/// <summary>What the services keep of them.</summary>
public sealed class EventPostTests : ServicesGameTest
{
    [Fact]
    public void WhatComesAfterASignOutIsNotKeptForTheFamilyThatHasLeft()
    {
        var post = new EventPost();
        post.DeliverTo(Services.Address);
        // Both events are added before a frame runs, so the first can still be waiting when the
        // second names another device. Each must reach the device it was added for.
        post.Add("before", "harbour", null);
        post.Add("after", "lighthouse", null);
        FramesUntil(() => Read("after").Contains("Lighthouse"));
        Assert.Contains("Harbour", Read("before"));
        Assert.DoesNotContain("Lighthouse", Read("before"));
    }

    /// <summary>
    /// Runs frames until the answer is there, so the wait for "after" runs further frames inside
    /// its own condition.
    /// </summary>
    private string Read(string device)
    {
        using var request = new WebRequest($"{Services.Address}/events/{device}");
        request.Send();
        FramesUntil(() => request.IsDone);
        return request.Text;
    }
}
