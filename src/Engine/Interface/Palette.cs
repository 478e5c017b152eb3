namespace Vorn.Engine;

/// <summary>The face of a raised piece from top to bottom, the darker edge below it, and for bright faces a line around them.</summary>
public readonly record struct PiecePaint(Color Top, Color Bottom, Color Edge, Color? Line = null, float LineWidth = 2);

/// <summary>The colours, paints and sizes of the interface by name, so that no screen writes a number of its own.</summary>
public static class Palette
{
    public static readonly Color Ink = Hex("1b2850"), Soft = Hex("4c5a80"), Paper = Hex("fffaf0"), Sand = Hex("f3e8d0"), SandLine = Hex("dccfae");
    public static readonly Color BoardEdge = Hex("d9c79c"), CardLine = Hex("e9dcbc"), Field = Hex("7d88a8"), Hint = Hex("66718f");
    public static readonly Color Right = Hex("14693c"), Wrong = Hex("b4232b"), Link = Hex("1c57b8"), Off = Hex("e4e6ec"), OffText = Hex("5a6482");
    public static readonly Color Badge = Hex("d6323a"), Gold = Hex("ffc629"), Shadow = Hex("0d1738"), Focus = Hex("ffd84a");

    public static readonly Color Chip = Ink.WithAlpha(0.8f);
    public static readonly Color PlainLine = Hex("cdd7e8");
    public static readonly PiecePaint Go = new(Hex("8bf0a6"), Hex("4fd07a"), Hex("1f8f52"));
    public static readonly PiecePaint Sky = new(Hex("b5e0ff"), Hex("74bdf9"), Hex("2f78c4"));
    public static readonly PiecePaint Sun = new(Hex("ffe887"), Hex("ffc629"), Hex("c98208"));
    public static readonly PiecePaint Berry = new(Hex("ffbdb0"), Hex("ff8d7f"), Hex("c9423f"));
    public static readonly PiecePaint Grape = new(Hex("e0d0ff"), Hex("bd9ff6"), Hex("7448c4"));
    public static readonly PiecePaint Plain = new(Hex("ffffff"), Hex("f0f4fb"), Hex("b4c1d8"), PlainLine);

    private static readonly Dictionary<string, Color> Colors = new(StringComparer.OrdinalIgnoreCase)
    {
        ["ink"] = Ink,
        ["soft"] = Soft,
        ["paper"] = Paper,
        ["sand"] = Sand,
        ["sand-line"] = SandLine,
        ["board-edge"] = BoardEdge,
        ["field"] = Field,
        ["hint"] = Hint,
        ["right"] = Right,
        ["wrong"] = Wrong,
        ["link"] = Link,
        ["off"] = Off,
        ["off-text"] = OffText,
        ["badge"] = Badge,
        ["gold"] = Gold,
        ["veil"] = Ink.WithAlpha(0.55f),
        ["chip"] = Chip,
        ["clear"] = Color.White.WithAlpha(0),
        ["brush-sun"] = Gold,
        ["brush-sky"] = Hex("9ad6ff"),
        ["brush-go"] = Hex("8be39c"),
        ["brush-grape"] = Hex("c9b2ff"),
        ["brush-berry"] = Hex("ffa79a"),
        ["white"] = Color.White,
        ["black"] = Color.Black,
        ["red"] = Hex("e8483f"),
        ["green"] = Hex("35a86b"),
        ["blue"] = Hex("2f8fd8"),
        ["yellow"] = Gold,
        ["orange"] = Hex("f78a1d"),
        ["purple"] = Hex("8a5bc4"),
        ["grey"] = Hex("9aa3ba"),
        ["gray"] = Hex("9aa3ba"),
    };

    private static readonly Dictionary<string, PiecePaint> Paints = new(StringComparer.OrdinalIgnoreCase)
    {
        ["go"] = Go,
        ["sky"] = Sky,
        ["sun"] = Sun,
        ["berry"] = Berry,
        ["grape"] = Grape,
        ["plain"] = Plain,
        ["sand"] = new(Sand, Sand, BoardEdge),
        // Things on a shelf that are pressed: lying there, and picked.
        ["card"] = new(Color.White, Color.White, BoardEdge, CardLine, 3),
        ["picked"] = new(Color.White, Hex("effff3"), Go.Edge, Go.Bottom, 6),
    };

    private static readonly Dictionary<string, float> Sizes = new(StringComparer.OrdinalIgnoreCase)
    {
        ["wall"] = 104,
        ["quiz"] = 84,
        ["word"] = 56,
        ["long-word"] = 48,
        ["page"] = 40,
        ["title"] = 34,
        ["label"] = 28,
        ["body"] = 26,
        ["small"] = 22,
        ["tiny"] = 19,
    };

    /// <summary>A colour by its name or as #rrggbb.</summary>
    public static bool TryFind(string name, out Color color) => Colors.TryGetValue(name, out color) || Color.TryParse(name, out color);

    public static PiecePaint FindPaint(string name) =>
        Paints.TryGetValue(name, out var paint) ? paint : throw new KeyNotFoundException($"There is no paint \"{name}\", only {string.Join(", ", Paints.Keys)}.");

    /// <summary>A piece whose face has this colour: the paint that ends in it, or one made to go with it.</summary>
    public static PiecePaint PaintOf(Color face)
    {
        foreach (var paint in Paints.Values)
            if (paint.Bottom == face)
                return paint;
        return new(Color.Lerp(face, Color.White, 0.4f), face, Color.Lerp(face, Ink, 0.4f));
    }

    /// <summary>A text size by name or in units.</summary>
    public static float FindSize(string name) =>
        Sizes.TryGetValue(name, out var size) || float.TryParse(name, System.Globalization.CultureInfo.InvariantCulture, out size) ? size
        : throw new KeyNotFoundException($"There is no text size \"{name}\", only {string.Join(", ", Sizes.Keys)} and numbers.");

    /// <summary>The next size down the table, never below "small".</summary>
    internal static float SmallerSize(float size)
    {
        var next = Sizes["small"];
        foreach (var known in Sizes.Values)
            if (known < size && known > next)
                next = known;
        return next;
    }

    private static Color Hex(string digits) => Color.TryParse(digits, out var color) ? color : throw new FormatException(digits);
}
