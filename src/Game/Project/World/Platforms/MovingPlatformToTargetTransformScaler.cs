/*
 * Scales a target according to where a platform is. While enabled, a component is registered with
 * the update system below, and OnUpdate does the work. Parent mode derives the Y scale from the
 * difference in height, while Relative mode derives one scale from the direction towards the
 * platform and puts it on the chosen axes.
 */
namespace Vorn.Project.Platforms;

/// <summary>Stretches something with a platform: a piston below it, a rope above.</summary>
public sealed class MovingPlatformToTargetTransformScaler : Component, IFrameUpdatable
{
    public enum DistanceCalculationMode { Relative, Parent }

    [Authored] private DistanceCalculationMode _distanceCalculationMode;
    [Authored] private MovingPlatform? _platform;
    [Authored] private Transform? _targetTransformToScale;
    [Authored] private Vector2 _minMaxScaling = new(1, 10);

    /// <summary>The axes to stretch.</summary>
    [Authored] public Vector3 DirectionOfScale = Vector3.UnitY;
    /// <summary>
    /// In Parent mode, the distance after the offset at which the Y scale is 1. It is a divisor and
    /// must not be 0.
    /// </summary>
    [Authored] private float _middlePoint = 2;
    [Authored] public bool ReverseDirection;
    [Authored] private float _offset;

    private Vector3 _platformStoredPosition;
    private Vector3 _initialScale = Vector3.One;

    public void OnUpdate()
    {
        if (!Alive(_platform) || !Alive(_targetTransformToScale) || (_platform.Position - _platformStoredPosition).LengthSquared() < 1e-10f)
            return;
        if (_distanceCalculationMode == DistanceCalculationMode.Parent)
        {
            var distance = MathF.Abs(_targetTransformToScale.Position.Y - _platform.Position.Y) - _offset;
            // X and Z keep their first scale. With 5 metres between them, an offset of 1 and a
            // middle point of 2, Y becomes (5 - 1) / 2 = 2.
            _targetTransformToScale.LocalScale = _initialScale with { Y = (ReverseDirection ? 1 - distance : distance) / _middlePoint };
            return;
        }
        _platformStoredPosition = _platform.Position;
        // Only the direction counts, not the distance: 1 with the platform straight above or below
        // this transform, 0 with it level. For limits of 1 and 10 that gives a scale of 1 and 10,
        // or 10 and 1 when reversed.
        var height = MathF.Abs((_platformStoredPosition - Transform.Position).Unit().Y);
        var scale = MathUtilities.Remap(ReverseDirection ? height : 1 - height, 0, 1, _minMaxScaling.X, _minMaxScaling.Y);
        _targetTransformToScale.LocalScale = new(Along(DirectionOfScale.X), Along(DirectionOfScale.Y), Along(DirectionOfScale.Z));

        // An axis that is not positive gets 1, not the scale that the target had at first.
        float Along(float axis) => axis > 0 ? scale : 1;
    }

    protected override void OnEnabled()
    {
        _initialScale = _targetTransformToScale?.LocalScale ?? Vector3.One;
        MovingPlatformToTargetTransformScalerUpdateSystem.Register(this);
    }

    protected override void OnDisabled() => MovingPlatformToTargetTransformScalerUpdateSystem.Unregister(this);
}

public sealed class MovingPlatformToTargetTransformScalerUpdateSystem
    : UpdateSystemBase<MovingPlatformToTargetTransformScalerUpdateSystem, MovingPlatformToTargetTransformScaler>;
