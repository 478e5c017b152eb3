namespace Vorn.Project;

/// <summary>What lies in a zone: always, or only during some activities.</summary>
public sealed class ActivityTypeSpawnGroup : Component, IAutoRenamable
{
    private const string kLogPrefix = "SpawnSystem: (ActivityTypeSpawnGroup): ";

    [Authored] private bool _allowAllActivities;
    [Authored] private List<ActivityType> _allowedActivities = [];

    private SpawnGroup? _chosenSpawnGroup;
    private SpawnProgressionGroup? _chosenSpawnProgressionGroup;
    private bool _hasProgressionGroups;

    /// <summary>Part of every visit, whatever the child does there.</summary>
    public bool IsAlwaysAvailable => _allowAllActivities;

    public string GetAutoRenamableName() => "ActivityTypeGroup";

    /// <summary>For towns, which lay out by lists. Without any activity it is there for all.</summary>
    internal void SetUp(List<ActivityType> activities) => (_allowAllActivities, _allowedActivities) = (activities.Count == 0, activities);

    public bool CanBeUsedForActivityType(ActivityType type) => _allowAllActivities || _allowedActivities.Contains(type);

    public List<SpawnProgressionGroup> GetSpawnProgressionGroups() => GetAllInChildren<SpawnProgressionGroup>(includeInactive: true);

    public List<SpawnGroup> GetSpawnGroups() => GetAllInChildren<SpawnGroup>(includeInactive: true);

    /// <summary>Only what is chosen later is awake.</summary>
    public void DisableSpawnGroups()
    {
        foreach (var group in GetSpawnProgressionGroups())
            group.Entity.SetActive(false);
        foreach (var group in GetSpawnGroups())
            group.Entity.SetActive(false);
    }

    /// <summary>Chooses anew and answers the spawners to fill, by kind.</summary>
    public Dictionary<SpawnableType, List<SpawnerBase>> GetSpawns(int areaProgression, bool areaReclaimed)
    {
        _chosenSpawnProgressionGroup = null;
        var groups = GetSpawnProgressionGroups();
        _hasProgressionGroups = groups.Count > 0;
        if (!_hasProgressionGroups)
        {
            Log.Warning($"{kLogPrefix}No progression spawn setup found in {Name}, returning a randomly selected group. PawnSpawnLocation will be default for zone", Entity);
            return (_chosenSpawnGroup = SpawnGroupChoice.Choose(GetSpawnGroups(), Entity))?.GetSpawnPoints(areaReclaimed) ?? [];
        }
        if ((_chosenSpawnProgressionGroup = Choose(groups, areaProgression, areaReclaimed)) is not { } chosen)
        {
            Log.Error(kLogPrefix + "Didnt find any valid spawngroups to choose - please verify setup is correct");
            return [];
        }
        foreach (var group in groups)
            group.Entity.SetActive(group == chosen);
        Log.Info($"{kLogPrefix}selected progression group {chosen.MinimumProgressionRequired}. Based on area progression of {areaProgression} and area reclaimed {areaReclaimed}");
        return chosen.GetSpawns(areaReclaimed);
    }

    public WallSpawnsSpawnResult SetupWalls() =>
        (_hasProgressionGroups ? _chosenSpawnProgressionGroup?.SetupWalls() : _chosenSpawnGroup?.SetupWalls()) ?? new(WallSpawnStrategy.Distinct, [], []);

    /// <summary>Of those whose requirement is met, the ones that require most. A reclaimed area may look like any of its days.</summary>
    private static SpawnProgressionGroup? Choose(List<SpawnProgressionGroup> groups, int areaProgression, bool areaReclaimed)
    {
        if (areaReclaimed)
            return RandomUtilities.RandomElement(groups);
        var met = groups.FindAll(group => group.MinimumProgressionRequired <= areaProgression);
        var candidates = met.FindAll(group => group.MinimumProgressionRequired == met.Max(static other => other.MinimumProgressionRequired));
        return candidates.Count == 1 || candidates.Exists(static group => group.SpawnGroupWeight > 0)
            ? RandomUtilities.RollTable(candidates, static group => group.SpawnGroupWeight) : null;
    }
}
