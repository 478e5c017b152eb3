namespace Vorn.Core;

/// <summary>Lets a panel grow into its place when it appears. It can be pressed meanwhile.</summary>
[Needs(typeof(CanvasGroup))]
public sealed class PopIn : Component
{
    private const float Seconds = 0.22f;

    protected override void OnEnabled()
    {
        var group = Get<CanvasGroup>()!;
        (group.Alpha, Transform.LocalScale) = (0, new(0.9f));
        group.TweenAlpha(1, Seconds).InRealTime();
        Transform.TweenScale(1, Seconds).Eased(Ease.OutBack).InRealTime();
    }
}

/// <summary>Lets a panel come in from the side on which it hangs. It can be pressed meanwhile.</summary>
[Needs(typeof(CanvasGroup))]
public sealed class SlideIn : Component
{
    private const float Way = 48, Seconds = 0.2f;

    private float _place = float.NaN;

    protected override void OnEnabled()
    {
        var group = Get<CanvasGroup>()!;
        if (float.IsNaN(_place))
            _place = Transform.LocalPosition.X;
        (group.Alpha, Transform.LocalPosition) = (0, Transform.LocalPosition with { X = _place + Way });
        group.TweenAlpha(1, Seconds).InRealTime();
        Transform.TweenLocalPosition(Transform.LocalPosition with { X = _place }, Seconds).Eased(Ease.OutCubic).InRealTime();
    }
}

/// <summary>What was picked squeezes and jumps back into shape.</summary>
public sealed class PressHop : Component
{
    private const float Squeeze = 0.9f, Seconds = 0.28f;

    protected override void OnStarted() => Get<VornButton>()?.EffectsOnClick.Add(Hop);

    private void Hop()
    {
        Transform.LocalScale = new(Squeeze);
        Transform.TweenScale(1, Seconds).Eased(Ease.OutBack, 3).InRealTime();
    }
}
