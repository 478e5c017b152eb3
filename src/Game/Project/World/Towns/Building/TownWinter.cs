/*
 * Shapes a snowed-in town out of mesh primitives drawn through a TownSite. Build picks the builder
 * for a winter prop by its kind, while Solids gives the collision boxes for the same strings, so a
 * new kind belongs in both. Floor and Slide take over ground and tracks only where they apply, and
 * answer false otherwise. The builders share site.Body, whose Paint holds for the lathes, quads
 * and cylinders that follow, so it is set before the shape. LetItSnow comes last, since it reads
 * the baked openness of vertices already drawn.
 */
namespace Vorn.Project;

/// <summary>What a town looks like under snow: white on all that looks up, firs, lanterns on strings, and a bear who keeps the light.</summary>
internal static class TownWinter
{
    private const int Snow = 0xf3f7ff;
    private const int Red = 0xd9413a;

    /// <summary>Ice shines a little by itself, and nothing that shines is snowed up.</summary>
    public static readonly Dictionary<string, MeshPaint> Colors = new()
    {
        ["snow"] = 0xe8f0fb,
        ["ice"] = new(Color.Hex(0x8fd3ea), 0.1f, ByDay: true),
    };

    /// <summary>Of lanterns on strings: warm means "here".</summary>
    public static readonly int[] Papers = [0xff8a4a, 0xffc24a, 0xff6f61, 0xffe08a];

    /// <summary>
    /// False means that the kind is unknown here and nothing was drawn. The builders work around
    /// the local origin, so the body has to stand at the prop's place before the call.
    /// </summary>
    public static bool Build(TownSite site, string kind)
    {
        switch (kind)
        {
            case "snowlight": SnowLight(site); return true;
            case "snowman": Snowman(site); return true;
            case "sledge": Sledge(site); return true;
            case "bear": Bear(site); return true;
            default: return false;
        }
    }

    /// <summary>Middle and size of what bodies meet.</summary>
    public static (Vector3 Center, Vector3 Size)[] Solids(string kind) => kind switch
    {
        "snowlight" => [(new(0, 0.4f, 0), new(0.9f, 0.8f, 0.9f))],
        "snowman" => [(new(0, 0.9f, 0), new(1, 1.8f, 1))],
        "sledge" => [(new(0, 0.25f, 0), new(0.8f, 0.5f, 1.6f))],
        "bear" => [(new(0, 2.6f, 0.4f), new(5.6f, 5.2f, 4.6f)), (new(0, 6.9f, 0), new(3.4f, 3.4f, 3.2f)), (new(0, 1.2f, -2.8f), new(5.4f, 2.4f, 2.6f))],
        _ => [],
    };

    /// <summary>Walls of snow bricks as in a snow castle, and ice with the traces of many skates.</summary>
    public static bool Floor(TownSite site, TownSolid floor)
    {
        // Other colours are left undrawn, and false tells the caller so.
        if (floor.Color is not ("snow" or "ice"))
            return false;
        var isIce = floor.Color == "ice";
        TownWalls.Sides(site, floor, isIce ? 0x7fb4d6 : 0xb9cbec, isSoft: isIce);
        var paint = Colors[floor.Color];
        TownFloors.Ground(site, floor.Min, floor.Max, floor.Max.Y, isIce ? 4 : 2, paint, isIce ? MeshPaint.Mix(paint, 0x5fb0d8, 0.3f) : paint.Lighter(0.2f));
        if (isIce)
            Skate(site, floor);
        site.Body.Occluder(floor.Min, floor.Max);
        return true;
    }

