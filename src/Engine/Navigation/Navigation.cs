using System.Numerics;

namespace Vorn.Engine;

/// <summary>A place to stand: the asked one itself where there is ground below it. Nodes of one area can be reached from each other.</summary>
public readonly record struct NavigationNode(NavigationGrid Grid, int Index, Vector3 Position, int Area);

/// <summary>Where one can stand and how one gets there, over the grids of all loaded scenes.</summary>
public static class Navigation
{
    internal sealed class Ground
    {
        public List<NavigationGrid> Grids { get; } = [];
        public List<NavigationObstacle> Obstacles { get; } = [];
    }

    internal static Ground Loaded => GameLoop.Current.Get<Ground>();

    /// <summary>The nearest place to stand, or none while no ground has been looked over.</summary>
    public static NavigationNode? Nearest(Vector3 point, PathSeeker? seeker = null)
    {
        NavigationNode? nearest = null;
        foreach (var grid in Loaded.Grids)
            if ((seeker == null || seeker.Uses(grid)) && grid.Nearest(point, seeker) is { } node
                && (nearest == null || Vector3.DistanceSquared(node.Position, point) < Vector3.DistanceSquared(nearest.Value.Position, point)))
                nearest = node;
        return nearest;
    }

    /// <summary>Whether one stands on ground there. On a slope the nearest place may lie beside one's own.</summary>
    public static bool HasGround(Vector3 point, PathSeeker? seeker = null)
    {
        foreach (var grid in Loaded.Grids)
            if ((seeker == null || seeker.Uses(grid)) && grid.HasGround(point, seeker))
                return true;
        return false;
    }

    /// <summary>Fills the corners of the way. False when there is none or it ends early.</summary>
    public static bool FindPath(Vector3 from, Vector3 to, List<Vector3> path, PathSeeker? seeker = null)
    {
        path.Clear();
        return Nearest(from, seeker) is { } start && start.Grid.Nearest(to, seeker) is { } end && start.Grid.FindPath(start, end, path, seeker);
    }

    /// <summary>Looks at all the ground now, for instance after large things were switched on or off.</summary>
    public static void ScanAll()
    {
        foreach (var grid in Loaded.Grids.ToArray())
            grid.Scan();
    }
}
