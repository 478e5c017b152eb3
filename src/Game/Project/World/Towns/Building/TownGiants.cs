/*
 * Draws single landmarks, each around the origin of the site's current frame. Build turns a kind
 * into one method call and reports whether it knew the kind. Still parts go straight into the
 * site's builders; parts that spin or sway go through AddMoving, whose callback draws around its
 * own origin and whose last argument says where that origin hangs. Otto alone is split further,
 * into Foot for each side and Chest in a frame moved to his front. In loops over -1 and 1, the
 * side serves as a sign that mirrors positions.
 */
namespace Vorn.Project;

/// <summary>The friendly giants that are seen from far, and other one-off landmarks.</summary>
internal static class TownGiants
{
    private const int Blue = 0x2f8fd8;

    /// <summary>
    /// False means the kind is not one of these and nothing has been drawn, so a caller can tell it
    /// from a landmark that was built.
    /// </summary>
    public static bool Build(TownSite site, string kind)
    {
        switch (kind)
        {
            case "sails": Sails(site); return true;
            case "oak": Oak(site); return true;
            case "fish": Fish(site); return true;
            case "heron": Heron(site); return true;
            case "kettle": Kettle(site); return true;
            case "otto": Otto(site); return true;
            case "magnet": Magnet(site); return true;
            case "crane": Crane(site); return true;
            default: return false;
        }
    }

    private static void Sails(TownSite site)
    {
        site.Body.Box(0, 0, 0.3f, 0.9f, 0.9f, 1.4f, 0.2f, TownColors.DarkWood);
        site.AddMoving("Sails", new(Spin: new(0, 0, 20)), sails =>
        {
            // The four sails stand 90 degrees apart, with 22 more so that they do not rest as an
            // upright cross. Spar, cloth and bars share the rolled frame; the cloth lies to one
            // side of the spar, from 0.15 to 1.75.
            for (var i = 0; i < 4; i++)
                using (sails.At(default, roll: i * 90 + 22))
                {
                    sails.Box(0, 4.6f, 0, 0.28f, 8.4f, 0.16f, 0.05f, TownColors.DarkWood);
                    sails.Box(0.95f, 5.1f, 0, 1.6f, 6.6f, 0.08f, 0.03f, i % 2 == 0 ? TownColors.Trim : 0x5fa8dc);
                    for (var bar = 0; bar < 5; bar++)
                        sails.Box(0.95f, 2.4f + bar * 1.35f, -0.05f, 1.7f, 0.1f, 0.06f, 0.02f, TownColors.DarkWood);
                }
            // The spars begin 0.4 from the axis, so a ball of radius 0.5 hides their inner ends.
            sails.Ball(new(0, 0, -0.2f), 0.5f, TownColors.Gold);
        }, new(0, 0, -0.5f));
    }

