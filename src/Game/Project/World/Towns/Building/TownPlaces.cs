/*
 * Builds the fixed scenery of a town's places. Build opens a frame for each spot of a place and
 * picks a builder method by the place's kind; those methods draw in local coordinates, with the
 * ground at y = 0 and the front towards -z. They fill the mesh builders that the site carries. The
 * builder's Paint is shared state: calls that take no paint, such as Star, Lathe and Quad, depend
 * on the one set before them. Lights and moving parts go into lists of the site, with positions
 * already carried out of the local frame by body.Place.
 */
namespace Vorn.Project;

/// <summary>The scenery around places where something happens. They face -z; what moves or opens there is not built here.</summary>
internal static class TownPlaces
{
    /// <summary>
    /// A kind that has no case builds nothing and raises no error. Where a name goes on a sign, its
    /// first five characters are cut off: a shorter name throws, and one of exactly five leaves an
    /// empty text.
    /// </summary>
    public static void Build(TownSite site, TownPlace place)
    {
        foreach (var spot in place.Spots)
            using (site.Facing(spot.Side, spot.At))
                switch (place.Kind)
                {
                    case "door": Door(site, DoorColor(place.Name), place.Name[5..]); break;
                    case "gate": Gate(site, place.Name[5..]); break;
                    case "quiz": Tent(site); break;
                    case "board": Board(site); break;
                    case "gear": Shop(site, 0x2f8fd8, place.Name[5..], isFood: false); break;
                    case "food": Shop(site, 0xe8483f, place.Name[5..], isFood: true); break;
                    // The colour is the last part of Size after splitting at a comma and a space,
                    // so "5, 4, red" looks up "red"; a Size without that mark is looked up whole.
                    case "wall": Wall(site, TownColors.Find(place.Size.Split(", ")[^1])); break;
                }
    }

    /// <summary>
    /// The first match wins and case counts, so a name with both "Quay" and "Yard" gets the blue.
    /// It is given the whole name, before the sign's text is cut from it.
    /// </summary>
    private static MeshPaint DoorColor(string name) =>
        name.Contains("Quay") ? 0x2f8fd8 : name.Contains("Lanes") ? 0x8a5bc4 : name.Contains("Yard") ? 0xe8703a : 0x6a7083;

