namespace Vorn.Core;

/// <summary>What sound events sound like in one mixer group.</summary>
public sealed class AudioGroupConfig : Asset
{
    [Authored] public MixerGroup? MixerGroup;
    [Authored] public AudioClipEntry[] Clips = [];

    public AudioClipEntry? GetClipForEvent(AudioEvent? audioEvent)
    {
        foreach (var entry in Clips)
            if (entry.Event == audioEvent)
                return entry;
        return null;
    }
}

/// <summary>One sound of a group: a clip or several that take turns, with their level and pitch and how far both may stray.</summary>
[AuthoredRecord]
public sealed class AudioClipEntry
{
    [Authored(Describes = true)] public AudioEvent? Event;
    /// <summary>Used when <see cref="Clips"/> is empty.</summary>
    public AudioClip? Clip;
    public List<AudioClip> Clips = [];
    public bool Looping;
    public int Index;
    public float Volume = 1;
    public float VolumeRandomization;
    public float Pitch = 1;
    public float PitchRandomization;

    public bool HasClip => Clip != null || Clips.Count > 0;

    /// <summary>Moves on to the next clip; after the last one they are shuffled.</summary>
    public int PlayIndex()
    {
        if (Index < Clips.Count - 1)
            return ++Index;
        if (Clips.Count > 1)
            RandomUtilities.ShuffleInPlaceNoRepeats(Clips);
        return Index = 0;
    }

    public AudioClip? GetNextClip() => Clips.Count > 0 ? Clips[PlayIndex()] : Clip;
}
