/*
 * Lays out the elements below an entity in a row, a column or a grid. Layout calls Measure where
 * FitContent asks for the size of the content, and Arrange once for x and then, with the widths
 * settled, once for y, where up is positive. Both begin with Collect, which refills the _items
 * list that the helpers share, so no helper may run before it. Setting a field marks nothing
 * stale; Rebuild or Layout.MarkStale makes the change show.
 */
using System.Numerics;

namespace Vorn.Engine;

public enum LayoutFlow { Row, Column, Grid }

/// <summary>Places the active elements below it. Switched off, it leaves them where they are.</summary>
[Needs(typeof(UiRect))]
public sealed class LayoutGroup : Component, IMeasured
{
    private readonly List<UiRect> _items = [];

    [Authored] public LayoutFlow Flow;
    [Authored] public float Spacing;
    /// <summary>Left, top, right, bottom.</summary>
    [Authored] public Vector4 Padding;
    /// <summary>Where the elements stand when there is room to spare: "left", "center", "top right".</summary>
    [Authored] public string Align { get => _align; set => (_align, _place) = (value, AnchorNames.ParseAlign(value)); }
    /// <summary>Elements take the whole room across the direction of the group.</summary>
    [Authored] public bool Fill;
    /// <summary>The last element comes first.</summary>
    [Authored] public bool Reversed;
    /// <summary>For a grid; 0 takes as many as fit.</summary>
    [Authored] public int Columns;

    private string _align = "top left";
    /// <summary>
    /// Runs from 0 at the left and bottom to 1 at the right and top. It has to agree with the first
    /// value of _align, which does not pass through the setter.
    /// </summary>
    private Vector2 _place = new(0, 1);

    public void Rebuild() => Layout.Rebuild(Get<UiRect>()!);

    protected internal override void OnEnabled() => Layout.MarkStale(Get<UiRect>()!);

    /// <summary>
    /// Reads the present sizes of the elements, so they must be measured first, as Layout does from
    /// the leaves up. The width matters just to a grid without fixed Columns.
    /// </summary>
    public Vector2 Measure(float width)
    {
        Collect();
        var padding = new Vector2(Padding.X + Padding.Z, Padding.Y + Padding.W);
        if (_items.Count == 0)
            return padding;
        if (Flow == LayoutFlow.Grid)
        {
            var cell = Cell();
            var columns = ColumnsIn(width - padding.X, cell.X);
            // Rounds up: 7 items in 3 columns take 3 rows.
            var rows = (_items.Count + columns - 1) / columns;
            // Counts a gap with each cell and takes one back: 3 columns of 100 with spacing 10
            // give 330 - 10 = 320.
            return padding + new Vector2(columns, rows) * (cell + new Vector2(Spacing)) - new Vector2(Spacing);
        }
        var sum = Vector2.Zero;
        var most = Vector2.Zero;
        foreach (var item in _items)
        {
            var size = item.ActualSize;
            sum += size;
            most = Vector2.Max(most, size);
        }
        var gaps = Spacing * (_items.Count - 1);
        return padding + (Flow == LayoutFlow.Row ? new Vector2(sum.X + gaps, most.Y) : new Vector2(most.X, sum.Y + gaps));
    }

    internal void Arrange(UiRect own, int axis)
    {
        Collect();
        if (_items.Count == 0)
            return;
        var area = own.Area.Inset(Padding.X, Padding.Y, Padding.Z, Padding.W);
        // A row runs along x and a column along y; on its other axis, either one is aligned
        // across.
        if (Flow == LayoutFlow.Grid)
            ArrangeGrid(area, axis);
        else if (Flow == LayoutFlow.Row == (axis == 0))
            ArrangeAlong(area, axis);
        else
            ArrangeAcross(area, axis);
    }

