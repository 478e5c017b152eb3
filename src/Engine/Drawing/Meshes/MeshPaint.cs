namespace Vorn.Engine;

/// <summary>What a face of the ground is made of: a fine pattern over its colour, at no cost in triangles.</summary>
public enum Grain
{
    None,
    /// <summary>Slabs and stone blocks of different lengths.</summary>
    Stone,
    /// <summary>Painted bricks.</summary>
    Brick,
    /// <summary>Planks whose joints run along x.</summary>
    Boards,
    /// <summary>Upright ribs of sheet metal.</summary>
    Ribs,
    /// <summary>Planks whose joints run along z.</summary>
    BoardsAlongZ,
}

/// <summary>Faces that ask for the same work: few have a grain, and fewer open.</summary>
internal enum MeshPart { Grained, Plain, Opening }

/// <summary>What a face is painted with: its colour, and how much of it shines by itself.</summary>
/// <param name="Glow">0 none, 1 full.</param>
/// <param name="ByDay">The glow is there at all times; otherwise it comes on with the night, as in a window.</param>
/// <param name="Opens">Makes way where it hides what the camera follows, as leaves do. Not for what glows by night.</param>
/// <param name="Grain">Shows on static ground only, and not on what glows or opens.</param>
/// <param name="Sway">Share of the wind that moves it, in meshes of cloth only; nothing else can be said about cloth, and all of it opens.</param>
public readonly record struct MeshPaint(Color Color, float Glow = 0, bool ByDay = false, bool Opens = false, Grain Grain = Grain.None, float Sway = -1)
{
    public static implicit operator MeshPaint(Color color) => new(color);

    /// <summary>From a number such as 0xf2784b.</summary>
    public static implicit operator MeshPaint(int rgb) => new(Color.Hex(rgb));

    public static MeshPaint Mix(MeshPaint a, MeshPaint b, float t) => a with { Color = Color.Lerp(a.Color, b.Color, t) };
    public MeshPaint Lighter(float share) => this with { Color = Color.Lerp(Color, Color.White, share) };
    public MeshPaint Darker(float share) => this with { Color = Color.Lerp(Color, Color.Black, share) };
    public MeshPaint Lit(float glow, bool byDay = false) => this with { Glow = glow, ByDay = byDay };
    public MeshPaint Of(Grain grain) => this with { Grain = grain };

    /// <summary>
    /// As the vertex holds it. Alpha tells the rest: 255 plain, 254 to 250 the grains, 249 to 128 glow by night,
    /// 126 to 0 glow always. Of 127 and less the odd ones open. In cloth it is the sway.
    /// </summary>
    internal uint Packed
    {
        get
        {
            var glow = Math.Clamp(Glow, 0, 1);
            var alpha = this switch
            {
                { Sway: >= 0 } => Sway * 255,
                { Glow: > 0, ByDay: false } => 128 + 121 * (1 - glow),
                { Glow: > 0 } or { Opens: true } => (int)(63 * (1 - glow)) * 2 + (Opens ? 1 : 0),
                _ => 255 - (int)Grain,
            };
            return (Color.Packed & 0xffffff) | (uint)alpha << 24;
        }
    }

    internal static MeshPart PartOf(uint packed) => (packed >> 24) switch
    {
        >= 250 and < 255 => MeshPart.Grained,
        <= 127 and var alpha when alpha % 2 == 1 => MeshPart.Opening,
        _ => MeshPart.Plain,
    };
}
