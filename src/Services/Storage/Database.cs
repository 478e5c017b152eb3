using Microsoft.Data.Sqlite;

namespace Vorn.Services;

/// <summary>
/// The one file in which everything lasts. Readers never wait; writers take turns, and a write that has returned
/// is on disk, so a killed process loses nothing that was acknowledged.
/// </summary>
internal sealed class Database : IDisposable
{
    private readonly string _source;
    private readonly SqliteConnection _writer;
    private readonly SemaphoreSlim _turn = new(1, 1);

    public Database(string file)
    {
        _source = new SqliteConnectionStringBuilder { DataSource = file }.ToString();
        _writer = Open();
        _writer.Run($"PRAGMA journal_mode = WAL");
        _writer.Run($"PRAGMA synchronous = FULL");
        _writer.Run($"PRAGMA foreign_keys = ON");
        Schema.Apply(_writer);
    }

    public T Read<T>(Func<SqliteConnection, T> question)
    {
        using var connection = Open();
        return question(connection);
    }

    /// <summary>All of it happens or, when the change throws, nothing.</summary>
    /// <param name="committed">Runs after the commit and before the next writer's turn.</param>
    public async Task<T> Write<T>(Func<SqliteConnection, T> change, Action<T>? committed = null)
    {
        await _turn.WaitAsync();
        try
        {
            using var transaction = _writer.BeginTransaction();
            var result = change(_writer);
            transaction.Commit();
            committed?.Invoke(result);
            return result;
        }
        finally
        {
            _turn.Release();
        }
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

    private SqliteConnection Open()
    {
        var connection = new SqliteConnection(_source);
        connection.Open();
        return connection;
    }
}
