namespace Vorn.Project;

/// <summary>A kind of ground. Code knows "Default", "Concrete", "Dirt", "Mud", "Sand", "Grass", "Snow", "Powder", "Ice", "Wet", "WetOil" and "grind".</summary>
public sealed class GroundModifierId : IdAsset<GroundModifierId>;

/// <summary>Marks what a surface is made of.</summary>
public sealed class GroundModifier : Component
{
    [Authored] private GroundModifierId? _config;

    /// <summary>A child who falls may come back here.</summary>
    [Authored] public bool IsSafeForRespawn = true;

    /// <summary>For ground that is made from lists instead of by hand.</summary>
    internal void SetUp(GroundModifierId config) => _config = config;

    /// <summary>The kind of everything unmarked.</summary>
    public static GroundModifierId? DefaultConfig
    {
        get => GameLoop.Current.Get<Defaults>().Id;
        set => GameLoop.Current.Get<Defaults>().Id = value;
    }

    public GroundModifierId? ConfigOrDefault => _config ?? GetDefault();

    public static GroundModifierId? GetDefault()
    {
        if (DefaultConfig is null)
            Log.Error("No Default config has been initialized, shouldn't happen! Returning null.");
        return DefaultConfig;
    }

    private sealed class Defaults
    {
        public GroundModifierId? Id { get; set; }
    }
}

/// <summary>How a kind of ground changes movement.</summary>
public sealed class GroundModifierConfig : Asset
{
    [Authored] public float GripFactor = 1;
    [Authored] public float MaxSpeed = float.PositiveInfinity;
    [Authored] public float Drag;
    [Authored] public float AirReactivenessMultiplier = 1;
    [Authored] public bool AlwaysApplies;
}

/// <summary>What each kind of ground does to one way of moving.</summary>
[AuthoredRecord]
public sealed class GroundModifierBehaviours
{
    public List<Entry> Values = [];
    public GroundModifierConfig? Fallback;

    public GroundModifierConfig? GetConfig(GroundModifierId? id) => GetConfigOrValue(id, Fallback);

    public GroundModifierConfig? GetConfigOrValue(GroundModifierId? id, GroundModifierConfig? fallback)
    {
        foreach (var entry in Values)
            if (entry.Id == id)
                return entry.Config;
        return fallback;
    }

    [AuthoredRecord]
    public sealed class Entry
    {
        public GroundModifierId? Id;
        public GroundModifierConfig? Config;
    }
}

/// <summary>What each kind of ground sounds like. The first entry stands for all that are not listed.</summary>
public sealed class GroundAudioCollectionConfig : Asset
{
    [Authored] public List<GroundAudioEntry> Values = [];

    public GroundAudioEntry GetGroundAudio(GroundModifierId? id)
    {
        foreach (var entry in Values)
            if (entry.Id == id)
                return entry;
        return GetDefaultAudio();
    }

    public GroundAudioEntry GetDefaultAudio() => Values[0];

    [AuthoredRecord]
    public sealed class GroundAudioEntry
    {
        public GroundModifierId? Id;
        [Authored("MovingAudio")] public AudioEvent? FootStep;
        [Authored("ImpactAudio")] public AudioEvent? Landing;
        public AudioEvent? Roll;
        public AudioEvent? TransitionIn;
        public AudioEvent? TransitionOut;
    }
}
