/*
 * Turns a name and a target into rich text: the link is built first, then put wherever the
 * formatting holds {0}.
 */
namespace Vorn.Core;

/// <summary>A link inside a text.</summary>
[AuthoredRecord]
public sealed class LinkData
{
    public string DisplayName = "";
    public string Link = "";
    public string OptionalFormatting = "<u>{0}</u>";

    /// <summary>The same words, leading somewhere else.</summary>
    public LinkData To(string link) => new() { DisplayName = DisplayName, Link = link, OptionalFormatting = OptionalFormatting };

    public string GetAsRichTextLink()
    {
        var link = $"<link=\"{Link}\">{DisplayName}</link>";
        // Plain replacement, so other braces in the formatting do no harm.
        return string.IsNullOrEmpty(OptionalFormatting) ? link : OptionalFormatting.Replace("{0}", link);
    }
}
