namespace Vorn.Project;

/// <summary>The settings in the game scene: their screen, their state, and the button that leads there.</summary>
internal static class SettingsPart
{
    public static SettingsViewController Build(GameScene scene)
    {
        var settings = new SettingsViewController(
            scene.Config.GameSceneConfig.SettingsView, scene.Screens, scene.Context.AudioSettingsController, scene.Context.BuildInfo.AsLongVersion);
        settings.OnStartedShowing += ParentsPart.Build(scene).Wire;
        scene.States.RegisterState<SettingsViewState, OpenSettingsEvent>(new(settings, scene.Screens));
        scene.Hud.Settings.onClick.Add(Open);
        return settings;

        // Who tries a demo gets a fresh one instead of settings.
        void Open()
        {
            if (scene.Config.PlayTestConfig is { EnabledAndInDemoMode: true } demo)
                scene.Popups.OpenQueryPopup(demo.RestartDemoModeQueryMessage, static () => new StartNewSessionEvent(SessionActionType.AppStart, null).Raise(), null);
            else
                new OpenSettingsEvent().Raise();
        }
    }
}
