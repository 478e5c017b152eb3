/*
 * Builds one prop for each call of Build, which picks by the kind's name and draws about the
 * origin of the frame that the caller has set. Still props go straight into the site's Body and
 * Detail builders. Those that sway get a builder of their own from AddMoving and are drawn in a
 * callback, and some only leave an entry with their place in site.Moving. Kinds without a case
 * here are offered to two other builders before the name is refused. Awning and Basin are open to
 * other code, so changes to them reach beyond the props.
 */
namespace Vorn.Project;

/// <summary>Things that the lists name as props. They face -z.</summary>
internal static class TownProps
{
    /// <summary>What there is to name. <see cref="TownGiants"/> and <see cref="TownWinter"/> build some of them.</summary>
    public static readonly string[] Kinds =
    [
        "balloon", "barrels", "bear", "bench", "blocks", "boat", "cafe", "car", "cat", "clock", "crane", "dinghy", "fish", "flags", "fountain", "heron", "hopscotch", "kettle", "laundry",
        "magnet", "nets", "oak", "otto", "pigeons", "planter", "postbox", "ropes", "rosette", "sails", "scrap", "sign", "sledge", "snowlight", "snowman", "stall", "statue",
    ];

    /// <summary>
    /// Build does not consult Kinds, so a new prop needs its name there and a case here or in one
    /// of the builders that default asks. The position does not move anything; it only yields
    /// numbers for colour and variety.
    /// </summary>
    public static void Build(TownSite site, string kind, Vector3 at)
    {
        var body = site.Body;
        // The same position gives the same accent at each build: x = 4 and z = -2 make 12 - 2 =
        // 10. The absolute value keeps the index from going negative.
        MeshPaint accent = TownColors.Pick(TownColors.Accents, (int)MathF.Abs(at.X * 3 + at.Z));
        switch (kind)
        {
            case "bench": Bench(body); break;
            case "stall": Stall(site, accent); break;
            case "car": TownStreet.Car(site, accent); break;
            case "boat": Ferry(site); break;
            case "balloon": Balloon(site); break;
            case "dinghy":
                // Drawn into the builder that AddMoving hands over and not into site.Body, which
                // would leave the hull standing still.
                site.AddMoving("Dinghy", new(Bob: 0.08f, Sway: 3), boat => Hull(boat, 1.7f, 0.8f, 0.6f, accent));
                break;
            case "flags": Line(site, "bunting", new(0, 0, -14)); break;
            case "fountain": Fountain(site); break;
            case "clock": Clock(body); break;
            case "laundry":
                // The frame moves 5 to one side and the line runs 10 back, from x = -5 to 5, so
                // the washing hangs centred on the prop.
                using (site.At(-5, 0, 0))
                    Line(site, "washing", new(10, 0, 0));
                break;
            case "cat": TownPets.Cat(site, (int)MathF.Abs(at.X * 7 + at.Z)); break;
            case "pigeons": site.Moving.Add(new("Pigeons", null, body.Place, default)); break;
            case "blocks": Blocks(body); break;
            case "hopscotch": Hopscotch(body); break;
            case "rosette": Rosette(body); break;
            case "scrap": Scrap(site); break;
            case "sign": TownSigns.Build(site); break;
            case "planter" or "cafe" or "barrels" or "ropes" or "nets" or "postbox" or "statue": TownFurniture.Build(site, kind, accent, (int)MathF.Abs(at.X + at.Z)); break;
            default:
                // The second builder is asked only if the first returns false. When both do, the
                // name is unknown, and the exception stops the build instead of leaving a gap.
                if (!TownGiants.Build(site, kind) && !TownWinter.Build(site, kind))
                    throw new FormatException($"there is no prop {kind}.");
                break;
        }
    }