    private static void Door(TownSite site, MeshPaint paint, string name)
    {
        var body = site.Body;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            body.Box(side * 2.3f, 2.1f, 0.1f, 0.7f, 4.2f, 0.9f, 0.12f, TownColors.Trim);
            body.Ball(new(side * 2.3f, 4.5f, 0.1f), 0.45f, new MeshPaint(Color.Hex(TownColors.Gold), 0.3f), 2);
        }
        body.Box(0, 4.1f, 0.1f, 5.4f, 0.8f, 1, 0.15f, paint);
        body.Box(0, 4.1f, -0.42f, 3.6f, 0.5f, 0.08f, 0.03f, new MeshPaint(Color.Hex(0xfff3cf), 0.8f));
        body.Paint = new MeshPaint(Color.Hex(0xffd23c), 0.55f, ByDay: true);
        using (site.At(0, 5.1f, 0.1f))
            body.Star(0.55f, 0.18f);
        // The writing lies right on the front of its board: the board is centred at z = -0.42 and
        // 0.08 deep, which ends at -0.46. Whoever moves or thickens the board has to move this
        // with it, or the text sinks in or floats.
        site.Write(name, 0, 4.1f, -0.46f, 3.5f, 0.5f);
        // Open wings, and behind them the light of another place.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            using (site.At(side * 1.95f, 0, -0.3f, yaw: side * 68))
            {
                // Shifted by half its width of 1.8, the wing has one edge at local x = 0. So the
                // yaw of 68 degrees swings it about that edge, at x = 1.95 on either side, and not
                // about its middle.
                body.Box(side * -0.9f, 1.85f, 0, 1.8f, 3.7f, 0.14f, 0.05f, paint.Lighter(0.15f));
                for (var row = 0; row < 2; row++)
                    body.Box(side * -0.9f, 1 + row * 1.7f, -0.08f, 1.35f, 1.4f, 0.06f, 0.03f, MeshPaint.Mix(paint, 0x1a1030, 0.15f));
            }
        Portal(body, paint);
        // The point is local, and body.Place carries it out of this frame; the bare numbers would
        // put the light of each door at the same spot.
        site.Glows.Add(Vector3.Transform(new(0, 2, -1), body.Place));
        // The entry takes body.Place as it stands inside this using, 1.8 up and 0.1 to the front,
        // so it has to be added before the frame closes.
        using (site.At(0, 1.8f, -0.1f))
            site.Moving.Add(new("Portal", null, body.Place, default));
    }

    /// <summary>Rings that grow brighter towards the middle.</summary>
    private static void Portal(MeshBuilder body, MeshPaint paint)
    {
        ReadOnlySpan<float> sizes = [1, 0.8f, 0.6f, 0.4f, 0.2f];
        for (var i = 0; i < sizes.Length; i++)
        {
            // Each smaller shape stands 0.03 nearer to the front than the one around it, from z =
            // 0.3 down to 0.18. On one plane, or in the other order, the large ones would cover
            // the small ones.
            var (w, h, z) = (1.95f * sizes[i], 1.85f * sizes[i], 0.3f - i * 0.03f);
            body.Paint = MeshPaint.Mix(paint, 0xfff6d8, i * 0.21f).Lit(0.45f + i * 0.1f, byDay: true);
            // The first shape is a rectangle that fills the doorway, 3.9 wide and 3.7 high; the
            // others are discs. A lathe turns about the upright axis, so the pitch tips it to the
            // front. The radius is the smaller half size, which is h here: 1.48 for i = 1 and 0.37
            // for i = 4.
            if (i == 0)
                body.Quad(new(-w, 0, z), new(w, 0, z), new(w, 3.7f, z), new(-w, 3.7f, z), -Vector3.UnitZ);
            else
                using (body.At(0, 1.85f, z, pitch: -90))
                    body.Lathe([new(MathF.Min(w, h), 0), new(0, 0.001f)], 28);
        }
    }

    private static void Gate(TownSite site, string name)
    {
        var body = site.Body;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Pillars 1.6 wide at 3.9 leave a way of 6.2 between them. The beam across is 7 wide,
            // so its ends vanish in the pillars, and its underside is at 5.7 - 0.65 = 5.05.
            body.Box(side * 3.9f, 3.2f, 0, 1.6f, 6.4f, 2.16f, 0.15f, TownColors.Stone);
            using (site.At(side * 3.9f, 6.4f, 0))
            {
                body.Paint = 0x8a5bc4;
                body.Lathe([new(0, -0.12f), new(1.28f, -0.1f), new(1.3f, 0), new(0.1f, 2.2f), new(0, 2.2f)], 16);
            }
        }
        body.Box(0, 5.7f, 0, 7, 1.3f, 1.4f, 0.15f, TownColors.Stone);
        // Off the middle by 0.5 to leave room for the star: the board starts at x = -1.6, and the
        // star reaches from -2.3 to about -1.85. The writing shares the shift.
        body.Box(0.5f, 5.75f, -0.74f, 4.2f, 0.7f, 0.1f, 0.04f, new MeshPaint(Color.Hex(0xfff3cf), 0.8f));
        site.Write(name, 0.5f, 5.75f, -0.79f, 4, 0.66f);
        body.Paint = new MeshPaint(Color.Hex(0xffd23c), 0.55f, ByDay: true);
        using (site.At(-2.3f, 5.8f, -0.8f))
            body.Star(0.45f, 0.15f);
    }

    private static void Tent(TownSite site)
    {
        const int Panels = 12;
        var body = site.Body;
        // The middle of the tent lies 2.6 behind the spot, so that its open front comes close to z
        // = 0. What is drawn after this frame closes, the cord and the box beside it, counts from
        // the spot again.
        using (site.At(0, 0, 2.6f))
        {
            // Each panel is a slice of 30 degrees, made of separate sheets for outside and inside
            // because a sheet has one normal only. The roof runs from radius 2.9 at y = 2.6 up to
            // 0.02 at y = 5, with its lining a little below it.
            for (var i = 0; i < Panels; i++)
            {
                var paint = (MeshPaint)(i % 2 == 0 ? TownColors.Trim : 0xe8483f) with { Opens = true };
                body.Paint = paint;
                var angle = (i + 0.5f) * MathF.Tau / Panels;
                var outwards = new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle));
                body.Quad(At(i, 2.9f, 2.6f), At(i + 1, 2.9f, 2.6f), At(i + 1, 0.02f, 5), At(i, 0.02f, 5), Vector3.Normalize(outwards with { Y = 0.8f }));
                body.Quad(At(i, 2.9f, 2.6f), At(i + 1, 2.9f, 2.6f), At(i + 1, 2.94f, 2.3f), At(i, 2.94f, 2.3f), outwards);
                // Sun comes through the cloth, so that it is bright inside too.
                body.Paint = paint.Lit(0.35f, byDay: true);
                body.Quad(At(i, 2.7f, 2.56f), At(i + 1, 2.7f, 2.56f), At(i + 1, 0.02f, 4.9f), At(i, 0.02f, 4.9f), -Vector3.Normalize(outwards with { Y = 0.8f }));
                // The front stands open.
                if (i is 8 or 9)
                    continue;
                // Only the walls are left out at the front, as roof, hem and lining are drawn
                // before the test. Panels 8 and 9 cover 240 to 300 degrees, where the sine is
                // negative and so z points to the front; the gap is about 2.7 wide.
                body.Quad(At(i, 2.66f, 0), At(i + 1, 2.66f, 0), At(i + 1, 2.7f, 2.6f), At(i, 2.7f, 2.6f), -outwards);
                // The lining left its lit paint behind, so the plain one is set again for the
                // outer wall.
                body.Paint = paint;
                body.Quad(At(i, 2.7f, 0), At(i + 1, 2.7f, 0), At(i + 1, 2.75f, 2.65f), At(i, 2.75f, 2.65f), outwards);
            }
            body.Paint = new MeshPaint(Color.Hex(0xffd23c), 0.6f, ByDay: true);
            using (site.At(0, 5.5f, 0))
                body.Star(0.7f, 0.22f);
            body.Occluder(new(-2, 2.9f, -2), new(2, 4, 2));
            site.Glows.Add(Vector3.Transform(new(0, 2.3f, -1.5f), body.Place));
        }
        Cord(body);
        body.Box(3.4f, 0.5f, 0, 1.3f, 1, 1.3f, 0.1f, 0x8a5bc4);
        body.Box(3.4f, 1.05f, 0, 1.5f, 0.14f, 1.5f, 0.05f, TownColors.Gold);

        // A corner on a ring about the tent's axis. Neighbours share corners, as panel i ends
        // where i + 1 starts, and number 12 comes round to number 0.
        static Vector3 At(int panel, float radius, float y)
        {
            var (sine, cosine) = MathF.SinCos(panel * MathF.Tau / Panels);
            return new(radius * cosine, y, radius * sine);
        }
    }

    /// <summary>Across the open front: the stage belongs to the host, and inside there is nothing to see but cloth.</summary>
    private static void Cord(MeshBuilder body)
    {
        // Fits the gap in the tent's wall, whose edges lie at about x = 1.35 on either side. A
        // change to the panels or the radius there needs a new value here.
        const float Half = 1.32f, Front = -0.28f;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            using (body.At(side * Half, 0, Front))
            {
                body.Paint = TownColors.Gold;
                body.Lathe([new(0.17f, 0), new(0.17f, 0.05f), new(0.05f, 0.1f), new(0.05f, 0.78f), new(0.1f, 0.84f), new(0, 0.94f)], 12);
            }
        TownLines.Slack(body, new(-Half, 0.74f, Front), new(Half, 0.74f, Front), 0.24f, 0x8a5bc4);
    }

    private static void Board(TownSite site)
    {
        var body = site.Body;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            body.Box(side * 2.9f, 2.4f, 0.2f, 0.3f, 4.8f, 0.3f, 0.05f, TownColors.Steel);
        body.Box(0, 3.2f, 0.2f, 5.6f, 3.4f, 0.3f, 0.1f, TownColors.Steel);
        for (var i = 0; i < 4; i++)
        {
            body.Box(-0.3f, 4.3f - i * 0.72f, 0, 3.9f, 0.5f, 0.08f, 0.03f, new MeshPaint(Color.Hex(i == 0 ? TownColors.Gold : TownColors.Trim), 0.5f));
            body.Box(2.2f, 4.3f - i * 0.72f, 0, 0.6f, 0.5f, 0.08f, 0.03f, TownColors.Accents[i]);
        }
        body.Paint = new MeshPaint(Color.Hex(0xffd23c), 0.55f, ByDay: true);
        using (site.At(0, 5.5f, 0.1f))
            body.Star(0.6f, 0.2f);
    }

    /// <summary>
    /// Both kinds of shop share the counter, awning, sign and shelves. They part at the wares and
    /// at the large thing on the roof, where the first branch that fits returns.
    /// </summary>
    private static void Shop(TownSite site, MeshPaint paint, string name, bool isFood)
    {
        var body = site.Body;
        body.Box(0, 0.55f, 0, 3.6f, 1.1f, 1.6f, 0.08f, paint);
        body.Box(0, 1.2f, -0.1f, 3.9f, 0.14f, 2, 0.04f, TownColors.Trim);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            body.Beam(new(side * 1.75f, 0, 0.7f), new(side * 1.75f, 3, 0.7f), 0.14f, TownColors.Trim);
        body.Box(0, 1.9f, 0.8f, 3.6f, 2.6f, 0.2f, 0.05f, paint.Lighter(0.35f));
        // Eight stripes of 0.5 fill the awning from x = -2 to 2, with centres from -1.75 to 1.75.
        // Their top is at 2.95 + 0.06 = 3.01, and what stands on the roof starts just above that.
        for (var i = 0; i < 8; i++)
            body.Box(-2 + (i + 0.5f) * 0.5f, 2.95f, -0.2f, 0.5f, 0.12f, 2.4f, 0.03f, (i % 2 == 0 ? TownColors.Trim : paint) with { Opens = true });
        body.Occluder(new(-2, 2.9f, -1.4f), new(2, 3, 1));
        site.Glows.Add(Vector3.Transform(new(0, 2.4f, -0.9f), body.Place));
        body.Box(0, 3.3f, -1.36f, 2.7f, 0.56f, 0.1f, 0.04f, new MeshPaint(Color.Hex(0xfff3cf), 0.25f, ByDay: true, Opens: true));
        site.Write(name, 0, 3.3f, -1.41f, 2.5f, 0.5f, opens: true);
        // Shelves with what is sold, and a till.
        for (var shelf = 0; shelf < 2; shelf++)
        {
            body.Box(0, 1.75f + shelf * 0.55f, 0.6f, 3.3f, 0.06f, 0.28f, 0.02f, TownColors.Wood);
            for (var i = 0; i < 8; i++)
            {
                // Food takes two shades of brown in turn. Other wares walk through the accents,
                // and adding the shelf shifts the row by one, so that the same colour does not
                // stand above itself.
                var ware = isFood ? i % 2 == 0 ? 0xe8a04a : 0xd98a3a : TownColors.Pick(TownColors.Accents, i + shelf);
                site.Detail.Ball(new(-1.45f + i * 0.41f, 1.9f + shelf * 0.55f, 0.6f), 0.12f + i % 3 * 0.015f, ware, 0);
            }
        }
        site.Detail.Box(-1.25f, 1.4f, -0.1f, 0.42f, 0.28f, 0.4f, 0.04f, TownColors.Steel);
        site.Detail.Box(-1.25f, 1.58f, 0, 0.36f, 0.1f, 0.16f, 0.02f, new MeshPaint(Color.Hex(0xbfe8f5), 0.5f, ByDay: true));
        if (isFood)
        {
            // A bun's lid over three layers. Each layer starts 0.02 below the top of the one under
            // it (0.16 under 0.18, 0.38 under 0.4), so that no gap shows.
            body.Blob(new(0, 3.75f, 0), new(0.9f, 0.45f, 0.9f), 0, 0xe8a04a, 0xf7c87a, 2, 2);
            using (site.At(0, 3.02f, 0))
            {
                body.Paint = 0x8a4a30;
                body.Cylinder(0.86f, 0.16f, 0.4f, 0.08f, 20);
                body.Paint = 0x6cc95f;
                body.Cylinder(0.95f, 0.38f, 0.5f, 0.05f, 20);
                body.Paint = 0xf0b55e;
                body.Cylinder(0.88f, 0, 0.18f, 0.07f, 20);
            }
            return;
        }
        // The name comes without its first five characters, and case counts. "Hat" is tested
        // before "Wheels", so a name with both gets the hat.
        if (name.Contains("Hat"))
        {
            using (site.At(0, 3.02f, 0.1f, roll: 6))
            {
                body.Paint = 0x8a5bc4;
                body.Cylinder(0.95f, 0, 0.12f, 0.05f, 24);
                body.Cylinder(0.52f, 0.6f, 0.1f, 1.15f, 0.06f, 24);
                body.Paint = TownColors.Gold;
                body.Cylinder(0.56f, 0.12f, 0.34f, 0.03f, 24);
            }
            return;
        }
        if (!name.Contains("Wheels"))
        {
            // What comes with a season sells under a star.
            body.Paint = new MeshPaint(Color.Hex(0xffd23c), 0.55f, ByDay: true);
            using (site.At(0, 3.85f, 0))
                body.Star(0.8f, 0.26f);
            return;
        }
        // The roll lays the axle along x. The gold hub reaches 0.18 to both sides and the tyre
        // 0.14, so the hub stands out by 0.04.
        using (site.At(0, 3.7f, 0, roll: 90))
        {
            body.Paint = TownColors.Tyre;
            body.Cylinder(0.6f, -0.14f, 0.14f, 0.07f, 18);
            body.Paint = TownColors.Gold;
            body.Cylinder(0.35f, -0.18f, 0.18f, 0.04f, 14);
        }
    }

    /// <summary>Bricks that wait for a word: posters and paint are laid over them by the game.</summary>
    private static void Wall(TownSite site, MeshPaint paint)
    {
        // Ten rows of 0.34 start at y = 0.36, just above the stone foot that ends at 0.34, and end
        // at 3.76, below the cap. Other rows or heights have to keep within these.
        const int Rows = 10;
        const float Width = 5.2f, Height = 3.9f, BrickWidth = 0.65f, BrickHeight = 0.34f;
        var body = site.Body;
        body.Box(0, Height / 2, 0.19f, Width, Height, 0.3f, 0.04f, MeshPaint.Mix(paint, 0x2a3350, 0.22f));
        var dice = site.Dice;
        for (var row = 0; row < Rows; row++)
        {
            // Odd rows start half a brick further out, at -2.925 instead of -2.6, which gives the
            // bond. The margin of 0.05 in the loop keeps rounding from adding a ninth brick to an
            // even row.
            var left = -Width / 2 - (row % 2 == 0 ? 0 : BrickWidth / 2);
            for (var x = left; x < Width / 2 - 0.05f; x += BrickWidth)
            {
                // Bricks are cut at the wall's edges, and 0.015 on each side is left for the
                // joint. In an odd row the first would run from -2.925 to -2.275 and becomes
                // -2.585 to -2.29, a half brick; a full one is 0.62 wide.
                var (from, to) = (MathF.Max(x, -Width / 2) + 0.015f, MathF.Min(x + BrickWidth, Width / 2) - 0.015f);
                if (to - from < 0.08f)
                    continue;
                // About one brick in five leans to white, the others to dark blue, by 0 to 0.14.
                // Each brick draws twice from the dice, so one draw more or less changes the
                // bricks after it.
                var brick = MeshPaint.Mix(paint, dice.Next(5) == 0 ? 0xffffff : 0x2a3350, dice.Next(0, 5) * 0.035f);
                body.Box((from + to) / 2, 0.36f + (row + 0.5f) * BrickHeight, 0.04f, to - from, BrickHeight - 0.03f, 0.04f, 0, brick);
            }
        }
        // Who comes from behind meets a star.
        body.Box(0, Height / 2, 0.36f, Width - 0.3f, Height - 0.3f, 0.06f, 0.02f, MeshPaint.Mix(paint, 0xffffff, 0.2f));
        body.Paint = MeshPaint.Mix(paint, 0xffffff, 0.7f);
        using (site.At(0, 2.2f, 0.4f))
            body.Star(1, 0.05f);
        body.Box(0, 0.17f, 0.14f, Width + 0.3f, 0.34f, 0.5f, 0.06f, TownColors.Stone);
        body.Box(0, Height + 0.09f, 0.14f, Width + 0.4f, 0.24f, 0.62f, 0.07f, TownColors.Trim);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            using (site.At(side * 2.25f, 0, -0.42f))
            {
                body.Paint = side < 0 ? 0xe8703a : 0xf7c548;
                body.Lathe([new(0, 0), new(0.2f, 0), new(0.27f, 0.34f), new(0.31f, 0.34f), new(0.31f, 0.46f), new(0, 0.42f)], 16);
                // The seed is 2 for one pot and 4 for the other, so that the two bushes are not
                // given the same one.
                body.Blob(new(0, 0.62f, 0), new(0.34f, 0.26f, 0.34f), 0.08f, 0x2c7a4b, 0x7fca58, side + 3, 1);
                for (var flower = 0; flower < 5; flower++)
                {
                    // 1.26 is about a fifth of a full turn, so five flowers go once round the
                    // bush; odd ones sit 0.08 higher.
                    var (sine, cosine) = MathF.SinCos(flower * 1.26f);
                    site.Detail.Ball(new(0.24f * cosine, 0.74f + flower % 2 * 0.08f, 0.24f * sine), 0.06f, side < 0 ? 0xffd23c : 0xf29fa6, 0);
                }
            }
    }
}
