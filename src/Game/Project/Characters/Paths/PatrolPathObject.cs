namespace Vorn.Project;

/// <summary>A stored round that goons, figures and towns can share. Whoever counts its points takes a copy.</summary>
public sealed class PatrolPathObject : Asset
{
    [Authored] public List<PositionRotation> Waypoints = [];

    /// <summary>The point that comes to lie where somebody lays the round out.</summary>
    [Authored] public Vector3 WaypointCenter;
    [Authored] private float _waypointDistanceThreshold = 0.1f;
    [Authored] private bool _waypointDistanceThresholdIgnoreY = true;

    private int _currentWaypointIndex;

    public PositionRotation CurrentWaypoint => Waypoints[_currentWaypointIndex];

    /// <summary>True when this place is the current point's, and the next one's turn has come.</summary>
    public bool AdvanceWaypoint(Vector3 currentPosition)
    {
        if (Waypoints.Count < 2 || !IsInRange(currentPosition))
            return false;
        _currentWaypointIndex = (_currentWaypointIndex + 1) % Waypoints.Count;
        return true;
    }

    public bool IsInRange(Vector3 currentPosition)
    {
        var way = CurrentWaypoint.Position - currentPosition;
        return (_waypointDistanceThresholdIgnoreY ? way.Flat() : way).Length() < _waypointDistanceThreshold;
    }

    /// <summary>The same round around another place, turned with it.</summary>
    public PatrolPathObject LaidOutAt(Vector3 place, Quaternion turn)
    {
        var laid = Cloner.CopyRecord(this);
        foreach (var point in laid.Waypoints)
            (point.Position, point.Rotation) = (place + Vector3.Transform(point.Position - WaypointCenter, turn), turn * point.Rotation);
        laid.WaypointCenter = place;
        return laid;
    }

    [AuthoredRecord]
    public sealed class PositionRotation
    {
        public Vector3 Position;
        public Quaternion Rotation = Quaternion.Identity;
    }
}
