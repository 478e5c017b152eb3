/*
 * Builds a round glass house from twenty flat panes, three of which are left out for the doorway.
 * Walls and Roof draw what is seen, AddSolid makes the matching shape for collisions, and
 * IsDoorway tests a direction against the same opening. Walls and AddSolid both place their panes
 * through YawOf and the pane constants, so they agree only as long as neither gets its own
 * numbers. Frames are set at height 0 because the solids' lower and upper edges are used as
 * absolute heights.
 */
namespace Vorn.Project;

/// <summary>Round houses of glass, full of plants. They let the sun in by day and shine like a lamp at night.</summary>
internal static class TownGlass
{
    public const string RoofName = "Glass roof";

    /// <summary>Of its wall.</summary>
    public const float Thickness = 0.3f;

    /// <summary>All around, and how many of them the doorway takes.</summary>
    private const int Panes = 20, OpenPanes = 3;

    /// <summary>What one sees through the panes, from the floor to the eaves: leaves, then the sky on the glass.</summary>
    private static readonly (float Share, int Color)[] Bands = [(0, 0x2a7a52), (0.3f, 0x4fb07a), (0.55f, 0x93dcc0), (0.72f, 0xd4f6f2), (1, 0x8fd4ee)];

    private static MeshPaint Shine(int color) => new(Color.Hex(color), 0.3f, ByDay: true);

    /// <param name="away">From the middle of the house.</param>
    public static bool IsDoorway(TownSolid drum, Vector2 away)
    {
        var (sine, cosine) = MathF.SinCos(TownSite.YawOf(drum.Side) * MathF.PI / 180);
        // True within 27 degrees of the doorway's middle. Scaling the cosine by the length spares
        // a division, so the exact middle of the house gives 0 > 0, which is false, instead of
        // NaN. At distance 10 the limit is about 8.91.
        return Vector2.Dot(away, new(-sine, -cosine)) > away.Length() * MathF.Cos(OpenPanes * MathF.PI / Panes);
    }

    /// <summary>What bodies meet, from inside and from outside.</summary>
    public static void AddSolid(MeshBuilder mesh, TownSolid solid)
    {
        var (low, high, inner) = (solid.Min.Y, solid.Max.Y, solid.Radius - Thickness);
        // A roof is one closed ring of glass without a doorway: out along the eaves, up to the
        // tip, down by the thickness and back along the inside.
        if (solid.Kind == "cone")
        {
            using (mesh.At(solid.Center with { Y = 0 }))
                mesh.Lathe([new(inner, low), new(solid.Radius, low), new(0, high), new(0, high - Thickness), new(inner, low)], Panes);
            return;
        }
        for (var pane = 0; pane < Panes - OpenPanes; pane++)
            using (mesh.At(solid.Center with { Y = 0 }, yaw: YawOf(solid, pane)))
                mesh.Box(new(0, (low + high) / 2, -(solid.Radius + inner) / 2 * MathF.Cos(MathF.PI / Panes)), new(2 * solid.Radius * MathF.Sin(MathF.PI / Panes), high - low, Thickness));
    }

