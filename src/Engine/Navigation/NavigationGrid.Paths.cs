using System.Numerics;

namespace Vorn.Engine;

// Answers: the nearest ground, and the way there.
public sealed partial class NavigationGrid
{
    private const float Diagonal = 1.41421356f;

    private static readonly Color[] AreaColors =
        [Color.Hex(0x2f8fd8), Color.Hex(0x3fb950), Color.Hex(0xf7b32b), Color.Hex(0xe8483f), Color.Hex(0x8a5bc4), Color.Hex(0x20c4c4), Color.Hex(0xff7ab8)];

    private readonly PriorityQueue<int, float> _open = new();

    /// <summary>What the running search knows of each node; the rest is left over from others.</summary>
    private Mark[] _marks = [];
    private int _search;

    private record struct Mark(int Search, int From, float Cost);

    /// <summary>Shows the ground around a place for this frame, each connected part in its own colour.</summary>
    public void Draw(Vector3 around, float reach)
    {
        if (!IsScanned)
            return;
        Link();
        for (var node = 0; node < _nodes.Count; node++)
        {
            var place = Position(node) + new Vector3(0, 0.06f, 0);
            if (Vector3.DistanceSquared(place, around) > reach * reach)
                continue;
            for (var way = 0; way < 4; way += 2)
                if (_links[node * Ways.Length + way] is >= 0 and var next)
                    DrawOnce.Line(place, Position(next) + new Vector3(0, 0.06f, 0), ColorOf(node), ColorOf(next));
        }

        Color ColorOf(int node) => _tags[node] < 0 ? Color.Black : AreaColors[_areas[node] % AreaColors.Length];
    }

    internal NavigationNode? Nearest(Vector3 point, PathSeeker? seeker)
    {
        if (!IsScanned)
            return null;
        Link();
        var (column, row) = CellOf(point);
        var (least, nearest) = (float.MaxValue, -1);
        var farthest = Math.Max(_columns, _rows);
        for (var ring = 0; ring <= farthest && (ring - 1) * CellSize <= MathF.Sqrt(least); ring++)
            for (var z = Math.Max(row - ring, 0); z <= Math.Min(row + ring, _rows - 1); z++)
                for (var x = column - ring; x <= column + ring; x += z == row - ring || z == row + ring ? 1 : Math.Max(1, 2 * ring))
                {
                    if (x < 0 || x >= _columns)
                        continue;
                    for (var (node, end) = FloorsOf(z * _columns + x); node < end; node++)
                        if (!IsShut(node, seeker) && Vector3.DistanceSquared(Within(node, point), point) is var distance && distance < least)
                            (least, nearest) = (distance, node);
                }
        return nearest < 0 ? null : new(this, nearest, OnGround(nearest, Within(nearest, point)), _areas[nearest]);
    }

    /// <summary>The ground's height below a place, as somebody on foot meets it: smooth between the nodes, whatever lies above or beside.</summary>
    internal float HeightAt(Vector3 point) => FloorAt(point) is >= 0 and var node ? OnGround(node, point).Y : point.Y;

    internal bool HasGround(Vector3 point, PathSeeker? seeker) => IsScanned && FloorAt(point) is >= 0 and var node && !IsShut(node, seeker);

    /// <summary>The node on whose cell somebody stands, as seen from above, or -1 beside the ground.</summary>
    private int FloorAt(Vector3 point)
    {
        Link();
        var (column, row) = CellOf(point);
        for (var (node, end) = FloorsOf(row * _columns + column); node < end; node++)
            if (MathF.Abs(_nodes[node].Height - point.Y) <= WalkerHeight / 2)
                return node;
        return -1;
    }

    /// <summary>Fills the corners of the way. False when the end can't be reached; the way then leads as near as possible.</summary>
    internal bool FindPath(in NavigationNode start, in NavigationNode end, List<Vector3> path, PathSeeker? seeker)
    {
        Link();
        path.Clear();
        path.Add(start.Position);
        var target = _areas[start.Index] == _areas[end.Index] ? end.Index : NearestOfArea(_areas[start.Index], end.Position);
        var last = IsStraightFree(start.Index, target, seeker) ? target : Search(start.Index, target, seeker);
        var canArrive = last == end.Index;
        // From the end: only the corners stay, where the straight way between two nodes is not free.
        for (var (corner, from) = (last, path.Count); corner != start.Index;)
        {
            path.Insert(from, corner == end.Index ? end.Position : Position(corner));
            if (IsStraightFree(start.Index, corner, seeker))
                break;
            var next = _marks[corner].From;
            while (next != start.Index && IsStraightFree(_marks[next].From, corner, seeker))
                next = _marks[next].From;
            corner = next;
        }
        if (path.Count == 1 && canArrive)
            path.Add(end.Position);
        return canArrive;
    }

