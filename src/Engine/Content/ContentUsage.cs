using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Vorn.Engine;

/// <summary>Who asks for what: noted while all content is read, and looked up in the programs.</summary>
internal sealed class ContentUsage
{
    private readonly HashSet<object> _named = [];
    private readonly HashSet<Type> _owners = [];
    private readonly HashSet<AuthoredMember> _given = [];
    private readonly HashSet<Type> _described = [];
    private readonly Dictionary<string, List<string>> _names = [];

    /// <summary>Off while a field is read that only says what is described.</summary>
    public bool IsNoting { get; set; } = true;

    /// <param name="found">A file, or an entry of the shelf, that content refers to.</param>
    public void Note(object found)
    {
        if (IsNoting)
            _named.Add(found);
    }

    /// <param name="target">About to be filled; what it has by itself it need not be given.</param>
    public void Begin(object target)
    {
        if (!_owners.Add(target.GetType()))
            return;
        foreach (var member in AuthoredMember.Of(target.GetType()))
            if (member.Type.IsClass && member.Get(target) != null)
                _given.Add(member);
    }

    public void Give(AuthoredMember member)
    {
        _given.Add(member);
        IsNoting = !member.Describes;
        if (member.Describes)
            _described.Add(member.Type);
    }

    /// <summary>A text may be a name, or the end of a path, and can show icons.</summary>
    public void Hear(string text)
    {
        Add(text);
        foreach (var icon in text.Split("<icon=").Skip(1))
            Add(icon.Split('>')[0]);

        void Add(string key)
        {
            var name = key[(key.LastIndexOf('/') + 1)..];
            if (_names.TryGetValue(name, out var same))
                same.Add(key);
            else
                _names[name] = [key];
        }
    }

    /// <summary>A town speaks plainly: its "wheels &amp; wings" are WheelsAndWings.</summary>
    public void HearTown(string text)
    {
        foreach (var line in text.Split('\n').Where(static line => !line.StartsWith('#')))
        {
            string[] words = [.. line.Replace("&", "and").Split([' ', ',', ';'], StringSplitOptions.RemoveEmptyEntries)];
            for (var first = 0; first < words.Length; first++)
            {
                Hear(words[first]);
                for (var (name, i) = ("", first); i < Math.Min(first + 3, words.Length); i++)
                    Hear(name += char.ToUpperInvariant(words[i][0]) + words[i][1..]);
            }
        }
    }

    /// <summary>Every text that stands in a program.</summary>
    public unsafe void Hear(Assembly program)
    {
        if (!program.TryGetRawMetadata(out var start, out var length))
            return;
        var metadata = new MetadataReader(start, length);
        for (var at = metadata.GetNextHandle(default(UserStringHandle)); !at.IsNil; at = metadata.GetNextHandle(at))
            Hear(metadata.GetUserString(at));
    }

    public bool IsUsed(object thing, string key)
    {
        var name = key[(key.LastIndexOf('/') + 1)..];
        return _named.Contains(thing) || _names.TryGetValue(name, out var spoken) && spoken.Exists(text => ContentFiles.EndsWith(key, text));
    }

    /// <summary>Fields for something to see or hear that neither content nor the program itself ever fills.</summary>
    public IEnumerable<AuthoredMember> FindEmpty(Assembly program)
    {
        var written = WrittenBy(program);
        return _owners.SelectMany(AuthoredMember.Of).Distinct()
            .Where(member => member.Owner.Assembly == program && CanBeMissed(member.Type) && !_given.Contains(member) && !written.Contains(member.Token));
    }

    /// <summary>Pictures, sounds, templates. The names of steps and priorities are left empty for good reasons.</summary>
    private bool CanBeMissed(Type type) =>
        FileKind.Of(type) != null || _described.Contains(type) || type.IsGenericType && type.GetGenericTypeDefinition() == typeof(AssetRef<>);

    /// <summary>The fields that methods set, and whatever they call, setters among it.</summary>
    private static HashSet<int> WrittenBy(Assembly program)
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        const byte Call = 0x28, CallVirtual = 0x6f, AddressOfField = 0x7c, SetField = 0x7d;
        var written = new HashSet<int>();
        foreach (var method in program.GetTypes().SelectMany(static type => type.GetMethods(Own)))
            if (method.GetMethodBody()?.GetILAsByteArray() is { } code)
                for (var i = 0; i + 4 < code.Length; i++)
                    if (code[i] is Call or CallVirtual or AddressOfField or SetField)
                        written.Add(BitConverter.ToInt32(code, i + 1));
        return written;
    }
}
