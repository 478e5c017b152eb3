namespace Vorn.Services;

/// <summary>Where the services keep their data and find their words.</summary>
public sealed record ServiceOptions
{
    public static string StandardFolder => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Vorn.Services");

    /// <summary>Each folder is a world of its own, with its own port.</summary>
    public string DataFolder { get; init; } = StandardFolder;

    /// <summary>The folder "content" of the game.</summary>
    public string ContentFolder { get; init; } = FindContent();

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    private static string FindContent()
    {
        for (var folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
        {
            if (Directory.Exists(Path.Combine(folder, "content", "words")))
                return Path.Combine(folder, "content");
        }
        return Path.Combine(AppContext.BaseDirectory, "content");
    }
}
