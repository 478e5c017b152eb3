namespace Vorn.Project;

/// <summary>How the word of a spoken sentence is left out.</summary>
[AuthoredRecord]
public sealed class SentenceAudioProcessorConfig
{
    public SentenceAudioProcessor.FillOptions FillOption = SentenceAudioProcessor.FillOptions.SineWave660Hz;
    /// <summary>Seconds; a shorter gap is stretched. 0 leaves gaps as they are.</summary>
    public float MinimumPauseDuration;
    /// <summary>How much louder than around the word its edge must be; 0 leaves the edges as they were timed.</summary>
    public float WaveDescentCutoff = 50;
    public AudioClip EffectSound = null!;
    public float EffectSoundFadeDurationInSeconds = 0.2f;

    public bool MinimumPauseEnabled => MinimumPauseDuration > 0;
}
