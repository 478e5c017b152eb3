namespace Vorn.Project;

/// <summary>Where a goon stops on its round, and where it looks there.</summary>
[AuthoredRecord]
public sealed class PatrolPoint
{
    public Vector3 WorldPosition;
    public Quaternion Rotation = Quaternion.Identity;

    /// <summary>Seconds until it moves on.</summary>
    public float StayTime;
}

/// <summary>The round of a goon.</summary>
public sealed class GoonPatrol : Component
{
    public enum PatrolType { Loop, PingPong }

    [Authored] private bool _patrolEnabled = true;
    [Authored] private PatrolType _patrolType;

    /// <summary>The round begins with this stored one, laid out around the patrol.</summary>
    [Authored] private PatrolPathObject? _path;

    /// <summary>Seconds at each point of the stored round.</summary>
    [Authored] private float _stayTime = 2;
    [Authored] private List<PatrolPoint> _patrolPoints = [];

    private int _index;
    private bool _invertPath;

    public bool PatrolEnabled { get => _patrolEnabled; set => _patrolEnabled = value; }
    public PatrolType Type => _patrolType;
    public List<PatrolPoint> PatrolPoints => _patrolPoints;

    public PatrolPoint NextPatrolPoint()
    {
        _index = _patrolType == PatrolType.Loop ? LoopIndex() : PingPongIndex();
        return _patrolPoints[_index];
    }

    public int LoopIndex() => (_index + 1) % _patrolPoints.Count;

    /// <summary>There and back.</summary>
    public int PingPongIndex()
    {
        if (_patrolPoints.Count < 2)
            return 0;
        _invertPath = _index == _patrolPoints.Count - 1 || (_index > 0 && _invertPath);
        return _index + (_invertPath ? -1 : 1);
    }

    public PatrolPoint? ClosestPatrolPoint(Vector3 point) => _patrolPoints.MinBy(candidate => Vector3.DistanceSquared(candidate.WorldPosition, point));

    protected override void OnCreated()
    {
        if (_path != null)
            _patrolPoints.InsertRange(0, _path.LaidOutAt(Transform.Position, Transform.Rotation).Waypoints
                .Select(point => new PatrolPoint { WorldPosition = point.Position, Rotation = point.Rotation, StayTime = _stayTime }));
    }
}
