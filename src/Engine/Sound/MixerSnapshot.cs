namespace Vorn.Engine;

/// <summary>Levels of a mixer's groups that belong to one situation. Groups that it does not name return to their own.</summary>
public sealed class MixerSnapshot : Asset
{
    [Authored] public GroupLevel[] Levels { get; set; } = [];

    [Authored] public AudioMixer? Mixer { get; set; }

    /// <summary>Blends to this snapshot. The last request wins.</summary>
    public void TransitionTo(float seconds)
    {
        if (Mixer == null)
            Log.Error($"Snapshot {Name} belongs to no mixer.");
        else
            Mixer.Blend(this, seconds);
    }

    internal GroupLevels For(MixerGroup group)
    {
        foreach (var level in Levels)
            if (level.Group == group)
                return new(level.Volume, level.Cutoff);
        return new(group.Volume, group.Cutoff);
    }
}

[AuthoredRecord]
public sealed class GroupLevel
{
    public MixerGroup? Group;
    /// <summary>Decibels.</summary>
    public float Volume;
    /// <summary>Hertz.</summary>
    public float Cutoff = SoundMixer.OpenCutoff;
}
