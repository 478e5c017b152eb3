namespace Vorn.Core;

/// <summary>The texts of a popup, written by a designer.</summary>
[AuthoredRecord]
public sealed class PopupConfig
{
    /// <summary>None for the usual look.</summary>
    public PopupView? Template;
    public string Message = "";
    public string Title = "";
    public string AcceptButtonText = "";
    public string DeclineButtonText = "";
}

[AuthoredRecord]
public sealed class ConfirmationPopupConfig
{
    public PopupConfig PopupConfig = new();
    public string ConfirmationMessage = "";
}
