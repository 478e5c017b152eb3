namespace Vorn.Core;

/// <summary>What one player knows about one sound event: the source that plays it, and its levels.</summary>
public sealed class PlayingClip(AudioSource source, AudioEvent audioEvent)
{
    public AudioSource Source { get; } = source;
    public AudioEvent Event { get; } = audioEvent;

    /// <summary>Drawn anew whenever the source is set up for a play.</summary>
    public float InitialVolume;
    public float InitialPitch;

    /// <summary>What the caller asked for.</summary>
    public float Volume = 1;
    public float FaderVolume = 1;

    /// <summary>On the audio clock.</summary>
    public double LastPlayed = double.NegativeInfinity;
    public Routine? FadeRoutine;
}
