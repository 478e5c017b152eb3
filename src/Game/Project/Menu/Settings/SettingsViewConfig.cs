/*
 * Holds the texts of the popups that come before an account is registered, changed or logged out.
 * SettingsAccountActions picks the popup by button and, when changing a school account, by account
 * type.
 */
namespace Vorn.Project;

/// <summary>What is asked before something happens to the account.</summary>
public sealed class SettingsViewConfig : Asset
{
    [Authored]
    public PopupConfig AnonAccountPopupConfig = Question(
        "Unregistered Account", "The options for your account are offered when the app starts. Do you want to restart it now to see them?", "Restart App");

    /// <summary>
    /// The only one with a message to confirm, because signing out of an unregistered account
    /// cannot be undone.
    /// </summary>
    [Authored]
    public ConfirmationPopupConfig LogOutConfirmationConfig = new()
    {
        PopupConfig = Question(
            "Log Out?", "Are you sure that you want to log out of this account. The account has not been registered, and will be lost if you sign out. Sign out anyway?", "Sign Out"),
        ConfirmationMessage = "I understand and accept that signing out will permanently abandon all progress on this account.",
    };

    /// <summary>
    /// Also the fallback in GetSchoolPopupConfig for an account type without a text of its own.
    /// </summary>
    [Authored]
    public PopupConfig ChangeCleverAccountConfirmationConfig = Question(
        "Change Account", "This will log you out from the current Clever account and bring you to the log in screen.", "yes");

    [Authored]
    public PopupConfig ChangeWondeAccountConfirmationConfig = Question(
        "Change Account", "This will log you out from the current Wonde account and bring you to the log in screen.", "yes");

    [Authored]
    public PopupConfig ChangeEdlinkAccountConfirmationConfig = Question(
        "Change Account", "This will log you out from the current account and bring you to the log in screen.", "yes");

    [Authored]
    public PopupConfig LogoutAccountConfirmationConfig = Question("Log out?", "This will log you out from the current Clever account.", "yes");

    /// <summary>
    /// Static because field initialisers cannot call instance methods. It gives each question the
    /// same Cancel button, so only title, message and accepting text differ.
    /// </summary>
    private static PopupConfig Question(string title, string message, string accept) =>
        new() { Title = title, Message = message, AcceptButtonText = accept, DeclineButtonText = "Cancel" };
}
