/*
 * Hangs a curve between two platforms and gives its points to a line renderer. It is built at the
 * start, on ManualUpdate, and in each frame in which a platform is no longer where it was at the
 * last build. Unless path, renderer and both platforms are set, nothing is built.
 */
namespace Vorn.Project.Platforms;

/// <summary>A rope between two platforms.</summary>
public sealed class MovingPlatformToPathConnection : Component
{
    [Authored] private SplinePath? _bezierPath;

    /// <summary>Draws it.</summary>
    [Authored] private LineRenderer? _cylinderMeshCreator;
    [Authored] private MovingPlatform? _platformA;
    [Authored] private MovingPlatform? _platformB;
    [Authored] private Vector3 _platformAOffsetPosition;
    [Authored] private Vector3 _platformBOffsetPosition;

    private const int Points = 12;

    private Vector3 _platformAStoredPosition, _platformBStoredPosition;

    public void ManualUpdate() => UpdateConnections();

    protected override void OnStarted() => UpdateConnections();

    protected override void OnFrame()
    {
        if (_platformA?.Position != _platformAStoredPosition || _platformB?.Position != _platformBStoredPosition)
            UpdateConnections();
    }

    private void UpdateConnections()
    {
        if (_bezierPath is not { } path || _cylinderMeshCreator is not { } rope || _platformA == null || _platformB == null)
            return;
        (_platformAStoredPosition, _platformBStoredPosition) = (_platformA.Position, _platformB.Position);
        // The offsets are added along the world's axes and do not turn with the platforms. The sum
        // is then converted, as the path takes its ends in its own space.
        path.SetEnds(path.Transform.PointToLocal(_platformAStoredPosition + _platformAOffsetPosition), path.Transform.PointToLocal(_platformBStoredPosition + _platformBOffsetPosition));
        // Rebuilt after the ends are set and before the points are read, or the rope would show
        // the old curve.
        path.Rebuild();
        rope.InWorld = true;
        rope.Points = [.. path.Places(Points)];
    }
}
