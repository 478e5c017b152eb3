/*
 * Starts a session by running four steps in order: onboarding chosen by the reason, loading a
 * profile, refreshing the session cache and loading the game scene. ChooseFirstItem does more than
 * choose, since it also deletes or signs out the account, or shows a message, before the steps
 * run. While they run, DeeplinkBlocker disregards the old game's state, so that a new link can
 * take over.
 */
using Vorn.Core.Bootstrapping;

namespace Vorn.Project;

/// <summary>Puts together the steps of a session's start from the reason it is started for.</summary>
public sealed class StartSessionFlowController(GameContext gameContext, ScreenViewController screenViewController, PopupViewController popupViewController)
{
    private AccountController Account => gameContext.AccountController;
    private GameConfig Config => gameContext.GameConfigService.Value;

    /// <summary>False when a step failed.</summary>
    public async Task<bool> ExecuteAsync(StartNewSessionEvent request, SessionManager sessionManager, CancellationToken ct)
    {
        gameContext.SessionCache.LatestSessionActionType = request.Action;
        var onboarding = Config.OnboardingConfig.OnboardingFlowConfig;
        var grades = new SelectGradeViewController(
            screenViewController, onboarding.SelectGradeViewTemplate, Config.DifficultyConfigs, onboarding.SelectGradeViewDemoModeTemplate);
        var createProfile = new CreateProfileWithoutGoBackFlow(
            grades, new(screenViewController, onboarding.NameInputViewTemplate), gameContext.ProfileController, gameContext.Analytics, new());
        var loadProfileService = new LoadProfileService(Account, gameContext.ProfileController, screenViewController, onboarding.ProfileSelectionViewTemplate, gameContext.Analytics);

        // The order matters: onboarding settles the account whose profile the second step loads,
        // and the scene comes last. ChooseFirstItem is awaited while the list is built, so its
        // account work is done before the first step begins. If it throws, no step runs and the
        // blocker hasn't been touched yet.
        IBootstrapItem[] items =
        [
            new OnboardingRunnerBI(await ChooseFirstItem(request.Action, grades, ct)),
            new LoadProfileBI(loadProfileService, createProfile, popupViewController, onboarding.LoadProfileConfig, request.LoadProfileGuidOrNull),
            new RefreshSessionCacheBI(gameContext),
            new LoadGameSceneBI(Config, gameContext.Analytics, gameContext.ThinkingOverlayController, gameContext.BenchmarkTool, controller => controller.Construct(gameContext, sessionManager)),
        ];
        // A link that comes now begins a session of its own at once, whatever the old game is doing.
        gameContext.DeeplinkHandler.EnableFlowControl();
        gameContext.DeeplinkBlocker.SetIgnoreGameBlockers(true);
        try
        {
            var succeeded = await new BootstrapContext().ExecuteAsync(new NullBootstrapProgressView(), items, ct);
            if (succeeded)
                Log.Info("Session: Startup completed");
            return succeeded;
        }
        finally
        {
            // Runs after success, failure and cancellation alike, so that the states of the new
            // game can hold links back again.
            gameContext.DeeplinkBlocker.SetIgnoreGameBlockers(false);
        }
    }

    /// <summary>
    /// Gives null when no onboarding is needed, and the start then goes on with the account that is
    /// there.
    /// </summary>
    private async Task<IBootstrapItem?> ChooseFirstItem(SessionActionType action, SelectGradeViewController grades, CancellationToken ct)
    {
        var playTest = Config.PlayTestConfig;
        switch (action)
        {
            case SessionActionType.AppStart:
                // Demo mode is checked first and so wins over SkipOnboarding. Skipping needs
                // Enabled too: with SkipOnboarding alone, the normal flow begins at
                // DetermineLoginState.
                if (playTest.EnabledAndInDemoMode)
                    return new DemoModeOnboardingFlowBI(Account, gameContext.ProfileController, playTest, grades);
                return playTest.Enabled && playTest.SkipOnboarding
                    ? new PlayTestSkipOnboardingFlowBI(Account, playTest, gameContext.ProfileController)
                    : new OnboardingFlowBI<DetermineLoginState>(screenViewController, gameContext);
            case SessionActionType.Deeplink:
                return new DeeplinkBI(gameContext.DeeplinkHandler, Account);
            case SessionActionType.DeleteAccount:
                // Awaited before the item is made, so onboarding never opens while the account is
                // still being deleted. A failure here leaves the method, and the session doesn't
                // start.
                await Account.DeleteAccount(ct);
                return new OnboardingFlowBI<TrustBuildingSplash>(screenViewController, gameContext);
            case SessionActionType.RegisterActiveAccount:
                return new OnboardingFlowBI<RegisterAccount>(screenViewController, gameContext);
            case SessionActionType.SignOut:
                await Account.SignOutAsync(ct);
                return new OnboardingFlowBI<TrustBuildingSplash>(screenViewController, gameContext);
            case SessionActionType.SkipOnboarding:
                return null;
            case SessionActionType.MultipleDevicesDetected:
                gameContext.Analytics.Onboarding("multiple_devices_detected");
                var texts = Config.ProfileManagementMessagesConfig;
                await popupViewController.OpenAcceptPopupAsync(
                    texts.DifferentDeviceIDDetectedOnRemoteDocMessage, texts.DifferentDeviceIDDetectedOnRemoteDocTitle, texts.DifferentDeviceIDDetectedOnRemoteDocButtonText);
                // The account stays signed in; only the profile is let go. Forgetting the latest
                // one as well means that it is no longer the remembered choice, and Compare finds
                // no profile to protect.
                await gameContext.ProfileController.UnloadAsync(ct);
                ProfileLoadHelper.SetLatestLoadedProfileGuid(null);
                return null;
            case SessionActionType.Unauthorized:
                gameContext.Analytics.Onboarding("session_expired");
                // The result of KeepLoginAside picks the message: true promises that nothing is
                // lost, false asks for a new login. Both end in a sign-out and in onboarding at
                // ExistingAccount, not at the splash that a chosen sign-out leads to.
                await popupViewController.OpenAcceptPopupAsync(gameContext.AppBackend.AppBackendRequester.KeepLoginAside()
                    ? "Your game can't be opened right now. Nothing is lost: start the game again later."
                    : "Session expired - please login again");
                await Account.SignOutAsync(ct);
                return new OnboardingFlowBI<ExistingAccount>(screenViewController, gameContext);
            default:
                // Reached by a value without a case, such as 5, which the enum leaves out. It
                // throws before any step has run.
                throw new ArgumentException($"Unsupported action type {action}");
        }
    }
}
