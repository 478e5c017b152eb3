/*
 * Gathers what a ray or sweep meets, nearest first, in the array handed to Begin. Begin has to
 * come before the query, as the filters read the fields it sets. The layer is checked first; the
 * keeping filters then store a hit themselves and refuse it, so that the query goes on to others.
 * With one set of fields, a cast must be finished and read before the next begins.
 */
using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Vorn.Engine;

/// <summary>What the ray or sphere on its way wants, and what it has met. One for all casts of a world: fields cost no memory where closures would.</summary>
internal sealed class Cast
{
    private LayerMask _mask;
    private Vector3 _origin, _direction;
    private float _length;
    private RayHit[] _hits = [];

    public Cast()
    {
        IsWantedByRay = IsWanted;
        IsWantedBySweep = IsWanted;
        KeepRayHit = hit =>
        {
            // Lambda serves as the distance here, which needs a direction of length one.
            if (hit.Normal != JVector.Zero && hit.Lambda <= _length)
                Keep(new(((IPart)hit.Entity!).Owner, _origin + _direction * hit.Lambda, hit.Normal, hit.Lambda));
            return false;
        };
        KeepSweepHit = hit =>
        {
            if (hit.Lambda > 0 && hit.Lambda <= _length)
                Keep(new(((IPart)hit.Entity!).Owner, hit.PointB, -hit.Normal, hit.Lambda));
            return false;
        };
    }

    public static DynamicTree.RayCastFilterPost StartsOutside { get; } = static hit => hit.Normal != JVector.Zero;
    public static DynamicTree.SweepCastFilterPost SweepStartsOutside { get; } = static hit => hit.Lambda > 0;

    public DynamicTree.RayCastFilterPre IsWantedByRay { get; }
    public DynamicTree.SweepCastFilterPre IsWantedBySweep { get; }
    public DynamicTree.RayCastFilterPost KeepRayHit { get; }
    public DynamicTree.SweepCastFilterPost KeepSweepHit { get; }

    /// <summary>How many hits were kept.</summary>
    public int Count { get; private set; }

    public void Begin(Vector3 origin, Vector3 direction, float length, LayerMask mask, RayHit[] hits) =>
        (_origin, _direction, _length, _mask, _hits, Count) = (origin, direction, length, mask, hits, 0);

    private bool IsWanted(IDynamicTreeProxy proxy) => _mask.Contains(((IPart)proxy).Owner.Entity.Layer);

    /// <summary>Keeps the nearest hits in order, each collider once.</summary>
    private void Keep(RayHit hit)
    {
        for (var i = 0; i < Count; i++)
            if (_hits[i].Collider == hit.Collider)
            {
                if (_hits[i].Distance <= hit.Distance)
                    return;
                // Closes the gap left by the farther hit: with three kept and i at 1, one entry
                // moves down and Count is 2.
                Array.Copy(_hits, i + 1, _hits, i, --Count - i);
                break;
            }
        var at = Count;
        while (at > 0 && _hits[at - 1].Distance > hit.Distance)
            at--;
        // Full, and nothing kept is farther; an empty array also ends here.
        if (at == _hits.Length)
            return;
        // In a full array the farthest falls out: with three places and at 1, only the second
        // entry moves up, over the third.
        Count = Math.Min(Count + 1, _hits.Length);
        Array.Copy(_hits, at, _hits, at + 1, Count - at - 1);
        _hits[at] = hit;
    }
}
