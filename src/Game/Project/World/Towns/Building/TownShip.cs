/*
 * Adds the ship's trimmings after TownShapes has drawn the bare box or drum. Side dresses the four
 * faces of a hull box and works from the plan's space, while Funnel expects its caller's scope to
 * stand on the axis of the drum. Both draw their slices with Orange, which faces -z in whatever
 * space is open.
 */
namespace Vorn.Project;

/// <summary>What makes the boxes and the drum of a list the ship Marmalade.</summary>
internal static class TownShip
{
    /// <summary>Portholes under a light rail, a dark foot at the water, and on the long part the name between two slices of orange.</summary>
    public static void Side(TownSite site, TownSolid hull)
    {
        var body = site.Body;
        // Without a sea in the plan the dark foot is measured from the bottom of the hull.
        var waterline = site.Plan.Sea ?? hull.Min.Y;
        foreach (var side in Enum.GetValues<TownSide>())
        {
            // The side decides, not the length: portholes and name go on the faces along x even
            // where z is longer.
            var isLong = side is TownSide.South or TownSide.North;
            var (length, depth) = isLong ? (hull.Size.X, hull.Size.Z) : (hull.Size.Z, hull.Size.X);
            using (site.Facing(side, hull.Center with { Y = 0 }))
            using (site.At(0, 0, -depth / 2))
            {
                // Band takes its negative front twice from the length, so it grows: 10 with -0.08
                // gives 10.16, and the bands of neighbouring faces meet at the corner.
                Band(hull.Max.Y - 0.3f, -0.08f, 0.3f, TownColors.Trim);
                Band(waterline + 0.35f, -0.03f, 0.9f, 0x3a3f6a);
                Band(waterline + 0.9f, -0.04f, 0.16f, TownColors.Trim);
                if (!isLong)
                    continue;
                // A hull of 12 has its holes at 1.6, 4.2, 6.8 and 9.4.
                for (var x = 1.6f; x < hull.Size.X - 1; x += 2.6f)
                    using (site.At(x - hull.Size.X / 2, hull.Max.Y - 1.25f, 0, pitch: 90))
                    {
                        body.Paint = TownColors.Trim;
                        body.Cylinder(0.42f, -0.06f, 0.06f, 0.02f, 14);
                        body.Paint = new MeshPaint(Color.Hex(0x4a8cb5), 0.8f);
                        // The pane is 0.04 longer than the ring at each end, or the ring would
                        // cover it.
                        body.Cylinder(0.28f, -0.1f, 0.1f, 0.02f, 12);
                    }
                // Board and slices span 11.2, twice 4.7 + 0.9, so shorter hulls go without them.
                if (hull.Size.X < 15)
                    continue;
                TownWindows.Ledge(body, 0, hull.Max.Y - 2.75f, -0.05f, 7, 1.25f, TownColors.Trim);
                site.Write("Marmalade", 0, hull.Max.Y - 2.75f, -0.05f, 6.6f, 1.2f);
                foreach (var end in (ReadOnlySpan<int>)[-1, 1])
                    Orange(body, end * 4.7f, hull.Max.Y - 2.75f, 0.9f);
            }

            // Round the corners.
            void Band(float y, float front, float height, MeshPaint paint) => TownWindows.Ledge(body, 0, y, front, length - front * 2, height, paint);
        }
    }

    /// <summary>A dark rim, a light band with a slice of orange to each side, and smoke.</summary>
    public static void Funnel(TownSite site, float radius, float low, float high)
    {
        // The rim ends 0.02 above the drum, so it is not level with the lid.
        foreach (var (from, to, paint) in (ReadOnlySpan<(float, float, int)>)[(high - 0.5f, high + 0.02f, 0x3a3f6a), (low + 0.7f, low + 1.9f, TownColors.Trim)])
        {
            site.Body.Paint = paint;
            site.Body.Lathe([new(radius, from), new(radius + 0.05f, from), new(radius + 0.05f, to), new(radius * 0.8f, to)], 18);
        }
        foreach (var yaw in (ReadOnlySpan<int>)[0, 90, 180, 270])
            using (site.At(0, 0, 0, yaw: yaw))
            using (site.At(0, 0, -radius - 0.06f))
                Orange(site.Body, 0, low + 1.3f, 0.5f);
        using (site.At(0, high, 0))
            site.Moving.Add(new("Smoke", null, site.Body.Place, default));
    }

    /// <summary>A slice with its peel.</summary>
    private static void Orange(MeshBuilder body, float x, float y, float radius)
    {
        // The front is -z, so each layer lies 0.01 nearer to the viewer than the one before.
        using (body.At(x, y, -0.02f))
        {
            body.Paint = 0xff9a2e;
            body.Disc(radius, 0);
            body.Paint = 0xfff0c8;
            body.Disc(radius * 0.88f, -0.01f);
            body.Paint = 0xffb03a;
            for (var i = 0; i < 8; i++)
            {
                var (sine, cosine) = MathF.SinCos(i * MathF.Tau / 8);
                var (way, beside) = (new Vector3(cosine, sine, 0) * radius, new Vector3(-sine, cosine, 0) * radius);
                var z = new Vector3(0, 0, -0.02f);
                // A segment spreads about 18 degrees to each side of its middle, out of 22.5,
                // which leaves pale lines between them.
                body.Quad(way * 0.12f + z, way * 0.76f + beside * 0.25f + z, way * 0.82f + z, way * 0.76f - beside * 0.25f + z, -Vector3.UnitZ);
            }
        }
    }
}
