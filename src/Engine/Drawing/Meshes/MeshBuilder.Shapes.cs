/*
 * Works out corners and normals of boxes, turned profiles, extruded outlines, blobs, cords and
 * stars in local space. Corner moves them to the current place, paints them and returns their
 * numbers, which Quad, Triangle and Grid join into faces. Winding is left to Triangle, which turns
 * each face towards its normals and drops those without area, so shapes may list corners either
 * way round and collapse edges freely. Paint, LargestCell and the place must be set before a shape
 * is added. Some shapes set Paint themselves and leave it changed for the next one.
 */
using System.Numerics;

namespace Vorn.Engine;

public sealed partial class MeshBuilder
{
    /// <summary>Narrower edges than this are too small to see.</summary>
    private const float LeastBevel = 0.015f;

    public void Box(float x, float y, float z, float width, float height, float depth, float bevel, MeshPaint paint)
    {
        Paint = paint;
        Box(new(x, y, z), new(width, height, depth), bevel);
    }

    /// <summary>
    /// A box with rounded edges. Without rounds each edge is one strip that borrows the normals of its faces:
    /// 44 triangles that look round. Large soft things take 2 or 3 rounds.
    /// </summary>
    public void Box(Vector3 center, Vector3 size, float bevel = 0, int rounds = 0)
    {
        // The bevel stays just under the smallest half size, so the flat faces never turn inside
        // out: a box of 2 by 1 by 0.2 allows at most 0.0999.
        var half = size / 2;
        bevel = MathF.Min(bevel, MathF.Min(half.X, MathF.Min(half.Y, half.Z)) * 0.999f);
        // The full box is recorded, without its bevel. The volume is measured before the current
        // place scales it, and exactly LeastOccluder is not enough.
        if (size.X * size.Y * size.Z > LeastOccluder)
            Occluder(center - half, center + half);
        if (rounds > 0)
            RoundBox(center, half, bevel, rounds);
        else
            BevelledBox(center, half, bevel < LeastBevel ? 0 : bevel);
    }

    /// <summary>
    /// With a bevel there are 12 triangles for the faces, 24 for the edges and 8 for the corners;
    /// without one only the 12 of the faces.
    /// </summary>
    private void BevelledBox(Vector3 center, Vector3 half, float bevel)
    {
        // Each corner of the box is three vertices, one for each face that meets there.
        Span<int> id = stackalloc int[24];
        for (var i = 0; i < 24; i++)
        {
            // The number is x * 12 + y * 6 + z * 3 + axis, with 0 or 1 for each side, and At reads
            // it back the same way. So 17 is x high, y low, z high, on the face along z.
            var (axis, corner) = (i % 3, new Vector3(i / 12 * 2 - 1, i / 6 % 2 * 2 - 1, i / 3 % 2 * 2 - 1));
            // The vertex lies full out along the axis of its own face and is drawn in by the bevel
            // along the other two.
            var reach = half - new Vector3(axis == 0 ? 0 : bevel, axis == 1 ? 0 : bevel, axis == 2 ? 0 : bevel);
            id[i] = Corner(center + reach * corner, corner * new Vector3(axis == 0 ? 1 : 0, axis == 1 ? 1 : 0, axis == 2 ? 1 : 0));
        }
        for (var i = 0; i < 2; i++)
        {
            // One pair of opposite faces for each axis, each face using only vertices that carry
            // its own normal.
            Quad(At(id, i, 0, 0, 0), At(id, i, 1, 0, 0), At(id, i, 1, 1, 0), At(id, i, 0, 1, 0));
            Quad(At(id, 0, i, 0, 1), At(id, 1, i, 0, 1), At(id, 1, i, 1, 1), At(id, 0, i, 1, 1));
            Quad(At(id, 0, 0, i, 2), At(id, 1, 0, i, 2), At(id, 1, 1, i, 2), At(id, 0, 1, i, 2));
        }
        // The three vertices of a corner now coincide, so strips and corners would have no area.
        if (bevel == 0)
            return;
        for (var i = 0; i < 2; i++)
            for (var j = 0; j < 2; j++)
            {
                // The strips along z, then y, then x. Each joins vertices of two faces, and the
                // blend between their normals makes the edge look round.
                Quad(At(id, i, j, 0, 0), At(id, i, j, 1, 0), At(id, i, j, 1, 1), At(id, i, j, 0, 1));
                Quad(At(id, i, 0, j, 0), At(id, i, 1, j, 0), At(id, i, 1, j, 2), At(id, i, 0, j, 2));
                Quad(At(id, 0, i, j, 1), At(id, 1, i, j, 1), At(id, 1, i, j, 2), At(id, 0, i, j, 2));
                for (var k = 0; k < 2; k++)
                    Triangle(At(id, i, j, k, 0), At(id, i, j, k, 1), At(id, i, j, k, 2));
            }

        static int At(Span<int> id, int x, int y, int z, int axis) => id[x * 12 + y * 6 + z * 3 + axis];
    }

