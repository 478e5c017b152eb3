/*
 * Builds the catalogue of components by joining three things: the types in two assemblies, the
 * remarks in the C# sources, and the content files that name a component. Tool.Collect makes the
 * list once, asking Sources.Notes for each type's room and summary and FindPlaces for its uses.
 * The details of a tool's fields are worked out only when Fields is enumerated. Sources reads line
 * by line with patterns rather than parsing, so what it finds depends on how the sources are laid
 * out.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Vorn.Gallery;

/// <summary>A component that content can place: told by the program itself, and by the remarks in its sources.</summary>
/// <param name="Room">The folder of its source with the one above it: "World Forces".</param>
/// <param name="Places">The content files in which it stands.</param>
/// <param name="Workshop">The page that shows it at work, if one does.</param>
internal sealed partial record Tool(Type Type, string Room, string Summary, IReadOnlyList<string> Places, string? Workshop)
{
    public string Name => Type.Name;

    /// <summary>The game puts it where it is needed, without a designer.</summary>
    public bool IsAddedByCode => Sources.Added.Contains(Name);

    /// <summary>The pages on which tools are at work: a template each.</summary>
    public static IReadOnlyList<string> Workshops { get; } =
        [.. Directory.EnumerateFiles(Path.Combine(GalleryFolders.Own, "templates", "workshops"), "*.yaml").Select(static file => Path.GetFileNameWithoutExtension(file)), WidgetShop.Name];

    /// <summary>
    /// Must stay below Workshops: static initializers run from top to bottom, and Collect reads
    /// Workshops, which would still be null.
    /// </summary>
    public static IReadOnlyList<Tool> All { get; } = Collect();

    /// <summary>The fields with what they take, what they are when nothing is said, and what they are for.</summary>
    public IEnumerable<(string Name, string Takes, string Unsaid, string Remark)> Fields
    {
        get
        {
            // The unsaid values are read from a new object that stands in no scene, so they are
            // what the constructor and field initializers leave.
            var fresh = Activator.CreateInstance(Type, nonPublic: true)!;
            foreach (var member in AuthoredMember.Of(Type).Where(static member => member.Name != nameof(Component.Enabled)))
                yield return (member.Name, Tell(member.Type), TellValue(Read(member, fresh)), RemarkOn(member.Name));
        }
    }

    private static IReadOnlyList<Tool> Collect()
    {
        // The same search serves twice: the game's content tells where a component stands, the
        // gallery's templates tell which page shows it. A lookup gives an empty sequence for a
        // name it lacks, so unused components need no check.
        var (places, workshops) = (FindPlaces(GalleryFolders.Game), FindPlaces(Path.Combine(GalleryFolders.Own, "templates")));
        // A type without an entry in Notes is left out. Distinct counts a file once however often
        // it uses the component, and a workshop is the first file found that is also in Workshops.
        return [.. new[] { typeof(Component).Assembly, typeof(GameHost).Assembly }.SelectMany(static assembly => assembly.GetTypes())
            .Where(static type => type is { IsPublic: true, IsAbstract: false, IsGenericType: false } && type.IsSubclassOf(typeof(Component)) && Sources.Notes.ContainsKey(type.Name))
            .Select(type => new Tool(type, Sources.Notes[type.Name].Room, Sources.Notes[type.Name].Remarks.GetValueOrDefault(type.Name, ""), [.. places[type.Name].Distinct()], workshops[type.Name].FirstOrDefault(Workshops.Contains)))
            .OrderBy(static tool => tool.Name, StringComparer.Ordinal)];
    }

    /// <summary>
    /// Other capitalised keys are gathered too, which does no harm as only type names are looked
    /// up. The files are sorted so that places come out in the same order on each run.
    /// </summary>
    private static ILookup<string, string> FindPlaces(string folder) =>
        Directory.EnumerateFiles(folder, "*.yaml", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            .SelectMany(static file => ComponentKey().Matches(File.ReadAllText(file)).Select(found => (Component: found.Groups[1].Value, File: Path.GetFileNameWithoutExtension(file))))
            .ToLookup(static use => use.Component, static use => use.File);

    /// <summary>
    /// Goes from the type up through its base types, so an inherited field finds its remark in the
    /// file of the class that declares it, and a remark nearer the type wins.
    /// </summary>
    private string RemarkOn(string field)
    {
        for (var type = Type; type != null; type = type.BaseType)
            if (Sources.Notes.TryGetValue(type.Name, out var notes) && notes.Remarks.TryGetValue(field, out var remark))
                return remark;
        return "";
    }

    /// <summary>
    /// A getter that throws under reflection arrives as TargetInvocationException. The null given
    /// for it becomes an empty text in TellValue.
    /// </summary>
    private static object? Read(AuthoredMember field, object owner)
    {
        try
        {
            return field.Get(owner);
        }
        catch (TargetInvocationException)
        {
            // Some answer only once they stand in a scene.
            return null;
        }
    }

    /// <summary>
    /// The order of the tests decides the wording. Lists come before other generic types, so a List
    /// of float is "number list", while a Dictionary of string and float passes on and becomes
    /// "text to number".
    /// </summary>
    private static string Tell(Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type.IsArray || type.IsGenericType && type.IsAssignableTo(typeof(IEnumerable)) && !type.IsAssignableTo(typeof(IDictionary)))
            return Tell(type.IsArray ? type.GetElementType()! : type.GetGenericArguments()[0]) + " list";
        // Enums are caught before the switch below, because their type code is that of the
        // underlying number and would read "whole number". Of ten names the first eight are shown,
        // then dots.
        if (type.IsEnum)
            return string.Join(" | ", Enum.GetNames(type).Take(8)) + (Enum.GetNames(type).Length > 8 ? " ..." : "");
        // Tested before the generic case, or a hook with type arguments would be described by
        // those.
        if (type.IsAssignableTo(typeof(HookBase)))
            return "calls";
        if (type.IsGenericType)
            return string.Join(" to ", type.GetGenericArguments().Select(Tell));
        return Type.GetTypeCode(type) switch
        {
            TypeCode.Boolean => "true | false",
            TypeCode.String => "text",
            TypeCode.Single or TypeCode.Double => "number",
            TypeCode.Int32 or TypeCode.Int64 => "whole number",
            _ => type.Name,
        };
    }

    /// <summary>
    /// An empty result means there is nothing worth showing: null, empty text, a zero vector or a
    /// type not listed. A zero number is still told as "0", and 0.12345 becomes "0.123".
    /// </summary>
    private static string TellValue(object? value) => value switch
    {
        string { Length: > 0 } text => $"\"{text}\"",
        bool isOn => isOn ? "true" : "false",
        int or long or Enum => value.ToString()!,
        float number => number.ToString("0.###", CultureInfo.InvariantCulture),
        Vector2 pair when pair != default => string.Create(CultureInfo.InvariantCulture, $"[{pair.X}, {pair.Y}]"),
        Vector3 place when place != default => string.Create(CultureInfo.InvariantCulture, $"[{place.X}, {place.Y}, {place.Z}]"),
        _ => "",
    };

    /// <summary>
    /// A number may follow the name, so "BoxCollider:" and "BoxCollider 2:" both give BoxCollider.
    /// </summary>
    [GeneratedRegex(@"\b([A-Z]\w+)(?: \d+)?:")]
    private static partial Regex ComponentKey();
}

/// <summary>What stands in the sources above classes and fields.</summary>
internal static partial class Sources
{
    /// <summary>The components that code adds.</summary>
    public static HashSet<string> Added { get; } = [];

    /// <summary>By class: the folder it lives in, and the remarks of its file by the name they stand above.</summary>
    public static IReadOnlyDictionary<string, (string Room, Dictionary<string, string> Remarks)> Notes { get; } = Collect();

    /// <summary>
    /// Fills Added along the way while it initializes Notes, so Added must be declared above Notes.
    /// </summary>
    private static Dictionary<string, (string Room, Dictionary<string, string> Remarks)> Collect()
    {
        var notes = new Dictionary<string, (string, Dictionary<string, string>)>();
        foreach (var file in Directory.EnumerateFiles(GalleryFolders.Sources, "*.cs", SearchOption.AllDirectories))
        {
            // The last two folders make the room, without "Game" and "Project": Game/World/Forces
            // gives "World Forces".
            var room = string.Join(' ', Path.GetRelativePath(GalleryFolders.Sources, Path.GetDirectoryName(file)!).Split(Path.DirectorySeparatorChar).Where(static part => part is not ("Game" or "Project")).TakeLast(2));
            var remarks = new Dictionary<string, string>();
            var remark = "";
            // Remark lines add up until a declaration takes them. Blank lines and lines with only
            // attributes leave the text waiting, so a remark still reaches the field below its
            // attributes.
            foreach (var line in File.ReadLines(file).Select(static line => line.Trim()))
                if (line.StartsWith("///", StringComparison.Ordinal))
                    remark += line.Contains("<param") || line.Contains("<returns") ? "" : Clean(line) + " ";
                else if (line.Length > 0 && Attributes().Replace(line, "") is { Length: > 0 } declaration)
                {
                    foreach (Match added in Adding().Matches(declaration))
                        Added.Add(added.Groups[1].Value);
                    // The classes of a file share one dictionary, which is stored here while it is
                    // still being filled. A class spread over several files keeps the first file
                    // that was read.
                    if (Class().Match(declaration) is { Success: true } type)
                        notes.TryAdd(type.Groups[1].Value, (room, remarks));
                    // Only one of the two groups matches and the other is empty, so joining them
                    // gives the name. If a name returns within a file, its first remark stays.
                    if (Declared().Match(declaration) is { Success: true } name && remark.Trim().Length > 0)
                        remarks.TryAdd(name.Groups[1].Value + name.Groups[2].Value, remark.Trim());
                    // Cleared even when no name was found, so a remark above a method does not
                    // slip down to the next field.
                    remark = "";
                }
        }
        return notes;
    }

    /// <summary>
    /// References are replaced first, or removing the tags would take their names along: a see tag
    /// for World.Body leaves "Body". Decoding comes last, so an escaped angle bracket isn't
    /// mistaken for a tag.
    /// </summary>
    private static string Clean(string line) => System.Net.WebUtility.HtmlDecode(Tags().Replace(References().Replace(line[3..], "$1"), "")).Trim();

    /// <summary>
    /// Takes off attributes in front of a declaration, so "[Range(0, 1)] public float Size;" is
    /// read as "public float Size;".
    /// </summary>
    [GeneratedRegex(@"^(\[[^\]]*\]\s*)+")]
    private static partial Regex Attributes();

    [GeneratedRegex(@"(?:Add|GetOrMake|SystemBase)<(\w+)")]
    private static partial Regex Adding();

    [GeneratedRegex(@"^(?:\w+ )*class (\w+)")]
    private static partial Regex Class();

    /// <summary>
    /// The first half takes types. The second takes the word before an equals sign, semicolon,
    /// brace or line end, with no parenthesis ahead of it: "public float Speed = 5;" gives Speed,
    /// "public void Open()" gives nothing.
    /// </summary>
    [GeneratedRegex(@"^(?:\w+ )*(?:class|struct|record) (\w+)|^[^(]*?(\w+)\s*(?:=|;|\{|$)")]
    private static partial Regex Declared();

    [GeneratedRegex(@"<\w+ \w+=""(?:\w+\.)*(\w+)""\s*/>")]
    private static partial Regex References();

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Tags();
}
