using System.Diagnostics;

namespace Vorn.Core.VornCloudStore;

/// <summary>
/// Sends commits one after another, in the order they came. While the service can't be reached they wait here and are sent again;
/// the service takes each of them once, however often it arrives.
/// </summary>
internal sealed class WriteQueue
{
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    private readonly DatabaseConnection _connection;
    private readonly Queue<Commit> _commits = new();

    public WriteQueue(DatabaseConnection connection)
    {
        _connection = connection;
        GameLoop.Current.KeepAliveWhile(() => Count > 0);
    }

    public int Count => _commits.Count;

    public Task Add(string writes, string? idToken)
    {
        var commit = new Commit($$"""{"id":"{{Guid.NewGuid()}}","writes":{{writes}}}""", idToken);
        _commits.Enqueue(commit);
        if (Count == 1)
            Send().Forget();
        return Wait(commit.Done.Task);
    }

    public async Task WaitForAll()
    {
        foreach (var commit in _commits.ToArray())
            await Wait(Task.WhenAny(commit.Done.Task));
    }

    private async Task Send()
    {
        while (_commits.TryPeek(out var commit))
        {
            try
            {
                await _connection.Send("POST", "/database/commit", commit.Body, commit.IdToken, DocumentDatabase.Fail);
            }
            catch (Exception failure) when (failure is TimeoutException or DocumentException { ErrorCode: DatabaseError.Unavailable })
            {
                var start = Stopwatch.GetTimestamp();
                while (Stopwatch.GetElapsedTime(start) < Pause)
                    await Frames.Next();
                continue;
            }
            catch (Exception failure)
            {
                _commits.Dequeue();
                commit.Done.TrySetException(failure);
                continue;
            }
            _commits.Dequeue();
            commit.Done.TrySetResult();
        }
    }

    /// <summary>Who waits too long hears of it; the write stays where it is.</summary>
    private static async Task Wait(Task done)
    {
        var start = Stopwatch.GetTimestamp();
        while (!done.IsCompleted)
        {
            if (Stopwatch.GetElapsedTime(start) > DatabaseConnection.Patience)
                throw new TimeoutException("The database has not acknowledged a write.");
            await Frames.Next();
        }
        await done;
    }

    private sealed record Commit(string Body, string? IdToken)
    {
        public TaskCompletionSource Done { get; } = new();
    }
}
