namespace Vorn.Engine;

/// <summary>The clocks of the running loop. All stand still between frames, so every reader of one frame sees the same time.</summary>
public static class Time
{
    /// <summary>Length of one physics step in seconds.</summary>
    public static float StepLength { get; set; } = 0.02f;

    /// <summary>Speed of the game clock: 0 stands still, 1 is normal.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>Scaled length of this frame; inside a physics step the length of the step.</summary>
    public static float Delta { get; internal set; }

    /// <summary>Length of this frame whatever the scale; inside a physics step its unscaled length.</summary>
    public static float UnscaledDelta { get; internal set; }

    /// <summary>Scaled seconds since the start; inside a physics step the time of the step.</summary>
    public static double Now { get; internal set; }

    /// <summary>Unscaled seconds since the start.</summary>
    public static double RealNow { get; internal set; }

    public static int Frame { get; internal set; }

    public static bool InStep { get; internal set; }

    internal static void Reset()
    {
        (StepLength, Scale, Delta, UnscaledDelta) = (0.02f, 1, 0, 0);
        (Now, RealNow, Frame, InStep) = (0, 0, 0, false);
    }
}
