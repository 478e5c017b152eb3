using System.Diagnostics;
using System.Numerics;

namespace Vorn.Engine;

/// <summary>
/// The walkable ground of a scene in square cells as seen from above, each with as many floors as there are. It looks at the
/// colliders bit by bit in the frames after it wakes, or at once with <see cref="Scan"/>, and answers nothing before it is done.
/// </summary>
public sealed partial class NavigationGrid : Component
{
    private const double ScanMillisecondsAFrame = 2;

    /// <summary>Steeper ground is a wall.</summary>
    private const float LeastNormal = 0.65f;

    private readonly Collider[] _inTheWay = new Collider[1];

    // Floors lie one after the other, cell by cell: those of a cell begin at its number in the first list and end at the next cell's.
    private readonly List<int> _floors = [0];
    private readonly List<Node> _nodes = [];
    private int _columns, _rows;

    private readonly record struct Node(int Cell, float Height, float Slope);

    /// <summary>Around this entity; the height is how far up and down ground is looked for.</summary>
    [Authored] public Vector3 Size { get; set; } = new(100, 40, 100);
    [Authored] public float CellSize { get; set; } = 0.75f;
    [Authored] public float HighestStep { get; set; } = 0.45f;
    [Authored] public float WalkerRadius { get; set; } = 0.3f;
    [Authored] public float WalkerHeight { get; set; } = 1.4f;
    [Authored] public LayerMask Ground { get; set; } = LayerMask.Default;

    /// <summary>0 to 31, for the seekers that don't use all grids.</summary>
    [Authored] public int Number { get; set; }

    public bool IsScanned => _rows > 0 && ScannedCells == _columns * _rows;

    private int ScannedCells => _floors.Count - 1;

    /// <summary>Looks at all the ground now.</summary>
    public void Scan()
    {
        Begin();
        while (!IsScanned)
            ScanRow();
    }

    protected internal override void OnEnabled()
    {
        Begin();
        Navigation.Loaded.Grids.Add(this);
    }

    protected internal override void OnDisabled() => Navigation.Loaded.Grids.Remove(this);

    protected internal override void OnFrame()
    {
        if (IsScanned)
            return;
        var started = Stopwatch.GetTimestamp();
        while (!IsScanned && Stopwatch.GetElapsedTime(started).TotalMilliseconds < ScanMillisecondsAFrame)
            ScanRow();
    }

    private void Begin()
    {
        (_columns, _rows) = ((int)(Size.X / CellSize) + 1, (int)(Size.Z / CellSize) + 1);
        _nodes.Clear();
        _floors.Clear();
        _floors.Add(0);
        Forget();
    }

    private void ScanRow()
    {
        for (var column = 0; column < _columns; column++)
        {
            var cell = ScannedCells;
            var place = Place(cell);
            var (height, bottom, above) = (place.Y + Size.Y / 2, place.Y - Size.Y / 2, (float?)null);
            while (Physics.Ray(place with { Y = height }, -Vector3.UnitY, out var hit, height - bottom, Ground))
            {
                if (hit.Normal.Y >= LeastNormal && HasRoom(hit.Point) && !IsInside(hit.Point, above))
                    _nodes.Add(new(cell, hit.Point.Y, MathF.Sqrt(1 - hit.Normal.Y * hit.Normal.Y) / hit.Normal.Y));
                above = hit.Point.Y;
                // Nobody fits between this floor and one that lies closer below it.
                height = hit.Point.Y - WalkerHeight;
            }
            _floors.Add(_nodes.Count);
        }
    }

    /// <summary>Whoever stands here must not stick in a wall; low things under the belt don't matter.</summary>
    private bool HasRoom(Vector3 ground)
    {
        var clear = HighestStep + 0.05f;
        return Physics.InCapsule(ground + new Vector3(0, (clear + WalkerHeight) / 2, 0), WalkerRadius, WalkerHeight - clear, _inTheWay, Ground) == 0;
    }

    /// <summary>A floor without a ceiling below the next one is the bottom of something hollow, such as a ramp.</summary>
    private bool IsInside(Vector3 ground, float? above) =>
        above is { } next && !Physics.Ray(ground + new Vector3(0, 0.05f, 0), Vector3.UnitY, out _, next - ground.Y, Ground);

    private (int Column, int Row) CellOf(Vector3 point)
    {
        var local = (point - Transform.Position + Size / 2) / CellSize;
        return (Math.Clamp((int)MathF.Round(local.X), 0, _columns - 1), Math.Clamp((int)MathF.Round(local.Z), 0, _rows - 1));
    }

    private Vector3 Place(int cell) =>
        Transform.Position + new Vector3(cell % _columns * CellSize - Size.X / 2, 0, cell / _columns * CellSize - Size.Z / 2);

    private Vector3 Position(int node) => Place(_nodes[node].Cell) with { Y = _nodes[node].Height };
}
