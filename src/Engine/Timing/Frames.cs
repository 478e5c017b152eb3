namespace Vorn.Engine;

/// <summary>Waits for asynchronous code, on the loop's own clocks: a test that jumps ten seconds ends a wait of ten seconds.</summary>
public static class Frames
{
    private static readonly List<(double Time, int Frame, TaskCompletionSource Done, CancellationToken Token)> Waiting = [];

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
        Waiting.Add((time, frame, done, token));
        return done.Task;
    }

    internal static void Pump()
    {
        for (var i = 0; i < Waiting.Count; i++)
        {
            var (time, frame, done, token) = Waiting[i];
            var due = Time.RealNow >= time - 1e-6 && Time.Frame >= frame;
            if (!due && !(token.IsCancellationRequested && frame == 0))
                continue;
            Waiting.RemoveAt(i--);
            if (token.IsCancellationRequested)
                done.TrySetCanceled(token);
            else
                done.TrySetResult();
        }
    }

    internal static void Clear() => Waiting.Clear();
}
