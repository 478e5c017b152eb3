/*
 * Answers whether a place can be reached by comparing areas of the navigation graph: the node
 * nearest to the place must have the same area as the ground under the cleaner.
 * StreetCleanerNavigation asks PointCanBeReached first and sets Destination only if it says yes.
 */
namespace Vorn.Project;

/// <summary>Asks the ground whether a street cleaner gets somewhere.</summary>
public sealed class StreetCleanerPathfinder
{
    private const uint NoArea = 100000;
    private const float Reach = 1;

    private readonly Transform _transform;
    /// <summary>
    /// Refreshed only when a comparison fails, which spares a search each time.
    /// </summary>
    private uint _currentPathGraphArea;
    private NavigationNode? _cachedNode;
    private Vector3 _destination;

    public StreetCleanerPathfinder(Transform transform, PathFollower pathFollower)
    {
        (_transform, PathFollower) = (transform, pathFollower);
        UpdatePathGraphReference();
    }

    public PathFollower PathFollower { get; }
    public bool PathPending => PathFollower.PathPending;

    /// <summary>Whether the last place that was asked for can be reached.</summary>
    public bool DestinationCanBeReached => _cachedNode is { } node && (uint)node.Area == _currentPathGraphArea;

    /// <summary>
    /// Setting this sends the follower off without any check.
    /// </summary>
    public Vector3 Destination
    {
        get => _destination;
        set => PathFollower.Destination = _destination = value;
    }

    /// <summary>
    /// With no node near, NoArea is returned but the last known area is kept.
    /// </summary>
    public uint UpdatePathGraphReference() =>
        Navigation.Nearest(_transform.Position) is { } node ? _currentPathGraphArea = (uint)node.Area : NoArea;

    /// <summary>
    /// The node must be less than 1 away; nearest is filled in even when this is false.
    /// </summary>
    public bool PointIsOnGrid(Vector3 point, out NavigationNode? nearest) =>
        (nearest = Navigation.Nearest(point)) is { } node && Vector3.Distance(node.Position, point) < Reach;

    public bool PointCanBeReached(Vector3 point)
    {
        if (!PointIsOnGrid(point, out var nearest))
            return false;
        _cachedNode = nearest;
        // It may have walked on to other ground meanwhile.
        if (!DestinationCanBeReached)
            UpdatePathGraphReference();
        return DestinationCanBeReached;
    }
}
