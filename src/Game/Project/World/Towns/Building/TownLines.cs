/*
 * Hangs flags, lanterns or washing on a sagging line between two points. Build turns the line into
 * a function from a share of its length, 0 to 1, to a point, and hands it to the method for the
 * line's kind, which places cords and goods by it. Cloth goes through Piece, which writes into
 * each corner how far the wind may move it. Slack stands apart: it draws a plain hanging cord for
 * callers elsewhere and has its own measure of sag.
 */
namespace Vorn.Project;

/// <summary>What people hang between their houses: flags, paper lanterns, the washing. The wind moves it.</summary>
internal static class TownLines
{
    private static readonly int[] Linen = [TownColors.Trim, 0xf29fa6, 0x5fa8dc, 0xf7c548, 0xa8dcc0, 0xd9b8f0, 0xf2784b];

    /// <summary>
    /// Needs at least two points and uses the first two. For washing they must differ in X or Z, as
    /// the direction along the line is normalized without its height.
    /// </summary>
    public static void Build(TownSite site, TownTrack line)
    {
        var (from, to) = (line.Points[0], line.Points[1]);
        var length = Vector3.Distance(from, to);
        // Long ones are pulled tighter: they would hang into the children's faces.
        var sag = MathF.Min(length * (line.Kind == "washing" ? 0.16f : 0.37f), 4);
        // Made from the ends, so a line keeps its look from build to build while others differ. It
        // must not be negative, because Lanterns uses it in an index.
        var number = (int)MathF.Abs(from.X * 3 + from.Z * 5 + to.Y);
        switch (line.Kind)
        {
            case "bunting": Flags(site, OnLine, length); break;
            case "lanterns": Lanterns(site, OnLine, length, number); break;
            // Any other kind lands here too, but with the deeper sag, since that is chosen by the
            // name "washing".
            default: Washing(site, OnLine, length, Vector3.Normalize((to - from) with { Y = 0 }), number); break;
        }

        Vector3 OnLine(float t) => Vector3.Lerp(from, to, t) - new Vector3(0, sag * t * (1 - t), 0);
    }

    /// <summary>A cord or a chain between two posts.</summary>
    public static void Slack(MeshBuilder body, Vector3 from, Vector3 to, float sag, MeshPaint paint)
    {
        Span<Vector3> points = stackalloc Vector3[7];
        for (var i = 0; i < points.Length; i++)
        {
            var share = i / (points.Length - 1f);
            // The factor 4 makes sag the true depth in the middle, unlike in Build: at a share of
            // 0.5, 4 * 0.5 * 0.5 is 1. Seven points put one exactly there.
            points[i] = Vector3.Lerp(from, to, share) - new Vector3(0, 4 * sag * share * (1 - share), 0);
        }
        body.Paint = paint;
        body.Cord(points, radius: 0.03f, sides: 5);
    }

    /// <summary>Little flags, and a bulb between each two.</summary>
    private static void Flags(TownSite site, Func<float, Vector3> onLine, float length)
    {
        var flags = Math.Max(4, (int)(length / 0.85f));
        for (var i = 0; i < flags; i++)
        {
            var (a, b) = (onLine(i / (float)flags), onLine((i + 1f) / flags));
            Cord(site, a, b);
            site.Detail.Ball(b - new Vector3(0, 0.07f, 0), 0.08f, new MeshPaint(Color.Hex(0xffe9b8), 1), -1);
            var paint = (MeshPaint)TownColors.Pick(TownColors.Accents, i);
            // The third and fourth corners are the same point, which Piece takes as a triangle.
            // The flag leaves a tenth free at both ends, where the bulbs hang.
            Piece(site.Cloth, a + (b - a) * 0.1f, a + (b - a) * 0.9f, (a + b) / 2 - new Vector3(0, 0.6f, 0), (a + b) / 2 - new Vector3(0, 0.6f, 0), paint, 0.03f, 0.6f);
        }
        site.Glows.Add(onLine(0.5f) - new Vector3(0, 1, 0));
    }

    /// <summary>Each in its own colour, which it keeps at night.</summary>
    private static void Lanterns(TownSite site, Func<float, Vector3> onLine, float length, int number)
    {
        ReadOnlySpan<int> colors = site.Plan.HasSnow ? TownWinter.Papers : [0xffb03a, 0xff6a7a, 0xc98af0, 0x5fd0d8, 0xffe06a];
        var count = Math.Max(3, (int)(length / 1.7f));
        for (var i = 0; i < count; i++)
        {
            var (a, b) = (onLine(i / (float)count), onLine((i + 1f) / count));
            Cord(site, a, b);
            // Lanterns hang at the joints between spans, so the last span gives its cord and no
            // lantern at the far post: 10 long makes 5 spans and 4 lanterns.
            if (i == count - 1)
                break;
            var paint = new MeshPaint(Color.Hex(colors[(i + number) % colors.Length]), 0.42f, ByDay: true);
            var size = 0.85f + (i + number) % 3 * 0.2f;
            // The drop grows with the size, so the top of the paper stays 0.12 times the size
            // below the cord.
            using (site.At(b - new Vector3(0, 0.36f * size, 0)))
            {
                site.Body.Paint = paint;
                site.Body.Lathe([new(0.09f * size, -0.24f * size), new(0.23f * size, -0.12f * size), new(0.23f * size, 0.12f * size), new(0.09f * size, 0.24f * size)], 12, hard: 0);
                // Rims above and below, and a tassel.
                site.Detail.Paint = 0x6a3f52;
                foreach (var end in (ReadOnlySpan<float>)[-0.27f, 0.22f])
                    site.Detail.Lathe([new(0.1f * size, end * size), new(0.1f * size, (end + 0.05f) * size)], 8);
                site.Detail.Box(0, -0.38f * size, 0, 0.035f, 0.2f * size, 0.035f, 0, 0xffc52e);
            }
        }
        site.Glows.Add(onLine(0.3f) - new Vector3(0, 0.8f, 0));
        site.Glows.Add(onLine(0.7f) - new Vector3(0, 0.8f, 0));
    }

