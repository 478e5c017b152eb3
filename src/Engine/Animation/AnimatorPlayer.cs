/*
 * Runs the states of one layer for its Animator. Advance takes at most one open transition, moves
 * the clocks of the current and the leaving state, then calls the behaviours and raises clip
 * events. Pose, called after it, samples the current state and fades from the one being left. Both
 * work on the same clocks, which Enter resets on each change of state. Parameters and triggers
 * stay with the Animator and are read through it, so all layers share them; Between turns a blend
 * parameter into the two motions that sampling, length and events use.
 */
using System.Globalization;

namespace Vorn.Engine;

/// <summary>One layer at work: the state it is in, the one it is leaving, and the way between them.</summary>
internal sealed class AnimatorPlayer
{
    private readonly Animator _animator;
    private readonly AnimatorLayer _layer;
    private readonly Dictionary<AnimatorState, List<StateBehaviour>> _behaviours = [];
    private readonly (AnimatorTransition Way, Condition[] When)[] _ways;
    /// <summary>
    /// The state being left, or null when no fade is under way.
    /// </summary>
    private AnimatorState? _left;
    private float _time;
    private float _leftTime;
    private float _fade;
    private float _fadeLength;
    private PosedBone[] _leftPose = [];
    private PosedBone[] _mix = [];
    private bool _hasEntered;

    public AnimatorPlayer(Animator animator, AnimatorLayer layer)
    {
        (_animator, _layer, Weight, State) = (animator, layer, layer.Weight, layer.States[0]);
        // False sorts before true, so transitions from any state come first. The sort is stable
        // and keeps the authored order within both groups. Conditions are parsed once here instead
        // of in each frame.
        _ways = [.. layer.Transitions.OrderBy(way => way.From.Count > 0).Select(way => (way, way.When.Select(Condition.Read).ToArray()))];
    }

    public float Weight { get; set; }
    public bool Adds => _layer.Adds;

    /// <summary>The bones that the layer may move; all without a list.</summary>
    public bool[]? Bones { get; private set; }
    public AnimatorState State { get; private set; }
    /// <summary>
    /// Time is not wrapped, so 3 seconds into a motion of 2 seconds gives 1.5.
    /// </summary>
    public float Progress => _time / Length(State);

    public void Learn(Rig rig) => Bones = _layer.From.Length > 0 ? rig.HangingFrom(_layer.From) : null;

    public bool Play(string name, float time)
    {
        if (_layer.States.Find(state => state.Name == name) is not { } state)
            return false;
        Enter(state, fade: 0);
        _time = time * Length(state);
        return true;
    }

    public void Advance(float seconds)
    {
        // The first state is entered here and not in the constructor, so its OnEnter runs with the
        // first frame. After an earlier Play this is skipped.
        if (!_hasEntered)
            Enter(State, 0);
        foreach (var (way, when) in _ways)
            if (IsOpen(way, when))
            {
                // Triggers are used up only once the whole transition is open, so a trigger whose
                // other conditions fail stays set for later. Names that are no triggers are
                // unaffected.
                foreach (var condition in when)
                    _animator.TakeTrigger(condition.Name);
                Enter(FindState(way.To) ?? State, way.Fade);
                break;
            }

        var speed = SpeedOf(State);
        // Read after any transition, so a newly entered state counts its events from zero and not
        // from the old state's time.
        var before = _time;
        _time += seconds * speed;
        // The state being left plays on during the fade, but its behaviours are not updated and
        // its clip events are not raised.
        _leftTime += _left == null ? 0 : seconds * SpeedOf(_left);
        _fade += seconds;
        foreach (var behaviour in BehavioursOf(State))
            behaviour.OnUpdate(_animator, speed);
        if (Dominant(State) is { } clip)
            ClipEvents.Raise(_animator, clip, before, _time);
    }

    public void Pose(PosedBone[] pose)
    {
        Sample(State, _time, pose);
        if (_left == null || _fade >= _fadeLength)
        {
            _left = null;
            return;
        }
        // The buffer is kept between frames and replaced only when the bone count differs, as it
        // may after a Rebind.
        if (_leftPose.Length != pose.Length)
            _leftPose = new PosedBone[pose.Length];
        Array.Fill(_leftPose, PosedBone.Rest);
        Sample(_left, _leftTime, _leftPose);
        var share = _fade / _fadeLength;
        // Eases the fade in and out: a share of 0.25 becomes about 0.16, 0.5 stays 0.5, and 0.75
        // becomes about 0.84.
        share = share * share * (3 - 2 * share);
        for (var i = 0; i < pose.Length; i++)
            pose[i] = PosedBone.Fade(_leftPose[i], pose[i], share);
    }

    /// <summary>
    /// OnExit runs while State is still the old one, then the states are swapped, then OnEnter
    /// runs. A fade above zero keeps the old state and its time in _left; one that starts during
    /// another fade drops the state left earlier.
    /// </summary>
    private void Enter(AnimatorState state, float fade)
    {
        if (_hasEntered)
            foreach (var behaviour in BehavioursOf(State))
                behaviour.OnExit(_animator, SpeedOf(State));
        _hasEntered = true;
        (_left, _leftTime) = fade > 0 ? (State, _time) : (null, 0);
        (State, _time, _fade, _fadeLength) = (state, 0, 0, fade);
        foreach (var behaviour in BehavioursOf(state))
            behaviour.OnEnter(_animator, SpeedOf(state));
    }

