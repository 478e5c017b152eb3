namespace Vorn.Project;

/// <summary>Says what goes before an account goes; whoever opens it decides what follows.</summary>
public sealed class DeleteAccountViewController(ScreenViewController screenViewController, DeleteAccountView template)
{
    public void PopupDeleteAccountView(Action onDelete) => screenViewController.PopupTemplate(template, view =>
    {
        view.CancelButton.onClick.Add(screenViewController.HideLatest);
        view.DeleteAccountButton.onClick.Add(onDelete);
    });
}
