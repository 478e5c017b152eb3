using System.Text;

namespace Vorn.Project;

/// <summary>
/// A queue of events as finished JSON texts, handed out in batches. With a file behind it, nothing that was pushed is lost
/// before the backend has it, whatever becomes of this process.
/// </summary>
public sealed class EventStore
{
    private readonly string? _file;
    private readonly StringBuilder _sb = new();
    private List<string> _inEvents = [];
    private List<string> _outEvents = [];

    /// <param name="file">Its name in the data folder. What an earlier run left there is queued again.</param>
    public EventStore(string? file = null)
    {
        _file = file;
        if (file == null || DataFolder.Read(file) == null)
            return;
        _inEvents.AddRange(JsonLines.Read(file));
        // The next line shall not continue one that was cut off.
        WriteAll();
    }

    /// <summary>Queued ones and those on their way.</summary>
    public int EventCount => _inEvents.Count + _outEvents.Count;

    public void PushEventJsonBlob(string json)
    {
        _inEvents.Add(json);
        if (EventCount == 1)
            WriteAll();
        else
            Keep(file => File.AppendAllText(DataFolder.Of(file), json + "\n"));
    }

    /// <summary>The batch on its way, word for word, until it is done; then everything queued since.</summary>
    public bool TryConsumeEventsJson(out string json)
    {
        if (_outEvents.Count == 0)
        {
            if (_inEvents.Count == 0)
            {
                json = "[]";
                return false;
            }
            (_inEvents, _outEvents) = (_outEvents, _inEvents);
            _sb.Clear().Append('[').AppendJoin(',', _outEvents).Append(']');
        }
        json = _sb.ToString();
        return true;
    }

    /// <summary>The batch on its way is delivered or refused.</summary>
    public void ClearOut()
    {
        _outEvents.Clear();
        WriteAll();
    }

    public void ClearAll()
    {
        _inEvents.Clear();
        ClearOut();
    }

    private void WriteAll() => Keep(file =>
    {
        if (EventCount == 0)
            File.Delete(DataFolder.Of(file));
        else
            DataFolder.Replace(file, string.Concat(_outEvents.Concat(_inEvents).Select(json => json + "\n")));
    });

    /// <summary>A full disk must not keep the answers from the backend.</summary>
    private void Keep(Action<string> write)
    {
        try
        {
            if (_file != null)
                write(_file);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"EventStore: {_file} can't be written: {failure.Message}");
        }
    }
}
