using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>How long the child has played since the last time somebody asked.</summary>
public sealed class TimePlayedTracker(IWallClock clock)
{
    private static readonly TimeSpan LongestFrame = TimeSpan.FromMinutes(1);

    private DateTime? _start;
    private DateTime _lastFrame;
    private TimeSpan _beforeSleep;

    /// <summary>In whole minutes, whatever the name says.</summary>
    public int? CurrentPlayTimeSecondsOrNull => _start is { } start ? (int)(_beforeSleep + (clock.NowUtc - start)).TotalMinutes : null;

    public void Reset() => BeginAt(clock.NowUtc, TimeSpan.Zero);

    /// <summary>
    /// Once a frame. Nothing tells the game that a laptop is shut, but its sleep must not count as play, and what was played
    /// before it belongs to that day.
    /// </summary>
    public void Tick()
    {
        var now = clock.NowUtc;
        if (_start is { } start && now - _lastFrame > LongestFrame)
        {
            Tell(start, _lastFrame);
            BeginAt(now, _beforeSleep + (_lastFrame - start));
        }
        _lastFrame = now;
    }

    public void Consume()
    {
        if (_start is not { } start)
            return;
        Reset();
        Tell(start, clock.NowUtc);
    }

    private static void Tell(DateTime start, DateTime end) => new GameProgressEvent(new TimePlayed { StartDt = start, EndDt = end }).Raise();

    private void BeginAt(DateTime start, TimeSpan beforeSleep) => (_start, _lastFrame, _beforeSleep) = (start, start, beforeSleep);
}
