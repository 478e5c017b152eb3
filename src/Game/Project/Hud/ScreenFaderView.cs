namespace Vorn.Project;

/// <summary>Covers the screen with a colour and uncovers it again. A new fade ends the one before it without its callback.</summary>
public sealed class ScreenFaderView : Component
{
    [Authored] private Image _image = null!;
    [Authored] private Color _fadeOutColor = Color.Black;
    [Authored] private float _fadeDuration = 1;

    private float _from, _to, _delay, _duration, _time;
    private Action? _onDone;

    public bool IsFading { get; private set; }

    /// <summary>Takes pointer input from the first moment on, also during the delay.</summary>
    public void FadeOut(float delay, float duration, Action? onDone)
    {
        Cover(0);
        Begin(delay, duration, 1, onDone);
    }

    public void FadeOut(float delay, Action? onDone) => FadeOut(delay, _fadeDuration, onDone);

    public void FadeIn(float duration, Action? onDone)
    {
        _image.CatchesPointer = false;
        Begin(0, duration, 0, onDone);
    }

    public void FadeIn(Action? onDone) => FadeIn(_fadeDuration, onDone);

    public void SetFadedOut()
    {
        IsFading = false;
        Cover(_fadeOutColor.A);
    }

    protected override void OnEnabled() => (_image.Enabled, _image.CatchesPointer) = (false, false);

    protected override void OnFrame()
    {
        if (!IsFading)
            return;
        _time += Time.Delta;
        var share = _duration > 0 ? Math.Clamp((_time - _delay) / _duration, 0, 1) : _time >= _delay ? 1 : 0;
        _image.Color = _image.Color with { A = float.Lerp(_from, _to, share) };
        if (share < 1)
            return;
        IsFading = false;
        _image.Enabled = _to > 0;
        // The callback may begin the next fade.
        var done = _onDone;
        _onDone = null;
        done?.Invoke();
    }

    private void Cover(float alpha)
    {
        (_image.Enabled, _image.CatchesPointer) = (true, true);
        _image.Color = _fadeOutColor with { A = alpha };
    }

    private void Begin(float delay, float duration, float to, Action? onDone)
    {
        (_from, _to, _delay, _duration, _time) = (_image.Color.A, to, delay, duration, 0);
        (_onDone, IsFading) = (onDone, true);
    }
}
