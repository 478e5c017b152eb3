namespace Vorn.Project;

/// <summary>A higher value is more important.</summary>
public enum VoiceOverPriority
{
    None = 0,
    DefaultPrio = 1000,
    /// <summary>What to do next, and the words said with it.</summary>
    Instruction = 2000,
    /// <summary>What the child asked for with a tap.</summary>
    PlayerInitiated = 3000,
    DefinitionCard = 4000,
}

/// <summary>Something to say: a file of the word audio cache or a clip, plain or as a record scratch.</summary>
public readonly record struct VoiceOverControllerAudioClip(string? AudioFilePath, AudioClip? AudioClip, bool IsScratchClip)
{
    public static VoiceOverControllerAudioClip PathVOClip(string? fileName) => new(fileName, null, false);
    public static VoiceOverControllerAudioClip AudioClipVOClip(AudioClip clip) => new(null, clip, false);
    public static VoiceOverControllerAudioClip ScratchPathClip(string? fileName) => new(fileName, null, true);
}

public readonly record struct ClipAndSource(AudioSource audioSource, AudioClip? clip);

public static class AudioClipStitcher
{
    /// <summary>Plays the clips one after the other, beginning now.</summary>
    public static Sequence StitchAudioInSequence(IEnumerable<ClipAndSource> clips, float delay)
    {
        var sequence = new Sequence();
        // The voice is not slowed with the game.
        sequence.InRealTime();
        foreach (var (source, clip) in clips)
        {
            if (clip == null)
            {
                Log.Warning("AudioClip was null. Skipped.");
                continue;
            }
            sequence.Append(() =>
            {
                source.Clip = clip;
                source.Play();
            });
            sequence.Wait(clip.Length + Math.Max(0, delay));
        }
        return sequence;
    }
}
