namespace Vorn.Core;

public interface IQuadTreeObject
{
    Vector2 GetPositionVector2();
}

/// <summary>A rectangle by its smallest corner and its size.</summary>
public readonly record struct Area2D(float X, float Y, float Width, float Height);

/// <summary>Stores objects by their place on the ground and answers who stands in a rectangle. One node of the tree, the root included.</summary>
public sealed class QuadTree<T>(int maxObjectCount, Area2D bounds) where T : class, IQuadTreeObject
{
    /// <summary>Objects at one spot would split a cell for ever.</summary>
    private const int MostSplits = 10;

    private readonly int _maxObjectCount = maxObjectCount;
    private readonly Area2D _bounds = bounds;
    private readonly List<T> _storedObjects = new(maxObjectCount);
    private List<T>? _returnedObjects;
    private QuadTree<T>[]? _cells;
    private int _depth;

    /// <summary>An object outside the tree's rectangle is dropped once the root has split.</summary>
    public void Insert(T item)
    {
        if (_cells != null)
        {
            var cell = GetCellToInsertObject(item.GetPositionVector2());
            if (cell >= 0)
                _cells[cell].Insert(item);
            return;
        }
        _storedObjects.Add(item);
        if (_storedObjects.Count <= _maxObjectCount || _depth == MostSplits)
            return;
        Split();
        for (var i = _storedObjects.Count - 1; i >= 0; i--)
            Insert(_storedObjects[i]);
        _storedObjects.Clear();
    }

    /// <summary>Goes by the present place: what has moved away since is not found.</summary>
    public void Remove(T item)
    {
        if (!ContainsLocation(item.GetPositionVector2()))
            return;
        _storedObjects.Remove(item);
        foreach (var cell in _cells ?? [])
            cell.Remove(item);
    }

    /// <summary>The tree's own list, good until the next call.</summary>
    public List<T> RetrieveObjectsInArea(Area2D area)
    {
        (_returnedObjects ??= []).Clear();
        RetrieveObjectsInAreaNoAlloc(area, _returnedObjects);
        return _returnedObjects;
    }

    public void RetrieveObjectsInAreaNoAlloc(Area2D area, List<T> results)
    {
        if (!RectOverlap(_bounds, area))
            return;
        foreach (var item in _storedObjects)
            if (Contains(area, item.GetPositionVector2()))
                results.Add(item);
        if (_cells != null)
            foreach (var cell in _cells)
                cell.RetrieveObjectsInAreaNoAlloc(area, results);
    }

    public void Clear()
    {
        _storedObjects.Clear();
        _cells = null;
    }

    public bool ContainsLocation(Vector2 location) => Contains(_bounds, location);

    public int GetCellToInsertObject(Vector2 location) =>
        _cells == null ? -1 : Array.FindIndex(_cells, cell => cell.ContainsLocation(location));

    public static bool ValueInRange(float value, float min, float max) => min <= value && value <= max;

    /// <summary>Rectangles that touch count as overlapping.</summary>
    public static bool RectOverlap(Area2D a, Area2D b) =>
        (ValueInRange(a.X, b.X, b.X + b.Width) || ValueInRange(b.X, a.X, a.X + a.Width))
        && (ValueInRange(a.Y, b.Y, b.Y + b.Height) || ValueInRange(b.Y, a.Y, a.Y + a.Height));

    private static bool Contains(Area2D area, Vector2 point) =>
        area.X <= point.X && point.X < area.X + area.Width && area.Y <= point.Y && point.Y < area.Y + area.Height;

    private void Split()
    {
        var (x, y, width, height) = (_bounds.X, _bounds.Y, _bounds.Width / 2, _bounds.Height / 2);
        _cells = [Cell(x + width, y), Cell(x, y), Cell(x, y + height), Cell(x + width, y + height)];

        QuadTree<T> Cell(float left, float top) => new(_maxObjectCount, new(left, top, width, height)) { _depth = _depth + 1 };
    }
}
