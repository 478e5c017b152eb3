using System.Diagnostics;

namespace Vorn.Core.Tests;

/// <summary>Base of tests that need a running loop: steps frames by hand and keeps what was logged.</summary>
public abstract class GameTest : IDisposable
{
    private readonly string _home = Directory.CreateTempSubdirectory("home-").FullName;
    private readonly Timer _watch;
    private Content? _content;
    private SynchronizationContext? _mainThread;
    private volatile bool _isDriven = true;

    protected GameTest()
    {
        Loop = new GameLoop();
        _mainThread = SynchronizationContext.Current;
        DataFolder.Use(_home);
        Log.Written += Lines.Add;
        _watch = new(_ => EndWhenLeft(), null, TimeSpan.FromMinutes(1), TimeSpan.FromMinutes(1));
    }

    protected GameLoop Loop { get; private set; }
    protected List<LogLine> Lines { get; } = [];

    /// <summary>The process ends without a farewell, and another one begins.</summary>
    protected virtual void StartProcessAgain()
    {
        Loop.Dispose();
        _content?.Dispose();
        Loop = new();
        _mainThread = SynchronizationContext.Current;
    }

    /// <summary>All that designers have written, until the test ends.</summary>
    protected Content OpenContent(params string[] more)
    {
        // The test runner has put a context of its own over the loop's. It waits for ever for what is loaded before the first frame and
        // arrives after the last one.
        SynchronizationContext.SetSynchronizationContext(_mainThread);
        return _content = GameHost.OpenContent([.. new HostOptions().ContentFolders, .. more]);
    }

    protected void Frames(int count = 1, float seconds = 1 / 50f)
    {
        for (var i = 0; i < count; i++)
            Loop.Frame(seconds);
    }

    /// <summary>Frames until it holds; real time passes too, for work on other threads. Three minutes of it end only what would never end.</summary>
    protected void FramesUntil(Func<bool> isSo, int most = int.MaxValue, float seconds = 1 / 50f)
    {
        var clock = Stopwatch.StartNew();
        for (var i = 0; i < most && clock.Elapsed.TotalSeconds < 180 && !isSo(); i++)
        {
            Loop.Frame(seconds);
            if (i > 20)
                Thread.Sleep(1);
        }
        Assert.True(isSo(), "It did not come to pass. " + string.Join("\n", Lines.TakeLast(5).Select(line => line.Message)));
    }

    /// <summary>Frames until the task is done; its failure is the test's.</summary>
    protected T Run<T>(Task<T> task)
    {
        Run((Task)task);
        return task.Result;
    }

    protected void Run(Task task)
    {
        FramesUntil(() => task.IsCompleted);
        task.GetAwaiter().GetResult();
    }

    /// <summary>
    /// Until the first frame the test runner's own context lies over the loop's. After the test it waits for all that began there, and for ever
    /// for what goes on only in another frame. A loop that nobody drives any more is ended, which lets that go.
    /// </summary>
    private void EndWhenLeft()
    {
        if (!_isDriven)
            Loop.Dispose();
        _isDriven = false;
        Loop.Post(() => _isDriven = true);
    }

    public virtual void Dispose()
    {
        using (var isOver = new ManualResetEvent(false))
            if (_watch.Dispose(isOver))
                isOver.WaitOne();
        Log.Written -= Lines.Add;
        Loop.Dispose();
        _content?.Dispose();
        Directory.Delete(_home, recursive: true);
        GC.SuppressFinalize(this);
    }
}
