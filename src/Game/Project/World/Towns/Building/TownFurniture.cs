/*
 * Draws small street furniture around the origin of the site's current frame, standing on y = 0.
 * Build picks one method by the kind's name and hands on only what that piece uses. Large shapes
 * go into site.Body, while thin or small ones such as legs, cords and flowers go into site.Detail.
 * Builders keep their Paint between calls, so it has to be set before each Lathe, Cylinder or
 * Leaf, whereas Box, Beam, Ball and Blob are given their colour directly.
 */
namespace Vorn.Project;

/// <summary>What makes a wide place a place to stay: planters, café tables, barrels, nets.</summary>
internal static class TownFurniture
{
    /// <summary>
    /// An unknown kind draws nothing and gives no sign of it. The accent reaches only the café and
    /// the barrels, the seed only the planter.
    /// </summary>
    public static void Build(TownSite site, string kind, MeshPaint accent, int seed)
    {
        switch (kind)
        {
            case "planter": Planter(site, seed); break;
            case "cafe": Cafe(site, accent); break;
            case "barrels": Barrels(site, accent); break;
            case "ropes": Ropes(site.Body); break;
            case "nets": Nets(site); break;
            case "postbox": Postbox(site.Body); break;
            case "statue": Statue(site.Body); break;
        }
    }

    private static void Planter(TownSite site, int seed)
    {
        var body = site.Body;
        body.Paint = 0xe9e1d3;
        // The profile lists radius and height from the middle of the base, up the outside, over
        // the rim and back to the middle at 0.52, which closes the bowl with soil a little below
        // its edge.
        body.Lathe([new(0, 0), new(0.95f, 0), new(1, 0.08f), new(1, 0.5f), new(1.06f, 0.5f), new(1.06f, 0.6f), new(0.88f, 0.6f), new(0, 0.52f)], 20);
        body.Occluder(new(-0.8f, 0, -0.8f), new(0.8f, 0.55f, 0.8f));
        for (var i = 0; i < 6; i++)
        {
            // Six steps of 1.05 radians make 6.3, about one full turn. The seed is added as an
            // angle, so it turns the whole ring of bushes.
            var (sine, cosine) = MathF.SinCos(i * 1.05f + seed);
            body.Blob(new(0.58f * cosine, 0.66f, 0.58f * sine), new(0.34f, 0.2f, 0.34f), 0.06f, 0x2c7a4b, 0x7fca58, seed + i, 0);
            for (var flower = 0; flower < 3; flower++)
                site.Detail.Ball(new(0.58f * cosine + 0.13f * (flower - 1), 0.86f, 0.58f * sine + 0.1f * (flower % 2)), 0.09f, TownColors.Pick(TownColors.Accents, i + seed), -1);
        }
        // A ball of box tree on a short stem, as high as a child: it makes way for whoever runs behind it.
        body.Beam(new(0, 0.5f, 0), new(0, 1.3f, 0), 0.12f, new MeshPaint(Color.Hex(TownColors.DarkWood), Opens: true));
        // Stem and crown both carry Opens; if only one did, they would no longer give way
        // together.
        body.Blob(new(0, 1.75f, 0), new(0.62f), 0.03f, new MeshPaint(Color.Hex(0x2c7a4b), Opens: true), 0x8fd14f, seed, 2);
    }

    private static void Cafe(TownSite site, MeshPaint accent)
    {
        var body = site.Body;
        body.Paint = TownColors.Trim;
        body.Cylinder(0.5f, 0.72f, 0.78f, 0.02f, 18);
        body.Beam(default, new(0, 2.5f, 0), 0.07f, TownColors.Iron);
        body.Paint = TownColors.Iron;
        body.Cylinder(0.28f, 0, 0.06f, 0.02f, 14);
        const int Panels = 8;
        // The rim point after the last panel lies a full turn on, back at the first, so the
        // parasol closes. The count has to stay even, or two panels of one colour would meet
        // there.
        for (var i = 0; i < Panels; i++)
        {
            body.Paint = (i % 2 == 0 ? TownColors.Trim : accent) with { Opens = true };
            var (a, b) = (Rim(i), Rim(i + 1));
            var top = new Vector3(0, 2.65f, 0);
            // The sum of both rim points looks outwards from the pole and the fixed 3 lifts it,
            // which gives the slanted panel its normal. The flap below hangs upright, so its
            // normal is levelled with Y = 0.
            body.Leaf(a, b, top, Vector3.Normalize(new Vector3(a.X + b.X, 3, a.Z + b.Z)));
            body.Leaf(a, b, (a + b) / 2 - new Vector3(0, 0.18f, 0), Vector3.Normalize((a + b) with { Y = 0 }));
        }
        body.Occluder(new(-1, 2.2f, -1), new(1, 2.4f, 1));
        // The turn follows the side, so that local +z, where the backrest is, points away from the
        // table on both chairs.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            using (site.At(side * 0.95f, 0, 0, yaw: side * 90))
            {
                body.Box(0, 0.45f, 0, 0.42f, 0.05f, 0.42f, 0.02f, accent);
                body.Box(0, 0.72f, 0.2f, 0.42f, 0.4f, 0.04f, 0.02f, accent);
                foreach (var leg in (ReadOnlySpan<int>)[-1, 1])
                {
                    // The rear legs run on to 0.9 and carry the backrest; the front ones end at
                    // the seat, at 0.45.
                    site.Detail.Beam(new(leg * 0.17f, 0, 0.19f), new(leg * 0.17f, 0.9f, 0.21f), 0.035f, TownColors.Iron);
                    site.Detail.Beam(new(leg * 0.17f, 0, -0.17f), new(leg * 0.17f, 0.45f, -0.17f), 0.035f, TownColors.Iron);
                }
            }
        site.Detail.Paint = 0xe8483f;
        // The cup stands at 0.78, the height of the table top, and has to move with it.
        using (site.At(0.15f, 0.78f, 0.1f))
            site.Detail.Cylinder(0.05f, 0.06f, 0, 0.13f, 0.01f, 10);

        static Vector3 Rim(int panel)
        {
            var (sine, cosine) = MathF.SinCos(panel * MathF.Tau / Panels);
            return new(1.35f * cosine, 2.2f, 1.35f * sine);
        }
    }

