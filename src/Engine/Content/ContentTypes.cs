using System.Reflection;

namespace Vorn.Engine;

/// <summary>The classes that content may name, by their short names. Later assemblies come first, so a game's class hides an engine's.</summary>
internal sealed class ContentTypes
{
    private readonly Dictionary<string, List<Type>> _types = [];

    /// <summary>The classes that pictures, sounds and other files become.</summary>
    public List<FileKind> FileKinds { get; } = [];

    public ContentTypes(IEnumerable<Assembly> assemblies)
    {
        foreach (var assembly in assemblies.Prepend(typeof(ContentTypes).Assembly).Distinct().Reverse())
            foreach (var type in assembly.GetTypes())
            {
                if (type.IsAbstract || type.IsGenericTypeDefinition || type.Name.StartsWith('<'))
                    continue;
                if (_types.TryGetValue(type.Name, out var same))
                    same.Add(type);
                else
                    _types[type.Name] = [type];
                if (FileKind.Of(type) is { } kind)
                    FileKinds.Add(kind);
            }
    }

    /// <summary>None when there is no such class that can stand for <paramref name="wanted"/>.</summary>
    public Type? Find(string name, Type wanted)
    {
        foreach (var type in _types.GetValueOrDefault(name) ?? [])
            if (wanted.IsAssignableFrom(type))
                return type;
        return null;
    }

    /// <summary>A hint for messages, where there is none.</summary>
    public string Suggest(string name, Type wanted) => Spelling.Suggest(name, _types.Where(known => known.Value.Exists(wanted.IsAssignableFrom)).Select(static known => known.Key));
}