    private static void Oak(TownSite site)
    {
        var body = site.Body;
        body.Paint = TownColors.DarkWood;
        // Radius and height from the ground up: wide at the roots, narrowest at 5, and wider again
        // where the branches leave.
        body.Lathe([new(3.4f, 0), new(2.1f, 1.5f), new(1.6f, 5), new(1.7f, 9), new(2.6f, 11)], 18, hard: 0.2f);
        for (var i = 0; i < 6; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * 1.05f);
            // Branches start on the axis inside the trunk, which hides their joints, and point in
            // the same direction as the clump of leaves above them. Those clumps sit at 13.2, 14.1
            // or 15, so the crown has no level edge.
            body.Beam(new(0, 7.5f, 0), new(5 * cosine, 11.5f, 5 * sine), 0.8f, TownColors.DarkWood);
            body.Blob(new(5.4f * cosine, 13.2f + i % 3 * 0.9f, 5.4f * sine), new(3.3f, 2.5f, 3.3f), 0.08f, 0x2c7a4b, 0x8fd14f, i * 5);
        }
        body.Blob(new(0, 16.5f, 0), new(4.6f, 3.6f, 4.6f), 0.07f, 0x3c8a4b, 0xa5dd5f, 3);
        body.Occluder(new(-4, 11, -4), new(4, 18, 4));
    }

    /// <summary>
    /// The whole fish, posts included, is one moving part and sways together. Its head looks
    /// towards -x, and side means up and down for the tail, front and back for the eyes, and left
    /// and right for the posts.
    /// </summary>
    private static void Fish(TownSite site) => site.AddMoving("Herring", new(Sway: 3), fish =>
    {
        fish.Blob(new(0, 1.9f, 0), new(4.6f, 1.7f, 1.1f), 0, 0xf2a02e, 0xffd86a);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            using (fish.At(5.2f, 1.9f + side * 0.8f, 0, roll: side * 32))
                fish.Box(0, 0, 0, 2.4f, 0.9f, 0.35f, 0.15f, 0xe8703a);
            fish.Blob(new(-3.2f, 2.3f, side * 0.78f), new(0.42f, 0.42f, 0.22f), 0, 0xffffff, 0xffffff, 1, 1);
            // The pupil is smaller than the white and must lie further out, 0.98 against 0.78, or
            // the white would swallow it.
            fish.Blob(new(-3.3f, 2.3f, side * 0.98f), new(0.2f, 0.22f, 0.1f), 0, 0x2a2438, 0x2a2438, 1, 1);
            fish.Box(side * 2, 0.3f, 0, 0.3f, 0.8f, 0.3f, 0.05f, 0x4a5f70);
        }
        fish.Box(0, 3.7f, 0, 2.2f, 0.9f, 0.3f, 0.14f, 0xe8703a);
    });

    private static void Heron(TownSite site)
    {
        var body = site.Body;
        body.Beam(default, new(0, 8, -1.5f), 1.3f, Blue);
        // Starts where the lower beam ends; whoever moves one of the two points must move the
        // other.
        body.Beam(new(0, 8, -1.5f), new(0, 10.6f, -4), 1.1f, Blue);
        body.Blob(new(0, 11.2f, -4.8f), new(1.3f, 1.15f, 1.7f), 0, Blue, 0x6cb8f0);
        body.Beam(new(0, 11.1f, -6), new(0, 10.6f, -10), 0.55f, TownColors.Gold);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            body.Blob(new(side * 1.15f, 11.6f, -5.2f), new(0.2f, 0.38f, 0.38f), 0, 0xffffff, 0xffffff, 1, 1);
            body.Blob(new(side * 1.3f, 11.6f, -5.3f), new(0.12f, 0.18f, 0.18f), 0, 0x2a2438, 0x2a2438, 1, 1);
        }
        body.Beam(new(0, 12, -4), new(0, 12.4f, -1.6f), 0.3f, TownColors.Steel);
        // The hook hangs from the beak: between z = -6 and -10 the beak sinks from 11.1 to 10.6,
        // which makes about 10.7 at z = -9.4. Move the beak and this place has to follow.
        site.AddMoving("Hook", new(Sway: 5), hook =>
        {
            hook.Beam(default, new(0, -6.2f, 0), 0.08f, TownColors.Tyre);
            hook.Box(0, -6.5f, 0, 0.9f, 0.6f, 0.9f, 0.1f, 0xe8483f);
        }, new(0, 10.7f, -9.4f));
    }

    private static void Kettle(TownSite site)
    {
        var body = site.Body;
        body.Blob(new(0, 2.6f, 0), new(3, 2.6f, 3), 0, 0x2f9c8f, 0x8be0cf);
        body.Beam(new(2.4f, 2.2f, 0), new(4.9f, 4.4f, 0), 0.9f, 0x4ab8a8);
        body.Paint = TownColors.Gold;
        body.Cylinder(1.3f, 1.1f, 4.9f, 5.25f, 0.1f, 20);
        body.Ball(new(0, 5.65f, 0), 0.42f, TownColors.Gold);
        // Seven short beams follow an arc from -1.1 to about 1.49 radians. Each ends at the angle
        // where the next one starts, so the handle has no gaps.
        for (var i = 0; i < 7; i++)
            body.Beam(OnHandle(-1.1f + i * 0.37f), OnHandle(-1.1f + (i + 1) * 0.37f), 0.45f, 0x4ab8a8);
        // Marks a place just beyond the tip of the spout and draws nothing. The place is read from
        // the builder while this frame is open; outside the using it would be the kettle's own
        // origin.
        using (site.At(5.1f, 4.7f, 0))
            site.Moving.Add(new("Steam", null, body.Place, default));

        static Vector3 OnHandle(float angle) => new(-2.6f - 1.6f * MathF.Cos(angle), 2.7f + 1.7f * MathF.Sin(angle), 0);
    }

    private static void Otto(TownSite site)
    {
        var body = site.Body;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Pitch 90 lays the upright cylinder on its side with its lower end to the front. The
            // pupil starts at -0.15 and the eye at 0, so the pupil stands out by 0.15.
            using (site.At(side * 1.8f, 13.9f, -5.1f, pitch: 90))
            {
                body.Paint = new MeshPaint(Color.Hex(0xfff27a), 0.9f, ByDay: true);
                body.Cylinder(1.05f, 0, 0.35f, 0.08f, 24);
                body.Paint = TownColors.Tyre;
                body.Cylinder(0.45f, -0.15f, 0.3f, 0.05f, 18);
            }
            body.Box(side * 4.3f, 13.5f, -1, 0.8f, 2, 2, 0.2f, 0xe8703a);
            Foot(site, side);
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            using (body.At(side * 3.1f, 12.5f, -5.02f, pitch: 90))
            {
                body.Paint = 0xff9aa0;
                body.Cylinder(0.55f, -0.02f, 0.1f, 0.02f, 16);
            }
            using (body.At(side * 1.8f, 15.45f, -5.1f, roll: side * -9))
                body.Box(0, 0, 0, 1.9f, 0.3f, 0.3f, 0.08f, 0x2f7d78);
        }
        // Six teeth, 0.76 apart and 0.55 wide, run from -1.9 to 1.9 and leave gaps of 0.21.
        for (var i = 0; i < 6; i++)
            body.Box(-1.9f + i * 0.76f, 11.6f, -5.05f, 0.55f, 0.9f, 0.3f, 0.06f, TownColors.Trim);
        body.Beam(new(0, 16.5f, -1), new(0, 18.6f, -1), 0.25f, 0x4a5f70);
        body.Blob(new(0, 19, -1), new(0.6f), 0, 0xe8483f, 0xff9a8a, 1, 1);
        using (site.At(0, 5.2f, -6.2f, pitch: 90))
        {
            body.Paint = 0x2b3a4a;
            body.Cylinder(2.1f, 0, 0.3f, 0.08f, 28);
        }
        body.Paint = new MeshPaint(Color.Hex(0xffd23c), 0.55f, ByDay: true);
        using (site.At(0, 5.2f, -6.4f))
            body.Star(1.5f, 0.4f);
        // Within this frame z = 0 is the front of the chest, and smaller values stand out from it.
        using (site.At(0, 0, -6))
            Chest(site);
    }

    /// <summary>Seams, rivets, a gauge and a hatch: somebody has built him out of what lay around.</summary>
    private static void Chest(TownSite site)
    {
        var body = site.Body;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Depths differ on purpose: the seam across the top lies at -0.14 and these at -0.12,
            // so the strips do not share a plane where they cross.
            TownWindows.Ledge(body, side * 5.7f, 4.5f, -0.12f, 0.5f, 9, 0x4ea893);
            for (var rivet = 0; rivet < 8; rivet++)
                body.Ball(new(side * 5.7f, 0.7f + rivet * 1.1f, -0.14f), 0.13f, 0xe8f6f0, -1);
        }
        TownWindows.Ledge(body, 0, 8.6f, -0.14f, 11.4f, 0.45f, 0x4ea893);
        TownWindows.Ledge(body, 0, 2.35f, -0.06f, 10.9f, 0.14f, 0x4ea893);
        // Cheerful patches where he was mended.
        TownWindows.Ledge(body, -3.9f, 6.9f, -0.08f, 1.7f, 1.3f, 0xf7c548);
        TownWindows.Ledge(body, 3.8f, 3.6f, -0.08f, 1.5f, 1.7f, 0xf2784b);
        for (var slot = 0; slot < 5; slot++)
            TownWindows.Ledge(body, 3.8f, 6.1f + slot * 0.42f, -0.07f, 2, 0.2f, 0x2b3a4a);
        using (body.At(-3.9f, 4, -0.05f, pitch: 90))
        {
            body.Paint = 0x2b3a4a;
            body.Cylinder(0.85f, -0.12f, 0.05f, 0.05f, 20);
            body.Paint = new MeshPaint(Color.Hex(TownColors.Trim), 0.5f);
            body.Cylinder(0.68f, -0.16f, 0, 0.02f, 20);
        }
        // Drawn in the chest's frame, not the gauge's: the dial reaches out to about -0.21, so the
        // needle at -0.25 lies in front of it.
        body.Beam(new(-3.9f, 4, -0.25f), new(-3.5f, 4.4f, -0.25f), 0.1f, 0xe8483f);
    }

    private static void Foot(TownSite site, int side)
    {
        var body = site.Body;
        body.Box(side * 4, 1.35f, -9, 3.2f, 2.1f, 6, 0.35f, 0x5f7f92);
        body.Box(side * 4, 0.2f, -9, 3.5f, 0.4f, 6.3f, 0.1f, 0x2b3a4a);
        // The toe cap is wider than the foot and reaches 0.15 beyond its front, to z = -12.15. The
        // bolts at -12.14 sit on that face and have to move with it.
        body.Box(side * 4, 1.1f, -11.5f, 3.36f, 1.5f, 1.3f, 0.06f, 0xf7b32b);
        for (var bolt = -1; bolt <= 1; bolt++)
            body.Ball(new(side * 4 + bolt * 0.95f, 1.15f, -12.14f), 0.2f, 0xe8f6f0, 0);
        body.Box(side * 4, 2.45f, -7.6f, 2.2f, 0.3f, 2, 0.1f, 0xe8703a);
    }

    private static void Magnet(TownSite site)
    {
        var body = site.Body;
        body.Beam(default, new(0, 0, -12), 0.9f, TownColors.Gold);
        // The stay runs from the top of the mast down to z = -11, the same spot where the magnet
        // hangs.
        body.Beam(new(0, 3.4f, 0), new(0, 0.4f, -11), 0.18f, TownColors.Tyre);
        body.Beam(default, new(0, 3.4f, 0), 0.7f, TownColors.Gold);
        site.AddMoving("Magnet", new(Sway: 4), magnet =>
        {
            magnet.Beam(default, new(0, -5, 0), 0.12f, TownColors.Tyre);
            magnet.Paint = 0xe8483f;
            // The disc fills -5.6 to -4.9, so the rope, which ends at -5, disappears into it.
            magnet.Cylinder(1.7f, 1.5f, -5.6f, -4.9f, 0.12f, 22);
        }, new(0, 0, -11));
    }

    /// <summary>What makes two beams a harbour crane; stands on their crossing, the arm towards -z.</summary>
    private static void Crane(TownSite site)
    {
        var body = site.Body;
        body.Beam(default, new(0, 3.4f, 0), 0.5f, TownColors.Gold);
        foreach (var end in (ReadOnlySpan<float>)[-12.4f, 8])
            body.Beam(new(0, 3.3f, 0), new(0, 0, end), 0.14f, TownColors.Tyre);
        body.Box(0, -0.5f, 8, 2.4f, 2.2f, 1.6f, 0.15f, TownColors.Steel);
        body.Box(1.9f, -2.2f, -1.6f, 1.8f, 2, 2.2f, 0.15f, 0xe8483f);
        // A box slightly wider than the cab, and moved forward a little, shows as a band of
        // windows on both sides and the front, 0.03 before the walls.
        body.Box(1.9f, -2, -1.7f, 1.86f, 1, 2.06f, 0.05f, new MeshPaint(Color.Hex(0x4a8cb5), 0.8f));
        // Each step draws one strut up and one down again, ending where the next step starts, so
        // both sides get an unbroken zigzag.
        for (var z = -12f; z < 7; z += 1.9f)
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                site.Detail.Beam(new(side * 1.03f, -1.3f, z), new(side * 1.03f, -0.1f, z + 0.95f), 0.12f, 0xd98a1e);
                site.Detail.Beam(new(side * 1.03f, -0.1f, z + 0.95f), new(side * 1.03f, -1.3f, z + 1.9f), 0.12f, 0xd98a1e);
            }
        site.AddMoving("Load", new(Spin: new(0, 6, 0), Sway: 2), load =>
        {
            load.Beam(default, new(0, -5, 0), 0.08f, TownColors.Tyre);
            // The slings end at -6.2, which is the top of the crate: its middle is at -7 and its
            // height 1.6.
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                load.Beam(new(0, -5, 0), new(side * 0.9f, -6.2f, 0), 0.05f, TownColors.Tyre);
            load.Box(0, -7, 0, 2.2f, 1.6f, 1.6f, 0.06f, 0x6cc5b0);
            load.Box(0, -7, 0, 2.26f, 0.2f, 1.66f, 0.04f, TownColors.Trim);
        }, new(0, -1.4f, -11.4f));
    }
}
