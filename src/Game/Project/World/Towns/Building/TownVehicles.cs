/*
 * Fills the box of a TownSolid with scrap cars, buses or tyres, so that what one sees ends where
 * the box ends. The height is divided by a usual height per item, rounded to a whole count of at
 * least one, and the items are stretched to fit. Each is built in its own frame from site.At,
 * standing on y = 0. Cars and buses are modelled along z and turned when the box is longer in x.
 * The stacks also add occluders, so the view is blocked where they stand.
 */
namespace Vorn.Project;

/// <summary>Buses, cars and tyres of the yard, stacked as high as their boxes: they are its hills and stairs.</summary>
internal static class TownVehicles
{
    /// <summary>A scrap car as large as its box, for yards where cars are steps.</summary>
    public static void OldCars(TownSite site, TownSolid solid, MeshPaint paint)
    {
        var alongX = solid.Size.X > solid.Size.Z;
        var (length, width) = alongX ? (solid.Size.X, solid.Size.Z) : (solid.Size.Z, solid.Size.X);
        // A stack of cars stands in one box: each is 1.5 high.
        var cars = Math.Max(1, (int)MathF.Round(solid.Size.Y / 1.5f));
        // A box 4 high gives 2.67, rounded to three cars of 1.33 each.
        var height = solid.Size.Y / cars;
        for (var car = 0; car < cars; car++)
        {
            // The lowest car keeps the caller's paint. The others go by solid.Line, so the same
            // solid gets the same colours each time.
            var own = car == 0 ? paint : TownColors.Pick(TownColors.Accents, solid.Line + car);
            using (site.At(solid.Center.X, solid.Min.Y + car * height, solid.Center.Z, yaw: alongX ? 90 : 0))
            {
                var body = site.Body;
                body.Box(0, height * 0.36f, 0, width, height * 0.5f, length, 0.14f, own);
                // Reaches from 0.56 to exactly 1.0 of the height: it sinks into the body below and
                // carries the next car without a gap.
                body.Box(0, height * 0.78f, 0, width * 0.92f, height * 0.44f, length * 0.8f, 0.1f, own.Lighter(0.3f));
                // Wider than the cabin but shorter, so the glass shows only along the sides.
                body.Box(0, height * 0.76f, 0, width * 0.95f, height * 0.26f, length * 0.66f, 0.04f, 0x3c6c8c);
                foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                    foreach (var end in (ReadOnlySpan<int>)[-1, 1])
                        using (site.At(side * width * 0.47f, height * 0.2f, end * length * 0.32f, roll: 90))
                        {
                            site.Detail.Paint = TownColors.Tyre;
                            site.Detail.Cylinder(height * 0.21f, -0.12f, 0.12f, 0.05f, 14);
                        }
                body.Occluder(new(-width / 2, 0, -length / 2), new(width / 2, height, length / 2));
            }
        }
    }

    /// <summary>One on top of the other, each 3 m high.</summary>
    public static void Buses(TownSite site, TownSolid solid, MeshPaint paint)
    {
        var alongX = solid.Size.X > solid.Size.Z;
        var (length, width) = alongX ? (solid.Size.X, solid.Size.Z) : (solid.Size.Z, solid.Size.X);
        // A box 7 high gives 2.33, so two buses of 3.5.
        var buses = Math.Max(1, (int)MathF.Round(solid.Size.Y / 3));
        var height = solid.Size.Y / buses;
        for (var bus = 0; bus < buses; bus++)
            using (site.At(solid.Center.X, solid.Min.Y + bus * height, solid.Center.Z, yaw: alongX ? 90 : 0))
                Bus(site, length, width, height, bus == 0 ? paint : TownColors.Pick(TownColors.Accents, solid.Line + bus));
    }

