using Vorn.Project.Pawn;

namespace Vorn.Project;

public sealed class PawnOptions(PawnMotor motor) : IDebugCategory
{
    public string CategoryName => "Pawn";

    public bool Display_Motor_Data { get => motor.MotorDebug.Enabled; set => motor.MotorDebug.Enabled = value; }
}

/// <summary>At hand without opening a category: how fast the game runs, and the way home.</summary>
public sealed class QuickOptions
{
    private const string kCategory = "0 Quick";

    [Option(Category = kCategory)] public int Frames_Per_Second => (int)MathF.Round(1 / MathF.Max(0.001f, Time.UnscaledDelta));
    [Option(Category = kCategory)] public double Work_Milliseconds => GameLoop.Current.WorkMilliseconds;
    [Option(Category = kCategory)] public double Drawing_Milliseconds => Math.Max(0, FrameTimings.Current.Latest.CpuMainThreadFrameTime - GameLoop.Current.WorkMilliseconds);
    [Option(Category = kCategory)] public float Waiting_Milliseconds => FrameTimings.Current.Latest.CpuMainThreadPresentWaitTime;
    [Option(Category = kCategory, Least = 0.05f, Most = 3)] public float Time_Scale { get => Time.Scale; set => Time.Scale = value; }

    /// <summary>Plays on as on a tablet, with the mouse for a finger, or as before.</summary>
    [Option(Category = kCategory)]
    public void Swap_Keys_And_Touch()
    {
        DeveloperConsole.Current.HidePanel();
        GameInput.DesktopModeEnabled = !GameInput.DesktopModeEnabled;
    }

    [Option(Category = kCategory)] public void Go_Home() => new GoToHubworldEvent(AreaEnteredAction.Debug).Raise();
}
