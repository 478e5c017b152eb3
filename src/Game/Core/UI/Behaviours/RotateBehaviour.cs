/*
 * Turns an element about one axis to angles read from a curve, in a routine run through
 * CurvePlayer. Each angle is set afresh and not added to the last, so frame times don't pile up
 * errors.
 */
namespace Vorn.Core;

/// <summary>
/// ZAxis comes first and so has the value 0, which an axis field holds until it is set.
/// </summary>
public enum RotationAxis { ZAxis, XAxis, YAxis }

/// <summary>Turns an element by a curve. It stays as the curve ends.</summary>
public sealed class RotateBehaviour : Component
{
    [Authored] private bool _activateOnEnable;
    [Authored] private bool _loop;
    [Authored] private RotationAxis _axis;
    [Authored] private Curve _curve = new();
    [Authored] private float _strength = 45;

    private Quaternion _originalRotation = Quaternion.Identity;
    private Routine? _running;

    protected override void OnCreated() => _originalRotation = Transform.LocalRotation;

    protected override void OnEnabled()
    {
        if (_activateOnEnable)
            StartRotation();
    }

    public void StartRotation()
    {
        if (!Entity.ActiveInScene)
        {
            Log.Warning("Attempt at starting rotation while hostObject is inactive in hierarchy, bailing.", Entity);
            return;
        }
        StopRotation();
        _running = Start(Rotate());
    }

    /// <summary>
    /// Leaves the element at the angle it has reached.
    /// </summary>
    public void StopRotation() => _running?.Stop();

    /// <summary>Degrees about the chosen axis, from no rotation at all.</summary>
    public void ApplyAngle(float angle)
    {
        // Lasts only if the axis is none of the three; otherwise the next assignment replaces it.
        Transform.LocalRotation = _originalRotation;
        if (_axis is RotationAxis.ZAxis or RotationAxis.XAxis or RotationAxis.YAxis)
            Transform.LocalRotation = Quaternion.CreateFromAxisAngle(
                _axis == RotationAxis.ZAxis ? Vector3.UnitZ : _axis == RotationAxis.XAxis ? Vector3.UnitX : Vector3.UnitY, angle * MathF.PI / 180);
        else
            Log.Warning("Unknown axis, unable to rotate!", this);
    }

    private System.Collections.IEnumerator Rotate()
    {
        // A curve value of 0.5 with strength 45 gives 22.5 degrees.
        yield return CurvePlayer.Play(_curve, () => _loop, value => ApplyAngle(value * _strength));
        // The last frame usually falls short of the last key, so its angle is set here. A looping
        // curve doesn't get this far.
        ApplyAngle(_curve.Evaluate(_curve.LastTime) * _strength);
    }
}
