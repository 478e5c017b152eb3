namespace Vorn.Project;

/// <summary>The parents' area behind its gate, reached from the settings.</summary>
internal static class ParentsPart
{
    public static SettingsAccountActions Build(GameScene scene)
    {
        var (context, config, templates, screens, popups) = (scene.Context, scene.Config, scene.Config.GameSceneConfig, scene.Screens, scene.Popups);
        var (account, profile, parentSection, providers, sharing) = (context.AccountController, scene.Profile, context.ParentSection, context.SignInProviders, context.ParentToChildDeeplinkHandler);
        var version = context.BuildInfo.AsLongVersion;

        var accountSettings = new AccountSettingsViewController(
            screens, popups, config.AccountSettingsConfig, new(screens, config.AccountSettingsConfig.DeleteAccountViewTemplate), providers, account, parentSection, version);
        var notifications = new NotificationsSettingsViewController(screens, config.AccountSettingsConfig, context.MobileNotificationBrain, account);
        var report = new ProgressReportController(context.AppBackend, context.Analytics);
        var support = new SupportMailController(account, config.AccountSettingsConfig, version);
        var creation = new ProfileCreationViewController(
            screens, templates.ProfileCreationView, config.DifficultyConfigs, profile, popups, config.ProfileCreationConfig, parentSection);
        var child = new ProfileSettingsViewController(
            screens, popups, templates.ProfileSettingsView, profile, config.DifficultyConfigs, config.WordActivities.LexileScores!, account, config.ProfileSettingsConfig, parentSection, sharing);
        var gate = new PasswordVerifyViewController(
            screens, popups, templates.PasswordVerifyView, context.AppBackend, context.Analytics, account, config.AutomaticPasswordResetConfig, providers);
        var overview = new ParentOverviewViewController(
            screens, templates.ParentOverviewView, popups, accountSettings, notifications, report, support, account, profile, creation, child, config.ParentOverviewConfig,
            parentSection, context.Analytics, sharing);
        var terms = new TermsAndConditionsController(account, screens, config.OnboardingConfig.OnboardingFlowConfig.TermsAndConditionsViewTemplate, context.Analytics);
        return new(config.SettingsViewConfig, screens, popups, account, gate, overview, parentSection, context.Analytics, providers, support, terms);
    }
}
