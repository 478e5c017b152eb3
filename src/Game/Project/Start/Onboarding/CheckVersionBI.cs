/*
 * Reads the manifest for the running version and decides by its status whether start-up may go on.
 * ExecuteAsync first waits for ReadManifest, which tries again until it has an answer, then stores
 * the video address in the shared GameContext and acts on the status. A live version passes at
 * once, an available update passes after a question, and a required one holds start-up in a loop
 * of popups. CheckVersionConfig supplies the texts, the templates and the store link.
 */
using Vorn.Core.Bootstrapping;
using Vorn.Core.VornCloudStore;

namespace Vorn.Project;

public sealed class CheckVersionConfig : Asset
{
    [Authored] public AppStoreLinkConfig AppStoreLinkConfig = new();
    [Authored] public PopupView? UpdateAvailableTemplate;
    [Authored] public string UpdateAvailableTitle = "Update available";
    [Authored] public string UpdateAvailableMessage = "A new update is available on the store.";
    [Authored] public string UpdateAvailableAcceptLabel = "Go to store";
    [Authored] public string UpdateAvailableRejectLabel = "Skip";
    [Authored] public PopupView? UpdateRequiredTemplate;
    [Authored] public string UpdateRequiredTitle = "Update required";
    [Authored] public string UpdateRequiredMessage = "Update required";
    [Authored] public string UpdateRequiredAcceptLabel = "Go to store";

    /// <summary>Puts <see cref="DebugVersionStatus"/> in place of what the database says.</summary>
    [Authored] public bool Debug;
    [Authored] public VersionStatus DebugVersionStatus;
}

/// <summary>Asks whether this version may still be used, and doesn't let the game start when not.</summary>
public sealed class CheckVersionBI(
    string appVersion, PopupViewController popupViewController, VersionManifestSystem versionManifests, CheckVersionConfig config, ProjectAnalytics analytics, GameContext gameContext)
    : IBootstrapItem
{
    private const int MillisecondsBetweenAttempts = 3000;

    public string? Name => null;

    public async Task<BootstrapItemResult> ExecuteAsync(IBoostrapProgressView view, CancellationToken ct)
    {
        // Read even when the config overrides the status, because the video address comes from it
        // too; a debug status therefore doesn't spare the wait for the database.
        var manifest = await ReadManifest(ct);
        gameContext.OnboardingVideoURL = manifest.OnboardingVideoURL;
        var status = config.Debug ? config.DebugVersionStatus : manifest.Status;
        switch (status)
        {
            case VersionStatus.live:
                return BootstrapItemResult.FromSuccess();
            case VersionStatus.updateAvailable:
                analytics.Onboarding("update_available");
                // Either answer lets the game start; accepting only opens the store as well.
                if (await popupViewController.OpenQueryPopupAsync(config.UpdateAvailableMessage, config.UpdateAvailableTitle, config.UpdateAvailableAcceptLabel, config.UpdateAvailableRejectLabel, config.UpdateAvailableTemplate))
                    GoToStore();
                return BootstrapItemResult.FromSuccess();
            case VersionStatus.updateRequired:
                analytics.Onboarding("update_required");
                // Has no way out but an exception: whoever comes back from the store without the
                // update meets the popup again.
                while (true)
                {
                    await popupViewController.OpenAcceptPopupAsync(config.UpdateRequiredMessage, config.UpdateRequiredTitle, config.UpdateRequiredAcceptLabel, config.UpdateRequiredTemplate);
                    // The popup isn't given the token, so a cancellation is noticed once it
                    // closes, before the store would open.
                    ct.ThrowIfCancellationRequested();
                    GoToStore();
                }
            default:
                return BootstrapItemResult.FromFailure($"Unsupported manifest status: {status}");
        }
    }

    private async Task<VersionManifest> ReadManifest(CancellationToken ct)
    {
        while (true)
            try
            {
                return await versionManifests.GetRemoteManifestAsync(appVersion, ct);
            }
            catch (Exception exception) when (exception is not OperationCanceledException)
            {
                // There is no limit to the attempts: when each fails at once, about 20 are made in
                // a minute. Cancellation ends the wait, and the filter above lets it through
                // instead of trying again.
                await Frames.Delay(MillisecondsBetweenAttempts, ct);
            }
    }

    private void GoToStore() => Browser.Open(config.AppStoreLinkConfig.GetStoreLink());
}
