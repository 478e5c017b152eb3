using System.Diagnostics;

namespace Vorn.Gallery;

/// <summary>Takes pictures of every screen of the game in each size that must look right, each size in a window of its own.</summary>
internal static class ScreenSizes
{
    private static readonly (string Name, string[] Options)[] Sizes =
    [
        ("1024", ["--size", "1024x768"]),
        ("1280", ["--size", "1280x720"]),
        ("1920", ["--size", "1920x1080"]),
        ("touch", ["--size", "1280x720", "--touch"]),
    ];

    /// <param name="begin">Only screens whose names begin so.</param>
    /// <returns>How many errors were logged.</returns>
    public static int Photograph(string folder, string begin)
    {
        var running = Sizes.Select(size => Process.Start(
            Environment.ProcessPath!, [.. begin == "" ? [] : (string[])[begin], "--all", Path.Combine(folder, size.Name), "--only-screens", .. size.Options])).ToArray();
        foreach (var process in running)
            process.WaitForExit();
        return running.Sum(process => process.ExitCode);
    }
}
