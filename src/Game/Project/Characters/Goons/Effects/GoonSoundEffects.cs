/*
 * Plays a goon's sounds when their triggers come in and sees to it that a last sound can end after
 * the goon is gone. OnCreated gives the effects one shared player and a callback, then puts them
 * in the base class's list, through which triggers reach them. An effect that unparents the player
 * calls back; the handler then takes no more triggers, mutes the faders and destroys its entity
 * after a wait. A pause of the brain works on the same faders.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>What is heard of a goon's moods. Stands on an object of its own, so that the last sound can outlive the goon.</summary>
public sealed class GoonSoundEffects : GoonEffectsHandler
{
    [Authored] private List<SoundEffect> _soundEffects = [];
    [Authored] private AudioEventPlayer _audioEventPlayer = null!;

    /// <summary>Seconds.</summary>
    [Authored] private float _selfDestructOnUnParentTime = 3;

    protected override void OnCreated()
    {
        // Must run before the first trigger, because Start uses the player without asking whether
        // it is there.
        foreach (var effect in _soundEffects)
            effect.SetUp(_audioEventPlayer, StartDelayedSelfDestruction);
        _effects = [.. _soundEffects];
    }

    protected override void OnEnabled() => NpcBehaviourBrain.Instance.OnPausedEvent += OnPaused;

    /// <summary>
    /// The brain's event would otherwise go on holding and calling a handler that is disabled.
    /// </summary>
    protected override void OnDisabled() => NpcBehaviourBrain.Instance.OnPausedEvent -= OnPaused;

    private void OnPaused(bool paused)
    {
        foreach (var effect in _soundEffects)
            effect.Mute(paused);
    }

    private void StartDelayedSelfDestruction()
    {
        _blockIncomingEvents = true;
        // Silences faders only; one-shots go through the player and are not touched by it.
        OnPaused(true);
        Start(EndAfter(_selfDestructOnUnParentTime));
    }

    private IEnumerator EndAfter(float seconds)
    {
        // Delay and sound together have to fit into this time: with 3 seconds and a delay of 1, 2
        // are left for the sound.
        yield return Wait.Seconds(seconds);
        Destroy(Entity);
    }
}

[AuthoredRecord]
public sealed class SoundEffect : IGoonEffectHandler
{
    public enum SoundLogic { PlayOneShot, FadeIn, FadeOut, FadeInOut, FadeOutIn }

    public SoundLogic _logic;
    public GoonEffectsHandler.EffectTrigger _trigger;
    public AudioEvent? _audioEvent;

    /// <summary>Seconds until the event sounds.</summary>
    public float _delay;
    public AudioFader? _audioFader;

    /// <summary>Goes on when the goon is gone.</summary>
    public bool _unParent;

    /// <summary>The fader takes one of them each time.</summary>
    public List<AudioClip> _randomClipSelection = [];

    private AudioEventPlayer _audioEventPlayer = null!;
    private Action? _onUnParent;

    public bool Started { get; private set; }

    internal void SetUp(AudioEventPlayer player, Action onUnParent) => (_audioEventPlayer, _onUnParent) = (player, onUnParent);

    public void Start(GoonEffectsHandler.EffectTrigger trigger)
    {
        if (trigger != _trigger)
            return;
        Started = true;
        if (_unParent)
        {
            _audioEventPlayer.Transform.SetParent(null);
            _onUnParent?.Invoke();
            // Forgotten after the first call, so this effect can't start the countdown twice.
            _onUnParent = null;
        }
        // Only one-shots heed the delay; fades begin at once.
        if (_logic == SoundLogic.PlayOneShot && _delay > 0)
            Tweens.After(_delay, () => _audioEventPlayer.PlayOneShot(_audioEvent), _audioEventPlayer);
        else if (_logic == SoundLogic.PlayOneShot)
            _audioEventPlayer.PlayOneShot(_audioEvent);
        else if (_logic is SoundLogic.FadeIn or SoundLogic.FadeInOut)
        {
            // Once clips are listed a fader is required. With an empty list it keeps the clip it
            // has.
            if (_randomClipSelection.Count > 0)
                _audioFader!.AudioSource.Clip = _randomClipSelection[Random.Shared.Next(_randomClipSelection.Count)];
            _audioFader?.FadeIn();
        }
        else
            _audioFader?.FadeOut();
    }

    public void Stop(GoonEffectsHandler.EffectTrigger trigger)
    {
        if (trigger != _trigger || !Started)
            return;
        // Only the two-way fades are turned back. One-shots, FadeIn and FadeOut are left as they
        // are.
        if (_logic == SoundLogic.FadeInOut)
            _audioFader?.FadeOut();
        else if (_logic == SoundLogic.FadeOutIn)
            _audioFader?.FadeIn();
    }

    public void Mute(bool toggle)
    {
        if (_audioFader != null)
            _audioFader.VolumeControl = toggle ? 0 : 1;
    }
}
