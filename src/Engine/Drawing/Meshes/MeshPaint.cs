namespace Vorn.Engine;

/// <summary>What a face is painted with: its colour, and how much of it shines by itself.</summary>
/// <param name="Glow">0 none, 1 full.</param>
/// <param name="ByDay">The glow is there at all times; otherwise it comes on with the night, as in a window.</param>
/// <param name="Opens">Makes way where it hides what the camera follows, as leaves do. Not for what glows.</param>
public readonly record struct MeshPaint(Color Color, float Glow = 0, bool ByDay = false, bool Opens = false)
{
    public static implicit operator MeshPaint(Color color) => new(color);

    /// <summary>From a number such as 0xf2784b.</summary>
    public static implicit operator MeshPaint(int rgb) => new(Color.Hex(rgb));

    public static MeshPaint Mix(MeshPaint a, MeshPaint b, float t) => a with { Color = Color.Lerp(a.Color, b.Color, t) };
    public MeshPaint Lighter(float share) => this with { Color = Color.Lerp(Color, Color.White, share) };
    public MeshPaint Darker(float share) => this with { Color = Color.Lerp(Color, Color.Black, share) };
    public MeshPaint Lit(float glow, bool byDay = false) => this with { Glow = glow, ByDay = byDay };

    /// <summary>As the vertex holds it. Alpha tells the glow: 255 none, 254 to 128 by night, 126 to 0 always. 127 opens.</summary>
    internal uint Packed
    {
        get
        {
            var glow = Math.Clamp(Glow, 0, 1);
            var alpha = glow <= 0 ? Opens ? 127 : 255 : ByDay ? 126 * (1 - glow) : 128 + 126 * (1 - glow);
            return (Color.Packed & 0xffffff) | (uint)alpha << 24;
        }
    }
}