    public static void Walls(TownSite site, TownSolid drum)
    {
        const float Foot = 0.7f, Eaves = 0.45f;
        var (body, radius, low, high) = (site.Body, drum.Radius, drum.Min.Y, drum.Max.Y);
        var half = radius * MathF.Sin(MathF.PI / Panes);
        for (var pane = 0; pane < Panes - OpenPanes; pane++)
            using (site.At(drum.Center with { Y = 0 }, yaw: YawOf(drum, pane)))
            using (site.At(0, 0, -radius * MathF.Cos(MathF.PI / Panes)))
            {
                body.Paint = ((MeshPaint)TownColors.Stone).Of(Grain.Brick);
                body.Face(0, low + Foot / 2, -0.05f, half * 2 + 0.02f, Foot);
                Glass(body, half * 2, low + Foot, high - Eaves, pane);
                Plant(body, half, low + Foot, high - low - Foot - Eaves, pane);
                TownWindows.Ledge(body, 0, low + Foot, -0.14f, half * 2 + 0.04f, 0.16f, TownColors.Trim);
                TownWindows.Ledge(body, 0, low + (high - low) * 0.62f, -0.06f, half * 2, 0.1f, TownColors.Trim);
                TownWindows.Ledge(body, 0, high - Eaves / 2, -0.16f, half * 2 + 0.06f, Eaves, TownColors.Trim);
                // Drawn at one edge only, since the next pane's post would otherwise stand on the
                // same joint.
                TownWindows.Ledge(body, half, (low + high) / 2, -0.1f, 0.16f, high - low, TownColors.Trim);
                // Steps in by the wall's thickness and turns round, so the inner face is drawn
                // with the same outward -z. Its glass runs up to the top, as there is no eaves
                // board inside, and the shifted seed gives other plants than outside.
                using (site.At(0, 0, Thickness, yaw: 180))
                {
                    body.Paint = ((MeshPaint)TownColors.Stone).Of(Grain.Brick);
                    body.Face(0, low + Foot / 2, 0, half * 2, Foot);
                    Glass(body, half * 2, low + Foot, high, pane);
                    Plant(body, half, low + Foot, high - low - Foot, pane + 3);
                    TownWindows.Ledge(body, 0, low + Foot, -0.1f, half * 2, 0.12f, TownColors.Trim);
                    TownWindows.Ledge(body, 0, low + (high - low) * 0.62f, -0.05f, half * 2, 0.08f, TownColors.Trim);
                    TownWindows.Ledge(body, half - 0.05f, (low + high) / 2, -0.08f, 0.14f, high - low, TownColors.Trim);
                }
            }
        // One light in the middle of the house and four around it, 1.5 beyond the wall.
        site.Glows.Add(drum.Center with { Y = low + 3 });
        foreach (var way in (ReadOnlySpan<Vector3>)[new(-1, 0, 0), new(0, 0, -1), new(0, 0, 1), new(1, 0, 0)])
            site.Glows.Add(drum.Center with { Y = low + 2.5f } + way * (radius + 1.5f));
    }

    /// <summary>Panes that run together under a golden ball. It lets the sun in, so it stands apart from what casts shadows.</summary>
    public static void Roof(TownSite site, TownSolid cone) => site.AddMoving(RoofName, default, roof =>
    {
        var (radius, low, high) = (cone.Radius, cone.Min.Y, cone.Max.Y);
        // The middle rings lie slightly outside a straight cone, 0.72 instead of 0.7 of the radius
        // at 30 percent of the height, which rounds the roof. It stops at radius 0.25, and the
        // ball closes the hole.
        ReadOnlySpan<(float Radius, float Y)> profile = [(radius, low), (radius * 0.72f, float.Lerp(low, high, 0.3f)), (radius * 0.4f, float.Lerp(low, high, 0.62f)), (0.25f, high)];
        ReadOnlySpan<int> colors = [0xbdeef4, 0x8fd4ee, 0xd9f7f4, 0xa6e0ee];
        for (var ring = 0; ring + 1 < profile.Length; ring++)
            for (var pane = 0; pane < Panes; pane++)
            {
                var ((r, y), (nextR, nextY)) = (profile[ring], profile[ring + 1]);
                // Rise times outwards plus run times up is at right angles to the slope, taken at
                // the middle of the pane.
                var normal = Vector3.Normalize(On(pane + 0.5f, 1, 0) * (nextY - y) + new Vector3(0, r - nextR, 0));
                // Every pane is drawn twice with opposite normals, so the roof can be seen from
                // inside too.
                foreach (var side in (ReadOnlySpan<int>)[1, -1])
                {
                    // Twenty panes divide evenly by four colours, so the pattern closes around the
                    // ring; the shift by two keeps panes above each other different.
                    roof.Paint = Shine(colors[(pane + ring * 2) % colors.Length]);
                    roof.Quad(On(pane, r, y), On(pane + 1, r, y), On(pane + 1, nextR, nextY), On(pane, nextR, nextY), normal * side);
                    // A white rib on every second joint.
                    roof.Paint = TownColors.Trim;
                    // Lifts the rib off the glass towards the side being drawn, so the two do not
                    // share a plane.
                    var away = normal * side * 0.06f;
                    if (pane % 2 == 0)
                        roof.Quad(On(pane - 0.05f, r, y) + away, On(pane + 0.05f, r, y) + away, On(pane + 0.09f, nextR, nextY) + away, On(pane - 0.09f, nextR, nextY) + away, normal * side);
                }
            }
        roof.Ball(new(0, high + 0.35f, 0), 0.55f, new MeshPaint(Color.Hex(TownColors.Gold), 0.3f, ByDay: true));

        static Vector3 On(float pane, float radius, float y)
        {
            var (sine, cosine) = MathF.SinCos(pane * MathF.Tau / Panes);
            return new(radius * cosine, y, radius * sine);
        }
    }, cone.Center with { Y = 0 });

