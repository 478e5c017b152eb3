/*
 * Turns the name of a prop into geometry. Build picks a colour from the position and hands over to
 * one drawing method, or to a sibling class for vehicles, signs, furniture and giants. Shapes are
 * drawn round the origin of the frame in force, so the caller must have moved the site to the
 * prop's place beforehand. Still parts go into the site's shared builders, while boats and the
 * balloon are drawn by a callback into a builder that AddMoving supplies. Awning and Bunting are
 * open to other builders too.
 */
namespace Vorn.Project;

/// <summary>Things that the lists name as props. They face -z.</summary>
internal static class TownProps
{
    public static void Build(TownSite site, string kind, Vector3 at)
    {
        var body = site.Body;
        // The position serves only to vary the look, not to place the prop. At X 4 and Z -20 the
        // index is |12 - 20| = 8, the same in each build, and the absolute value keeps it from
        // being negative.
        MeshPaint accent = TownColors.Pick(TownColors.Accents, (int)MathF.Abs(at.X * 3 + at.Z));
        switch (kind)
        {
            case "bench": Bench(body); break;
            case "stall": Stall(site, accent); break;
            case "car": TownStreet.Car(site, accent); break;
            case "boat": Ferry(site); break;
            case "balloon": Balloon(site); break;
            case "dinghy":
                site.AddMoving("Dinghy", new(Bob: 0.08f, Sway: 3), boat => Hull(boat, 1.7f, 0.8f, 0.6f, accent));
                break;
            case "flags": Bunting(site, default, new(0, 0, -14)); break;
            case "fountain": Fountain(site); break;
            case "clock": Clock(body); break;
            case "laundry": Laundry(body); break;
            case "scrap": Scrap(site); break;
            case "sign": TownSigns.Build(site); break;
            case "planter" or "cafe" or "barrels" or "ropes" or "nets" or "postbox" or "statue": TownFurniture.Build(site, kind, accent, (int)MathF.Abs(at.X + at.Z)); break;
            default:
                // A name that is refused here as well stops the build, so a misspelt entry in the
                // lists shows up at once.
                if (!TownGiants.Build(site, kind))
                    throw new FormatException($"there is no prop {kind}.");
                break;
        }
    }

    private static void Bench(MeshBuilder body)
    {
        const int Board = 0xd08a4e;
        // The boards of the seat run from z = -0.45 to 0 and the back stands behind them at 0.12,
        // so whoever sits here looks to -z like the other props.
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
        // The balls have their middle at 1.1 and a radius of 0.2 over a counter that ends at 1, so
        // they sit 0.1 deep in it and do not float. Adding the row to the index shifts the colours
        // by one between the rows.
        for (var i = 0; i < 7; i++)
            for (var row = 0; row < 2; row++)
                site.Detail.Ball(new(-1.2f + i * 0.4f, 1.1f, -0.35f + row * 0.45f), 0.2f, TownColors.Pick(TownColors.Accents, i + row), 0);
        // The posts end at 2.4, just inside the awning, whose underside is at 2.39.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            foreach (var end in (ReadOnlySpan<int>)[-1, 1])
                body.Beam(new(side * 1.35f, 0, end * 0.65f), new(side * 1.35f, 2.4f, end * 0.65f), 0.09f, TownColors.Trim);
        Awning(body, 3, 2.45f, 2, accent);
    }

    /// <summary>Six stripes over a counter.</summary>
    public static void Awning(MeshBuilder body, float width, float y, float depth, MeshPaint accent)
    {
        for (var i = 0; i < 6; i++)
        {
            MeshPaint paint = i % 2 == 0 ? TownColors.Trim : accent;
            var x = -width / 2 + (i + 0.5f) * width / 6;
            body.Box(x, y, 0, width / 6, 0.12f, depth, 0.03f, paint);
            // The hanging flap starts 0.02 above the underside of its stripe, so no gap shows, and
            // its slightly smaller width leaves a slit between neighbours.
            body.Box(x, y - 0.18f, -depth / 2 + 0.02f, width / 6 * 0.96f, 0.28f, 0.05f, 0.02f, paint);
        }
        body.Occluder(new(-width / 2, y - 0.06f, -depth / 2), new(width / 2, y + 0.06f, depth / 2));
    }