    private void RoundBox(Vector3 center, Vector3 half, float bevel, int rounds)
    {
        // The middle line of each face is doubled. With 2 rounds the six columns stand at -45,
        // -22.5, 0, 0, 22.5 and 45 degrees, and the flat part lies between the two zeros.
        var side = rounds * 2 + 2;
        for (var face = 0; face < 6; face++)
        {
            var (axis, way) = (face / 2, face % 2 * 2 - 1);
            var first = _vertices.Count;
            for (var row = 0; row < side; row++)
                for (var column = 0; column < side; column++)
                {
                    var normal = Vector3.Normalize(Turned(axis, way, Slope(column), Slope(row)));
                    var corner = Turned(axis, way, column <= rounds ? -1 : 1, row <= rounds ? -1 : 1);
                    // Each corner of the box is an eighth of a ball whose centre lies one bevel
                    // inside on all axes. The first half of the rows and columns belongs to the
                    // low corner, the rest to the high one.
                    Corner(center + corner * (half - new Vector3(bevel)) + normal * bevel, normal);
                }
            for (var row = 0; row + 1 < side; row++)
                for (var column = 0; column + 1 < side; column++)
                {
                    var at = first + row * side + column;
                    Quad(at, at + 1, at + side + 1, at + side);
                }
        }

        // Equal angles rather than equal steps. The ends come to -1 and 1, where the neighbouring
        // face has the same corners.
        float Slope(int i) => MathF.Tan((i <= rounds ? i - rounds : i - rounds - 1) * (MathF.PI / 4 / rounds));
    }

    // A vector whose main part points along an axis.
    private static Vector3 Turned(int axis, float main, float u, float v) =>
        axis == 0 ? new(main, u, v) : axis == 1 ? new(u, main, v) : new(u, v, main);

    /// <summary>An upright rectangle around a point, to be seen from -z.</summary>
    public void Face(float x, float y, float z, float width, float height)
    {
        var (w, h) = (width / 2, height / 2);
        Quad(new(x - w, y - h, z), new(x + w, y - h, z), new(x + w, y + h, z), new(x - w, y + h, z), -Vector3.UnitZ);
    }

