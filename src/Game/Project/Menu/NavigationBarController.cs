/*
 * Connects the buttons of the navigation bar to the callbacks of the menu and shows badges for
 * what is new. ConstructNavigationBar must come first, since selecting and refreshing work on the
 * bar it stores. After that, changes in notifications or friend data refresh the badges until
 * Destruct unsubscribes.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Wires the menu's frame for one visit, and keeps its badges up to date.</summary>
public sealed class NavigationBarController(NotificationController notificationController, FriendListStorage friendListStorage, AccountController accountController)
{
    private readonly List<VornButton> _managedButtons = [];
    private NavigationBar _navigationBarInstance = null!;
    private Action<bool>? _refresh;

    public void ConstructNavigationBar(NavigationBar navigationBarInstance, Action? onPlay, Action? onSettings, Action<MenuView>? onView)
    {
        _navigationBarInstance = navigationBarInstance;
        Manage(navigationBarInstance.PlayButton, onPlay);
        Manage(navigationBarInstance.SettingsButton, onSettings);
        foreach (var widget in navigationBarInstance.Buttons)
        {
            Manage(widget.Button, () => onView?.Invoke(widget.MenuView));
            if (widget.MenuView == MenuView.School)
                widget.Entity.SetActive(accountController.IsSchoolAccount);
        }
        // Subscribes only the first time. The delegate is kept in a field because Destruct has to
        // remove the very same one.
        if (_refresh == null)
        {
            _refresh = _ => RefreshNotificationBubbles();
            notificationController.OnMainMenuNoticationChanged += _refresh;
            friendListStorage.OnFriendViewNotificationDataUpdate += RefreshNotificationBubbles;
        }
        RefreshNotificationBubbles();
    }

    public void SetSelectedButton(MenuView view)
    {
        _navigationBarInstance.DeselectButtons();
        GetButtonForView(view)?.SetSelected(true);
    }

    /// <summary>
    /// Logs and gives null for a view without a button; SetSelectedButton then leaves all buttons
    /// deselected.
    /// </summary>
    public NavigationBarButtonWidget? GetButtonForView(MenuView view)
    {
        var found = _navigationBarInstance.Buttons.Find(widget => widget.MenuView == view);
        if (found == null)
            Log.Error($"Unable to find button for view {view}");
        return found;
    }

    /// <summary>
    /// Sets each badge from the current state, not from the event's value, so it can be called at
    /// any time after construction.
    /// </summary>
    public void RefreshNotificationBubbles()
    {
        GetButtonForView(MenuView.CityBook)?.NotificationBubble?.SetActive(notificationController.HasCityBookNotification);
        GetButtonForView(MenuView.Inventory)?.NotificationBubble?.SetActive(notificationController.HasAnyInventoryNotification);
        GetButtonForView(MenuView.Friends)?.NotificationBubble?.SetActive(notificationController.HasFriendNotification);
    }

    public void Destruct()
    {
        notificationController.OnMainMenuNoticationChanged -= _refresh;
        friendListStorage.OnFriendViewNotificationDataUpdate -= RefreshNotificationBubbles;
    }

    private void Manage(VornButton button, Action? onClick)
    {
        // A button already known keeps its first handler, so constructing the same bar again
        // doesn't make one click count twice.
        if (_managedButtons.Contains(button))
            return;
        _managedButtons.Add(button);
        button.onClick.Add(() => onClick?.Invoke());
    }
}