    private static void Bench(MeshBuilder body)
    {
        const int Board = 0xd08a4e;
        for (var i = 0; i < 4; i++)
            body.Box(0, 0.48f, -0.45f + i * 0.15f, 1.9f, 0.06f, 0.12f, 0.02f, Board);
        for (var i = 0; i < 3; i++)
            body.Box(0, 0.68f + i * 0.16f, 0.12f, 1.9f, 0.12f, 0.06f, 0.02f, Board);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            body.Box(side * 0.75f, 0.23f, -0.2f, 0.09f, 0.46f, 0.5f, 0.03f, TownColors.Iron);
            body.Box(side * 0.75f, 0.7f, 0.17f, 0.07f, 0.6f, 0.05f, 0.02f, TownColors.Iron);
        }
        body.Occluder(new(-0.9f, 0.4f, -0.5f), new(0.9f, 0.5f, 0.1f));
    }

    private static void Stall(TownSite site, MeshPaint accent)
    {
        var body = site.Body;
        body.Box(0, 0.5f, 0, 2.8f, 1, 1.4f, 0.06f, TownColors.Wood);
        // The wares have a radius of 0.2 and their middle at 1.1, while the counter ends at 1. So
        // they sink in by 0.1 and seem to rest on it.
        for (var i = 0; i < 7; i++)
            for (var row = 0; row < 2; row++)
                site.Detail.Ball(new(-1.2f + i * 0.4f, 1.1f, -0.35f + row * 0.45f), 0.2f, TownColors.Pick(TownColors.Accents, i + row), 0);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            foreach (var end in (ReadOnlySpan<int>)[-1, 1])
                body.Beam(new(side * 1.35f, 0, end * 0.65f), new(side * 1.35f, 2.4f, end * 0.65f), 0.09f, TownColors.Trim);
        Awning(body, 3, 2.45f, 2, accent);
    }

    /// <summary>Six stripes over a counter.</summary>
    public static void Awning(MeshBuilder body, float width, float y, float depth, MeshPaint accent)
    {
        // A width of 3 gives stripes of 0.5 with centres from -1.25 to 1.25. The flap under the
        // front edge is cut to 96 percent of a stripe, which leaves slits between the flaps.
        for (var i = 0; i < 6; i++)
        {
            var paint = (i % 2 == 0 ? TownColors.Trim : accent) with { Opens = true };
            var x = -width / 2 + (i + 0.5f) * width / 6;
            body.Box(x, y, 0, width / 6, 0.12f, depth, 0.03f, paint);
            body.Box(x, y - 0.18f, -depth / 2 + 0.02f, width / 6 * 0.96f, 0.28f, 0.05f, 0.02f, paint);
        }
        body.Occluder(new(-width / 2, y - 0.06f, -depth / 2), new(width / 2, y + 0.06f, depth / 2));
    }

    private static void Ferry(TownSite site) => site.AddMoving("Boat", new(Bob: 0.1f, Sway: 1), boat =>
    {
        Hull(boat, 5.2f, 1.9f, 1.5f, 0xe8483f);
        boat.Box(0, 2.2f, -0.6f, 2.4f, 1.6f, 3, 0.2f, TownColors.Trim);
        for (var i = 0; i < 3; i++)
            boat.Box(0, 2.35f, -1.5f + i * 0.9f, 2.46f, 0.6f, 0.6f, 0.05f, new MeshPaint(Color.Hex(0x4a8cb5), 0.8f));
        boat.Box(0, 3.1f, -0.6f, 2.8f, 0.2f, 3.4f, 0.08f, 0x2f8fd8);
        using (boat.At(0, 3, -1.2f))
        {
            boat.Paint = 0xf7b32b;
            boat.Cylinder(0.5f, 0.45f, 0, 1.6f, 0.08f, 14);
        }
    });

    /// <summary>A round belly that runs out to a stem at both ends, with a light rim and a deck.</summary>
    private static void Hull(MeshBuilder boat, float length, float width, float height, MeshPaint paint)
    {
        // Length and width are half sizes, as both run from -1 to 1 times their value: the ferry's
        // 5.2 and 1.9 make a hull 10.4 long and 3.8 wide.
        const int Ribs = 14;
        // Half a rib from the keel to the rim: share of the width, share of the height.
        ReadOnlySpan<Vector2> rib = [new(0.02f, 0), new(0.45f, 0.03f), new(0.8f, 0.25f), new(0.96f, 0.62f), new(1, 1), new(0.9f, 1.02f), new(0.86f, 0.8f)];
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            for (var line = 0; line + 1 < rib.Length; line++)
            {
                // Seven points give six strips. Strips 0 to 3 climb the outside, the last of them
                // lighter; 4 is the top of the rim and 5 goes down inside it. A new point in the
                // rib shifts these numbers, here and in the test for the normal.
                boat.Paint = line >= 4 ? TownColors.Trim : line == 3 ? paint.Lighter(0.12f) : paint;
                for (var i = 0; i < Ribs; i++)
                {
                    var (a, b, c, d) = (At(i, rib[line]), At(i + 1, rib[line]), At(i + 1, rib[line + 1]), At(i, rib[line + 1]));
                    // The faces are twisted, so opposite edges are summed for one average normal.
                    // Its sign differs between the two mirrored sides, and the comparison with
                    // outwards below sets it right.
                    var normal = Vector3.Normalize(Vector3.Cross(b - a + (c - d), d - a + (c - b)));
                    // Inside the rim the faces look to the middle.
                    var outwards = line < 5 ? new Vector3(side, line == 4 ? 3 : 0, 0) : new Vector3(-side, 0, 0);
                    boat.Quad(a, b, c, d, Vector3.Dot(normal, outwards) < 0 ? -normal : normal);
                }

                Vector3 At(int i, Vector2 point)
                {
                    // Runs from -1 at one stem over 0 in the middle to 1 at the other. The belly
                    // is 1 in the middle and 0 at the stems, where both sides meet; Max keeps
                    // rounding from putting a negative number under the root. The square lifts the
                    // ends by 35 percent of the height.
                    var along = i / (float)Ribs * 2 - 1;
                    var belly = MathF.Sqrt(MathF.Max(0, 1 - MathF.Pow(MathF.Abs(along), 2.6f)));
                    return new(side * width * belly * point.X, height * (point.Y + 0.35f * along * along), along * length);
                }
            }
        boat.Paint = TownColors.Wood;
        for (var i = -5; i < 5; i++)
        {
            // Each plank fills 94 percent of its step, so a gap shows between two. The ends stay
            // within about 0.83 of the way to the stems, so the root in Deck, which has no Max,
            // gets no negative number.
            var (near, far) = (i / 6f, (i + 0.94f) / 6f);
            boat.Quad(Deck(near, -1), Deck(near, 1), Deck(far, 1), Deck(far, -1), Vector3.UnitY);
        }

        // 0.86 is the width of the rib's last point, so the planks end at the inner side of the
        // rim.
        Vector3 Deck(float along, int side) =>
            new(side * width * 0.86f * MathF.Sqrt(1 - MathF.Pow(MathF.Abs(along), 2.6f)), height * (0.82f + 0.3f * along * along), along * length);
    }

    private static void Balloon(TownSite site) => site.AddMoving("Balloon", new(Bob: 0.5f, Sway: 2), balloon =>
    {
        balloon.Blob(new(0, 9.5f, 0), new(4, 4.6f, 4), 0, 0xe8483f, TownColors.Gold);
        balloon.Box(0, 1.6f, 0, 2.2f, 1.2f, 2.2f, 0.15f, 0xb87a48);
        foreach (var x in (ReadOnlySpan<int>)[-1, 1])
            foreach (var z in (ReadOnlySpan<int>)[-1, 1])
                balloon.Beam(new(x, 2.1f, z), new(x * 2.2f, 6.4f, z * 2.2f), 0.06f, 0x7a5a40);
    });

    /// <summary>Of a fountain, from its foot over the rim to the middle. One can hop in and wade.</summary>
    public static Vector2[] Basin { get; } = [new(2.6f, 0), new(2.6f, 0.5f), new(2.3f, 0.5f), new(2.3f, 0.2f), new(0, 0.2f)];

    private static void Fountain(TownSite site)
    {
        var body = site.Body;
        body.Paint = 0xe9e1d3;
        body.Lathe(Basin, 24);
        body.Paint = 0x5fc8e8;
        // The water ends at radius 2.3, the inner wall of Basin, and lies between its floor at 0.2
        // and its rim at 0.5. A change to Basin has to be followed here.
        body.Lathe([new(2.3f, 0.38f), new(0, 0.39f)], 24);
        body.Paint = new MeshPaint(Color.Hex(0xe9e1d3), Opens: true);
        body.Cylinder(0.35f, 0.25f, 0, 1.5f, 0.05f, 14);
        body.Lathe([new(0, 1.4f), new(0.9f, 1.5f), new(1, 1.65f), new(0, 1.6f)], 18);
        site.Moving.Add(new("Fountain", null, body.Place, default));
    }

    private static void Clock(MeshBuilder body)
    {
        // The pitch tips the disc so that its face lies at z = 0 and its body behind. The marks at
        // -0.04 and the hands at -0.08 then stand in front of it.
        using (body.At(default, pitch: 90))
        {
            body.Paint = new MeshPaint(Color.Hex(TownColors.Trim), 0.9f);
            body.Cylinder(1.7f, 0, 0.25f, 0.06f, 28);
        }
        for (var hour = 0; hour < 12; hour++)
        {
            // Sine for x and cosine for y start the round at the top: hour 0 is at (0, 1.35) and
            // hour 3 at (1.35, 0). Each third mark is red.
            var (sine, cosine) = MathF.SinCos(hour * MathF.PI / 6);
            body.Box(1.35f * sine, 1.35f * cosine, -0.04f, 0.22f, 0.3f, 0.06f, 0.02f, hour % 3 == 0 ? 0xe8483f : TownColors.Steel);
        }
        body.Beam(new(0, 0, -0.08f), new(0.6f, 0.55f, -0.08f), 0.12f, TownColors.Tyre);
        body.Beam(new(0, 0, -0.08f), new(-0.2f, 1.15f, -0.08f), 0.09f, TownColors.Tyre);
    }

    /// <summary>From where the builder stands to another place near it.</summary>
    private static void Line(TownSite site, string kind, Vector3 to)
    {
        // Both ends are worked out in places of the town. For a builder that stands unturned at
        // (20, 0, 30), a line to (0, 0, -14) runs from there to (20, 0, 16).
        var (from, place) = (site.Body.Place.Translation, site.Body.Place);
        // Applied on top of the current frame, the inverse cancels it; otherwise the line would be
        // moved and turned twice. This relies on Detail standing at the same place as Body.
        Matrix4x4.Invert(place, out var back);
        // Lines know places of the town only.
        using (site.Body.At(back))
        using (site.Detail.At(back))
            TownLines.Build(site, new(kind, "", [from, Vector3.Transform(to, place)]));
    }

    /// <summary>Rays of coloured stone around the tower; the long ones point to the eight winds.</summary>
    private static void Rosette(MeshBuilder body)
    {
        const int Rays = 32;
        ReadOnlySpan<int> colors = [0xf2a04a, 0x6cc0b4, 0xf2c04a, 0x6cc0b4];
        for (var i = 0; i < Rays; i++)
        {
            // Rays lie 11.25 degrees apart, so each fourth one falls on a step of 45 degrees.
            // Between them the even ones reach 12.4 and the odd ones 11.2.
            var isLong = i % 4 == 0;
            var (foot, tip) = (9.75f, isLong ? 13.7f : i % 2 == 0 ? 12.4f : 11.2f);
            body.Paint = ((MeshPaint)colors[i % 4]).Lighter(isLong ? 0 : 0.18f);
            var half = isLong ? 0.46f : 0.34f;
            // Darker on one side, so that it looks folded.
            var (left, middle, right, point) = (At(i - half, foot), At(i, foot), At(i + half, foot), At(i, tip));
            body.Triangle(body.Corner(left, Vector3.UnitY), body.Corner(middle, Vector3.UnitY), body.Corner(point, Vector3.UnitY));
            // The middle and the tip are made anew for the second half, after the paint has
            // changed; sharing corners with the first half would blur the fold.
            body.Paint = body.Paint.Darker(0.12f);
            body.Triangle(body.Corner(middle, Vector3.UnitY), body.Corner(right, Vector3.UnitY), body.Corner(point, Vector3.UnitY));
        }

        static Vector3 At(float ray, float radius)
        {
            var (sine, cosine) = MathF.SinCos(ray * MathF.Tau / Rays);
            return new(radius * cosine, 0.02f, radius * sine);
        }
    }

    /// <summary>Chalk on the ground: hop over the town's name.</summary>
    private static void Hopscotch(MeshBuilder body)
    {
        const float Size = 0.95f, Line = 0.05f;
        MeshPaint chalk = 0xfffdf6;
        // Places in steps of one square, with halves where two lie side by side. Each takes the
        // letter at its own index, so there may not be more squares than the eight letters of the
        // word.
        ReadOnlySpan<Vector2> squares = [new(0, 0), new(0, 1), new(-0.5f, 2), new(0.5f, 2), new(0, 3), new(-0.5f, 4), new(0.5f, 4), new(0, 5)];
        using (body.At(0, 0.014f, 0, pitch: 90))
            for (var i = 0; i < squares.Length; i++)
            {
                var at = squares[i] * Size;
                body.Paint = chalk;
                foreach (var side in (ReadOnlySpan<float>)[-0.5f, 0.5f])
                {
                    // Lines along x are longer by one line's width, which closes the corners of
                    // the square.
                    body.Face(at.X, at.Y + side * Size, 0, Size + Line, Line);
                    body.Face(at.X + side * Size, at.Y, 0, Line, Size);
                }
                TownLetters.Draw(body, "STARWICK"[i], at.X, at.Y, 0, 0.55f, TownColors.Pick(TownColors.Accents, i));
            }
    }

    /// <summary>Three toy blocks with letters on every side; see the boxes in <see cref="TownSolids"/>.</summary>
    private static void Blocks(MeshBuilder body)
    {
        ReadOnlySpan<(char Letter, int Color, Vector3 At, float Yaw)> blocks = [('A', 0xe8483f, new(-2.6f, 1.1f, 0), 0), ('B', 0x2f8fd8, new(0, 1.1f, 0), 0), ('C', 0x35a86b, new(2.6f, 1.1f, 0), 0)];
        foreach (var (letter, color, at, yaw) in blocks)
            using (body.At(at, yaw: yaw))
            {
                body.Box(0, 0, 0, 2.2f, 2.2f, 2.2f, 0.14f, color);
                for (var side = 0; side < 4; side++)
                    using (body.At(0, 0, 0, yaw: side * 90))
                    {
                        body.Paint = TownColors.Trim;
                        // The block's side is at 1.1 from its middle; the plate at 1.11 and the
                        // letter at 1.12 keep clear of it and of each other.
                        body.Face(0, 0, -1.11f, 1.75f, 1.75f);
                        TownLetters.Draw(body, letter, 0, 0, -1.12f, 1.3f, ((MeshPaint)color).Lit(0.3f, byDay: true));
                    }
            }
    }

    private static void Scrap(TownSite site)
    {
        ReadOnlySpan<int> colors = [0xb8683c, 0x6cc5b0, 0x8a8078, 0xf2a03a, 0x4a5f70];
        // No dice here, so the heap looks the same wherever it stands. Steps of 2.4 radians spread
        // nine pieces round a ring without lining them up, and the roll stays between -15 and 14
        // degrees: i = 3 gives 39 % 30 - 15 = -6.
        for (var i = 0; i < 9; i++)
            using (site.At(MathF.Sin(i * 2.4f) * 1.1f, 0.3f + i % 3 * 0.28f, MathF.Cos(i * 2.4f) * 1.1f, yaw: i * 47, roll: i * 13 % 30 - 15))
                site.Body.Box(0, 0, 0, 0.9f + i % 3 * 0.4f, 0.35f, 0.6f, 0.08f, colors[i % 5]);
    }
}
