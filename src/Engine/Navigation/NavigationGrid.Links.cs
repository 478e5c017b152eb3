using System.Numerics;

namespace Vorn.Engine;

// Who is whose neighbour, and which ground hangs together.
public sealed partial class NavigationGrid
{
    private const int Closed = 1 << 31;

    /// <summary>The eight directions, straight ones first; opposite ones lie beside each other.</summary>
    private static readonly (int X, int Z)[] Ways = [(1, 0), (-1, 0), (0, 1), (0, -1), (1, 1), (-1, -1), (1, -1), (-1, 1)];

    /// <summary>Eight for each node, -1 where there is none.</summary>
    private int[] _links = [];
    private int[] _areas = [];

    /// <summary>One bit for each tag of the obstacles here; the highest is for all.</summary>
    private int[] _tags = [];
    private bool _isLinked;

    /// <summary>An obstacle came or went.</summary>
    internal void Forget() => _isLinked = false;

    /// <summary>The way from a direction to its place in the list; a triangle of the signs.</summary>
    private static int WayOf(int x, int z) => (x, z) switch
    {
        (1, 0) => 0,
        (-1, 0) => 1,
        (0, 1) => 2,
        (0, -1) => 3,
        (1, 1) => 4,
        (-1, -1) => 5,
        (1, -1) => 6,
        _ => 7,
    };

    private void Link()
    {
        if (_isLinked)
            return;
        _isLinked = true;
        if (_areas.Length < _nodes.Count)
            (_links, _areas, _tags, _marks) = (new int[_nodes.Count * Ways.Length], new int[_nodes.Count], new int[_nodes.Count], new Mark[_nodes.Count]);
        Array.Clear(_tags);
        foreach (var obstacle in Navigation.Loaded.Obstacles)
            Block(obstacle);

        for (var node = 0; node < _nodes.Count; node++)
            for (var way = 0; way < 4; way++)
                _links[node * Ways.Length + way] = NeighbourOf(node, Ways[way].X, Ways[way].Z, CellSize);
        // No short cuts across the corner of a wall: both ways round it must lead there as well.
        for (var node = 0; node < _nodes.Count; node++)
            for (var way = 4; way < 8; way++)
            {
                var (x, z) = Ways[way];
                var (first, second) = (_links[node * Ways.Length + WayOf(x, 0)], _links[node * Ways.Length + WayOf(0, z)]);
                var corner = first < 0 || second < 0 ? -1 : _links[first * Ways.Length + WayOf(0, z)];
                _links[node * Ways.Length + way] = corner >= 0 && _links[second * Ways.Length + WayOf(x, 0)] == corner ? corner : -1;
            }
        NumberAreas();
    }

    private void Block(NavigationObstacle obstacle)
    {
        var reach = new Vector3(WalkerRadius, 0, WalkerRadius);
        var (from, to) = (CellOf(obstacle.Box.Min - reach), CellOf(obstacle.Box.Max + reach));
        for (var row = from.Row; row <= to.Row; row++)
            for (var column = from.Column; column <= to.Column; column++)
                for (var (node, end) = FloorsOf(row * _columns + column); node < end; node++)
                {
                    var place = Position(node);
                    if (place.Y < obstacle.Box.Max.Y && place.Y + WalkerHeight > obstacle.Box.Min.Y
                        && Vector3.Clamp(place, obstacle.Box.Min - reach, obstacle.Box.Max + reach) is var near && near.X == place.X && near.Z == place.Z)
                        _tags[node] |= obstacle.Tag == NavigationObstacle.ForAll ? Closed : 1 << obstacle.Tag;
                }
    }

    private (int First, int End) FloorsOf(int cell) => (_floors[cell], _floors[cell + 1]);

    /// <summary>The floor beside it that one can step onto.</summary>
    private int NeighbourOf(int node, int x, int z, float distance)
    {
        var (cell, height, slope) = _nodes[node];
        var (column, row) = (cell % _columns + x, cell / _columns + z);
        if (_tags[node] < 0 || column < 0 || row < 0 || column >= _columns || row >= _rows)
            return -1;
        for (var (other, end) = FloorsOf(row * _columns + column); other < end; other++)
        {
            // On a hill the next node may lie higher than any step.
            var highest = MathF.Max(HighestStep, MathF.Max(slope, _nodes[other].Slope) * distance * 1.2f);
            if (_tags[other] >= 0 && MathF.Abs(_nodes[other].Height - height) <= highest)
                return other;
        }
        return -1;
    }

    private void NumberAreas()
    {
        Array.Clear(_areas);
        var area = 0;
        var waiting = new Stack<int>();
        for (var start = 0; start < _nodes.Count; start++)
        {
            if (_areas[start] != 0 || _tags[start] < 0)
                continue;
            _areas[start] = ++area;
            waiting.Push(start);
            while (waiting.TryPop(out var node))
                for (var way = 0; way < 4; way++)
                    if (_links[node * Ways.Length + way] is >= 0 and var next && _areas[next] == 0)
                    {
                        _areas[next] = area;
                        waiting.Push(next);
                    }
        }
    }
}
