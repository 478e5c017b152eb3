namespace Vorn.Engine;

/// <summary>Waits for asynchronous code, on the loop's own clocks: a test that jumps ten seconds ends a wait of ten seconds.</summary>
public static class Frames
{
    /// <summary>Goes on in the next frame. Cancellation is looked at after the frame, not before it.</summary>
    public static Task Next(CancellationToken token = default) => Add(0, Time.Frame + 1, token);

    /// <summary>Real time, whatever the speed of the game clock.</summary>
    public static Task Delay(TimeSpan time, CancellationToken token = default) => Add(Time.RealNow + time.TotalSeconds, 0, token);

    public static Task Delay(int milliseconds, CancellationToken token = default) => Delay(TimeSpan.FromMilliseconds(milliseconds), token);

    /// <summary>For a task that nobody awaits: cancellation ends silently, any other failure is logged as an exception.</summary>
    public static void Forget(this Task task) => _ = Watch(task);

    private static async Task Watch(Task task)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }

    private static Task Add(double time, int frame, CancellationToken token)
    {
        var done = new TaskCompletionSource();
        GameLoop.Current.Get<Pauses>().Add(new(time, frame, done, token));
        return done.Task;
    }

    internal static void Pump() => GameLoop.Current.Get<Pauses>().End();

    private sealed class Pauses
    {
        // Whoever waits may have come here on another thread.
        private readonly Lock _gate = new();
        private readonly List<Pause> _waiting = [], _over = [];
        private readonly Predicate<Pause> _takeOver;

        public Pauses() => _takeOver = pause =>
        {
            var isOver = pause.IsOver;
            if (isOver)
                _over.Add(pause);
            return isOver;
        };

        public void Add(Pause pause)
        {
            lock (_gate)
                _waiting.Add(pause);
        }

        public void End()
        {
            lock (_gate)
                _waiting.RemoveAll(_takeOver);
            // What goes on here may begin to wait again, for the next frame at the earliest.
            for (var i = 0; i < _over.Count; i++)
                if (_over[i].Token.IsCancellationRequested)
                    _over[i].Done.TrySetCanceled(_over[i].Token);
                else
                    _over[i].Done.TrySetResult();
            _over.Clear();
        }
    }

    private readonly record struct Pause(double Time, int Frame, TaskCompletionSource Done, CancellationToken Token)
    {
        public bool IsOver => Engine.Time.RealNow >= Time - 1e-6 && Engine.Time.Frame >= Frame || Frame == 0 && Token.IsCancellationRequested;
    }
}
