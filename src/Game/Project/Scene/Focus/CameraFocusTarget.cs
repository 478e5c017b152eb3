/*
 * Keeps enabled targets in a register held by the game loop, grouped by id, so that a caller can
 * ask for the one closest to a point. A target joins its group when it is enabled and leaves it
 * when it is disabled, so lookups see only those that are switched on. One without an id is never
 * listed, though its debug sequence can still be raised.
 */
namespace Vorn.Project;

/// <summary>A place that lessons speak of; they show the nearest one of its kind.</summary>
public sealed class CameraFocusTarget : Component
{
    [Authored] private FtueElementId? _id;
    [Authored] private Transform? _target;
    [Authored] private VirtualCamera? _cameraOverride;

    public Transform Target => _target ?? Transform;
    public VirtualCamera? CameraOverride => _cameraOverride;

    private static Dictionary<FtueElementId, List<CameraFocusTarget>> Elements => GameLoop.Current.Get<Register>().Elements;

    /// <param name="isWanted">None for all.</param>
    public static CameraFocusTarget? FindClosest(FtueElementId? id, Vector3 origin, Func<CameraFocusTarget, bool>? isWanted = null) =>
        id != null && Elements.TryGetValue(id, out var targets) && targets.FindAll(target => isWanted?.Invoke(target) ?? true) is { Count: > 0 } wanted
            ? MathUtilities.FindClosestElement(origin, wanted, static target => target.Transform.Position) : null;

    public void TriggerDebugSequence() =>
        new RegisterSimpleCameraSequenceStep(new(new() { Message = "Testing CameraFocusTarget", OverrideCamera = _cameraOverride, Target = Target })).Raise();

    protected override void OnEnabled()
    {
        if (_id == null)
            return;
        // The first target of an id makes the list. It stays when emptied, so OnDisabled can index
        // it directly.
        if (!Elements.TryGetValue(_id, out var targets))
            Elements[_id] = targets = [];
        targets.Add(this);
    }

    protected override void OnDisabled()
    {
        if (_id != null)
            Elements[_id].Remove(this);
    }

    private sealed class Register
    {
        public Dictionary<FtueElementId, List<CameraFocusTarget>> Elements { get; } = [];
    }
}