    /// <summary>
    /// Expects the frame of one bus, with its foot at y = 0 and its front towards +z.
    /// </summary>
    private static void Bus(TownSite site, float length, float width, float height, MeshPaint paint)
    {
        var body = site.Body;
        // The limit on cells is meant for the large hull alone, and is lifted right after it.
        body.LargestCell = 2.5f;
        body.Box(0, height * 0.54f, 0, width, height * 0.9f, length, 0.22f, paint);
        body.LargestCell = float.PositiveInfinity;
        body.Box(0, height * 0.38f, 0, width + 0.06f, 0.2f, length + 0.02f, 0.04f, TownColors.Trim);
        // Leaves 0.7 free at either end. A bus of 11 gets (int)(9.6 / 1.5) = 6 windows. Below a
        // length of 2.9 there are none, and the loop that divides by their number does not run.
        var windows = (int)((length - 1.4f) / 1.5f);
        for (var i = 0; i < windows; i++)
        {
            // The windows share the free length evenly: for a bus of 11 they are 1.6 apart, from
            // -4 to 4.
            var z = -length / 2 + 0.7f + (length - 1.4f) / windows * (i + 0.5f);
            // Every third pair of windows is lit, the same on both sides, and the length decides
            // where the count begins. At length 11 these are pairs 1 and 4.
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                body.Box(side * width / 2, height * 0.66f, z, 0.08f, height * 0.3f, 1.15f, 0.03f, new MeshPaint(Color.Hex(0x3c6c8c), (i + (int)length) % 3 == 0 ? 0.6f : 0));
        }
        foreach (var end in (ReadOnlySpan<int>)[-1, 1])
        {
            body.Box(0, height * 0.66f, end * length / 2, width * 0.8f, height * 0.34f, 0.08f, 0.03f, 0x3c6c8c);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                // Pale lamps mark the front at +z, red ones the back.
                body.Box(side * width * 0.36f, height * 0.28f, end * length / 2, 0.36f, 0.24f, 0.1f, 0.03f, end > 0 ? new MeshPaint(Color.Hex(0xfff0c0), 0.7f) : 0xe03a30);
                using (site.At(side * width * 0.46f, 0.46f, end * length * 0.32f, roll: 90))
                {
                    body.Paint = TownColors.Tyre;
                    body.Cylinder(0.46f, -0.2f, 0.2f, 0.08f, 16);
                    site.Detail.Paint = 0xd8d2c6;
                    // Reaches 0.04 beyond the tyre on each face, or the hub would be hidden in it.
                    site.Detail.Cylinder(0.22f, -0.24f, 0.24f, 0.03f, 12);
                }
            }
        }
        // The lowest 0.2 stay open, since one can look through between the wheels.
        body.Occluder(new(-width / 2, 0.2f, -length / 2), new(width / 2, height, length / 2));
    }

    /// <summary>Half a metre each, with a band of colour here and there.</summary>
    public static void Tyres(TownSite site, TownSolid solid)
    {
        var (body, radius) = (site.Body, solid.Radius);
        // Counts in steps of 0.75: a box 2 high holds three tyres of 0.67.
        var count = Math.Max(1, (int)MathF.Round(solid.Size.Y / 0.75f));
        var height = solid.Size.Y / count;
        for (var i = 0; i < count; i++)
        {
            // Tyres lie up to 0.08 off the middle along each axis, but the top one stays centred,
            // so that the lid fits it.
            var shift = i == count - 1 ? 0 : MathF.Sin(i * 2.3f + solid.Line) * 0.08f;
            using (site.At(solid.Center.X + shift, solid.Min.Y + i * height, solid.Center.Z - shift))
            {
                body.Paint = i % 2 == 0 ? 0x3a3b48 : 0x44465a;
                var (inner, edge) = (radius * 0.5f, radius * 0.9f);
                // The profile runs from the lower inner edge round the tread to the upper one. The
                // hole stays open, half as wide as the tyre.
                body.Lathe([new(inner, 0.02f), new(edge, 0), new(radius, height * 0.2f), new(radius, height * 0.8f), new(edge, height), new(inner, height - 0.02f)], 22, hard: 0.5f);
                // The second, fifth, eighth tyre and so on: a single one has no band. The band
                // lies 0.01 outside the tread so that it shows.
                if (i % 3 == 1)
                {
                    site.Detail.Paint = TownColors.Pick(TownColors.Accents, i + solid.Line);
                    site.Detail.Lathe([new(radius + 0.01f, height * 0.42f), new(radius + 0.01f, height * 0.58f)], 22);
                }
            }
        }
        // A lid to stand on.
        body.Paint = 0xd9a05c;
        // Its top lies level with the top of the box, and at 0.62 of the radius it covers the hole
        // of 0.5.
        using (site.At(solid.Center with { Y = solid.Max.Y - 0.1f }))
            body.Cylinder(radius * 0.62f, 0, 0.1f, 0.03f, 20);
        // A square of half width 0.7 has its corners at 0.99 of the radius, so it stays inside the
        // round stack.
        var half = new Vector3(radius * 0.7f, solid.Size.Y / 2, radius * 0.7f);
        body.Occluder(solid.Center - half, solid.Center + half);
    }
}
