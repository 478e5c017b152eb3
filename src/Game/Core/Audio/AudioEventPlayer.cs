/*
 * Plays an event by looking up its entry in one authored group and passing it to the
 * AudioClipPlayer on the same object, at that player's own mixer group.
 */
namespace Vorn.Core;

/// <summary>Plays the events of one group from the place of its object.</summary>
[Needs(typeof(AudioClipPlayer))]
public sealed class AudioEventPlayer : Component
{
    [Authored] private AudioGroupConfig _group = null!;
    private AudioClipPlayer? _player;

    protected override void OnCreated() => _player = Get<AudioClipPlayer>();

    public void PlayOneShot(AudioEvent? audioEvent)
    {
        // The player found on creation may have been removed since, so it is looked up again
        // before the play is given up.
        if (!Alive(_player))
            _player = Get<AudioClipPlayer>();
        if (_player == null)
            Log.Error("AudioClipPlayer reference on is null AudioEventPlayer even after trying to get it again, bailing, shouldn't happen.", this);
        else if (_group.GetClipForEvent(audioEvent) is { } entry)
            _player.PlayOneShot(entry);
        else
            Log.Error($"Could not find AudioClip for AudioEvent {audioEvent?.Name} in AudioGroupConfig {_group.Name}. Active scene: {Scenes.Active.Name}", this);
    }
}
