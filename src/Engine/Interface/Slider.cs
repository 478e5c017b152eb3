/*
 * Keeps a number between two ends and draws it as a groove with a knob. Pointer and arrow keys
 * both end in the Value setter, which leaves rounding and clamping to SetSilently and then raises
 * Changed. Draw reads the number back through Share. Set the ends before Value, since it is
 * clamped against them as they stand at that moment.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>A value between two ends, set by dragging or with the arrow keys; without a knob it only shows.</summary>
public class Slider : Control, IPointerDrag
{
    private const float Knob = 46;

    private static readonly Color Grip = Color.Parse("#8fa0c0");

    private float _value;

    [Authored] public float Least { get; set; }
    [Authored] public float Most { get; set; } = 1;

    /// <summary>Only whole numbers.</summary>
    [Authored] public bool IsWhole { get; set; }

    /// <summary>A bar of progress that nobody drags.</summary>
    [Authored] public bool ShowsOnly { get; set; }

    [Authored] public string Paint { get; set; } = "sky";

    [Authored]
    public float Value
    {
        get => _value;
        set
        {
            // Compared after rounding and clamping, so dragging on past an end raises nothing.
            var before = _value;
            SetSilently(value);
            if (_value != before && IsRunning)
                Changed.Raise(_value);
        }
    }

    [Authored] public Hook<float> Changed { get; private set; } = new();

    /// <summary>0 to 1 between the two ends.</summary>
    public float Share => Most > Least ? Math.Clamp((_value - Least) / (Most - Least), 0, 1) : 0;

    /// <summary>
    /// Rounds first, then clamps, so an end that is not whole can still be the result. The inner
    /// Max keeps Clamp from throwing when Most lies below Least.
    /// </summary>
    public void SetSilently(float value) => _value = Math.Clamp(IsWhole ? MathF.Round(value) : value, Least, Math.Max(Least, Most));

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        Follow(pointer);
    }

    public void OnPointerDrag(PointerEvent pointer)
    {
        if (IsInteractable)
            Follow(pointer);
    }

    private void Follow(PointerEvent pointer)
    {
        if (ShowsOnly)
            return;
        var area = Rect.Area;
        // The knob's middle travels only the width less one knob. With width 246, a pointer 123
        // from the left edge gives (123 - 23) / 200, half the range.
        Value = Least + (Most - Least) * (pointer.On(Rect).X - area.X - Knob / 2) / MathF.Max(1, area.Width - Knob);
    }

    internal override bool Steer(Vector2 way)
    {
        if (way.X == 0 || ShowsOnly)
            return false;
        // A range of 0 to 1 moves by 0.05 a step.
        Value += way.X * (IsWhole ? 1 : (Most - Least) / 20);
        return true;
    }

    protected internal override void Draw(Pen pen, float width, float height)
    {
        var paint = Palette.FindPaint(Paint);
        if (ShowsOnly)
        {
            pen.Groove(0, 0, width, height, Share, paint);
            return;
        }
        var middle = height / 2;
        // Fills up to the knob's middle: at width 246 and share 0, 23 / 246 of the groove.
        pen.Groove(0, middle - 8, width, 16, Share * (width - Knob) / width + Knob / 2 / width, paint);
        var left = (width - Knob) * Share;
        var top = middle - 24;
        if (HasFocus && Focus.ShowsRing)
            pen.Ring(left, top, Knob, 48, 24);
        else
            pen.Box(left + 2, top + 4, Knob - 4, 46, 23, Palette.Shadow.WithAlpha(0.25f), soft: 10);
        pen.Box(left, top + 2, Knob, 46, 23, Grip);
        pen.Box(left, top, Knob, 44, 23, Color.White, Palette.Plain.Bottom);
        pen.Box(left + 15, top + 14, 4, 16, 2, Grip);
        pen.Box(left + 27, top + 14, 4, 16, 2, Grip);
    }
}
