namespace Vorn.Core;

/// <summary>A tween as the animation of a screen; it plays from the start.</summary>
public sealed class TweenScreenTransition : IScreenTransition
{
    private readonly Tween _tween;

    public TweenScreenTransition(Tween tween) => _tween = tween.Play();

    public bool Completed => !_tween.IsPlaying;

    public void Kill() => _tween.Kill();
}
