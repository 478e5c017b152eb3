using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Vorn.Services;

/// <summary>The names under which children find each other. Two that differ only in case are the same.</summary>
internal static class GamerTags
{
    private const int Shortest = 3, Longest = 20;

    public static string Key(string tag) => tag.ToLowerInvariant();

    public static void Check(string tag)
    {
        if (tag.Length is < Shortest or > Longest || !tag.All(char.IsLetterOrDigit))
            throw ServiceFailure.Invalid("gamer_tag", $"Please choose a name of {Shortest} to {Longest} letters and numbers.");
    }

    public static bool IsTaken(SqliteConnection connection, string tag, string exceptBy = "") =>
        connection.Any($"SELECT 1 FROM children WHERE gamer_tag_key = {Key(tag)} AND guid <> {exceptBy}");

    /// <summary>The refusal brings free names that are close to the wished one.</summary>
    public static ServiceFailure Taken(SqliteConnection connection, string tag, int suggestions)
    {
        var stem = tag.Length > Longest - 3 ? tag[..(Longest - 3)] : tag;
        var free = Enumerable.Range(0, 900).Select(_ => stem + Random.Shared.Next(10, 1000).ToString(CultureInfo.InvariantCulture))
            .Distinct().Where(name => !IsTaken(connection, name)).Take(Math.Clamp(suggestions, 0, 10)).ToArray();
        return new(FailureType.Duplicate, "This name is already taken.", new { Alternatives = free });
    }
}
