using System.Text.RegularExpressions;

namespace Vorn.Core;

/// <summary>The log speaks to whoever sits at this machine. What leaves it must not tell who that is.</summary>
public static partial class PrivateText
{
    private static readonly string Home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    public static string Hide(string text)
    {
        // The folder bears its owner's name.
        if (Home.Length > 1)
            text = text.Replace(Home, "~");
        return Secret().Replace(Mail().Replace(text, "(address)"), "${name}(secret)");
    }

    [GeneratedRegex(@"[\w.+-]+@[\w-]+(\.[\w-]+)+")]
    private static partial Regex Mail();

    /// <summary>Signed tokens, and what follows the name of a secret.</summary>
    [GeneratedRegex(@"eyJ[\w-]+\.[\w-]+(\.[\w-]*)?|(?<name>(token|code|password)=)[^&\s]+", RegexOptions.IgnoreCase)]
    private static partial Regex Secret();
}
