namespace Vorn.Services;

/// <param name="Role">STUDENT or TEACHER.</param>
internal sealed record SchoolIdentity(string Id, AccountType Provider, string Role);

/// <summary>
/// Stands in for the outside sign-in providers. Schools send a code that this service's own authorise page has made;
/// an Apple identity counts when this service has signed it.
/// </summary>
internal sealed class OutsideLogins(Vouchers vouchers, Tokens tokens)
{
    private const string ApplePurpose = "apple-identity";

    public string MakeAppleIdentity(string id) => tokens.Sign(ApplePurpose, TimeSpan.FromMinutes(10), new() { ["sub"] = id });

    public string ReadAppleIdentity(string? token) =>
        tokens.Read(ApplePurpose, token)?.GetProperty("sub").GetString() ?? throw Refused();

    /// <param name="redirect">Where the code is sent. Whoever uses the code has to name the same address.</param>
    public Task<string> MakeSchoolCode(SchoolIdentity identity, string redirect) =>
        vouchers.Make(identity.Provider.ToString(), $"{identity.Role} {identity.Id} {redirect}", TimeSpan.FromMinutes(10));

    /// <summary>Null when the call brings no school code.</summary>
    public Task<SchoolIdentity>? UseSchoolCode(AccountBody body, string? redirect) =>
        body.CleverAuthCode is { } clever ? Use(AccountType.clever, clever, redirect)
        : body.WondeAuthCode is { } wonde ? Use(AccountType.wonde, wonde, redirect)
        : body.EdlinkAuthCode is { } edlink ? Use(AccountType.edlink, edlink, redirect)
        : null;

    private async Task<SchoolIdentity> Use(AccountType provider, string code, string? redirect) =>
        (await vouchers.Take(provider.ToString(), code))?.Split(' ', 3) is [var role, var id, var expected] && expected == redirect
            ? new(id, provider, role)
            : throw Refused();

    private static ServiceFailure Refused() => new(FailureType.Unauthorized, "This sign-in is not valid any more. Please try again.");
}
