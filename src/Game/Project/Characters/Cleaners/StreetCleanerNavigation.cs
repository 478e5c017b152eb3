namespace Vorn.Project;

/// <summary>How a street cleaner gets about: over the walkable ground with a path finder of its own, or led by an agent.</summary>
public sealed class StreetCleanerNavigation(PathFollower follower, StreetCleanerPathfinder? pathfinder)
{
    /// <summary>Metres: places off the ground are reached as nearly as there is ground.</summary>
    private const float Near = 1.5f;

    public bool IsStopped { get => follower.IsStopped; set => follower.IsStopped = value; }
    public bool TurnsWithPath { set => follower.TurnsWithPath = value; }
    public float Speed { set => follower.MaxSpeed = value; }
    public bool PathPending => follower.PathPending;
    public bool IsOnGround => follower is not NavigationAgent agent || agent.IsOnMesh;
    public bool DestinationIsUnreachable => pathfinder is { DestinationCanBeReached: false } || (pathfinder == null && follower.PathIsPartial);
    public Vector3 Destination => follower.Destination ?? follower.Transform.Position;

    /// <summary>Stands at the end of its way and gets no nearer.</summary>
    public bool HasArrived => follower.HasReachedEnd && (follower.PathIsPartial || (Destination - follower.Transform.Position).Flat().Length() < Near);

    /// <summary>False for a place that it can't get to; it then goes on as before.</summary>
    public bool SetDestination(Vector3 place)
    {
        if (pathfinder == null)
            return ((NavigationAgent)follower).SetDestination(place);
        if (!pathfinder.PointCanBeReached(place))
            return false;
        pathfinder.Destination = place;
        return true;
    }

    public void DropPath()
    {
        if (pathfinder == null)
            follower.ClearPath();
    }

    /// <summary>At once, without a way.</summary>
    public void MoveAtOnce(Vector3 place) => follower.Teleport(place);
}
