using System.Diagnostics.CodeAnalysis;

namespace Vorn.Engine;

/// <summary>The 32 layers that entities stand on, by name. The program names them once, before any content is read.</summary>
public static class Layers
{
    private static readonly string[] Names = Blank();

    /// <summary>Gives a layer its name.</summary>
    public static void Name(int layer, string name) => Names[layer] = name;

    public static string NameOf(int layer) => Names[layer];

    /// <summary>-1 when no layer has the name.</summary>
    public static int Find(string name) => name.Length == 0 ? -1 : Array.IndexOf(Names, name);

    private static string[] Blank()
    {
        var names = new string[32];
        Array.Fill(names, "");
        names[0] = "Default";
        return names;
    }
}

/// <summary>A set of layers; in content a list of their names, "all" or "none".</summary>
public readonly record struct LayerMask(int Bits) : IParsable<LayerMask>
{
    public static readonly LayerMask None = new(0);
    public static readonly LayerMask All = new(-1);
    public static readonly LayerMask Default = new(1);

    public bool Contains(int layer) => (Bits >> layer & 1) != 0;

    public static LayerMask Of(params ReadOnlySpan<string> names)
    {
        var bits = 0;
        foreach (var name in names)
            bits |= Layers.Find(name) is >= 0 and var layer ? 1 << layer : throw new FormatException($"there is no layer {name}.");
        return new(bits);
    }

    public static LayerMask operator ~(LayerMask a) => new(~a.Bits);

    public static LayerMask Parse(string text, IFormatProvider? provider = null) =>
        text == "all" ? All : text == "none" ? None : int.TryParse(text, out var bits) ? new(bits) : Of(text.Split(',', StringSplitOptions.TrimEntries));

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out LayerMask mask)
    {
        try
        {
            mask = Parse(text ?? "");
            return true;
        }
        catch (FormatException)
        {
            mask = None;
            return false;
        }
    }
}
