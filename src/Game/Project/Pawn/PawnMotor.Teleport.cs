/*
 * Places the pawn, notes safe ground and calls for help when the pawn hangs in the air. Teleport
 * acts at once and makes the new place the safe one, while anything with a fade is handed to
 * Teleporter and does nothing without one. RecordSafePosition may only follow a true answer from
 * CanRecordSafePosition, which has checked that a Teleporter exists.
 */
namespace Vorn.Project.Pawn;

/// <summary>Safe places to come back to, and the way there.</summary>
public sealed partial class PawnMotor
{
    private const int StepsOfSafeGround = 5;

    /// <summary>
    /// Stays true from an accepted rescue until Teleport, so the rescue isn't asked for again in
    /// between.
    /// </summary>
    private bool _waitingForPositionReset;
    private float _lowVelocityUngroundedTime;

    public event Action<Vector3, Quaternion, PawnTeleporter.CameraTeleportData?>? OnTeleported;

    public PawnTeleporter? Teleporter { get; set; }

    /// <summary>At once; the speed stays as it is.</summary>
    public void Teleport(Vector3 position, Quaternion rotation, PawnTeleporter.CameraTeleportData? cameraData = null)
    {
        _rigidbody.Position = position;
        // Also replaces the rotation waiting for TurnAfterSteps, which would otherwise turn the
        // pawn back after the step.
        SetRotation(rotation);
        (_lowVelocityUngroundedTime, _waitingForPositionReset, _groundedLastFrameState) = (0, false, true);
        // The grounded flag set above keeps OnStep from playing a landing on arrival.
        if (Alive(Graphics))
            Graphics.SetGroundedIdle();
        OnTeleported?.Invoke(position, rotation, cameraData);
        if (Teleporter == null)
            return;
        // Both places are replaced, or a respawn could lead back to where the journey began.
        Teleporter.SafeRespawn = Teleporter.NextSafeRespawnCandidate = new(position, rotation);
        // Where the camera looked before a journey says nothing about the new place.
        if (cameraData == null)
            Teleporter.SafeRespawnCamera = Teleporter.NextSafeRespawnCamera = default;
    }

    public void TeleportPawnWithFade(PawnTeleporter.TeleportData data) => Teleporter?.TeleportPawnWithFade(data, 0, 0, 0, null, null);

    public void RespawnToLastKnownGoodPositionWithFade() => Teleporter?.RespawnToLastKnownGoodPositionWithFade(null);

    /// <summary>
    /// The distance is measured from the last candidate, so standing still or pacing on the spot
    /// records nothing new.
    /// </summary>
    private bool CanRecordSafePosition(bool grounded, bool playerHasControl) =>
        grounded && playerHasControl && _isGroundSafeForRespawn && _platforms.Count == 0 && !IsGrinding
        && Modifiers.RespawnRecordingDisabledCount == 0 && Teleporter != null
        && Vector3.Distance(_rigidbody.Position, Teleporter.NextSafeRespawnCandidate.Position) > _config.UpdateResetPositionDistance;

    private void RecordSafePosition() =>
        Teleporter!.RecordSafeSpawnPosition(new(_rigidbody.Position, _rigidbody.Rotation), Camera.Main?.Transform.Rotation ?? _rigidbody.Rotation);

    /// <summary>A pawn that rests on something which is no ground would fall for ever on the spot.</summary>
    private void RescueFromHangingInTheAir()
    {
        if (_screenActive || !_config.IsResetOnInfinityFallEnabled || IsGrinding || PlatformSeated)
            return;
        // Real vertical speed, up or down, starts the count afresh; only an unbroken stretch of
        // near rest adds up.
        if (MathF.Abs(_rigidbody.Velocity.Y) >= _config.MaximumVelocityForPositionReset)
        {
            _lowVelocityUngroundedTime = 0;
            return;
        }
        _lowVelocityUngroundedTime += Time.Delta;
        // When the rescue is refused or there is no Teleporter, the flag stays false and the time
        // stands, so the next call asks again.
        if (_lowVelocityUngroundedTime > _config.MinimumFallTimeBeforeReset && !_waitingForPositionReset)
            _waitingForPositionReset = Teleporter?.Rescue() ?? false;
    }
}
