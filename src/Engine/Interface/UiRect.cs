using System.Numerics;

namespace Vorn.Engine;

/// <summary>
/// The rectangle of an interface element. It hangs on its parent's rectangle by anchors and moves the entity's ordinary
/// <see cref="Transform"/>, so that elements of all canvases can be compared, moved and tweened in one plane.
/// </summary>
public sealed class UiRect : Component
{
    private Vector2 _anchorMin = new(0.5f), _anchorMax = new(0.5f), _pivot = new(0.5f), _size = new(100);
    private Vector2 _inset;
    private bool _hasInset;
    // Where the anchors put the pivot when we last looked; the rest of the local position is the element's own.
    private Vector2 _reference;
    private Vector2 _parentSize;
    private bool _isAttached;

    /// <summary>
    /// Where the element hangs: "top left", "center", "right", "stretch", "stretch top" (across the upper edge),
    /// "stretch left" and so on. Sets anchors and pivot in one go.
    /// </summary>
    [Authored]
    public string? Anchor
    {
        get => null;
        set
        {
            if (value == null)
                return;
            var (min, max, pivot) = AnchorNames.Parse(value);
            (_anchorMin, _anchorMax, _pivot) = (min, max, pivot);
            Apply();
        }
    }

    [Authored] public Vector2 AnchorMin { get => _anchorMin; set { _anchorMin = value; Reanchor(); } }
    [Authored] public Vector2 AnchorMax { get => _anchorMax; set { _anchorMax = value; Reanchor(); } }

    /// <summary>The point of the element that its position speaks of, from lower left to upper right.</summary>
    [Authored] public Vector2 Pivot { get => _pivot; set { _pivot = value; Reanchor(); } }

    /// <summary>Width and height; on an axis where the anchors stretch, what is added to the stretched length.</summary>
    [Authored]
    public Vector2 Size
    {
        get => _size;
        set
        {
            if (_size == value)
                return;
            _size = value;
            Reanchor();
        }
    }

    /// <summary>From the anchor to the pivot.</summary>
    [Authored]
    public Vector2 Position
    {
        get
        {
            Refresh();
            return new Vector2(Transform.LocalPosition.X, Transform.LocalPosition.Y) - _reference;
        }
        set
        {
            Refresh();
            _hasInset = false;
            Transform.LocalPosition = new(_reference + value, Transform.LocalPosition.Z);
        }
    }

    /// <summary>
    /// Distance from the edges the element hangs on, always inwards. Where it stretches, the margin on both sides.
    /// For content, beside <see cref="Anchor"/>, in any order.
    /// </summary>
    [Authored]
    public Vector2? Inset
    {
        get => null;
        set
        {
            if (value is not { } inset)
                return;
            (_inset, _hasInset) = (inset, true);
            Apply();
        }
    }

    /// <summary>The size as it is, stretched or not.</summary>
    public float Width { get => ActualSize.X; set => Size = Size with { X = value - Stretch.X }; }
    public float Height { get => ActualSize.Y; set => Size = Size with { Y = value - Stretch.Y }; }

    public Vector2 ActualSize
    {
        get
        {
            Refresh();
            return Vector2.Max(Vector2.Zero, _size + (_anchorMax - _anchorMin) * _parentSize);
        }
    }

    /// <summary>The rectangle around the entity's own origin.</summary>
    public Rect Area
    {
        get
        {
            var size = ActualSize;
            return new(-_pivot.X * size.X, -_pivot.Y * size.Y, size.X, size.Y);
        }
    }

    /// <summary>The element's middle in the common plane.</summary>
    public Vector3 WorldCenter => Transform.PointToWorld(new(Area.Center, 0));

    public UiRect? Parent => Transform.Parent?.Entity.Get<UiRect>();

    private Vector2 Stretch => (_anchorMax - _anchorMin) * _parentSize;

    protected internal override void OnCreated() => Refresh();

    protected internal override void OnEnabled() => Layout.MarkStale(this);
    protected internal override void OnDisabled() => Layout.MarkStale(this);

    /// <summary>Goes below another element of its canvas, or above when there is no room. Its parent is as large as the canvas.</summary>
    internal void HangFrom(UiRect other)
    {
        var (own, room) = (other.Area, Parent!.Area);
        var below = Transform.Parent!.PointToLocal(other.Transform.PointToWorld(new(own.X, own.Y - 10, 0)));
        var above = Transform.Parent.PointToLocal(other.Transform.PointToWorld(new(own.X, own.Top + 10, 0)));
        var hangs = below.Y - Height > room.Y;
        Pivot = new(0, hangs ? 1 : 0);
        var place = hangs ? below : above;
        Transform.LocalPosition = place with { X = MathF.Min(place.X, room.Right - Width - 10) };
    }

    /// <summary>Takes over the parent's present size; the own offset from the anchors stays.</summary>
    internal void Refresh()
    {
        if (!_isAttached)
        {
            _isAttached = true;
            Transform.ParentChanged += Refresh;
        }
        var parent = Parent;
        var parentSize = parent?.ActualSize ?? default;
        var isStretched = parentSize != _parentSize && _anchorMin != _anchorMax;
        _parentSize = parentSize;
        var reference = parent == null ? default : (_anchorMin + (_anchorMax - _anchorMin) * _pivot - parent._pivot) * _parentSize;
        if (reference != _reference)
        {
            var move = reference - _reference;
            _reference = reference;
            Transform.LocalPosition += new Vector3(move, 0);
        }
        if (isStretched)
            RefreshChildren();
    }

    // What hangs on this rectangle moves at once, so that a place read on the next line is right.
    private void RefreshChildren()
    {
        foreach (var child in Transform.Children)
            child.Entity.Get<UiRect>()?.Refresh();
        Layout.MarkStale(this);
    }

    private void Reanchor()
    {
        Refresh();
        RefreshChildren();
    }

    private void Apply()
    {
        Reanchor();
        if (!_hasInset)
            return;
        var inwards = new Vector2(Inwards(_pivot.X), Inwards(_pivot.Y));
        var stretches = _anchorMax - _anchorMin;
        Transform.LocalPosition = new(_reference + _inset * inwards * (Vector2.One - stretches), Transform.LocalPosition.Z);
        Size = new(stretches.X > 0 ? -2 * _inset.X : _size.X, stretches.Y > 0 ? -2 * _inset.Y : _size.Y);

        static float Inwards(float pivot) => pivot > 0.5f ? -1 : 1;
    }
}
