namespace Vorn.Engine;

/// <summary>An asset as it is written, and the one shared instance once somebody asked for it.</summary>
internal sealed class AssetEntry(string name, string key, ContentNode type, ContentNode fields)
{
    public string Name => name;
    public string Key => key;
    public ContentNode Type => type;

    /// <summary>Newer than the instance while a changed file is read again.</summary>
    public ContentNode Fields { get; set; } = fields;
    public Asset? Instance { get; set; }
}

/// <summary>
/// All assets that are written in YAML. A file is one asset, named after the file, or many small ones of one type:
/// <c>type: FtueId</c> with the names and fields below <c>all:</c>.
/// </summary>
internal sealed class AssetShelf
{
    private readonly Dictionary<string, List<AssetEntry>> _byName = [];

    public AssetShelf(IEnumerable<ContentFile> files, Func<ContentFile, ContentNode> parse, Action<ContentException> report)
    {
        foreach (var (file, root) in files.AsParallel().AsOrdered().Select(file => (file, Parse(file, parse, report))).ToArray())
            if (root != null)
                foreach (var entry in EntriesOf(file, root, report))
                    Add(entry);
    }

    /// <summary>The assets that one file holds.</summary>
    public static IEnumerable<AssetEntry> EntriesOf(ContentFile file, ContentNode root, Action<ContentException> report)
    {
        if (root["type"] is not { Text: not null } type)
            report(new(file.Shown, root.Line, "an asset says what it is: \"type: ...\"."));
        else if (root["all"] is { } all)
            foreach (var (name, fields) in all.Entries ?? [])
                yield return new(name, $"{file.Key}/{name}", type, fields);
        else
            yield return new(root["name"]?.Text ?? file.Name, file.Key, type, root);
    }

    public IEnumerable<AssetEntry> All => _byName.Values.SelectMany(same => same);

    public IEnumerable<AssetEntry> Find(string key) =>
        (_byName.GetValueOrDefault(key[(key.LastIndexOf('/') + 1)..]) ?? []).Where(entry => !key.Contains('/') || ContentFiles.EndsWith(entry.Key, key));

    private void Add(AssetEntry entry)
    {
        if (_byName.TryGetValue(entry.Name, out var same))
            same.Add(entry);
        else
            _byName[entry.Name] = [entry];
    }

    private static ContentNode? Parse(ContentFile file, Func<ContentFile, ContentNode> parse, Action<ContentException> report)
    {
        try
        {
            return parse(file);
        }
        catch (ContentException exception)
        {
            report(exception);
            return null;
        }
    }
}
