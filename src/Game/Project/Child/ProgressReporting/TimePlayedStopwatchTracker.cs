/*
 * Measures the seconds that a task takes while the game is in view. StartTimer sets up a stopwatch
 * for a handle, changes of focus and pause halt or resume all of them, and
 * ConsumeAndReturnElapsedSeconds reads one and removes it. Handles are held weakly, and entries
 * without a living one are swept out at the next start or change of focus.
 */
namespace Vorn.Project;

/// <summary>Times tasks by a handle each, and only while the player sees the game.</summary>
public sealed class TimePlayedStopwatchTracker
{
    /// <summary>Whoever times something keeps one; when it is gone, so is its stopwatch.</summary>
    public sealed class Handle;

    private readonly List<(WeakReference<Handle> Handle, PausableStopwatch Stopwatch)> _stopwatches = [];

    public TimePlayedStopwatchTracker()
    {
        var application = ApplicationStateChangeListener.Instance;
        application.ApplicationFocused += SetStopWatchesActiveOrPaused;
        // Reports the opposite of focus, hence the negation.
        application.ApplicationPaused += isPaused => SetStopWatchesActiveOrPaused(!isPaused);
    }

    public void StartTimer(Handle handle)
    {
        DropDeadOnes();
        var index = IndexOf(handle);
        // A known handle starts again from zero instead of getting a second entry.
        if (index < 0)
        {
            index = _stopwatches.Count;
            _stopwatches.Add((new(handle), new()));
        }
        _stopwatches[index].Stopwatch.Restart();
    }

    public float ConsumeAndReturnElapsedSeconds(Handle handle)
    {
        var index = IndexOf(handle);
        if (index < 0)
        {
            Log.Error("Tried to get elapsed time for invalid tracking handle");
            return 0;
        }
        var seconds = _stopwatches[index].Stopwatch.ElapsedSeconds;
        // Each start can be read once; a second call logs an error and returns 0.
        _stopwatches.RemoveAt(index);
        return seconds;
    }

    public void SetStopWatchesActiveOrPaused(bool active)
    {
        DropDeadOnes();
        foreach (var (_, stopwatch) in _stopwatches)
            stopwatch.SetRunning(active);
    }

    private int IndexOf(Handle handle) => _stopwatches.FindIndex(entry => entry.Handle.TryGetTarget(out var known) && known == handle);

    private void DropDeadOnes() => _stopwatches.RemoveAll(entry => !entry.Handle.TryGetTarget(out _));

    /// <summary>Runs on the loop's real time, so that a test can let it pass.</summary>
    private sealed class PausableStopwatch
    {
        private double _elapsed;
        private double? _since;

        public float ElapsedSeconds => (float)(_elapsed + (_since is { } since ? Time.RealNow - since : 0));

        public void Restart() => (_elapsed, _since) = (0, Time.RealNow);

        public void SetRunning(bool running)
        {
            // Banks the time before _since is overwritten. Started at 10 and paused at 14, it
            // holds 4; resumed at 20 and read at 23, it gives 7. Setting the same state twice
            // loses nothing.
            _elapsed = ElapsedSeconds;
            _since = running ? Time.RealNow : null;
        }
    }
}
