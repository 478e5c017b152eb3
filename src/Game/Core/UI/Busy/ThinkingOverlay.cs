namespace Vorn.Core;

/// <summary>Fades in over everything while something runs, and keeps all presses. The last call wins.</summary>
public sealed class ThinkingOverlay : Component
{
    [Authored] private Label? _messageLabel;
    [Authored] public CanvasGroup? FadeGroup;
    [Authored] public float FadeInDuration = 0.3f;
    [Authored] public float FadeOutDuration = 0.3f;

    /// <summary>Seconds. What is over sooner only flickers; presses are taken from the start all the same.</summary>
    [Authored] private float _patience;

    private Tween? _currentTween;
    private double _busySince;
    private int _lastBusyFrame;

    public Label? MessageLabel => _messageLabel;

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
        Begin(true, FadeInDuration);
    }

    /// <summary>Fades for its time and sleeps after the same time once more; presses go through from the start.</summary>
    public void FadeOut() => Begin(false, FadeOutDuration).Wait(FadeOutDuration).Append(() => Entity.SetActive(false));

    public void SetFadedIn() => Set(true);

    public void SetFadedOut() => Set(false);

    private Sequence Begin(bool shows, float duration)
    {
        _currentTween?.Kill();
        // Requests that follow on each other at once are one wait for whoever sits there.
        if (FadeGroup is { BlocksPointer: true })
            _lastBusyFrame = Time.Frame;
        else if (shows && _lastBusyFrame != Time.Frame)
            _busySince = Time.RealNow;
        Block(shows);
        var sequence = new Sequence(this);
        if (shows && FadeGroup is { Alpha: 0 })
            sequence.Wait(_patience - (float)(Time.RealNow - _busySince));
        if (FadeGroup != null)
            sequence.Append(FadeGroup.TweenAlpha(shows ? 1 : 0, duration).Eased(Ease.OutBack));
        _currentTween = sequence.InRealTime();
        return sequence;
    }

    private void Set(bool active)
    {
        _currentTween?.Kill();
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
