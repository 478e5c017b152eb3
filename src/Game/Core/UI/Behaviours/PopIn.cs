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
