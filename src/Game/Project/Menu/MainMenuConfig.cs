namespace Vorn.Project;

/// <summary>Where the child's room opens.</summary>
public sealed class MainMenuConfig : Asset
{
    /// <summary>At the very first visit.</summary>
    [Authored] public MenuView DefaultView = MenuView.Inventory;
    [Authored] public bool EnableAutoNavigateToNotifiedMenuView = true;

    /// <summary>What is new there opens first; the earlier wins.</summary>
    [Authored] public List<MenuView> AutoNavigateViewPriotization = [];

    /// <param name="latestView">Where the child was last, or where it is sent.</param>
    public MenuView FirstView(MenuView latestView, NotificationController notifications)
    {
        if (EnableAutoNavigateToNotifiedMenuView && AutoNavigateViewPriotization.Count > 0 && notifications.HasMainMenuNotification)
            return AutoNavigateViewPriotization.Exists(notifications.HasNotificationForMenuView)
                ? AutoNavigateViewPriotization.Find(notifications.HasNotificationForMenuView) : DefaultView;
        return latestView == MenuView.None ? DefaultView : latestView;
    }
}

/// <summary>What the menu remembers from one visit to the next.</summary>
public sealed class MainMenuState
{
    public MenuView ShownView { get; set; }
    public MenuView LatestShownView { get; set; }
}
