namespace Vorn.Project;

/// <summary>Tells a parent where a mail waits. Nobody types such a path, so one of the buttons copies it.</summary>
public static class MailNotice
{
    public static void Open(PopupViewController popups, string message, string? title = null) => popups.OpenQueryPopup(message, () =>
    {
        Clipboard.Text = EnvironmentConfig.Current.BackendEnvironmentSetupData.MailFile ?? "";
        popups.OpenAcceptPopup("The path is copied. Paste it into the address line of your browser.", null, title);
    }, null, title, "Copy the path", "Ok");
}
