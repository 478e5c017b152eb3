namespace Vorn.Engine;

/// <summary>Keys or buttons of one device. What happens between two frames is kept, so that no short tap is lost.</summary>
internal sealed class Switches(int count)
{
    /// <summary>A frame so long is a picture that stands still. Who hammers at it doesn't mean all of that for what comes next.</summary>
    private const float Standstill = 0.25f;

    private readonly bool[] _down = new bool[count];
    private readonly int[] _presses = new int[count];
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
        if (down)
            _presses[at]++;
        else
            _wentUp[at] = true;
    }

    /// <summary>A tap that began and ended since the last frame is held for this one. Of several taps each has a frame of its own.</summary>
    public void Publish()
    {
        AnyHeld = AnyPressed = false;
        var most = Time.UnscaledDelta < Standstill ? int.MaxValue : 2;
        for (var i = 0; i < count; i++)
        {
            var presses = Math.Min(_presses[i], most);
            var isAnotherNext = presses > 1;
            _presses[i] = Math.Max(0, presses - 1);
            _pressed[i] = presses > 0;
            _released[i] = _wentUp[i];
            _wentUp[i] = isAnotherNext && !_down[i];
            _downAtFrame[i] = _down[i] && !isAnotherNext;
            _held[i] = _down[i] || _pressed[i];
            if (_pressed[i])
                _heldSince[i] = Time.RealNow;
            AnyHeld |= _held[i];
            AnyPressed |= _pressed[i];
        }
    }
}