    private static void Ferry(TownSite site) => site.AddMoving("Boat", new(Bob: 0.1f, Sway: 1), boat =>
    {
        Hull(boat, 5.2f, 1.9f, 1.5f, 0xe8483f);
        boat.Box(0, 2.2f, -0.6f, 2.4f, 1.6f, 3, 0.2f, TownColors.Trim);
        // Each box goes right through the cabin and is 0.06 wider than it, so one box makes a
        // window on both sides.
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
        // Length and width are half measures, since the hull reaches from -length to length and
        // from -width to width. The ferry's 5.2 and 1.9 make a boat 10.4 long and 3.8 wide.
        const int Ribs = 14;
        // Half a rib from the keel to the rim: share of the width, share of the height.
        ReadOnlySpan<Vector2> rib = [new(0.02f, 0), new(0.45f, 0.03f), new(0.8f, 0.25f), new(0.96f, 0.62f), new(1, 1), new(0.9f, 1.02f), new(0.86f, 0.8f)];
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            for (var line = 0; line + 1 < rib.Length; line++)
            {
                // Strips 0 to 2 are the painted belly, 3 is the lighter band below the rim, 4 is
                // the top of the rim and 5 its inner face. A changed rib profile needs these
                // numbers, and those for the normals below, adjusted.
                boat.Paint = line >= 4 ? TownColors.Trim : line == 3 ? paint.Lighter(0.12f) : paint;
                for (var i = 0; i < Ribs; i++)
                {
                    var (a, b, c, d) = (At(i, rib[line]), At(i + 1, rib[line]), At(i + 1, rib[line + 1]), At(i, rib[line + 1]));
                    // The four corners need not lie in one plane, so opposite edges are added
                    // before the cross product. Its sign differs between the mirrored sides, which
                    // is why it is checked against a known direction below.
                    var normal = Vector3.Normalize(Vector3.Cross(b - a + (c - d), d - a + (c - b)));
                    // Inside the rim the faces look to the middle.
                    var outwards = line < 5 ? new Vector3(side, line == 4 ? 3 : 0, 0) : new Vector3(-side, 0, 0);
                    boat.Quad(a, b, c, d, Vector3.Dot(normal, outwards) < 0 ? -normal : normal);
                }

                Vector3 At(int i, Vector2 point)
                {
                    var along = i / (float)Ribs * 2 - 1;
                    // The belly is 1 in the middle and 0 at both ends, where the two sides close
                    // into the stem. Max keeps a rounding error from putting a negative number
                    // under the root.
                    var belly = MathF.Sqrt(MathF.Max(0, 1 - MathF.Pow(MathF.Abs(along), 2.6f)));
                    return new(side * width * belly * point.X, height * (point.Y + 0.35f * along * along), along * length);
                }
            }
        boat.Paint = TownColors.Wood;
        // Ten planks cover -5/6 to about 0.82 of the half length, each filling 0.94 of its share
        // so that a joint stays open. They must stay within -1 to 1, as Deck takes the root
        // without a lower bound.
        for (var i = -5; i < 5; i++)
        {
            var (near, far) = (i / 6f, (i + 0.94f) / 6f);
            boat.Quad(Deck(near, -1), Deck(near, 1), Deck(far, 1), Deck(far, -1), Vector3.UnitY);
        }

        // The factor 0.86 is that of the last rib point, so the deck meets the inner face of the
        // rim, and 0.82 puts it just over that face's lower edge at 0.8.
        Vector3 Deck(float along, int side) =>
            new(side * width * 0.86f * MathF.Sqrt(1 - MathF.Pow(MathF.Abs(along), 2.6f)), height * (0.82f + 0.3f * along * along), along * length);
    }

    private static void Balloon(TownSite site) => site.AddMoving("Balloon", new(Bob: 0.5f, Sway: 2), balloon =>
    {
        balloon.Blob(new(0, 9.5f, 0), new(4, 4.6f, 4), 0, 0xe8483f, TownColors.Gold);
        balloon.Box(0, 1.6f, 0, 2.2f, 1.2f, 2.2f, 0.15f, 0xb87a48);
        // The ropes start at 2.1, a little inside the basket, whose top is at 2.2, and spread
        // outwards on the way up.
        foreach (var x in (ReadOnlySpan<int>)[-1, 1])
            foreach (var z in (ReadOnlySpan<int>)[-1, 1])
                balloon.Beam(new(x, 2.1f, z), new(x * 2.2f, 6.4f, z * 2.2f), 0.06f, 0x7a5a40);
    });

    /// <summary>Little flags on a line that hangs through.</summary>
    public static void Bunting(TownSite site, Vector3 from, Vector3 to)
    {
        var body = site.Body;
        var length = Vector3.Distance(from, to);
        // A line of 14 gets 16 flags, each 0.875 wide; short lines still get 4.
        var flags = Math.Max(4, (int)(length / 0.85f));
        // The line needs a length and must not run straight up, or the cross product is zero and
        // has no direction to normalise.
        var across = Vector3.Normalize(Vector3.Cross(to - from, Vector3.UnitY));
        for (var i = 0; i < flags; i++)
        {
            var (a, b) = (OnLine(i / (float)flags), OnLine((i + 1f) / flags));
            body.Beam(a, b, 0.03f, TownColors.Trim);
            // A bulb between each two flags.
            site.Detail.Ball(b - new Vector3(0, 0.07f, 0), 0.07f, new MeshPaint(Color.Hex(0xffe9b8), 1), 0);
            body.Paint = TownColors.Pick(TownColors.Accents, i);
            // Each flag is drawn once per face with opposite normals, both tilted upwards a
            // little, so that it is lit from either side.
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                var normal = across * side + new Vector3(0, 0.3f, 0);
                body.Triangle(body.Corner(a + (b - a) * 0.1f, normal), body.Corner(a + (b - a) * 0.9f, normal), body.Corner((a + b) / 2 - new Vector3(0, 0.6f, 0), normal));
            }
        }

        // The sag is zero at both ends and greatest in the middle, at 0.37 / 4 of the length:
        // about 1.3 for a line of 14.
        Vector3 OnLine(float t) => Vector3.Lerp(from, to, t) - new Vector3(0, length * 0.37f * t * (1 - t), 0);
    }

