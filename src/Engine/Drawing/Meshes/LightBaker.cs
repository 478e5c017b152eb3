/*
 * Casts rays from each vertex against the occluder boxes of a mesh and hands two numbers per
 * vertex to MeshBuilder.SetLight: openness to the sky and summed lamp light. Bake first prepares
 * the ray directions and the BoxGrid, which are only read afterwards, so blocks of vertices can
 * run in parallel. Openness and Lamps both fetch their boxes through BoxGrid.Near, one square at a
 * time. Bake belongs after the last shape, since corners added later are not lit by it.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Vorn.Engine;

/// <summary>
/// Works out for each vertex how much sky it sees and how much light of the street lamps it gets.
/// This is what makes plain shapes look as if they stood in one world.
/// </summary>
public static class LightBaker
{
    /// <summary>
    /// Must not exceed BoxGrid.Around, now 6.5, or Near would leave out boxes that still count.
    /// </summary>
    private const float Reach = 5;
    private const float LampReach = 13;
    private const float SquareSize = 4;

    // A town is lit once, while the player waits: the runtime's slow first versions of these loops would take most of that time.
    private const MethodImplOptions AtOnce = MethodImplOptions.AggressiveOptimization;

    /// <summary>
    /// Neither the corners nor the occluders may change while this runs.
    /// </summary>
    public static void Bake(MeshBuilder mesh, IReadOnlyList<Vector3> lamps, int rays = 32)
    {
        var vertices = mesh.Vertices;
        var light = new Vector2[vertices.Count];
        var directions = Hemisphere(rays);
        var boxes = new BoxGrid(mesh.Occluders);
        var lampsHere = lamps.ToArray();
        const int Block = 1024;
        // The count of blocks is rounded up: 2500 vertices make 3, the last one partly filled.
        // Each worker reuses one list for nearby boxes, and no two blocks write the same entry of
        // light.
        Parallel.For(0, (light.Length + Block - 1) / Block, () => new List<Bounds>(), (block, _, near) =>
        {
            for (var i = block * Block; i < Math.Min(light.Length, (block + 1) * Block); i++)
            {
                var (at, normal) = (vertices[i].Position, vertices[i].Normal);
                // The sky rays start a little off the surface, so that they do not begin on the
                // face the vertex belongs to.
                light[i] = new(Openness(at + normal * 0.03f, normal, directions, boxes, near), Lamps(at, normal, lampsHere, boxes));
            }
            return near;
        }, _ => { });
        mesh.SetLight(light);
    }

    /// <summary>Spread over the half of the sky above +Z; each entry holds as many directions as the processor handles at once.</summary>
    private static (Vector<float> X, Vector<float> Y, Vector<float> Z)[] Hemisphere(int rays)
    {
        var width = Vector<float>.Count;
        // Rounds up to whole packs: with 8 numbers at once, 30 rays become 4 packs and 32
        // directions.
        var packs = new (Vector<float>, Vector<float>, Vector<float>)[(rays + width - 1) / width];
        var (x, y, z) = (new float[width], new float[width], new float[width]);
        for (var i = 0; i < packs.Length * width; i++)
        {
            // The share is the squared distance from the axis, so the rays crowd towards +Z just
            // as the cosine demands. Openness can therefore take a plain average.
            var share = (i + 0.5f) / (packs.Length * width);
            var (sine, cosine) = MathF.SinCos(i * 2.39996f);
            (x[i % width], y[i % width], z[i % width]) = (MathF.Sqrt(share) * cosine, MathF.Sqrt(share) * sine, MathF.Sqrt(1 - share));
            // Written again for each lane; the last write of a pack has all its lanes filled.
            packs[i / width] = (new(x), new(y), new(z));
        }
        return packs;
    }

    [MethodImpl(AtOnce)]
    private static float Openness(
        Vector3 from, Vector3 normal, (Vector<float> X, Vector<float> Y, Vector<float> Z)[] directions, BoxGrid boxes, List<Bounds> near)
    {
        // The list still holds the boxes of the vertex before.
        near.Clear();
        foreach (ref readonly var box in boxes.Near(from))
            if (Vector3.DistanceSquared(box.ClosestPoint(from), from) < Reach * Reach)
                near.Add(box);
        if (near.Count == 0)
            return 1;
        // Turns +Z of the directions onto the normal. The second axis is swapped for steep
        // normals, since a cross product of parallel vectors has no length.
        var right = Vector3.Normalize(Vector3.Cross(normal, MathF.Abs(normal.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY));
        var up = Vector3.Cross(normal, right);
        var open = Vector<float>.Zero;
        foreach (ref readonly var way in directions.AsSpan())
        {
            var oneOverX = Vector<float>.One / (right.X * way.X + up.X * way.Y + normal.X * way.Z);
            var oneOverY = Vector<float>.One / (right.Y * way.X + up.Y * way.Y + normal.Y * way.Z);
            var oneOverZ = Vector<float>.One / (right.Z * way.X + up.Z * way.Y + normal.Z * way.Z);
            // Rays that hit nothing count as reaching the full distance, so hits beyond it change
            // nothing.
            var hit = new Vector<float>(Reach);
            foreach (ref readonly var box in CollectionsMarshal.AsSpan(near))
            {
                var (min, max) = (box.Min - from, box.Max - from);
                var (aX, bX) = (min.X * oneOverX, max.X * oneOverX);
                var (aY, bY) = (min.Y * oneOverY, max.Y * oneOverY);
                var (aZ, bZ) = (min.Z * oneOverZ, max.Z * oneOverZ);
                var enter = Vector.Max(Vector.Min(aX, bX), Vector.Max(Vector.Min(aY, bY), Vector.Min(aZ, bZ)));
                var leave = Vector.Min(Vector.Max(aX, bX), Vector.Min(Vector.Max(aY, bY), Vector.Max(aZ, bZ)));
                // A ray is inside the box between the latest entry and the earliest exit of the
                // three axes. A box that surrounds the start has a negative entry and is passed
                // over.
                var isHit = Vector.GreaterThanOrEqual(leave, enter) & Vector.GreaterThan(enter, Vector<float>.Zero);
                hit = Vector.ConditionalSelect(isHit, Vector.Min(hit, enter), hit);
            }
            // The root softens the shade: a hit at 1.25 of 5 still counts as half open.
            open += Vector.SquareRoot(hit / Reach);
        }
        return Vector.Sum(open) / (directions.Length * Vector<float>.Count);
    }

    [MethodImpl(AtOnce)]
    private static float Lamps(Vector3 at, Vector3 normal, Vector3[] lamps, BoxGrid boxes)
    {
        var sum = 0f;
        foreach (var lamp in lamps)
        {
            var way = lamp - at;
            if (way.LengthSquared() > LampReach * LampReach)
                continue;
            var distance = way.Length();
            way /= distance;
            // Light reaches a little around the edge: facing falls to 0 only when the dot product
            // is -0.25.
            var facing = Vector3.Dot(normal, way) * 0.8f + 0.2f;
            // Boxes entered within the last 0.6 before the lamp do not block it.
            if (facing <= 0 || IsBlocked(at, way, distance - 0.6f, boxes))
                continue;
            var fade = 1 - distance / LampReach;
            // Fade brings the light to exactly 0 at LampReach, without a visible rim. Halfway, at
            // 6.5, a vertex that faces the lamp gets 9 * 0.25 / 12.83, about 0.18.
            sum += facing * fade * fade * 9 / (1 + distance * distance * 0.28f);
        }
        return sum;
    }

    [MethodImpl(AtOnce)]
    private static bool IsBlocked(Vector3 from, Vector3 way, float distance, BoxGrid boxes)
    {
        var oneOver = Vector3.One / way;
        // No point of the ray is farther than half of LampReach from its middle, so the one square
        // there knows each box it can touch.
        foreach (ref readonly var box in boxes.Near(from + way * (distance / 2)))
            if (box.Enter(from, oneOver) < distance)
                return true;
        return false;
    }

    /// <summary>For each square of ground the boxes around it, so that nobody looks at the whole town.</summary>
    private sealed class BoxGrid
    {
        /// <summary>Enough for the sky around a corner, and for a lamp's ray from its middle.</summary>
        private const float Around = LampReach / 2;

        private readonly int _firstX, _firstZ, _width;
        private readonly List<Bounds>?[] _squares = [];

        public BoxGrid(List<Bounds> boxes)
        {
            if (boxes.Count == 0)
                return;
            (_firstX, _firstZ) = (Square(boxes.Min(box => box.Min.X) - Around), Square(boxes.Min(box => box.Min.Z) - Around));
            // Stays 0 without boxes, and then Near answers nothing for any point.
            _width = Square(boxes.Max(box => box.Max.X) + Around) - _firstX + 1;
            _squares = new List<Bounds>?[_width * (Square(boxes.Max(box => box.Max.Z) + Around) - _firstZ + 1)];
            // Each box is entered in all squares its grown footprint touches: from x 1 to 3 it
            // grows to -5.5 to 9.5 and fills squares -2 to 2. Height plays no part.
            foreach (var box in boxes)
                for (var z = Square(box.Min.Z - Around); z <= Square(box.Max.Z + Around); z++)
                    for (var x = Square(box.Min.X - Around); x <= Square(box.Max.X + Around); x++)
                        (_squares[(z - _firstZ) * _width + x - _firstX] ??= []).Add(box);
        }

        [MethodImpl(AtOnce)]
        public ReadOnlySpan<Bounds> Near(Vector3 point)
        {
            var (x, z) = (Square(point.X) - _firstX, Square(point.Z) - _firstZ);
            var at = z * _width + x;
            // The check of x keeps a point beside the grid from landing in the next row. A square
            // without a list gives an empty span.
            return (uint)x < (uint)_width && (uint)at < (uint)_squares.Length ? CollectionsMarshal.AsSpan(_squares[at]) : [];
        }

        /// <summary>
        /// Floor, not a bare cast, so that -0.5 falls into square -1 instead of sharing square 0.
        /// </summary>
        private static int Square(float at) => (int)MathF.Floor(at / SquareSize);
    }
}
