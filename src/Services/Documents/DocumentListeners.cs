/*
 * Hands committed changes to open connections. Each listener has a queue of finished JSON lines
 * that starts with the document's present state; DocumentListeners finds listeners by path and
 * queues the new state for them. Its methods share one lock, while a connection reads its queue
 * outside that lock and has to remove its listener at the end.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Threading.Channels;

namespace Vorn.Services;

/// <summary>Somebody who hears of every state of one document, in order.</summary>
internal sealed class DocumentListener
{
    /// <summary>
    /// Unbounded, so that telling never waits for a slow client while the lock is held.
    /// </summary>
    private readonly Channel<string> _lines = Channel.CreateUnbounded<string>();

    public DocumentListener(DocumentPath path, JsonObject? fields)
    {
        Path = path;
        Tell(fields);
    }

    public DocumentPath Path { get; }
    public ChannelReader<string> Lines => _lines.Reader;

    /// <summary>
    /// The text is made at once, so later changes to the same object can't alter a queued line.
    /// </summary>
    public void Tell(JsonObject? fields) =>
        _lines.Writer.TryWrite(JsonSerializer.Serialize(new Snapshot(Path.Id, fields != null, fields), Answer.Camel));
}

internal sealed class DocumentListeners
{
    private readonly Dictionary<DocumentPath, List<DocumentListener>> _listeners = [];

    public void Add(DocumentListener listener)
    {
        lock (_listeners)
        {
            if (!_listeners.TryGetValue(listener.Path, out var others))
                _listeners[listener.Path] = others = [];
            others.Add(listener);
        }
    }

    public void Remove(DocumentListener listener)
    {
        lock (_listeners)
        {
            // An emptied list goes too, or the dictionary would grow with every path once listened
            // to.
            if (_listeners.TryGetValue(listener.Path, out var others) && others.Remove(listener) && others.Count == 0)
                _listeners.Remove(listener.Path);
        }
    }

    public void Tell(IEnumerable<(DocumentPath Path, JsonObject? Fields)> changes)
    {
        lock (_listeners)
        {
            foreach (var (path, fields) in changes)
            {
                foreach (var listener in _listeners.GetValueOrDefault(path) ?? [])
                    try
                    {
                        // The change is committed already, so a failure here is logged and the
                        // next listener still gets told.
                        listener.Tell(fields);
                    }
                    catch (Exception failure)
                    {
                        Console.Error.WriteLine($"Somebody who listens to {path} could not be told: {failure}");
                    }
            }
        }
    }
}
