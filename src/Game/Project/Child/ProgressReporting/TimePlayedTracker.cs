using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>How long the child has played since the last time somebody asked.</summary>
public sealed class TimePlayedTracker(IWallClock clock)
{
    private static readonly TimeSpan LongestFrame = TimeSpan.FromMinutes(1);

    /// <summary>Longer than any line or riddle takes.</summary>
    private static readonly TimeSpan LongestRest = TimeSpan.FromMinutes(5);

    private DateTime? _start;
    private DateTime _lastFrame, _lastTouch;
    private TimeSpan _beforeSleep;

    /// <summary>In whole minutes, whatever the name says.</summary>
    public int? CurrentPlayTimeSecondsOrNull => _start is { } start ? (int)(_beforeSleep + (End - start)).TotalMinutes : null;

    /// <summary>Now, or when the child went.</summary>
    private DateTime End => clock.NowUtc - _lastFrame > LongestFrame ? _lastFrame : clock.NowUtc;

    public void Reset() => BeginAt(clock.NowUtc, TimeSpan.Zero);

    /// <summary>
    /// Once a frame. Nothing tells the game that a laptop is shut, but its sleep must not count as play, and what was played
    /// before it belongs to that day. Who has gone and left the game open plays as little.
    /// </summary>
    /// <param name="isTouched">The child does something.</param>
    public void Tick(bool isTouched)
    {
        var now = clock.NowUtc;
        if (isTouched)
            _lastTouch = now;
        if (now - _lastTouch > LongestRest)
            return;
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
        var end = End;
        Reset();
        Tell(start, end);
    }

    /// <summary>Nobody plays until the next <see cref="Reset"/>.</summary>
    public void Stop() => _start = null;

    private static void Tell(DateTime start, DateTime end) => new GameProgressEvent(new TimePlayed { StartDt = start, EndDt = end }).Raise();

    private void BeginAt(DateTime start, TimeSpan beforeSleep) => (_start, _lastFrame, _lastTouch, _beforeSleep) = (start, start, start, beforeSleep);
}
