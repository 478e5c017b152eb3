/*
 * Opens error popups through the popup controller, and hides the waiting display before each one
 * so that it doesn't stay up behind the message.
 */
using Vorn.Core.ErrorHandling;

namespace Vorn.Core;

/// <summary>Shows the errors of requests as popups, in place of the busy overlay.</summary>
public sealed class AsyncErrorPopup(IAwaitUI awaitUI, PopupViewController popupViewController) : IErrorHandlingUI
{
    public Task ShowErrorPopup(string message, string? optionalButtonText = null)
    {
        awaitUI.Hide();
        // A null or empty button text becomes "Ok", so the button is not left blank.
        return popupViewController.OpenAcceptPopupAsync(message, acceptButtonText: string.IsNullOrEmpty(optionalButtonText) ? "Ok" : optionalButtonText);
    }

    public Task<bool> ShowAcceptDeclineErrorPopupAsync(string message, string title, string acceptButtonText, string declineButtonText)
    {
        awaitUI.Hide();
        return popupViewController.OpenQueryPopupAsync(message, title, acceptButtonText, declineButtonText);
    }
}
