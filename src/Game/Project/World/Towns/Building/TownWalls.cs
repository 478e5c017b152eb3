namespace Vorn.Project;

/// <summary>The sides of floors, where the town drops to a lower level or to the sea.</summary>
internal static class TownWalls
{
    private const float Piece = 1.5f;
    private const float Course = 0.75f;
    private const float Coping = 0.22f;
    private const float Bridge = 0.35f;

    /// <summary>How far the edge stands out.</summary>
    private const float Overhang = 0.1f;

    public static void Sides(TownSite site, TownSolid floor, MeshPaint paint, bool isSoft)
    {
        ReadOnlySpan<Vector2> corners = [new(floor.Min.X, floor.Min.Z), new(floor.Max.X, floor.Min.Z), new(floor.Max.X, floor.Max.Z), new(floor.Min.X, floor.Max.Z)];
        ReadOnlySpan<Vector2> outwards = [-Vector2.UnitY, Vector2.UnitX, Vector2.UnitY, -Vector2.UnitX];
        for (var i = 0; i < 4; i++)
        {
            var (from, to) = (corners[i], corners[(i + 1) % 4]);
            var pieces = Math.Max(1, (int)MathF.Round(Vector2.Distance(from, to) / Piece));
            // Where two sides meet, one edge goes round the corner: otherwise there is a notch.
            var corner = i % 2 == 0 ? Overhang : 0;
            for (var piece = 0; piece < pieces; piece++)
                Strip(site, floor, Vector2.Lerp(from, to, piece / (float)pieces), Vector2.Lerp(from, to, (piece + 1f) / pieces), outwards[i], paint, isSoft, piece,
                    piece == 0 ? corner : 0, piece == pieces - 1 ? corner : 0);
        }
    }

    private static void Strip(TownSite site, TownSolid floor, Vector2 a, Vector2 b, Vector2 outwards, MeshPaint paint, bool isSoft, int piece, float before, float after)
    {
        // Only what stands free above the ground beside it, or above the water, is ever seen.
        // A ramp beside it rises within one piece, and under a bridge one passes.
        var top = floor.Max.Y;
        var bottom = top;
        for (var share = 0.02f; share < 1; share += 0.48f)
        {
            var beside = Vector2.Lerp(a, b, share) + outwards * 0.2f;
            bottom = MathF.Min(bottom, site.Ground.HeightBelow(beside.X, beside.Y, top + 0.05f, Bridge) - 0.1f ?? floor.Min.Y);
        }
        bottom = MathF.Max(floor.Min.Y, bottom);
        if (site.Plan.Sea is { } sea)
            bottom = MathF.Max(bottom, sea - 1);
        // Piers and bridges that lean on it have soft edges, through which one would look under the town.
        bottom = MathF.Min(bottom, top - 0.3f);
        var body = site.Body;
        var normal = new Vector3(outwards.X, 0, outwards.Y);
        if (isSoft || top - bottom < 0.6f)
        {
            Face(bottom, top, paint);
            return;
        }
        // Stone blocks, each course moved by half a block, under a lighter edge that stands out a little.
        var course = 0;
        for (var high = top - Coping; high > bottom; high -= Course, course++)
            Face(MathF.Max(bottom, high - Course), high, (piece + course) % 2 == 0 ? paint.Lighter(0.07f) : paint.Darker(0.05f));
        var length = Vector2.Distance(a, b) + before + after;
        var middle = (a + b) / 2 + Vector2.Normalize(b - a) * (after - before) / 2 + outwards * (Overhang - 0.08f);
        var (width, depth) = outwards.X != 0 ? (0.16f, length) : (length, 0.16f);
        body.Box(middle.X, top - Coping / 2 - 0.004f, middle.Y, width, Coping, depth, 0, paint.Lighter(0.45f));

        void Face(float low, float high, MeshPaint shade)
        {
            body.Paint = shade;
            body.Quad(new(a.X, low, a.Y), new(b.X, low, b.Y), new(b.X, high, b.Y), new(a.X, high, a.Y), normal);
        }
    }
}
