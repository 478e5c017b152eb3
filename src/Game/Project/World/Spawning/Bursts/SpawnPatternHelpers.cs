/*
 * Runs bursts as coroutines: each step works out a flight direction, asks the spawn system for a
 * thing in front of any wall on that way, hands it to the caller and gives it its velocity through
 * Throw. The cone pattern turns a given direction by random angles and steers away from a target;
 * the sphere pattern throws upwards around a transform that may vanish meanwhile. Both stop for
 * good as soon as a spawn answers null or Throw answers false.
 */
using System.Collections;

namespace Vorn.Project.Spawning;

/// <summary>Lets things fly out of a place one after the other. Each is a routine that ends when there is no area any more.</summary>
public static class SpawnPatternHelpers
{
    /// <summary>How far from a wall things appear.</summary>
    private const float Room = 0.35f;

    /// <summary>Out of a wall, past the one who stands before it.</summary>
    /// <param name="onEachSpawned">Gets every single one.</param>
    public static IEnumerator SpawnInConePattern(
        SpawnSystem spawnSystem, ConeSpawnPatternProviderSettings settings, SpawnableType type, int count, Vector3 target, Vector3 direction,
        Matrix4x4 localToWorld, bool trackBySpawnSystem, Action<Spawnable>? onEachSpawned)
    {
        var pattern = settings.BaseSettings;
        if (pattern.InitialDelay > 0)
            yield return Wait.Seconds(pattern.InitialDelay);
        for (var i = 0; i < count; i++)
        {
            var flight = Turn(direction, Vector3.UnitY, RandomUtilities.Range(-settings.HorizontalAngleRange, settings.HorizontalAngleRange));
            // The axis is level and at right angles to the flight, so a positive angle lifts: (0,
            // 0, 1) turned by 90 degrees becomes (0, 1, 0).
            flight = Turn(flight, Vector3.Cross(flight, Vector3.UnitY), RandomUtilities.Range(0, settings.UpwardsVerticalRange));
            var y = RandomUtilities.Range(-settings.VerticalSpawnPosRandomOffset, settings.VerticalSpawnPosRandomOffset);
            var x = RandomUtilities.Range(-settings.HorizontalSpawnPosRandomOffset, settings.HorizontalSpawnPosRandomOffset);
            var from = Vector3.Transform(new Vector3(x, y, 0), localToWorld);
            flight = SteerAwayFrom(target - from, flight, direction);

            var spawnable = spawnSystem.SpawnManualSpawnForTypeOrNull(type, InFrontOfWalls(from, flight, pattern.SpawnOffsetDistance), Quaternion.Identity, trackBySpawnSystem);
            if (spawnable == null)
                yield break;
            // Called before Throw, so the caller also learns of a thing that then turns out not to
            // fly.
            onEachSpawned?.Invoke(spawnable);
            if (!Throw(spawnable, pattern, flight, ignoreVelocityGating: false, mustBePickup: true))
                yield break;
            // A duration of 2 with 4 things waits 0.5 after each, the last one too.
            yield return Wait.Seconds(pattern.DurationOfSpawning / count);
        }
    }

    /// <summary>Up and all around.</summary>
    public static IEnumerator SpawnInSpherePattern(
        SpawnSystem spawnSystem, PhysicsPatternSpawnerSettings settings, SpawnableType type, int count, Transform origin, bool ignoreVelocityGating,
        bool trackBySpawnSystem, Hook? onSpawned) =>
        SpawnInSpherePatternWithSpawnableCallback(spawnSystem, settings, type, count, origin, ignoreVelocityGating, trackBySpawnSystem, onSpawned, null);

