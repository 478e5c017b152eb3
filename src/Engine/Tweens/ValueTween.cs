namespace Vorn.Engine;

/// <summary>Moves one property of one object from where it stands to where it shall be.</summary>
public abstract class ValueTween : Tween
{
    private readonly string _property;
    private Ease _ease = Ease.OutQuad;
    private float _strength = Eases.Overshoot;
    private Curve? _curve;

    private protected ValueTween(object? target, string property, float seconds) : base(target)
    {
        _property = property;
        Duration = Math.Max(0, seconds);
    }

    public override float Duration { get; }
    internal bool HasBegun { get; private set; }
    internal bool IsOverruled { get; set; }

    /// <param name="strength">Overshoot of the back forms, amplitude of the elastic ones.</param>
    public ValueTween Eased(Ease ease, float strength = Eases.Overshoot)
    {
        (_ease, _strength, _curve) = (ease, strength, null);
        return this;
    }

    /// <summary>The curve maps the share of the time to the share of the way.</summary>
    public ValueTween Eased(Curve curve)
    {
        _curve = curve;
        return this;
    }

    internal bool Moves(ValueTween other) => Target != null && ReferenceEquals(Target, other.Target) && _property == other._property;

    protected override void Begin()
    {
        HasBegun = true;
        IsOverruled = false;
        if (Target != null)
            TweenList.Current.TakeOver(this);
    }

    protected override void Apply(float time)
    {
        if (IsOverruled || HasLostTarget)
            return;
        var share = Duration <= 0 ? 1 : Math.Clamp(time / Duration, 0, 1);
        Set(_curve?.Evaluate(share) ?? Eases.Evaluate(_ease, share, _strength), share);
    }

    /// <param name="way">Share of the way, eased.</param>
    /// <param name="time">Share of the time.</param>
    private protected abstract void Set(float way, float time);
}

internal sealed class ValueTween<T>(object? target, string property, float seconds, Func<T> get, Action<T> set, Func<T, float, float, T> at) : ValueTween(target, property, seconds)
{
    private T _from = default!;

    protected override void Begin()
    {
        base.Begin();
        _from = get();
    }

    private protected override void Set(float way, float time) => set(at(_from, way, time));
}
