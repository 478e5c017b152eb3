using System.Numerics;
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>
/// Hands the window's keyboard, mouse and gamepad to <see cref="Input.Devices"/>. Call <see cref="Read"/> after every poll
/// of the window, also after the one inside the end of drawing: each poll wipes the presses of the one before.
/// </summary>
public sealed class WindowInput
{
    private static readonly Key[] Keys = Enum.GetValues<Key>()[1..];
    private static readonly PadButton[] PadButtons = Enum.GetValues<PadButton>()[1..];

    private bool _locked;
    private bool _visible = true;
    private bool _skipJump;
    private bool _hasPad;

    public void Read()
    {
        ApplyCursor();
        ReadKeyboard();
        ReadMouse();
        ReadPad();
    }

    private static void ReadKeyboard()
    {
        var devices = Input.Devices;
        for (var key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed())
            devices.Set((Key)key, true);
        foreach (var key in Keys)
            devices.Set(key, Raylib.IsKeyDown((KeyboardKey)key));
        for (var letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
            devices.Type(char.ConvertFromUtf32(letter));
    }

    private void ReadMouse()
    {
        var devices = Input.Devices;
        var delta = Raylib.GetMouseDelta() * new Vector2(1, -1);
        if (_skipJump && delta != default)
        {
            // Capture and release report one jump to the place where the cursor was put.
            _skipJump = false;
            delta = default;
        }
        if (_locked)
            devices.MoveMouseBy(delta);
        else
        {
            // A Mac tells the mouse's place in points, two pixels each on a fine screen. Everywhere else this is 1.
            var fine = Raylib.GetRenderWidth() / (float)Math.Max(1, Raylib.GetScreenWidth());
            devices.MoveMouseTo(new Vector2(Raylib.GetMouseX(), Raylib.GetScreenHeight() - Raylib.GetMouseY()) * fine);
        }
        devices.Scroll(Raylib.GetMouseWheelMoveV());
        foreach (var button in (ReadOnlySpan<MouseButton>)[MouseButton.Left, MouseButton.Right, MouseButton.Middle])
        {
            var native = (Raylib_cs.MouseButton)button;
            if (Raylib.IsMouseButtonPressed(native))
                devices.Set(button, true);
            devices.Set(button, Raylib.IsMouseButtonDown(native));
        }
    }

    private void ReadPad()
    {
        var devices = Input.Devices;
        if (!Raylib.IsGamepadAvailable(0))
        {
            // It went away with its stick pushed: nobody would let go of it.
            if (_hasPad)
                Array.ForEach(PadButtons, button => devices.Set(button, false));
            if (_hasPad)
                Array.ForEach(Enum.GetValues<PadStick>(), stick => devices.Set(stick, default));
            _hasPad = false;
            return;
        }
        _hasPad = true;
        foreach (var button in PadButtons)
            devices.Set(button, Raylib.IsGamepadButtonDown(0, (GamepadButton)button));
        devices.Set(PadStick.Left, Stick(GamepadAxis.LeftX, GamepadAxis.LeftY));
        devices.Set(PadStick.Right, Stick(GamepadAxis.RightX, GamepadAxis.RightY));

        static Vector2 Stick(GamepadAxis x, GamepadAxis y) => new(Raylib.GetGamepadAxisMovement(0, x), -Raylib.GetGamepadAxisMovement(0, y));
    }

    private void ApplyCursor()
    {
        if (Input.CursorLocked != _locked)
        {
            _locked = Input.CursorLocked;
            _skipJump = true;
            if (_locked)
                Raylib.DisableCursor();
            else
                Raylib.EnableCursor();
            _visible = !_locked;
        }
        var visible = Input.CursorVisible && !_locked;
        if (visible == _visible)
            return;
        _visible = visible;
        if (visible)
            Raylib.ShowCursor();
        else
            Raylib.HideCursor();
    }
}
