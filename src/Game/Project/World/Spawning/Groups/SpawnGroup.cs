/*
 * Sorts the spawners below it by kind once, on the first GetSpawnPoints, and then draws from each
 * kind anew on every call: shuffled, filtered by whether the area is reclaimed, and cut to the
 * limit for that kind. Spawners added later aren't seen, as the sorted lists are kept. SetupWalls
 * works apart from this and keeps the wall spawns it found for as long as they are alive.
 */
namespace Vorn.Project;

/// <summary>Spawn points that belong together. Of several groups side by side one is drawn.</summary>
public sealed class SpawnGroup : Component, IAutoRenamable
{
    private const string kLogPrefix = "SpawnSystem: (SpawnGroup): ";

    [Authored] private SpawnGroupSettings _settings = new();

    private readonly Dictionary<SpawnableType, List<SpawnerBase>> _typedSpawns = [];
    private Dictionary<SpawnableType, List<SpawnerBase>> _chosenSpawns = [];
    private List<SpawnerBase>? _allSpawnPoints;
    private WallSpawns? _wallSpawns;

    public int SpawnGroupWeight => _settings.SpawnGroupWeight;

    public string GetAutoRenamableName() => "SpawnGroup";

    /// <summary>The chosen ones by kind; the others stay empty this time.</summary>
    public Dictionary<SpawnableType, List<SpawnerBase>> GetSpawnPoints(bool areaReclaimed)
    {
        if (_allSpawnPoints == null)
            InitSpawnPoints();
        InitGroups();
        // A new dictionary each time, so the one answered before isn't changed by the next choice.
        _chosenSpawns = [];
        foreach (var (type, spawners) in _typedSpawns)
            _chosenSpawns[type] = Choose(type, spawners, areaReclaimed);
        InitGroups();
        return _chosenSpawns;
    }

    public WallSpawnsSpawnResult SetupWalls()
    {
        if (!Alive(_wallSpawns))
        {
            var found = GetAllInChildren<WallSpawns>();
            if (found.Count > 1)
                Log.Error("Multiple wall spawns found for spawngroup! defaulting to first found ", Entity);
            _wallSpawns = found.FirstOrDefault();
        }
        return _wallSpawns?.SetupWalls() ?? new(WallSpawnStrategy.Distinct, [], []);
    }

    public SpawnGroupSettings.SpawnTypeSpawnLimit? GetSpawnLimitOrNull(SpawnableType type) =>
        Array.Find(_settings.OptionalSpawnLimits, limit => limit.SpawnableType == type);

    private void InitSpawnPoints()
    {
        _allSpawnPoints = GetAllInChildren<SpawnerBase>(includeInactive: true);
        // One without settings or type is switched off and left out, so the lists take in only
        // spawners whose Settings is there; Choose relies on that.
        foreach (var spawner in _allSpawnPoints)
            if (spawner.Settings is not { Type: { } type })
            {
                Log.Warning(kLogPrefix + "Spawn point doesnt have a config attached!", spawner);
                spawner.Entity.SetActive(false);
            }
            else if (_typedSpawns.TryGetValue(type, out var alike))
                alike.Add(spawner);
            else
                _typedSpawns[type] = [spawner];
    }

    private List<SpawnerBase> Choose(SpawnableType type, List<SpawnerBase> spawners, bool areaReclaimed)
    {
        // No limit means all. Fixed is kept between 0 and what is there, so 5 of 3 gives 3.
        // Percent is a share of 1, so 0.8 of 6 is 4.8 and rounds to 5; halves go to the even
        // number, so 0.5 of 5 gives 2.
        var wanted = GetSpawnLimitOrNull(type) is not { } limit ? spawners.Count : limit.LimitMode switch
        {
            SpawnGroupSettings.SpawnTypeSpawnLimitMode.Fixed => Math.Clamp(limit.FixedSpawnLimit, 0, spawners.Count),
            SpawnGroupSettings.SpawnTypeSpawnLimitMode.Percent => (int)MathF.Round(limit.SpawnLimit * spawners.Count),
            var mode => throw new ArgumentException("Unknown limit mode! " + mode),
        };
        // Reorders the kept list itself, so that Take can pick others the next time.
        RandomUtilities.ShuffleInPlace(spawners);
        // Filtered before Take, so points that wait for a reclaimed area don't use up places.
        var chosen = spawners.Where(spawner => areaReclaimed || !spawner.Settings!.OnlySpawnsWhenAreaIsReclaimed).Take(wanted).ToList();
        if (chosen.Count < wanted)
            Log.Warning($"{kLogPrefix}Wasnt able to spawn the requested amount ({wanted}) instead spawned {chosen.Count} of {type.Id}", Entity);
        return chosen;
    }

    private void InitGroups()
    {
        foreach (var group in GetAllInChildren<SpawnSystemObjectEnablerDisablerGroup>())
            group.InitGroup();
    }
}