    private bool IsOpen(AnimatorTransition way, Condition[] when)
    {
        // A transition from any state does not lead into the state already running, or a lasting
        // condition would restart it in each frame. A set trigger among its conditions permits the
        // restart.
        if (way.From.Count > 0 ? !way.From.Contains(State.Name) : way.To == State.Name && !HasTrigger(when))
            return false;
        if (way.After > 0 && Progress < way.After)
            return false;
        foreach (var condition in when)
            if (!condition.Holds(_animator))
                return false;
        // A transition with neither conditions nor a share to wait for never opens.
        return way.After > 0 || when.Length > 0;
    }

    // Plain loops: these run for every figure in every frame and must leave no garbage.
    private AnimatorState? FindState(string name)
    {
        foreach (var state in _layer.States)
            if (state.Name == name)
                return state;
        return null;
    }

    private bool HasTrigger(Condition[] when)
    {
        foreach (var condition in when)
            if (_animator.HasTrigger(condition.Name))
                return true;
        return false;
    }

    private void Sample(AnimatorState state, float time, PosedBone[] pose)
    {
        var motions = state.Motions;
        if (motions.Count == 0)
            return;
        if (state.BlendBy == null || motions.Count == 1)
        {
            if (motions[0].Clip is { } only)
                _animator.Rig!.Sample(only, time, pose);
            return;
        }
        // All motions of a blend keep step: they are read at the same share of their lengths.
        var (low, high, share) = Between(state);
        // With clips of 1 and 2 seconds at share 0.5 the blended length is 1.5. A time of 0.75 is
        // then progress 0.5, which reads the clips at 0.5 and 1 second.
        var progress = time / Length(state);
        if (motions[low].Clip is { } a)
            _animator.Rig!.Sample(a, progress * a.Duration, pose);
        if (share <= 0 || motions[high].Clip is not { } b)
            return;
        if (_mix.Length != pose.Length)
            _mix = new PosedBone[pose.Length];
        Array.Fill(_mix, PosedBone.Rest);
        _animator.Rig!.Sample(b, progress * b.Duration, _mix);
        for (var i = 0; i < pose.Length; i++)
            pose[i] = PosedBone.Mix(pose[i], _mix[i], share);
    }

    private (int Low, int High, float Share) Between(AnimatorState state)
    {
        var value = _animator.GetFloat(state.BlendBy!);
        var high = 0;
        // Finds the first motion placed above the value. With places 0, 2 and 6, a value of 3
        // gives motions 1 and 2 at share 0.25. Values outside the scale hold the first or last
        // motion.
        while (high < state.Motions.Count && state.Motions[high].At <= value)
            high++;
        if (high == state.Motions.Count)
            return (state.Motions.Count - 1, state.Motions.Count - 1, 0);
        if (high == 0)
            return (0, 0, 0);
        var (from, to) = (state.Motions[high - 1].At, state.Motions[high].At);
        return (high - 1, high, (value - from) / (to - from));
    }

    private AnimationClip? Dominant(AnimatorState state)
    {
        // Only the motion with the larger share raises events, so a blend of two walks does not
        // sound each step twice. At exactly one half it is the higher one.
        if (state.Motions.Count == 0)
            return null;
        var (low, high, share) = state.BlendBy == null ? (0, 0, 0f) : Between(state);
        return state.Motions[share < 0.5f ? low : high].Clip;
    }

    private float Length(AnimatorState state)
    {
        // Without motions one round counts as a second, which keeps Progress defined.
        if (state.Motions.Count == 0)
            return 1;
        var (low, high, share) = state.BlendBy == null ? (0, 0, 0f) : Between(state);
        return float.Lerp(state.Motions[low].Clip?.Duration ?? 1, state.Motions[high].Clip?.Duration ?? 1, share);
    }

    private float SpeedOf(AnimatorState state)
    {
        var speed = state.Speed * (state.SpeedBy == null ? 1 : _animator.GetFloat(state.SpeedBy));
        // With the last motion placed at 4, a blend value of 6 plays 1.5 times as fast; up to 4
        // the speed is unchanged.
        return state is { KeepsPace: true, BlendBy: { } scale, Motions: [.., { At: > 0 and var last }] } ? speed * MathF.Max(1, _animator.GetFloat(scale) / last) : speed;
    }

    private List<StateBehaviour> BehavioursOf(AnimatorState state)
    {
        // The controller's states may serve several animators, so behaviours are copied on first
        // use and then kept for this player.
        if (!_behaviours.TryGetValue(state, out var own))
            _behaviours[state] = own = [.. state.Behaviours.Select(Cloner.CopyRecord)];
        return own;
    }

    /// <summary>"Grounded", "!Grounded", "Speed > 2".</summary>
    private readonly record struct Condition(string Name, string Sign, float Value)
    {
        public static Condition Read(string text)
        {
            var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            // Three words make a comparison, and the third must be a number or parsing throws. A
            // leading "!" asks for zero, a bare name for anything but zero.
            return words.Length == 3 ? new(words[0], words[1], float.Parse(words[2], CultureInfo.InvariantCulture))
                : text.StartsWith('!') ? new(text[1..].Trim(), "==", 0)
                : new(text.Trim(), "!=", 0);
        }

        public bool Holds(Animator animator)
        {
            // A set trigger counts as 1, so its bare name holds. Otherwise the parameter's value
            // decides, and an unknown name reads as 0.
            var value = animator.HasTrigger(Name) ? 1 : animator.GetFloat(Name);
            return Sign switch
            {
                ">" => value > Value,
                "<" => value < Value,
                ">=" => value >= Value,
                "<=" => value <= Value,
                "==" => value == Value,
                _ => value != Value,
            };
        }
    }
}
