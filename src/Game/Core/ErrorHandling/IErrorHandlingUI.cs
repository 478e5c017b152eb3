namespace Vorn.Core.ErrorHandling;

/// <summary>Tells the player that something failed, and waits until that was read.</summary>
public interface IErrorHandlingUI
{
    Task ShowErrorPopup(string message, string? optionalButtonText = null);

    /// <summary>True when accepted.</summary>
    Task<bool> ShowAcceptDeclineErrorPopupAsync(string message, string title, string acceptButtonText, string declineButtonText);
}
