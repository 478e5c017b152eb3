using System.Reflection;

namespace Vorn.Engine;

/// <summary>Finds what has lost its user.</summary>
public sealed partial class Content
{
    /// <summary>Only while unused things are looked for.</summary>
    internal ContentUsage? Usage { get; private set; }

    /// <summary>
    /// Assets, templates, pictures and sounds that nobody names, and fields for an asset that nobody fills. A list to read:
    /// a name may be put together from pieces, and a field may be there for a designer to come. Only for content that nobody has read yet.
    /// </summary>
    public IReadOnlyList<string> FindUnused(params Assembly[] programs)
    {
        Usage = new();
        Check();
        foreach (var program in programs)
            Usage.Hear(program);
        foreach (var town in _files.All.Where(static file => file.Path.EndsWith(".town", StringComparison.Ordinal)))
            Usage.HearTown(File.ReadAllText(town.Path));
        return
        [
            .. from entry in _assets.Value.All
               where !Usage.IsUsed(entry, entry.Key)
               orderby entry.Fields.File, entry.Fields.Line
               select $"{entry.Fields.File}:{entry.Fields.Line}: nobody names the {entry.Type} {entry.Name}.",
            .. from file in _files.All
               where IsForUse(file) && !Usage.IsUsed(file, file.Key)
               orderby file.Shown
               select $"{file.Shown}: nobody names it.",
            .. from member in programs.SelectMany(Usage.FindEmpty)
               orderby member.Owner.Name, member.Name
               select $"{member.Owner.Name}.{member.Name}: no content gives it its {(member.Type.IsGenericType ? member.Type.GetGenericArguments()[0] : member.Type).Name}.",
        ];
    }

    /// <summary>Texts beside the content are for people.</summary>
    private bool IsForUse(ContentFile file) =>
        file.Kind == ContentKind.Template || file.Kind == ContentKind.Other && Types.FileKinds.Exists(kind => kind.Type != typeof(TextAsset) && kind.Endings.Contains(Path.GetExtension(file.Path)));

    /// <summary>Whether it was found; if so, somebody has a use for it.</summary>
    private bool Note(object? found)
    {
        if (found != null)
            Usage?.Note(found);
        return found != null;
    }
}
