using Vorn.Project.Messages;

namespace Vorn.Project;

/// <summary>The HUD in the game scene: who fills its widgets, and the state in which somebody speaks.</summary>
internal static class HudPart
{
    public static void Build(
        GameScene scene, AreaLogicSystem areaLogic, SeasonController seasons, NotificationController notifications,
        CompleteWordActivityOverlayController starProgress, TutorialMessages tutorialMessages)
    {
        var (hud, config, profile, pawn) = (scene.Hud, scene.Config, scene.Profile, scene.Pawn);
        hud.Construct(profile, notifications, scene.Context.FriendListStorage, scene.Popups);
        scene.ProfileSwitchHandlers.Add(hud);
        hud.FoodDesktop.Construct(profile.Food, config.FoodsConfig, scene.Analytics, pawn.Abilities);
        hud.Food.Construct(profile.Food, config.FoodsConfig, scene.Input.Eat);
        hud.Abilities.Construct(pawn.Abilities);
        scene.Input.HookUp(scene.Popups);
        scene.States.RegisterStateWithEnterEvent<ConversationPopupState, ConversationPopupEvent>(new(hud, config.GameSceneConfig.ConversationPopupView));
        areaLogic.OnAreaEntered += area =>
        {
            if (seasons.IsAreaContainedInActiveSeason(area.Config.Id))
                hud.ShowSeasonalCurrencyBalance(seasons.CurrentSeasonOrNull!.SeasonCurrencyConfig);
            else
                hud.ShowCoinsBalance();
        };

        // The way into a town clears all messages, so what fell due while nobody played waits until the child is there.
        areaLogic.OnAreaEntered += _ => Notifications.Shown += ReminderMessageView.Show;
        areaLogic.OnAreaExited += _ => Notifications.Shown -= ReminderMessageView.Show;
        scene.Listening.Until(() => Notifications.Shown -= ReminderMessageView.Show);

        // How the day's stars stand goes with the HUD, and makes room for the tutorial.
        hud.OnDeactivated += ClearStarProgress;
        starProgress.OnBarShown += hud.MakeRoomForStarBar;
        FtueSystem.Instance.OnShowMessage += message =>
        {
            if (message.ShouldClearCompleteWordActivityOverlay)
                ClearStarProgress();
            tutorialMessages.Show(message);
        };
        FtueSystem.Instance.OnHideMessage += tutorialMessages.Hide;

        void ClearStarProgress() => starProgress.ClearOverlayAndSignalOnDone(signalOnDone: true);
    }
}
