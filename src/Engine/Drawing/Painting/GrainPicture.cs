using Raylib_cs;

namespace Vorn.Engine;

/// <summary>
/// The patterns of <see cref="Grain"/>, worked out once: four metres of stone, brick, boards and ribs in the four
/// channels of one picture that repeats. Half grey leaves a colour as it is.
/// </summary>
internal static unsafe class GrainPicture
{
    private const int Size = 512;
    private const float Metres = 4;

    /// <summary>Lengths of stones and boards in a row of four metres; each row begins with another one.</summary>
    private static readonly float[] Lengths = [0.7f, 0.5f, 0.9f, 0.6f, 0.8f, 0.5f];

    /// <summary>Brings it to the graphics card; answers its name there.</summary>
    public static uint Load()
    {
        var pixels = new uint[Size * Size];
        Parallel.For(0, Size, row =>
        {
            for (var column = 0; column < Size; column++)
            {
                var (x, y) = ((column + 0.5f) * Metres / Size, (row + 0.5f) * Metres / Size);
                pixels[row * Size + column] = Shade(Stone(x, y)) | Shade(Brick(x, y)) << 8 | Shade(Boards(x, y)) << 16 | Shade(Ribs(x)) << 24;
            }
        });
        uint id;
        fixed (uint* data = pixels)
            id = Rlgl.LoadTexture(data, Size, Size, PixelFormat.UncompressedR8G8B8A8, 1);
        var levels = 0;
        Rlgl.GenTextureMipmaps(id, Size, Size, PixelFormat.UncompressedR8G8B8A8, &levels);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR_MIP_NEAREST);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        return id;
    }

    private static uint Shade(float value) => (uint)(Math.Clamp(0.5f + value, 0, 1) * 255);

    private static float Stone(float x, float y)
    {
        const float Height = 0.5f;
        var row = (int)(y / Height);
        var (stone, left, right) = Place((x + row * 1.3f) % Metres, row);
        var (low, high) = (y - row * Height, (row + 1) * Height - y);
        return Chance(row, stone) * 0.2f + Block(left, right, low, high, joint: 0.016f, depth: 0.3f) + (Noise(x, y, 16) + Noise(x, y, 64)) * 0.03f;
    }

    private static float Brick(float x, float y)
    {
        const float Height = 0.2f, Width = 0.4f;
        var row = (int)(y / Height);
        var along = (x + row % 2 * Width / 2) % Metres;
        var brick = (int)(along / Width);
        var (left, right) = (along - brick * Width, (brick + 1) * Width - along);
        return Chance(row, brick) * 0.09f + Block(left, right, y - row * Height, (row + 1) * Height - y, joint: 0.01f, depth: 0.13f) + Noise(x, y, 8) * 0.05f;
    }

    private static float Boards(float x, float y)
    {
        const float Height = 0.4f;
        var row = (int)(y / Height);
        var shift = (x + row * 1.7f) % Metres;
        // Two boards in each row, and the veins of the wood along them.
        var (board, left, right) = shift < 2.4f ? (0, shift, 2.4f - shift) : (1, shift - 2.4f, Metres - shift);
        var (low, high) = (y - row * Height, (row + 1) * Height - y);
        var veins = MathF.Sin((y + 0.03f * MathF.Sin(x * MathF.Tau / 2 + row)) * MathF.Tau * 12.5f + row * 2) * 0.035f;
        var nail = MathF.Min(left, right) is > 0.06f and < 0.09f && MathF.Min(low, high) is > 0.07f and < 0.1f ? -0.25f : 0;
        return Chance(row, board + 7) * 0.14f + veins + nail + Block(left, right, low, high, joint: 0.014f, depth: 0.4f);
    }

    private static float Ribs(float x)
    {
        var wave = MathF.Sin(x * MathF.Tau * 3);
        return Math.Clamp(wave * 1.6f, -1, 1) * 0.1f + (wave is > -0.45f and < 0.1f && MathF.Cos(x * MathF.Tau * 3) > 0 ? 0.12f : 0) - (wave is > -0.6f and < 0 && MathF.Cos(x * MathF.Tau * 3) < 0 ? 0.16f : 0);
    }

    /// <summary>Dark joints around a block, light on its upper and left edge, shade on the other two.</summary>
    private static float Block(float left, float right, float low, float high, float joint, float depth)
    {
        const float Edge = 0.022f;
        var nearest = MathF.Min(MathF.Min(left, right), MathF.Min(low, high));
        if (nearest < joint)
            return -depth;
        return nearest > joint + Edge ? 0 : nearest == high || nearest == left ? 0.09f : -0.07f;
    }

    private static (int Stone, float Left, float Right) Place(float along, int row)
    {
        for (var i = 0; ; i++)
        {
            var length = Lengths[(i + row) % Lengths.Length];
            if (along < length || i == Lengths.Length - 1)
                return (i, along, length - along);
            along -= length;
        }
    }

    /// <summary>Between -1 and 1, the same every time.</summary>
    private static float Chance(int a, int b)
    {
        var mixed = (uint)(a * 73856093 ^ b * 19349663) * 2654435761u;
        return (mixed >> 8) / (float)(1 << 23) - 1;
    }

    /// <summary>Soft spots; the picture repeats after as many cells.</summary>
    private static float Noise(float x, float y, int cells)
    {
        var (u, v) = (x / Metres * cells, y / Metres * cells);
        var (i, j) = ((int)u, (int)v);
        var (a, b) = (Smooth(u - i), Smooth(v - j));
        return float.Lerp(float.Lerp(At(i, j), At(i + 1, j), a), float.Lerp(At(i, j + 1), At(i + 1, j + 1), a), b);

        float At(int column, int line) => Chance(column % cells + cells, line % cells);
        static float Smooth(float t) => t * t * (3 - 2 * t);
    }
}
