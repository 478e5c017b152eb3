/*
 * Moves its entity along a list of corners towards a destination. Setting Destination searches
 * nothing; it only raises a flag, and the next Walk, called from OnStep for a kinematic body or
 * from OnFrame without a body, runs Search and then walks. Search refills _path and sets _next to
 * the first corner still ahead, and Walk advances _next until it equals the count, which is what
 * HasReachedEnd reads. ClearPath resets path, destination and flags together, so Walk can rely on
 * a destination whenever a search is due.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>Walks its entity to a destination. With a kinematic body it moves in the physics step and pushes things, without one each frame.</summary>
public class PathFollower : Component
{
    /// <summary>Who runs after somebody gets a new destination in every frame, and a new way so often.</summary>
    private const double SecondsBetweenSearches = 0.2;

    private readonly List<Vector3> _path = [];
    private Vector3? _destination;
    private NavigationGrid? _grid;
    private PathSeeker? _seeker;
    private Body? _body;
    private int _next;
    /// <summary>
    /// A changed destination waits for the search interval while the old corners are still walked;
    /// PathPending, in contrast, searches at the next Walk.
    /// </summary>
    private bool _hasMoved;
    private double _lastSearch = double.NegativeInfinity;

    [Authored] public float MaxSpeed { get; set; } = 2;
    [Authored] public float EndDistance { get; set; } = 0.2f;
    [Authored] public bool CanMove { get; set; } = true;
    [Authored] public bool TurnsWithPath { get; set; } = true;
    [Authored] public bool StaysOnGround { get; set; } = true;

    /// <summary>Degrees a second.</summary>
    [Authored] public float TurnSpeed { get; set; } = 360;

    public bool IsStopped { get; set; }

    /// <summary>The way is looked for in the next frame or step, for who is on its way already a little later.</summary>
    public Vector3? Destination
    {
        get => _destination;
        set
        {
            // Setting the same place again does nothing unless the last way was partial; then it
            // asks for another try.
            if (value == _destination && !PathIsPartial)
                return;
            // Must be worked out before the fields below change, since it compares with the old
            // destination.
            _hasMoved = value != null && ((HasPath && !HasReachedEnd) || value == _destination);
            (_destination, HasReachedDestination) = (value, false);
            PathPending = value != null && !_hasMoved;
        }
    }

    public bool PathPending { get; private set; }
    public bool HasPath => _path.Count > 0;
    public bool PathIsPartial { get; private set; }

    /// <summary>False from the moment a new destination is set until it is walked.</summary>
    public bool HasReachedDestination { get; private set; }

    /// <summary>Also where a partial way ended.</summary>
    public bool HasReachedEnd => HasPath && _next >= _path.Count;
    /// <summary>
    /// A view into the list itself, so it must not be kept across a search or ClearPath.
    /// </summary>
    public ReadOnlySpan<Vector3> RemainingPoints => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_path)[Math.Min(_next, _path.Count)..];
    public Vector3 SteeringTarget => _next < _path.Count ? _path[_next] : Transform.Position;
    public Vector3 Velocity { get; private set; }

    /// <summary>
    /// Follows the corners, not the straight line: from (0,0,0) by (3,0,0) to (3,0,4) it is 3 + 4 =
    /// 7. Without a path it is 0.
    /// </summary>
    public float RemainingDistance
    {
        get
        {
            var (sum, from) = (0f, Transform.Position);
            foreach (var point in RemainingPoints)
                (sum, from) = (sum + Vector3.Distance(from, point), point);
            return sum;
        }
    }

    public void ClearPath()
    {
        _path.Clear();
        (_destination, _next, _hasMoved, PathPending, PathIsPartial, HasReachedDestination, Velocity) = (null, 0, false, false, false, false, default);
    }

    public void Teleport(Vector3 position)
    {
        ClearPath();
        Transform.Position = position;
    }

    /// <summary>
    /// Looked up only here, so a body or seeker added later counts from the next enabling.
    /// </summary>
    protected internal override void OnEnabled() => (_body, _seeker) = (Get<Body>(), Get<PathSeeker>());

    protected internal override void OnDisabled() => Velocity = default;

    protected internal override void OnStep()
    {
        if (_body is { IsKinematic: true })
            Walk();
    }

    /// <summary>
    /// With a body that is not kinematic neither this nor OnStep walks, and no search runs either.
    /// </summary>
    protected internal override void OnFrame()
    {
        if (_body == null)
            Walk();
    }

    private void Walk()
    {
        // After a search at 10.0 s, a destination changed at 10.05 s is searched for from 10.2 s
        // on.
        if (PathPending || (_hasMoved && Time.Now >= _lastSearch + SecondsBetweenSearches))
            Search(_destination!.Value);
        Velocity = default;
        if (!CanMove || IsStopped || !HasPath || HasReachedEnd || Time.Delta <= 0)
        {
            HasReachedDestination |= HasReachedEnd && !PathIsPartial;
            return;
        }

        var from = _body?.Position ?? Transform.Position;
        var (position, left) = (from, MaxSpeed * Time.Delta);
        // One call may pass several corners. With 0.2 to spend and a corner 0.08 away, the next
        // round finds length 0 and moves on, and 0.12 is left for the following corner.
        while (_next < _path.Count && left > 0)
        {
            var way = _path[_next] - position;
            // Corners are met as seen from above; the height comes from the grid below, or stays
            // as it was.
            way.Y = 0;
            var length = way.Length();
            var near = _next == _path.Count - 1 ? EndDistance : 0.05f;
            // Also keeps a length of 0 away from the division below.
            if (length <= near)
            {
                _next++;
                continue;
            }
            var part = MathF.Min(left, length);
            position += way * (part / length);
            left -= part;
        }
        if (StaysOnGround && Life.Alive(_grid))
            position.Y = _grid.HeightAt(position);
        HasReachedDestination |= HasReachedEnd && !PathIsPartial;
        // Set before Move, which takes the heading from it.
        Velocity = (position - from) / Time.Delta;
        Move(position);
    }

    private void Search(Vector3 destination)
    {
        (PathPending, _hasMoved, _lastSearch) = (false, false, Time.Now);
        _grid = Navigation.Nearest(Transform.Position, _seeker)?.Grid;
        PathIsPartial = !Navigation.FindPath(Transform.Position, destination, _path, _seeker);
        // The first corner is where it stands.
        _next = Math.Min(1, _path.Count);
    }

    private void Move(Vector3 position)
    {
        var rotation = Transform.Rotation;
        // Below 0.01 units a second the direction means too little to turn by.
        if (TurnsWithPath && Velocity with { Y = 0 } is var way && way.LengthSquared() > 1e-4f)
        {
            var heading = Transform.WorldAngles.Y;
            // Atan2 with X first makes 0 degrees point along +Z and 90 along +X. At a TurnSpeed of
            // 360 and a step of 0.02 s the turn is held to 7.2 degrees.
            var turn = Angles.Between(heading, MathF.Atan2(way.X, way.Z) * 180 / MathF.PI);
            rotation = Angles.ToRotation(0, heading + Math.Clamp(turn, -TurnSpeed * Time.Delta, TurnSpeed * Time.Delta), 0);
        }
        if (_body != null)
        {
            _body.MoveTo(position);
            if (TurnsWithPath)
                _body.TurnTo(rotation);
            return;
        }
        Transform.Place(position, rotation);
    }
}
