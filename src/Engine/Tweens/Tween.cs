namespace Vorn.Engine;

/// <summary>
/// A change over time. It plays from the next tween phase on unless it is paused or becomes part of a sequence.
/// It is bound to its target: when that is destroyed, the tween ends without a word.
/// </summary>
public abstract class Tween
{
    private int _runs = 1;
    private double _elapsed;
    private Action? _completed;
    private Action? _killed;
    private bool _hasBegun;

    private protected Tween(object? target)
    {
        Target = target;
        TweenList.Current.Add(this);
    }

    public object? Target { get; private set; }

    /// <summary>Another name to find the tween by, see <see cref="Tweens.PlayAll"/>.</summary>
    public object? Id { get; private set; }

    /// <summary>Length of one run in seconds.</summary>
    public abstract float Duration { get; }

    /// <summary>Neither finished nor killed.</summary>
    public bool IsAlive { get; private set; } = true;

    public bool IsPlaying => IsAlive && !IsPaused;
    internal bool IsPaused { get; private set; }
    internal bool IsPart { get; private set; }
    internal bool RunsInRealTime { get; private set; }

    public Tween Play()
    {
        IsPaused = false;
        return this;
    }

    public Tween Pause()
    {
        IsPaused = true;
        return this;
    }

    /// <summary>Keeps the values as they are and doesn't report completion.</summary>
    public void Kill()
    {
        if (!IsAlive)
            return;
        IsAlive = false;
        if (_killed is { } killed)
            Guard.Call(killed);
    }

    /// <summary>Jumps to the end values and reports completion.</summary>
    public void Complete()
    {
        if (!IsAlive)
            return;
        _runs = 1;
        Run(Duration);
        Finish();
    }

    public Tween OnComplete(Action callback)
    {
        _completed += callback;
        return this;
    }

    /// <summary>Told of <see cref="Kill"/> alone, not of a natural end.</summary>
    public Tween OnKill(Action callback)
    {
        _killed += callback;
        return this;
    }

    /// <param name="runs">-1 repeats for ever.</param>
    public Tween Repeat(int runs)
    {
        _runs = runs;
        return this;
    }

    /// <summary>Goes on while the game clock stands still.</summary>
    public Tween InRealTime()
    {
        RunsInRealTime = true;
        return this;
    }

    public Tween WithId(object id)
    {
        Id = id;
        return this;
    }

    /// <summary>Binds the tween to an object, with which it dies.</summary>
    public Tween For(object target)
    {
        Target = target;
        return this;
    }

    internal void BecomePart()
    {
        IsPart = true;
        TweenList.Current.Remove(this);
    }

    /// <summary>Puts the values where they belong at this time of the run.</summary>
    protected abstract void Apply(float time);

    /// <summary>Right before a run's first values: this is where they start from.</summary>
    protected virtual void Begin() { }

    internal bool HasLostTarget => Target is EngineObject { IsGone: true };

    /// <summary>The end of a run was reached: a part reports to whoever listens, and can run again in the next round.</summary>
    internal void FinishPart()
    {
        _hasBegun = false;
        if (_completed is { } completed)
            Guard.Call(completed);
    }

    internal void Run(float time)
    {
        if (!_hasBegun)
        {
            _hasBegun = true;
            Begin();
        }
        Apply(time);
    }

    internal void Advance(double seconds)
    {
        _elapsed += seconds;
        var duration = Duration;
        while (_elapsed >= duration - 1e-6)
        {
            Run(duration);
            if (!IsAlive || IsPaused)
                return;
            if (_runs > 0 && --_runs == 0)
            {
                Finish();
                return;
            }
            _hasBegun = false;
            Rewind();
            _elapsed -= duration;
            if (duration <= 0)
                return;
        }
        Run((float)_elapsed);
    }

    private protected virtual void Rewind() { }

    private void Finish()
    {
        IsAlive = false;
        if (_completed is { } completed)
            Guard.Call(completed);
    }
}
