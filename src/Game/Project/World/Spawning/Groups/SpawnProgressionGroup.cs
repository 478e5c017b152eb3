namespace Vorn.Project;

/// <summary>What lies in a zone once the area was completed so many times.</summary>
public sealed class SpawnProgressionGroup : Component, IAutoRenamable
{
    [Authored] private int _spawnGroupWeight = 1;
    [Authored] private int _minimumProgressionRequired;

    private SpawnGroup? _chosenSpawnGroup;

    public int SpawnGroupWeight => _spawnGroupWeight;
    public int MinimumProgressionRequired => _minimumProgressionRequired;

    public string GetAutoRenamableName() => "SpawnProgressionGroup_level_" + _minimumProgressionRequired;

    public List<SpawnGroup> GetSpawnGroups() => GetAllInChildren<SpawnGroup>(includeInactive: true);

    public Dictionary<SpawnableType, List<SpawnerBase>> GetSpawns(bool areaReclaimed) =>
        (_chosenSpawnGroup = SpawnGroupChoice.Choose(GetSpawnGroups(), Entity))?.GetSpawnPoints(areaReclaimed) ?? [];

    public WallSpawnsSpawnResult SetupWalls() => _chosenSpawnGroup?.SetupWalls() ?? new(WallSpawnStrategy.Distinct, [], []);
}

internal static class SpawnGroupChoice
{
    /// <summary>Wakes one by its weight and puts the others to sleep. A faulty set-up must not stop an area: then there is none.</summary>
    public static SpawnGroup? Choose(List<SpawnGroup> groups, Entity owner)
    {
        var chosen = groups.Exists(static group => group.SpawnGroupWeight > 0) ? RandomUtilities.RollTable(groups, static group => group.SpawnGroupWeight) : null;
        if (chosen == null)
            Log.Error($"SpawnSystem: {owner.Name} has no spawn group that can be chosen", owner);
        foreach (var group in groups)
            group.Entity.SetActive(group == chosen);
        return chosen;
    }
}
