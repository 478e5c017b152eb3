/*
 * Checks when the game may ask for a rating and that play goes on properly afterwards. The first
 * test sets stars, platform and clock directly and reads CanRateApp, then answers the overlay both
 * ways. The second lets the question come up by itself on a visit to the town and watches the
 * mouse cursor.
 */
using Vorn.Project.Storage;

namespace Vorn.Journeys;

public sealed class RateAppTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("rate-").FullName;
    /// <summary>
    /// Browser.Opener is static and shared, so the value found here is put back in Dispose, even
    /// when a test fails.
    /// </summary>
    private readonly Action<Uri> _opener = Browser.Opener;

    public void Dispose()
    {
        Browser.Opener = _opener;
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void OnlyAChildThatPlaysWellIsAskedAndOnlyOnceIn48Hours()
    {
        var opened = new List<Uri>();
        // Collects the addresses instead of opening them, so the test can count them.
        Browser.Opener = opened.Add;
        using var run = new GameRun(_folder, device: DeviceOS.Android);
        run.Until(() => GameRun.IsPlaying, "play");
        var rate = GameRun.Game.RateApp;
        var document = CloudDocumentDataManager.Instance!.ProfileProgression.Value!;
        foreach (var (total, today, expected) in ((int, int, bool)[])[(14, 3, false), (15, 2, false), (15, 3, true)])
        {
            (document.Stars, document.DailyActivities.Stars) = (total, today);
            // The stars stand on both sides so that a failure names the row. 15 in total and 3
            // today are both needed: 14 with 3 fails, and so does 15 with 2.
            Assert.Equal((total, today, expected), (total, today, rate.CanRateApp));
        }
        PlatformDetectionUtilities.Pretend(DeviceOS.StandaloneWindows);
        Assert.False(rate.CanRateApp);
        PlatformDetectionUtilities.Pretend(DeviceOS.Android);

        Answer(rate.RateAppOverlayInstance.CancelButton);
        foreach (var (hours, expected) in ((int, bool)[])[(47, false), (1, true)])
        {
            // The steps add up: 47 hours after the refusal it is too early, one more makes 48 and
            // the question is allowed again.
            run.Clock.Now += TimeSpan.FromHours(hours);
            Assert.Equal(expected, rate.CanRateApp);
        }
        Answer(rate.RateAppOverlayInstance.AcceptButton);
        run.Clock.Now += TimeSpan.FromDays(30);
        // Accepting ends it for good as far as 30 days show, where a refusal held for 48 hours
        // only. The single address also proves that the refusal opened nothing.
        Assert.Equal(("market", false), (Assert.Single(opened).Scheme, rate.CanRateApp));

        // Somebody signs in elsewhere while it is asked.
        new RateAppEvent().Raise();
        new StartNewSessionEvent(SessionActionType.AppStart, null).Raise();
        Assert.False(rate.IsVisible);

        void Answer(VornButton button)
        {
            new RateAppEvent().Raise();
            run.Frames(20);
            Assert.False(GameRun.IsPlaying);
            button.Press();
            run.Until(() => GameRun.IsPlaying, "play after the question");
        }
    }

    [Fact]
    public void TheMouseTurnsTheCameraAgainOnceItHasAnswered()
    {
        using var run = new GameRun(_folder, device: DeviceOS.Chromebook);
        run.Until(() => GameRun.IsPlaying, "play");
        // The gate and the shop that the first of them open are shown on two visits before it.
        foreach (var stars in (int[])[12, 0, 3])
        {
            // 12 + 0 + 3 makes 15 stars by the third visit, the total the first test finds
            // necessary, with at least 3 of them today.
            GameRun.Game.Profile.DebugAddWordStars(stars);
            new GoToHubworldEvent(AreaEnteredAction.Debug).Raise();
            run.Frames(2);
            run.Until(() => GameRun.IsPlaying || GameRun.Game.RateApp.IsVisible, "the town");
        }
        // The loop also stops waiting at plain play, where the cursor is locked. A free cursor
        // therefore shows that the question did come.
        Assert.False(Input.CursorLocked);
        GameRun.Game.RateApp.RateAppOverlayInstance.CancelButton.Press();
        run.Until(() => GameRun.IsPlaying, "play after the question");
        Assert.True(Input.CursorLocked);
    }
}
