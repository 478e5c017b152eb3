using System.Diagnostics;

namespace Vorn.Engine.Tests;

/// <summary>For tests that measure processor time, which all tests of the process share.</summary>
[CollectionDefinition(nameof(Alone), DisableParallelization = true)]
public sealed class Alone;

/// <summary>A loop in the test's hand, and every line that was logged meanwhile.</summary>
public sealed class TestLoop : IDisposable
{
    private readonly GameLoop _loop = new();

    public TestLoop() => Log.Written += Keep;

    public List<LogLine> Lines { get; } = [];
    public GameLoop Loop => _loop;

    public void Frames(int count = 1, float seconds = 1 / 50f)
    {
        for (var i = 0; i < count; i++)
            _loop.Frame(seconds);
    }

    /// <summary>Frames until it holds, with time for work on other threads. The limit only ends what would never end: a busy machine is no fault.</summary>
    public void Until(Func<bool> isSo)
    {
        for (var clock = Stopwatch.StartNew(); !isSo(); Thread.Sleep(1))
        {
            Assert.True(clock.Elapsed.TotalSeconds < 180, "It did not come to pass.");
            Frames();
        }
    }

    public void Dispose()
    {
        Log.Written -= Keep;
        _loop.Dispose();
    }

    private void Keep(LogLine line) => Lines.Add(line);
}
