/*
 * Wraps an Apple failure in an exception and decides what the player sees of it.
 * RequestBehaviourSignInWithApple runs the sign-in through its base class, picks a popup by error
 * code and then throws the failure on, so callers must still handle it.
 */
using Vorn.Core.ErrorHandling;

namespace Vorn.Core.VornBackend;

public sealed class SignInWithAppleException(AppleError appleError) : Exception(AppleErrorToString(appleError))
{
    public AppleError AppleError { get; } = appleError;

    /// <summary>
    /// Static, so that it can build the base constructor's message and also serve
    /// AppleSignInManager, which logs errors without throwing. Missing recovery options count as an
    /// empty list, because string.Join doesn't accept null.
    /// </summary>
    public static string AppleErrorToString(AppleError error) =>
        $"Code: {error.Code} ({error.AuthorizationErrorCode}), Domain: {error.Domain}, LocalizedDescription: {error.LocalizedDescription}, "
        + $"LocalizedRecoveryOptions: {string.Join(", ", error.LocalizedRecoveryOptions ?? [])}, "
        + $"LocalizedRecoverySuggestion: {error.LocalizedRecoverySuggestion}, LocalizedFailureReason: {error.LocalizedFailureReason}";

    public override string ToString() => Message;
}

/// <summary>Explains a failed Apple sign-in to the player, who starts again from the screen he came from.</summary>
public sealed class RequestBehaviourSignInWithApple(IErrorHandlingUI errorHandlingUI, IAwaitUI awaitUI) : RequestBehaviourBase(errorHandlingUI, awaitUI)
{
    private const string UnknownText =
        "Unable to Sign In With Apple. Please check that you are connected to the internet, have enabled 2FA and signed in with iCloud with your apple account";

    public static RequestBehaviourSignInWithApple GetDefault() => new(DefaultErrorHandlingUI, DefaultAwaitUI);

    public override async Task<T> ExecuteRequestAsync<T>(Func<Task<T>> callback)
    {
        try
        {
            return await base.ExecuteRequestAsync(callback);
        }
        catch (SignInWithAppleException failure)
        {
            switch (failure.AppleError.AuthorizationErrorCode)
            {
                // The player's own choice, so no popup appears.
                case AppleAuthorizationErrorCode.Canceled:
                    Log.Warning("User cancelled sign in with Apple");
                    break;
                // Also covers foreign domains and undefined codes: 1001 counts as Canceled only in
                // Apple's authorization domain, otherwise it lands here. The fixed text is shown
                // instead of the platform's description.
                case AppleAuthorizationErrorCode.Unknown:
                    Log.Info("SignInWithAppleException: AuthorizationErrorCode.Unknown - user has been shown a popup and can retry");
                    await HandleException(failure, logError: true, showErrorToUser: true, UnknownText, "retry");
                    break;
                default:
                    await HandleException(failure, logError: true, showErrorToUser: true, failure.AppleError.LocalizedDescription, null);
                    break;
            }
            // Needed even after a popup, as there is no result to return. VerifyWithAppleAsync
            // relies on it to recognise a cancelled sign-in.
            throw;
        }
    }
}
