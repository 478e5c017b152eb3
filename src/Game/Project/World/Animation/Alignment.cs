/*
 * Small components that fit transforms and materials to their surroundings or to motion.
 * AlignToGround works once per enabling, while AlignTransformToFloor and WheelRotation work every
 * frame. UvTextureOffsetController registers with its late update system while enabled and touches
 * the material only when its control has moved. They share no state with each other.
 */
namespace Vorn.Project;

/// <summary>Stands upright on slopes as the ground does, from the moment it appears.</summary>
public sealed class AlignToGround : Component
{
    [Authored] private float rayLength = 10;
    [Authored] private LayerMask layerMask = LayerMask.Default;

    protected override void OnEnabled()
    {
        if (!Physics.Ray(Transform.Position, -Vector3.UnitY, out var hit, rayLength, layerMask))
            return;
        // The cross product gives the axis of the shortest turn from the current up to the
        // ground's normal. Its length is the sine of the angle and the dot product the cosine: on
        // a slope of 30 degrees 0.5 and 0.87, from which Atan2 gets the 30 degrees back.
        // Multiplying from the left applies the tilt in world space, after the rotation that the
        // object already has.
        var axis = Vector3.Cross(Transform.Up, hit.Normal);
        // When up and normal are parallel there is no axis, and normalizing a zero vector would
        // give NaN.
        if (axis.LengthSquared() > 1e-10f)
            Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), MathF.Atan2(axis.Length(), Vector3.Dot(Transform.Up, hit.Normal))) * Transform.Rotation;
    }
}

/// <summary>Leans with the floor below its front and its back.</summary>
public sealed class AlignTransformToFloor : Component
{
    [Authored] private Transform _rootTransform = null!;
    [Authored] private Transform _frontTransform = null!;
    [Authored] private Transform _backTransform = null!;
    [Authored] private float _rayToFloorLength = 1;

    protected override void OnFrame()
    {
        // Both rays must hit within their length and the hits must lie apart, or there is no
        // direction to face; the root then keeps its last rotation.
        if (Physics.Ray(_backTransform.Position, -Vector3.UnitY, out var back, _rayToFloorLength) && Physics.Ray(_frontTransform.Position, -Vector3.UnitY, out var front, _rayToFloorLength)
            && Vector3.DistanceSquared(front.Point, back.Point) > 1e-6f)
            _rootTransform.Rotation = Angles.Facing(front.Point - back.Point, Vector3.UnitY);
    }
}

/// <summary>Turns wheels by the way that their vehicle goes.</summary>
public sealed class WheelRotation : Component
{
    private const float LeastWay = 1e-4f;

    [Authored] private Transform _wheelRoot = null!;

    /// <summary>On the rim.</summary>
    [Authored] private Transform _radiusRef = null!;

    /// <summary>Behind the root.</summary>
    [Authored] private Transform _directionRef = null!;
    [Authored] private Vector3 _rotationAxis = Vector3.UnitX;
    [Authored] private List<Transform> _wheelTransforms = [];

    private Vector3 _lastPosition;
    private float _radius;

    public void RotateWheels()
    {
        var way = _wheelRoot.Position - _lastPosition;
        // Moved on before the check below, so each call measures only the way since the call
        // before it.
        _lastPosition = _wheelRoot.Position;
        if (way.Length() <= LeastWay || _radius <= 0)
            return;
        // Way along the forward direction divided by the radius is the angle in radians: 0.25
        // forward on a radius of 0.5 turns the wheel by 0.5, about 29 degrees. Going backwards
        // gives a negative angle, and sliding sideways none. The axis is in the wheel's own space,
        // as the turn is multiplied from the right.
        var turn = Quaternion.CreateFromAxisAngle(_rotationAxis.Unit(), Vector3.Dot(way, (_wheelRoot.Position - _directionRef.Position).Unit()) / _radius);
        foreach (var wheel in _wheelTransforms)
            wheel.LocalRotation *= turn;
    }

    /// <summary>
    /// The starting position is taken here so that the first frame doesn't count the distance from
    /// the world's origin as way. The radius is measured only this once.
    /// </summary>
    protected override void OnStarted() => (_lastPosition, _radius) = (_wheelRoot.Position, Vector3.Distance(_radiusRef.Position, _wheelRoot.Position));

    protected override void OnFrame() => RotateWheels();
}

/// <summary>Shifts what a material shows as its control bone moves: how painted eyes look aside.</summary>
public sealed class UvTextureOffsetController : Component, IFrameLateUpdatable
{
    [Authored] private FigureRenderer _meshRenderer = null!;
    [Authored] private Transform _control = null!;
    [Authored] private int _materialIndex;
    [Authored] private string _materialProperty = "_Albedo";

    private Vector2 _cachedOffset;

    public void OnLateUpdate()
    {
        var offset = new Vector2(_control.LocalPosition.X, _control.LocalPosition.Y);
        // Compared with the offset last applied, not with the last frame, so a slow drift still
        // adds up until it is passed on.
        if (Vector2.DistanceSquared(offset, _cachedOffset) < 1e-10f)
            return;
        _meshRenderer.Shift(_materialIndex, _materialProperty, offset);
        _cachedOffset = offset;
    }

    protected override void OnEnabled() => UvTextureOffsetControllerSystem.Register(this);
    protected override void OnDisabled() => UvTextureOffsetControllerSystem.Unregister(this);
}

public sealed class UvTextureOffsetControllerSystem : LateUpdateSystemBase<UvTextureOffsetControllerSystem, UvTextureOffsetController>;
