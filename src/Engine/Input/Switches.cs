namespace Vorn.Engine;

/// <summary>Keys or buttons of one device. What happens between two frames is kept, so that no short tap is lost.</summary>
internal sealed class Switches(int count)
{
    private readonly bool[] _down = new bool[count];
    private readonly bool[] _wentDown = new bool[count];
    private readonly bool[] _wentUp = new bool[count];
    private readonly bool[] _held = new bool[count];
    private readonly bool[] _pressed = new bool[count];
    private readonly bool[] _released = new bool[count];
    private readonly bool[] _downAtFrame = new bool[count];
    private readonly double[] _heldSince = new double[count];

    public bool AnyHeld { get; private set; }
    public bool AnyPressed { get; private set; }

    public bool IsHeld(int at) => _held[at];
    /// <summary>Down at the end of the frame's events, unlike a tap that is over already.</summary>
    public bool IsDown(int at) => _downAtFrame[at];
    public bool WasPressed(int at) => _pressed[at];
    public bool WasReleased(int at) => _released[at];
    public double HeldSince(int at) => _heldSince[at];

    public void Set(int at, bool down)
    {
        if ((uint)at >= (uint)count || _down[at] == down)
            return;
        _down[at] = down;
        (down ? _wentDown : _wentUp)[at] = true;
    }

    /// <summary>A tap that began and ended since the last frame is held for this one.</summary>
    public void Publish()
    {
        AnyHeld = AnyPressed = false;
        for (var i = 0; i < count; i++)
        {
            _pressed[i] = _wentDown[i];
            _released[i] = _wentUp[i];
            _downAtFrame[i] = _down[i];
            _held[i] = _down[i] || _wentDown[i];
            _wentDown[i] = _wentUp[i] = false;
            if (_pressed[i])
                _heldSince[i] = Time.RealNow;
            AnyHeld |= _held[i];
            AnyPressed |= _pressed[i];
        }
    }
}
