using System.Collections;

namespace Vorn.Project;

public sealed partial class CarryableObject
{
    /// <summary>It is gone for a moment, however short the delay.</summary>
    private const float ShortestAbsence = 0.06f;

    private bool _respawnQueued;
    private bool _respawnHidden;
    private Vector3 _respawnVelocity;
    private Vector3 _pausedVelocity;
    private Vector3 _pausedAngularVelocity;
    private bool _isPaused;

    /// <summary>Vanishes, and comes back after the delay in seconds.</summary>
    public void OnRespawn(float delay)
    {
        if (OnHandleRespawn != null)
            OnHandleRespawn();
        else
            OnRespawn(default, delay);
    }

    public void OnRespawn(Vector3 velocity, float delay) => Start(RespawnRoutine(velocity, delay));

    /// <summary>Jumps back in the next step and stays what it is: carried, hidden or idle.</summary>
    public void OnRespawnInstant()
    {
        OnDespawned.Raise();
        (_respawnQueued, _respawnHidden, _respawnVelocity) = (true, true, default);
    }

    /// <summary>Hangs in the air while nobody plays.</summary>
    public void OnEnabledForFrameUpdateChanged(bool newState)
    {
        // What sleeps, like a bomb in its rack, has nothing to keep.
        if (newState == !_isPaused || !newState && !IsRunning)
            return;
        _isPaused = !newState;
        if (_isPaused)
        {
            (_pausedVelocity, _pausedAngularVelocity) = (_rigidbody.Velocity, _rigidbody.AngularVelocity);
            _rigidbody.Frozen = BodyAxes.All;
            return;
        }
        _rigidbody.Frozen = BodyAxes.None;
        if (IsRunning)
            (_rigidbody.Velocity, _rigidbody.AngularVelocity) = (_pausedVelocity, _pausedAngularVelocity);
    }

    /// <summary>Put to sleep while it was gone, nothing would bring it back.</summary>
    protected override void OnDisabled()
    {
        if (_carryableState == CarryableState.Hidden && OnHandleRespawn == null)
            _respawnQueued = true;
    }

    private IEnumerator RespawnRoutine(Vector3 velocity, float delay)
    {
        SetState(CarryableState.Hidden);
        OnDespawned.Raise();
        yield return Wait.Seconds(delay + ShortestAbsence);
        (_respawnVelocity, _respawnQueued) = (velocity, true);
    }

    private void Respawn()
    {
        if (!_respawnHidden)
        {
            _collider.Enabled = true;
            SetState(CarryableState.Idle);
        }
        if (Alive(_respawnPoint))
            Transform.Place(_respawnPoint.Position, _respawnPoint.Rotation);
        else
            Transform.Place(_spawnPosition, _spawnRotation);
        (_rigidbody.Velocity, _rigidbody.AngularVelocity) = (_respawnVelocity, default);
        CutNavigation(true);
        (_respawnQueued, _respawnHidden) = (false, false);
        OnRespawned.Raise();
    }
}
