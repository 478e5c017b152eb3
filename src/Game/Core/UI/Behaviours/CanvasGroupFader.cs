/*
 * Fades a canvas group to 0 or 1. The latest tween is kept in _tween, so that a new fade or a
 * directly set alpha can kill it first.
 */
namespace Vorn.Core;

/// <summary>Fades a group; a new fade takes the place of the one that runs.</summary>
public sealed class CanvasGroupFader : Component
{
    [Authored] private CanvasGroup? _canvasGroup;
    [Authored] private EaseConfig _easeConfig = new();
    [Authored] private bool _startOnEnable;

    private Tween? _tween;

    protected override void OnEnabled()
    {
        if (_startOnEnable)
            StartFade(fadeOut: true, onDone: null);
    }

    public void SetAlphaDirectly(float alpha)
    {
        _tween?.Kill();
        _canvasGroup!.Alpha = alpha;
    }

    public void StartFade(bool fadeOut, Action? onDone)
    {
        // Has to come first: it replaces _tween, and the callback would otherwise hang on the
        // previous fade.
        StartFade(fadeOut, _easeConfig.Duration);
        if (onDone != null)
            _tween!.OnComplete(onDone);
    }

    public void StartFade(bool fadeOut, float duration)
    {
        _tween?.Kill();
        _tween = _easeConfig.ApplyTo(_canvasGroup!.TweenAlpha(fadeOut ? 0 : 1, duration));
    }
}
