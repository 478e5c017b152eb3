namespace Vorn.Project;

/// <summary>Covers the screen while an area loads, and fades away when it is there.</summary>
public sealed class AreaLoadingView : ScreenView
{
    private const float FadeSeconds = 0.5f;

    /// <summary>A town arrives in few large pieces. Between them the bar creeps on towards its last tenth, so that it never looks stuck.</summary>
    private const float CreepsTo = 0.9f, CreepSpeed = 0.8f;

    [Authored] private Slider? _slider;
    [Authored] private CanvasGroup? _fadeGroup;
    [Authored] private Hook? _onShown;

    public override void Shown()
    {
        base.Shown();
        _onShown?.Raise();
        if (_fadeGroup != null)
            _fadeGroup.Alpha = 1;
        Surroundings.AreCovered = true;
        if (_slider != null)
            _slider.Value = 0;
    }

    /// <param name="progress">0 to 1.</param>
    public void ReportProgress(float progress)
    {
        if (_slider != null)
            _slider.Value = MathF.Max(_slider.Value, progress);
    }

    protected override void OnFrame()
    {
        if (_slider != null && _slider.Value < CreepsTo)
            _slider.Value += (CreepsTo - _slider.Value) * Math.Min(1, Time.Delta * CreepSpeed);
    }

    public override IScreenTransition GetHidingTransition()
    {
        Surroundings.AreCovered = false;
        return _fadeGroup == null ? InstantScreenTransition.Instance
            : new TweenScreenTransition(_fadeGroup.TweenAlpha(0, FadeSeconds).Eased(Ease.OutBack).InRealTime());
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Surroundings.AreCovered = false;
    }
}