    /// <param name="onEachSpawned">Gets every single one.</param>
    public static IEnumerator SpawnInSpherePatternWithSpawnableCallback(
        SpawnSystem spawnSystem, PhysicsPatternSpawnerSettings settings, SpawnableType type, int count, Transform origin, bool ignoreVelocityGating,
        bool trackBySpawnSystem, Hook? onSpawned, Action<Spawnable>? onEachSpawned)
    {
        // What bursts may be gone before the last thing has left it.
        var from = origin.Position;
        if (settings.InitialDelay > 0)
            yield return Wait.Seconds(settings.InitialDelay);
        onSpawned?.Raise();
        // With a count of 0 this is a float division that doesn't throw, and the loop never uses
        // it.
        var pause = settings.DurationOfSpawning / count;
        for (var i = 0; i < count; i++)
        {
            from = Alive(origin) ? origin.Position : from;
            // The lift of 1.5 is more than the sphere's radius of 1, so nothing flies downwards;
            // the flattest way is about 42 degrees from the vertical.
            var flight = (RandomUtilities.InsideUnitSphere() + new Vector3(0, 1.5f, 0)).Unit();
            var spawnable = spawnSystem.SpawnManualSpawnForTypeOrNull(type, InFrontOfWalls(from, flight, settings.SpawnOffsetDistance), Quaternion.Identity, trackBySpawnSystem);
            if (spawnable == null)
                yield break;
            onEachSpawned?.Invoke(spawnable);
            if (!Throw(spawnable, settings, flight, ignoreVelocityGating, mustBePickup: false))
                yield break;
            if (pause > 0)
                yield return Wait.Seconds(pause);
        }
    }

    /// <summary>False when the template can't fly.</summary>
    private static bool Throw(Spawnable spawnable, PhysicsPatternSpawnerSettings settings, Vector3 flight, bool ignoreVelocityGating, bool mustBePickup)
    {
        var velocity = flight * RandomUtilities.Range(settings.InitialVelocityMin, settings.InitialVelocityMax);
        if (spawnable.Get<PickupBase>() is { } pickup)
        {
            pickup.SetCollectableDelay(settings.DelayBeforePickupFliesToPawn, Time.Now, settings.PickupAutoSetMagnetic, ignoreVelocityGating);
            if (pickup.Rigidbody == null)
            {
                Log.Error($"{spawnable.Name} has no rigid body and can't fly out of anything.", spawnable);
                return false;
            }
            pickup.Rigidbody.Velocity = velocity;
        }
        else if (mustBePickup)
        {
            Log.Error($"{spawnable.Name} is no pickup.", spawnable);
            return false;
        }
        else if (spawnable.Get<GoonRagdollHandler>() is { } goon)
            // Nobody lands on his feet who is thrown through the air.
            goon.Stumble(velocity);
        else if (spawnable.Get<Body>() is { } body)
            body.Velocity = velocity;
        // A thing with none of these parts also counts as thrown: it gets no velocity and the
        // burst goes on.
        return true;
    }

    /// <summary>Rewards that flew into the child's face would be collected before it has seen them.</summary>
    private static Vector3 SteerAwayFrom(Vector3 toTarget, Vector3 flight, Vector3 direction)
    {
        // 0.707 is the cosine of 45 degrees: flights farther from the target than that, seen from
        // above, are left alone.
        const float TooNear = 0.707f, MostDegrees = 30;
        var (t, d) = (toTarget.Flat().Unit(), flight.Flat().Unit());
        var cosine = Vector3.Dot(t, d);
        if (cosine <= TooNear)
            return flight;
        // The sign tells on which side of the target the flight passes, and the turn widens that
        // gap: at 30 degrees beside it the cosine is 0.87 and the turn 26 degrees, which makes 56.
        var side = t.X * d.Z - t.Z * d.X >= 0 ? 1 : -1;
        flight = Turn(flight, -Vector3.UnitY, MostDegrees * cosine * side);
        // A turn that led back into the wall is swung half round; the upward part stays as it was.
        return Vector3.Dot(direction, flight) <= 0 ? Turn(flight, Vector3.UnitY, 180) : flight;
    }

    /// <summary>
    /// The ray reaches Room farther than the distance, to notice a wall just behind the place: with
    /// 1 metre and a wall at 1.2 the thing appears at 0.85. A wall nearer than 0.35 puts it at the
    /// start.
    /// </summary>
    private static Vector3 InFrontOfWalls(Vector3 from, Vector3 flight, float distance) =>
        Physics.Ray(from, flight, out var wall, distance + Room, LayerMask.Default) ? from + flight * MathF.Max(0, wall.Distance - Room) : from + flight * distance;

    /// <summary>
    /// Without an axis, as when Cross gets a vertical flight, the vector is returned unturned.
    /// </summary>
    private static Vector3 Turn(Vector3 vector, Vector3 axis, float degrees) =>
        axis.Unit() is var unit && unit != default ? Vector3.Transform(vector, Quaternion.CreateFromAxisAngle(unit, degrees * MathF.PI / 180)) : vector;
}
