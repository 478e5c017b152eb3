namespace Vorn.Core;

/// <summary>Plays a sound event some time after an animator state begins, when it ends, or both.</summary>
public class PlayAudioStateBehaviour : StateBehaviour
{
    [Authored] protected AudioEvent? _audioEvent;
    [Authored] private bool _startsOnEnter = true;
    [Authored] private bool _startsOnExit;
    [Authored] private bool _stopOnExit;
    /// <summary>In seconds of the state's own time.</summary>
    [Authored] private float _delay;
    private AnimatorAudioEventsHandler? _audioPlayer;
    private float _timer;
    private bool _hasFired;

    public override void OnEnter(Animator animator, float speed) =>
        (_audioPlayer, _timer, _hasFired) = (AudioStateBehaviours.FindHandler(animator), 0, false);

    public override void OnUpdate(Animator animator, float speed)
    {
        if (_audioPlayer == null || _hasFired || !_startsOnEnter)
            return;
        _timer += speed * Time.Delta;
        if (_timer < _delay)
            return;
        _audioPlayer.PlayOneShotEvent(_audioEvent);
        _hasFired = true;
    }

    public override void OnExit(Animator animator, float speed)
    {
        if (_audioPlayer == null)
            return;
        if ((!_startsOnEnter || _hasFired) && _stopOnExit)
            _audioPlayer.StopOneShotEvent(_audioEvent);
        if (_startsOnExit)
            _audioPlayer.PlayOneShotEvent(_audioEvent);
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
        if (_audioEvents.Length > 0)
            _audioEvent = _audioEvents[Math.Clamp(index, 0, _audioEvents.Length - 1)];
        base.OnEnter(animator, speed);
    }
}

/// <summary>Stops a sound event some time after an animator state begins, when it ends, or both.</summary>
public sealed class StopAudioStateBehavior : StateBehaviour
{
    [Authored] private AudioEvent? _audioEvent;
    [Authored] private bool _stopOnEnter = true;
    [Authored] private bool _stopOnExit;
    [Authored] private float _delay;
    private AnimatorAudioEventsHandler? _audioPlayer;
    private float _timer;
    private bool _hasFired;

    public override void OnEnter(Animator animator, float speed) =>
        (_audioPlayer, _timer, _hasFired) = (AudioStateBehaviours.FindHandler(animator), 0, false);

    public override void OnUpdate(Animator animator, float speed)
    {
        if (_audioPlayer == null || _hasFired || !_stopOnEnter)
            return;
        _timer += speed * Time.Delta;
        if (_timer < _delay)
            return;
        _audioPlayer.StopOneShotEvent(_audioEvent);
        _hasFired = true;
    }

    public override void OnExit(Animator animator, float speed)
    {
        if (_audioPlayer != null && (!_stopOnEnter || _hasFired) && _stopOnExit)
            _audioPlayer.StopOneShotEvent(_audioEvent);
    }
}

internal static class AudioStateBehaviours
{
    public static AnimatorAudioEventsHandler? FindHandler(Animator animator)
    {
        var handler = animator.Get<AnimatorAudioEventsHandler>();
        if (handler == null)
            Log.Error($"Missing AnimatorAudioEventsHandler on animator hostobject on '{animator.Name}", animator);
        return handler;
    }
}
