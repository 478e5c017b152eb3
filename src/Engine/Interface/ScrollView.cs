using System.Numerics;

namespace Vorn.Engine;

/// <summary>A window onto something larger. It is dragged, thrown, rolled with the wheel, and follows the focus.</summary>
public sealed class ScrollView : Graphic, IPointerDrag, IPointerDown, IPointerUp, IPointerScroll
{
    private const float WheelStep = 96;
    /// <summary>A focused element comes to stand this far from the edge.</summary>
    private const float FocusMargin = 28;

    private Vector2 _speed;
    private bool _isHeld;

    /// <summary>The larger thing, directly below this one.</summary>
    [Authored] public UiRect? Content { get; set; }
    [Authored] public bool Horizontal { get; set; }
    [Authored] public bool Vertical { get; set; } = true;

    /// <summary>0 at the left end, 1 at the right one.</summary>
    public float HorizontalPosition
    {
        get => Room.X > 0 ? Offset.X / Room.X : 0;
        set => Offset = Offset with { X = value * Room.X };
    }

    /// <summary>0 at the top, 1 at the bottom.</summary>
    public float VerticalPosition
    {
        get => Room.Y > 0 ? Offset.Y / Room.Y : 0;
        set => Offset = Offset with { Y = value * Room.Y };
    }

    private Vector2 Room => Content == null ? default : Vector2.Max(Vector2.Zero, Content.ActualSize - Rect.ActualSize);

    // How much of the content lies beyond the left and the upper edge.
    private Vector2 Offset
    {
        get
        {
            if (Content == null)
                return default;
            var (own, inner, place) = (Rect.Area, Content.Area, Content.Transform.LocalPosition);
            return new(own.X - (place.X + inner.X), place.Y + inner.Top - own.Top);
        }
        set
        {
            if (Content == null)
                return;
            value = Vector2.Clamp(value, Vector2.Zero, Room);
            var (own, inner) = (Rect.Area, Content.Area);
            Content.Transform.LocalPosition = new(
                Horizontal ? own.X - value.X - inner.X : Content.Transform.LocalPosition.X,
                Vertical ? own.Top + value.Y - inner.Top : Content.Transform.LocalPosition.Y, 0);
        }
    }

    /// <summary>Scrolls until the element is whole to be seen.</summary>
    public void Show(UiRect element)
    {
        var middle = Transform.PointToLocal(element.WorldCenter);
        var (own, half) = (Rect.Area, element.ActualSize / 2 + new Vector2(FocusMargin));
        var move = new Vector2(
            MathF.Max(0, middle.X + half.X - own.Right) - MathF.Max(0, own.X - (middle.X - half.X)),
            MathF.Max(0, own.Y - (middle.Y - half.Y)) - MathF.Max(0, middle.Y + half.Y - own.Top));
        Offset += move;
    }

    public void OnPointerDown(PointerEvent pointer) => (_isHeld, _speed) = (true, default);

    public void OnPointerUp(PointerEvent pointer) => _isHeld = false;

    public void OnPointerDrag(PointerEvent pointer)
    {
        if (!pointer.IsDragging)
            return;
        _isHeld = true;
        var scale = Transform.WorldScale;
        var move = new Vector2(-pointer.Delta.X / scale.X, pointer.Delta.Y / scale.Y);
        Offset += move;
        if (Time.UnscaledDelta > 0)
            _speed = move / Time.UnscaledDelta;
    }

    public void OnPointerScroll(Vector2 notches) =>
        Offset += Vertical ? new(-notches.X * WheelStep, -notches.Y * WheelStep) : new(-(notches.X + notches.Y) * WheelStep, 0);

    protected internal override void OnFrame()
    {
        if (Content == null)
            return;
        // Content that shrank or has just been laid out is pulled back inside.
        Offset += _isHeld ? default : _speed * Time.UnscaledDelta;
        _speed *= MathF.Exp(-6 * Time.UnscaledDelta);
        if (_speed.LengthSquared() < 25 || _isHeld && Time.UnscaledDelta > 0.1f)
            _speed = default;
        if (_isHeld && !Input.IsHeld(MouseButton.Left) && Input.Touches.Count == 0)
            _isHeld = false;
    }

    protected internal override void Draw(Pen pen, float width, float height) { }

    protected internal override void DrawAbove(Pen pen, float width, float height)
    {
        if (!Vertical || Room.Y <= 1)
            return;
        var share = height / (height + Room.Y);
        var length = MathF.Max(48, (height - 8) * share);
        pen.Box(width - 10, 4, 6, height - 8, 3, Palette.Ink.WithAlpha(0.1f));
        pen.Box(width - 12, 4 + (height - 8 - length) * VerticalPosition, 10, length, 5, Palette.Field);
    }
}
