/*
 * Two steps of the app's start that settle who is logged in and fetch remote configuration. The
 * first restores logins that were held or set aside and checks them against the backend; the
 * second signs in anonymously and then applies the remote configuration. An expired login counts
 * as a result, not as a failure of the start.
 */
using Vorn.Core.Bootstrapping;
using Vorn.Core.ErrorHandling;
using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>
/// Logins stored by early versions don't say whose account they are: asks the backend, and forgets them when they have expired.
/// A login that was refused once gets another chance.
/// </summary>
public sealed class LocalDeviceDataVerificationBI(AppBackend appBackend) : IBootstrapItem
{
    public string Name => nameof(LocalDeviceDataVerificationBI);

    public async Task<BootstrapItemResult> ExecuteAsync(IBoostrapProgressView view, CancellationToken ct)
    {
        // The game was closed while somebody else was logging in.
        appBackend.AppBackendRequester.ReturnToHeldLogin();
        if (appBackend.AppBackendRequester.TakeLoginBack())
            await TryAgain(ct);
        // Only a token without an account id is checked; with no token, or one that names its
        // account, the step is done.
        if (appBackend.AccessTokenPayload is { } payload && string.IsNullOrEmpty(payload.AccountGuid))
        {
            Log.Info("CoreSDK: Stored access token did not have account guid. Fetching new token");
            try
            {
                // The default handling is switched off for this one error, so that it reaches the
                // catch below.
                await appBackend.GetAccountDataAsync(RequestBehaviourVorn.GetDefault().AddExceptionConfig<UnauthorizedErrorException>(ExceptionConfig.NoErrorHandling), ct);
            }
            catch (UnauthorizedErrorException)
            {
                Log.Info("CoreSDK: Stored token expired and user has been logged out");
                // Clears all preferences, not only the login.
                Preferences.DeleteAll();
            }
        }
        return BootstrapItemResult.FromSuccess();
    }

    private async Task TryAgain(CancellationToken ct)
    {
        try
        {
            await appBackend.GetAccountDataAsync(RequestBehaviourVorn.GetDefault().AddExceptionConfig<UnauthorizedErrorException>(ExceptionConfig.NoErrorHandling), ct);
            Log.Info("CoreSDK: A login that was refused before is good again");
        }
        catch (UnauthorizedErrorException)
        {
            // Set aside before signing out, so that TakeLoginBack can offer it again at a later
            // start.
            appBackend.AppBackendRequester.KeepLoginAside();
            await appBackend.SignOutAsync(ct);
        }
    }
}

public sealed class InitializeOnlineServicesBI(PlayerAuthenticationHelper authenticationHelper, RemoteConfigSystem remoteConfigSystem) : IBootstrapItem
{
    public string Name => nameof(InitializeOnlineServicesBI);

    public async Task<BootstrapItemResult> ExecuteAsync(IBoostrapProgressView view, CancellationToken ct)
    {
        // The sign-in is awaited before the configuration is initialised, and that comes before it
        // is applied.
        await authenticationHelper.SignInUserAnonymouslyAsync(PlayerAuthenticationHelper.GetAuthRequestBehaviour(), ct);
        remoteConfigSystem.Initialize();
        await remoteConfigSystem.ApplyRemoteConfigAsync("abTestingInitiated", RemoteConfigSystem.GetRemoteConfigBehaviour(), ct);
        return BootstrapItemResult.FromSuccess();
    }
}
