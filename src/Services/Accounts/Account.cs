/*
 * Maps a row of the accounts table to a record and shapes what the game gets to see of it. Lookups
 * by id, guid or e-mail address and the creation of an account all go through Read, so a new
 * column has to be added there and to the record. AccountAnswer is then built from an Account and
 * leaves out the password hash.
 */
using Microsoft.Data.Sqlite;

namespace Vorn.Services;

/// <summary>Which sign-in world an account belongs to. The names travel as they stand.</summary>
internal enum AccountType { halvery, wonde, clever, edlink }

/// <summary>How an account logs in; the game reads the number.</summary>
internal enum AuthType { Anonymous = 0, Password = 1, Apple = 2, Other = 4 }

/// <summary>A family, or one child's account at school.</summary>
internal sealed record Account(
    long Id, string Guid, string? Email, string? Password, string? AnalyticsId, string? AppleId,
    AccountType Type, string Roles, bool EmailOptIn, DateTime CreatedAt, DateTime LastLogin, DateTime LoginsFrom, string? KeptLogin)
{
    /// <summary>
    /// Stands in the answer for a missing address. It can't be mistaken for a real one, as it has
    /// no @.
    /// </summary>
    public const string Anonymous = "ANONYMOUS";

    /// <summary>
    /// The order matters: a school account is Other whatever else it has, and a family with both an
    /// Apple id and an address counts as Apple, 2, not Password, 1.
    /// </summary>
    public AuthType AuthType =>
        Type != AccountType.halvery ? AuthType.Other : AppleId != null ? AuthType.Apple : Email != null ? AuthType.Password : AuthType.Anonymous;

    public static Account? Find(SqliteConnection connection, long id) =>
        connection.First($"SELECT * FROM accounts WHERE id = {id}", Read);

    public static Account? Find(SqliteConnection connection, string guid) =>
        connection.First($"SELECT * FROM accounts WHERE guid = {guid}", Read);

    public static Account? FindByEmail(SqliteConnection connection, string email) =>
        connection.First($"SELECT * FROM accounts WHERE email = {email}", Read);

    public static Account Create(SqliteConnection connection, DateTime now, AccountType type = AccountType.halvery, string roles = "")
    {
        // Counts up in a table of its own, so the number of a deleted account isn't given out
        // again: after 41 comes 42, even if 41 is gone.
        var id = connection.Number($"UPDATE account_numbers SET last = last + 1 RETURNING last");
        // The type is stored as its number, so reordering AccountType would change what existing
        // rows mean.
        connection.Run($"""
            INSERT INTO accounts (id, guid, type, roles, email_opt_in, created_at, last_login)
            VALUES ({id}, {System.Guid.NewGuid().ToString()}, {(int)type}, {roles}, {false}, {now}, {now})
            """);
        // Read back, because the record also needs columns that the INSERT leaves to the table.
        return Find(connection, id)!;
    }

    /// <summary>
    /// Integers come boxed as long and must be unboxed as that before any other cast. Columns that
    /// may be NULL go through Text, since a plain cast to string would throw on them.
    /// </summary>
    public static Account Read(SqliteDataReader row) => new(
        (long)row["id"], (string)row["guid"], row.Text("email"), row.Text("password"), row.Text("analytics_id"), row.Text("apple_id"),
        (AccountType)(long)row["type"], (string)row["roles"], (long)row["email_opt_in"] != 0, row.Time("created_at"), row.Time("last_login"),
        row.Time("logins_from"), row.Text("kept_login"));
}

/// <summary>The account as the game reads it.</summary>
internal sealed record AccountAnswer(
    long Id, string Guid, string Email, bool HasPassword, string? DdnaId, string? AppleId, AccountType AccountType,
    DateTime LastLoggedIn, DateTime CreatedAt, bool Banned, bool EmailOptOut, bool EmailVerified)
{
    public AccountAnswer(Account account) : this(
        account.Id, account.Guid, account.Email ?? Account.Anonymous, account.Password != null, account.AnalyticsId, account.AppleId,
        account.Type, account.LastLogin, account.CreatedAt, Banned: false, EmailOptOut: !account.EmailOptIn, EmailVerified: false)
    {
    }
}
