namespace Vorn.Project;

/// <summary>On a device that proves too slow, goes without shadows and without everything that is mere decoration, until the process ends.</summary>
public sealed class LowPerformanceSessionController(ProjectAnalytics analytics, LowPerformanceSessionControllerConfig config, AreaLogicSystem areaLogic)
{
    public bool IsLowPerformanceSession { get; private set; }

    /// <summary>Once for each frame of play that has been counted.</summary>
    public void CheckFrames()
    {
        if (!IsLowPerformanceSession && analytics.IsHorribleFPSRatioAboveThresholdForLowPerformanceSession(config))
            Apply();
    }

    /// <summary>Every area brings decoration of its own.</summary>
    public void OnAreaEntered()
    {
        if (IsLowPerformanceSession)
            LowPerformanceObjectDisablerUpdateSystem.DisableLowPerformanceObjects();
    }

    private void Apply()
    {
        IsLowPerformanceSession = true;
        analytics.LowPerformanceSessionDetected(areaLogic.CurrentArea?.AreaId);
        Log.Info("Horrible FPS ratio over threshold, triggering low performance session");
        if (!FeatureFlagSystem.IsEnabled(FeatureFlag.AllowRealTimeShadowsOnLowEndDevices))
            Quality.Shadows = false;
        LowPerformanceObjectDisablerUpdateSystem.DisableLowPerformanceObjects();
    }
}
