/*
 * Wraps a title and a body in one HTML document that carries its style sheet inside. Show encodes
 * the title but puts the body in as it stands, so callers must pass every value from outside
 * through Text before they build markup from it.
 */
using System.Text.Encodings.Web;

namespace Vorn.Services;

/// <summary>The few pages that a browser shows.</summary>
internal static class Page
{
    /// <summary>
    /// The braces of the style rules are plain text only because this string isn't interpolated;
    /// written straight into the one in Show, they would be read as holes.
    /// </summary>
    private const string Style = """
        body { font: 18px/1.5 system-ui, sans-serif; background: #eef3fb; color: #24324a; margin: 0 }
        main { max-width: 42rem; margin: 3rem auto; padding: 2rem; background: #fff; border-radius: 1.2rem }
        h1 { margin-top: 0 } table { border-collapse: collapse; width: 100% } td { padding: .3rem 0; border-bottom: 1px solid #dde5f2 }
        td + td { text-align: right; font-weight: 600 }
        input, button { font: inherit; padding: .6rem 1rem; border-radius: .8rem; border: 1px solid #b9c6dc }
        button { background: #2f6fed; color: #fff; border: 0; cursor: pointer; margin: .3rem .3rem .3rem 0 }
        """;

    public static IResult Show(string title, string body) => Results.Content($"""
        <!doctype html>
        <html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><meta name="referrer" content="no-referrer">
        <title>{Text(title)}</title><style>{Style}</style>
        <main><h1>{Text(title)}</h1>{body}</main></html>
        """, "text/html; charset=utf-8");

    /// <summary>
    /// Null becomes an empty string, so optional values need no check before.
    /// </summary>
    public static string Text(string? text) => HtmlEncoder.Default.Encode(text ?? "");

    /// <summary>Where the services answer, as far as this caller is concerned.</summary>
    public static string Root(HttpContext http) => $"http://{http.Connection.LocalIpAddress}:{http.Connection.LocalPort}";
}
