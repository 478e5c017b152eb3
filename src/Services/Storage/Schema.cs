/*
 * Brings a database file up to the table layout the services expect. Database.OpenWriter calls
 * Apply on the writer it has opened, after the check for damage and before its first statement
 * that needs a table. The file's own user_version holds how many entries of Steps it has been
 * through, so Apply runs only the rest and then stores the new count. A new file reads 0 and runs
 * them all; a current one runs none.
 */
using Microsoft.Data.Sqlite;

namespace Vorn.Services;

/// <summary>The tables. Times are ticks in UTC; a step that was once published never changes, later ones follow it.</summary>
internal static class Schema
{
    /// <summary>
    /// The position in the array is the version: the first entry takes a file from 0 to 1.
    /// Inserting, removing or reordering steps would make existing files skip or repeat statements.
    /// ON DELETE CASCADE works only on connections with foreign_keys on, which OpenWriter sets
    /// before it calls Apply.
    /// </summary>
    private static readonly FormattableString[] Steps =
    [
        $"""
        CREATE TABLE accounts (
            id INTEGER PRIMARY KEY,
            guid TEXT NOT NULL UNIQUE,
            email TEXT COLLATE NOCASE UNIQUE,
            password TEXT,
            analytics_id TEXT UNIQUE,
            apple_id TEXT UNIQUE,
            school_id TEXT UNIQUE,
            type INTEGER NOT NULL,
            roles TEXT NOT NULL,
            email_opt_in INTEGER NOT NULL,
            created_at INTEGER NOT NULL,
            last_login INTEGER NOT NULL);

        CREATE TABLE children (
            number INTEGER PRIMARY KEY,
            guid TEXT NOT NULL UNIQUE,
            account INTEGER NOT NULL REFERENCES accounts (id) ON DELETE CASCADE,
            name TEXT NOT NULL,
            born TEXT,
            reading_age REAL NOT NULL,
            locale TEXT NOT NULL,
            gamer_tag TEXT,
            gamer_tag_key TEXT UNIQUE,
            day_end INTEGER,
            created_at INTEGER NOT NULL);
        CREATE INDEX children_of_account ON children (account);

        CREATE TABLE vouchers (
            hash TEXT PRIMARY KEY,
            purpose TEXT NOT NULL,
            subject TEXT NOT NULL,
            expires_at INTEGER NOT NULL);

        CREATE TABLE word_progress (
            child TEXT NOT NULL REFERENCES children (guid) ON DELETE CASCADE,
            word TEXT NOT NULL,
            completed TEXT NOT NULL,
            step INTEGER NOT NULL,
            due_at INTEGER NOT NULL,
            met_at INTEGER NOT NULL,
            PRIMARY KEY (child, word)) WITHOUT ROWID;

        CREATE TABLE answers (
            event TEXT NOT NULL,
            child TEXT NOT NULL REFERENCES children (guid) ON DELETE CASCADE,
            word TEXT NOT NULL,
            activity TEXT NOT NULL,
            success INTEGER NOT NULL,
            at INTEGER NOT NULL,
            PRIMARY KEY (child, event)) WITHOUT ROWID;

        CREATE TABLE milestones (
            event TEXT NOT NULL,
            child TEXT NOT NULL REFERENCES children (guid) ON DELETE CASCADE,
            type TEXT NOT NULL,
            at INTEGER NOT NULL,
            data TEXT NOT NULL,
            PRIMARY KEY (child, event)) WITHOUT ROWID;

        CREATE TABLE documents (
            collection TEXT NOT NULL,
            id TEXT NOT NULL,
            fields TEXT NOT NULL,
            PRIMARY KEY (collection, id)) WITHOUT ROWID;

        CREATE TABLE commits (
            id TEXT PRIMARY KEY,
            at INTEGER NOT NULL) WITHOUT ROWID
        """,
        $"ALTER TABLE children ADD COLUMN catches_up_until INTEGER",

        // A number that was given out belongs to its account for good, also when a new file has taken the place of a damaged one:
        // every file begins above all numbers that an older one can have reached.
        $"""
        CREATE TABLE account_numbers (last INTEGER NOT NULL);
        INSERT INTO account_numbers SELECT max(coalesce(max(id), 0), unixepoch() - 1700000000) FROM accounts;

        ALTER TABLE accounts ADD COLUMN logins_from INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE accounts ADD COLUMN kept_login TEXT;

        ALTER TABLE children ADD COLUMN request TEXT;
        CREATE UNIQUE INDEX children_by_request ON children (request)
        """,
        $"""
        CREATE TABLE device_events (
            device TEXT NOT NULL,
            at INTEGER NOT NULL,
            name TEXT NOT NULL,
            data TEXT NOT NULL);
        CREATE INDEX events_of_device ON device_events (device, at)
        """,
    ];

    public static void Apply(SqliteConnection connection)
    {
        // The steps and the new version number commit together. When one fails, leaving without
        // Commit rolls them all back, and the next start begins again from the old version.
        using var transaction = connection.BeginTransaction();
        var version = (int)connection.Number($"PRAGMA user_version");
        // This has to come before the slice, which would be out of range. The exception is no
        // SqliteException, so Database doesn't take the file for damaged and set it aside.
        if (version > Steps.Length)
            throw new InvalidOperationException("The data was written by a newer version of the services.");
        // A file at version 1 gets the second, third and fourth step and ends at 4.
        foreach (var step in Steps[version..])
            connection.Run(step);
        using (var command = connection.CreateCommand())
        {
            command.CommandText = $"PRAGMA user_version = {Steps.Length}";
            command.ExecuteNonQuery();
        }
        transaction.Commit();
    }
}
