/*
 * Looks up a sound event in an ordered list of groups and hands the entry it finds to the
 * AudioClipPlayer, which does the sounding, stopping and fading. The authored groups come into
 * force on creation and stay until SetAudioGroupOverride exchanges them. A fade in also runs the
 * other way: the player calls back here for the entry, since the groups are kept on this side.
 */
namespace Vorn.Core;

/// <summary>Plays the sounds of an animated figure from its own list of groups, which can be exchanged.</summary>
[Needs(typeof(Animator))]
public sealed class AnimatorAudioEventsHandler : Component
{
    [Authored] private AudioClipPlayer _player = null!;
    [Authored] private List<AudioGroupConfig> _audioGroups = [];
    private readonly List<AudioGroupConfig> _currentGroups = [];

    protected override void OnCreated() => SetAudioGroupOverride(_audioGroups);

    /// <summary>From now on these groups are searched, in order. Whatever sounds here falls silent.</summary>
    public void SetAudioGroupOverride(List<AudioGroupConfig> groups)
    {
        _currentGroups.Clear();
        // Copied, so the authored list stays as it is and later changes to the caller's list have
        // no effect here.
        _currentGroups.AddRange(groups);
        _player.StopAllClips();
    }

    public void PlayOneShotEvent(AudioEvent? audioEvent)
    {
        if (audioEvent is null)
        {
            Log.Warning("Attempting to play audioEvent, but event was null", this);
            return;
        }
        foreach (var group in _currentGroups)
            if (group.GetClipForEvent(audioEvent) is { } entry)
            {
                // The first entry for the event ends the search even if it has no clip, so an
                // earlier group can silence an event without an error.
                if (entry.HasClip)
                    _player.PlayOneShot(entry, group.MixerGroup);
                return;
            }
        ReportMissing(audioEvent);
    }

    /// <summary>The first entry with a single clip of its own.</summary>
    public AudioClipEntry? GetCurrentClipForEvent(AudioEvent? audioEvent)
    {
        // Unlike PlayOneShotEvent, this passes over an entry whose Clip is empty, even one that
        // fills its Clips list, and goes on to the next group.
        foreach (var group in _currentGroups)
            if (group.GetClipForEvent(audioEvent) is { Clip: not null } entry)
                return entry;
        ReportMissing(audioEvent);
        return null;
    }

    public void StopOneShotEvent(AudioEvent? audioEvent) => _player.StopOneShotEvent(audioEvent);
    public void FadeInEvent(AudioEvent? audioEvent, float time) => _player.FadeInEvent(audioEvent, time, this);
    public void FadeOutEvent(AudioEvent? audioEvent, float time, bool stopAfterFade) => _player.FadeOutEvent(audioEvent, time, stopAfterFade);
    public void SetVolumeForEvent(AudioEvent? audioEvent, float volume) => _player.SetVolumeForEvent(audioEvent, volume);
    public void SetPitchForEvent(AudioEvent? audioEvent, float pitch) => _player.SetPitchForEvent(audioEvent, pitch);

    private void ReportMissing(AudioEvent? audioEvent) => Log.Error($"No audio clips available for {audioEvent?.Name} at {Name}", this);
}
