namespace Vorn.Project;

/// <summary>On a device that proves too slow, goes without shadows and without everything that is mere decoration, until the process ends.</summary>
public sealed class LowPerformanceSessionController(LowPerformanceSessionControllerConfig config, AreaLogicSystem areaLogic)
{
    private const float VerySlowFrameSeconds = 0.045f;

    private int _frames;
    private int _verySlowFrames;

    public bool IsLowPerformanceSession { get; private set; }

    /// <summary>Once for each frame of play.</summary>
    public void CountFrame(float seconds)
    {
        if (IsLowPerformanceSession)
            return;
        _frames++;
        if (seconds >= VerySlowFrameSeconds)
            _verySlowFrames++;
        if (_frames >= config.MinimumFrameBucketCountBeforeApply && (double)_verySlowFrames / _frames > config.BadFramesRatioRequiredToApply)
            Apply();
    }

    /// <summary>Each area is judged anew, and brings decoration of its own.</summary>
    public void OnAreaEntered()
    {
        (_frames, _verySlowFrames) = (0, 0);
        if (IsLowPerformanceSession)
            LowPerformanceObjectDisablerUpdateSystem.DisableLowPerformanceObjects();
    }

    private void Apply()
    {
        IsLowPerformanceSession = true;
        Log.Info($"Horrible FPS ratio over threshold in {areaLogic.CurrentArea?.AreaId}, triggering low performance session");
        if (!FeatureFlagSystem.IsEnabled(FeatureFlag.AllowRealTimeShadowsOnLowEndDevices))
            Quality.Shadows = false;
        LowPerformanceObjectDisablerUpdateSystem.DisableLowPerformanceObjects();
    }
}
