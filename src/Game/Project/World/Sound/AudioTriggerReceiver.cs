/*
 * Plays a one-shot sound for each trigger signal, choosing the event by the signal's value and the
 * clip from the authored group.
 */
namespace Vorn.Project.TriggerSystem;

/// <summary>One sound when a trigger turns on, another when it turns off.</summary>
[Needs(typeof(AudioClipPlayer))]
public sealed class AudioTriggerReceiver : TriggerReceiverBase
{
    private const string PrefixString = "AudioTriggerReceiver: ";

    [Authored] private AudioGroupConfig? _group;
    [Authored] private AudioEvent? _triggerOnEvent;
    [Authored] private AudioEvent? _triggerOffEvent;
    [Authored] private bool _onlyTriggerWhenValueChanged;
    /// <summary>
    /// Starts as false, so with _onlyTriggerWhenValueChanged a first signal of false is silent. The
    /// signals false, true, true, false then play only the on sound and the off sound, once each.
    /// </summary>
    private bool _storedTriggerValue;
    private AudioClipPlayer? _player;

    protected override void OnCreated()
    {
        _player = Get<AudioClipPlayer>();
        base.OnCreated();
    }

    protected override void OnTriggerEvent(TriggerEventSignal signal)
    {
        if (_onlyTriggerWhenValueChanged && signal.Value == _storedTriggerValue)
            return;
        // Stored even if no event is set for this value, so a silent change still counts as one.
        _storedTriggerValue = signal.Value;
        if ((signal.Value ? _triggerOnEvent : _triggerOffEvent) is { } audioEvent)
            Play(audioEvent);
    }

    private void Play(AudioEvent audioEvent)
    {
        // An unset event is allowed and stays silent, but once there is an event, a missing
        // player, group or clip is logged as an error.
        if (!Alive(_player))
            Report("_player is null.");
        else if (_group == null)
            Report("_group is null.");
        else if (_group.GetClipForEvent(audioEvent) is { } entry)
            _player.PlayOneShot(entry);
        else
            Report($"clip is null couldn't find it in _group {_group.Name}.");
    }

    private void Report(string problem) => Log.Error($"{PrefixString} {problem} Object: {Name}", this);
}
