namespace Vorn.Core;

/// <summary>Stands before the console: lines of little weight become breadcrumbs without being written.</summary>
public sealed class ProxyLogHandler : IDisposable
{
    private readonly Func<LogLine, bool> _defaultHandler = Log.Writer;
    private readonly LogKind _filterLogTypeConsoleWrite;

    public ProxyLogHandler(LogKind filterLogTypeConsoleWrite)
    {
        _filterLogTypeConsoleWrite = filterLogTypeConsoleWrite;
        Log.Writer = Write;
    }

    /// <summary>Told what is not written.</summary>
    public event Action<LogLine>? OnLogReceived;

    public void Dispose() => Log.Writer = _defaultHandler;

    private bool Write(LogLine line)
    {
        if (line.Kind == LogKind.Exception || line.Kind <= _filterLogTypeConsoleWrite)
            return _defaultHandler(line);
        OnLogReceived?.Invoke(line);
        return false;
    }
}