    /// <summary>Long arcs, thin as a blade.</summary>
    private static void Skate(TownSite site, TownSolid ice)
    {
        var dice = site.Dice;
        site.Body.Paint = new MeshPaint(Color.Hex(0xd9f3fb), 0.14f, ByDay: true);
        // One trace for each 14 square units, rounded up: a rink of 10 by 14 gets 10, one of 3 by
        // 5 gets 2.
        for (var i = 0; i < ice.Size.X * ice.Size.Z / 14; i++)
        {
            // The 1 in the middle keeps the start on the top face, and the small lift keeps the
            // trace from lying in the same plane as the ice.
            var at = ice.Min + ice.Size * new Vector3(dice.NextSingle(), 1, dice.NextSingle()) + new Vector3(0, 0.012f, 0);
            // The bend is at most a quarter radian for each piece either way, so nine pieces of
            // 0.75 make an arc up to 6.75 long that turns by no more than 2 radians from first to
            // last.
            var (way, bend) = (dice.NextSingle() * MathF.Tau, (dice.NextSingle() - 0.5f) * 0.5f);
            for (var piece = 0; piece < 9; piece++, way += bend)
            {
                var (sine, cosine) = MathF.SinCos(way);
                var next = at + new Vector3(cosine, 0, sine) * 0.75f;
                // Tested before the piece is drawn, so a trace stops short of the edge instead of
                // hanging over it.
                if (next.X < ice.Min.X || next.X > ice.Max.X || next.Z < ice.Min.Z || next.Z > ice.Max.Z)
                    break;
                var side = new Vector3(-sine, 0, cosine) * 0.03f;
                site.Body.Quad(at - side, next - side, next + side, at + side, Vector3.UnitY);
                at = next;
            }
        }
    }

    /// <summary>What elsewhere is a blue rail is a slide of ice here; its middle is ridden.</summary>
    public static bool Slide(TownSite site, TownTrack track)
    {
        // Only a rail with no speed of its own becomes ice; for other tracks false is answered
        // before anything is drawn.
        if (track.Kind != "rail" || track.Speed > 0)
            return false;
        const float Half = 0.42f;
        var (body, points) = (site.Body, track.Points);
        // The body is shared with the rest of the town, so the old threshold is put back at the
        // end; otherwise later shapes would be built with the infinite one.
        var leastOccluder = body.LeastOccluder;
        body.LeastOccluder = float.PositiveInfinity;
        // Starts above the 6 asked for below, so the very first point may get a post.
        var sincePost = 9f;
        for (var i = 0; i + 1 < points.Count; i++)
        {
            // Both ends take their side from SideAt, so one piece ends on the same two corners
            // where the next begins, and bends show no gap.
            var (a, b, sideA, sideB) = (points[i], points[i + 1], SideAt(i), SideAt(i + 1));
            body.Paint = new MeshPaint(Color.Hex(i % 2 == 0 ? 0x8fdcf5 : 0xa6e6f8), 0.3f, ByDay: true);
            body.Quad(a - sideA, b - sideB, b + sideB, a + sideA, Vector3.UnitY);
            body.Paint = 0x6fa8d8;
            var under = new Vector3(0, -0.12f, 0);
            body.Quad(a - sideA + under, b - sideB + under, b + sideB + under, a + sideA + under, -Vector3.UnitY);
            foreach (var edge in (ReadOnlySpan<int>)[-1, 1])
                body.Beam(a + sideA * edge, b + sideB * edge, 0.2f, new MeshPaint(Color.Hex(Snow), 0.1f, ByDay: true));
            sincePost += Vector3.Distance(a, b);
            // Where the ground is missing or nearer than 0.3, the count runs on and the next point
            // tries again. With points 2 apart and a post at point 0, the sum reaches 2, 4, 6 and
            // then 8 at point 4, which gets the next post.
            if (sincePost > 6 && site.Ground.HeightBelow(a.X, a.Z, a.Y) is { } ground && a.Y - ground > 0.3f)
            {
                body.Beam(a with { Y = ground }, a + under, 0.22f, 0x9fb8dc);
                sincePost = 0;
            }
        }
        body.LeastOccluder = leastOccluder;
        return true;

        Vector3 SideAt(int i)
        {
            // The direction runs from the point before to the point after, which halves the angle
            // at a bend; at the two ends the point itself stands in for the missing neighbour. The
            // cross product with up keeps the slide level from side to side, and needs a direction
            // that is not vertical.
            var way = points[Math.Min(i + 1, points.Count - 1)] - points[Math.Max(i - 1, 0)];
            return Vector3.Normalize(Vector3.Cross(way, Vector3.UnitY)) * Half;
        }
    }

