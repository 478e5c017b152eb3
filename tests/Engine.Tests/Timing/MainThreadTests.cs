namespace Vorn.Engine.Tests.Timing;

public sealed class MainThreadTests
{
    /// <summary>A test runner wraps the context of its thread, and sends back through it what it was posted.</summary>
    [Fact]
    public void WhoeverWaitsForALoopThatIsOverGoesOnElsewhere()
    {
        var loop = new GameLoop();
        var context = SynchronizationContext.Current!;
        using var arrived = new CountdownEvent(3);
        context.Post(_ => arrived.Signal(), null);
        loop.Dispose();
        context.Post(_ => arrived.Signal(), null);
        var sender = new Thread(() => context.Send(_ => arrived.Signal(), null));
        sender.Start();
        sender.Join();
        Assert.True(arrived.Wait(TimeSpan.FromMinutes(3)));
    }

    /// <summary>What a component begins in its first frame and nobody waits for would else keep the test runner waiting for ever.</summary>
    [Fact]
    public void TheFirstFrameIsTheLoopsFromItsBeginning()
    {
        using var loop = new GameLoop();
        var context = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(new());
        SynchronizationContext? first = null;
        loop.Add(Phase.Input, () => first ??= SynchronizationContext.Current);
        loop.Frame(1 / 60f);
        Assert.Same(context, first);
    }
}
