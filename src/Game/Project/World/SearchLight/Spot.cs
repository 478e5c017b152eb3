/*
 * Steers a light by behaviours and keeps its range and visibility up to date. Setters hand a
 * behaviour to BlendTargets, and OnLateFrame first updates DynamicRangeManager, then asks
 * BlendTargets for the next angles and writes them to the transform. Both helpers are made in
 * OnCreated, so behaviours can be set only after it has run.
 */
namespace Vorn.Project.LookAtSpotLight;

/// <summary>
/// A search light that can be steered. Something decides what it points at; whatever is set anew takes over gently,
/// and the light turns there no faster and no further than it can.
/// </summary>
public sealed partial class Spot : Component
{
    [Authored] private LookAtSpotRotationConstraintsConfig _config = null!;
    [Authored] private Light _spotLight = null!;
    [Authored] private BeamOcclusion _beamOcclusion = null!;

    private DynamicRangeManager? _dynamicRangeManager;
    private BlendTargets _blendTargets = null!;
    private Vector3 _defaultEulerRot;
    /// <summary>
    /// The blend goes on from this copy and not from the transform, so a turn made elsewhere is
    /// overwritten while an aim is set.
    /// </summary>
    private Vector3 _localEulerRot;

    /// <summary>For developers: no search light lights anything.</summary>
    public static bool SpotLightCullingNothing
    {
        // Kept with the game loop and not in a static field, so one switch serves the lights of
        // that loop.
        get => GameLoop.Current.Get<Switch>().IsOff;
        set => GameLoop.Current.Get<Switch>().IsOff = value;
    }

    public float SpotAngle => _spotLight.SpotAngle;
    public float SpotRange => _spotLight.Range;

    /// <summary>Up to what is in the way.</summary>
    public float OccludedRange => _dynamicRangeManager?.Range ?? SpotRange;

    /// <summary>Closes the cone of light.</summary>
    public Plane? FarPlane
    {
        get
        {
            // A real surface has a normal of length 1 and a missing one has 0, so 0.5 tells them
            // apart.
            if (_beamOcclusion.PlaneWS is { } plane && plane.Normal.LengthSquared() > 0.5f)
                return plane;
            if (_dynamicRangeManager == null)
                return null;
            // Without a surface the cone ends at full range, with a plane that looks back at the
            // light. At the origin facing +Z with a range of 10, it goes through (0, 0, 10).
            var back = -Transform.Forward;
            return new(back, -Vector3.Dot(back, Transform.Position - back * _spotLight.Range));
        }
    }

    public void SetAnimationBehaviour(LookAtSpotAnimationBehaviourConfig config) => SetSpotBehaviour(new SpotAnimationBehaviour(config));
    public void SetToLookAt(Transform target) => SetToLookAt(new SpotLookAtBehaviour.TransformLookTarget(target));
    public void SetToLookAt(Vector3 worldPos) => SetToLookAt(new SpotLookAtBehaviour.PositionLookTarget(worldPos));
    /// <summary>
    /// The parent is passed along because the resulting angles are written as local ones.
    /// </summary>
    public void SetToLookAt(ISpotLookTarget target) => SetSpotBehaviour(new SpotLookAtBehaviour(target, Transform, Transform.Parent));
    public void SetSpotBehaviour(ISpotBehaviour behaviour) => _blendTargets.AddBlendTarget(behaviour);

    public void ResetAnimation()
    {
        // Without an aim OnLateFrame leaves the transform alone, so the light rests at its first
        // angles until a new behaviour is set.
        _blendTargets.Clear();
        Transform.LocalAngles = _localEulerRot = _defaultEulerRot;
    }

    public void SetLightBeam(LookAtSpotLightBeamConfig config)
    {
        SetRange(config.Range);
        SetColor(config.Color);
        SetSpotAngle(config.Angle);
    }

    public void SetRange(float range) => _spotLight.Range = range;
    public void SetColor(Color color) => _spotLight.Color = color;
    public void SetSpotAngle(float degrees) => _spotLight.SpotAngle = degrees;

    protected override void OnCreated()
    {
        _defaultEulerRot = _localEulerRot = Transform.LocalAngles;
        _blendTargets = new(_config);
        // This also blanks the layers of the light until it is seen.
        _dynamicRangeManager = new(_beamOcclusion, _spotLight, _config.EnableSpotLightBeamHitToCameraDistance);
    }

    protected override void OnEnabled() => Camera.Looking += _dynamicRangeManager!.OnCameraWillRenderBeam;

    protected override void OnDisabled() => Camera.Looking -= _dynamicRangeManager!.OnCameraWillRenderBeam;

    protected override void OnLateFrame()
    {
        _dynamicRangeManager!.Update();
        // Must come after the update, which sets the layers anew each frame.
        if (SpotLightCullingNothing)
            _spotLight.Layers = LayerMask.None;
        if (!_blendTargets.IsReady)
            return;
        // X is pitch and Y is yaw; roll is held at 0 once there is an aim.
        _localEulerRot = new(_blendTargets.GetBlendedRotation(new(_localEulerRot.X, _localEulerRot.Y), Time.Delta), 0);
        Transform.LocalAngles = _localEulerRot;
    }

    private sealed class Switch
    {
        public bool IsOff { get; set; }
    }
}
