using System.Reflection;

namespace Vorn.Engine;

/// <summary>Where the game keeps what lasts. Two games on one machine are two players when each has its own folder.</summary>
public static class DataFolder
{
    private const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>Raised when another folder takes over, so that nobody keeps what he has read from the former one.</summary>
    internal static event Action? Changed { add => Here.Changed += value; remove => Here.Changed -= value; }

    public static string Path => Here.Path ??= Prepare(Standard);

    private static State Here => GameLoop.Current.GetLasting<State>();

    public static string Standard => System.IO.Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create),
        Assembly.GetEntryAssembly()?.GetName().Name ?? "Vorn");

    public static void Use(string path)
    {
        Here.Path = Prepare(System.IO.Path.GetFullPath(path));
        Here.Changed?.Invoke();
    }

    /// <summary>The path of something in this folder. A name that leads out of it is refused.</summary>
    public static string Of(string name)
    {
        var path = System.IO.Path.GetFullPath(System.IO.Path.Combine(Path, name));
        return path.StartsWith(Path + System.IO.Path.DirectorySeparatorChar, StringComparison.Ordinal)
            ? path
            : throw new ArgumentException($"\"{name}\" leads out of the data folder.");
    }

    /// <summary>Readable by the owner only. Replaces the whole file or, when anything goes wrong, leaves the old one.</summary>
    public static void Replace(string name, string text)
    {
        var path = Of(name);
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(path)!);
        var unfinished = $"{path}.{Environment.ProcessId}.new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = OwnerOnly;
        using (var writer = new StreamWriter(unfinished, options))
            writer.Write(text);
        for (var tries = 1; ; tries++)
            try
            {
                File.Move(unfinished, path, overwrite: true);
                return;
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                // On Windows a virus scanner or a second game that just reads the file keeps others from replacing it.
                if (!OperatingSystem.IsWindows() || tries == 10)
                {
                    File.Delete(unfinished);
                    throw;
                }
                Thread.Sleep(5);
            }
    }

    public static string? Read(string name) => File.Exists(Of(name)) ? File.ReadAllText(Of(name)) : null;

    /// <summary>Moves a file that can't be read out of the way, where it can still be looked at.</summary>
    public static void SetAside(string name, string reason, string next = "a new one begins")
    {
        var aside = $"{Of(name)}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}";
        File.Move(Of(name), aside, overwrite: true);
        Log.Warning($"{Of(name)} can't be read ({reason}). It was set aside as {System.IO.Path.GetFileName(aside)}, and {next}.");
    }

    private static string Prepare(string path)
    {
        path = System.IO.Path.TrimEndingDirectorySeparator(path);
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(path);
        else
            Directory.CreateDirectory(path, OwnerOnly | UnixFileMode.UserExecute);
        return path;
    }

    private sealed class State
    {
        public string? Path;
        public Action? Changed;
    }
}
