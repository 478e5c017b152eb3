using Microsoft.Data.Sqlite;

namespace Vorn.Services;

/// <summary>A child profile of an account.</summary>
/// <param name="Born">As the game wrote it: a birthday must not move when a clock is in another zone.</param>
internal sealed record Child(
    string Guid, long AccountId, string Name, string? Born, double ReadingAge, string Locale, string? GamerTag, DateTime CreatedAt)
{
    public static Child? Find(SqliteConnection connection, string guid) =>
        connection.First($"SELECT * FROM children WHERE guid = {guid}", Read);

    public static Child? FindByRequest(SqliteConnection connection, string request) =>
        connection.First($"SELECT * FROM children WHERE request = {request}", Read);

    public static List<Child> OfAccount(SqliteConnection connection, long account) =>
        connection.All($"SELECT * FROM children WHERE account = {account} ORDER BY number", Read);

    /// <summary>The child's words, answers and reports go with the row; the documents, and the child in other lists, need a hand.</summary>
    public static void Delete(SqliteConnection connection, DocumentChanges changes, string guid)
    {
        connection.Run($"DELETE FROM children WHERE guid = {guid}");
        foreach (var collection in new[] { Collections.Progress, Collections.PublicProfiles, Collections.FriendLists })
            changes.Delete(new(collection, guid));
        FriendList.ForgetEverywhere(changes, guid);
    }

    private static Child Read(SqliteDataReader row) => new(
        (string)row["guid"], (long)row["account"], (string)row["name"], row.Text("born"),
        (double)row["reading_age"], (string)row["locale"], row.Text("gamer_tag"), row.Time("created_at"));
}

/// <summary>The child as the game reads it.</summary>
internal sealed record ChildAnswer(
    string Name, string? Dob, double ReadingAge, string? GamerTag, string Guid, string NuviraDataId, string TelvarDataId,
    DateTime CreatedAt, string Locale)
{
    public ChildAnswer(Child child) : this(
        child.Name, child.Born, child.ReadingAge, child.GamerTag, child.Guid, child.Guid, child.Guid, child.CreatedAt, child.Locale)
    {
    }
}

/// <summary>What the game sends to add a child, or to change the fields that are present.</summary>
internal sealed record ChildBody(string? Name, string? Dob, double? ReadingAge, string? Locale, string? GamerTag);
