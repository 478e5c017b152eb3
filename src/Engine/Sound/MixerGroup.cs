namespace Vorn.Engine;

/// <summary>Sounds that are made louder, softer or duller together. Groups are compared by identity, not by name.</summary>
public sealed class MixerGroup : Asset
{
    /// <summary>The group that this one is heard through; none for the outermost.</summary>
    [Authored] public MixerGroup? Parent { get; set; }

    /// <summary>Decibels. Snapshots replace it, exposed parameters add to it.</summary>
    [Authored] public float Volume { get; set; }

    /// <summary>Hertz. Snapshots replace it, exposed parameters lower it.</summary>
    [Authored] public float Cutoff { get; set; } = SoundMixer.OpenCutoff;

    /// <summary>While this group is heard, the owner steps back by up to <see cref="DuckingDepth"/> decibels.</summary>
    [Authored] public MixerGroup? DuckedBy { get; set; }
    [Authored] public float DuckingDepth { get; set; } = 12;

    /// <summary>Decibels at which the other group reaches the ducking; -80 switches it off.</summary>
    [Authored] public float DuckingSend { get; set; }

    [Authored] public AudioMixer? Mixer { get; set; }

    /// <summary>The loudest moment of the last few milliseconds, from 0; above 1 it is too loud.</summary>
    public float Peak => Bus.Peak;

    internal Bus Bus { get; } = new();
    internal GroupLevels Levels { get; set; }
}

/// <param name="Volume">Decibels.</param>
/// <param name="Cutoff">Hertz.</param>
internal readonly record struct GroupLevels(float Volume, float Cutoff)
{
    /// <summary>Somewhere on the way to another level; frequencies move by equal intervals.</summary>
    public GroupLevels Toward(GroupLevels goal, float share) => new(
        float.Lerp(Math.Max(Volume, -80), Math.Max(goal.Volume, -80), share),
        Cutoff * MathF.Pow(goal.Cutoff / Cutoff, share));
}
