/*
 * Pickups fly to the pawn along configured curves and are collected on arrival. RegisterPickup
 * fixes the length of the flight, and Tick then moves each one until its time is up. Collected,
 * vanished or escaped pickups are first noted in _pickupsToRemove and leave the flying list only
 * in HandleDeregisteredPickups, so that the list never changes while it is walked.
 */
namespace Vorn.Project;

/// <summary>Flies what the pawn has touched to it, each a little longer than the one before, so that a row arrives as a stream.</summary>
public sealed class MagnetPickupSystem(MagnetPickupSystemConfig config)
{
    /// <summary>Who stands still is not showered with what lies under its feet.</summary>
    private const float SlowestPawn = 0.05f;

    private readonly List<PickupBase> _registeredPickups = new(16);
    private readonly List<PickupBase> _pickupsToRemove = new(16);

    public void RegisterPickup(PickupBase pickup, PawnController pawn)
    {
        pickup.BeginFlight();
        // A second touch keeps the first duration and doesn't subscribe to the event again.
        if (_registeredPickups.Contains(pickup))
            return;
        var isFar = Vector3.Distance(pickup.Transform.Position, pawn.WorldPosition) > config.DistanceThresholdForLongDistanceDuration;
        // The count is taken before adding. With a duration of 0.5 and 0.1 extra, the third in a
        // row gets 0.7.
        pickup.PickupDuration = (isFar ? config.LongDistanceDuration : config.Duration) + config.ExtraDurationPerPickupInFlight * _registeredPickups.Count;
        _registeredPickups.Add(pickup);
        pickup.OnPickupDestroyed += Forget;
    }

    public void Tick(PawnController pawn, float deltaTime)
    {
        HandleRegisteredPickups(pawn, deltaTime);
        HandleDeregisteredPickups();
    }

    public void HandleRegisteredPickups(PawnController pawn, float deltaTime)
    {
        var speed = pawn.Motor.Velocity.Length();
        var threshold = config.PawnVelocityPickupSpeedupThreshold;
        // A fast pawn speeds the flights up so that they can catch it. At twice the threshold the
        // factor is the base plus two multipliers; at or below the threshold it is 1.
        var haste = speed > threshold
            ? config.BaseSpeedupWhenAboveThreshold + speed / threshold * config.PawnVelocityThresholdFractionMultiplierForPickupSpeedup : 1;
        // Once its flight time is above zero a pickup flies on, even if the pawn stops.
        foreach (var pickup in _registeredPickups)
        {
            // What lay there too long has been put away, and may lie somewhere else by now.
            if (!Alive(pickup) || !pickup.Entity.ActiveInScene)
                Forget(pickup);
            else if (Time.Now >= pickup.TimeSpawned + pickup.DelayBeforeFlyingTowardsPawn && (pickup.FlightTime > 0 || speed >= SlowestPawn) && !HasGotAway(pickup, pawn))
                Advance(pickup, pawn, haste * deltaTime);
        }
    }

    /// <summary>
    /// Must not run inside a walk over _registeredPickups, which it shortens.
    /// </summary>
    public void HandleDeregisteredPickups()
    {
        foreach (var pickup in _pickupsToRemove)
        {
            _registeredPickups.Remove(pickup);
            pickup.OnPickupDestroyed -= Forget;
        }
        _pickupsToRemove.Clear();
    }

    /// <summary>Play ends: what is on its way counts.</summary>
    public void PickupPickupsImmediately(PawnController pawn)
    {
        // Delay and remaining flight are skipped, but those already noted for removal are not
        // collected again.
        foreach (var pickup in _registeredPickups)
            Collect(pickup, pawn);
        HandleDeregisteredPickups();
    }

    /// <summary>One that bursts out of something may roll out of reach again before it can be collected. Then it lies there like any other.</summary>
    private bool HasGotAway(PickupBase pickup, PawnController pawn)
    {
        if (pickup.DelayBeforeFlyingTowardsPawn <= 0)
            return false;
        // The delay doubles as a mark: -1 means the reach was checked, so this happens once per
        // flight.
        pickup.DelayBeforeFlyingTowardsPawn = -1;
        var reach = pawn.CapsuleCollider!.Bounds;
        foreach (var collider in pickup.PhysicsColliders)
            if (collider.IsTrigger && collider.Bounds.Overlaps(reach))
            {
                pickup.SetPhysical(false);
                return false;
            }
        (pickup.IsBeingPickedUp, pickup.DelayBeforeFlyingTowardsPawn) = (false, 0);
        // It has to be registered anew before it can fly again.
        Forget(pickup);
        return true;
    }

    private void Advance(PickupBase pickup, PawnController pawn, float seconds)
    {
        // Tested before time is added, so the end of the flight is shown for a frame before the
        // pickup is collected.
        if (pickup.FlightTime >= pickup.PickupDuration)
        {
            Collect(pickup, pawn);
            return;
        }
        pickup.FlightTime += seconds;
        Fly(pickup, pawn.PickupAttractPosition);
    }

    private void Collect(PickupBase pickup, PawnController pawn)
    {
        if (_pickupsToRemove.Contains(pickup))
            return;
        pickup.TryToPickup(pawn);
        pickup.FlightTime = 0;
        _pickupsToRemove.Add(pickup);
    }

    private void Fly(PickupBase pickup, Vector3 to)
    {
        var time = Math.Clamp(pickup.FlightTime / pickup.PickupDuration, 0, 1);
        // The curve may leave the range from 0 to 1, so it is clamped where it blends positions.
        // Height follows this way, scale follows time.
        var way = config.SpeedOfMovement.Evaluate(time);
        var from = pickup.PositionAtStartOfFlight;
        var flat = Vector3.Lerp(from, to, Math.Clamp(way, 0, 1));
        var height = float.Lerp(from.Y, to.Y, Math.Clamp(config.HeightRelativeToPawnInFlight.Evaluate(way), 0, 1)) + config.HeightOffsetCurve.Evaluate(way);
        pickup.GraphicsTransform.Position = flat with { Y = height };
        pickup.GraphicsTransform.LocalScale = pickup.InitialScale * config.PickupScaleCurve.Evaluate(time);
    }

    /// <summary>
    /// Also called by OnPickupDestroyed, possibly during the walk, so it only takes note.
    /// </summary>
    private void Forget(PickupBase pickup)
    {
        if (!_pickupsToRemove.Contains(pickup))
            _pickupsToRemove.Add(pickup);
    }
}
