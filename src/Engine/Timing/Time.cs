namespace Vorn.Engine;

/// <summary>The clocks of the running loop. All stand still between frames, so every reader of one frame sees the same time.</summary>
public static class Time
{
    /// <summary>Length of one physics step in seconds.</summary>
    public static float StepLength { get => Clocks.StepLength; set => Clocks.StepLength = value; }

    /// <summary>Speed of the game clock: 0 stands still, 1 is normal.</summary>
    public static float Scale { get => Clocks.Scale; set => Clocks.Scale = value; }

    /// <summary>Scaled length of this frame; inside a physics step the length of the step.</summary>
    public static float Delta { get => Clocks.Delta; internal set => Clocks.Delta = value; }

    /// <summary>Length of this frame whatever the scale; inside a physics step its unscaled length.</summary>
    public static float UnscaledDelta { get => Clocks.UnscaledDelta; internal set => Clocks.UnscaledDelta = value; }

    /// <summary>Scaled seconds since the start; inside a physics step the time of the step.</summary>
    public static double Now { get => Clocks.Now; internal set => Clocks.Now = value; }

    /// <summary>Unscaled seconds since the start.</summary>
    public static double RealNow { get => Clocks.RealNow; internal set => Clocks.RealNow = value; }

    public static int Frame { get => Clocks.Frame; internal set => Clocks.Frame = value; }

    public static bool InStep { get => Clocks.InStep; internal set => Clocks.InStep = value; }

    private static Clocks Clocks => GameLoop.Current.Clocks;
}

/// <summary>What <see cref="Time"/> tells in one loop.</summary>
internal sealed class Clocks
{
    public float StepLength = 0.02f, Scale = 1, Delta, UnscaledDelta;
    public double Now, RealNow;
    public int Frame;
    public bool InStep;
}
