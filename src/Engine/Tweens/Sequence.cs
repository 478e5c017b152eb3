/*
 * Plays tweens and calls on a common time line. The Insert methods, which Append and Join use too,
 * keep the parts sorted by start and stretch the duration. Tween.Run leads to Apply, which runs
 * the parts that are due, and Rewind clears their marks before another round. An inserted tween
 * leaves the running list, so the sequence alone moves it on.
 */
namespace Vorn.Engine;

/// <summary>Tweens, pauses and calls one after the other or side by side.</summary>
public sealed class Sequence : Tween
{
    private sealed class Part(float at, Tween? tween, Action? call)
    {
        public float At => at;
        public Tween? Tween => tween;
        public Action? Call => call;
        /// <summary>
        /// A call has no length and is over as soon as it is due.
        /// </summary>
        public float End => at + (tween?.Duration ?? 0);
        public bool IsOver { get; set; }
    }

    private readonly List<Part> _parts = [];
    private float _lastStart;
    private float _duration;

    public Sequence(object? target = null) : base(target) { }

    public override float Duration => _duration;

    /// <summary>Starts when everything before it has ended.</summary>
    public Sequence Append(Tween tween) => Insert(_duration, tween);

    public Sequence Append(Action call) => Insert(_duration, call);

    /// <summary>Starts together with what was appended last.</summary>
    public Sequence Join(Tween tween) => Insert(_lastStart, tween);

    public Sequence Wait(float seconds)
    {
        // A Join after a pause starts with the pause: after a tween of 1 second and Wait(2), Join
        // starts at 1 and a following Append at 3 or later.
        _lastStart = _duration;
        _duration += Math.Max(0, seconds);
        return this;
    }

    public Sequence Insert(float at, Tween tween)
    {
        // Otherwise the list would advance the tween a second time each frame.
        tween.BecomePart();
        // A sequence lives and dies with what it moves first.
        if (Target == null && tween.Target != null)
            For(tween.Target);
        return Insert(new Part(at, tween, null));
    }

    public Sequence Insert(float at, Action call) => Insert(new Part(at, null, call));

    private Sequence Insert(Part part)
    {
        // Only a strictly later part is passed over, so parts with equal starts run in the order
        // they were added.
        var place = _parts.FindIndex(other => other.At > part.At);
        _parts.Insert(place < 0 ? _parts.Count : place, part);
        _lastStart = part.At;
        // Measured now: a nested sequence that grows afterwards doesn't lengthen this one.
        _duration = Math.Max(_duration, part.End);
        return this;
    }

    internal void GiveWay(ValueTween newer)
    {
        foreach (var part in _parts)
            if (part.Tween is ValueTween { HasBegun: true } older && older != newer && !part.IsOver && older.Moves(newer))
                older.IsOverruled = true;
            else if (part.Tween is Sequence inner)
                inner.GiveWay(newer);
    }

    protected override void Apply(float time)
    {
        // A callback may kill the sequence, and the parts after it must then stay untouched.
        for (var i = 0; i < _parts.Count && IsAlive; i++)
        {
            var part = _parts[i];
            if (part.IsOver || part.At > time + 1e-6f)
                continue;
            var isOver = time >= part.End - 1e-6f;
            // Marked first, since a call may complete the whole sequence.
            part.IsOver = isOver;
            if (part.Call is { } call)
                Guard.Call(call);
            else if (part.Tween is { HasLostTarget: false } tween)
            {
                // Time is cut to the part's length, so a long frame still brings it to its end
                // values: a part from 1 to 2 seconds, seen at 5, runs at 1. The part's own repeat
                // count plays no role.
                tween.Run(Math.Min(time - part.At, tween.Duration));
                if (isOver)
                    tween.FinishPart();
            }
        }
    }

    private protected override void Rewind()
    {
        foreach (var part in _parts)
        {
            part.IsOver = false;
            // Without this a nested sequence would find its parts still marked as over and do
            // nothing in the next round.
            if (part.Tween is Sequence inner)
                inner.Rewind();
        }
    }
}
