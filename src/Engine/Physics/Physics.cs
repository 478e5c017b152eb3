/*
 * Answers ray, sphere sweep and overlap queries on the current PhysicsWorld, and sets its gravity,
 * layer rules and ignored pairs. Solid parts are searched in the simulation's tree and triggers,
 * on request, in their own. Casts go through Begin, which checks the input, applies pending moves
 * and prepares the world's one shared Cast, whose filters then pick the parts. Overlaps go through
 * Inside, which finds candidates by bounding box and leaves the exact test to Search.Add. Both
 * ways lead from a part to its collider by IPart.Owner.
 */
using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.LinearMath;

namespace Vorn.Engine;

/// <summary>What a ray or a moving sphere met. The normal points away from the surface.</summary>
public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    /// <summary>
    /// Only for a hit that was found: after a miss the hit is default, its Collider is null, and
    /// asking for Entity or Body throws.
    /// </summary>
    public Entity Entity => Collider.Entity;
    public Body? Body => Collider.Body;
}

/// <summary>
/// Questions to the physical world: what lies where. Colliders that are off are not seen, those that a cast starts in
/// are not reported, and without a mask all layers count.
/// </summary>
public static class Physics
{
    /// <summary>The simulation's tests are unsound at endless distances.</summary>
    private const float Farthest = 1000;

    /// <summary>
    /// PhysicsWorld fetches its table in the same way, so MayTouch goes by the rules set here.
    /// </summary>
    private static LayerTable Table => GameLoop.Current.GetLasting<LayerTable>();

    public static Vector3 Gravity
    {
        get => PhysicsWorld.Current.Simulation.Gravity;
        set => PhysicsWorld.Current.Simulation.Gravity = value;
    }

    /// <summary>A rule of the program, the same for every scene; without one all layers touch.</summary>
    public static void SetTouching(int layer, int other, bool touching) => Table.Set(layer, other, touching);

    public static bool AreTouching(int layer, int other) => Table.AreTouching(layer, other);

    /// <summary>Whether two colliders pass through each other, whatever their layers.</summary>
    public static void Ignore(Collider a, Collider b, bool ignored = true)
    {
        PhysicsWorld.Current.Ignore(a, b, ignored);
        // What touches already would go on doing so.
        a.Rebuild();
        a.Body?.Wake();
        b.Body?.Wake();
    }

    public static bool Ray(Vector3 origin, Vector3 direction, out RayHit hit, float distance = float.PositiveInfinity, LayerMask? mask = null, bool triggers = false)
    {
        hit = default;
        if (!Begin(origin, ref direction, ref distance, mask, [], out var world))
            return false;
        var cast = world.Cast;
        var found = false;
        if (world.Simulation.DynamicTree.RayCast(origin, direction, distance, cast.IsWantedByRay, Cast.StartsOutside, out var part, out var normal, out var length))
        {
            // Begin has made the direction a unit vector, so length is a true distance. It becomes
            // the limit for the trigger cast, which can then only replace this hit with a nearer
            // one: with a wall at 5, a trigger at 3 wins and one at 8 is not reached.
            hit = new(((IPart)part!).Owner, origin + direction * length, normal, length);
            (found, distance) = (true, length);
        }
        if (triggers && world.Triggers.RayCast(origin, direction, distance, cast.IsWantedByRay, Cast.StartsOutside, out part, out normal, out length))
        {
            hit = new(((IPart)part!).Owner, origin + direction * length, normal, length);
            found = true;
        }
        return found;
    }

    /// <summary>Whether something lies between two points.</summary>
    public static bool Line(Vector3 from, Vector3 to, out RayHit hit, LayerMask? mask = null, bool triggers = false) =>
        Ray(from, to - from, out hit, Vector3.Distance(from, to), mask, triggers);

    /// <summary>Fills the buffer, nearest first, and answers how many there are. Each collider counts once.</summary>
    public static int RayAll(Vector3 origin, Vector3 direction, RayHit[] hits, float distance = float.PositiveInfinity, LayerMask? mask = null, bool triggers = false)
    {
        if (!Begin(origin, ref direction, ref distance, mask, hits, out var world))
            return 0;
        var cast = world.Cast;
        // The results are discarded because KeepRayHit does the collecting. Distance is not
        // shortened between the two trees, as hits behind the first count too, and both casts add
        // to the same Cast.Count.
        world.Simulation.DynamicTree.RayCast(origin, direction, distance, cast.IsWantedByRay, cast.KeepRayHit, out _, out _, out _);
        if (triggers)
            world.Triggers.RayCast(origin, direction, distance, cast.IsWantedByRay, cast.KeepRayHit, out _, out _, out _);
        return cast.Count;
    }

    public static bool Sphere(Vector3 origin, float radius, Vector3 direction, out RayHit hit, float distance = float.PositiveInfinity, LayerMask? mask = null, bool triggers = false)
    {
        hit = default;
        if (!Begin(origin, ref direction, ref distance, mask, [], out var world))
            return false;
        var cast = world.Cast;
        var found = false;
        if (world.Simulation.DynamicTree.SweepCastSphere(radius, origin, direction, distance, cast.IsWantedBySweep, Cast.SweepStartsOutside, out var part, out _, out var point, out var normal, out var length))
        {
            // The sweep's normal is turned round to keep the rule of RayHit that it points away
            // from the surface. Length is the way the sphere's center has gone, not the distance
            // from origin to point.
            hit = new(((IPart)part!).Owner, point, -normal, length);
            (found, distance) = (true, length);
        }
        if (triggers && world.Triggers.SweepCastSphere(radius, origin, direction, distance, cast.IsWantedBySweep, Cast.SweepStartsOutside, out part, out _, out point, out normal, out length))
        {
            hit = new(((IPart)part!).Owner, point, -normal, length);
            found = true;
        }
        return found;
    }

