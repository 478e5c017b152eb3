namespace Vorn.Project.Spawning;

/// <summary>No more than so many spawn points of a kind are filled at once.</summary>
[AuthoredRecord]
public record struct SpawnRestrictionData(SpawnableType? SpawnableType, int MaxSpawns)
{
    public SpawnableType? SpawnableType = SpawnableType;
    public int MaxSpawns = MaxSpawns;
}

/// <param name="RespawnAffectedType">Clears what is out, so that the places fill again under the new limit.</param>
public readonly record struct UpdateSpawnRestrictions(SpawnRestrictionData SpawnRestriction, bool RespawnAffectedType) : IGameEvent;

/// <summary>Things shall burst out of a place.</summary>
/// <param name="CountOverride">Below 0 the settings say how many.</param>
public readonly record struct RequestSpawnOnDemandEvent(
    SpawnableType? Type, PhysicsPatternSpawnerSettings Settings, Transform Origin, int CountOverride, bool IgnoreVelocityGating, Hook? OnSpawnedCallback) : IGameEvent;
