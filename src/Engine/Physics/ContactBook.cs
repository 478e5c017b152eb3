/*
 * Turns the contact points of a simulation step into enter, stay and exit callbacks for both
 * colliders of a pair. PhysicsWorld.Step calls Collect after the simulation has stepped, then
 * Tell, once each. Collect copies the solved points into _touches, sorted by pair; Tell compares
 * their pairs with those of the step before and reports exits first, then enters and stays. _now
 * and _last hold pairs only, and must be ascending wherever they are searched.
 */
using System.Numerics;
using Jitter2.Dynamics;

namespace Vorn.Engine;

/// <summary>Who touches whom, from one step to the next, and the callbacks that follow from it.</summary>
internal sealed class ContactBook(PhysicsWorld world)
{
    /// <summary>
    /// Points of one pair must lie together, as Tell cuts them out as runs. Shape keys and slot
    /// settle the rest, because the sort is unstable and the first point supplies RelativeVelocity.
    /// </summary>
    private static readonly Comparison<Touch> ByPair = static (a, b) => a.Pair != b.Pair ? a.Pair.CompareTo(b.Pair) : a.Shapes.CompareTo(b.Shapes);

    private readonly Contact _forFirst = new();
    private readonly Contact _forSecond = new();
    private Touch[] _touches = new Touch[256];
    private int _count;
    private List<ulong> _now = [];
    private List<ulong> _last = [];

    public void Collect()
    {
        _count = 0;
        foreach (ref var contact in world.Simulation.RawData.ActiveContacts)
        {
            // The upper half of the mask holds the points that were solved in this step, one-step bounces included.
            var used = contact.UsageMask >> 4 & 15;
            // The single bar asks both colliders; a double one would skip the second check once
            // the first hears.
            if (used == 0 || !world.ByShape.TryGetValue(contact.Key.Key1, out var a) || !world.ByShape.TryGetValue(contact.Key.Key2, out var b)
                || !(a.CheckHearing(world.StepCount) | b.CheckHearing(world.StepCount)))
                continue;
            if ((used & 1) != 0)
                Add(ref contact, ref contact.Contact0, a, b, 0);
            if ((used & 2) != 0)
                Add(ref contact, ref contact.Contact1, a, b, 1);
            if ((used & 4) != 0)
                Add(ref contact, ref contact.Contact2, a, b, 2);
            if ((used & 8) != 0)
                Add(ref contact, ref contact.Contact3, a, b, 3);
        }
        _touches.AsSpan(0, _count).Sort(ByPair);
    }

    /// <summary>
    /// The swap makes the list finished last time the old one, so a second call without Collect
    /// would turn enters into stays.
    /// </summary>
    public void Tell()
    {
        (_now, _last) = (_last, _now);
        _now.Clear();
        for (var i = 0; i < _count; i++)
            if (_now.Count == 0 || _now[^1] != _touches[i].Pair)
                _now.Add(_touches[i].Pair);

        var touching = _now.Count;
        foreach (var pair in _last)
        {
            // Only the first part, up to touching, is in order: this loop appends carried pairs
            // behind it.
            if (_now.BinarySearch(0, touching, pair, null) >= 0 || !Find(pair, out var a, out var b))
                continue;
            // No points while both sides sleep does not mean they parted. The pair is carried over
            // in silence and goes on with stay, not enter, when points return. A collider without
            // a body counts as asleep, so a sleeping crate keeps its floor.
            if (IsAsleep(a) && IsAsleep(b))
                _now.Add(pair);
            else
                Tell(a, b, default, static (handler, contact) => handler.OnContactExit(contact));
        }

        for (var start = 0; start < _count;)
        {
            var end = start + 1;
            while (end < _count && _touches[end].Pair == _touches[start].Pair)
                end++;
            var pair = _touches[start].Pair;
            if (Find(pair, out var a, out var b))
                Tell(a, b, _touches.AsSpan(start, end - start), _last.BinarySearch(pair) >= 0
                    ? static (handler, contact) => handler.OnContactStay(contact)
                    : static (handler, contact) => handler.OnContactEnter(contact));
            start = end;
        }
        // Carried pairs were appended out of order, and the next Tell searches this list by
        // halves.
        _now.Sort();
    }

    private static bool IsAsleep(Collider collider) => collider.Body is not { } body || body.IsAsleep;

    /// <summary>
    /// Undoes PhysicsWorld.Pair: ids 7 and 3 are packed with 3 in the upper half, so a gets the
    /// lower id.
    /// </summary>
    private bool Find(ulong pair, out Collider a, out Collider b)
    {
        b = null!;
        return world.Colliders.TryGetValue((int)(pair >> 32), out a!) && world.Colliders.TryGetValue((int)pair, out b!);
    }

    private void Add(ref ContactData contact, ref ContactData.Contact point, Collider a, Collider b, int slot)
    {
        // Has to grow before the reference is taken, or the write would land in the old array.
        if (_count == _touches.Length)
            Array.Resize(ref _touches, _count * 2);
        ref var touch = ref _touches[_count++];
        // Pair puts the lower id first; if that is b, normal and speed change sign to match.
        var isSwapped = a.InstanceId > b.InstanceId;
        var bodyA = a.Body;
        // Measured from the side that did not move in this step, if there is one.
        var place = bodyA == null
            ? contact.Body1.Data.Position + point.RelativePosition1
            : contact.Body2.Data.Position + point.RelativePosition2;
        var speed = Speed(b.Body, point.RelativePosition2) - Speed(bodyA, point.RelativePosition1);
        touch = new()
        {
            Pair = PhysicsWorld.Pair(a.InstanceId, b.InstanceId),
            Shapes = (contact.Key.Key1, contact.Key.Key2, slot),
            Point = new(place, isSwapped ? -(Vector3)point.Normal : point.Normal, point.Impulse),
            Velocity = isSwapped ? -speed : speed,
        };
    }

    private static Vector3 Speed(Body? body, Vector3 arm) =>
        body == null ? default : body.VelocityBefore + Vector3.Cross(body.SpinBefore, arm);

    private void Tell(Collider a, Collider b, ReadOnlySpan<Touch> touches, Action<IContactHandler, Contact> call)
    {
        Fill(_forFirst, a, b, touches, -1);
        Fill(_forSecond, b, a, touches, 1);
        Callbacks.Tell(a, b, _forFirst, call);
        Callbacks.Tell(b, a, _forSecond, call);
    }

    // Normals and speeds are kept as the second collider of the pair sees the first one push it.
    private static void Fill(Contact contact, Collider own, Collider other, ReadOnlySpan<Touch> touches, int side)
    {
        (contact.Own, contact.Other, contact.Count) = (own, other, touches.Length);
        // The stored velocity is second minus first, which side -1 leaves as it is for the first
        // collider and side 1 negates for the second. Exits have no points and get zero.
        contact.RelativeVelocity = touches.IsEmpty ? default : -side * touches[0].Velocity;
        if (contact.Buffer.Length < touches.Length)
            contact.Buffer = new ContactPoint[touches.Length * 2];
        for (var i = 0; i < touches.Length; i++)
            contact.Buffer[i] = touches[i].Point with { Normal = side * touches[i].Point.Normal };
    }

    private struct Touch
    {
        public ulong Pair;
        public (ulong, ulong, int) Shapes;
        public ContactPoint Point;
        public Vector3 Velocity;
    }
}
