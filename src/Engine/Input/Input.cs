using System.Numerics;

namespace Vorn.Engine;

/// <summary>
/// What keyboard, mouse, fingers and gamepad say in this frame. Places are pixels from the lower left corner, up is positive.
/// Game rules read <see cref="InputAction"/>s instead of keys.
/// </summary>
public static class Input
{
    private const double RepeatDelay = 0.4, RepeatStep = 0.04;

    /// <summary>The entrance for whoever reads a device, or stands in for one.</summary>
    public static Devices Devices => GameLoop.Current.Get<Devices>();

    /// <summary>The mouse is captured: it stays inside the window and reports movement only.</summary>
    public static bool CursorLocked { get => Devices is { CursorLocked: true, IsMouseLent: false }; set => Devices.CursorLocked = value; }
    public static bool CursorVisible { get => Devices.CursorVisible || Devices.IsMouseLent; set => Devices.CursorVisible = value; }

    /// <summary>The left mouse button acts as a finger, for playing the touch layout on a desktop.</summary>
    public static bool MouseIsFinger { get => Devices.MouseIsFinger; set => Devices.MouseIsFinger = value; }

    /// <summary>Somebody is typing: keys write text and reach no action.</summary>
    public static bool KeyboardTaken { get => Devices.KeyboardTaken; set => Devices.KeyboardTaken = value; }

    /// <summary>The player uses the gamepad: hints name its buttons and not keys.</summary>
    public static bool PadIsInHand => Devices.PadIsInHand;

    public static bool IsHeld(Key key) => Devices.Keys.IsHeld((int)key);
    public static bool WasPressed(Key key) => Devices.Keys.WasPressed((int)key);
    public static bool WasReleased(Key key) => Devices.Keys.WasReleased((int)key);
    public static bool IsHeld(MouseButton button) => Devices.Buttons.IsHeld((int)button);
    internal static bool IsDown(MouseButton button) => Devices.Buttons.IsDown((int)button);
    public static bool WasPressed(MouseButton button) => Devices.Buttons.WasPressed((int)button);
    public static bool WasReleased(MouseButton button) => Devices.Buttons.WasReleased((int)button);
    public static bool IsHeld(PadButton button) => Devices.Pad.IsHeld((int)button);
    public static bool WasPressed(PadButton button) => Devices.Pad.WasPressed((int)button);

    /// <summary>Pressed in this frame, or held long enough to press itself again, as keys do while writing.</summary>
    public static bool WasTyped(Key key)
    {
        if (WasPressed(key))
            return true;
        if (!IsHeld(key))
            return false;
        var held = Time.RealNow - Devices.Keys.HeldSince((int)key) - RepeatDelay;
        return held >= 0 && (int)(held / RepeatStep) != (int)Math.Floor((held - Time.UnscaledDelta) / RepeatStep);
    }

    /// <summary>Any key, mouse button or gamepad button, or a finger on the screen.</summary>
    public static bool AnyHeld => Devices.Keys.AnyHeld || Devices.Buttons.AnyHeld || Devices.Pad.AnyHeld || Devices.Touches.Count > 0;

    /// <summary>Any key, button or finger went down in this frame.</summary>
    public static bool AnyPressed
    {
        get
        {
            if (Devices.Keys.AnyPressed || Devices.Buttons.AnyPressed || Devices.Pad.AnyPressed)
                return true;
            for (var i = 0; i < Touches.Count; i++)
                if (Touches[i].Phase == TouchPhase.Began)
                    return true;
            return false;
        }
    }

    public static Vector2 MousePosition => Devices.MousePosition;
    public static Vector2 MouseDelta => Devices.MouseDelta;
    public static Vector2 Wheel => Devices.Wheel;
    public static string Typed => Devices.Typed;
    public static IReadOnlyList<Touch> Touches => Devices.Touches;
    public static Vector2 Stick(PadStick stick) => Devices.Stick(stick);

    /// <summary>A named group of actions that is switched as a whole; made when first asked for, and on.</summary>
    public static InputMap Map(string name)
    {
        var maps = Devices.Maps;
        if (!maps.TryGetValue(name, out var map))
            maps[name] = map = new(name);
        return map;
    }
}
