namespace Vorn.Services;

/// <summary>Who is signed in to the document database: an account, and the child whose documents it may open, if any.</summary>
internal sealed record DatabaseUser(string Id, string? Child);

/// <summary>The backend hands out a sign-in token; signing in turns it into the ID token that every call carries.</summary>
internal sealed class DatabaseSignIn(Tokens tokens)
{
    private const string SignInPurpose = "database-sign-in", IdPurpose = "database";

    public string MakeSignInToken(Account account, Child? child = null) =>
        Sign(SignInPurpose, TimeSpan.FromMinutes(30), new(account.Guid, child?.Guid));

    public SignInAnswer SignIn(string token)
    {
        var user = Read(SignInPurpose, token);
        return new(user.Id, Sign(IdPurpose, TimeSpan.FromDays(30), user));
    }

    public DatabaseUser ReadIdToken(string? token) => Read(IdPurpose, token);

    /// <summary>Null when nobody is signed in; a token that isn't good is refused.</summary>
    public DatabaseUser? Of(HttpRequest request)
    {
        var header = request.Headers.Authorization.ToString();
        return header.Length == 0 ? null : ReadIdToken(header.StartsWith("Bearer ", StringComparison.Ordinal) ? header[7..] : null);
    }

    private string Sign(string purpose, TimeSpan lifetime, DatabaseUser user) =>
        tokens.Sign(purpose, lifetime, new() { ["sub"] = user.Id, ["child"] = user.Child });

    private DatabaseUser Read(string purpose, string? token) => tokens.Read(purpose, token) is { } claims
        ? new(claims.GetProperty("sub").GetString()!, claims.GetProperty("child").GetString())
        : throw new DatabaseFailure(DatabaseError.Unauthenticated, "The sign-in is not valid.");
}