    private static void Fountain(TownSite site)
    {
        var body = site.Body;
        body.Paint = 0xe9e1d3;
        body.Lathe([new(2.6f, 0), new(2.6f, 0.5f), new(2.3f, 0.5f), new(2.3f, 0.2f), new(0, 0.2f)], 24);
        body.Paint = 0x5fc8e8;
        // The water lies at 0.38, between the floor of the basin at 0.2 and its rim at 0.5.
        body.Lathe([new(2.3f, 0.38f), new(0, 0.39f)], 24);
        body.Paint = 0xe9e1d3;
        body.Cylinder(0.35f, 0.25f, 0, 1.5f, 0.05f, 14);
        body.Lathe([new(0, 1.4f), new(0.9f, 1.5f), new(1, 1.65f), new(0, 1.6f)], 18);
        // The entry carries the frame in force, so it must be added while the fountain's own frame
        // is still open.
        site.Moving.Add(new("Fountain", null, body.Place, default));
    }

    private static void Clock(MeshBuilder body)
    {
        using (body.At(default, pitch: 90))
        {
            body.Paint = new MeshPaint(Color.Hex(TownColors.Trim), 0.9f);
            body.Cylinder(1.7f, 0, 0.25f, 0.06f, 28);
        }
        for (var hour = 0; hour < 12; hour++)
        {
            // Hour 0 gives sine 0 and cosine 1, the top of the dial; hour 3 lies at x = 1.35. The
            // marks sit in front of the dial and the hands in front of the marks, each further
            // towards -z.
            var (sine, cosine) = MathF.SinCos(hour * MathF.PI / 6);
            body.Box(1.35f * sine, 1.35f * cosine, -0.04f, 0.22f, 0.3f, 0.06f, 0.02f, hour % 3 == 0 ? 0xe8483f : TownColors.Steel);
        }
        body.Beam(new(0, 0, -0.08f), new(0.6f, 0.55f, -0.08f), 0.12f, TownColors.Tyre);
        body.Beam(new(0, 0, -0.08f), new(-0.2f, 1.15f, -0.08f), 0.09f, TownColors.Tyre);
    }

    private static void Laundry(MeshBuilder body)
    {
        ReadOnlySpan<int> colors = [TownColors.Trim, 0xf29fa6, 0x5fa8dc, 0xf7c548];
        // The origin is the line itself and the cloth hangs below it, so the prop has to be placed
        // at the height of the line.
        for (var i = 0; i < 8; i++)
            body.Box(-4 + i, -0.5f - 0.1f * (i % 2), 0, 0.75f, 0.9f, 0.05f, 0.02f, colors[i % 4]);
        body.Beam(new(-5, 0, 0), new(5, 0, 0), 0.05f, TownColors.Trim);
    }

    private static void Scrap(TownSite site)
    {
        ReadOnlySpan<int> colors = [0xb8683c, 0x6cc5b0, 0x8a8078, 0xf2a03a, 0x4a5f70];
        for (var i = 0; i < 9; i++)
            using (site.At(MathF.Sin(i * 2.4f) * 1.1f, 0.3f + i % 3 * 0.28f, MathF.Cos(i * 2.4f) * 1.1f, yaw: i * 47, roll: i * 13 % 30 - 15))
                site.Body.Box(0, 0, 0, 0.9f + i % 3 * 0.4f, 0.35f, 0.6f, 0.08f, colors[i % 5]);
    }
}
