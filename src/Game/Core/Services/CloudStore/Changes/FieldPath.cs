using System.Text;

namespace Vorn.Core.VornCloudStore;

/// <summary>Where a field lies: the keys from the root, joined by dots. A key that itself holds a dot stands in backquotes.</summary>
public static class FieldPath
{
    public static string Join(string prefix, string key) => prefix.Length == 0 ? Quote(key) : $"{prefix}.{Quote(key)}";

    public static string[] Split(string path)
    {
        if (!path.Contains('`'))
            return path.Split('.');
        var keys = new List<string>();
        var key = new StringBuilder();
        var quoted = false;
        for (var i = 0; i < path.Length; i++)
            switch (path[i])
            {
                case '`' when quoted && i + 1 < path.Length && path[i + 1] == '`':
                    key.Append(path[++i]);
                    break;
                case '`':
                    quoted = !quoted;
                    break;
                case '.' when !quoted:
                    keys.Add(key.ToString());
                    key.Clear();
                    break;
                default:
                    key.Append(path[i]);
                    break;
            }
        keys.Add(key.ToString());
        return [.. keys];
    }

    public static bool IsBelow(string path, string above) => path.StartsWith(above + ".", StringComparison.Ordinal);

    /// <summary>They name the same field, or one lies within the other.</summary>
    public static bool Overlap(string path, string other) => path == other || IsBelow(path, other) || IsBelow(other, path);

    private static string Quote(string key) => key.Length == 0 || key.AsSpan().ContainsAny('.', '`') ? $"`{key.Replace("`", "``")}`" : key;
}
