/*
 * Holds a yes or no and draws it as a sliding switch or a ticked box. Press and OnPointerClick
 * both flip IsOn, whose setter raises Changed, while SetSilently writes the field directly and
 * tells nobody. Draw picks shape and colours from the state on each call, so nothing else has to
 * be updated after a change.
 */
namespace Vorn.Engine;

/// <summary>On or off. As a switch for settings, as a box for consent.</summary>
public class Toggle : Control, IPointerClick
{
    private bool _isOn;

    /// <summary>A change raises <see cref="Changed"/>, the same value again does not.</summary>
    [Authored]
    public bool IsOn
    {
        get => _isOn;
        set
        {
            if (_isOn == value)
                return;
            // Stored before the hook is raised, so a listener that reads IsOn already sees the new
            // state.
            _isOn = value;
            if (IsRunning)
                Changed.Raise(value);
        }
    }

    /// <summary>A box with a tick in place of a switch.</summary>
    [Authored] public bool IsBox { get; set; }

    [Authored] public Hook<bool> Changed { get; private set; } = new();

    public void SetSilently(bool on) => _isOn = on;

    public override void Press()
    {
        if (IsInteractable)
            IsOn = !IsOn;
    }

    public void OnPointerClick(PointerEvent pointer) => IsOn = !IsOn;

    protected internal override void Draw(Pen pen, float width, float height)
    {
        var corner = IsBox ? 12 : height / 2;
        if (HasFocus && Focus.ShowsRing)
            pen.Ring(0, 0, width, height, corner);
        var line = IsOn ? Palette.Go.Edge : Palette.Field;
        var iconAlpha = IsInteractable ? 1 : 0.45f;
        if (IsBox)
        {
            pen.Frame(0, 0, width, height, corner, 3, line, IsOn ? BoxOn : Color.White);
            if (IsOn)
                pen.Icon("accept", width / 2 - 18, height / 2 - 18, 36, iconAlpha);
            return;
        }
        pen.Box(0, 0, width, height, corner, line);
        // Lies 3 inside the box before it, whose colour stays visible as a rim; the corner shrinks
        // by the same 3 to run parallel.
        pen.Box(3, 3, width - 6, height - 6, corner - 3, IsOn ? Palette.Go.Top : GrooveTop, IsOn ? Palette.Go.Bottom : GrooveBottom);
        // Leaves 4 free above and below. At 100 by 56 the knob is 48 wide and starts at 4 when
        // off, at 48 when on.
        var knob = height - 8;
        var left = IsOn ? width - knob - 4 : 4;
        pen.Box(left, 4, knob, knob, knob / 2, IsOn ? Palette.Go.Edge : KnobEdge);
        // Is 4 shorter than the box beneath, which shows below it as the knob's lower edge.
        pen.Box(left, 4, knob, knob - 4, knob / 2 - 2, Color.White);
        if (IsOn)
            pen.Icon("accept", left + knob / 2 - 14, 4 + knob / 2 - 16, 28, iconAlpha);
    }

    private static readonly Color BoxOn = Color.Parse("#d8fae2"), GrooveTop = Color.Parse("#dde2ec"), GrooveBottom = Color.Parse("#e9edf5"), KnobEdge = Color.Parse("#8a96b3");
}