    /// <summary>After the light is baked: where little sky is seen, little snow falls.</summary>
    public static void LetItSnow(TownSite site)
    {
        site.Body.Repaint(Cover);
        site.Detail.Repaint(Cover);

        // Answers the new colour of a vertex, or null where no snow lies.
        static Color? Cover(MeshVertex corner, Color color)
        {
            // Hills on the horizon are white down to their feet.
            if (new Vector2(corner.Position.X, corner.Position.Z).Length() > 100)
                return Color.Lerp(Color.Hex(0x8fa4d6), Color.Hex(Snow), corner.Normal.Y * 0.6f + 0.4f);
            // Both must hold, facing up and seeing sky, as either factor at zero clears the snow.
            // A slope with a normal of 0.625 upward under open sky gets 1 * 0.5, half a cover;
            // steeper than about 63 degrees it gets none.
            var lies = Step(0.45f, 0.8f, corner.Normal.Y) * Step(0.3f, 0.62f, corner.Openness);
            if (lies <= 0)
                return null;
            // Trodden here, fresh there.
            var at = corner.Position;
            // Two slow waves over the position, together between 0 and 1, so that the full cover
            // varies from 78 to 100 percent. Being a function of the place alone, it gives
            // vertices that meet at one point the same tone.
            var fresh = 0.5f + 0.25f * MathF.Sin(at.X * 0.31f + at.Z * 0.17f) + 0.25f * MathF.Sin(at.Z * 0.43f - at.X * 0.11f + at.Y);
            return Color.Lerp(color, Color.Hex(Snow), lies * (0.78f + 0.22f * fresh));
        }

        static float Step(float from, float to, float value)
        {
            // Clamped first, then eased, so the edge of the snow has no hard start or end: a
            // quarter of the way gives 0.16, half gives 0.5.
            var share = Math.Clamp((value - from) / (to - from), 0, 1);
            return share * share * (3 - 2 * share);
        }
    }

    /// <summary>
    /// Draws around the local origin, so the caller moves the body to the lantern's middle first.
    /// </summary>
    private static void Lantern(MeshBuilder body, float radius, Color paper)
    {
        // Brightest where the candle stands, with a rib of bamboo between each two bands.
        const int Bands = 7;
        // Above a radius of 1 the lantern is seen large: it gets a rounder outline, and the ribs
        // further down.
        var sides = radius > 1 ? 28 : 12;
        for (var band = 0; band < Bands; band++)
        {
            var (low, high) = (OnPaper(band / (float)Bands), OnPaper((band + 1f) / Bands));
            // Distance from the brightest height, as a share of the whole. Band 3 is 0.03 away and
            // glows at 0.93, the top band is 0.46 away and glows at 0.63.
            var away = MathF.Abs(band - Bands * 0.4f) / Bands;
            body.Paint = new MeshPaint(Color.Lerp(Color.Lerp(paper, Color.Hex(0xfff0b8), 0.45f), paper, away * 2.4f), 0.95f - away * 0.7f, ByDay: true);
            body.Lathe([low, high], sides, hard: 0.2f);
            if (radius > 1)
                body.Lathe([high + new Vector2(0, -0.02f), high + new Vector2(0.035f, 0), high + new Vector2(0, 0.02f)], sides);
        }
        body.Paint = 0x7a3a2a;
        // The paper ends open at 0.41 of the radius, so caps of 0.5 close it above and below.
        body.Cylinder(radius * 0.5f, radius * 0.9f, radius * 1.08f, 0.01f, 10);
        body.Cylinder(radius * 0.5f, -radius * 1.08f, -radius * 0.9f, 0.01f, 10);
        body.Beam(new(0, -radius * 1.05f, 0), new(0, -radius * 1.5f, 0), 0.1f * radius, TownColors.Gold);

        Vector2 OnPaper(float share)
        {
            // The angle runs from -1.15 to 1.15, and dividing by the sine of 1.15 makes the ends
            // land at exactly 0.98 of the radius below and above the middle.
            var angle = (share - 0.5f) * 2.3f;
            return new(radius * MathF.Cos(angle), radius * 0.98f * MathF.Sin(angle) / MathF.Sin(1.15f));
        }
    }

