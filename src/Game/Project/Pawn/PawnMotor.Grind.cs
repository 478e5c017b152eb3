/*
 * Starts, runs and ends rides, with _grindingState holding the ride itself. GrindOn checks whether
 * the pawn may attach, Grind advances the ride by a step, and StopForbiddenGrinding and
 * HandleGrindingHit break it off. Letting go can bar the object just left for a short time, which
 * GrindOn respects.
 */
using System.Collections;

namespace Vorn.Project.Pawn;

/// <summary>Rails and ziplines.</summary>
public sealed partial class PawnMotor
{
    /// <summary>Seconds in which a zipline that was let go does not catch the pawn again.</summary>
    private const float DetachedFor = 0.5f;

    private IGrindObject? _lastZiplineIntentionallyDetachedFrom;
    /// <summary>
    /// Numbers the releases so that an older wait cannot lift a newer bar. Released at 0 s and 0.3
    /// s, the first wait ends at 0.5 s and does nothing; the second lifts the bar at 0.8 s.
    /// </summary>
    private int _detachments;

    public Vector3 GetGrindAttachOffset(bool isZipline) => isZipline ? _ziplineAttachOffset : _grindAttachOffset;

    public void GrindOn(IGrindObject grindObject)
    {
        // The call that starts the ride stands last, so it only runs once the other checks have
        // passed. GrindEnabled governs rails alone.
        if ((!_config.GrindEnabled && !grindObject.IsZipline) || Modifiers.Zapped || InRagdollMode || !_active
            || grindObject == _lastZiplineIntentionallyDetachedFrom || grindObject == _grindingState.GrindObject
            || !_grindingState.GrindOn(grindObject, _config, GetGrindAttachOffset(grindObject.IsZipline), _jumpState.NumFramesSinceLastJump, _velocityLastFrame))
            return;
        if (Alive(Graphics))
            Graphics.ClearGroundAudio();
        if (TransitMode == TransitMode.Vehicle && _config == _floatingVehicleMotorConfig)
            SetMotorConfig(_cachedVehicleMotorConfig, _groundAudio);
        OnGrindStarted?.Invoke();
    }

    public void SetLastZiplineIntentionallyDetachedFrom()
    {
        // Reads the current ride, so callers do this before StopGrinding. After a hit it can also
        // be a rail.
        _lastZiplineIntentionallyDetachedFrom = _grindingState.GrindObject;
        Start(Forget(++_detachments));

        IEnumerator Forget(int detachment)
        {
            yield return Wait.Seconds(DetachedFor);
            if (detachment == _detachments)
                _lastZiplineIntentionallyDetachedFrom = null;
        }
    }

    private void HandleGrindingHit()
    {
        SetLastZiplineIntentionallyDetachedFrom();
        _grindingState.StopGrinding();
        SetDazed();
        OnGrindingHit?.Invoke();
    }

    private void StopForbiddenGrinding()
    {
        // A vehicle may not hang on a zipline. Other rides end only when the pawn is zapped or a
        // ragdoll.
        if (IsZiplining && TransitMode == TransitMode.Vehicle)
            SetLastZiplineIntentionallyDetachedFrom();
        else if (!IsGrinding || !(Modifiers.Zapped || InRagdollMode))
            return;
        _grindingState.StopGrinding();
    }

    /// <summary>
    /// Counts as one contact with the ground, so Grounded holds during the ride.
    /// </summary>
    private void Grind(in MoveInput input, Vector3 up)
    {
        _grindingState.ExecuteGrindState(_config, input.WorldMoveDirection, GetGrindAttachOffset(IsZiplining));
        _velocityLastFrame = _grindingState.Velocity;
        (_groundedLastFrameNormal, _groundedContactCount) = (up, 1);
        // The ride turns the body itself.
        _nextRotationForLatePhysicsUpdate = _grindingState.Rotation;
        // The step above can end the ride itself; then the body's rotation is handed back to
        // normal steering.
        if (IsGrinding)
            return;
        SetRotation(_rigidbody.Rotation);
        _hasReceivedMoveInputSinceGrinding = false;
    }
}
