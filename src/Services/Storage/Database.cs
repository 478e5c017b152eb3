using System.Collections.Concurrent;
using Microsoft.Data.Sqlite;

namespace Vorn.Services;

/// <summary>
/// The one file in which everything lasts. Readers never wait. Writers share: whatever has gathered while the disk was busy
/// goes into the next commit. A write that has returned is on disk, so a killed process loses nothing that was acknowledged.
/// </summary>
internal sealed class Database : IDisposable
{
    private const string Step = "step", DamagedMark = ".damaged-";
    private const int Corrupt = 11, NotADatabase = 26;

    private readonly string _file;
    private readonly string _source;
    private readonly SqliteConnection _writer;
    private readonly SemaphoreSlim _turn = new(1, 1);
    private readonly ConcurrentQueue<Job> _waiting = [];

    public Database(string file)
    {
        _file = file;
        _source = new SqliteConnectionStringBuilder { DataSource = file }.ToString();
        if (!File.Exists(file))
            PrivateFile.Create(file).Dispose();
        try
        {
            // Nothing at all is a good database, too: one in which nobody has ever played.
            if (File.Exists(Copy) && new FileInfo(file).Length == 0)
                throw new SqliteException("it is empty", NotADatabase);
            _writer = OpenWriter();
        }
        catch (SqliteException failure) when (failure.SqliteErrorCode is Corrupt or NotADatabase)
        {
            SetAside(failure.Message);
            _writer = OpenCopy() ?? OpenWriter();
        }
        KeepCopy();
    }

    /// <summary>Set when the file was damaged: from when the copy is that took its place, or the first of all dates when there was none.</summary>
    public DateTime? WentBackTo { get; private set; }

    /// <summary>Why the last commit failed; none when it is on disk.</summary>
    public Exception? Trouble { get; private set; }

    private string Copy => _file + ".copy";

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
                try
                {
                    committed?.Invoke(result);
                }
                catch (Exception failure)
                {
                    // It is on disk all the same.
                    Console.Error.WriteLine($"Nobody heard of a change: {failure}");
                }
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

    /// <summary>Somebody has left: nothing of what was deleted stays readable in any file.</summary>
    public async Task ForgetDeleted()
    {
        await _turn.WaitAsync();
        try
        {
            _writer.Run($"PRAGMA wal_checkpoint(TRUNCATE)");
            KeepCopy();
            foreach (var aside in Directory.GetFiles(Path.GetDirectoryName(_file)!, Path.GetFileName(_file) + DamagedMark + "*"))
                File.Delete(aside);
        }
        finally
        {
            _turn.Release();
        }
    }

    public void Dispose()
    {
        _turn.Wait();
        KeepCopy();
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
            writer.Run($"PRAGMA secure_delete = ON");
            if (writer.First($"PRAGMA quick_check(1)", row => row.GetString(0)) is not "ok" and var damage)
                throw new SqliteException(damage ?? "", Corrupt);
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
    private void SetAside(string reason)
    {
        var aside = $"{_file}{DamagedMark}{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}";
        foreach (var ending in (string[])["", "-wal", "-shm"])
            if (File.Exists(_file + ending))
                File.Move(_file + ending, aside + ending);
        Console.Error.WriteLine($"{_file} can't be read ({reason}). It was set aside as {Path.GetFileName(aside)}.");
        PrivateFile.Create(_file).Dispose();
    }

    /// <summary>The state at the last good start or end; none when that is gone, too.</summary>
    private SqliteConnection? OpenCopy()
    {
        WentBackTo = DateTime.MinValue;
        if (!File.Exists(Copy))
            return null;
        try
        {
            var time = File.GetLastWriteTimeUtc(Copy);
            File.Copy(Copy, _file, overwrite: true);
            var writer = OpenWriter();
            WentBackTo = time;
            return writer;
        }
        catch (SqliteException failure)
        {
            SetAside(failure.Message);
            return null;
        }
    }

    private void KeepCopy()
    {
        try
        {
            var beside = Copy + ".new";
            File.Delete(beside);
            PrivateFile.Create(beside).Dispose();
            _writer.Run($"VACUUM INTO {beside}");
            File.Move(beside, Copy, overwrite: true);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or SqliteException)
        {
            // The disk may be full, or on Windows a virus scanner may just read the old one; the game goes on without a new copy.
            Console.Error.WriteLine($"No copy of {_file} could be made: {failure.Message}");
        }
    }

    private void CommitWaiting()
    {
        // Taken out first: whatever goes wrong, each of them hears of it.
        var jobs = new List<Job>();
        for (var left = _waiting.Count; left > 0 && _waiting.TryDequeue(out var job); left--)
            jobs.Add(job);
        if (jobs.Count == 0)
            return;
        try
        {
            using var transaction = _writer.BeginTransaction();
            foreach (var job in jobs.ToArray())
            {
                transaction.Save(Step);
                try
                {
                    job.Change(_writer);
                }
                // A full disk has undone the changes of all others, too.
                catch (Exception failure) when (!ServiceTrouble.IsLasting(failure))
                {
                    jobs.Remove(job);
                    job.Failed(failure);
                    transaction.Rollback(Step);
                }
                transaction.Release(Step);
            }
            transaction.Commit();
            Trouble = null;
        }
        catch (Exception failure)
        {
            Trouble = failure;
            jobs.ForEach(job => job.Failed(failure));
            return;
        }
        jobs.ForEach(job => job.Committed());
    }

    private SqliteConnection Open()
    {
        var connection = new SqliteConnection(_source);
        connection.Open();
        return connection;
    }

    private sealed record Job(Action<SqliteConnection> Change, Action Committed, Action<Exception> Failed);
}
