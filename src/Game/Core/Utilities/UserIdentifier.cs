namespace Vorn.Core;

public static class UserIdentifier
{
    private const string InstallIdKey = "installIdKey";

    private static string? _passingId;

    /// <summary>Tells this installation from all others.</summary>
    public static string InstallId
    {
        get
        {
            if (_passingId != null)
                return _passingId;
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
        _passingId = null;
        try
        {
            return new Installation(OpenMark());
        }
        catch (IOException)
        {
            _passingId = Guid.NewGuid().ToString();
            return null;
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

    private static FileStream OpenMark() => new(DataFolder.Of("running"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);

    /// <summary>The file is empty unless a game runs, or was gone before it could end.</summary>
    private sealed class Installation : IDisposable
    {
        private readonly FileStream _mark;

        public Installation(FileStream mark)
        {
            _mark = mark;
            if (mark.Length > 0)
                Log.Warning("The last game here ended without a word: it crashed, or something ended its process.");
            mark.SetLength(0);
            mark.WriteByte((byte)'1');
            mark.Flush();
        }

        public void Dispose()
        {
            _mark.SetLength(0);
            _mark.Dispose();
        }
    }
}