    /// <summary>Three storeys of branches.</summary>
    public static void Fir(TownSite site, Vector3 at)
    {
        var dice = site.Dice;
        // Size and turn take two throws of the site's dice; another throw here would change
        // whatever is drawn from them afterwards.
        var size = 0.85f + dice.NextSingle() * 0.5f;
        using (site.At(at, yaw: dice.NextSingle() * 360))
        {
            var body = site.Body;
            body.Paint = new MeshPaint(Color.Hex(TownColors.DarkWood), Opens: true);
            body.Cylinder(0.22f * size, 0.16f * size, 0, 1.3f * size, 0.03f, 9);
            for (var storey = 0; storey < 4; storey++)
            {
                // Four cones, with bases 0.95 apart and 1.55 high before scaling, so each reaches
                // into the one above it and no trunk shows between. The radius shrinks from 1.45
                // to 0.49.
                var (low, radius) = ((0.85f + storey * 0.95f) * size, (1.45f - storey * 0.32f) * size);
                body.Paint = new MeshPaint(Color.Lerp(Color.Hex(0x1f5f55), Color.Hex(0x3f8f74), storey / 3f), Opens: true);
                body.Lathe([new(0.1f, low + 0.16f * size), new(radius, low), new(radius * 0.42f, low + 0.75f * size), new(0.02f, low + 1.55f * size), new(0, low + 1.55f * size)], 10, hard: 0.5f);
                // Snow lies on the outer half of each storey.
                body.Paint = new MeshPaint(Color.Hex(Snow), Opens: true);
                // Lies just outside the branches: at 0.8 of the radius they are about 0.26 high
                // and the snow 0.34, before scaling. Lowered further, it would sink into the
                // green.
                body.Lathe([new(radius * 1.01f, low + 0.02f), new(radius * 0.8f, low + 0.34f * size), new(radius * 0.55f, low + 0.6f * size)], 10, hard: 0.5f);
            }
            body.Occluder(new Vector3(-0.8f, 0.9f, -0.8f) * size, new Vector3(0.8f, 3.6f, 0.8f) * size);
        }
    }

    /// <summary>A little tower of snowballs with a candle in it, as children build them.</summary>
    private static void SnowLight(TownSite site)
    {
        var body = site.Body;
        body.Ball(new(0, 0.3f, 0), 0.27f, new MeshPaint(Color.Hex(0xffb14a), 1, ByDay: true), 1);
        // The last ring is a single ball of radius 0, which closes the top on the axis.
        ReadOnlySpan<(int Count, float Radius, float Y)> rings = [(8, 0.42f, 0.12f), (7, 0.33f, 0.34f), (5, 0.22f, 0.55f), (1, 0, 0.74f)];
        foreach (var (count, radius, y) in rings)
            for (var i = 0; i < count; i++)
            {
                // Adding the height turns each ring by another part of its step, so the balls do
                // not stand in columns: 5 degrees for the lowest ring, 17 for the next.
                var (sine, cosine) = MathF.SinCos((i + y) * MathF.Tau / count);
                // Warm and glowing near the candle, almost pure snow at the top, where 0.74 * 1.35
                // is about 1.
                body.Ball(new(radius * cosine, y, radius * sine), 0.135f, new MeshPaint(Color.Lerp(Color.Hex(0xff9d4a), Color.Hex(Snow), y * 1.35f), 0.42f * (1 - y), ByDay: true), 1);
            }
        // The glow is kept outside the body's local space, so the spot above the candle is carried
        // over by its place.
        site.Glows.Add(Vector3.Transform(new(0, 1.1f, 0), body.Place));
    }

