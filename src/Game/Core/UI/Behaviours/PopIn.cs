namespace Vorn.Core;

/// <summary>Lets a panel grow into its place when it appears. It can be pressed meanwhile.</summary>
[Needs(typeof(CanvasGroup))]
public sealed class PopIn : Component
{
    private const float Seconds = 0.22f, FirstScale = 0.9f, Overshoot = 1.7f;

    private float _time = Seconds;

    protected override void OnEnabled()
    {
        _time = 0;
        Apply();
    }

    protected override void OnFrame()
    {
        if (_time >= Seconds)
            return;
        _time += Time.UnscaledDelta;
        Apply();
    }

    // Out and a little beyond, then back.
    private void Apply()
    {
        var left = MathF.Min(1, _time / Seconds) - 1;
        Get<CanvasGroup>()!.Alpha = _time / Seconds;
        Transform.LocalScale = new(FirstScale + (1 - FirstScale) * (1 + left * left * ((Overshoot + 1) * left + Overshoot)));
    }
}
