using System.Text;

namespace Vorn.Core;

public static class UserIdentifier
{
    private const string InstallIdKey = "installIdKey";

    // What Linux, macOS and Windows say of a file that another process holds.
    private static readonly int[] Taken = [11, 35, unchecked((int)0x80070020)];

    private static Passing Passer => GameLoop.Current.GetLasting<Passing>();

    /// <summary>Tells this installation from all others.</summary>
    public static string InstallId
    {
        get
        {
            if (Passer.Id is { } passing)
                return passing;
            if (Preferences.GetText(InstallIdKey).Length == 0)
                Preferences.Set(InstallIdKey, Guid.NewGuid().ToString());
            return Preferences.GetText(InstallIdKey);
        }
    }

    /// <summary>
    /// Takes the installation until the result is disposed. A game that finds it taken counts as another device: otherwise both
    /// would write the progress of the same child, and neither would notice.
    /// </summary>
    public static IDisposable? Claim()
    {
        Passer.Id = null;
        try
        {
            return new Installation(OpenMark());
        }
        catch (IOException failure) when (Taken.Contains(failure.HResult))
        {
            Passer.Id = Guid.NewGuid().ToString();
            return null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // Nothing can be written here. The game begins all the same, to say so.
            Log.Warning($"This game leaves no mark that it runs: {failure.Message}");
            return new Installation(null);
        }
    }

    /// <summary>Lets no game begin here until the result is disposed. None while one runs.</summary>
    public static IDisposable? KeepFree()
    {
        try
        {
            return OpenMark();
        }
        catch (IOException)
        {
            return null;
        }
    }

    private static FileStream OpenMark() => new(DataFolder.Of("running"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, bufferSize: 0);

    private sealed class Passing
    {
        public string? Id;
    }

    /// <summary>The file is empty unless a game runs, or was gone before it could end.</summary>
    private sealed class Installation : IDisposable
    {
        private readonly FileStream? _mark;

        public Installation(FileStream? mark)
        {
            _mark = mark;
            if (mark?.Length > 0)
                Log.Warning("The last game here ended without a word: it crashed, or something ended its process.");
            Write("1");
        }

        public void Dispose()
        {
            Write("");
            _mark?.Dispose();
        }

        private void Write(string text)
        {
            try
            {
                _mark?.SetLength(0);
                _mark?.Write(Encoding.ASCII.GetBytes(text));
            }
            catch (IOException)
            {
                // The disk is full. Holding the file is what counts.
            }
        }
    }
}
