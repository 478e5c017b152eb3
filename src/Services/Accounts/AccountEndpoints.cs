/*
 * Serves the calls that create, open, change and delete accounts. Map ties the routes to handlers,
 * which check the input, do their database work inside a callback of database.Write, and mostly
 * end in logins.Welcome, which answers with the account. Password, Apple and school logins each
 * find their account in their own way and then share Enter. Rules for addresses, passwords and
 * analytics ids sit in small helpers at the end, so that the handlers apply the same ones.
 */
using System.Net.Mail;
using Microsoft.AspNetCore.Identity;
using Microsoft.Data.Sqlite;

namespace Vorn.Services;

/// <summary>What the game sends to register, to log in and to change an account; each call fills its own part.</summary>
internal sealed record AccountBody(
    string? DdnaId, string? Email, string? Password, bool? EmailOptIn, bool WithoutCookie,
    string? AppleIdToken, string? CleverAuthCode, string? WondeAuthCode, string? EdlinkAuthCode);

/// <summary>Registering, logging in, and the account itself.</summary>
internal sealed class AccountEndpoints(
    Database database, DocumentStore documents, Logins logins, WrongPasswords wrongPasswords, OutsideLogins outside, Mailbox mailbox, TimeProvider clock)
{
    /// <summary>
    /// The shortest length that is accepted: 5 characters are refused, 6 pass.
    /// </summary>
    public const int ShortestPassword = 6;
    /// <summary>
    /// The user argument is an empty string both when hashing and when verifying. Each hash carries
    /// its own random salt, so equal passwords give different hashes and can only be compared
    /// through VerifyHashedPassword.
    /// </summary>
    private static readonly PasswordHasher<string> Passwords = new();

    // Checked when there is no such account, so that the time of the answer doesn't tell.
    private static readonly string NobodysPassword = Passwords.HashPassword("", Guid.NewGuid().ToString());

    public void Map(IEndpointRouteBuilder api)
    {
        api.MapPost("/auth/register-anonymous", (AccountBody body, HttpContext http) => Register(http, body.DdnaId, null, null));
        // A missing address or password becomes an empty one and fails the checks. Passed on as
        // null, it would quietly make an anonymous account.
        api.MapPost("/auth/register", (AccountBody body, HttpContext http) => Register(http, body.DdnaId, body.Email ?? "", body.Password ?? ""));
        api.MapPost("/auth/login", LogIn);
        api.MapPost("/auth/oauth-without-cookie", LinkApple);
        api.MapPost("/auth/update", Update);
        api.MapGet("/auth/reset-password", ResetPassword);
        api.MapGet("/account", Get);
        api.MapDelete("/account", Remove);
    }

    private DateTime Now => clock.GetUtcNow().UtcDateTime;

    private async Task<IResult> Register(HttpContext http, string? analyticsId, string? email, string? password)
    {
        // Done before the write, so the slow hashing doesn't hold it up and a refused password
        // never gets that far. Null means an anonymous account.
        var hash = password == null ? null : Hash(password);
        var account = await database.Write(connection =>
        {
            var account = Account.Create(connection, Now);
            if (email != null)
                SetEmail(connection, account.Id, email);
            connection.Run($"UPDATE accounts SET password = {hash} WHERE id = {account.Id}");
            // Only here is a taken analytics id an error; Update and Enter go on without it.
            if (!string.IsNullOrEmpty(analyticsId) && !TryBind(connection, account.Id, analyticsId))
                throw new ServiceFailure(FailureType.Duplicate, "This device already has an account.");
            return Account.Find(connection, account.Id)!;
        });
        return logins.Welcome(http, account, registered: true);
    }

    private async Task<IResult> LogIn(AccountBody body, HttpContext http)
    {
        // The first kind of proof found decides: Apple token, school code, then password. An
        // address sent along with a token is not looked at.
        if (body.AppleIdToken != null)
            return await LogInWithApple(body, http);
        // Null means that the body has no school code to use, and the password login goes on.
        if (outside.UseSchoolCode(body, http.Request.Query["redirectUrl"]) is { } school)
            return await LogInWithSchool(await school, body, http);

        var email = body.Email ?? "";
        // Counted before the check and forgotten after a success, so an attempt already counts
        // while its hash is being verified. Unknown addresses count as well.
        wrongPasswords.Count(email);
        var account = database.Read(connection => Account.FindByEmail(connection, email));
        var result = Passwords.VerifyHashedPassword("", account?.Password ?? NobodysPassword, body.Password ?? "");
        // An account without a password is refused even if the comparison with NobodysPassword
        // were to succeed. Unknown address and wrong password get the same message.
        // SuccessRehashNeeded isn't Failed and so lets the caller in.
        if (account?.Password == null || result == PasswordVerificationResult.Failed)
            throw new ServiceFailure(FailureType.Unauthorized, "The e-mail address or the password is wrong.");
        wrongPasswords.Forget(email);
        return logins.Welcome(http, await Enter(account.Id, body.DdnaId), withoutCookie: body.WithoutCookie);
    }

    private async Task<IResult> LogInWithApple(AccountBody body, HttpContext http)
    {
        var identity = outside.ReadAppleIdentity(body.AppleIdToken);
        // Tells registering from logging in, as both come through this one route.
        var registers = string.Equals(http.Request.Headers["x-sso-registration"], "True", StringComparison.OrdinalIgnoreCase);
        // The present login matters only when registering, where an anonymous family may be turned
        // into an Apple one.
        var caller = registers && http.Request.Headers.ContainsKey("x-access-token") ? logins.Find(http.Request) : null;
        var id = await database.Write(connection =>
        {
            // 0 stands for no such account, so no account may ever have the id 0.
            var known = connection.Number($"SELECT id FROM accounts WHERE apple_id = {identity}");
            if (registers && known != 0)
                throw new ServiceFailure(FailureType.Duplicate, "There already is an account. Please sign in.");
            if (!registers && known == 0)
                throw ServiceFailure.NotFound("The account");
            // After the two checks a known id can only be a login, and what follows only a
            // registration.
            if (known != 0)
                return known;
            // A family that plays already keeps its children.
            var account = caller is { AuthType: AuthType.Anonymous } ? caller : Account.Create(connection, Now);
            // An anonymous caller with id 7 keeps 7 and gains the Apple id. A caller of any other
            // kind is left as it was, and the Apple id goes to a new account.
            connection.Run($"UPDATE accounts SET apple_id = {identity} WHERE id = {account.Id}");
            return account.Id;
        });
        return logins.Welcome(http, await Enter(id, body.DdnaId), registers);
    }

    private async Task<IResult> LogInWithSchool(SchoolIdentity identity, AccountBody body, HttpContext http)
    {
        // Unlike Apple, a school needs no separate registration: the first login creates the
        // account. Type and role are written only then, so a later change of role at the school
        // doesn't reach a known account.
        var (id, isNew) = await database.Write(connection =>
        {
            var known = connection.Number($"SELECT id FROM accounts WHERE school_id = {identity.Id}");
            if (known != 0)
                return (known, false);
            var account = Account.Create(connection, Now, identity.Provider, identity.Role);
            connection.Run($"UPDATE accounts SET school_id = {identity.Id} WHERE id = {account.Id}");
            return (account.Id, true);
        });
        return logins.Welcome(http, await Enter(id, body.DdnaId), isNew);
    }

    private async Task<IResult> LinkApple(Caller caller, AccountBody body, HttpContext http)
    {
        var identity = outside.ReadAppleIdentity(body.AppleIdToken);
        var account = await database.Write(connection =>
        {
            // The caller's own row is left out, so linking the same Apple account twice is no
            // error.
            if (connection.Any($"SELECT 1 FROM accounts WHERE apple_id = {identity} AND id <> {caller.Account.Id}"))
                throw new ServiceFailure(FailureType.Duplicate, "This Apple account belongs to another family.");
            connection.Run($"UPDATE accounts SET apple_id = {identity} WHERE id = {caller.Account.Id}");
            return Account.Find(connection, caller.Account.Id)!;
        });
        return logins.Welcome(http, account, withoutCookie: true);
    }

    private async Task<IResult> Update(Caller caller, AccountBody body, HttpContext http)
    {
        var id = caller.Account.Id;
        // A field that is null stays as it is. The password is checked and hashed before the
        // write, so a refused one changes nothing else either.
        var hash = body.Password == null ? null : Hash(body.Password);
        var account = await database.Write(connection =>
        {
            if (body.Email != null)
                SetEmail(connection, id, body.Email);
            // Passes on the login that asks, which is noted as the one to keep while the change
            // ends the others.
            if (hash != null)
                SetPassword(connection, caller.Account.Guid, hash, logins.IdOf(http.Request));
            if (body.EmailOptIn is { } wanted)
                connection.Run($"UPDATE accounts SET email_opt_in = {wanted} WHERE id = {id}");
            // The result is ignored on purpose of the call's other parts: when another account
            // holds the analytics id, the address, password and opt-in still change.
            if (!string.IsNullOrEmpty(body.DdnaId))
                TryBind(connection, id, body.DdnaId);
            return Account.Find(connection, id)!;
        });
        return logins.Welcome(http, account);
    }

    private async Task<IResult> ResetPassword(HttpRequest request)
    {
        // A missing header reads as an empty string, which is refused like any malformed address.
        var address = CheckEmail(request.Headers["email"].ToString());
        // Mail goes out in both cases and the answer is the same, so the caller doesn't learn
        // whether the account exists.
        if (database.Read(connection => Account.FindByEmail(connection, address)) is { } account)
            await mailbox.SendPasswordLink(request.HttpContext, account, logins.IdOf(request));
        else
            mailbox.SendNoAccount(address);
        return Answer.Nothing;
    }

    /// <summary>Called by the page behind the link in the mail.</summary>
    /// <param name="asker">The login that asked for the mail; it stays.</param>
    public async Task SetPassword(string account, string password, string? asker)
    {
        var hash = Hash(password);
        await database.Write(connection =>
        {
            // An unknown guid updates no row and raises no error; the lookup below then finds
            // nothing either.
            SetPassword(connection, account, hash, asker);
            // Earlier wrong tries no longer count against somebody who has just chosen a new
            // password.
            if (Account.Find(connection, account) is { Email: { } email })
                wrongPasswords.Forget(email);
        });
    }

    /// <summary>Nobody can have logged in with a password that didn't exist, so the first one ends no login.</summary>
    private void SetPassword(SqliteConnection connection, string account, string hash, string? asker) => connection.Run($"""
        UPDATE accounts SET
            logins_from = CASE WHEN password IS NULL THEN logins_from ELSE {Now} END,
            kept_login = {asker},
            password = {hash}
        WHERE guid = {account}
        """);

    /// <summary>The one call that tells a device that its account is gone, rather than that it is logged out.</summary>
    private IResult Get(HttpRequest request) =>
        Answer.Json(new AccountAnswer(logins.Find(request) ?? throw ServiceFailure.NotFound("The account")));

    /// <summary>When an answer gets lost, the game asks again, and the account is already gone.</summary>
    private async Task<IResult> Remove(HttpRequest request)
    {
        if (logins.Find(request) is not { } account)
            return Answer.Nothing;
        await documents.Change((connection, changes) =>
        {
            // Children go first, through Child.Delete, which also notes their changes in the
            // document store; deleting the account row alone would skip that.
            foreach (var child in Child.OfAccount(connection, account.Id))
                Child.Delete(connection, changes, child.Guid);
            changes.Delete(new(Collections.Accounts, account.Guid));
            connection.Run($"DELETE FROM accounts WHERE id = {account.Id}");
        });
        // Comes after the change, when the rows are really deleted.
        await database.ForgetDeleted();
        if (account.Email is { } email)
            mailbox.Forget(email);
        return Answer.Nothing;
    }

    /// <summary>Notes the login and, when the account has no analytics id yet, takes over the device's.</summary>
    private Task<Account> Enter(long id, string? analyticsId) => database.Write(connection =>
    {
        // Written before the account is read again, so the returned record already holds the new
        // time.
        connection.Run($"UPDATE accounts SET last_login = {Now} WHERE id = {id}");
        // An id that is already there stays: an account bound to one device keeps that id when it
        // logs in on another. If the device's id belongs to another account, the login goes on
        // without it.
        if (!string.IsNullOrEmpty(analyticsId) && Account.Find(connection, id)!.AnalyticsId == null)
            TryBind(connection, id, analyticsId);
        return Account.Find(connection, id)!;
    });

    /// <summary>
    /// Keeps an analytics id with one account at most. False means that another account has it, in
    /// which case nothing is written, or that there is no account with this id. Binding the same id
    /// again gives true.
    /// </summary>
    private static bool TryBind(SqliteConnection connection, long id, string analyticsId) =>
        !connection.Any($"SELECT 1 FROM accounts WHERE analytics_id = {analyticsId} AND id <> {id}")
        && connection.Run($"UPDATE accounts SET analytics_id = {analyticsId} WHERE id = {id}") == 1;

    /// <summary>
    /// Looks for the address and writes it on the same connection, so callers run it inside
    /// database.Write. An account may set its own address again, because its row is left out of the
    /// search.
    /// </summary>
    private static void SetEmail(SqliteConnection connection, long id, string email)
    {
        var address = CheckEmail(email);
        if (connection.Any($"SELECT 1 FROM accounts WHERE email = {address} AND id <> {id}"))
            throw new ServiceFailure(FailureType.Duplicate, "This e-mail address is already in use.");
        connection.Run($"UPDATE accounts SET email = {address} WHERE id = {id}");
    }

    private static string CheckEmail(string email)
    {
        email = email.Trim();
        // TryCreate also takes a display name with the address in angle brackets. Address then
        // holds only the bare part and differs from the input, so such text is refused.
        return email.Length <= 254 && MailAddress.TryCreate(email, out var address) && address.Address == email
            ? email
            : throw ServiceFailure.Invalid("email", "This is no e-mail address.");
    }

    /// <summary>
    /// Null means that the password is accepted. Nothing is trimmed, so spaces count as characters.
    /// </summary>
    public static string? WhyPasswordIsRefused(string password) =>
        password.Length < ShortestPassword ? $"A password needs at least {ShortestPassword} characters." : null;

    /// <summary>
    /// Every new password is hashed through here, so none can be stored that breaks the length
    /// rule.
    /// </summary>
    private static string Hash(string password) => WhyPasswordIsRefused(password) is { } reason
        ? throw ServiceFailure.Invalid("password", reason)
        : Passwords.HashPassword("", password);
}
