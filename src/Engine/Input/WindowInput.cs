using System.Numerics;
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>
/// Polls the window and hands its keyboard, mouse and gamepad to <see cref="Input.Devices"/>. Nobody else may poll: each time
/// wipes the presses of the time before.
/// </summary>
public sealed class WindowInput
{
    private static readonly Key[] Keys = Enum.GetValues<Key>()[1..];
    private static readonly PadButton[] PadButtons = Enum.GetValues<PadButton>()[1..];

    private bool _locked;
    private bool _visible = true;
    private bool _skipJump;
    private bool _hasPad;
    private int _pressesTold = MousePresses.Count;

    public WindowInput() => MousePresses.Listen();

    public void Read()
    {
        var counted = MousePresses.Count;
        Raylib.PollInputEvents();
        ApplyCursor();
        ReadKeyboard();
        ReadMouse(counted);
        ReadPad();
    }

    private static void ReadKeyboard()
    {
        var devices = Input.Devices;
        for (var key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed())
        {
            // Two taps between two polls are two presses.
            devices.Set((Key)key, false);
            devices.Set((Key)key, true);
        }
        foreach (var key in Keys)
            devices.Set(key, Raylib.IsKeyDown((KeyboardKey)key));
        for (var letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
            devices.Type(char.ConvertFromUtf32(letter));
    }

    private void ReadMouse(int counted)
    {
        var devices = Input.Devices;
        var delta = Raylib.GetMouseDelta() * new Vector2(1, -1);
        // Capture and release put the cursor somewhere, and that can be reported as a movement once more.
        var wasPut = _skipJump;
        if (wasPut && delta != default)
            (_skipJump, delta) = (false, default);
        if (_locked)
            devices.MoveMouseBy(delta);
        else
        {
            // A Mac tells the mouse's place in points, two pixels each on a fine screen. Everywhere else this is 1.
            var fine = Raylib.GetRenderWidth() / (float)Math.Max(1, Raylib.GetScreenWidth());
            var place = new Vector2(Raylib.GetMouseX(), Raylib.GetScreenHeight() - Raylib.GetMouseY()) * fine;
            if (wasPut)
                devices.PutMouseAt(place);
            else
                devices.MoveMouseTo(place);
        }
        devices.Scroll(Raylib.GetMouseWheelMoveV());
        // The library shows a press before it is counted, after, or never. Each is handed on once.
        var presses = Math.Max(counted - _pressesTold, Raylib.IsMouseButtonPressed(Raylib_cs.MouseButton.Left) ? 1 : 0);
        _pressesTold += presses;
        for (; presses > 0; presses--)
        {
            devices.Set(MouseButton.Left, false);
            devices.Set(MouseButton.Left, true);
        }
        foreach (var button in (ReadOnlySpan<MouseButton>)[MouseButton.Left, MouseButton.Right, MouseButton.Middle])
            devices.Set(button, Raylib.IsMouseButtonDown((Raylib_cs.MouseButton)button));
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
