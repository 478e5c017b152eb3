namespace Vorn.Project;

[AuthoredRecord]
public sealed class SpawnGroupSettings
{
    public SpawnTypeSpawnLimit[] OptionalSpawnLimits = [];

    /// <summary>How often this group is drawn, compared to its neighbours.</summary>
    public int SpawnGroupWeight = 1;

    public enum SpawnTypeSpawnLimitMode { Percent, Fixed }

    /// <summary>Only some of the spawn points of a kind are used, others the next time.</summary>
    [AuthoredRecord]
    public sealed class SpawnTypeSpawnLimit
    {
        public SpawnableType? SpawnableType;
        public SpawnTypeSpawnLimitMode LimitMode;
        public float SpawnLimit = 0.8f;
        public int FixedSpawnLimit;
    }
}
