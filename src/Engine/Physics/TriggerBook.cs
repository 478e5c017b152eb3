/*
 * Finds which colliders overlap which triggers and turns the difference between two steps into
 * enter, stay and exit calls. Collect has to run before Tell in a step: it makes the previous
 * pairs _last and fills _now. Tell then compares the two lists by binary search and passes each
 * pair to Callbacks, which reaches the handlers on both sides.
 */
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;

namespace Vorn.Engine;

/// <summary>Which bodies stand in which triggers, from one step to the next, and the callbacks that follow from it.</summary>
internal sealed class TriggerBook(PhysicsWorld world)
{
    /// <summary>
    /// Each entry packs two collider ids, one in the upper 32 bits and one in the lower. Both lists
    /// stay sorted and free of duplicates between calls, as BinarySearch needs.
    /// </summary>
    private List<ulong> _now = [];
    private List<ulong> _last = [];

    public void Collect()
    {
        (_now, _last) = (_last, _now);
        _now.Clear();
        foreach (var body in world.Bodies)
            foreach (var part in body.Parts)
            {
                var search = new Search { World = world, Part = part, Owner = ((IPart)part).Owner, Found = _now };
                world.Triggers.Query(ref search, part.WorldBoundingBox);
            }
        _now.Sort();
        // A collider can have several shapes in the same trigger.
        var kept = 0;
        // Sorting has put equal pairs side by side, so the first of each run moves down: 5, 5, 7
        // becomes 5, 7, and the leftover tail is cut off.
        for (var i = 0; i < _now.Count; i++)
            if (i == 0 || _now[i] != _now[i - 1])
                _now[kept++] = _now[i];
        _now.RemoveRange(kept, _now.Count - kept);
    }

    public void Tell()
    {
        foreach (var pair in _last)
            if (_now.BinarySearch(pair) < 0)
                Tell(pair, static (handler, other) => handler.OnTriggerExit(other));
        foreach (var pair in _now)
            Tell(pair, _last.BinarySearch(pair) >= 0
                ? static (handler, other) => handler.OnTriggerStay(other)
                : static (handler, other) => handler.OnTriggerEnter(other));
    }

    private void Tell(ulong pair, Action<ITriggerHandler, Collider> call)
    {
        // A pair is dropped when either collider has left the world, so then not even an exit is
        // told.
        if (!world.Colliders.TryGetValue((int)(pair >> 32), out var a) || !world.Colliders.TryGetValue((int)pair, out var b))
            return;
        Callbacks.Tell(a, b, b, call);
        Callbacks.Tell(b, a, a, call);
    }

    private struct Search : ISink<IDynamicTreeProxy>
    {
        public PhysicsWorld World;
        public RigidBodyShape Part;
        public Collider Owner;
        public List<ulong> Found;

        public readonly void Add(in IDynamicTreeProxy proxy)
        {
            var trigger = ((IPart)proxy).Owner;
            // The tree only compares bounding boxes, so Overlaps decides on the real shapes, after
            // the two other tests. Colliders of the trigger's own body don't count.
            if (trigger.Body != Owner.Body && World.MayTouch(trigger, Owner) && Part.Overlaps((RigidBodyShape)proxy))
                Found.Add(PhysicsWorld.Pair(trigger.InstanceId, Owner.InstanceId));
        }
    }
}

internal static class Callbacks
{
    /// <summary>Reaches the collider's entity and its body's entity, as long as both colliders are there.</summary>
    public static void Tell<THandler, TNews>(Collider own, Collider other, TNews news, Action<THandler, TNews> call) where THandler : class
    {
        var body = own.Body;
        Tell(own.Entity, own, other, news, call);
        if (body != null && body.Entity != own.Entity)
            Tell(body.Entity, own, other, news, call);
    }

    private static void Tell<THandler, TNews>(Entity entity, Collider own, Collider other, TNews news, Action<THandler, TNews> call) where THandler : class
    {
        var components = entity.ComponentList;
        // Both colliders are checked again before each component, because a handler may stop one
        // of them; the remaining handlers then hear nothing. An exception is logged and the loop
        // goes on.
        for (var i = 0; i < components.Count && own.IsRunning && other.IsRunning; i++)
            if (components[i] is THandler handler)
                try
                {
                    call(handler, news);
                }
                catch (Exception exception)
                {
                    Log.Exception(exception, components[i]);
                }
    }
}