    /// <inheritdoc cref="RayAll"/>
    public static int SphereAll(Vector3 origin, float radius, Vector3 direction, RayHit[] hits, float distance = float.PositiveInfinity, LayerMask? mask = null, bool triggers = false)
    {
        if (!Begin(origin, ref direction, ref distance, mask, hits, out var world))
            return 0;
        var cast = world.Cast;
        world.Simulation.DynamicTree.SweepCastSphere(radius, origin, direction, distance, cast.IsWantedBySweep, cast.KeepSweepHit, out _, out _, out _, out _, out _);
        if (triggers)
            world.Triggers.SweepCastSphere(radius, origin, direction, distance, cast.IsWantedBySweep, cast.KeepSweepHit, out _, out _, out _, out _, out _);
        return cast.Count;
    }

    /// <summary>Fills the buffer with the colliders that reach into a sphere, in a stable order, and answers how many there are.</summary>
    public static int InSphere(Vector3 center, float radius, Collider[] found, LayerMask? mask = null, bool triggers = false) =>
        Inside(SupportPrimitives.CreateSphere(radius), center, Quaternion.Identity, found, mask, triggers);

    public static int InBox(Vector3 center, Vector3 halfSize, Quaternion rotation, Collider[] found, LayerMask? mask = null, bool triggers = false) =>
        Inside(SupportPrimitives.CreateBox(halfSize), center, rotation, found, mask, triggers);

    /// <summary>
    /// Height includes both round ends, while the shape wants half of the straight part: height 2
    /// and radius 0.5 give 0.5. A height below twice the radius would give less than zero, so it is
    /// held at 0, which leaves a sphere.
    /// </summary>
    public static int InCapsule(Vector3 center, float radius, float height, Collider[] found, LayerMask? mask = null, bool triggers = false) =>
        Inside(SupportPrimitives.CreateCapsule(radius, MathF.Max(height / 2 - radius, 0)), center, Quaternion.Identity, found, mask, triggers);

    private static int Inside<T>(in T shape, Vector3 center, Quaternion rotation, Collider[] found, LayerMask? mask, bool triggers) where T : struct, ISupportMappable
    {
        var world = PhysicsWorld.Current;
        world.ApplyMoves();
        ShapeHelper.CalculateBoundingBox(shape, (JQuaternion)rotation, (JVector)center, out var box);
        // One struct goes by reference through both queries, so that triggers are added behind the
        // solid colliders and duplicates are noticed across both.
        var search = new Search<T> { Shape = shape, Center = center, Rotation = rotation, Mask = mask ?? LayerMask.All, Found = found };
        world.Simulation.DynamicTree.Query(ref search, box);
        if (triggers)
            world.Triggers.Query(ref search, box);
        return search.Count;
    }

    private static bool Begin(Vector3 origin, ref Vector3 direction, ref float distance, LayerMask? mask, RayHit[] hits, out PhysicsWorld world)
    {
        world = PhysicsWorld.Current;
        var length = direction.Length();
        // The comparisons are negated so that NaN fails them as well. A zero direction is refused
        // too, so Line between two equal points finds nothing, and so is an origin whose squared
        // length is not finite.
        if (!(length > 1e-9f) || !float.IsFinite(length + origin.LengthSquared()) || !(distance > 0))
            return false;
        world.ApplyMoves();
        // Changes the caller's own variables, which later work out the hit point from them.
        // Direction (0, 0, 2) with endless distance becomes (0, 0, 1) with 1000; the length of the
        // direction does not stretch the distance.
        direction /= length;
        distance = MathF.Min(distance, Farthest);
        // Must precede the tree casts: the filters take no mask or buffer from them and rely on
        // what is handed over here.
        world.Cast.Begin(origin, direction, distance, mask ?? LayerMask.All, hits);
        return true;
    }

    private struct Search<T> : ISink<IDynamicTreeProxy> where T : struct, ISupportMappable
    {
        public T Shape;
        public Vector3 Center;
        public Quaternion Rotation;
        public LayerMask Mask;
        public Collider[] Found;
        public int Count;

        public void Add(in IDynamicTreeProxy proxy)
        {
            var collider = ((IPart)proxy).Owner;
            // Cheap tests come first, the exact overlap last. A collider can have many parts, such
            // as the triangles of a mesh, and counts with the first that overlaps. The search for
            // duplicates stops at Count, so leftovers in the caller's buffer do not hide a
            // collider. When the buffer is full, further finds are dropped.
            if (Count == Found.Length || !Mask.Contains(collider.Entity.Layer) || Array.IndexOf(Found, collider, 0, Count) >= 0
                || !((RigidBodyShape)proxy).Overlaps(Shape, Rotation, Center))
                return;
            Found[Count++] = collider;
        }
    }
}
