/*
 * Covers the queue that keeps events on disk until they are delivered, and the sender that empties
 * it. Consuming hands out a batch without removing it, and ClearOut removes that batch once it is
 * done. The sender test scripts the endpoint letter by letter and moves time on in frames of one
 * second, so the pauses cost no real time.
 */
using Vorn.Core.Tests;
using Vorn.Core.VornBackend;

namespace Vorn.Project.Tests;

public sealed class EventStoreTests : GameTest
{
    private readonly string _folder = Directory.CreateTempSubdirectory("events").FullName;

    public EventStoreTests() => DataFolder.Use(_folder);

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void ABatchStaysTheSameUntilItIsDone()
    {
        var store = new EventStore("queue");
        Assert.False(store.TryConsumeEventsJson(out var batch));
        store.PushEventJsonBlob("{\"n\":1}");
        store.PushEventJsonBlob("{\"n\":2}");
        Assert.True(store.TryConsumeEventsJson(out batch));
        // An event pushed while a batch is out stays behind it: the batch is handed out unchanged,
        // although the store now counts 3.
        store.PushEventJsonBlob("{\"n\":3}");
        store.TryConsumeEventsJson(out var again);
        Assert.Equal(("[{\"n\":1},{\"n\":2}]", "[{\"n\":1},{\"n\":2}]", 3), (batch, again, store.EventCount));

        // A power cut has spoilt a line, and the next one was not finished: what was whole is there, and the next one starts clean.
        File.AppendAllText(DataFolder.Of("queue"), "{\0\0}\n{\"hal");
        var later = new EventStore("queue");
        later.PushEventJsonBlob("{\"n\":4}");
        // A store opened anew knows nothing of the open batch and offers every whole line in the
        // file.
        new EventStore("queue").TryConsumeEventsJson(out batch);
        Assert.Equal("[{\"n\":1},{\"n\":2},{\"n\":3},{\"n\":4}]", batch);

        // Clears the batch of two that this instance handed out. Event 3 remains, and event 4 is
        // unknown here because another instance wrote it.
        store.ClearOut();
        store.TryConsumeEventsJson(out batch);
        Assert.Equal("[{\"n\":3}]", batch);
    }

    /// <summary>d delivered, n no network, x an unknown failure.</summary>
    [Theory]
    [InlineData("d", 0, 1, 0)]
    [InlineData("nnd", 9, 1, 1)]
    [InlineData("nnd", 21, 3, 0)]
    [InlineData("xd", 60, 1, 1)]
    public void TheSenderWaitsTenSecondsAfterAFailure(string outcomes, int seconds, int calls, int left)
    {
        // With "nnd" the calls fall at about 0, 10 and 20 seconds, so 9 seconds see one call and
        // 21 see three. An unknown failure is not tried again, even after 60.
        var (store, called) = (new EventStore(), 0);
        var sender = new AppBackendEventSender(store);
        using var end = new CancellationTokenSource();
        // The position in the text is the number of the call; a call beyond its end would throw.
        Task<NoData> Endpoint(string batch) => outcomes[called++] switch
        {
            'd' => Task.FromResult(new NoData()),
            'n' => Task.FromException<NoData>(new NetworkException()),
            _ => Task.FromException<NoData>(new InvalidOperationException()),
        };
        // From the first frame on, what is awaited comes back to this loop.
        Frames();
        store.PushEventJsonBlob("{\"n\":1}");
        sender.TrySendEventsAsync(Endpoint, end.Token).Forget();
        Frames(seconds, 1);
        Assert.Equal((calls, left), (called, store.EventCount));

        if (outcomes[0] != 'x')
        {
            // Ends a sender that may still be waiting between two tries, so that it does not
            // outlive the test.
            end.Cancel();
            Frames();
            return;
        }
        // After an unknown failure sending stays blocked, and this attempt does not reach the
        // endpoint. AllowSending lifts the block, and the event, still in the store, is delivered.
        sender.TrySendEventsAsync(Endpoint, default).Forget();
        Assert.Equal(1, called);
        sender.AllowSending();
        sender.TrySendEventsAsync(Endpoint, default).Forget();
        Assert.Equal((2, 0), (called, store.EventCount));
    }
}
