namespace Vorn.Core.VornCloudStore;

/// <summary>Somebody signed in to the document database.</summary>
public sealed class DatabaseUser(string userId, string idToken, Func<Task<string>>? signInAgain = null)
{
    public string UserId { get; } = userId;

    /// <summary>What every call shows to say who is asking.</summary>
    internal string IdToken { get; private set; } = idToken;

    public Task<string> TokenAsync() => Task.FromResult(IdToken);

    /// <summary>The token doesn't hold any more: months have passed, or somebody has set the clock. False when there is no other.</summary>
    internal async Task<bool> Renew(string refused)
    {
        if (signInAgain == null)
            return false;
        // Another call may have been refused, too.
        if (IdToken == refused)
            IdToken = await signInAgain();
        return true;
    }
}

public sealed class DatabaseAuth(DatabaseConnection connection)
{
    public DatabaseUser? CurrentUser { get; private set; }

    /// <param name="fetchAnother">Gets a new token of the same kind, for the day on which this sign-in ends.</param>
    public async Task<DatabaseUser> SignInWithCustomTokenAsync(string? token, Func<Task<string?>>? fetchAnother = null)
    {
        (string UserId, string IdToken) user;
        try
        {
            user = await SignIn(token);
        }
        catch (DatabaseException refused) when (refused.ErrorCode == DatabaseError.Unauthenticated && fetchAnother != null)
        {
            // It held for half an hour: the lid was closed meanwhile, or a question had waited for an answer.
            user = await SignIn(await fetchAnother());
        }
        return CurrentUser = new(user.UserId, user.IdToken, fetchAnother == null ? null : async () => (await SignIn(await fetchAnother())).IdToken);
    }

    public void SignOut() => CurrentUser = null;

    private async Task<(string UserId, string IdToken)> SignIn(string? token)
    {
        var answer = await connection.Send("POST", "/database/sign-in", Json.Write(new { token }), null, Fail);
        return (answer.GetProperty("userId").GetString()!, answer.GetProperty("idToken").GetString()!);
    }

    private static DatabaseException Fail(string message, int code) =>
        new(message, code == DatabaseError.Unavailable ? DatabaseException.ConnectionFailed : code);
}
