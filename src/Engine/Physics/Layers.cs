/*
 * Keeps the names of 32 layers and a table of which touch, one row of bits per layer, and packs
 * sets of layers into a LayerMask. Both tables are static, so names must be defined before
 * LayerMask.Of looks them up through Layers.Find.
 */
namespace Vorn.Engine;

/// <summary>The 32 layers by name, and which of them touch each other.</summary>
public static class Layers
{
    public const int Count = 32;

    private static readonly string?[] Names = new string?[Count];
    private static readonly uint[] Touching = [.. Enumerable.Repeat(~0u, Count)];

    static Layers() => Names[0] = "Default";

    public static void Define(int layer, string name) => Names[layer] = name;

    /// <summary>The number of a layer, or -1.</summary>
    public static int Find(string name) => Array.IndexOf(Names, name);

    public static string NameOf(int layer) => Names[layer] ?? layer.ToString();

    /// <summary>
    /// Writes both rows, so that AreTouching needs to read just one: switching off 1 and 3 clears
    /// bit 3 in row 1 and bit 1 in row 3.
    /// </summary>
    public static void SetTouching(int one, int other, bool touching)
    {
        Set(one, other);
        Set(other, one);

        void Set(int a, int b) => Touching[a] = touching ? Touching[a] | 1u << b : Touching[a] & ~(1u << b);
    }

    public static bool AreTouching(int one, int other) => (Touching[one] >> other & 1) != 0;
}

/// <summary>A set of layers.</summary>
public readonly record struct LayerMask(uint Bits)
{
    public static readonly LayerMask Nothing = new(0);
    public static readonly LayerMask All = new(~0u);

    /// <summary>
    /// Expects 0 to 31: the shift uses only the low five bits, so 32 would give layer 0.
    /// </summary>
    public static LayerMask Of(int layer) => new(1u << layer);

    /// <summary>Throws for a name that no layer has.</summary>
    public static LayerMask Of(params ReadOnlySpan<string> names)
    {
        var bits = 0u;
        foreach (var name in names)
            bits |= Layers.Find(name) is >= 0 and var layer ? 1u << layer : throw new ArgumentException($"There is no layer {name}.");
        return new(bits);
    }

    public bool Has(int layer) => (Bits >> layer & 1) != 0;

    public static LayerMask operator |(LayerMask a, LayerMask b) => new(a.Bits | b.Bits);
    public static LayerMask operator ~(LayerMask mask) => new(~mask.Bits);
}