    private static void Barrels(TownSite site, MeshPaint accent)
    {
        ReadOnlySpan<Vector3> places = [new(-0.4f, 0, 0.1f), new(0.4f, 0, 0.2f), new(0.05f, 0, -0.4f)];
        foreach (var at in places)
            using (site.At(at))
            {
                site.Body.Paint = TownColors.Wood;
                site.Body.Lathe([new(0, 0), new(0.27f, 0), new(0.35f, 0.42f), new(0.27f, 0.85f), new(0.23f, 0.85f), new(0.23f, 0.8f), new(0, 0.8f)], 14);
                // Only the first place has a negative X, so one barrel of the three wears the
                // accent on its hoops.
                site.Body.Paint = at.X < 0 ? accent : TownColors.Iron;
                // Hoops must stay wider than the staves beneath: at height 0.14 the barrel's
                // radius is about 0.297 and the hoop's 0.31. Changing the barrel's profile means
                // checking both hoops.
                site.Body.Lathe([new(0.31f, 0.14f), new(0.325f, 0.2f)], 14);
                site.Body.Lathe([new(0.325f, 0.64f), new(0.31f, 0.7f)], 14);
                site.Body.Occluder(new(-0.25f, 0, -0.25f), new(0.25f, 0.8f, 0.25f));
            }
    }

    private static void Ropes(MeshBuilder body)
    {
        for (var turn = 0; turn < 4; turn++)
        {
            body.Paint = turn % 2 == 0 ? 0xe6cf9a : 0xd6bb82;
            // Each coil is 0.1 high but raised by only 0.09, so neighbours sink into each other
            // and leave no gap.
            using (body.At(0, turn * 0.09f, 0))
                body.Lathe([new(0.24f, 0.05f), new(0.3f, 0), new(0.5f, 0), new(0.54f, 0.05f), new(0.5f, 0.1f), new(0.3f, 0.1f), new(0.24f, 0.05f)], 18, hard: 0.2f);
        }
    }

    private static void Nets(TownSite site)
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            site.Body.Beam(new(side * 1.6f, 0, 0), new(side * 1.6f, 2, 0), 0.12f, TownColors.DarkWood);
        site.Body.Beam(new(-1.7f, 1.9f, 0), new(1.7f, 1.9f, 0), 0.1f, TownColors.DarkWood);
        for (var i = 0; i <= 12; i++)
        {
            // Thirteen knots run from -1.5 to 1.5. Two cords leave each one, 0.35 to either side,
            // further than the 0.25 between knots, so they cross their neighbours' cords and form
            // the mesh.
            var x = -1.5f + i * 0.25f;
            site.Detail.Beam(new(x, 1.9f, 0), new(x + 0.35f, 0.5f + i % 3 * 0.1f, 0.12f), 0.025f, 0x2f8fa8);
            site.Detail.Beam(new(x, 1.9f, 0), new(x - 0.35f, 0.5f + i % 3 * 0.1f, 0.12f), 0.025f, 0x2f8fa8);
            // Floats hang at knots 0, 3, 6, 9 and 12. As these are even and odd in turn, the
            // colours alternate.
            if (i % 3 == 0)
                site.Body.Ball(new(x, 0.5f, 0.12f), 0.13f, i % 2 == 0 ? 0xe8703a : 0xffc52e, 1);
        }
    }

    private static void Postbox(MeshBuilder body)
    {
        body.Paint = 0xe03a34;
        body.Lathe([new(0, 0), new(0.3f, 0), new(0.3f, 0.12f), new(0.26f, 0.15f), new(0.26f, 1.2f), new(0.31f, 1.24f), new(0.3f, 1.34f), new(0.18f, 1.46f), new(0, 1.5f)], 18);
        // The pillar's radius is 0.26 here, so a slot reaching to z = -0.28 stands out just enough
        // to be seen.
        body.Box(0, 1.05f, -0.25f, 0.3f, 0.06f, 0.06f, 0, TownColors.Tyre);
        body.Box(0, 0.8f, -0.25f, 0.24f, 0.2f, 0.04f, 0.02f, TownColors.Trim);
    }

    /// <summary>An open book on a stone: the town's founder was a word.</summary>
    private static void Statue(MeshBuilder body)
    {
        body.Box(0, 0.2f, 0, 2, 0.4f, 2, 0.06f, TownColors.Stone);
        body.Box(0, 0.8f, 0, 1.3f, 0.9f, 1.3f, 0.08f, 0xe9e1d3);
        // Side mirrors the halves of the book: place, roll and the small shift of the pages
        // towards the spine all change sign with it.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            using (body.At(side * 0.5f, 1.45f, 0, pitch: -20, roll: side * 16))
            {
                body.Box(0, 0, 0, 1, 0.12f, 1.3f, 0.03f, 0x2f8fd8);
                body.Box(side * -0.03f, 0.1f, 0, 0.9f, 0.12f, 1.2f, 0.05f, TownColors.Trim);
            }
        body.Paint = new MeshPaint(Color.Hex(0xffd23c), 0.5f, ByDay: true);
        using (body.At(0, 2.3f, 0))
            body.Star(0.42f, 0.14f);
    }
}
