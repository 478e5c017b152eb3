/*
 * Checks how the main thread's time is read and which part of a frame is named as its bottleneck.
 * The first test feeds timings to a GameLoop frame by frame; the second gives fixed numbers
 * straight to DetermineBottleneck.
 */
using static Vorn.Project.PerformanceCounters;

namespace Vorn.Project.Tests;

public sealed class PerformanceCountersTests
{
    [Fact]
    public void TheMainThreadCountsWhereItIsMeasuredAndTheWholeFrameElsewhere()
    {
        using var loop = new GameLoop();
        var timings = FrameTimings.Current;
        timings.CpuTimerFrequency = 1000;
        timings.Latest = new(30, 12, 18, 0, 5);
        loop.Frame(0.04f);
        // Without a GPU timer frequency the measured 12 is not used: the whole frame of 0.04
        // seconds counts, as 40 milliseconds.
        Assert.Equal(40, CpuMainThreadFrameTime, 0.001f);
        Assert.Equal(PerformanceBottleneck.Indeterminate, GetBottleneck());

        timings.GpuTimerFrequency = 1000;
        Assert.Equal(12, CpuMainThreadFrameTime);
        timings.Latest = new(30, 20, 10, 0, 5);
        // New timings are taken over by the next frame only, so the old 12 still stands here.
        Assert.Equal(12, CpuMainThreadFrameTime);
        loop.Frame(0.04f);
        Assert.Equal(20, CpuMainThreadFrameTime);
    }

    /// <summary>
    /// A GPU time of 0 gives no verdict. In a frame of 16 with 4 on the GPU, a main thread of 4
    /// means PresentLimited, but one of 0.5 means Balanced.
    /// </summary>
    [Theory]
    [InlineData(10, 10, 0, 0, PerformanceBottleneck.Indeterminate)]
    [InlineData(2, 2, 0, 20, PerformanceBottleneck.GPU)]
    [InlineData(2, 19, 0, 20, PerformanceBottleneck.Balanced)]
    [InlineData(20, 19, 0, 2, PerformanceBottleneck.CPU)]
    [InlineData(20, 2, 19, 2, PerformanceBottleneck.CPU)]
    [InlineData(16, 4, 0, 4, PerformanceBottleneck.PresentLimited)]
    [InlineData(16, 0.5f, 0, 4, PerformanceBottleneck.Balanced)]
    public void WhatTakesMostOfAFrameHoldsItUp(float frame, float main, float render, float gpu, PerformanceBottleneck expected) =>
        Assert.Equal(expected, DetermineBottleneck(new(frame, main, 0, render, gpu)));
}
