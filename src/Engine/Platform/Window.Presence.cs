using System.Runtime.InteropServices;

namespace Vorn.Engine;

/// <summary>
/// To a desktop only keys and the mouse are somebody. After some minutes it would turn its screen dark before a child that
/// plays with a gamepad, so the window speaks for that one.
/// </summary>
public sealed partial class Window
{
    /// <summary>Less than any screen waits.</summary>
    private const double SecondsBetweenSigns = 20;

    /// <summary>A worn stick never rests quite in the middle.</summary>
    private const float LeastStick = 0.2f;

    private const uint SystemRequired = 1, DisplayRequired = 2;

    private double _signGiven = double.NegativeInfinity;

    private static bool IsGamepadUsed =>
        Input.Devices.Pad.AnyHeld || Input.Stick(PadStick.Left).Length() > LeastStick || Input.Stick(PadStick.Right).Length() > LeastStick;

    private void SpeakForGamepad()
    {
        if (!IsGamepadUsed || Time.RealNow - _signGiven < SecondsBetweenSigns)
            return;
        _signGiven = Time.RealNow;
        if (OperatingSystem.IsWindows())
            _ = SetThreadExecutionState(SystemRequired | DisplayRequired);
        else if (OperatingSystem.IsLinux() && OpenDisplay() is not 0 and var display)
        {
            _ = XResetScreenSaver(display);
            _ = XCloseDisplay(display);
        }
    }

    [LibraryImport("kernel32.dll")]
    private static partial uint SetThreadExecutionState(uint state);

    [LibraryImport("libX11.so.6")]
    private static partial int XResetScreenSaver(nint display);
}