    private void ArrangeAlong(Rect area, int axis)
    {
        // Room is what gaps and fixed elements leave over. With width 420, spacing 10, one fixed
        // element of 100 and two that grow by 1 and 2, it is 300, shared as 100 and 200.
        var room = (axis == 0 ? area.Width : area.Height) - Spacing * (_items.Count - 1);
        var grow = 0f;
        foreach (var item in _items)
        {
            var share = item.Get<LayoutItem>()?.Grow ?? 0;
            grow += share;
            room -= share > 0 ? 0 : Length(item, axis);
        }
        // Growing elements use up the room, so alignment has nothing left to shift. Without room
        // they get length 0.
        if (grow > 0)
        {
            foreach (var item in _items)
                if (item.Get<LayoutItem>() is { Grow: > 0 } growing)
                    SetLength(item, axis, MathF.Max(0, room) * growing.Grow / grow);
            room = 0;
        }
        // Rows run to the right, columns downwards.
        var at = axis == 0 ? area.X + room * _place.X : area.Top - room * (1 - _place.Y);
        foreach (var item in _items)
        {
            var length = Length(item, axis);
            // Put wants the left or lower edge, but in a column "at" is the upper one, so the
            // length comes off first.
            Put(item, axis, axis == 0 ? at : at - length);
            at += (length + Spacing) * (axis == 0 ? 1 : -1);
        }
    }

    private void ArrangeAcross(Rect area, int axis)
    {
        var (start, room) = axis == 0 ? (area.X, area.Width) : (area.Y, area.Height);
        foreach (var item in _items)
        {
            if (Fill)
                SetLength(item, axis, room);
            Put(item, axis, start + (room - Length(item, axis)) * (axis == 0 ? _place.X : _place.Y));
        }
    }

    private void ArrangeGrid(Rect area, int axis)
    {
        var cell = Cell();
        var columns = ColumnsIn(area.Width, cell.X);
        // Widths are stretched in the x pass. In the y pass Cell finds them stretched already, and
        // ColumnsIn arrives at the same count.
        if (Fill && axis == 0)
            cell.X = (area.Width - Spacing * (columns - 1)) / columns;
        for (var i = 0; i < _items.Count; i++)
        {
            if (Fill && axis == 0)
                SetLength(_items[i], 0, cell.X);
            var (column, row) = (i % columns, i / columns);
            // A last row that is not full is aligned as the others are.
            var inRow = Math.Min(columns, _items.Count - row * columns);
            // With 8 items in 3 columns the last row holds 2: for width 320, cells of 100 and
            // spacing 10, 110 is spare, and centring moves that row by 55.
            var spare = area.Width - inRow * cell.X - (inRow - 1) * Spacing;
            // Rows hang from the top whatever the vertical alignment, and a smaller item stands at
            // the lower left of its cell.
            if (axis == 0)
                Put(_items[i], 0, area.X + spare * _place.X + column * (cell.X + Spacing));
            else
                Put(_items[i], 1, area.Top - cell.Y - row * (cell.Y + Spacing));
        }
    }

    private int ColumnsIn(float width, float cell)
    {
        // The 0.01 keeps rounding from losing a column that just fits: width 320, cell 100 and
        // spacing 10 give 330.01 / 110, so 3. An infinite width puts all items in one row.
        var columns = Columns > 0 ? Columns : float.IsFinite(width) ? Math.Max(1, (int)((width + Spacing + 0.01f) / (cell + Spacing))) : _items.Count;
        return Math.Min(columns, Math.Max(1, _items.Count));
    }

    private Vector2 Cell()
    {
        // The largest width and the largest height may come from different items.
        var cell = Vector2.Zero;
        foreach (var item in _items)
            cell = Vector2.Max(cell, item.ActualSize);
        return cell;
    }

    private void Collect()
    {
        _items.Clear();
        foreach (var child in Transform.Children)
            if (child.Entity.Active && child.Entity.Get<UiRect>() is { } rect && child.Entity.Get<LayoutItem>() is not { Ignored: true })
                _items.Add(rect);
        if (Reversed)
            _items.Reverse();
    }

    private static float Length(UiRect item, int axis) => axis == 0 ? item.Width : item.Height;

    private static void SetLength(UiRect item, int axis, float length)
    {
        if (axis == 0)
            item.Width = length;
        else
            item.Height = length;
    }

    private static void Put(UiRect item, int axis, float start)
    {
        // The position is that of the pivot, not of the edge: start 10, width 100 and pivot 0.5
        // give 60. The present length is used, so it must be set before.
        var place = item.Transform.LocalPosition;
        if (axis == 0)
            place.X = start + item.Pivot.X * item.Width;
        else
            place.Y = start + item.Pivot.Y * item.Height;
        item.Transform.LocalPosition = place;
    }
}
