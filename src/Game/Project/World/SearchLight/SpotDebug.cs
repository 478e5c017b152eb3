/*
 * Drives a Spot by hand and tests what its beam catches. The ids in the two public text fields are
 * looked up in the authored lists, whose records pair an id with a config. The beam id is applied
 * again on each late frame and followed by a search for targets in the spot's frustum, while the
 * animation id counts only when SetToBehaviour is called. DebugVisualTarget is the dummy this
 * search collects and marks.
 */
namespace Vorn.Project.LookAtSpotLight;

/// <summary>A bench for search lights: tries out their sweeps and beams, and shows whom they find.</summary>
public sealed class SpotDebug : Component
{
    [Authored] private Spot _spot = null!;
    [Authored] private Transform _target = null!;
    [Authored] private LookAtSpotLightBeamConfigId[] _lookAtSpotLightBeamConfigIds = [];
    [Authored] private LookAtSpotAnimationBehaviourConfigId[] _lookAtSpotAnimationBehaviourConfigIds = [];
    [Authored] private LayerMask _detectionLayerMask = LayerMask.All;
    [Authored] public string AnimationId = "";
    [Authored] public string SpotLightConfigId = "";

    private readonly List<DebugVisualTarget> _targets = [];

    public IEnumerable<string> GetListOfAnimations() => _lookAtSpotAnimationBehaviourConfigIds.Select(static sweep => sweep.Id);
    public IEnumerable<string> GetListOfSpotLightConfigs() => _lookAtSpotLightBeamConfigIds.Select(static beam => beam.Id);

    public void SetToBehaviour()
    {
        Log.Info(AnimationId, this);
        // Find takes the first record with this id, so a later duplicate is not reached; an
        // unknown id throws before the spot is touched.
        _spot.SetAnimationBehaviour((Array.Find(_lookAtSpotAnimationBehaviourConfigIds, sweep => sweep.Id == AnimationId)
            ?? throw new InvalidOperationException($"Failed to get {nameof(LookAtSpotAnimationBehaviourConfigId)}")).LookAtSpotLightBeamConfig);
    }

    public void SetToLookAtTarget() => _spot.SetToLookAt(_target);

    protected override void OnLateFrame()
    {
        if (SpotLightConfigId == "")
            return;
        // The beam goes first, so that the angle, range and far plane below are read after the
        // chosen config was applied.
        _spot.SetLightBeam((Array.Find(_lookAtSpotLightBeamConfigIds, beam => beam.Id == SpotLightConfigId)
            ?? throw new InvalidOperationException($"Failed to get {nameof(LookAtSpotLightBeamConfigId)}")).LookAtSpotLightBeamConfig);
        // The list is reused; without clearing, a target from an earlier frame could still be the
        // first entry.
        _targets.Clear();
        Perception.AddTargetsInFrustum(_spot.SpotAngle, _spot.SpotRange, _spot.Transform.Forward, _spot.Transform.Position, _spot.FarPlane, _detectionLayerMask, _targets);
        if (_targets.Count > 0)
            _targets[0].IsSeen = true;
    }

    [AuthoredRecord]
    public sealed class LookAtSpotLightBeamConfigId
    {
        public string Id = "";
        public LookAtSpotLightBeamConfig LookAtSpotLightBeamConfig;
    }

    [AuthoredRecord]
    public sealed class LookAtSpotAnimationBehaviourConfigId
    {
        public string Id = "";
        /// <summary>
        /// Holds an animation behaviour, despite the field's name.
        /// </summary>
        public LookAtSpotAnimationBehaviourConfig LookAtSpotLightBeamConfig;
    }
}

public sealed class DebugVisualTarget : Component, IVisualTarget
{
    public bool IsSeen { get; set; }
    public bool HasBeenCaught => false;
    public bool IsActive => true;
    public Vector3 WorldPosition => Transform.Position;
}
