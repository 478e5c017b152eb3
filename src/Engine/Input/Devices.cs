using System.Numerics;

namespace Vorn.Engine;

/// <summary>
/// Where every reading of a device arrives: the window reports its keyboard, mouse and gamepad here, a test its own wishes.
/// The game sees it all at the start of the next frame.
/// </summary>
public sealed class Devices
{
    private readonly Dictionary<int, Finger> _fingers = [];
    private readonly List<Touch> _touches = [];
    private readonly Vector2[] _sticks = new Vector2[2];
    private Vector2 _mouse, _moved, _scrolled;
    private string _typed = "";

    public Devices() => GameLoop.Current.Add(Phase.Input, Publish, order: -100);

    internal bool CursorLocked { get; set; }
    internal bool CursorVisible { get; set; } = true;

    /// <summary>The developer console has the mouse. What the game wants with it meanwhile counts when it comes back.</summary>
    internal bool IsMouseLent { get; set; }
    internal bool KeyboardTaken { get; set; }
    internal bool MouseIsFinger { get; set; }

    /// <summary>The gamepad was the last to say something.</summary>
    internal bool PadIsInHand { get; private set; }
    internal Dictionary<string, InputMap> Maps { get; } = [];
    internal Switches Keys { get; } = new(512);
    internal Switches Buttons { get; } = new(8);
    internal Switches Pad { get; } = new(32);
    internal Vector2 MousePosition { get; private set; }
    internal Vector2 MouseDelta { get; private set; }
    internal Vector2 Wheel { get; private set; }
    internal string Typed { get; private set; } = "";
    internal IReadOnlyList<Touch> Touches => _touches;
    internal Vector2 Stick(PadStick stick) => _sticks[(int)stick];

    public void Set(Key key, bool down)
    {
        PadIsInHand &= !down;
        Keys.Set((int)key, down);
    }

    public void Set(PadButton button, bool down)
    {
        PadIsInHand |= down;
        Pad.Set((int)button, down);
    }

    public void Set(MouseButton button, bool down)
    {
        PadIsInHand &= !down;
        if (MouseIsFinger && button == MouseButton.Left)
            SetFinger(0, _mouse, down);
        else
            Buttons.Set((int)button, down);
    }

    /// <summary>Each axis from -1 to 1, up and right positive.</summary>
    public void Set(PadStick stick, Vector2 value)
    {
        // A stick at rest is never quite still.
        PadIsInHand |= value.LengthSquared() > 0.25f;
        _sticks[(int)stick] = value;
    }

    /// <summary>Pixels from the lower left corner.</summary>
    public void MoveMouseTo(Vector2 position)
    {
        _moved += position - _mouse;
        _mouse = position;
        if (_fingers.TryGetValue(0, out var finger) && finger.Down && MouseIsFinger)
            finger.Position = position;
    }

    /// <summary>No hand has moved it there: whoever waits for a movement waits on.</summary>
    internal void PutMouseAt(Vector2 position) => _mouse = position;

    /// <summary>A movement without a place, while the mouse is captured.</summary>
    public void MoveMouseBy(Vector2 delta) => _moved += delta;

    /// <summary>Whoever asks later in this frame sees a mouse at rest.</summary>
    internal void DropMouseMovement() => MouseDelta = default;

    /// <summary>In notches, up and right positive.</summary>
    public void Scroll(Vector2 notches) => _scrolled += notches;

    public void Type(string text) => _typed += text;

    public void SetFinger(int id, Vector2 position, bool down)
    {
        if (!_fingers.TryGetValue(id, out var finger))
        {
            if (!down)
                return;
            _fingers[id] = finger = new Finger { Last = position };
        }
        (finger.Position, finger.Down) = (position, down);
    }

    internal void Publish()
    {
        Keys.Publish();
        Buttons.Publish();
        Pad.Publish();
        (MousePosition, MouseDelta, Wheel, Typed) = (_mouse, _moved, _scrolled, _typed);
        (_moved, _scrolled, _typed) = (default, default, "");

        _touches.Clear();
        foreach (var (id, finger) in _fingers)
        {
            var delta = finger.Position - finger.Last;
            var phase = !finger.Seen ? TouchPhase.Began : !finger.Down ? TouchPhase.Ended : delta == default ? TouchPhase.Still : TouchPhase.Moved;
            _touches.Add(new(id, finger.Position, delta, phase));
            finger.Last = finger.Position;
            finger.Seen = true;
            // A tap shorter than a frame begins in this one and ends in the next.
            if (phase == TouchPhase.Ended)
                _fingers.Remove(id);
        }
    }

    private sealed class Finger
    {
        public Vector2 Position, Last;
        public bool Down, Seen;
    }
}
