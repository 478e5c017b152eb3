namespace Vorn.Engine;

/// <summary>The running tweens of a loop.</summary>
internal sealed class TweenList
{
    private readonly List<Tween> _tweens = [];
    private readonly List<Tween> _running = [];

    public TweenList() => GameLoop.Current.Add(Phase.Tweens, Advance);

    public static TweenList Current => GameLoop.Current.Get<TweenList>();

    public void Add(Tween tween) => _tweens.Add(tween);

    public void Remove(Tween tween) => _tweens.Remove(tween);

    /// <summary>All with this target or id; the result is a snapshot.</summary>
    public Tween[] Find(object targetOrId) => [.. _tweens.Where(tween => tween.IsAlive && (Equals(tween.Target, targetOrId) || Equals(tween.Id, targetOrId)))];

    /// <summary>A property has one master. An older tween of its own gives way as a whole, one inside a sequence only with this property.</summary>
    public void TakeOver(ValueTween tween)
    {
        foreach (var other in _tweens.ToArray())
            if (other != tween && other is ValueTween { HasBegun: true, IsAlive: true } older && older.Moves(tween))
                older.Kill();
            else if (other is Sequence sequence)
                sequence.GiveWay(tween);
    }

    private void Advance()
    {
        if (_tweens.Count == 0)
            return;
        _running.AddRange(_tweens);
        foreach (var tween in _running)
        {
            if (!tween.IsPlaying || tween.IsPart || tween.HasLostTarget)
                continue;
            try
            {
                tween.Advance(tween.RunsInRealTime ? Time.UnscaledDelta : Time.Delta);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, tween.Target);
                tween.Kill();
            }
        }
        _running.Clear();
        _tweens.RemoveAll(static tween => !tween.IsAlive || tween.HasLostTarget);
    }
}
