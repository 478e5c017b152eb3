namespace Vorn.Core;

public interface IWallClock
{
    DateTime NowUtc { get; }
    DateTime Now { get; }
}

/// <summary>The game's notion of now: the device's clock plus an offset by which developers move whole days.</summary>
public sealed class WallClock : IWallClock
{
    public TimeSpan DebugOffset;

    public static WallClock Instance => GameLoop.Current.Get<WallClock>();

    public TimeProvider Device => GameLoop.Current.Clock;

    public DateTime NowUtc => Device.GetUtcNow().UtcDateTime + DebugOffset;

    public DateTime Now => DateTime.SpecifyKind(Device.GetLocalNow().DateTime + DebugOffset, DateTimeKind.Local);

    /// <summary>The local date at midnight.</summary>
    public DateTime Today() => DateUtilities.NormalizeDateToDays(Now);
}

/// <summary>Calls back once a time has come; its owner polls it.</summary>
public sealed class WallClockScheduler(IWallClock clock)
{
    private readonly record struct ScheduledCallback(DateTime TimeUtc, Action Callback);

    private readonly IWallClock _clock = clock;
    private readonly List<ScheduledCallback> _callbacks = [];

    public void ScheduleOnce(DateTime utcTime, Action callback) => _callbacks.Add(new(utcTime, callback));

    public void Unschedule(Action callback) => _callbacks.RemoveAll(scheduled => scheduled.Callback == callback);

    public void UpdateSchedulers()
    {
        var now = _clock.NowUtc;
        for (var i = _callbacks.Count - 1; i >= 0; i--)
        {
            if (i >= _callbacks.Count || _callbacks[i].TimeUtc > now)
                continue;
            // Out first: a callback that fails must not come again, one that unschedules must not hit a neighbour.
            var due = _callbacks[i];
            _callbacks.RemoveAt(i);
            due.Callback();
        }
    }
}
