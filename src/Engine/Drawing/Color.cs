using System.Globalization;

namespace Vorn.Engine;

/// <summary>Red, green, blue and opacity from 0 to 1, not multiplied.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);
    public static readonly Color Red = new(1, 0, 0);
    public static readonly Color Green = new(0, 1, 0);
    public static readonly Color Blue = new(0, 0, 1);
    public static readonly Color Yellow = new(1, 0.92f, 0.016f);

    /// <summary>From a number such as 0xf2784b.</summary>
    public static Color Hex(int rgb) => FromBytes(rgb >> 16 & 255, rgb >> 8 & 255, rgb & 255);

    public static Color FromBytes(int r, int g, int b, int a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    /// <summary>"#rgb", "#rrggbb" or "#rrggbbaa", with or without the sign.</summary>
    public static bool TryParse(string text, out Color color)
    {
        color = default;
        var digits = text.AsSpan().TrimStart('#');
        if (digits.Length is not (3 or 6 or 8) || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
            return false;
        color = digits.Length switch
        {
            3 => FromBytes((int)(value >> 8 & 15) * 17, (int)(value >> 4 & 15) * 17, (int)(value & 15) * 17),
            6 => FromBytes((int)(value >> 16 & 255), (int)(value >> 8 & 255), (int)(value & 255)),
            _ => FromBytes((int)(value >> 24), (int)(value >> 16 & 255), (int)(value >> 8 & 255), (int)(value & 255)),
        };
        return true;
    }

    /// <summary>A colour as content writes it: #rrggbb, or a name of the <see cref="Palette"/>.</summary>
    public static Color Parse(string text) =>
        Palette.TryFind(text, out var color) ? color : throw new FormatException($"\"{text}\" is no colour; write #rrggbb or a name such as ink.");

    public static Color Lerp(Color from, Color to, float share)
    {
        share = Math.Clamp(share, 0, 1);
        return new(from.R + (to.R - from.R) * share, from.G + (to.G - from.G) * share, from.B + (to.B - from.B) * share, from.A + (to.A - from.A) * share);
    }

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public (byte R, byte G, byte B, byte A) ToBytes() => (ToByte(R), ToByte(G), ToByte(B), ToByte(A));

    /// <summary>"rrggbbaa", as colour tags of rich text take it.</summary>
    public string ToHex()
    {
        var (r, g, b, a) = ToBytes();
        return $"{r:x2}{g:x2}{b:x2}{a:x2}";
    }

    /// <summary>One byte each, red lowest: the order in which vertices and pixels hold colours.</summary>
    public uint Packed
    {
        get
        {
            var (r, g, b, a) = ToBytes();
            return (uint)(r | g << 8 | b << 16 | a << 24);
        }
    }

    /// <summary>Packed with the colour already multiplied by its opacity, as pictures are.</summary>
    public uint PackedPremultiplied => new Color(R * A, G * A, B * A, A).Packed;

    public override string ToString() => "#" + ToHex();

    private static byte ToByte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}
