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

    /// <summary>Beyond the end and back to it.</summary>
    public static float OutBack(float share)
    {
        var left = share - 1;
        return 1 + left * left * ((Overshoot + 1) * left + Overshoot);
    }

    private void Apply()
    {
        var share = MathF.Min(1, _time / Seconds);
        Get<CanvasGroup>()!.Alpha = share;
        Transform.LocalScale = new(FirstScale + (1 - FirstScale) * OutBack(share));
    }
}
