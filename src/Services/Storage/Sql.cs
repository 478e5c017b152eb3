/*
 * Runs the SQL of the storage classes as extension methods on a connection. Every query ends up in
 * Command, which turns the values of the interpolated string into parameters; Run, All and First
 * dispose that command before they return.
 */
using Microsoft.Data.Sqlite;

namespace Vorn.Services;

/// <summary>
/// SQL with its values in braces: <c>$"SELECT name FROM children WHERE guid = {guid}"</c>.
/// Each value is bound as a parameter and never becomes part of the command.
/// </summary>
internal static class Sql
{
    public static int Run(this SqliteConnection connection, FormattableString sql)
    {
        using var command = Command(connection, sql);
        return command.ExecuteNonQuery();
    }

    public static List<T> All<T>(this SqliteConnection connection, FormattableString sql, Func<SqliteDataReader, T> read)
    {
        using var command = Command(connection, sql);
        using var reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(read(reader));
        return rows;
    }

    /// <summary>
    /// Without a row this gives the default of the type, so Any becomes false and Number 0.
    /// </summary>
    public static T? First<T>(this SqliteConnection connection, FormattableString sql, Func<SqliteDataReader, T> read)
    {
        using var command = Command(connection, sql);
        using var reader = command.ExecuteReader();
        return reader.Read() ? read(reader) : default;
    }

    /// <summary>
    /// A row counts whatever it holds, so a SELECT count(*) would give true even at 0.
    /// </summary>
    public static bool Any(this SqliteConnection connection, FormattableString sql) => connection.First(sql, _ => true);

    public static long Number(this SqliteConnection connection, FormattableString sql) => connection.First(sql, row => row.GetInt64(0));

    /// <summary>The value in this column, null when there is none.</summary>
    public static string? Text(this SqliteDataReader row, string column) => row[column] as string;

    /// <summary>
    /// Stored ticks carry no kind. Without Utc here, Command would take the time for local and
    /// could shift it when it is written back.
    /// </summary>
    public static DateTime Time(this SqliteDataReader row, string column) => new((long)row[column], DateTimeKind.Utc);

    private static SqliteCommand Command(SqliteConnection connection, FormattableString sql)
    {
        var command = connection.CreateCommand();
        var names = new object[sql.ArgumentCount];
        for (var i = 0; i < names.Length; i++)
        {
            names[i] = $"$p{i}";
            command.Parameters.AddWithValue($"$p{i}", sql.GetArgument(i) switch
            {
                null => DBNull.Value,
                DateTime time => time.ToUniversalTime().Ticks,
                var value => value,
            });
        }
        // The placeholders {0} and {1} of the format become $p0 and $p1.
        command.CommandText = string.Format(sql.Format, names);
        return command;
    }
}
