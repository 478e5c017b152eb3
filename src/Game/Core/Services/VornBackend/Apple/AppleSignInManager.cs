/*
 * Bridges the platform's callback-based Apple sign-in to tasks and keeps the Apple user id and
 * email in Preferences. The constructor creates the platform manager, checks a stored user id and
 * starts the loop that calls Update each frame. Callbacks arrive from within Update, so sign-in
 * and status checks get an answer only while that loop runs. Where the platform has no support,
 * there is neither manager nor loop, and SignInWithAppleAsync throws.
 */
namespace Vorn.Core.VornBackend;

/// <summary>Asks the platform for Apple credentials, and forgets the Apple user when they are revoked.</summary>
public sealed class AppleSignInManager
{
    public const string kAppleUserIdKey = "AppleUserId";
    public const string kEmail = "userEmailKey";

    private readonly IAppleAuthManager? _appleAuthManager;

    public AppleSignInManager(CancellationToken ct)
    {
        if (!AppleAuthPlatform.IsSupported)
            return;
        _appleAuthManager = AppleAuthPlatform.CreateManager!();
        _appleAuthManager.SetCredentialsRevokedCallback(reason =>
        {
            Log.Info($"Received revoked callback deleting AppleUserIdKey {reason}");
            Preferences.Delete(kAppleUserIdKey);
        });
        if (Preferences.Has(kAppleUserIdKey))
        {
            Log.Info("Found a stored Apple user id");
            CheckCredentialStatusForUserId(Preferences.GetText(kAppleUserIdKey));
        }
        // Started last, because the method runs up to its first await at once: the first Update
        // happens inside this constructor, when the revoked callback and the status request are
        // already in place.
        UpdateAsync(ct).Forget();
    }

    public static bool IsAppleSignInAvailable() => AppleAuthPlatform.IsSupported;

    public static void DebugClearCredentials()
    {
        Log.Info($"Clearing AppleUserId with key: {kAppleUserIdKey}");
        Preferences.Delete(kAppleUserIdKey);
        Log.Info($"Clearing Apple email with key: {kEmail}");
        Preferences.Delete(kEmail);
    }

    public async Task<AppleCredentials> SignInWithAppleAsync(CancellationToken ct)
    {
        // Thrown before any waiting, since without a manager no answer could ever come.
        // IsAppleSignInAvailable lets callers find out beforehand.
        if (_appleAuthManager == null)
            throw new NotSupportedException("Sign in with Apple not supported on platform");
        var pending = new TaskCompletionSource<AppleCredentials>();
        _appleAuthManager.LoginWithEmailScope(
            credential =>
            {
                // The credential may be of another kind than Apple's, and Accept throws when token
                // or code is missing. Caught here, such failures reach whoever awaits the sign-in
                // instead of breaking out through Update into the frame loop.
                try
                {
                    pending.TrySetResult(Accept((AppleIdCredential)credential));
                }
                catch (Exception failure)
                {
                    pending.TrySetException(failure);
                }
            },
            error => pending.TrySetException(new SignInWithAppleException(error)));
        // Cancelling ends only the waiting, not the platform's request. An answer that comes later
        // still runs the callbacks.
        return await pending.Task.WaitAsync(ct);
    }

    private static AppleCredentials Accept(AppleIdCredential credential)
    {
        Log.Info("Setting user credentials");
        Preferences.Set(kAppleUserIdKey, credential.User);
        PrintResult(credential);
        // Later sign-ins normally bring no email, so null leaves the one stored earlier untouched
        // instead of erasing it.
        if (credential.Email == null)
            Log.Warning("Email not serialized");
        else
        {
            Log.Info("Email serialized");
            Preferences.Set(kEmail, credential.Email);
        }
        return new AppleCredentials(credential);
    }

    private static void PrintResult(AppleIdCredential credential)
    {
        Log.Info($"Apple User ID: {credential.User}");
        // Of token and code only the length is written; a missing one leaves the number blank.
        Log.Info($"""
            RECEIVED APPLE ID CREDENTIAL.
            YOU CAN LOGIN/CREATE A USER WITH THIS
            <b>Username:</b> {credential.User}
            <b>State:</b> {credential.State}
            <b>Identity token:</b> {credential.IdentityToken?.Length} bytes
            <b>Authorization Code:</b> {credential.AuthorizationCode?.Length} bytes
            <b>Email:</b> {credential.Email}
            <b>Name:</b> {credential.FullName}
            """);
    }

    private void CheckCredentialStatusForUserId(string userId)
    {
        Log.Warning("Not handling credential status for userId. We probably don't have to. When a user is logged in to our back end we stop using the SSO credentials until refresh token expires.");
        _appleAuthManager!.GetCredentialState(
            userId,
            state =>
            {
                Log.Info($"Credential state is: {state}");
                // Authorized and Transferred keep the stored id; only Revoked and NotFound delete
                // it. An error says nothing about the state, so it is logged and the id stays.
                if (state is not (AppleCredentialState.Revoked or AppleCredentialState.NotFound))
                    return;
                Log.Info("Deleting AppleUserIdKey");
                Preferences.Delete(kAppleUserIdKey);
            },
            error => Log.Warning($"Error while trying to get credential state {SignInWithAppleException.AppleErrorToString(error)}"));
    }

    /// <summary>The platform answers from in here, once a frame.</summary>
    private async Task UpdateAsync(CancellationToken ct)
    {
        while (!ct.IsCancellationRequested)
        {
            // The manager can't be null here, as the constructor starts this loop only after
            // creating it.
            _appleAuthManager!.Update();
            await Frames.Next();
        }
    }
}
