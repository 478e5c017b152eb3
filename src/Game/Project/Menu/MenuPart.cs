namespace Vorn.Project;

/// <summary>The child's room in the game scene: its state, the buttons that lead there, and what is new in it.</summary>
internal static class MenuPart
{
    public static NotificationController Build(GameScene scene, AreaLogicSystem areaLogic, SettingsViewController settings, AssignmentsViewController assignments)
    {
        var notifications = new NotificationController(scene.Profile, scene.Config, scene.Context.FriendListStorage);
        scene.States.RegisterStateWithEnterEvent<MenuState, OpenMenuEvent>(new(scene, notifications, settings, assignments, areaLogic));
        foreach (var button in scene.Hud.MainMenuButtons)
            button.onClick.Add(static () => new OpenMenuEvent(MenuView.Inventory).Raise());
        var newDay = new MainMenuMobileNotificationController(scene.Config.MainMenuMobileNotificationControllerConfig);
        scene.Listening.To<OpenMenuEvent>(_ =>
        {
            if (scene.Context.MobileNotificationBrain.HasCompletedPopQuizToday)
                newDay.ScheduleNotification();
        });
        return notifications;
    }
}