    /// <summary>Marks the way back from the target, or from the place nearest to it that can be reached.</summary>
    private int Search(int start, int target, PathSeeker? seeker)
    {
        _search++;
        _open.Clear();
        _marks[start] = new(_search, start, 0);
        _open.Enqueue(start, 0);
        var (closest, least) = (start, float.MaxValue);
        while (_open.TryDequeue(out var node, out var estimate))
        {
            var (left, cost) = (Between(node, target), _marks[node].Cost);
            // A shorter way to it was found and followed meanwhile.
            if (estimate > cost + left + 1e-3f)
                continue;
            if (node == target)
                return target;
            if (left < least)
                (closest, least) = (node, left);
            for (var way = 0; way < Ways.Length; way++)
            {
                var next = _links[node * Ways.Length + way];
                var total = cost + (way < 4 ? CellSize : CellSize * Diagonal);
                if (next < 0 || (_marks[next].Search == _search && _marks[next].Cost <= total) || IsShut(next, seeker))
                    continue;
                _marks[next] = new(_search, node, total);
                _open.Enqueue(next, total + Between(next, target));
            }
        }
        return closest;
    }

    /// <summary>The least way there on an empty grid.</summary>
    private float Between(int a, int b)
    {
        var (from, to) = (_nodes[a].Cell, _nodes[b].Cell);
        var (x, z) = (Math.Abs(from % _columns - to % _columns), Math.Abs(from / _columns - to / _columns));
        return (Math.Max(x, z) + (Diagonal - 1) * Math.Min(x, z)) * CellSize;
    }

    private int NearestOfArea(int area, Vector3 target)
    {
        var (least, nearest) = (float.MaxValue, 0);
        for (var node = 0; node < _nodes.Count; node++)
            if (_areas[node] == area && Vector3.DistanceSquared(Position(node), target) is var distance && distance < least)
                (least, nearest) = (distance, node);
        return nearest;
    }

    /// <summary>Steps from node to node along the line, and asks those on its other side as well, so that the way keeps off the corners of walls.</summary>
    private bool IsStraightFree(int node, int target, PathSeeker? seeker)
    {
        var (from, to) = (_nodes[node].Cell, _nodes[target].Cell);
        var (x, z) = (from % _columns, from / _columns);
        var way = new Vector2(to % _columns - x, to / _columns - z);
        var steps = (int)MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Y));
        var start = new Vector2(x, z);
        for (var i = 1; i <= steps; i++)
        {
            var at = start + way * i / steps;
            var (nextX, nextZ) = ((int)MathF.Round(at.X), (int)MathF.Round(at.Y));
            node = _links[node * Ways.Length + WayOf(nextX - x, nextZ - z)];
            if (node < 0 || IsShut(node, seeker))
                return false;
            (x, z) = (nextX, nextZ);
            var (besideX, besideZ) = (Side(at.X - x), Side(at.Y - z));
            if ((besideX != 0 || besideZ != 0) && (_links[node * Ways.Length + WayOf(besideX, besideZ)] is var beside && (beside < 0 || IsShut(beside, seeker))))
                return false;
        }
        return node == target;

        static int Side(float off) => MathF.Abs(off) < 0.01f ? 0 : MathF.Sign(off);
    }

    private bool IsShut(int node, PathSeeker? seeker) => _tags[node] != 0 && (_tags[node] < 0 || (seeker != null && (_tags[node] & ~seeker.TraversableTags) != 0));

    /// <summary>The place of a node's cell that is nearest to a point, at the height of the node.</summary>
    private Vector3 Within(int node, Vector3 point)
    {
        var (middle, half) = (Position(node), CellSize / 2);
        return new(Math.Clamp(point.X, middle.X - half, middle.X + half), middle.Y, Math.Clamp(point.Z, middle.Z - half, middle.Z + half));
    }

    /// <summary>A place in a node's cell at the height between the nodes around it.</summary>
    private Vector3 OnGround(int node, Vector3 place)
    {
        var off = (place - Position(node)) / CellSize;
        var height = _nodes[node].Height;
        var alongX = _links[node * Ways.Length + WayOf(off.X < 0 ? -1 : 1, 0)];
        var alongZ = _links[node * Ways.Length + WayOf(0, off.Z < 0 ? -1 : 1)];
        return place with
        {
            Y = height + (alongX < 0 ? 0 : (_nodes[alongX].Height - height) * MathF.Abs(off.X)) + (alongZ < 0 ? 0 : (_nodes[alongZ].Height - height) * MathF.Abs(off.Z)),
        };
    }
}
