using System.Diagnostics;
using System.Numerics;

namespace Vorn.Engine;

/// <summary>A place to stand. Nodes with the same area number can be reached from each other.</summary>
public readonly record struct NavigationNode(NavigationGrid Grid, int Index, Vector3 Position, int Area);

/// <summary>
/// The walkable ground of a scene as seen from above, in square cells. It looks at the colliders bit by bit in the
/// frames after it wakes, or at once with <see cref="Scan"/>.
/// </summary>
public sealed class NavigationGrid : Component
{
    private const double ScanMillisecondsAFrame = 2;
    private const float Nowhere = float.NegativeInfinity;

    private static readonly (int X, int Z, float Way)[] Neighbours =
        [(1, 0, 1), (-1, 0, 1), (0, 1, 1), (0, -1, 1), (1, 1, 1.4142f), (1, -1, 1.4142f), (-1, 1, 1.4142f), (-1, -1, 1.4142f)];

    private readonly Collider[] _inTheWay = new Collider[4];
    private readonly PriorityQueue<int, float> _open = new();
    private float[] _heights = [];
    private int[] _areas = [];
    private byte[] _cuts = [];
    private float[] _costs = [];
    private int[] _from = [];
    private int _columns, _rows, _scannedRows;
    private bool _areasAreStale = true;

    /// <summary>Around this entity; the height is how far up and down ground is looked for.</summary>
    [Authored] public Vector3 Size { get; set; } = new(100, 40, 100);
    [Authored] public float CellSize { get; set; } = 0.75f;
    [Authored] public float HighestStep { get; set; } = 0.45f;
    [Authored] public float WalkerRadius { get; set; } = 0.3f;
    [Authored] public float WalkerHeight { get; set; } = 1.4f;
    [Authored] public LayerMask Ground { get; set; } = LayerMask.Default;

    public bool IsScanned => _rows > 0 && _scannedRows == _rows;

    /// <summary>Looks at all the ground now, for instance after large things were switched on or off.</summary>
    public void Scan()
    {
        Begin();
        while (_scannedRows < _rows)
            ScanRow();
    }

    protected internal override void OnEnabled()
    {
        Begin();
        Navigation.Grids.Add(this);
    }

    protected internal override void OnDisabled() => Navigation.Grids.Remove(this);

    protected internal override void OnFrame()
    {
        var started = Stopwatch.GetTimestamp();
        while (_scannedRows < _rows && Stopwatch.GetElapsedTime(started).TotalMilliseconds < ScanMillisecondsAFrame)
            ScanRow();
    }

    private void Begin()
    {
        (_columns, _rows, _scannedRows) = ((int)(Size.X / CellSize) + 1, (int)(Size.Z / CellSize) + 1, 0);
        var count = _columns * _rows;
        if (_heights.Length != count)
            (_areas, _cuts, _costs, _from, _heights) = (new int[count], new byte[count], new float[count], new int[count], new float[count]);
        Array.Fill(_heights, Nowhere);
        _areasAreStale = true;
    }

    private void ScanRow()
    {
        for (var column = 0; column < _columns; column++)
        {
            var index = _scannedRows * _columns + column;
            var top = Place(index) with { Y = Transform.Position.Y + Size.Y / 2 };
            if (!Physics.Ray(top, -Vector3.UnitY, out var hit, Size.Y, Ground) || hit.Normal.Y < 0.65f)
                continue;
            // Whoever stands here must not stick in a wall; low things under the belt don't matter.
            var clear = HighestStep + 0.05f;
            var middle = hit.Point + new Vector3(0, (clear + WalkerHeight) / 2, 0);
            if (Physics.InCapsule(middle, WalkerRadius, WalkerHeight - clear, _inTheWay, Ground) == 0)
                _heights[index] = hit.Point.Y;
        }
        _scannedRows++;
        _areasAreStale = true;
    }

