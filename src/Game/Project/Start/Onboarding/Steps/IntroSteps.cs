using Vorn.Core.FlowController;

namespace Vorn.Project;

/// <summary>Says what a parent should know, for two seconds. Most computers belong to somebody who may have an account, so there that is asked first.</summary>
public sealed class TrustBuildingSplash(TrustBuildingViewController viewController, ProjectAnalytics analytics) : FlowStepBase
{
    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        analytics.Onboarding("trust_building_splash");
        viewController.OpenTrustBuildingView();
        await Frames.Delay((int)(viewController.WaitTime * 1000), ct);
        return PlatformDetectionUtilities.GetDeviceOS() == DeviceOS.StandaloneWindows ? NextStep<ExistingAccount>() : ClearHistoryAndGoTo<GetStarted>();
    }
}

public sealed class GetStarted(GetStartedViewController viewController, ProjectAnalytics analytics, string? onboardingVideoUrl) : FlowStepBase
{
    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        analytics.Onboarding("get_started");
        switch (await viewController.OpenGetStartedViewAsync(ct))
        {
            case GetStartedViewResult.GetStartedFlow when string.IsNullOrEmpty(onboardingVideoUrl):
                Log.Info("Skipping onboarding video step, video URL is empty or null");
                return NextStep<SelectLanguage>();
            case GetStartedViewResult.GetStartedFlow:
                return NextStep<OnboardingVideo>();
            case GetStartedViewResult.LogInFlow:
                return NextStep<ExistingAccount>();
            default:
                return NextStep<ExistingSchoolAccount>();
        }
    }
}

/// <summary>The film has the room to itself: no music of the world, and no screen that falls asleep.</summary>
public sealed class OnboardingVideo(OnboardingVideoViewController viewController, ProjectAnalytics analytics) : FlowStepBase
{
    private const float FadeSeconds = 0.5f;

    public override async Task<FlowCommand> Execute(FlowController flowController, CancellationToken ct)
    {
        analytics.Onboarding("video");
        Device.StaysAwake = true;
        FadeWorldMusic(0);
        try
        {
            return await viewController.OpenOnboardingVideoViewAsync(ct) == OnboardingVideoViewResult.GoBack ? GoBack() : NextStep<SelectLanguage>();
        }
        finally
        {
            // Also when a link signs somebody in meanwhile, and the film is never answered.
            FadeWorldMusic(1);
            Device.StaysAwake = false;
        }
    }

    private static void FadeWorldMusic(float volume)
    {
        PlaylistPlayer.Instance?.FadeToVolume("Active", volume, FadeSeconds);
        PlaylistPlayer.Instance?.FadeToVolume("Calm", volume, FadeSeconds);
    }
}
