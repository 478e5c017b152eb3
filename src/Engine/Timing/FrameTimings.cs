namespace Vorn.Engine;

/// <summary>What one frame took, in milliseconds.</summary>
public readonly record struct FrameTiming(
    float CpuFrameTime, float CpuMainThreadFrameTime, float CpuMainThreadPresentWaitTime, float CpuRenderThreadFrameTime, float GpuFrameTime);

/// <summary>
/// The times of the last frame that was shown. The window tells those of the main thread; nobody measures the graphics card
/// yet, so its timer stays at 0.
/// </summary>
public sealed class FrameTimings
{
    public static FrameTimings Current => GameLoop.Current.Get<FrameTimings>();

    /// <summary>Ticks a second; 0 for a timer that isn't there.</summary>
    public long CpuTimerFrequency { get; set; }
    public long GpuTimerFrequency { get; set; }

    public FrameTiming Latest { get; set; }
}
