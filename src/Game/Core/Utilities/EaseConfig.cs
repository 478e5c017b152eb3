namespace Vorn.Core;

/// <summary>How long a movement takes and how it gathers and loses speed, as a designer wants it.</summary>
public sealed class EaseConfig : Asset
{
    [Authored] public Ease Ease;
    [Authored] public float Duration = 0.3f;
    [Authored] public float EaseOvershootOrAmplitude = 1.7f;
    /// <summary>Only for the custom kind.</summary>
    [Authored] public Curve CustomCurve = new();

    public ValueTween ApplyTo(ValueTween tweener) => Ease == Ease.Custom ? tweener.Eased(CustomCurve) : tweener.Eased(Ease, EaseOvershootOrAmplitude);
}
