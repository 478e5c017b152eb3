[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Vorn.Engine.Tests;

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

    public void Dispose()
    {
        Log.Written -= Keep;
        _loop.Dispose();
    }

    private void Keep(LogLine line) => Lines.Add(line);
}
