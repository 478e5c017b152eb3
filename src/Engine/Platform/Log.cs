namespace Vorn.Engine;

public enum LogKind { Error = 0, Assert = 1, Warning = 2, Info = 3, Exception = 4 }

/// <param name="Stack">Newest call first; empty where recording it is switched off.</param>
/// <param name="Context">The object the line is about, if any.</param>
public readonly record struct LogLine(LogKind Kind, string Message, string Stack, object? Context);

/// <summary>The log stream. Lines from other threads are handed on by the main thread in the next frame.</summary>
public static class Log
{
    private static readonly Lock Gate = new();
    private static readonly Queue<LogLine> FromWorkers = new();

    /// <summary>Told every line, on the main thread.</summary>
    public static event Action<LogLine>? Written;

    /// <summary>Writes a line out. Replaceable; a line it drops goes nowhere else either.</summary>
    public static Func<LogLine, bool> Writer { get; set; } = WriteToConsole;

    public static bool ShowsInfo { get; set; } = true;

    /// <summary>Recording a stack takes time; exceptions bring theirs along.</summary>
    public static HashSet<LogKind> KindsWithStack { get; } = [LogKind.Error, LogKind.Assert];

    public static void Info(string message, object? context = null) => Write(LogKind.Info, message, context);
    public static void Warning(string message, object? context = null) => Write(LogKind.Warning, message, context);
    public static void Error(string message, object? context = null) => Write(LogKind.Error, message, context);

    public static void Exception(Exception exception, object? context = null) =>
        Write(new(LogKind.Exception, $"{exception.GetType().Name}: {exception.Message}", exception.ToString(), context));

    private static void Write(LogKind kind, string message, object? context) =>
        Write(new(kind, message, KindsWithStack.Contains(kind) ? Environment.StackTrace : "", context));

    private static void Write(LogLine line)
    {
        if (MainThread.IsCurrent)
            Tell(line);
        else
            lock (Gate)
                FromWorkers.Enqueue(line);
    }

    private static void Tell(LogLine line)
    {
        if (Writer(line))
            Written?.Invoke(line);
    }

    internal static void HandOnWorkerLines()
    {
        while (true)
        {
            LogLine line;
            lock (Gate)
                if (!FromWorkers.TryDequeue(out line))
                    return;
            Tell(line);
        }
    }

    private static bool WriteToConsole(LogLine line)
    {
        if (line.Kind != LogKind.Info && !Repeats.Allows(line.Message))
            return true;
        if (line.Kind == LogKind.Info && !ShowsInfo)
            return true;
        var text = line.Kind == LogKind.Exception ? line.Stack : line.Message;
        (line.Kind == LogKind.Info ? Console.Out : Console.Error).WriteLine(line.Kind == LogKind.Info ? text : $"{line.Kind}: {text}");
        return true;
    }
}
