namespace Vorn.Engine;

/// <summary>A file that tells a Linux desktop of a program.</summary>
public static class DesktopEntry
{
    /// <param name="more">Further lines: when the desktop starts it, say, and what the program gets then.</param>
    public static void Write(string file, IReadOnlyList<string> command, string placeholder, params IEnumerable<string> more)
    {
        if (command.Any(part => part.AsSpan().ContainsAny("\"`$\\%\n")))
            throw new IOException("the way to the program holds characters that the desktop reads as its own");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllLines(file,
        [
            "[Desktop Entry]",
            "Type=Application",
            $"Name={Path.GetFileName(command[0])}",
            $"Exec={string.Join(' ', command.Select(Quote))} {placeholder}".TrimEnd(),
            "NoDisplay=true",
            .. more,
        ]);
    }

    // Where it isn't needed it is left out: xdg-open takes quotes for part of the name.
    private static string Quote(string part) => part.All(static letter => char.IsAsciiLetterOrDigit(letter) || "/._-+=:,@".Contains(letter)) ? part : $"\"{part}\"";
}
