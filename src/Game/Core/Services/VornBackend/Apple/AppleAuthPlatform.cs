namespace Vorn.Core.VornBackend;

public enum AppleCredentialState { Revoked = 0, Authorized = 1, NotFound = 2, Transferred = 3 }

public enum AppleAuthorizationErrorCode { Unknown = 1000, Canceled = 1001, InvalidResponse = 1002, NotHandled = 1003, Failed = 1004 }

public sealed record AppleError(
    int Code,
    string Domain,
    string? LocalizedDescription = null,
    IReadOnlyList<string>? LocalizedRecoveryOptions = null,
    string? LocalizedRecoverySuggestion = null,
    string? LocalizedFailureReason = null)
{
    public const string AuthorizationDomain = "com.apple.AuthenticationServices.AuthorizationError";

    public AppleAuthorizationErrorCode AuthorizationErrorCode =>
        Domain == AuthorizationDomain && Enum.IsDefined((AppleAuthorizationErrorCode)Code) ? (AppleAuthorizationErrorCode)Code : AppleAuthorizationErrorCode.Unknown;
}

/// <summary>Somebody whom the platform has identified; only some of these are Apple identities.</summary>
public abstract record AppleCredential(string User);

/// <param name="Email">Delivered at the first sign-in only.</param>
public sealed record AppleIdCredential(
    string User, byte[]? IdentityToken, byte[]? AuthorizationCode, string? Email = null, string? FullName = null, string? State = null) : AppleCredential(User);

/// <summary>The platform's sign-in with Apple. It answers from within <see cref="Update"/>.</summary>
public interface IAppleAuthManager
{
    void LoginWithEmailScope(Action<AppleCredential> onSuccess, Action<AppleError> onError);
    void GetCredentialState(string userId, Action<AppleCredentialState> onSuccess, Action<AppleError> onError);
    void SetCredentialsRevokedCallback(Action<string> onRevoked);
    void Update();
}

public static class AppleAuthPlatform
{
    /// <summary>Makes the platform's manager. None where the platform has no sign-in with Apple, as on a desktop.</summary>
    public static Func<IAppleAuthManager>? CreateManager { get => Here.CreateManager; set => Here.CreateManager = value; }

    public static bool IsSupported => CreateManager != null;

    private static State Here => GameLoop.Current.GetLasting<State>();

    private sealed class State
    {
        public Func<IAppleAuthManager>? CreateManager;
    }
}
