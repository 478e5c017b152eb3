using System.Numerics;

namespace Vorn.Engine;

/// <summary>Where one can stand and how one gets there, over the grids of all loaded scenes.</summary>
public static class Navigation
{
    internal static List<NavigationGrid> Grids { get; } = [];

    /// <summary>The nearest place to stand, or none when no ground is loaded.</summary>
    public static NavigationNode? Nearest(Vector3 point)
    {
        NavigationNode? nearest = null;
        foreach (var grid in Grids)
            if (grid.Nearest(point) is { } node
                && (nearest == null || Vector3.DistanceSquared(node.Position, point) < Vector3.DistanceSquared(nearest.Value.Position, point)))
                nearest = node;
        return nearest;
    }

    /// <summary>Fills the corners of the way. False when there is none or it ends early.</summary>
    public static bool FindPath(Vector3 from, Vector3 to, List<Vector3> path)
    {
        path.Clear();
        return Nearest(from) is { } start && start.Grid.Nearest(to) is { } end && start.Grid.FindPath(start.Index, end.Index, path);
    }

    public static void ScanAll()
    {
        foreach (var grid in Grids.ToArray())
            grid.Scan();
    }
}

/// <summary>Nobody plans a way through the collider of this entity while it is on.</summary>
public sealed class NavigationObstacle : Component
{
    private readonly List<NavigationGrid> _cut = [];
    private Bounds _box;

    protected internal override void OnStarted() => Cut();

    protected internal override void OnEnabled()
    {
        if (IsStarted)
            Cut();
    }

    protected internal override void OnDisabled()
    {
        foreach (var grid in _cut)
            if (Life.Alive(grid))
                grid.Cut(_box, restore: true);
        _cut.Clear();
    }

    // Colliders of the same entity may wake after this one, so the first cut waits for the start.
    private void Cut()
    {
        _box = Get<Collider>()?.Bounds ?? Bounds.Around(Transform.Position, Vector3.One);
        _cut.AddRange(Navigation.Grids);
        foreach (var grid in _cut)
            grid.Cut(_box, restore: false);
    }
}
