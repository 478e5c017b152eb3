using Microsoft.Data.Sqlite;

namespace Vorn.Journeys;

/// <summary>All that the services were told about a play session, apart from what the family stores there.</summary>
internal static class ReceivedReports
{
    /// <summary>Once the services are closed.</summary>
    public static string Read(string dataFolder)
    {
        var file = Directory.EnumerateFiles(Path.Combine(dataFolder, "services"), "*.db").Single();
        using var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Mode = SqliteOpenMode.ReadOnly, Pooling = false }.ToString());
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = "SELECT name || ' ' || data FROM device_events UNION ALL SELECT type || ' ' || data FROM milestones";
        using var rows = command.ExecuteReader();
        var lines = new List<string>();
        while (rows.Read())
            lines.Add(rows.GetString(0));
        return string.Join('\n', lines);
    }
}