    /// <summary>From one side of the doorway round to the other.</summary>
    private static float YawOf(TownSolid drum, int pane) => TownSite.YawOf(drum.Side) + (pane + (OpenPanes + 1) / 2f) * 360 / Panes;

    private static void Glass(MeshBuilder body, float width, float low, float high, int seed)
    {
        for (var i = 0; i + 1 < Bands.Length; i++)
        {
            // The sky lies aslant on the glass, each pane a little different.
            var (y, nextY) = (float.Lerp(low, high, Bands[i].Share), float.Lerp(low, high, Bands[i + 1].Share));
            // Inner borders tilt by 0.18, 0.28 or 0.38, and a strip's upper tilt equals the next
            // one's lower tilt, so they meet. The lowest and highest borders stay level to fit the
            // frame.
            var (slant, nextSlant) = (i == 0 ? 0 : 0.18f + seed % 3 * 0.1f, i + 2 == Bands.Length ? 0 : 0.18f + seed % 3 * 0.1f);
            body.Paint = Shine(Bands[i].Color);
            // Corners take the paint set at the time they are made. The lower two must therefore
            // come before the change of paint, which makes the colour run from one band into the
            // next.
            var (a, b) = (body.Corner(new(-width / 2, y - slant, 0), -Vector3.UnitZ), body.Corner(new(width / 2, y + slant, 0), -Vector3.UnitZ));
            body.Paint = Shine(Bands[i + 1].Color);
            body.Quad(a, b, body.Corner(new(width / 2, nextY + nextSlant, 0), -Vector3.UnitZ), body.Corner(new(-width / 2, nextY - nextSlant, 0), -Vector3.UnitZ));
        }
    }

    /// <summary>Broad leaves that lean apart, and a blossom.</summary>
    private static void Plant(MeshBuilder body, float half, float foot, float height, int seed)
    {
        ReadOnlySpan<int> greens = [0x1f6a48, 0x3a9a5c, 0x6cc95f, 0x2c8a6a];
        ReadOnlySpan<int> blossoms = [0xff7a9a, 0xffd84a, 0xff9a5c, 0xd9a0f0];
        // The remainder runs from 0 to 4, so plants fill 45 to 85 percent of the height; seed 1
        // gives 2 and thus 65 percent.
        var top = height * (0.45f + seed * 7 % 5 * 0.1f);
        for (var i = 0; i < 5; i++)
        {
            // Leans from -0.84 to 0.84, which keeps the tips within 0.8 of half the pane, and the
            // outer leaves end lower than the middle one.
            var lean = (i - 2) * 0.42f;
            var (root, tip) = (new Vector3(lean * 0.1f, foot, -0.015f), new Vector3(lean * half * 0.95f, foot + top * (1 - MathF.Abs(lean) * 0.35f), -0.015f));
            // At right angles to the leaf, this sets its half width, used 60 percent of the way
            // up, where the leaf is broadest.
            var side = Vector3.Normalize(new(tip.Y - root.Y, root.X - tip.X, 0)) * half * 0.17f;
            body.Paint = Shine(greens[(i + seed) % greens.Length]);
            body.Quad(root, Vector3.Lerp(root, tip, 0.6f) + side, tip, Vector3.Lerp(root, tip, 0.6f) - side, -Vector3.UnitZ);
        }
        body.Paint = Shine(blossoms[seed % blossoms.Length]);
        // An even seed puts the blossom on the left and an odd one on the right, a little before
        // the leaves so that they do not cover it.
        body.Face(half * 0.35f * (seed % 2 * 2 - 1), foot + top * 0.75f, -0.03f, 0.26f, 0.26f);
    }
}
