namespace Vorn.Project;

/// <summary>Prepares a parent for the system's own question about tracking, where a system asks it.</summary>
public sealed class TrackingPrePromptFlow(TrackingPrePromptViewController viewController, ProjectAnalytics analytics)
{
    public async Task ExecuteFlowIfNeededAsync(CancellationToken ct)
    {
        analytics.Onboarding("determine_tracking_prompt");
        var shouldSeeTrackingPrompt = PlatformDetectionUtilities.IsIOSPlatform();
        Log.Info($"DetermineTrackingPrompt - shouldSeeTrackingPrompt: {shouldSeeTrackingPrompt}");
        if (shouldSeeTrackingPrompt)
            await viewController.OpenTrackingPrePromptView(ct);
    }
}
