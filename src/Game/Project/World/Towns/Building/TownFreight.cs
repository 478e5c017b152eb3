/*
 * Fills a box-shaped solid with shipping containers so that together they take up its whole size.
 * Build divides the solid into layers and rows, gives each cell a number and a frame on the cell's
 * floor, and has Container draw it there. Container works on both ends and on the outer long sides
 * in turned frames whose -z points outwards, and leaves the mark on those sides to Badge. The
 * number travels along to choose colour and motif.
 */
namespace Vorn.Project;

/// <summary>Stacks of containers, which are stairs to whoever climbs.</summary>
internal static class TownFreight
{
    private static readonly int[] Lines = [0xf2784b, 0x5fa8dc, 0x6cc5b0, 0xf7c548, 0xfff6e6, 0xc9584c, 0x4a6a9c, 0x8fc46b];

    /// <summary>Out of single containers, each in its line's colour, with doors at one end and a badge on the side.</summary>
    public static void Build(TownSite site, TownSolid solid, MeshPaint paint)
    {
        var alongX = solid.Size.X >= solid.Size.Z;
        var (length, width) = alongX ? (solid.Size.X, solid.Size.Z) : (solid.Size.Z, solid.Size.X);
        // The counts are whole numbers and the size is divided by them afterwards, so containers
        // stretch or shrink to fill the solid: 7 high gives 3 layers of 2.33, 5 wide gives 2 rows
        // of 2.5.
        var (layers, rows) = ((int)MathF.Ceiling(solid.Size.Y / 3.1f), Math.Max(1, (int)MathF.Round(width / 2.6f)));
        var size = new Vector3(width / rows, solid.Size.Y / layers, length);
        using (site.At(solid.Center with { Y = solid.Min.Y }, yaw: alongX ? 90 : 0))
            for (var layer = 0; layer < layers; layer++)
                for (var row = 0; row < rows; row++)
                {
                    // A layer adds a multiple of three, so badges above each other share a motif,
                    // while a row's 5 shifts it: above 10 come 13 and 16, all with the plain disc,
                    // and row 1 begins at 15 with a star.
                    var number = solid.Line + (int)solid.Min.X + layer * 3 + row * 5;
                    using (site.At(-width / 2 + size.X * (row + 0.5f), size.Y * layer, 0))
                        Container(site, size, layer == 0 && row == 0 ? paint : TownColors.Pick(Lines, number), number, row == 0, row == rows - 1);
                }
    }

    private static void Container(TownSite site, Vector3 size, MeshPaint paint, int number, bool isLeft, bool isRight)
    {
        var (body, near) = (site.Body, site.Detail);
        var (x, z) = (size.X / 2, size.Z / 2);
        // Meant for this one box; the builder is shared, so the limit is lifted again before the
        // trim is drawn.
        body.LargestCell = 3;
        body.Box(0, size.Y / 2, 0, size.X, size.Y, size.Z, 0, paint.Of(Grain.Ribs));
        body.LargestCell = float.PositiveInfinity;
        // Turning first and stepping out by half the length afterwards lets both ends use the same
        // coordinates. Only end 0 gets door bars.
        foreach (var end in (ReadOnlySpan<int>)[0, 180])
            using (site.At(0, 0, 0, yaw: end))
            using (site.At(0, 0, -z))
            {
                // Frame, doors and their bars.
                foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                {
                    TownWindows.Ledge(body, side * (x - 0.09f), size.Y / 2, -0.03f, 0.16f, size.Y, paint.Darker(0.16f));
                    for (var bar = 0; bar < 2 && end == 0; bar++)
                        TownWindows.Ledge(near, side * x * (0.25f + bar * 0.4f), size.Y / 2, -0.05f, 0.06f, size.Y - 0.3f, 0xe6e2dc);
                }
                TownWindows.Ledge(body, 0, size.Y - 0.08f, -0.03f, size.X, 0.16f, paint.Lighter(0.2f));
                TownWindows.Ledge(body, 0, 0.08f, -0.03f, size.X, 0.16f, paint.Darker(0.16f));
            }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            if (side < 0 ? isLeft : isRight)
                using (site.At(side * x, 0, 0, yaw: -side * 90))
                {
                    TownWindows.Ledge(body, 0, size.Y - 0.08f, -0.03f, size.Z, 0.16f, paint.Lighter(0.2f));
                    TownWindows.Ledge(body, 0, 0.08f, -0.03f, size.Z, 0.16f, paint.Darker(0.16f));
                    Badge(body, size.Y * 0.52f, MathF.Min(0.8f, size.Y * 0.3f), number);
                }
    }

    /// <summary>A shipping line's mark: a star, a wave or a sun in a white disc.</summary>
    private static void Badge(MeshBuilder body, float y, float radius, int number)
    {
        using (body.At(0, y, -0.04f))
        {
            body.Paint = TownColors.Trim;
            body.Disc(radius, 0);
            body.Paint = TownColors.Pick(TownColors.Accents, number);
            // A negative number that three does not divide leaves -1 or -2 and so ends up with the
            // waves.
            if (number % 3 == 0)
                using (body.At(0, 0, -0.012f))
                    body.FlatStar(radius * 0.78f, 0.001f);
            else if (number % 3 == 1)
                body.Disc(radius * 0.6f, -0.012f);
            else
                for (var wave = -1; wave <= 1; wave++)
                    body.Face(wave * radius * 0.12f, wave * radius * 0.36f, -0.012f, radius * 1.15f, radius * 0.17f);
        }
    }
}
