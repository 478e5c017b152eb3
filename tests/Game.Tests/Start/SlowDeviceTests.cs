/*
 * Fills the frame time buckets of a ProjectAnalytics and checks where a session starts to count as
 * slow.
 */
namespace Vorn.Project.Tests;

public sealed class SlowDeviceTests
{
    /// <summary>
    /// 267 of 800 frames is 0.33375 and slow, 266 of 800 is 0.3325 and not; 799 frames are too few,
    /// even if all are horrible.
    /// </summary>
    [Theory]
    [InlineData(533, 267, true)]
    [InlineData(534, 266, false)]
    [InlineData(0, 799, false)]
    public void ADeviceIsSlowWhenAThirdOfEnoughFramesIs(int bad, int horrible, bool isSlow)
    {
        var analytics = new ProjectAnalytics(null, usesDevEnvironment: false);
        for (var i = 0; i < bad; i++)
            analytics.AreaSummaryTracker.AddFrameTimeToBucket(i % 2 == 0 ? 0.034f : 0.0449f);
        // 0.045 seconds is already horrible, while 0.0449 above is still bad.
        for (var i = 0; i < horrible; i++)
            analytics.AreaSummaryTracker.AddFrameTimeToBucket(0.045f);
        Assert.Equal((0, bad, horrible), (analytics.AreaSummaryTracker.FpsBucketGood, analytics.AreaSummaryTracker.FpsBucketBad, analytics.AreaSummaryTracker.FpsBucketHorrible));
        Assert.Equal(isSlow, analytics.IsHorribleFPSRatioAboveThresholdForLowPerformanceSession(new()));
    }
}
