using System.Text.RegularExpressions;

namespace Vorn.Core.VornBackend;

/// <summary>
/// Takes everything out of a text that would let somebody in: tokens, cookies, passwords. Whatever is logged about a request
/// goes through here, since log lines also leave the machine in crash reports.
/// </summary>
public static partial class Secrets
{
    public const string Hidden = "access_token=obfuscated";

    private const string Names =
        "token|access_?token|session_?token|id_?token|query_token|refresh_?token|password|apple_auth_code|apple_id_token|google_auth_token|clever_auth_code|edlink_auth_code|wonde_auth_code";

    private static readonly HashSet<string> Headers = new(StringComparer.OrdinalIgnoreCase)
    {
        "set-cookie", "cookie", "authorization", "x-access-token", AppBackend.ServicesTokenHeader,
    };

    public static string Mask(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return "";
        text = JsonMember().Replace(text, "$1\"obfuscated\"");
        text = Assignment().Replace(text, "$1obfuscated");
        return WebToken().Replace(text, "obfuscated");
    }

    public static string MaskHeader(string name, string? value) => Headers.Contains(name) ? Hidden : Mask(value);

    [GeneratedRegex($"(\"(?:{Names})\"\\s*:\\s*)\"(?:[^\"\\\\]|\\\\.)*\"", RegexOptions.IgnoreCase)]
    private static partial Regex JsonMember();

    [GeneratedRegex($"(\\b(?:{Names})=)[^&;,\\s\"]+", RegexOptions.IgnoreCase)]
    private static partial Regex Assignment();

    [GeneratedRegex(@"\beyJ[\w-]+\.[\w-]+\.[\w-]*")]
    private static partial Regex WebToken();
}
