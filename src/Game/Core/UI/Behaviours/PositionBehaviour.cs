/*
 * Moves an element away from its resting place by a curve, through CurvePlayer. However the
 * movement ends, by itself, by a stop or by disabling, StopPositionAnimation puts the element
 * back.
 */
using System.Collections;

namespace Vorn.Core;

/// <summary>Moves an element along one direction by a curve and brings it back.</summary>
public sealed class PositionBehaviour : Component
{
    [Authored] private bool _activateOnEnable;
    [Authored] private bool _loop;
    [Authored] private Vector3 _direction = Vector3.UnitX;
    [Authored] private float _strength = 5;
    [Authored] private Curve _curve = new();

    private Vector3 _originalPosition;
    private Routine? _running;

    /// <summary>
    /// Taken once, at creation; a place given to the element later is lost at the next animation or
    /// reset.
    /// </summary>
    protected override void OnCreated() => _originalPosition = Transform.LocalPosition;

    protected override void OnEnabled()
    {
        if (_activateOnEnable)
            StartPositionAnimation();
    }

    protected override void OnDisabled() => StopPositionAnimation();

    public void StartPositionAnimation()
    {
        StopPositionAnimation();
        if (Entity.ActiveInScene)
            _running = Start(Animate());
        else
            Log.Warning("Attempted starting position behaviour while object is inactive - bailing", Entity);
    }

    public void StopPositionAnimation()
    {
        // With nothing running the element is left where it is.
        if (_running == null)
            return;
        _running.Stop();
        _running = null;
        ResetToOriginalPosition();
    }

    public void ResetToOriginalPosition() => Transform.LocalPosition = _originalPosition;

    private IEnumerator Animate()
    {
        // With direction (1, 0, 0), strength 5 and a curve value of 0.5, the element stands 2.5
        // units along X from its resting place.
        yield return CurvePlayer.Play(_curve, () => _loop, value => Transform.LocalPosition = _originalPosition + _direction * (value * _strength));
        StopPositionAnimation();
    }
}