    private static void Snowman(TownSite site)
    {
        var body = site.Body;
        body.Blob(new(0, 0.5f, 0), new(0.62f, 0.56f, 0.62f), 0.02f, 0xcfdcf0, Snow, 1);
        body.Blob(new(0, 1.28f, 0), new(0.44f, 0.42f, 0.44f), 0.02f, 0xdbe6f6, Snow, 2);
        body.Blob(new(0, 1.9f, 0), new(0.33f, 0.32f, 0.33f), 0.02f, 0xe2ebf8, Snow, 3);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            body.Ball(new(side * 0.12f, 1.98f, -0.29f), 0.045f, TownColors.Tyre, 0);
            body.Beam(new(side * 0.36f, 1.4f, 0), new(side * 0.95f, 1.85f, -0.1f), 0.05f, TownColors.DarkWood);
        }
        // A lathe grows along its own Y, so the pitch lays the carrot forward to -Z, where the
        // eyes are.
        using (body.At(0, 1.88f, -0.3f, pitch: -90))
        {
            body.Paint = 0xf2853c;
            body.Lathe([new(0.06f, 0), new(0, 0.34f)], 8);
        }
        // The small step in Z lets the buttons follow the belly as it curves back towards the
        // neck.
        for (var i = 0; i < 3; i++)
            body.Ball(new(0, 1.1f + i * 0.17f, -0.43f + i * 0.015f), 0.04f, TownColors.Tyre, 0);
        body.Paint = Red;
        using (body.At(0, 1.6f, 0))
            body.Lathe([new(0.3f, -0.08f), new(0.4f, 0), new(0.3f, 0.1f)], 16, hard: 0.2f);
        using (body.At(0, 2.12f, 0, pitch: 8))
        {
            body.Paint = 0x40568c;
            body.Lathe([new(0.3f, 0), new(0.27f, 0.2f), new(0.12f, 0.33f), new(0, 0.36f)], 14, hard: 0.2f);
            body.Ball(new(0, 0.42f, 0), 0.1f, TownColors.Gold, 1);
        }
    }

    private static void Sledge(TownSite site)
    {
        var body = site.Body;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            body.Beam(new(side * 0.3f, 0.06f, 0.75f), new(side * 0.3f, 0.06f, -0.55f), 0.06f, TownColors.Steel);
            // The runner bends up at the -Z end, which makes that the front.
            body.Beam(new(side * 0.3f, 0.06f, -0.55f), new(side * 0.3f, 0.4f, -0.85f), 0.06f, TownColors.Steel);
            body.Beam(new(side * 0.3f, 0.06f, 0.4f), new(side * 0.3f, 0.34f, 0.4f), 0.05f, TownColors.Wood);
            body.Beam(new(side * 0.3f, 0.06f, -0.3f), new(side * 0.3f, 0.34f, -0.3f), 0.05f, TownColors.Wood);
        }
        // Slats 0.18 apart and 0.15 wide leave gaps of 0.03, and the four lie evenly about the
        // middle.
        for (var i = 0; i < 4; i++)
            body.Box(-0.27f + i * 0.18f, 0.38f, 0, 0.15f, 0.05f, 1.5f, 0.02f, i % 2 == 0 ? Red : 0xc98d5a);
    }

    /// <summary>She sits on the hill and holds the great lantern: seen from every street, and never in a hurry.</summary>
    private static void Bear(TownSite site)
    {
        const int Fur = 0xfff4e2, Shade = 0xd8d3e4, Dark = 0x2a2438;
        var body = site.Body;
        body.Blob(new(0, 2.9f, 0.4f), new(3.1f, 3.2f, 2.7f), 0.012f, Shade, Fur, 4, 3);
        // The pale belly reaches to -2.6 while the body ends at -2.3, so it shows in front; set
        // further back, it would vanish inside the fur.
        body.Blob(new(0, 2.7f, -1.1f), new(2.2f, 2.3f, 1.5f), 0, 0xf2e2cc, 0xfffaf0, 4, 2);
        body.Blob(new(0, 7, 0), new(2.1f, 1.85f, 1.9f), 0.01f, Shade, Fur, 5, 3);
        body.Blob(new(0, 6.55f, -1.65f), new(0.95f, 0.7f, 0.75f), 0, 0xfffaf0, 0xffffff, 1, 2);
        body.Blob(new(0, 6.85f, -2.35f), new(0.34f, 0.25f, 0.2f), 0, Dark, Dark, 1, 2);
        body.Beam(new(0, 6.62f, -2.36f), new(0, 6.35f, -2.33f), 0.07f, Dark);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            body.Beam(new(0, 6.35f, -2.33f), new(side * 0.3f, 6.22f, -2.22f), 0.07f, Dark);
            // Eyes that smile, and red cheeks.
            for (var i = 0; i < 4; i++)
                body.Beam(Eye(side, i), Eye(side, i + 1), 0.11f, Dark);
            body.Blob(new(side * 1.35f, 6.6f, -1.38f), new(0.34f, 0.24f, 0.14f), 0, 0xff9f90, 0xff9f90, 1, 1);
            body.Blob(new(side * 1.5f, 8.35f, 0.1f), new(0.62f, 0.66f, 0.4f), 0, Shade, Fur, 1, 2);
            body.Blob(new(side * 1.5f, 8.3f, -0.22f), new(0.36f, 0.4f, 0.16f), 0, 0xffb9a8, 0xffc9ba, 1, 1);
            // Paws around the lantern, feet to the town.
            body.Blob(new(side * 2.5f, 4.1f, -1.2f), new(0.95f, 1.5f, 1.1f), 0, Shade, Fur, 6, 2);
            // The paws are at the lantern's height of 3.3 and reach inward to 0.9, inside its
            // radius of 1.35, so they seem to hold it. Move them and the lantern together.
            body.Blob(new(side * 1.75f, 3.3f, -2.7f), new(0.85f, 0.75f, 1.1f), 0, Shade, Fur, 7, 2);
            body.Blob(new(side * 2, 0.95f, -2.6f), new(1.15f, 1.05f, 1.35f), 0, Shade, Fur, 8, 2);
            body.Blob(new(side * 2, 1, -3.78f), new(0.62f, 0.58f, 0.24f), 0, 0xffb9a8, 0xffc9ba, 1, 1);
        }
        // A scarf, and a hat that somebody must have knitted for weeks.
        for (var stripe = 0; stripe < 3; stripe++)
        {
            body.Paint = stripe == 1 ? TownColors.Trim : Red;
            // Rings 0.3 apart that reach about 0.2 up and down overlap, so no fur shows between
            // the stripes.
            using (body.At(0, 5.15f + stripe * 0.3f, 0.05f))
                body.Lathe([new(1.6f, -0.2f), new(2.15f - stripe * 0.1f, 0), new(1.6f, 0.22f)], 24, widthZ: 0.9f, hard: 0.2f);
        }
        body.Box(1.5f, 4.3f, -2.1f, 0.75f, 1.7f, 0.25f, 0.1f, Red);
        using (body.At(0, 8.15f, 0.15f, pitch: -6))
        {
            body.Paint = Red;
            body.Lathe([new(1.55f, 0.25f), new(1.42f, 1.05f), new(0.8f, 1.75f), new(0, 1.95f)], 24, hard: 0.2f);
            body.Paint = TownColors.Trim;
            body.Lathe([new(1.45f, 0), new(1.78f, 0.1f), new(1.78f, 0.5f), new(1.45f, 0.6f)], 24, hard: 0.3f);
            body.Blob(new(0, 2.25f, 0), new(0.62f, 0.62f, 0.62f), 0.07f, TownColors.Trim, 0xffffff, 3, 2);
        }
        using (site.At(0, 3.3f, -3.5f))
            Lantern(body, 1.35f, Color.Hex(0xffb13e));
        // Three glows in a row before her spread the lantern's light over a width of 12 instead of
        // one spot.
        foreach (var x in (ReadOnlySpan<int>)[-6, 0, 6])
            site.Glows.Add(Vector3.Transform(new(x, 4.5f, -6), body.Place));
        // Two plain boxes, meeting at 5.4, stand for body and head; both stay inside the fur.
        body.Occluder(new(-2.4f, 0, -1.6f), new(2.4f, 5.4f, 2.4f));
        body.Occluder(new(-1.6f, 5.4f, -1.3f), new(1.6f, 8.6f, 1.5f));

        // Five points from 0 to 4 make an arch: the ends are at 7.32 and the middle at 7.52, which
        // reads as a smiling eye. The middle also lies 0.08 further forward, following the round
        // head.
        static Vector3 Eye(int side, int i) => new(side * (0.86f + (i - 2) * 0.14f), 7.32f + 0.2f * MathF.Sin(i * MathF.PI / 4), -1.68f + 0.04f * MathF.Abs(i - 2));
    }
}
