/*
 * Supplies the texts for the popups of AppleSignInController, as pairs of title and message. Only
 * the pair for an identity already in use at registration has two button texts, because that popup
 * asks a question.
 */
namespace Vorn.Project;

/// <summary>What a parent reads when something comes in the way of signing in with Apple.</summary>
public sealed class AccountManagementMessagesConfig : Asset
{
    /// <summary>
    /// Shown both when a login and when a verification finds no account.
    /// </summary>
    [Authored] public string SignInWithAppleNotFoundErrorTitle = "";
    [Authored] public string SignInWithAppleNotFoundErrorMessage = "";
    [Authored] public string SignInWithAppleAlreadyInUseTitle = "";
    [Authored] public string SignInWithAppleAlreadyInUseMessage = "";
    [Authored] public string SignInWithAppleAlreadyInUseAcceptButtonText = "";
    [Authored] public string SignInWithAppleAlreadyInUseCancelButtonText = "";
    [Authored] public string LinkAppleAlreadyInUseTitle = "";
    [Authored] public string LinkAppleAlreadyInUseMessage = "";
    [Authored] public string AppleIdNotAMatchTitle = "";
    [Authored] public string AppleIdNotAMatchMessage = "";
    [Authored] public string SignInWithAppleUnexpectedErrorTitle = "";
    [Authored] public string SignInWithAppleUnexpectedErrorMessage = "";
}
