using System.Collections.Concurrent;

namespace Vorn.Engine;

public enum LogKind { Error = 0, Assert = 1, Warning = 2, Info = 3, Exception = 4 }

/// <param name="Stack">Newest call first; empty where recording it is switched off.</param>
/// <param name="Context">The object the line is about, if any.</param>
public readonly record struct LogLine(LogKind Kind, string Message, string Stack, object? Context);

/// <summary>The log stream. Lines from other threads are handed on by the main thread in the next frame.</summary>
public static class Log
{
    /// <summary>Told every line, on the main thread.</summary>
    public static event Action<LogLine>? Written { add => Here.Written += value; remove => Here.Written -= value; }

    /// <summary>Writes a line out. Replaceable; a line it drops goes nowhere else either.</summary>
    public static Func<LogLine, bool> Writer { get => Here.Writer; set => Here.Writer = value; }

    public static bool ShowsInfo { get => Here.ShowsInfo; set => Here.ShowsInfo = value; }

    /// <summary>Recording a stack takes time; exceptions bring theirs along.</summary>
    public static HashSet<LogKind> KindsWithStack => Here.KindsWithStack;

    private static State Here => GameLoop.Current.GetLasting<State>();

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
            Here.FromWorkers.Enqueue(line);
    }

    private static void Tell(LogLine line)
    {
        if (Here.Writer(line))
            Here.Written?.Invoke(line);
    }

    internal static void HandOnWorkerLines()
    {
        while (Here.FromWorkers.TryDequeue(out var line))
            Tell(line);
    }

    private static bool WriteToConsole(LogLine line)
    {
        if (line.Kind != LogKind.Info && !Here.Repeats.Allows(line.Message))
            return true;
        if (line.Kind == LogKind.Info && !ShowsInfo)
            return true;
        var text = line.Kind == LogKind.Exception ? line.Stack : line.Message;
        (line.Kind == LogKind.Info ? Console.Out : Console.Error).WriteLine(line.Kind == LogKind.Info ? text : $"{line.Kind}: {text}");
        return true;
    }

    private sealed class State
    {
        public Action<LogLine>? Written;

        public ConcurrentQueue<LogLine> FromWorkers { get; } = new();
        public Func<LogLine, bool> Writer { get; set; } = WriteToConsole;
        public bool ShowsInfo { get; set; } = true;
        public HashSet<LogKind> KindsWithStack { get; } = [LogKind.Error, LogKind.Assert];
        public Repeats Repeats { get; } = new();
    }
}
