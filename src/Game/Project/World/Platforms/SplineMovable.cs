/*
 * Carries a thing along a spline by hand and tells a rider how fast it is moving. OnLateFrame is
 * the one place where the follower advances, and only while the area's enabled state, held in
 * _updateActive, is on. The velocity comes from looking one frame ahead on the path: 0.1 m in a
 * frame of 0.02 s gives 5 m/s.
 */
namespace Vorn.Project.Platforms;

/// <summary>Something that a path carries round and that the pawn can ride. It stands still while nobody plays.</summary>
public sealed class SplineMovable : Component, IMovable, IAreaLogicHandler, IForecast
{
    [Authored] private SplinePath _splinePath = null!;
    [Authored] private SplineMover _splineFollower = null!;

    private bool _updateActive;

    [Authored] public bool ActiveWhileZoneIsLocked { get; set; } = true;
    public Vector3 Position => Transform.Position;
    public Vector3 Velocity => GetVelocity();
    public Vector3 AngularVelocity => default;
    public Quaternion Rotation => Transform.Rotation;

    /// <summary>To where it will be a frame from now.</summary>
    public Vector3 GetVelocity() => _updateActive && Time.Delta > 0
        ? (_splinePath.PointAt(_splineFollower.FractionAt(_splineFollower.Elapsed + Time.Delta)) - Position) / Time.Delta : default;

    /// <summary>
    /// The point makes no difference, as the turning of the path is not reported: AngularVelocity
    /// is zero too.
    /// </summary>
    public Vector3 GetPointVelocity(Vector3 point) => GetVelocity();

    public void OnEnabledForFrameUpdateChanged(bool newState) => _updateActive = newState;

    void IForecast.DrawForecast() => DebugDraw.DrawWay(_splinePath.Places(40), 0.06f, new(0.2f, 0.8f, 1), tip: 0.5f);

    protected override void OnCreated() => _splineFollower.IsPlaying = false;

    protected override void OnLateFrame()
    {
        if (!_updateActive)
            return;
        // Playing is on only around this one call.
        _splineFollower.IsPlaying = true;
        _splineFollower.Advance(Time.Delta);
        _splineFollower.IsPlaying = false;
    }
}
