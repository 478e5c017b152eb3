namespace Vorn.Project;

/// <summary>Each reminder at the press of a button, as if there were a reason for it.</summary>
public sealed class NotificationDebugSelectScreen(ScreenViewController screenViewController, DebugListView template, MobileNotificationBrain brain)
{
    public void OpenView() => screenViewController.PopupTemplate(template, view =>
    {
        view.CloseButton.onClick.Add(screenViewController.HideLatest);
        foreach (var notification in brain.MobileNotificationStorageConfig.AllNotifications)
            // A second ahead: what is due at once would be too late by the time it is planned.
            view.InstantiateButton($"Raise {notification.Id}", () => notification.Raise(brain, MobileNotificationBrain.Now.AddSeconds(1)));
    });
}
