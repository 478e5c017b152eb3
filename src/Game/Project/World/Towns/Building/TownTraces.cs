/*
 * Scatters tyre tracks and puddles over the top of one solid, in numbers that follow its area.
 * Both kinds start from a random point drawn from site.Dice and are given up where site.Ground
 * reports something solid, so the numbers are upper limits. Everything is flat and lies a
 * centimetre or two above the ground.
 */
namespace Vorn.Project;

/// <summary>What work leaves on bare ground: the marks of tyres, puddles that show the sky, oil.</summary>
internal static class TownTraces
{
    public static void Build(TownSite site, TownSolid ground)
    {
        var area = ground.Size.X * ground.Size.Z;
        // The bound is a fraction, so the count rounds up: an area of 300 gives three tracks and
        // two puddles, and a tiny yard still tries one of each.
        for (var i = 0; i < area / 130; i++)
            Tyres(site, ground, Anywhere(site, ground));
        for (var i = 0; i < area / 150; i++)
            Puddle(site, Anywhere(site, ground), 0.7f + site.Dice.NextSingle() * 0.9f, isOil: i % 4 == 3);
    }

    /// <summary>
    /// The factor 1 for y gives the top of the solid, and x and z keep 5 % away from its edges.
    /// </summary>
    private static Vector3 Anywhere(TownSite site, TownSolid ground) =>
        ground.Min + ground.Size * new Vector3(0.05f + site.Dice.NextSingle() * 0.9f, 1, 0.05f + site.Dice.NextSingle() * 0.9f);

    /// <summary>A pair of tracks in a long bend, as far as the ground is free.</summary>
    private static void Tyres(TownSite site, TownSolid ground, Vector3 at)
    {
        const float Piece = 0.9f, Track = 0.75f, Half = 0.13f;
        // The direction turns by up to 0.08 radians a piece, always the same way.
        var (angle, bend) = (site.Dice.NextSingle() * MathF.Tau, (site.Dice.NextSingle() - 0.5f) * 0.16f);
        site.Body.Paint = 0xa37e56;
        for (var i = 0; i < 16; i++, angle += bend)
        {
            var way = new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle));
            var side = new Vector3(-way.Z, 0, way.X);
            var next = at + way * Piece;
            // Tested before drawing, so a track may end early or not appear. The margin of 1 holds
            // the outer edge of a wheel mark, 0.88 from the middle.
            if (next.X < ground.Min.X + 1 || next.X > ground.Max.X - 1 || next.Z < ground.Min.Z + 1 || next.Z > ground.Max.Z - 1 || site.Ground.IsSolid(next + new Vector3(0, 0.3f, 0)))
                return;
            var height = new Vector3(0, 0.012f, 0);
            foreach (var wheel in (ReadOnlySpan<float>)[-Track, Track])
            {
                var (a, b) = (at + side * wheel + height, next + side * wheel + height);
                // Each piece stops 0.12 short. In the tightest bend the inner edge of the next one
                // reaches back by 0.07, so they still do not overlap.
                site.Body.Quad(a - side * Half, b - side * Half - way * 0.12f, b + side * Half - way * 0.12f, a + side * Half, Vector3.UnitY);
            }
            at = next;
        }
    }

    private static void Puddle(TownSite site, Vector3 at, float size, bool isOil)
    {
        const int Corners = 16;
        if (site.Ground.IsSolid(at + new Vector3(0, 0.3f, 0)))
            return;
        var body = site.Body;
        // Tracks, rim and water lie at 0.012, 0.016 and 0.022: at one height they would flicker
        // where they cross.
        for (var ring = 0; ring < 2; ring++)
        {
            // A wet rim, and in it the sky.
            var (radius, y) = (size * (ring == 0 ? 1.12f : 1), 0.016f + ring * 0.006f);
            body.Paint = ring == 0 ? 0x9a7750 : isOil ? 0x4a4458 : 0xb4dcea;
            var middle = body.Corner(at + new Vector3(0, y, 0), Vector3.UnitY);
            // Changed after the middle corner is made, so the water shades from one colour to the
            // other.
            if (ring == 1)
                body.Paint = isOil ? 0x6a5a8a : 0x8abedb;
            for (var i = 0; i < Corners; i++)
            {
                var (sine, cosine) = MathF.SinCos(i * MathF.Tau / Corners);
                // The waves depend on the place and not on the ring, so puddles differ but a rim
                // follows its own water.
                var far = radius * (1 + 0.16f * MathF.Sin(i * 1.05f + at.X) + 0.08f * MathF.Sin(i * 1.57f + at.Z));
                body.Corner(at + new Vector3(far * 1.3f * cosine, y, far * sine), Vector3.UnitY);
            }
            // Counts on the corners being numbered in a row after the middle. The remainder closes
            // the circle: the last triangle returns to the first corner.
            for (var i = 0; i < Corners; i++)
                body.Triangle(middle, middle + 1 + i, middle + 1 + (i + 1) % Corners);
        }
    }
}
