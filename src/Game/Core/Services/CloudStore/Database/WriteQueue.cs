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

    /// <param name="device">With it the writes outlive this process.</param>
    public Task Add(string writes, DatabaseUser? user, string? device)
    {
        var id = Guid.NewGuid().ToString();
        var body = $"{KeptWrites.MarkOf(id)}\"writes\":{writes},\"device\":{Json.Write(device)}}}";
        if (device != null)
            KeptWrites.Add(body);
        return Add(new Commit(id, body, user, IsKept: device != null));
    }

    /// <summary>Sends what an earlier process has left, and waits for what is already on its way.</summary>
    public Task SendKept(string id, string body, DatabaseUser? user) =>
        _commits.FirstOrDefault(commit => commit.Id == id) is { } sent ? Wait(sent.Done.Task) : Add(new Commit(id, body, user, IsKept: true));

    public async Task WaitForAll()
    {
        foreach (var commit in _commits.ToArray())
            await Wait(Task.WhenAny(commit.Done.Task));
    }

    private Task Add(Commit commit)
    {
        _commits.Enqueue(commit);
        if (Count == 1)
            Send().Forget();
        return Wait(commit.Done.Task);
    }

    private async Task Send()
    {
        while (_commits.TryPeek(out var commit))
        {
            try
            {
                await _connection.Send("POST", "/database/commit", commit.Body, commit.User, DocumentDatabase.Fail);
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
                Remove(commit);
                commit.Done.TrySetException(failure);
                continue;
            }
            Remove(commit);
            commit.Done.TrySetResult();
        }
    }

    private void Remove(Commit commit)
    {
        _commits.Dequeue();
        if (commit.IsKept)
            KeptWrites.Remove(commit.Id);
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

    private sealed record Commit(string Id, string Body, DatabaseUser? User, bool IsKept)
    {
        public TaskCompletionSource Done { get; } = new();
    }
}
