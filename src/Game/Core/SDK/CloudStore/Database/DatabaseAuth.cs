/*
 * Trades a custom token for a user id and an id token over the database connection, and holds the
 * result as the current user until it is replaced or signed out.
 */
namespace Vorn.Core.VornCloudStore;

/// <summary>Somebody signed in to the document database.</summary>
public sealed class DatabaseUser(string userId, string idToken)
{
    public string UserId { get; } = userId;

    /// <summary>What every call shows to say who is asking.</summary>
    internal string IdToken { get; } = idToken;

    public Task<string> TokenAsync() => Task.FromResult(IdToken);
}

public sealed class DatabaseAuth(DatabaseConnection connection)
{
    public DatabaseUser? CurrentUser { get; private set; }

    public async Task<DatabaseUser> SignInWithCustomTokenAsync(string? token)
    {
        var answer = await connection.Send("POST", "/database/sign-in", Json.Write(new { token }), null, Fail);
        // Assigned after both fields are read, so a failed request leaves CurrentUser as it was.
        return CurrentUser = new(answer.GetProperty("userId").GetString()!, answer.GetProperty("idToken").GetString()!);
    }

    /// <summary>
    /// Clears local state; no request is sent.
    /// </summary>
    public void SignOut() => CurrentUser = null;

    /// <summary>
    /// Unavailable becomes ConnectionFailed; other codes pass unchanged.
    /// </summary>
    private static DatabaseException Fail(string message, int code) =>
        new(message, code == DatabaseError.Unavailable ? DatabaseException.ConnectionFailed : code);
}
