/*
 * Keeps an opaque cover and the shared Surroundings.AreCovered flag in step: showing sets both and
 * empties the bar, hiding clears the flag and fades the cover out.
 */
namespace Vorn.Project;

/// <summary>Covers the screen while an area loads, and fades away when it is there.</summary>
public sealed class AreaLoadingView : ScreenView
{
    private const float FadeSeconds = 0.5f;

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
        ReportProgress(0);
    }

    /// <param name="progress">0 to 1.</param>
    public void ReportProgress(float progress)
    {
        if (_slider != null)
            _slider.Value = progress;
    }

    public override IScreenTransition GetHidingTransition()
    {
        // Cleared as the fade begins, not when it ends, so the half second of fading already
        // counts as uncovered.
        Surroundings.AreCovered = false;
        return _fadeGroup == null ? InstantScreenTransition.Instance
            : new TweenScreenTransition(_fadeGroup.TweenAlpha(0, FadeSeconds).Eased(Ease.OutBack).InRealTime());
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // For a view that is disabled without a hiding transition: the flag would otherwise stay
        // set.
        Surroundings.AreCovered = false;
    }
}
