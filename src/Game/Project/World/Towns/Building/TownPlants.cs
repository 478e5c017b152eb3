/*
 * Scatters grass and flowers over lawns, and builds ivy and potted plants. Meadow draws from the
 * site's dice and leaves each plant to a small helper, while ivy and pots follow from the seed
 * that the caller gives. Small parts go to the site's Detail builder, the pot and its bush to
 * Body. Ivy and pots are drawn about the origin of the current frame, so the caller has to set
 * that first; the paint of both builders is left changed.
 */
namespace Vorn.Project;

/// <summary>Small green things that make a lawn a meadow.</summary>
internal static class TownPlants
{
    private static readonly int[] Petals = [0xffffff, 0xffd84a, 0xff8fa3, 0xc9a8e0, 0xff7a5c];

    /// <summary>Tufts and flowers; a whole share is about one for each three square metres.</summary>
    public static void Meadow(TownSite site, TownSolid lawn, float share, bool isDry)
    {
        var dice = site.Dice;
        // A lawn of 12 by 10 with a share of 0.5 gets 120 / 3 * 0.5 = 20 tries. The fraction is
        // dropped, so a very small lawn may stay bare.
        var count = (int)(lawn.Size.X * lawn.Size.Z / 3 * share);
        for (var i = 0; i < count; i++)
        {
            // The 1 in the middle puts the plant on top of the lawn's box. The other two keep 2
            // percent of the size free at each edge.
            var at = lawn.Min + lawn.Size * new Vector3(0.02f + dice.NextSingle() * 0.96f, 1, 0.02f + dice.NextSingle() * 0.96f);
            // Looks 0.3 above the lawn, so nothing grows inside what stands there. A blocked try
            // is not repeated, which leaves a crowded lawn with fewer plants than count.
            if (site.Ground.IsSolid(at + new Vector3(0, 0.3f, 0)))
                continue;
            // One in four is a flower, on dry ground one in twelve. Next(5) spans the five entries
            // of Petals; change them together.
            if (dice.Next(isDry ? 12 : 4) == 0)
                Flower(site.Detail, at, TownColors.Pick(Petals, dice.Next(5)));
            else
                Tuft(site.Detail, at, dice.NextSingle(), isDry);
        }
    }

    /// <summary>Three blades that lean outwards.</summary>
    private static void Tuft(MeshBuilder near, Vector3 at, float size, bool isDry)
    {
        // One number from 0 to 1 sets the shade, the turn and the height, so taller tufts are also
        // lighter: the tips stand 0.16 to 0.32 above the ground.
        near.Paint = isDry ? MeshPaint.Mix(0xa8a04e, 0xd2c06a, size) : MeshPaint.Mix(0x69ad55, 0xa9dc74, size);
        for (var i = 0; i < 3; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * 2.1f + size * 9);
            var (way, side) = (new Vector3(cosine, 0, sine), new Vector3(-sine, 0, cosine) * 0.05f);
            var tip = at + way * 0.14f + new Vector3(0, 0.16f + size * 0.16f, 0);
            near.Leaf(at - side, at + side, tip, Vector3.UnitY);
        }
    }

    private static void Flower(MeshBuilder near, Vector3 at, MeshPaint petals)
    {
        near.Paint = 0x69ad55;
        near.Leaf(at - new Vector3(0.02f, 0, 0.02f), at + new Vector3(0.02f, 0, 0.02f), at + new Vector3(0, 0.25f, 0), Vector3.UnitY);
        near.Blob(at + new Vector3(0, 0.24f, 0), new(0.085f, 0.04f, 0.085f), 0, petals, petals, 1, -1);
        // Yellow petals get an orange heart, as the usual yellow one would hardly show. The test
        // compares with the exact colour in Petals, so a new yellow there has to be entered here
        // too.
        near.Ball(at + new Vector3(0, 0.275f, 0), 0.03f, petals.Color == Color.Hex(0xffd84a) ? 0xe8935a : 0xffc52e, -1);
    }

    /// <summary>Climbs up a wall from its left corner, thinner towards the top, with some blossoms.</summary>
    public static void Ivy(TownSite site, float left, float height, int seed)
    {
        // Dice of its own: the same seed gives the same ivy, and the site's dice are not moved on.
        var dice = new Random(seed);
        var blossom = (MeshPaint)TownColors.Pick(Petals, seed);
        for (var i = 0; i < 170; i++)
        {
            // Along three stems that part on their way up.
            var (up, stem) = (dice.NextSingle(), i % 3);
            // The stems start 0.147 apart at the foot and end 0.567 apart at the top. The scatter
            // shrinks on the way from 0.23 to 0.02 to each side, which makes the ivy thin out.
            var x = left + 0.3f + stem * 0.42f * (0.35f + up) + 0.14f * MathF.Sin(up * 8 + stem * 2 + seed) + (dice.NextSingle() - 0.5f) * 0.42f * (1.1f - up);
            var isBlossom = i % 11 == 0;
            var size = isBlossom ? 0.055f : 0.075f + 0.045f * dice.NextSingle();
            var (sine, cosine) = MathF.SinCos(dice.NextSingle() * 1.6f - 0.8f);
            // Leaves lie 0.03 to 0.13 before the wall and blossoms at 0.16, so no leaf covers a
            // blossom.
            var (at, side, along) = (new Vector3(x, 0.1f + up * height, isBlossom ? -0.16f : -0.03f - 0.1f * dice.NextSingle()), new Vector3(cosine, sine, 0.3f * sine) * size, new Vector3(-sine, cosine, -0.35f) * size * 1.25f);
            site.Detail.Paint = isBlossom ? blossom : MeshPaint.Mix(0x2a7048, 0x7cc256, dice.NextSingle());
            site.Detail.Quad(at - along, at + side, at + along * 0.8f, at - side, Vector3.Normalize(new(sine * 0.7f, 0.5f, -1)));
        }
    }

    /// <summary>An earthenware pot with a bush or flowers.</summary>
    public static void Pot(TownSite site, int seed)
    {
        // The seed decides twice: even or odd picks the pot's colour, and a multiple of three gets
        // a bush instead of flowers. So 6 is a reddish pot with a bush, and 4 the same pot with
        // flowers.
        site.Body.Paint = seed % 2 == 0 ? 0xc9705a : 0x5f86b8;
        site.Body.Lathe([new(0, 0), new(0.2f, 0), new(0.27f, 0.4f), new(0.31f, 0.41f), new(0.31f, 0.48f), new(0.25f, 0.48f), new(0, 0.44f)], 12);
        if (seed % 3 == 0)
        {
            site.Body.Blob(new(0, 0.85f, 0), new(0.36f, 0.42f, 0.36f), 0.06f, 0x2c7a4b, 0x8fd14f, seed, 1);
            return;
        }
        site.Body.Blob(new(0, 0.58f, 0), new(0.32f, 0.2f, 0.32f), 0.08f, 0x2c7a4b, 0x6cc95f, seed, 1);
        for (var i = 0; i < 5; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * 1.26f + seed);
            site.Detail.Ball(new(0.2f * cosine, 0.75f + i % 2 * 0.05f, 0.2f * sine), 0.085f, TownColors.Pick(TownColors.Accents, seed), -1);
        }
    }
}
