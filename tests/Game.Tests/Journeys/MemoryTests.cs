using System.Runtime.CompilerServices;

namespace Vorn.Journeys;

public sealed class MemoryTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("memory-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>One handler or connection that stays behind keeps a whole town alive.</summary>
    [Fact]
    public void AGameThatHasEndedLeavesNothing()
    {
        var ended = Play();
        Play();
        for (var tries = 0; tries < 200 && ended.IsAlive; tries++)
        {
            GC.Collect();
            Thread.Sleep(50);
        }
        Assert.False(ended.IsAlive);
    }

    // Inlined, it would hold on to the game until the test's end.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference Play()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        run.Quit();
        return new(run.Host.Loop);
    }
}
