namespace Vorn.Project.Spawning;

public enum SpawnPointStatePhase { NotSpawned, Spawned, OnCooldown, Despawned, Inactive, Manual }

/// <summary>What one spawn point has out in the world right now; one more for each kind that is made by hand.</summary>
public sealed class SpawnPointState(SpawnPointSettings settings, SpawnerBase? spawner = null)
{
    public SpawnPointSettings Settings { get; } = settings;
    public SpawnerBase? Spawner { get; } = spawner;
    public SpawnPointStatePhase Phase { get; set; }
    public HashSet<Spawnable> ActiveSpawnables { get; } = [];

    /// <summary>Gone since the last update; they wait to be put away.</summary>
    public HashSet<Spawnable> DespawnedSpawnables { get; } = [];
    public float CooldownTimer { get; set; }

    public bool Holds(Spawnable spawnable) =>
        Phase is SpawnPointStatePhase.Spawned or SpawnPointStatePhase.Manual && ActiveSpawnables.Contains(spawnable) && !DespawnedSpawnables.Contains(spawnable);
}
