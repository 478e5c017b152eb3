/*
 * Gives spawners their common ground: the settings, the places that a subclass works out, and the
 * modifiers to be run over a thing once it has been spawned.
 */
namespace Vorn.Project;

/// <summary>A place where things appear.</summary>
public abstract class SpawnerBase : Component
{
    [Authored] protected SpawnPointSettings? _settings;
    [Authored] private List<PostSpawnModifier> _postSpawnModifiers = [];

    public SpawnPointSettings? Settings => _settings;
    public IReadOnlyList<PostSpawnModifier> PostSpawnModifiers => _postSpawnModifiers;

    public abstract bool IsSpawnerActive { get; }

    /// <summary>Worked out on demand, place by place.</summary>
    public abstract IEnumerable<(Vector3 Position, Quaternion Rotation)> GetSpawnLocations();

    /// <summary>
    /// Runs in list order, so a later modifier finds what an earlier one has changed; entries that
    /// are gone are passed over.
    /// </summary>
    public void ApplyPostSpawnModifiers(Spawnable spawnable)
    {
        foreach (var modifier in _postSpawnModifiers)
            if (Alive(modifier))
                modifier.Run(spawnable);
    }
}
