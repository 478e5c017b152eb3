/*
 * Surrounds a town with hills, water, gulls, boats and clouds, set on rings about the origin, the
 * water as one large square. The methods do not call each other and share nothing but the site or
 * mesh builder they are handed. Hills draws from the site's dice, so its place among other draws
 * matters; the rest vary by loop counter alone.
 */
namespace Vorn.Project;

/// <summary>What closes the view: hills and clouds.</summary>
internal static class TownHorizon
{
    /// <summary>
    /// Angles are in degrees and the end is left out: a range from 0 to 33 gives hills at 0, 11 and
    /// 22, an empty range none.
    /// </summary>
    public static void Hills(TownSite site)
    {
        foreach (var (from, to, distance) in site.Plan.Hills)
            for (var angle = from; angle < to; angle += 11)
            {
                var away = distance + 16 * MathF.Sin(angle * 0.11f);
                var (sine, cosine) = MathF.SinCos(angle * MathF.PI / 180);
                site.Body.Blob(new(away * cosine, site.Plan.Base + 3, away * sine), new(30, 17 + 13 * site.Dice.NextSingle(), 30), 0.05f, 0x4f9a58, 0x9ad46a, (int)angle);
            }
    }

    /// <summary>Fine cells around the town, where quays shade the water, and coarse ones out to the horizon.</summary>
    public static void Sea(MeshBuilder water, TownPlan plan)
    {
        if (plan.Sea is not { } level)
            return;
        const int Near = 144, Far = 720;
        // Near and Far must stay multiples of the coarse cell, 72, or the loops overshoot and
        // cells overlap. The fine square takes 72 by 72 cells, the four strips around it 384
        // together.
        Cells(-Near, -Near, Near, Near, 4);
        Cells(-Far, -Far, Far, -Near, 72);
        Cells(-Far, Near, Far, Far, 72);
        Cells(-Far, -Near, -Near, Near, 72);
        Cells(Near, -Near, Far, Near, 72);

        void Cells(int fromX, int fromZ, int toX, int toZ, int size)
        {
            for (var x = fromX; x < toX; x += size)
                for (var z = fromZ; z < toZ; z += size)
                    water.Quad(new(x, level, z), new(x + size, level, z), new(x + size, level, z + size), new(x, level, z + size), Vector3.UnitY);
        }
    }

    /// <summary>A flock that circles over the harbour.</summary>
    public static void Gulls(MeshBuilder gulls)
    {
        // The outer frame turns about the origin, the inner one then moves out along the turned x
        // axis. So each bird's z, where its beak points, runs along the circle.
        for (var i = 0; i < 7; i++)
            using (gulls.At(0, 0, 0, yaw: i * 17 + i % 3 * 9))
            using (gulls.At(30 + i % 3 * 5, i % 4 * 1.6f, 0, roll: 14))
            {
                gulls.Blob(default, new(0.16f, 0.15f, 0.42f), 0, 0xffffff, 0xffffff, 1, 0);
                gulls.Box(0, 0, 0.46f, 0.06f, 0.05f, 0.16f, 0, TownColors.Gold);
                foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                    using (gulls.At(side * 0.45f, 0.08f, 0, yaw: -side * 14, roll: side * 16))
                    {
                        gulls.Box(0, 0, 0, 0.8f, 0.03f, 0.26f, 0, 0xf4f6fa);
                        gulls.Box(side * 0.5f, -0.03f, -0.06f, 0.4f, 0.03f, 0.16f, 0, 0x8f9bb0);
                    }
            }
    }

    /// <summary>Sails that go round the town far out.</summary>
    public static void Regatta(MeshBuilder boats)
    {
        ReadOnlySpan<int> sails = [0xe8483f, 0xfffaf0, 0xf7b32b, 0x5fc19a, 0xfffaf0, 0xf29fa6, 0x4a86d8, 0xfffaf0];
        for (var i = 0; i < sails.Length; i++)
            using (boats.At(0, 0, 0, yaw: i * 47 + i % 2 * 9))
            using (boats.At(106 + i % 4 * 5, 0, 0, roll: i % 2 * 5))
            {
                boats.Paint = i % 2 == 0 ? 0xfffaf0 : 0x8a5a3c;
                boats.Extrude([new(-0.8f, 0.9f), new(-0.45f, -0.3f), new(0.45f, -0.3f), new(0.8f, 0.9f)], -2.6f, 2.6f);
                boats.Box(0, 3.6f, 0.2f, 0.14f, 6.6f, 0.14f, 0, 0x8a5a3c);
                boats.Paint = sails[i];
                boats.Leaf(new(0, 1.5f, 0), new(0.5f, 1.5f, -2.6f), new(0, 6.8f, 0.1f), new(1, 0.4f, 0));
                boats.Paint = ((MeshPaint)sails[i]).Lighter(0.35f);
                boats.Leaf(new(0, 1.5f, 0.4f), new(0.4f, 1.5f, 2.5f), new(0, 5.9f, 0.3f), new(1, 0.4f, 0));
            }
    }

    public static void Clouds(MeshBuilder clouds)
    {
        // Heaps with a flat foot: the largest puff in the middle, smaller ones to both ends.
        for (var i = 0; i < 15; i++)
        {
            // 2.4 radians are about 137.5 degrees, so clouds that follow each other lie far apart
            // and the 15 spread round the sky.
            var (sine, cosine) = MathF.SinCos(i * 2.4f + 1.62f);
            var away = 205 + i % 4 * 22;
            // For i = 1, 7 % 5 is 2, which lifts the cloud by 26 to 76, and 3 % 4 is 3, which
            // makes its size 1.35.
            var (middle, size) = (new Vector3(away * cosine, 50 + i * 7 % 5 * 13, away * sine), 0.75f + i * 3 % 4 * 0.2f);
            ReadOnlySpan<(float Beside, float Up, float Radius)> puffs = [(-17, -1.5f, 5.5f), (-9, 1, 8), (1, 4.5f, 11), (11, 1.5f, 8.5f), (19, -1.5f, 5.5f)];
            foreach (var (beside, up, radius) in puffs)
            {
                // This direction is at right angles to the way out, so the puffs stand in a row
                // across the view from the town.
                var at = middle + new Vector3(beside * sine, up, -beside * cosine) * size;
                clouds.Blob(at, new Vector3(radius, radius * 0.72f, radius) * size, 0.05f, 0xc6dcf6, 0xffffff, i + (int)beside, radius > 10 ? 2 : 1, lift: 0.75f);
            }
        }
    }
}
