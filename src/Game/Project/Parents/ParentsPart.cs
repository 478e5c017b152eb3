/*
 * Builds the controllers of the parents' area from one scene and returns them as the account
 * actions of the settings. Everything is created anew on each call, and the pages share the
 * scene's services.
 */
namespace Vorn.Project;

/// <summary>The parents' area behind its gate, reached from the settings.</summary>
internal static class ParentsPart
{
    public static SettingsAccountActions Build(GameScene scene)
    {
        var (context, screens, account, config) = (scene.Context, scene.Screens, scene.Account, scene.Config.AccountSettingsConfig);
        // Made once and used twice: by the overview through the pages, and directly by the
        // returned actions.
        var support = new SupportMailController(account, config, context.BuildInfo.AsLongVersion);
        var pages = new ParentPages(
            Account: new(scene, new(screens, config.DeleteAccountViewTemplate)),
            Notifications: new(screens, config, context.MobileNotificationBrain, account),
            ProgressReport: new(context.AppBackend, scene.Analytics),
            SupportMail: support,
            NewChild: new(scene),
            Child: new(scene));
        var terms = new TermsAndConditionsController(account, screens, scene.Config.OnboardingConfig.OnboardingFlowConfig.TermsAndConditionsViewTemplate, scene.Analytics);
        return new(scene, new(scene), new(scene, pages), support, terms);
    }
}
