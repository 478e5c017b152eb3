/*
 * Stateless helpers that fill text templates, build hierarchy and cache paths, check the form of
 * email addresses and hash strings. Each call works from its arguments alone, apart from the file
 * lookup, which asks the disk.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Vorn.Core;

public static class StringUtilities
{
    /// <summary>Fills "{Name}" with the property of that name; an absent value reads "(null)".</summary>
    public static string Format(string input, object p) =>
        p.GetType().GetProperties().Aggregate(input, (text, property) =>
            text.Replace("{" + property.Name + "}", property.GetValue(p) is { } value ? Convert.ToString(value, CultureInfo.InvariantCulture) : "(null)"));

    /// <summary>
    /// Climbs to the root first and adds names on the way back, so a Door under a root named Level
    /// gives "/Level/Door".
    /// </summary>
    public static string GetPath(Transform current) => (current.Parent == null ? "" : GetPath(current.Parent)) + "/" + current.Name;

    public static string GetPath(Component component) => $"{GetPath(component.Transform)}/{component.GetType().FullName}";
}

public static class SystemPathUtility
{
    /// <summary>
    /// Joins with a forward slash on every platform and drops no part, even one that begins with a
    /// slash.
    /// </summary>
    public static string CombineCachePath(params string[] parts) => string.Join("/", parts);

    public static bool HasFileInCache(string fullFilePath) => File.Exists(fullFilePath);
}

public static class RegexUtilities
{
    public static bool IsValidEmail(string? email)
    {
        if (string.IsNullOrWhiteSpace(email))
            return false;
        try
        {
            // Everything after the first @ is converted to its ASCII form, because the check below
            // should see an international domain as it is sent: "bücher.example" becomes
            // "xn--bcher-kva.example". GetAscii throws ArgumentException for a domain it can't
            // convert, which the catch turns into false.
            email = Regex.Replace(email, "(@)(.+)$", match => match.Groups[1].Value + new IdnMapping().GetAscii(match.Groups[2].Value),
                RegexOptions.None, TimeSpan.FromMilliseconds(200));
            return Regex.IsMatch(email, @"^[^@\s]+@[^@\s]+\.[^@\s]+$", RegexOptions.IgnoreCase, TimeSpan.FromMilliseconds(250));
        }
        catch (Exception exception) when (exception is RegexMatchTimeoutException or ArgumentException)
        {
            return false;
        }
    }
}

public static class HashUtilities
{
    /// <summary>Forty lower-case digits; a pseudonym, not a protection.</summary>
    public static string Sha1(string input) => Convert.ToHexStringLower(SHA1.HashData(Encoding.UTF8.GetBytes(input)));
}
