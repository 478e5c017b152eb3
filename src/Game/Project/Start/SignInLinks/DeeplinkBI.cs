/*
 * Signs in with the link that LoginDeeplinkHandler kept, as the first step of a session started
 * for a link. ExecuteAsync takes the link, signs in by its handler, lets the player refuse an
 * account that nobody here asked for, and remembers the child for the profile step. Where that
 * doesn't work out, it raises an AppStart event, so that an ordinary session follows.
 */
using Vorn.Core.Bootstrapping;
using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>Begins a session by following the sign-in link that waits.</summary>
public sealed class DeeplinkBI(LoginDeeplinkHandler loginDeeplinkHandler, AccountController accountController) : IBootstrapItem
{
    public string? Name => null;

    public async Task<BootstrapItemResult> ExecuteAsync(IBoostrapProgressView view, CancellationToken ct)
    {
        var data = await loginDeeplinkHandler.ConsumeAndHandleCachedDeeplinkDataAsync(ct);
        // A newer link has taken over; its session is on its way.
        ct.ThrowIfCancellationRequested();
        if (!data.IsValid)
        {
            Log.Info("DeeplinkBI: No action on deeplink data. Session will be restarted");
            new StartNewSessionEvent(SessionActionType.AppStart, null).Raise();
            // Ends this item with neither success nor failure, since the event just raised already
            // asks for the session that replaces this one.
            throw new OperationCanceledException();
        }
        // Must be read before SignIn, as afterwards it would describe the account that the link
        // has just opened.
        var wasEmpty = !accountController.IsLoggedIn;
        try
        {
            await SignIn(data, ct);
        }
        catch (NotFoundErrorException)
        {
            await loginDeeplinkHandler.PopUpNotFoundErrorViewAsync(data.DeeplinkSignInHandler);
            return StartAnew("Account not found");
        }
        catch (Exception failure) when (failure is UnauthorizedErrorException or OtherAccountException)
        {
            await loginDeeplinkHandler.PopUpUnauthorizedViewAsync(data.DeeplinkSignInHandler);
            return StartAnew("Invalid credentials");
        }
        // Somebody already signed in was compared with the link before it was handed over, so only
        // an empty device is asked here. The account is described last, which spares the request
        // for its children when no question is due.
        if (wasEmpty && !data.WasAskedFor && !await loginDeeplinkHandler.ConfirmAccountAsync(await DescribeAccount(data.ProfileGuid, ct)))
        {
            await accountController.SignOutAsync(ct);
            return StartAnew("The account was not wanted");
        }
        // Comes after the question, so a refused account leaves no trace here. School codes name
        // no profile, and the remembered one then stays as it is.
        if (!string.IsNullOrEmpty(data.ProfileGuid))
            ProfileLoadHelper.SetLatestLoadedProfileGuid(data.ProfileGuid);
        return BootstrapItemResult.FromSuccess();
    }

    /// <summary>A child knows its own name, a parent the address.</summary>
    private async Task<string> DescribeAccount(string? child, CancellationToken ct)
    {
        var children = await accountController.GetUserList(ct);
        // Prefers the child that the link names, then an only child, then nobody. With two
        // children and no match the name is null and is dropped below, leaving just the account's
        // readable name.
        var names = children.Where(user => user.Guid == child).DefaultIfEmpty(children.Length == 1 ? children[0] : null).Select(user => user?.Name);
        return string.Join(", ", names.Append(accountController.ReadableName).Where(name => !string.IsNullOrEmpty(name)));
    }

    /// <summary>
    /// The reader of the link fills only the field that belongs to its handler, which is what the
    /// null-forgiving marks rely on. Both token kinds share one login, and their AccountGuid may be
    /// null.
    /// </summary>
    private Task SignIn(DeeplinkSignInData data, CancellationToken ct) => data.DeeplinkSignInHandler switch
    {
        DeeplinkSignInHandler.Clever => accountController.LoginWithCleverAsync(data.CleverAuthCode!, data.RedirectURL!, ct),
        DeeplinkSignInHandler.Wonde => accountController.LoginWithWondeAsync(data.WondeAuthCode!, data.RedirectURL!, ct),
        DeeplinkSignInHandler.EdLink => accountController.LoginWithEdlinkAsync(data.EdLinkAuthCode!, data.RedirectURL!, ct),
        DeeplinkSignInHandler.ParentToChild or DeeplinkSignInHandler.SchoolAuthToken => accountController.LoginWithOneTimeToken(data.AuthToken!, ct, data.AccountGuid),
        var other => throw new NotImplementedException($"deeplink handling for type {other} isnt implemented."),
    };

    private static BootstrapItemResult StartAnew(string why)
    {
        new StartNewSessionEvent(SessionActionType.AppStart, null).Raise();
        return BootstrapItemResult.FromFailure(why);
    }
}
