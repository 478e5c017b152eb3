namespace Vorn.Project;

/// <summary>How long frames take while the child plays, and what holds them up.</summary>
public static class PerformanceCounters
{
    /// <summary>Whoever takes more than this share of a frame's work is what the others wait for.</summary>
    private const float BottleneckShare = 0.8f;

    /// <summary>A main thread that does less than this has nothing to show.</summary>
    private const float LeastMainThreadMilliseconds = 0.5f;

    public enum PerformanceBottleneck { Indeterminate, PresentLimited, CPU, GPU, Balanced }

    /// <summary>Milliseconds; where nothing measures the main thread, those of the whole frame.</summary>
    public static float CpuMainThreadFrameTime
    {
        get
        {
            if (!IsPlatformSupported())
                return Time.UnscaledDelta * 1000;
            CaptureFrameTimings();
            return Captured.Timing.CpuMainThreadFrameTime;
        }
    }

    private static Capture Captured => GameLoop.Current.Get<Capture>();

    public static bool IsPlatformSupported() => FrameTimings.Current is { CpuTimerFrequency: not 0, GpuTimerFrequency: not 0 };

    /// <summary>Once a frame, so that all who ask in it hear the same.</summary>
    public static void CaptureFrameTimings()
    {
        var captured = Captured;
        if (captured.Frame != Time.Frame)
            (captured.Frame, captured.Timing) = (Time.Frame, FrameTimings.Current.Latest);
    }

    public static PerformanceBottleneck GetBottleneck()
    {
        if (!IsPlatformSupported())
            return PerformanceBottleneck.Indeterminate;
        CaptureFrameTimings();
        return DetermineBottleneck(Captured.Timing);
    }

    public static PerformanceBottleneck DetermineBottleneck(in FrameTiming timing)
    {
        var (gpu, main, render) = (timing.GpuFrameTime, timing.CpuMainThreadFrameTime, timing.CpuRenderThreadFrameTime);
        if (gpu == 0)
            return PerformanceBottleneck.Indeterminate;
        var margin = BottleneckShare * (gpu + timing.CpuFrameTime);
        if (gpu > margin && main < margin && render < margin)
            return PerformanceBottleneck.GPU;
        if (gpu >= margin)
            return PerformanceBottleneck.Balanced;
        if (main > margin || render > margin)
            return PerformanceBottleneck.CPU;
        return main < margin && main > LeastMainThreadMilliseconds && render < margin ? PerformanceBottleneck.PresentLimited : PerformanceBottleneck.Balanced;
    }

    private sealed class Capture
    {
        public int Frame;
        public FrameTiming Timing;
    }
}
