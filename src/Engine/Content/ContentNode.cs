/*
 * Turns YAML text into a tree of nodes that keep their file and line, so that a later complaint
 * can name the place. Parse lets a stream hold at most one document and hands it to Read, which
 * calls itself for list items and map values and passes one dictionary of anchors through the
 * whole recursion. Syntax errors from the parser leave as ContentException too. With and WithText
 * don't change a node but make a new one at the same place.
 */
using System.Globalization;
using YamlDotNet.Core;
using YamlDotNet.Core.Events;

namespace Vorn.Engine;

/// <summary>A piece of a content file that remembers where it stands: a text, a list or a map.</summary>
public sealed class ContentNode(string file, int line)
{
    public string File { get; } = file;
    public int Line { get; } = line;
    public string? Text { get; init; }

    /// <summary>Written in quotes or as a block, so it is a text whatever it looks like.</summary>
    public bool IsQuoted { get; init; }

    public IReadOnlyList<ContentNode>? Items { get; init; }
    public IReadOnlyList<(string Key, ContentNode Value)>? Entries { get; init; }

    /// <summary>
    /// A key with nothing after it has the plain text "" and counts as nothing, while a quoted ""
    /// or "null" is a text. An empty list or map is something.
    /// </summary>
    public bool IsNothing => Items == null && Entries == null && (Text == null || (!IsQuoted && Text is "" or "~" or "null"));

    /// <summary>
    /// Null both for a missing key and for a node that is no map, so callers need not ask first
    /// which it is.
    /// </summary>
    public ContentNode? this[string key]
    {
        get
        {
            foreach (var (name, value) in Entries ?? [])
                if (name == key)
                    return value;
            return null;
        }
    }

    public ContentNode With(IReadOnlyList<(string, ContentNode)> entries) => new(File, Line) { Entries = entries };

    /// <summary>
    /// Keeps the quoting, since IsNothing would otherwise take a quoted "~" for nothing.
    /// </summary>
    public ContentNode WithText(string text) => new(File, Line) { Text = text, IsQuoted = IsQuoted };

    /// <param name="file">The name that messages give.</param>
    public static ContentNode Parse(string yaml, string file)
    {
        try
        {
            var parser = new Parser(new StringReader(yaml));
            parser.Consume<StreamStart>();
            // An empty file ends before any document begins; it becomes a node for which IsNothing
            // is true.
            if (parser.Accept<StreamEnd>(out _))
                return new(file, 1);
            parser.Consume<DocumentStart>();
            var root = Read(parser, file, []);
            parser.Consume<DocumentEnd>();
            return parser.Accept<DocumentStart>(out var second)
                ? throw new ContentException(file, (int)second.Start.Line, "a file holds one document; take out the \"---\".") : root;
        }
        catch (YamlException exception)
        {
            throw new ContentException(file, (int)exception.Start.Line, exception.Message);
        }
    }

    private static ContentNode Read(IParser parser, string file, Dictionary<string, ContentNode> anchors, int? keyLine = null)
    {
        // Held before the parser moves on, because its anchor is needed again at the end.
        var at = parser.Current!;
        // A map or list may begin below the word that names it; that word is what a designer looks for.
        var line = keyLine ?? (int)at.Start.Line;
        // An alias yields the very node of its anchor, so messages about it name the anchor's
        // line.
        if (parser.TryConsume<AnchorAlias>(out var alias))
            return anchors.TryGetValue(alias.Value.Value, out var known)
                ? known : throw new ContentException(file, line, $"there is no anchor {alias.Value}.");
        ContentNode node;
        if (parser.TryConsume<Scalar>(out var scalar))
            node = new(file, line) { Text = scalar.Value, IsQuoted = scalar.Style is not (ScalarStyle.Plain or ScalarStyle.Any) };
        else if (parser.TryConsume<SequenceStart>(out _))
        {
            var items = new List<ContentNode>();
            while (!parser.TryConsume<SequenceEnd>(out _))
                items.Add(Read(parser, file, anchors));
            node = new(file, line) { Items = items };
        }
        else
        {
            parser.Consume<MappingStart>();
            var entries = new List<(string, ContentNode)>();
            var keys = new HashSet<string>();
            while (!parser.TryConsume<MappingEnd>(out _))
            {
                var key = parser.Consume<Scalar>();
                if (!keys.Add(key.Value))
                    throw new ContentException(file, (int)key.Start.Line, $"{key.Value} stands there twice.");
                entries.Add((key.Value, Read(parser, file, anchors, (int)key.Start.Line)));
            }
            node = new(file, line) { Entries = entries };
        }
        // Entered only once the node is complete, so a node can't contain itself. A name used
        // again serves the aliases that follow.
        if (at is NodeEvent { Anchor.IsEmpty: false } named)
            anchors[named.Anchor.Value] = node;
        return node;
    }

    public override string ToString() => Text ?? (Items != null ? $"a list of {Items.Count.ToString(CultureInfo.InvariantCulture)}" : Entries != null ? "a map" : "nothing");
}

/// <summary>Something a designer has to mend: says in which file and line, and in which field.</summary>
public sealed class ContentException(string file, int line, string problem, string? field = null)
    : Exception(field == null ? $"{file}:{line}: {problem}" : $"{file}:{line}: {field}: {problem}")
{
    internal ContentException(ContentNode at, string problem) : this(at.File, at.Line, problem) { }

    public string File { get; } = file;
    public int Line { get; } = line;
    public string Problem { get; } = problem;
    public string? Field { get; } = field;
}
