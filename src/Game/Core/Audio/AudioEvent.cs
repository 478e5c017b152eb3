namespace Vorn.Core;

/// <summary>Names a sound. What it sounds like is decided by the <see cref="AudioGroupConfig"/>s in use.</summary>
public sealed class AudioEvent : IdAsset<AudioEvent>, ICheckedRecord
{
    [Authored] private bool _interruptGroup;

    /// <summary>No more than <see cref="MaxConcurrent"/> plays at a time, on all players together.</summary>
    [Authored] public bool CapConcurrent;
    [Authored] public int MaxConcurrent;

    /// <summary>Plays without a place. Silent while there is no player.</summary>
    public void PlayOneShot()
    {
        if (UIAudioManager.Instance is { } player)
            player.PlayOneShotEvent(this, _interruptGroup);
    }

    /// <summary>What <see cref="PlayOneShot"/> would play now.</summary>
    public AudioClipEntry? GetClip() => UIAudioManager.Instance?.GetClipEntryForEvent(this);

    /// <summary>Plays as part of the music.</summary>
    public void PlayOneShotMusic() => MusicController.Instance?.PlayOneShotEvent(this);

    /// <summary>What shall stay silent names no event at all.</summary>
    public string? FindFault() => Content.Current.GetAll<AudioGroupConfig>().Any(group => group.GetClipForEvent(this) is { HasClip: true }) ? null
        : "nobody hears it: no AudioGroupConfig has a Clip for it, as settings/tutorial/TutorialVoices.yaml has for the lessons.";
}