    /// <summary>A flat round, to be seen from -z.</summary>
    public void Disc(float radius, float z, int sides = 16)
    {
        var middle = Corner(new(0, 0, z), -Vector3.UnitZ);
        for (var i = 0; i < sides; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / sides);
            Corner(new(radius * cosine, radius * sine, z), -Vector3.UnitZ);
        }
        // The remainder closes the ring: with 16 sides the last triangle runs from corner 16 back
        // to corner 1.
        for (var i = 0; i < sides; i++)
            Triangle(middle, middle + 1 + i, middle + 1 + (i + 1) % sides);
    }

    /// <summary>Turns a profile of (radius, height) points, bottom to top, around the upright axis.</summary>
    /// <param name="hard">Edges whose faces agree less than this keep a crease: 1 all of them, 0 none.</param>
    public void Lathe(ReadOnlySpan<Vector2> profile, int sides, float widthX = 1, float widthZ = 1, float hard = 0.766f)
    {
        // The profile needs at least two points.
        var strips = profile.Length - 1;
        Span<Vector2> facing = stackalloc Vector2[strips];
        for (var i = 0; i < strips; i++)
        {
            var way = profile[i + 1] - profile[i];
            facing[i] = way.LengthSquared() < 1e-12f ? Vector2.UnitX : Vector2.Normalize(new(way.Y, -way.X));
        }
        for (var i = 0; i < strips; i++)
        {
            // Each strip has its own corners, so neighbours can share a blended normal or keep a
            // crease. With 0.766, facings (1, 0) and (0.8, 0.6) agree by 0.8 and blend to about
            // (0.95, 0.32).
            var low = i > 0 && Vector2.Dot(facing[i], facing[i - 1]) > hard ? Vector2.Normalize(facing[i] + facing[i - 1]) : facing[i];
            var high = i + 1 < strips && Vector2.Dot(facing[i], facing[i + 1]) > hard ? Vector2.Normalize(facing[i] + facing[i + 1]) : facing[i];
            // On the axis all sides meet in one point, so its normal goes straight down here and
            // straight up at the top.
            if (i == 0 && profile[0].X < 1e-5f)
                low = -Vector2.UnitY;
            if (i == strips - 1 && profile[^1].X < 1e-5f)
                high = Vector2.UnitY;
            var first = _vertices.Count;
            // One column more than there are sides: the last stands on the first, so the quads
            // need no wrapping around.
            for (var side = 0; side <= sides; side++)
            {
                var (sine, cosine) = MathF.SinCos(side * MathF.Tau / sides);
                Ring(profile[i], low, sine, cosine);
                Ring(profile[i + 1], high, sine, cosine);
            }
            for (var side = 0; side < sides; side++)
            {
                // Low and high corners alternate, so each column takes two numbers.
                var at = first + side * 2;
                Quad(at, at + 1, at + 3, at + 2);
            }
        }

        // Stretching a surface tilts its normals the other way, hence the division; neither width
        // may be 0.
        void Ring(Vector2 point, Vector2 normal, float sine, float cosine) =>
            Corner(new(point.X * cosine * widthX, point.Y, point.X * sine * widthZ), new(normal.X * cosine / widthX, normal.Y, normal.X * sine / widthZ));
    }

    /// <summary>Stands upright on its base.</summary>
    public void Cylinder(float radius, float bottom, float top, float bevel, int sides) => Cylinder(radius, radius, bottom, top, bevel, sides);

    /// <summary>
    /// An even bevel agrees with the wall and the cap by about 0.71, above 0.5, so both its rims
    /// are smoothed. With bevel 0 the cap and the wall agree by 0 and keep a sharp edge.
    /// </summary>
    public void Cylinder(float lowRadius, float highRadius, float bottom, float top, float bevel, int sides) =>
        Lathe([new(0, bottom), new(lowRadius - bevel, bottom), new(lowRadius, bottom + bevel), new(highRadius, top - bevel), new(highRadius - bevel, top), new(0, top)], sides, hard: 0.5f);

    /// <summary>Stands upright; the ends include the round caps.</summary>
    public void Capsule(float lowRadius, float highRadius, float bottom, float top, int sides, int rings = 5, float widthX = 1, float widthZ = 1)
    {
        // The low cap fills the first rings + 1 points and the high cap the rest; the strip
        // between them is the straight side. The caps need top - bottom to be at least both radii
        // together, or the profile would run back down.
        Span<Vector2> profile = stackalloc Vector2[rings * 2 + 2];
        for (var i = 0; i <= rings; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.PI / 2 / rings);
            profile[i] = new(lowRadius * sine, bottom + lowRadius - lowRadius * cosine);
            profile[rings + 1 + i] = new(highRadius * cosine, top - highRadius + highRadius * sine);
        }
        // The cosine of a rounded quarter turn is not quite 0, and the tips should lie exactly on
        // the axis.
        profile[0].X = profile[^1].X = 0;
        Lathe(profile, sides, widthX, widthZ, 0.3f);
    }

    /// <summary>A convex outline in x and y, drawn out from near to far, with soft rims.</summary>
    public void Extrude(ReadOnlySpan<Vector2> outline, float near, float far, float bevel = 0)
    {
        var count = outline.Length;
        // Twice the signed area: its sign tells which way the outline runs, so the facings point
        // outwards for both. An outline without area has no outside.
        var area = 0f;
        for (var i = 0; i < count; i++)
            area += outline[i].X * outline[(i + 1) % count].Y - outline[(i + 1) % count].X * outline[i].Y;
        Span<Vector2> facing = stackalloc Vector2[count];
        Span<Vector2> inner = stackalloc Vector2[count];
        for (var i = 0; i < count; i++)
        {
            var way = outline[(i + 1) % count] - outline[i];
            facing[i] = Vector2.Normalize(new Vector2(way.Y, -way.X) * MathF.Sign(area));
        }
        for (var i = 0; i < count; i++)
        {
            var middle = Vector2.Normalize(facing[(i + count - 1) % count] + facing[i]);
            // Moves the corner in along its bisector until both edges have moved by the bevel: at
            // a right angle that is 1.41 bevels. The lower limit of 0.3 keeps sharp corners from
            // travelling more than 3.3 bevels.
            inner[i] = outline[i] - middle * (bevel / MathF.Max(0.3f, Vector2.Dot(middle, facing[i])));
        }
        foreach (var way in (ReadOnlySpan<int>)[-1, 1])
        {
            // The rim is the flat end and the edge is where the wall starts, so far - near has to
            // leave room for two bevels.
            var (rim, edge) = way < 0 ? (near, near + bevel) : (far, far - bevel);
            var normal = new Vector3(0, 0, way);
            var first = _vertices.Count;
            foreach (var point in inner)
                Corner(new(point, rim), normal);
            // A fan from the first corner covers the outline only because it is convex.
            for (var i = 1; i + 1 < count; i++)
                Triangle(first, first + i, first + i + 1);
            for (var i = 0; i < count && bevel > 0; i++)
            {
                var next = (i + 1) % count;
                var side = new Vector3(facing[i], 0);
                // The normals run from the cap's to the wall's across the strip, which makes the
                // rim look soft.
                Quad(Corner(new(inner[i], rim), normal), Corner(new(inner[next], rim), normal), Corner(new(outline[next], edge), side), Corner(new(outline[i], edge), side));
            }
        }
        for (var i = 0; i < count; i++)
        {
            var next = (i + 1) % count;
            Quad(new(outline[i], near + bevel), new(outline[next], near + bevel), new(outline[next], far - bevel), new(outline[i], far - bevel), new Vector3(facing[i], 0));
        }
    }

    /// <summary>A leafy blob or a smooth ball; its colour runs from bottom to top.</summary>
    /// <param name="bumps">Height of the bumps as a share of the size.</param>
    /// <param name="detail">-1, 0, 1, 2 for 12, 48, 108, 300 triangles.</param>
    /// <param name="lift">Turns the normals upwards, for clouds that are bright all over.</param>
    public void Blob(Vector3 center, Vector3 radius, float bumps, MeshPaint bottom, MeshPaint top, int seed = 1, int detail = 2, float lift = 0)
    {
        // The blob is a cube of six grids pushed out to a ball, with cells * cells squares to a
        // face.
        var cells = detail switch { < 0 => 1, 0 => 2, 1 => 3, _ => 5 };
        for (var face = 0; face < 6; face++)
        {
            var first = _vertices.Count;
            for (var row = 0; row <= cells; row++)
                for (var column = 0; column <= cells; column++)
                {
                    var way = Vector3.Normalize(Turned(face / 2, face % 2 * 2 - 1, Slope(column), Slope(row)));
                    // Depends on the direction alone, so corners that two faces share move alike
                    // and no gap opens. It stays within 1.6 either way: bumps of 0.1 change the
                    // size by at most 16 percent.
                    var bump = MathF.Sin(way.X * 5 + seed) * MathF.Sin(way.Y * 4.3f + seed * 1.7f) + 0.6f * MathF.Sin(way.Z * 6.1f + seed * 2.3f);
                    Paint = MeshPaint.Mix(bottom, top, way.Y * 0.5f + 0.5f);
                    // The normal is that of the smooth ellipsoid; the bumps do not tilt it. No
                    // radius may be 0.
                    Corner(center + way * radius * (1 + bumps * bump), Vector3.Normalize(way / radius) + new Vector3(0, lift, 0));
                }
            Grid(first, cells, cells);
        }

        float Slope(int i) => MathF.Tan((i * 2f / cells - 1) * MathF.PI / 4);
    }

    public void Ball(Vector3 center, float radius, MeshPaint paint, int detail = 1) => Blob(center, new(radius), 0, paint, paint, 1, detail);

    /// <summary>A straight bar from one point to another.</summary>
    public void Beam(Vector3 from, Vector3 to, float thickness, MeshPaint paint)
    {
        var way = to - from;
        var length = way.Length();
        // Leaves before Paint is touched, and before a direction is asked of a vector without
        // length.
        if (length < 0.01f)
            return;
        Paint = paint;
        var cell = LargestCell;
        // Keeps Quad from cutting the thin bar into cells; the old value returns at the end.
        LargestCell = float.PositiveInfinity;
        var turn = Matrix4x4.CreateFromQuaternion(Angles.Facing(way, Vector3.UnitY));
        // The box is long in z, and the turn lays that along the way before the middle is moved
        // into place. It reaches 0.2 of the thickness past each point.
        using (At(turn * Matrix4x4.CreateTranslation((from + to) / 2)))
            Box(default, new(thickness, thickness, length + thickness * 0.4f), thickness * 0.3f);
        LargestCell = cell;
    }

    /// <summary>A round cord that bends through these points; its ends are round.</summary>
    public void Cord(ReadOnlySpan<Vector3> points, float radius, int sides)
    {
        var first = _vertices.Count;
        var rings = 0;
        // Needs at least two points, and neighbours must differ. The starting axis is one the
        // first stretch does not run along.
        var across = MathF.Abs(Vector3.Normalize(points[1] - points[0]).Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY;
        for (var i = 0; i < points.Length; i++)
        {
            // An inner point takes the direction from its neighbour before to its neighbour after,
            // so the ring halves the bend.
            var way = Vector3.Normalize(points[Math.Min(i + 1, points.Length - 1)] - points[Math.Max(i - 1, 0)]);
            // Carried on from ring to ring, less its part along the new direction, so the cord
            // bends without twisting.
            across = Vector3.Normalize(across - way * Vector3.Dot(across, way));
            // The end points get three rings each for their caps: four points make 3 + 1 + 1 + 3 =
            // 8 rings.
            ReadOnlySpan<float> slices = i == 0 ? [-1, -0.7f, 0] : i == points.Length - 1 ? [0, 0.7f, 1] : [0];
            foreach (var slice in slices)
                Ring(points[i], way, slice);
        }
        for (var ring = 0; ring + 1 < rings; ring++)
            for (var side = 0; side < sides; side++)
            {
                var (at, next) = (first + ring * sides, (side + 1) % sides);
                Quad(at + side, at + next, at + sides + next, at + sides + side);
            }

        // Slices of a ball around the point: the widest is 0, its ends are -1 and 1.
        void Ring(Vector3 point, Vector3 way, float slice)
        {
            // At -1 and 1 the ring shrinks to a point one radius beyond the end of the cord.
            var wide = MathF.Sqrt(1 - slice * slice);
            for (var side = 0; side < sides; side++)
            {
                var (sine, cosine) = MathF.SinCos(side * MathF.Tau / sides);
                var normal = (across * cosine + Vector3.Cross(way, across) * sine) * wide + way * slice;
                Corner(point + normal * radius, normal);
            }
            rings++;
        }
    }

    /// <summary>Five points in the plane of x and y, as thick as its depth.</summary>
    public void Star(float radius, float depth)
    {
        // A whole star is not convex, as Extrude requires, so it is made of five kites from the
        // middle to a tip.
        for (var i = 0; i < 5; i++)
            Extrude([Vector2.Zero, StarPoint(i - 0.5f, radius * 0.48f), StarPoint(i, radius), StarPoint(i + 0.5f, radius * 0.48f)], -depth / 2, depth / 2, depth / 8);
    }

    /// <summary>Only the two faces of a star, each so far from the middle: for what is small and many.</summary>
    public void FlatStar(float radius, float away)
    {
        // The sign of z also turns the normal outwards, so away must not be 0.
        foreach (var z in (ReadOnlySpan<float>)[-away, away])
            for (var i = 0; i < 5; i++)
                Quad(new(0, 0, z), new(StarPoint(i - 0.5f, radius * 0.48f), z), new(StarPoint(i, radius), z), new(StarPoint(i + 0.5f, radius * 0.48f), z), Vector3.UnitZ * z);
    }

    private static Vector2 StarPoint(float place, float radius)
    {
        // Place 0 is the tip at the top and each whole step is a fifth of a turn; halves are the
        // notches between tips.
        var (sine, cosine) = MathF.SinCos(MathF.PI / 2 + place * MathF.Tau / 5);
        return new Vector2(cosine, sine) * radius;
    }
}
