using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>How long the child has played since the last time somebody asked.</summary>
public sealed class TimePlayedTracker(IWallClock clock)
{
    private DateTime? _start;

    /// <summary>In whole minutes, whatever the name says.</summary>
    public int? CurrentPlayTimeSecondsOrNull => _start is { } start ? (int)(clock.NowUtc - start).TotalMinutes : null;

    public void Reset() => _start = clock.NowUtc;

    public void Consume()
    {
        if (_start is not { } start)
            return;
        _start = clock.NowUtc;
        new GameProgressEvent(new TimePlayed { StartDt = start, EndDt = clock.NowUtc }).Raise();
    }
}
