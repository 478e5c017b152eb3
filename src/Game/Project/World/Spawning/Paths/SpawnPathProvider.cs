namespace Vorn.Project;

/// <summary>How a row of things is laid along a path. Lengths in metres.</summary>
[AuthoredRecord]
public sealed class PathSpawnSettings
{
    public float Spacing = 2;
    public float StartOffset;
    public float MaxDistance = float.PositiveInfinity;
}

public abstract class SpawnPathProvider : Component
{
    /// <summary>Worked out on demand, place by place.</summary>
    public abstract IEnumerable<(Vector3 Position, Quaternion Rotation)> GetSpawnLocations(PathSpawnSettings settings);
}

/// <summary>Offers places of its own choice; rails do.</summary>
public interface ISpawnLocationsProvider
{
    Entity Entity { get; }
    bool IsSpawningEnabled { get; }
    IEnumerable<(Vector3 Position, Quaternion Rotation)> GetSpawnLocations { get; }
    float Distance { get; }
    float Offset { get; }
    float MaxLength { get; }
}
