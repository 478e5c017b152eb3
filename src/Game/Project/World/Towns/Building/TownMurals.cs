namespace Vorn.Project;

/// <summary>Pictures on stairs: whoever stands below sees them whole, whoever climbs sees one stripe after the other.</summary>
internal static class TownMurals
{
    private static readonly int[] Rainbow = [0x4a86d8, 0x4fb3cf, 0x5fc19a, 0xa8d05a, 0xffd04a, 0xffa24a, 0xf2705a, 0xd872a8];

    /// <summary>The upright face of one step, in tiles. Wide stairs show the sun over the sea, others a rainbow.</summary>
    /// <param name="at">Answers a place on the step's edge for a share of the width and a height.</param>
    public static void Riser(MeshBuilder body, int step, int steps, float across, Func<float, float, Vector3> at, float low, float high, Vector3 facing)
    {
        var isPicture = across > 12;
        var tiles = isPicture ? (int)(across * 2) : Math.Max(2, (int)(across / 2));
        for (var tile = 0; tile < tiles;)
        {
            var paint = PaintOf(tile);
            var end = tile + 1;
            // Equal neighbours are one tile, but for the light that lies on them.
            while (end < tiles && end - tile < 6 && PaintOf(end) == paint)
                end++;
            body.Paint = paint;
            var (left, right) = (tile / (float)tiles, end / (float)tiles);
            body.Quad(at(left, low), at(right, low), at(right, high), at(left, high), facing);
            tile = end;
        }

        MeshPaint PaintOf(int tile) => isPicture ? Sunrise((tile + 0.5f) / tiles * 2 - 1, (step + 0.5f) / steps)
            : ((MeshPaint)Rainbow[(int)((step + 0.5f) / steps * Rainbow.Length)]).Lighter(tile % 2 == step % 2 ? 0.16f : 0.05f);
    }

    /// <param name="x">From -1 to 1.</param>
    /// <param name="y">From 0 to 1.</param>
    private static MeshPaint Sunrise(float x, float y)
    {
        const float Sea = 0.42f;
        var wave = 0.045f * MathF.Sin(x * 14);
        if (y < Sea + wave * 0.5f)
            return ((int)((y + wave) * 12 + 8) % 3) switch { 0 => 0x2f86d0, 1 => 0x46b4e0, _ => 0x8fdcf0 };
        var (up, aside) = ((y - Sea) * 1.25f, x * 1.5f);
        var far = MathF.Sqrt(up * up + aside * aside);
        if (far < 0.36f)
            return far < 0.27f ? 0xffd23c : 0xffb03a;
        var ray = (int)((MathF.Atan2(up, aside) / MathF.PI * 11) + 0.5f);
        return ray % 2 == 0 ? 0xfff0b8 : far < 0.95f ? 0xffc874 : 0xf9a878;
    }
}
