namespace Vorn.Project;

/// <summary>Says to which point of its round somebody goes next.</summary>
public sealed class PatrolPathController(float waypointDistanceThreshold, Transform transform, bool waypointDistanceThresholdIgnoreY)
{
    private int _currentWaypointIndex;

    public List<Transform> WaypointList { get; } = [];
    public Transform CurrentWaypoint => WaypointList[_currentWaypointIndex];

    /// <summary>Begins at the nearest.</summary>
    public void RefreshStartingWaypointIndex() => _currentWaypointIndex =
        WaypointList.Count == 0 ? 0 : WaypointList.IndexOf(WaypointList.MinBy(waypoint => Vector3.Distance(waypoint.Position, transform.Position))!);

    /// <summary>True when it has arrived and turns to the next.</summary>
    public bool TryAdvanceWaypoint()
    {
        if (WaypointList.Count < 2 || !IsInRange())
            return false;
        _currentWaypointIndex = GetNextWaypoint();
        return true;
    }

    public bool IsInRange()
    {
        var way = CurrentWaypoint.Position - transform.Position;
        return (waypointDistanceThresholdIgnoreY ? way.Flat() : way).Length() < waypointDistanceThreshold;
    }

    public int GetNextWaypoint() => (_currentWaypointIndex + 1) % WaypointList.Count;
}
