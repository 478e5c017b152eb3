namespace Vorn.Project.AI.BehaviourTree;

/// <summary>What a goon asks about its way. Ground of one area number hangs together.</summary>
public sealed class GoonPathFinding(GoonContext context)
{
    /// <summary>Farther from the ground than this is not on it.</summary>
    private const float Reach = 1;

    public PathFollower AI => context.AI;
    public uint CurrentPathGraphArea { get; private set; }

    /// <summary>The last one that was given as a destination.</summary>
    public PatrolPoint? CurrentPoint { get; private set; }

    /// <summary>Looks where the goon stands now.</summary>
    public uint UpdatePathGraphReference() =>
        Navigation.Nearest(context.Position) is { } node ? CurrentPathGraphArea = (uint)node.Area : GoonBlackboard.NoArea;

    /// <summary>Without any ground no place is on it, and the nearest one is the place itself.</summary>
    public bool PointIsOnGrid(Vector3 point, out Vector3 nearest)
    {
        nearest = NearestValidPoint(point, out var node);
        return node != null && Vector3.Distance(nearest, point) < Reach;
    }

    public bool PointCanBeReached(Vector3 point, out Vector3 nearest)
    {
        nearest = NearestValidPoint(point, out var node);
        return node != null && Vector3.Distance(nearest, point) < Reach && node.Value.Area == CurrentPathGraphArea;
    }

    public Vector3 NearestValidPoint(Vector3 origin, out NavigationNode? nearest) => (nearest = Navigation.Nearest(origin))?.Position ?? origin;

    public void SetDestination(Vector3 destination) => AI.Destination = destination;

    public void SetDestination(PatrolPoint point)
    {
        CurrentPoint = point;
        SetDestination(point.WorldPosition);
    }

    public void ResetPath() => SetDestination(context.Position);

    public bool IsNavigating() => AI is { HasPath: true, HasReachedEnd: false, IsStopped: false };

    public void Stop() => AI.IsStopped = true;
    public void Start() => AI.IsStopped = false;
}
