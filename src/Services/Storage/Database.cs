using System.Collections.Concurrent;
using Microsoft.Data.Sqlite;

namespace Vorn.Services;

/// <summary>
/// The one file in which everything lasts. Readers never wait. Writers share: whatever has gathered while the disk was busy
/// goes into the next commit. A write that has returned is on disk, so a killed process loses nothing that was acknowledged.
/// </summary>
internal sealed class Database : IDisposable
{
    private const string Step = "step";
    private const int Corrupt = 11, NotADatabase = 26;

    private readonly string _source;
    private readonly SqliteConnection _writer;
    private readonly SemaphoreSlim _turn = new(1, 1);
    private readonly ConcurrentQueue<Job> _waiting = [];

    public Database(string file)
    {
        _source = new SqliteConnectionStringBuilder { DataSource = file }.ToString();
        try
        {
            _writer = OpenWriter();
        }
        catch (SqliteException failure) when (failure.SqliteErrorCode is Corrupt or NotADatabase)
        {
            SetAside(file, failure.Message);
            _writer = OpenWriter();
        }
    }

    public T Read<T>(Func<SqliteConnection, T> question)
    {
        using var connection = Open();
        return question(connection);
    }

    /// <summary>All of it happens or, when the change throws, nothing.</summary>
    /// <param name="committed">Runs after the commit, in the order of the changes.</param>
    public async Task<T> Write<T>(Func<SqliteConnection, T> change, Action<T>? committed = null)
    {
        var done = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        T result = default!;
        _waiting.Enqueue(new(
            connection => result = change(connection),
            () =>
            {
                committed?.Invoke(result);
                done.SetResult(result);
            },
            done.SetException));

        await _turn.WaitAsync();
        try
        {
            CommitWaiting();
        }
        finally
        {
            _turn.Release();
        }
        return await done.Task;
    }

    public Task Write(Action<SqliteConnection> change) => Write(connection =>
    {
        change(connection);
        return true;
    });

    public void Dispose()
    {
        _turn.Wait();
        _writer.Dispose();
        SqliteConnection.ClearPool(_writer);
    }

    private SqliteConnection OpenWriter()
    {
        var writer = Open();
        try
        {
            writer.Run($"PRAGMA journal_mode = WAL");
            writer.Run($"PRAGMA synchronous = FULL");
            writer.Run($"PRAGMA foreign_keys = ON");
            Schema.Apply(writer);
            // Kept only to recognise a commit that is sent again, which happens within minutes.
            writer.Run($"DELETE FROM commits WHERE at < {DateTime.UtcNow.AddDays(-30)}");
            return writer;
        }
        catch
        {
            writer.Dispose();
            SqliteConnection.ClearPool(writer);
            throw;
        }
    }

    /// <summary>A damaged file would keep everybody out for good. It is kept, for whoever can save something out of it.</summary>
    private static void SetAside(string file, string reason)
    {
        var aside = $"{file}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}";
        foreach (var ending in (string[])["", "-wal", "-shm"])
            if (File.Exists(file + ending))
                File.Move(file + ending, aside + ending);
        Console.Error.WriteLine($"{file} can't be read ({reason}). It was set aside as {Path.GetFileName(aside)}, and a new one begins.");
    }

    private void CommitWaiting()
    {
        if (_waiting.IsEmpty)
            return;
        var changed = new List<Job>();
        try
        {
            using var transaction = _writer.BeginTransaction();
            for (var left = _waiting.Count; left > 0 && _waiting.TryDequeue(out var job); left--)
            {
                transaction.Save(Step);
                try
                {
                    job.Change(_writer);
                    changed.Add(job);
                }
                catch (Exception failure)
                {
                    transaction.Rollback(Step);
                    job.Failed(failure);
                }
                transaction.Release(Step);
            }
            transaction.Commit();
        }
        catch (Exception failure)
        {
            changed.ForEach(job => job.Failed(failure));
            return;
        }
        changed.ForEach(job => job.Committed());
    }

    private SqliteConnection Open()
    {
        var connection = new SqliteConnection(_source);
        connection.Open();
        return connection;
    }

    private sealed record Job(Action<SqliteConnection> Change, Action Committed, Action<Exception> Failed);
}
