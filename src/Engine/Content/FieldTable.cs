using System.Collections.Concurrent;

namespace Vorn.Engine;

/// <summary>The authored members of a type by the names that content may use: exactly, by a former name, or <c>mass</c> for <c>_mass</c> and <c>Mass</c>.</summary>
internal sealed class FieldTable
{
    private static readonly ConcurrentDictionary<Type, FieldTable> Known = new();
    private readonly Dictionary<string, AuthoredMember> _exact = [];
    private readonly Dictionary<string, AuthoredMember?> _loose = [];

    private FieldTable(Type type)
    {
        foreach (var member in AuthoredMember.Of(type))
        {
            _exact[member.Name] = member;
            if (member.FormerName is { } former)
                _exact.TryAdd(former, member);
            if (!_loose.TryAdd(Plain(member.Name), member))
                _loose[Plain(member.Name)] = null;
        }
    }

    public static FieldTable Of(Type type) => Known.GetOrAdd(type, static wanted => new(wanted));

    public AuthoredMember? Find(string key) => _exact.GetValueOrDefault(key) ?? _loose.GetValueOrDefault(Plain(key));

    /// <summary>A hint for messages: the fields there are, when they are few or alike.</summary>
    public string Suggest(string key)
    {
        var alike = _exact.Keys.Where(name => _exact.Count <= 8 || Plain(name)[0] == Plain(key)[0]).ToArray();
        return alike.Length == 0 ? "" : $"; it has {string.Join(", ", alike)}";
    }

    private static string Plain(string name)
    {
        var plain = name.TrimStart('_').ToLowerInvariant();
        return plain.Length == 0 ? "_" : plain;
    }
}
