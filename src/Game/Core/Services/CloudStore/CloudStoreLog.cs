namespace Vorn.Core.VornCloudStore;

public enum DatabaseLogLevel { Debug = 0, Info = 1, Warning = 2, Error = 3 }

/// <summary>What is saved and why, as far as the environment wants to know; warnings and errors are always told.</summary>
internal static class CloudStoreLog
{
    public static DatabaseLogLevel Level { get => GameLoop.Current.Get<Threshold>().Level; set => GameLoop.Current.Get<Threshold>().Level = value; }

    public static void Info(string message) => Write(DatabaseLogLevel.Info, message);

    /// <param name="details">Turned into text only when somebody wants it: it may be a whole document.</param>
    public static void Debug(object details) => Write(DatabaseLogLevel.Debug, details);

    private static void Write(DatabaseLogLevel level, object message)
    {
        if (level >= Level)
            Log.Info($"{message}");
    }

    private sealed class Threshold
    {
        public DatabaseLogLevel Level = DatabaseLogLevel.Warning;
    }
}
