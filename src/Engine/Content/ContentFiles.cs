namespace Vorn.Engine;

internal enum ContentKind { Scene, Template, Settings, Other }

/// <param name="Path">On the disk.</param>
/// <param name="Key">Below its root, without the ending: "templates/Coin".</param>
internal sealed record ContentFile(string Path, string Key, ContentKind Kind)
{
    public string Name => Key[(Key.LastIndexOf('/') + 1)..];

    /// <summary>What messages say.</summary>
    public string Shown => Key + System.IO.Path.GetExtension(Path);
}

/// <summary>What lies below the content folders, by name. A later folder hides what an earlier one has under the same path.</summary>
internal sealed class ContentFiles
{
    private readonly Dictionary<string, List<ContentFile>> _byName = [];

    public ContentFiles(IEnumerable<string> roots)
    {
        foreach (var root in roots)
        {
            if (!Directory.Exists(root))
                throw new DirectoryNotFoundException($"There is no content folder {Path.GetFullPath(root)}.");
            foreach (var path in Directory.EnumerateFiles(root, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
                Add(root, path);
        }
    }

    public IEnumerable<ContentFile> All => _byName.Values.SelectMany(same => same);

    private void Add(string root, string path)
    {
        var relative = Path.GetRelativePath(root, path).Replace('\\', '/');
        var ending = Path.GetExtension(path);
        // The word lists are YAML of their own kind, which the services read.
        var kind = ending != ".yaml" || relative.StartsWith("words/", StringComparison.Ordinal) ? ContentKind.Other
            : relative.StartsWith("scenes/", StringComparison.Ordinal) ? ContentKind.Scene
            : relative.StartsWith("templates/", StringComparison.Ordinal) ? ContentKind.Template : ContentKind.Settings;
        var file = new ContentFile(path, relative[..^ending.Length], kind);
        if (!_byName.TryGetValue(file.Name, out var same))
            _byName[file.Name] = same = [];
        same.RemoveAll(other => other.Shown == file.Shown);
        same.Insert(0, file);
    }

    /// <param name="key">A name, or the end of a path: "Coin", "pickups/Coin", "templates/pickups/Coin".</param>
    public ContentFile? Find(string key, ContentKind kind, IReadOnlyList<string>? endings = null)
    {
        foreach (var file in _byName.GetValueOrDefault(key[(key.LastIndexOf('/') + 1)..]) ?? [])
            if (file.Kind == kind && EndsWith(file.Key, key) && (endings == null || endings.Contains(Path.GetExtension(file.Path))))
                return file;
        return null;
    }

    public static bool EndsWith(string path, string key) =>
        path.EndsWith(key, StringComparison.Ordinal) && (path.Length == key.Length || path[^(key.Length + 1)] == '/');
}
