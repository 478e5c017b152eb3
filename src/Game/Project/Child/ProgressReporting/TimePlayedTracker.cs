using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>How long the child has played since the last time somebody asked.</summary>
public sealed class TimePlayedTracker(IWallClock clock)
{
    private static readonly TimeSpan LongestFrame = TimeSpan.FromMinutes(1);

    private DateTime? _start;
    private DateTime _lastFrame;

    /// <summary>In whole minutes, whatever the name says.</summary>
    public int? CurrentPlayTimeSecondsOrNull => _start is { } start ? (int)(clock.NowUtc - start).TotalMinutes : null;

    public void Reset() => _start = _lastFrame = clock.NowUtc;

    /// <summary>Once a frame. Nothing tells the game that a laptop is shut, but its sleep must not count as play.</summary>
    public void Tick()
    {
        var sinceLastFrame = clock.NowUtc - _lastFrame;
        if (sinceLastFrame > LongestFrame)
            _start += sinceLastFrame;
        _lastFrame = clock.NowUtc;
    }

    public void Consume()
    {
        if (_start is not { } start)
            return;
        _start = clock.NowUtc;
        new GameProgressEvent(new TimePlayed { StartDt = start, EndDt = clock.NowUtc }).Raise();
    }
}
