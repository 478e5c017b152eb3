namespace Vorn.Project;

/// <summary>Which grey posters hang on a wall, and how untidily.</summary>
public sealed class PropagandaSpawnerConfig : Asset
{
    [Authored] public List<PropagandaSpawnpoint> PropagandaPosterTemplates = [];
    [Authored] public PropagandaSpawnSettings PropagandaSpawnSettings = new();
}

/// <summary>Lengths in units of the interface.</summary>
[AuthoredRecord]
public sealed class PropagandaSpawnSettings
{
    public List<RangeSetting> PosterSpawnRates = [];

    /// <summary>Kept free on each side.</summary>
    public int XPadding;
    public int MaxXOffset;
    public int MaxYOffset;
    public int MaxRotationDegrees;
}

[AuthoredRecord]
public sealed class RangeSetting
{
    public int MinAmountOfPosters;
    public int MaxAmountOfPosters;
    public int Weight;
}