    /// <summary>Takes the cells inside a box out of the ground, or gives them back.</summary>
    internal void Cut(Bounds box, bool restore)
    {
        for (var index = 0; index < _cuts.Length; index++)
        {
            var place = Place(index);
            if (place.X < box.Min.X - WalkerRadius || place.X > box.Max.X + WalkerRadius || place.Z < box.Min.Z - WalkerRadius || place.Z > box.Max.Z + WalkerRadius)
                continue;
            _cuts[index] = (byte)Math.Max(0, _cuts[index] + (restore ? -1 : 1));
        }
        _areasAreStale = true;
    }

    internal NavigationNode? Nearest(Vector3 point)
    {
        NumberAreas();
        var (column, row) = CellOf(point);
        var (best, nearest) = (float.MaxValue, -1);
        var farthest = Math.Max(_columns, _rows);
        for (var ring = 0; ring <= farthest && ring * CellSize <= MathF.Sqrt(best) + CellSize; ring++)
            for (var z = row - ring; z <= row + ring; z++)
                for (var x = column - ring; x <= column + ring; x += z == row - ring || z == row + ring ? 1 : Math.Max(1, 2 * ring))
                {
                    if (x < 0 || z < 0 || x >= _columns || z >= _rows || !IsWalkable(z * _columns + x))
                        continue;
                    var distance = Vector3.DistanceSquared(NodePosition(z * _columns + x), point);
                    if (distance < best)
                        (best, nearest) = (distance, z * _columns + x);
                }
        return nearest < 0 ? null : new(this, nearest, NodePosition(nearest), _areas[nearest]);
    }

    /// <summary>The ground's height between the nodes around a point; roofs and walls beside it don't count.</summary>
    internal float HeightAt(Vector3 point)
    {
        var x = (point.X - Transform.Position.X + Size.X / 2) / CellSize;
        var z = (point.Z - Transform.Position.Z + Size.Z / 2) / CellSize;
        var (column, row) = ((int)MathF.Floor(x), (int)MathF.Floor(z));
        var (sum, weights) = (0f, 0f);
        for (var i = 0; i < 4; i++)
        {
            var (c, r) = (column + i % 2, row + i / 2);
            if (c < 0 || r < 0 || c >= _columns || r >= _rows || !IsWalkable(r * _columns + c)
                || MathF.Abs(_heights[r * _columns + c] - point.Y) > MathF.Max(HighestStep, CellSize))
                continue;
            var weight = MathF.Max(1e-4f, (1 - MathF.Abs(x - c)) * (1 - MathF.Abs(z - r)));
            (sum, weights) = (sum + _heights[r * _columns + c] * weight, weights + weight);
        }
        return weights > 0 ? sum / weights : point.Y;
    }

    /// <summary>Fills the corners of the way. False when the end can't be reached; the way then leads as near as possible.</summary>
    internal bool FindPath(int start, int end, List<Vector3> path)
    {
        NumberAreas();
        var canArrive = _areas[start] == _areas[end];
        if (!canArrive)
            end = NearestOfArea(_areas[start], NodePosition(end));
        Array.Fill(_costs, float.MaxValue);
        _open.Clear();
        _costs[start] = 0;
        _from[start] = -1;
        _open.Enqueue(start, 0);
        var (target, closest, least) = (NodePosition(end), start, float.MaxValue);
        while (_open.TryDequeue(out var index, out var estimate))
        {
            var left = Vector3.Distance(NodePosition(index), target);
            // A shorter way to it was found and followed meanwhile.
            if (estimate > _costs[index] + left + 1e-3f)
                continue;
            if (left < least)
                (closest, least) = (index, left);
            if (index == end)
                break;
            var (column, row) = (index % _columns, index / _columns);
            foreach (var (x, z, way) in Neighbours)
            {
                if (!CanStep(column, row, x, z))
                    continue;
                var next = (row + z) * _columns + column + x;
                var cost = _costs[index] + way * CellSize;
                if (cost >= _costs[next])
                    continue;
                (_costs[next], _from[next]) = (cost, index);
                _open.Enqueue(next, cost + Vector3.Distance(NodePosition(next), target));
            }
        }

        path.Clear();
        // Only the corners stay: where the straight way between two nodes is free, those between them go.
        for (var corner = closest; corner >= 0;)
        {
            path.Add(NodePosition(corner));
            var next = _from[corner];
            while (next >= 0 && _from[next] >= 0 && IsStraightFree(corner, _from[next]))
                next = _from[next];
            corner = next;
        }
        path.Reverse();
        return canArrive && closest == end;
    }