    private static void Washing(TownSite site, Func<float, Vector3> onLine, float length, Vector3 along, int number)
    {
        Cord(site, onLine(0), onLine(0.5f));
        Cord(site, onLine(0.5f), onLine(1));
        var cloth = site.Cloth;
        // Distance along the line where the next piece begins; each case moves it on by the room
        // its piece takes. Lines of 1.9 or less stay empty. Starting i at number lets lines begin
        // with different pieces.
        var at = 0.5f;
        for (var i = number; at < length - 1.4f; i++)
        {
            var paint = (MeshPaint)TownColors.Pick(Linen, i * 3 + number);
            var middle = onLine((at + 0.5f) / length);
            switch (i % 5)
            {
                case 0: // a shirt
                    Sheet(middle, 0.62f, 0.85f, paint);
                    foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                        Piece(cloth, middle + along * side * 0.3f, middle + along * side * 0.3f - new Vector3(0, 0.3f, 0), middle + along * side * 0.62f - new Vector3(0, 0.52f, 0), middle + along * side * 0.6f - new Vector3(0, 0.2f, 0), paint.Lighter(0.12f), 0.15f, 0.4f);
                    // The sleeves reach 0.62 to both sides, 1.24 together, which leaves a small
                    // gap before the next piece.
                    at += 1.35f;
                    break;
                case 1: // trousers
                    foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                        Sheet(middle + along * side * 0.16f, 0.28f, 1.05f, paint);
                    at += 0.85f;
                    break;
                case 2: // a sheet with a stripe
                    Sheet(middle + along * 0.3f, 1.5f, 1.15f, paint.Lighter(0.3f));
                    at += 1.85f;
                    break;
                case 3: // a pair of socks
                    // Pairs come five pieces apart, so i is even and odd in turn and every second
                    // pair is red.
                    foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                        Sheet(middle + along * side * 0.17f, 0.15f, 0.46f, i % 2 == 0 ? 0xe8483f : paint);
                    at += 0.7f;
                    break;
                default: // a towel
                    Sheet(middle, 0.7f, 0.7f, paint);
                    at += 0.95f;
                    break;
            }
        }

        // In two halves, so that it bends.
        void Sheet(Vector3 top, float width, float height, MeshPaint paint)
        {
            var side = along * width / 2;
            var (half, whole) = (new Vector3(0, height / 2, 0), new Vector3(0, height, 0));
            // The lower edge of this half and the upper edge of the next share the sway of 0.3.
            // With different values the wind would tear the sheet open at the fold.
            Piece(cloth, top - side, top + side, top + side - half, top - side - half, paint, 0.04f, 0.3f);
            Piece(cloth, top - side - half, top + side - half, top + side - whole, top - side - whole, paint.Darker(0.04f), 0.3f, 0.85f);
        }
    }

    /// <summary>A piece of cloth that is seen from both sides; its first two corners hang fast, the others blow.</summary>
    private static void Piece(MeshBuilder cloth, Vector3 a, Vector3 b, Vector3 c, Vector3 d, MeshPaint paint, float upper, float lower)
    {
        // The first three corners must not lie on one line, or there is no normal to find.
        var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Each side needs corners of its own, since its normal points the other way. Both are
            // tilted up a little, so they catch light from above.
            var facing = normal * side + new Vector3(0, 0.25f, 0);
            // Corners take the Paint that is set when they are made, so the upper sway has to be
            // set before the first two and the lower one before the rest.
            cloth.Paint = paint with { Sway = upper };
            var (first, second) = (cloth.Corner(a, facing), cloth.Corner(b, facing));
            cloth.Paint = paint with { Sway = lower };
            var third = cloth.Corner(c, facing);
            cloth.Triangle(first, second, third);
            if (c != d)
                cloth.Triangle(first, third, cloth.Corner(d, facing));
        }
    }

    /// <summary>
    /// A strip 0.035 high that stands on edge, made of two triangles.
    /// </summary>
    private static void Cord(TownSite site, Vector3 from, Vector3 to)
    {
        site.Body.Paint = TownColors.Trim;
        site.Body.Leaf(from, to, to + new Vector3(0, 0.035f, 0), Vector3.UnitY);
        site.Body.Leaf(from, to + new Vector3(0, 0.035f, 0), from + new Vector3(0, 0.035f, 0), Vector3.UnitY);
    }
}
