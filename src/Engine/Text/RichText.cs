/*
 * Turns marked text into a flat list of letters, each a rune with its complete style, so that
 * readers of the list need to know nothing of tags. Parse walks from front to back and tries at
 * each place a tag, then an entity, then a plain rune. Apply and Close change the current style by
 * reference and share a stack with the style from before each open tag. Styles are immutable, so
 * many letters can share one.
 */
using System.Globalization;
using System.Text;

namespace Vorn.Engine;

/// <summary>How a stretch of text looks. What is not set comes from the label.</summary>
public sealed record TextStyle
{
    public bool Bold { get; init; }
    public bool Underlined { get; init; }
    public Color? Color { get; init; }
    public float? Alpha { get; init; }
    public float Size { get; init; }
    public float Lift { get; init; }
    public Font? Font { get; init; }
    public string? Link { get; init; }
    /// <summary>An icon that stands in the text as a letter of its own.</summary>
    public string? Icon { get; init; }
}

/// <summary>
/// Text with marks: b, u, color, alpha, size, voffset, font, link, icon and br, closed by /b and so on.
/// A tag that is not known stays in the text as it is written.
/// </summary>
public static class RichText
{
    public readonly record struct Letter(Rune Rune, TextStyle Style);

    /// <summary>Makes text from outside, such as a person's name, show literally inside a marked text.</summary>
    public static string Escape(string text) => text.Replace("&", "&amp;").Replace("<", "&lt;");

    /// <summary>The words alone.</summary>
    public static string Strip(string text)
    {
        var letters = new List<Letter>();
        // Percentages come to 0 with this empty style, which does no harm as only the runes are
        // kept. A br leaves a line break, an icon U+FFFC.
        Parse(text, new TextStyle(), letters);
        var plain = new StringBuilder();
        foreach (var letter in letters)
            plain.Append(letter.Rune.ToString());
        return plain.ToString();
    }

    internal static void Plain(string text, TextStyle style, List<Letter> letters)
    {
        foreach (var rune in text.EnumerateRunes())
            if (rune.Value != '\r')
                letters.Add(new(rune, style));
    }

    internal static void Parse(string text, TextStyle style, List<Letter> letters)
    {
        var open = new List<(string Tag, TextStyle Outside)>();
        for (var at = 0; at < text.Length;)
        {
            // When Apply refuses, only the < becomes a letter and reading goes on right behind it.
            if (text[at] == '<' && text.IndexOf('>', at) is var end and > 0 && Apply(text[(at + 1)..end], ref style, open, letters))
            {
                at = end + 1;
                continue;
            }
            if (text[at] == '&' && Entity(text.AsSpan(at)) is var (letter, length) && length > 0)
            {
                // Added straight as a letter, so a decoded < is not read as the start of a tag.
                letters.Add(new(new Rune(letter), style));
                at += length;
                continue;
            }
            // Half a surrogate pair becomes the replacement letter; it still uses up a character,
            // so the loop moves on.
            if (Rune.DecodeFromUtf16(text.AsSpan(at), out var rune, out var used) != System.Buffers.OperationStatus.Done)
                rune = Rune.ReplacementChar;
            if (rune.Value != '\r')
                letters.Add(new(rune, style));
            at += used;
        }
    }

    private static (char, int) Entity(ReadOnlySpan<char> text) =>
        text.StartsWith("&lt;") ? ('<', 4) : text.StartsWith("&gt;") ? ('>', 4) : text.StartsWith("&amp;") ? ('&', 5) : default;

    private static bool Apply(string tag, ref TextStyle style, List<(string Tag, TextStyle Outside)> open, List<Letter> letters)
    {
        var equals = tag.IndexOf('=');
        var name = (equals < 0 ? tag : tag[..equals]).Trim().ToLowerInvariant();
        var value = equals < 0 ? "" : tag[(equals + 1)..].Trim().Trim('"', '\'');
        if (name.StartsWith('/'))
            return Close(name[1..], ref style, open);

        // Stays null when the name is unknown or the value can't be used, as in size=abc; the tag
        // then shows as text.
        TextStyle? inside = null;
        switch (name)
        {
            case "br":
                letters.Add(new(new Rune('\n'), style));
                return true;
            case "icon" when value != "":
                // Only this one letter gets the icon; the current style stays, so there is nothing
                // to close.
                letters.Add(new(new Rune('\uFFFC'), style with { Icon = value }));
                return true;
            case "b": inside = style with { Bold = true }; break;
            case "u": inside = style with { Underlined = true }; break;
            case "link": inside = style with { Link = value }; break;
            // A colour drops the alpha set outside it, so an alpha tag has to stand inside the
            // color tag to count.
            case "color" when Palette.TryFind(value, out var color): inside = style with { Color = color, Alpha = null }; break;
            // Padding turns #80 into #00000080, of which just the alpha is kept.
            case "alpha" when Color.TryParse("#0000" + value.TrimStart('#').PadLeft(4, '0'), out var alpha): inside = style with { Alpha = alpha.A }; break;
            case "size" when Number(value, style.Size, out var size): inside = style with { Size = size }; break;
            case "voffset" when Number(value, style.Size, out var lift): inside = style with { Lift = lift }; break;
            case "font" when Font.TryFind(value) is { } font: inside = style with { Font = font }; break;
        }
        if (inside == null)
            return false;
        open.Add((name, style));
        style = inside;
        return true;
    }

    // Closes the latest tag of that name; those opened inside it end too.
    private static bool Close(string name, ref TextStyle style, List<(string Tag, TextStyle Outside)> open)
    {
        // With u opened inside b, /b restores the style from before b and forgets u. A later /u
        // finds nothing open and is swallowed, while an unknown name stays in the text.
        var at = open.FindLastIndex(tag => tag.Tag == name);
        if (at < 0)
            return name is "b" or "u" or "link" or "color" or "alpha" or "size" or "voffset" or "font";
        style = open[at].Outside;
        open.RemoveRange(at, open.Count - at);
        return true;
    }

    private static bool Number(string text, float whole, out float value)
    {
        var share = text.EndsWith('%');
        if (!float.TryParse(text.TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out value))
            return false;
        // At a size of 20, 150% gives 30. The size in force counts, so nested percentages
        // multiply.
        if (share)
            value *= whole / 100;
        return true;
    }
}
