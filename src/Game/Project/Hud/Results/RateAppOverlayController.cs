/*
 * Decides whether a child may be asked to rate the app, shows the question and records the answer.
 * CanRateApp asks FindReasonAgainst for the first obstacle and logs it; no obstacle means yes.
 * Show stores the time of the prompt, which a later check compares with the required pause.
 * Accepting opens the store and marks this app version as rated, which rules out another prompt
 * for the same version. Both buttons fade the overlay out themselves, while Hide switches it off
 * at once and captures the mouse again.
 */
namespace Vorn.Project;

/// <summary>Asks a child that plays well, now and then, to tell others about the game.</summary>
public sealed class RateAppOverlayController
{
    private const string kLogPrefix = "RateAppOverlayController: ";

    private const string StorePage = "market://details?id=com.rovlex.game";

    private readonly AccountController? _accountController;
    private readonly ProfileController? _profileController;
    private readonly RateAppConfig _rateAppConfig;
    private readonly string _appVersion;

    public RateAppOverlayController(
        RateAppOverlay overlayTemplate, AccountController? accountController, ProfileController? profileController, RateAppConfig rateAppConfig, string appVersion)
    {
        (_accountController, _profileController, _rateAppConfig, _appVersion) = (accountController, profileController, rateAppConfig, appVersion);
        // One instance is made here and kept across scenes, so the button listeners are added only
        // once.
        RateAppOverlayInstance = Instantiate(overlayTemplate);
        RateAppOverlayInstance.AcceptButton.onClick.Add(() =>
        {
            Log.Info(kLogPrefix + "User clicked Rate");
            RateAndReview();
            RateAppOverlayInstance.FadeOut();
        });
        RateAppOverlayInstance.CancelButton.onClick.Add(() =>
        {
            Log.Info(kLogPrefix + "User clicked Cancel");
            RateAppOverlayInstance.FadeOut();
        });
        KeepAcrossScenes(RateAppOverlayInstance.Entity);
        RateAppOverlayInstance.SetActive(false);
    }

    public RateAppOverlay RateAppOverlayInstance { get; }

    public bool IsVisible => RateAppOverlayInstance.Entity.Active;

    public bool CanRateApp
    {
        get
        {
            // Runs the whole check at each read and logs each refusal, so reading this every frame
            // would flood the log.
            var reason = FindReasonAgainst();
            if (reason != null)
                Log.Info(kLogPrefix + reason);
            return reason == null;
        }
    }

    public void Show()
    {
        // Only warns: the overlay appears even when a condition is not met. Callers who care must
        // ask CanRateApp first.
        if (!CanRateApp)
            Log.Warning(kLogPrefix + "Showing RateAppOverlay without conditions for displaying it being met. Shouldn't happen outside of triggering it with debug-methods!");
        // The pause counts from the moment of showing, whatever the child then answers. Without an
        // account nothing is stored.
        _accountController?.SetRateAppLastPromptTime(GameLoop.Current.UtcNow);
        Pawn.GameInput.Instance?.ReleaseMouseAndStopCameraPan();
        RateAppOverlayInstance.SetActive(true);
    }

    public void Hide()
    {
        Pawn.GameInput.Instance?.CaptureMouseAndUpdateHudElements();
        RateAppOverlayInstance.SetActive(false);
    }

    public void RateAndReview()
    {
        Browser.Open(StorePage);
        // Counts as rated once the store page has been requested; no result comes back from there.
        _accountController?.SetAppRated(_appVersion);
    }

    /// <summary>
    /// Returns the first reason found, or null when the prompt is allowed. The order matters: the
    /// null check must stay ahead of everything that reads the two controllers.
    /// </summary>
    private string? FindReasonAgainst()
    {
        if (PlatformDetectionUtilities.GetDeviceOS() == DeviceOS.StandaloneWindows)
            return "RateApp disabled on Windows (because it doesn't reference the right storepage";
        if (_accountController == null || _profileController == null)
            return "AccountController or ProfileController is null";
        if (!_accountController.IsLoggedIn)
            return "Account is not logged in!";
        if (_accountController.IsSchoolAccount)
            return "Account is a school account, those are not intended to rate the app";
        if (_accountController.DidRateAppVersion(_appVersion))
            return "Account has already rated the app!";
        // Both minimums are inclusive: with a required total of 50, 49 stars refuse and 50 pass.
        // The total is tested first, so it is the one logged when both fall short.
        var (total, today) = (_profileController.CollectedStarCount, _profileController.CollectedStarCountToday);
        if (total < _rateAppConfig.MinimumTotalStarsRequired)
            return $"User has not collected enough total stars! User Total: {total}/{_rateAppConfig.MinimumTotalStarsRequired}";
        if (today < _rateAppConfig.MinimumDailyStarsRequired)
            return $"User has not collected enough daily stars! User daily: {today}/{_rateAppConfig.MinimumDailyStarsRequired}";
        // With 48 hours required, 47 hours since the last prompt refuse and exactly 48 allow it.
        var (elapsed, required) = (_accountController.GetTimeSpanSinceLastRateAppPrompt(), TimeSpan.FromHours(_rateAppConfig.MinimumHoursBetweenPrompts));
        return elapsed < required
            ? $"Time constraint reached! We have already prompted the user for: {elapsed} next prompt can be done after: {required}"
            : null;
    }
}
