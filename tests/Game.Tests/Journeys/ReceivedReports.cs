/*
 * Reads back from the services' database what a game run has reported. Read turns the stored
 * events and milestones into text, one row to a line, and MinutesPlayed searches that text for
 * play times and adds them up.
 */
using System.Text.RegularExpressions;
using Microsoft.Data.Sqlite;

namespace Vorn.Journeys;

/// <summary>All that the services were told about a play session, apart from what the family stores there.</summary>
internal static class ReceivedReports
{
    /// <summary>What began on this day.</summary>
    public static double MinutesPlayed(string dataFolder, string day) =>
        Regex.Matches(Read(dataFolder), $$"""timePlayed .*"startDt":"({{day}}[^"]+)","endDt":"([^"]+)""")
            .Sum(time => (DateTime.Parse(time.Groups[2].Value) - DateTime.Parse(time.Groups[1].Value)).TotalMinutes);

    public static string Read(string dataFolder)
    {
        // Single throws unless there is exactly one database in the folder.
        var file = Directory.EnumerateFiles(Path.Combine(dataFolder, "services"), "*.db").Single();
        // Opened for reading only, and without pooling so that disposing really closes the file
        // and the folder can be deleted.
        using var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Mode = SqliteOpenMode.ReadOnly, Pooling = false }.ToString());
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = "SELECT name || ' ' || data FROM device_events UNION ALL SELECT type || ' ' || child || ' ' || data FROM milestones";
        using var rows = command.ExecuteReader();
        var lines = new List<string>();
        while (rows.Read())
            lines.Add(rows.GetString(0));
        // The line breaks keep rows apart for MinutesPlayed, whose pattern can't match across
        // them.
        return string.Join('\n', lines);
    }
}
