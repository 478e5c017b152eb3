using System.Collections;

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
        ReportProgress(0);
    }

    /// <param name="progress">0 to 1.</param>
    public void ReportProgress(float progress)
    {
        if (_slider != null)
            _slider.Value = progress;
    }

    public override IScreenTransition GetHidingTransition() =>
        Entity.ActiveInScene && _fadeGroup != null ? new RoutineScreenTransition(Start(FadeAway(_fadeGroup))) : InstantScreenTransition.Instance;

    private static IEnumerator FadeAway(CanvasGroup group)
    {
        for (var time = 0f; time < FadeSeconds; time += Time.UnscaledDelta)
        {
            group.Alpha = 1 - PopIn.OutBack(time / FadeSeconds);
            yield return null;
        }
        group.Alpha = 0;
    }
}
