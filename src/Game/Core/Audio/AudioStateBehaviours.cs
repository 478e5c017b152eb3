/*
 * Times sound events against animator states. The base class looks up the
 * AnimatorAudioEventsHandler on entry, adds up scaled time on each update and calls Act once when
 * the delay is over; on exit it calls End and says whether that delay was still running.
 * Subclasses decide through ActsOnEnter whether the timed part runs at all, and supply what Act
 * and End do with the event. The variant that depends on a parameter only swaps the event before
 * the common entry code runs.
 */
namespace Vorn.Core;

/// <summary>Does something with a sound event some time after an animator state begins, when it ends, or both.</summary>
public abstract class AudioStateBehaviour : StateBehaviour
{
    [Authored] protected AudioEvent? _audioEvent;
    /// <summary>In seconds of the state's own time.</summary>
    [Authored] private float _delay;
    private AnimatorAudioEventsHandler? _audioPlayer;
    private float _timer;
    /// <summary>
    /// Goes up after Act and comes down only in OnEnter, so Act runs at most once per entry.
    /// </summary>
    private bool _hasActed;

    protected abstract bool ActsOnEnter { get; }

    public override void OnEnter(Animator animator, float speed)
    {
        (_audioPlayer, _timer, _hasActed) = (animator.Get<AnimatorAudioEventsHandler>(), 0, false);
        if (_audioPlayer == null)
            Log.Error($"Missing AnimatorAudioEventsHandler on animator hostobject on '{animator.Name}", animator);
    }

    public override void OnUpdate(Animator animator, float speed)
    {
        if (_audioPlayer == null || _hasActed || !ActsOnEnter)
            return;
        // Scaled by the speed passed in: at speed 2 a delay of 1 is over after half a second of
        // Time.Delta.
        _timer += speed * Time.Delta;
        if (_timer < _delay)
            return;
        Act(_audioPlayer);
        _hasActed = true;
    }

    public override void OnExit(Animator animator, float speed)
    {
        // With ActsOnEnter false nothing was due, so a behaviour that works only on exit is not
        // taken for an interrupted one.
        if (_audioPlayer != null)
            End(_audioPlayer, wasCutShort: ActsOnEnter && !_hasActed);
    }

    protected abstract void Act(AnimatorAudioEventsHandler player);

    /// <param name="player">The figure's voice.</param>
    /// <param name="wasCutShort">The state ended before its delay did.</param>
    protected abstract void End(AnimatorAudioEventsHandler player, bool wasCutShort);
}

public class PlayAudioStateBehaviour : AudioStateBehaviour
{
    [Authored] private bool _startsOnEnter = true;
    [Authored] private bool _startsOnExit;
    [Authored] private bool _stopOnExit;

    protected override bool ActsOnEnter => _startsOnEnter;

    protected override void Act(AnimatorAudioEventsHandler player) => player.PlayOneShotEvent(_audioEvent);

    protected override void End(AnimatorAudioEventsHandler player, bool wasCutShort)
    {
        // When the delay was cut short, Act has not played the event during this state, so there
        // is nothing of its own to stop.
        if (_stopOnExit && !wasCutShort)
            player.StopOneShotEvent(_audioEvent);
        if (_startsOnExit)
            player.PlayOneShotEvent(_audioEvent);
    }
}

/// <summary>Picks the event by a parameter of the animator.</summary>
public sealed class PlayParameterDependentAudioStateBehavior : PlayAudioStateBehaviour
{
    [Authored] private string _parameter = "";
    [Authored] private AudioEvent[] _audioEvents = [];

    public override void OnEnter(Animator animator, float speed)
    {
        var index = (int)MathF.Round(animator.GetFloat(_parameter), MidpointRounding.ToEven);
        // An empty list leaves _audioEvent as it was. Ties round to the even number, so 0.5 gives
        // 0 and 1.5 gives 2, and the clamp makes 7 pick the last of three events.
        if (_audioEvents.Length > 0)
            _audioEvent = _audioEvents[Math.Clamp(index, 0, _audioEvents.Length - 1)];
        base.OnEnter(animator, speed);
    }
}

public sealed class StopAudioStateBehavior : AudioStateBehaviour
{
    [Authored] private bool _stopOnEnter = true;
    [Authored] private bool _stopOnExit;

    protected override bool ActsOnEnter => _stopOnEnter;

    protected override void Act(AnimatorAudioEventsHandler player) => player.StopOneShotEvent(_audioEvent);

    protected override void End(AnimatorAudioEventsHandler player, bool wasCutShort)
    {
        if (_stopOnExit && !wasCutShort)
            player.StopOneShotEvent(_audioEvent);
    }
}
