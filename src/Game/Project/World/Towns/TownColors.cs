/*
 * Holds the palette as constants, families and names. Find turns a name from a town's list into
 * paint, and Pick chooses from a family by number.
 */
namespace Vorn.Project;

/// <summary>The colours that town lists name, and the families that houses and goods pick from.</summary>
internal static class TownColors
{
    /// <summary>
    /// Pick wraps any number into the family, negative ones too: -1 gives (-1 + 5) % 5 = 4, the
    /// last accent. Adding or moving an entry changes what existing numbers pick, and an empty
    /// family would divide by zero.
    /// </summary>
    public static readonly int[] Accents = [0xe8483f, 0x2f8fd8, 0xf7b32b, 0x35a86b, 0x8a5bc4];
    public static readonly int[] Roofs = [0xb04a3a, 0x4a5a86, 0x7a4a6a, 0x3e7a6a, 0xcc6a3c];
    public const int Trim = 0xfffaf0;
    public const int Wood = 0xc98d5a;
    public const int DarkWood = 0x8a5a3c;
    public const int Iron = 0x2e4a5c;
    public const int Steel = 0x40568c;
    public const int Tyre = 0x33343f;
    public const int Stone = 0xe0d3bd;
    public const int Gold = 0xffc52e;

    /// <summary>
    /// Names are matched by exact case. Some share a constant and change with it, such as navy with
    /// Steel; "iron" and "gold" have values of their own that differ from Iron and Gold.
    /// </summary>
    private static readonly Dictionary<string, int> ByName = new()
    {
        ["coral"] = 0xf2784b,
        ["sun"] = 0xf7c548,
        ["mint"] = 0x6cc5b0,
        ["sky"] = 0x5fa8dc,
        ["cream"] = 0xf3e3c3,
        ["brick"] = 0xc9584c,
        ["violet"] = 0xa58bd0,
        ["teal"] = 0x3f9c97,
        ["rose"] = 0xf29fa6,
        ["leaf"] = 0x8fc46b,
        ["amber"] = 0xe8935a,
        ["white"] = 0xfff6e6,
        ["navy"] = Steel,
        ["plum"] = 0x8a5a80,
        ["stone"] = Stone,
        ["cobble"] = 0xbca488,
        ["grass"] = 0x7dbb5c,
        ["sand"] = 0xf0dca4,
        ["plank"] = Wood,
        ["iron"] = 0x4a5f70,
        ["rust"] = 0xb8683c,
        ["slate"] = 0x6b7088,
        ["gold"] = 0xffcf3a,
        ["red"] = 0xe8483f,
        ["road"] = 0x6a7083,
        ["dirt"] = 0xb08a5e,
        ["lilac"] = 0xc9a8e0,
        ["pine"] = 0x2f7d55,
        ["black"] = Tyre,
        ["blue"] = 0x2f8fd8,
        ["honey"] = 0xffb85c,
        ["butter"] = 0xffd88e,
    };

    /// <summary>
    /// The first match wins: a winter colour goes before a name from here, and only then is the
    /// text parsed as an exact colour.
    /// </summary>
    public static MeshPaint Find(string name) =>
        TownWinter.Colors.TryGetValue(name, out var winter) ? winter
        : ByName.TryGetValue(name, out var color) ? color
        : Color.TryParse(name, out var exact) ? exact
        : throw new FormatException($"there is no colour {name}; there are {string.Join(", ", ByName.Keys.Concat(TownWinter.Colors.Keys))}.");

    /// <summary>One of a family, the same for the same number every time.</summary>
    public static int Pick(int[] family, int number) => family[(number % family.Length + family.Length) % family.Length];
}
