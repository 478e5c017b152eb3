namespace Vorn.Core.ErrorHandling;

/// <summary>For calls that must not cover the screen.</summary>
public sealed class NoAwaitUI : IAwaitUI
{
    public void Show() { }
    public void Hide() { }
}

/// <summary>Writes down what it would have shown, and goes on at once.</summary>
public sealed class NoErrorHandlingUI : IErrorHandlingUI
{
    public Task ShowErrorPopup(string message, string? optionalButtonText = null)
    {
        Log.Info($"ShowErrorPop: Message: {message}. Optional Button Text: {optionalButtonText}");
        return Task.CompletedTask;
    }

    public Task<bool> ShowAcceptDeclineErrorPopupAsync(string message, string title, string acceptButtonText, string declineButtonText)
    {
        Log.Info($"ShowAcceptDeclineErrorPopup: Message: {message}. title: {title}. acceptButtonText: {acceptButtonText}. declineButtonText: {declineButtonText}.");
        return Task.FromResult(true);
    }
}
