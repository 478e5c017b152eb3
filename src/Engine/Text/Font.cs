using System.Reflection;

namespace Vorn.Engine;

/// <summary>
/// One weight of a typeface. The engine brings Inter along: Medium for sentences, Bold for what counts. Content names one,
/// or a list of which the next has the letters that the first lacks: <c>[TitanOne, Bold]</c>.
/// </summary>
public sealed class Font : Asset, IFileAsset<Font>
{
    private static readonly Lazy<Dictionary<string, byte[]>> Files = new(ReadPackage);
    private static readonly Dictionary<string, Font> Known = [];

    private readonly Font[] _others;

    private Font(string name, FontFile file, params Font[] others) => (Name, File, _others) = (name, file, others);

    public static IReadOnlyList<string> Endings { get; } = [".ttf"];

    public FontFile File { get; }

    public static Font Medium { get; } = Find("Medium");
    public static Font Bold { get; } = Find("Bold");

    /// <summary>Thin, Light, Regular, Medium, SemiBold or Bold.</summary>
    public static Font Find(string weight) => TryFind(weight) ?? throw new KeyNotFoundException($"There is no font \"{weight}\".");

    public static Font ReadFile(string path) => new(Path.GetFileNameWithoutExtension(path), new(System.IO.File.ReadAllBytes(path)));

    public static Font Join(IReadOnlyList<Font> fonts) => new(fonts[0].Name, fonts[0].File, [.. fonts.Skip(1)]);

    /// <summary>The one of its list that has this letter.</summary>
    public Font For(int letter) => _others.Length == 0 || File.Has(letter) ? this : Array.Find(_others, font => font.File.Has(letter)) ?? this;

    public static Font? TryFind(string weight)
    {
        lock (Known)
        {
            if (Known.TryGetValue(weight, out var font))
                return font;
            return Files.Value.TryGetValue($"Inter-{weight}.ttf", out var data) ? Known[weight] = new(weight, new(data)) : null;
        }
    }

    // The fonts lie in an assembly that is embedded whole; its resource begins with an index.
    private static Dictionary<string, byte[]> ReadPackage()
    {
        using var package = typeof(Font).Assembly.GetManifestResourceStream("inter")!;
        var bytes = new byte[package.Length];
        package.ReadExactly(bytes);
        using var resources = Assembly.Load(bytes).GetManifestResourceStream("!AvaloniaResources")!;
        var reader = new BinaryReader(resources);
        var start = 4 + reader.ReadInt32();
        reader.ReadInt32();
        var index = new (string Path, int Offset, int Size)[reader.ReadInt32()];
        for (var i = 0; i < index.Length; i++)
            index[i] = (reader.ReadString(), reader.ReadInt32(), reader.ReadInt32());
        var files = new Dictionary<string, byte[]>(StringComparer.OrdinalIgnoreCase);
        foreach (var (path, offset, size) in index)
        {
            if (!path.EndsWith(".ttf", StringComparison.Ordinal))
                continue;
            resources.Position = start + offset;
            files[Path.GetFileName(path)] = reader.ReadBytes(size);
        }
        return files;
    }
}
