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
    private const float Reach = 5;
    private const float LampReach = 13;
    private const float CellSize = 4;

    // A town is lit once, while the player waits: the runtime's slow first versions of these loops would take most of that time.
    private const MethodImplOptions AtOnce = MethodImplOptions.AggressiveOptimization;

    public static void Bake(MeshBuilder mesh, IReadOnlyList<Vector3> lamps, int rays = 32)
    {
        var vertices = mesh.Vertices;
        var light = new Vector2[vertices.Count];
        var directions = Hemisphere(rays);
        var boxes = new BoxGrid(mesh.Occluders);
        const int Block = 1024;
        Parallel.For(0, (light.Length + Block - 1) / Block, () => new List<Bounds>(), (block, _, near) =>
        {
            for (var i = block * Block; i < Math.Min(light.Length, (block + 1) * Block); i++)
            {
                var (at, normal) = (vertices[i].Position, vertices[i].Normal);
                light[i] = new(Openness(at + normal * 0.03f, normal, directions, boxes, near), Lamps(at, normal, lamps, boxes, near));
            }
            return near;
        }, _ => { });
        mesh.SetLight(light);
    }

    /// <summary>Spread over the half of the sky above +Z; each entry holds as many directions as the processor handles at once.</summary>
    private static (Vector<float> X, Vector<float> Y, Vector<float> Z)[] Hemisphere(int rays)
    {
        var width = Vector<float>.Count;
        var packs = new (Vector<float>, Vector<float>, Vector<float>)[(rays + width - 1) / width];
        var (x, y, z) = (new float[width], new float[width], new float[width]);
        for (var i = 0; i < packs.Length * width; i++)
        {
            var share = (i + 0.5f) / (packs.Length * width);
            var (sine, cosine) = MathF.SinCos(i * 2.39996f);
            (x[i % width], y[i % width], z[i % width]) = (MathF.Sqrt(share) * cosine, MathF.Sqrt(share) * sine, MathF.Sqrt(1 - share));
            packs[i / width] = (new(x), new(y), new(z));
        }
        return packs;
    }

    [MethodImpl(AtOnce)]
    private static float Openness(
        Vector3 from, Vector3 normal, (Vector<float> X, Vector<float> Y, Vector<float> Z)[] directions, BoxGrid boxes, List<Bounds> near)
    {
        boxes.Near(from, Reach, near);
        if (near.Count == 0)
            return 1;
        var right = Vector3.Normalize(Vector3.Cross(normal, MathF.Abs(normal.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY));
        var up = Vector3.Cross(normal, right);
        var open = Vector<float>.Zero;
        foreach (ref readonly var way in directions.AsSpan())
        {
            var oneOverX = Vector<float>.One / (right.X * way.X + up.X * way.Y + normal.X * way.Z);
            var oneOverY = Vector<float>.One / (right.Y * way.X + up.Y * way.Y + normal.Y * way.Z);
            var oneOverZ = Vector<float>.One / (right.Z * way.X + up.Z * way.Y + normal.Z * way.Z);
            var hit = new Vector<float>(Reach);
            foreach (ref readonly var box in CollectionsMarshal.AsSpan(near))
            {
                var (min, max) = (box.Min - from, box.Max - from);
                var (aX, bX) = (min.X * oneOverX, max.X * oneOverX);
                var (aY, bY) = (min.Y * oneOverY, max.Y * oneOverY);
                var (aZ, bZ) = (min.Z * oneOverZ, max.Z * oneOverZ);
                var enter = Vector.Max(Vector.Min(aX, bX), Vector.Max(Vector.Min(aY, bY), Vector.Min(aZ, bZ)));
                var leave = Vector.Min(Vector.Max(aX, bX), Vector.Min(Vector.Max(aY, bY), Vector.Max(aZ, bZ)));
                var isHit = Vector.GreaterThanOrEqual(leave, enter) & Vector.GreaterThan(enter, Vector<float>.Zero);
                hit = Vector.ConditionalSelect(isHit, Vector.Min(hit, enter), hit);
            }
            open += Vector.SquareRoot(hit / Reach);
        }
        return Vector.Sum(open) / (directions.Length * Vector<float>.Count);
    }

    [MethodImpl(AtOnce)]
    private static float Lamps(Vector3 at, Vector3 normal, IReadOnlyList<Vector3> lamps, BoxGrid boxes, List<Bounds> near)
    {
        var sum = 0f;
        for (var i = 0; i < lamps.Count; i++)
        {
            var way = lamps[i] - at;
            if (way.LengthSquared() > LampReach * LampReach)
                continue;
            var distance = way.Length();
            way /= distance;
            var facing = Vector3.Dot(normal, way) * 0.8f + 0.2f;
            if (facing <= 0 || IsBlocked(at, way, distance - 0.6f, boxes, near))
                continue;
            var fade = 1 - distance / LampReach;
            sum += facing * fade * fade * 9 / (1 + distance * distance * 0.28f);
        }
        return sum;
    }

    [MethodImpl(AtOnce)]
    private static bool IsBlocked(Vector3 from, Vector3 way, float distance, BoxGrid boxes, List<Bounds> near)
    {
        boxes.Near(from + way * (distance / 2), distance / 2, near);
        var oneOver = Vector3.One / way;
        foreach (ref readonly var box in CollectionsMarshal.AsSpan(near))
            if (box.Enter(from, oneOver) < distance)
                return true;
        return false;
    }

    /// <summary>Boxes sorted into columns of ground, so that a vertex asks only its neighbours.</summary>
    private sealed class BoxGrid
    {
        private readonly Dictionary<(int, int), List<int>> _columns = [];
        private readonly List<Bounds> _boxes;

        public BoxGrid(List<Bounds> boxes)
        {
            _boxes = boxes;
            for (var i = 0; i < boxes.Count; i++)
                for (var x = Cell(boxes[i].Min.X); x <= Cell(boxes[i].Max.X); x++)
                    for (var z = Cell(boxes[i].Min.Z); z <= Cell(boxes[i].Max.Z); z++)
                    {
                        if (!_columns.TryGetValue((x, z), out var column))
                            _columns[(x, z)] = column = [];
                        column.Add(i);
                    }
        }

        [MethodImpl(AtOnce)]
        public void Near(Vector3 point, float reach, List<Bounds> found)
        {
            found.Clear();
            var (firstX, firstZ) = (Cell(point.X - reach), Cell(point.Z - reach));
            for (var x = firstX; x <= Cell(point.X + reach); x++)
                for (var z = firstZ; z <= Cell(point.Z + reach); z++)
                {
                    if (!_columns.TryGetValue((x, z), out var column))
                        continue;
                    foreach (var i in column)
                    {
                        var box = _boxes[i];
                        // A box over several columns counts in the first of them that is looked at.
                        if (Math.Max(Cell(box.Min.X), firstX) == x && Math.Max(Cell(box.Min.Z), firstZ) == z
                            && Vector3.DistanceSquared(box.ClosestPoint(point), point) < reach * reach)
                            found.Add(box);
                    }
                }
        }

        private static int Cell(float at) => (int)MathF.Floor(at / CellSize);
    }
}
