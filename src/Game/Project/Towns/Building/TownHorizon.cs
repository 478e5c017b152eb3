/*
 * Draws the far surroundings of a town into mesh builders: arcs of hills, a flat sea, a flock of
 * birds and a ring of clouds. The methods share no state and do not call one another. Hills and
 * sea follow the town's plan, while birds and clouds come from fixed formulas.
 */
namespace Vorn.Project;

/// <summary>What closes the view: hills and clouds.</summary>
internal static class TownHorizon
{
    public static void Hills(TownSite site)
    {
        foreach (var (from, to, distance) in site.Plan.Hills)
            for (var angle = from; angle < to; angle += 11)
            {
                // The sine reads degrees times 0.11 as radians, so the distance swings by 16
                // either way about once in 57 degrees and the hills do not form a clean arc.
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
        // The spans divide evenly by the cell sizes, 288 by 4 or 72 and 576 by 72, so the five
        // patches meet without gap or overlap. A changed bound must still fit both.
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

    public static void Clouds(MeshBuilder clouds)
    {
        for (var i = 0; i < 16; i++)
        {
            // A turn of 2.4 radians, about 137 degrees, sends each cloud far from the one before
            // it.
            var (sine, cosine) = MathF.SinCos(i * 2.4f + 1.62f);
            var away = 210 + i % 3 * 28;
            var middle = new Vector3(away * cosine, 62 + i % 4 * 14, away * sine);
            for (var puff = 0; puff < 4; puff++)
            {
                // The four puffs sit at -16.5, -5.5, 5.5 and 16.5 along a line square to the
                // direction from the centre, so the town sees each cloud broadside.
                var beside = (puff - 1.5f) * 11;
                var (at, radius) = (middle + new Vector3(beside * sine, puff % 2 * 3, -beside * cosine), new Vector3(11 - puff % 2 * 2, 5 + puff % 2 * 2, 9));
                clouds.Blob(at, radius, 0.03f, 0xdcebfa, 0xffffff, i + puff, puff % 2 == 0 ? 2 : 1, lift: 0.9f);
            }
        }
    }
}
