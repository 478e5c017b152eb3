/*
 * Leaves the places to a path provider, which works them out from the path settings, and counts as
 * active only while both its own object and the provider's are.
 */
namespace Vorn.Project;

/// <summary>A row of things along a path.</summary>
public sealed class PathSpawner : SpawnerBase, IAutoRenamable
{
    [Authored] private PathSpawnSettings? _pathSpawnSettings = new();
    [Authored] private SpawnPathProvider? _spawnPathProvider;

    public SpawnPathProvider? SpawnPathProvider => _spawnPathProvider;

    public override bool IsSpawnerActive => Entity.ActiveInScene && Enabled && _spawnPathProvider is { Entity.ActiveInScene: true, Enabled: true };

    /// <summary>
    /// Empty when the provider is gone or inactive or there are no path settings. Unlike
    /// IsSpawnerActive it doesn't ask whether this spawner or the provider is enabled.
    /// </summary>
    public override IEnumerable<(Vector3 Position, Quaternion Rotation)> GetSpawnLocations() =>
        Alive(_spawnPathProvider) && _spawnPathProvider.Entity.ActiveInScene && _pathSpawnSettings != null
            ? _spawnPathProvider.GetSpawnLocations(_pathSpawnSettings) : [];

    public string GetAutoRenamableName() => "PathSpawner_" + (_settings?.Type?.Name ?? "Default");

    /// <summary>For rows that code lays out.</summary>
    internal void SetUp(SpawnPointSettings settings, SpawnPathProvider provider, PathSpawnSettings path) =>
        (_settings, _spawnPathProvider, _pathSpawnSettings) = (settings, provider, path);
}
