namespace Vorn.Core;

/// <summary>Fades in over everything while something runs, and keeps all presses. The last call wins.</summary>
public sealed class ThinkingOverlay : Component
{
    [Authored] private Label? _messageLabel;
    [Authored] public CanvasGroup? FadeGroup;
    [Authored] public float FadeInDuration = 0.3f;
    [Authored] public float FadeOutDuration = 0.3f;

    private float _from, _to, _time, _duration;

    public Label? MessageLabel => _messageLabel;

    private bool IsFading => _duration > 0;

    public void SetActive(bool active)
    {
        if (active)
            FadeIn();
        else
            FadeOut();
    }

    public void FadeIn()
    {
        if (!Entity.Active)
        {
            Entity.SetActive(true);
            SetAlpha(0);
        }
        Begin(1, FadeInDuration);
    }

    /// <summary>Fades for its time and sleeps after the same time once more; presses go through from the start.</summary>
    public void FadeOut() => Begin(0, FadeOutDuration);

    public void SetFadedIn() => Set(true);

    public void SetFadedOut() => Set(false);

    protected override void OnFrame()
    {
        if (!IsFading)
            return;
        _time += Time.Delta;
        var share = MathF.Min(1, _time / _duration);
        SetAlpha(_from + (_to - _from) * PopIn.OutBack(share));
        if (_to > 0 && share >= 1)
            _duration = 0;
        else if (_time >= 2 * _duration)
            Set(false);
    }

    private void Begin(float alpha, float duration)
    {
        (_from, _to, _time, _duration) = (FadeGroup?.Alpha ?? 1, alpha, 0, MathF.Max(0.001f, duration));
        Block(alpha > 0);
    }

    private void Set(bool active)
    {
        _duration = 0;
        Entity.SetActive(active);
        Block(active);
        SetAlpha(active ? 1 : 0);
    }

    private void SetAlpha(float alpha)
    {
        if (FadeGroup != null)
            FadeGroup.Alpha = alpha;
    }

    private void Block(bool blocks)
    {
        if (FadeGroup != null)
            FadeGroup.BlocksPointer = blocks;
    }
}