    private int NearestOfArea(int area, Vector3 target)
    {
        var (least, nearest) = (float.MaxValue, 0);
        for (var index = 0; index < _areas.Length; index++)
            if (_areas[index] == area && Vector3.DistanceSquared(NodePosition(index), target) is var distance && distance < least)
                (least, nearest) = (distance, index);
        return nearest;
    }

    private bool IsStraightFree(int a, int b)
    {
        var (x, z) = (a % _columns, a / _columns);
        var (toX, toZ) = (b % _columns, b / _columns);
        var steps = Math.Max(Math.Abs(toX - x), Math.Abs(toZ - z));
        var (fromX, fromZ) = (x, z);
        for (var i = 1; i <= steps; i++)
        {
            var nextX = (int)MathF.Round(float.Lerp(fromX, toX, (float)i / steps));
            var nextZ = (int)MathF.Round(float.Lerp(fromZ, toZ, (float)i / steps));
            if (!CanStep(x, z, nextX - x, nextZ - z) || !IsWide(z * _columns + x, float.Lerp(fromX, toX, (float)i / steps), float.Lerp(fromZ, toZ, (float)i / steps)))
                return false;
            (x, z) = (nextX, nextZ);
        }
        return true;
    }

    /// <summary>All nodes around a place are free, so that the way keeps off the corners of walls.</summary>
    private bool IsWide(int from, float x, float z)
    {
        for (var row = (int)MathF.Floor(z + 0.01f); row <= MathF.Ceiling(z - 0.01f); row++)
            for (var column = (int)MathF.Floor(x + 0.01f); column <= MathF.Ceiling(x - 0.01f); column++)
                if (!IsLevel(from, row * _columns + column))
                    return false;
        return true;
    }

    private bool CanStep(int column, int row, int x, int z)
    {
        var (toColumn, toRow) = (column + x, row + z);
        if (toColumn < 0 || toRow < 0 || toColumn >= _columns || toRow >= _rows)
            return false;
        var (from, to) = (row * _columns + column, toRow * _columns + toColumn);
        return IsLevel(from, to)
            // No short cuts across the corner of a wall.
            && (x == 0 || z == 0 || (IsLevel(from, row * _columns + toColumn) && IsLevel(from, toRow * _columns + column)));
    }

    private bool IsLevel(int from, int to) => IsWalkable(to) && MathF.Abs(_heights[from] - _heights[to]) <= MathF.Max(HighestStep, CellSize);

    private bool IsWalkable(int index) => _cuts[index] == 0 && _heights[index] > Nowhere;

    private void NumberAreas()
    {
        if (!_areasAreStale)
            return;
        _areasAreStale = false;
        Array.Clear(_areas);
        var area = 0;
        var waiting = new Stack<int>();
        for (var start = 0; start < _areas.Length; start++)
        {
            if (_areas[start] != 0 || !IsWalkable(start))
                continue;
            _areas[start] = ++area;
            waiting.Push(start);
            while (waiting.TryPop(out var index))
                foreach (var (x, z, _) in Neighbours)
                {
                    if (!CanStep(index % _columns, index / _columns, x, z))
                        continue;
                    var next = index + z * _columns + x;
                    if (_areas[next] != 0)
                        continue;
                    _areas[next] = area;
                    waiting.Push(next);
                }
        }
    }

    private (int Column, int Row) CellOf(Vector3 point)
    {
        var local = (point - Transform.Position + Size / 2) / CellSize;
        return (Math.Clamp((int)MathF.Round(local.X), 0, _columns - 1), Math.Clamp((int)MathF.Round(local.Z), 0, _rows - 1));
    }

    private Vector3 Place(int index) =>
        Transform.Position + new Vector3(index % _columns * CellSize - Size.X / 2, 0, index / _columns * CellSize - Size.Z / 2);

    private Vector3 NodePosition(int index) => Place(index) with { Y = _heights[index] };
}
