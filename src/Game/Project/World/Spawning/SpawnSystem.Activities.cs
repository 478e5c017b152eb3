/*
 * Fits the spawns to the running activity: which groups are laid out, which walls they offer and
 * how many places of a type may be filled. It works on the groups that SpawnInZones has gathered,
 * so SpawnInArea has to come first. Limits are kept by type and read through IsRestricted in the
 * frame update; they hold until replaced or until Cleanup.
 */
namespace Vorn.Project.Spawning;

public sealed partial class SpawnSystem
{
    /// <summary>At most so many places of a kind are filled at once.</summary>
    private readonly Dictionary<SpawnableType, SpawnRestrictionData> _spawnAmountRestrictions = [];

    /// <summary>Lays out what belongs to an activity; what belongs to others sleeps.</summary>
    public void PrepareActivitySpawns(ActivityType activity, IEnumerable<SpawnRestrictionData>? restrictions = null)
    {
        // Groups that are always available were laid out by SpawnInZones; doing it again would
        // give their spawners a second state each.
        foreach (var group in _activityTypeSpawnGroups)
            if (group.IsAlwaysAvailable)
                continue;
            else if (group.CanBeUsedForActivityType(activity))
                SpawnActivityGroup(group);
            else
                group.Entity.SetActive(false);
        foreach (var restriction in restrictions ?? [])
            UpdateSpawnRestrictions(restriction);
    }

    public void DespawnActivitySpawns()
    {
        foreach (var type in _spawnPointStates.Keys)
            if (_config.GetSpawnableData(type).SpawnEntrySettings.DespawnsAfterActivityEnded)
            {
                // The limit falls to 0 before anything goes, so that the emptied places aren't
                // filled again. It stays there until another restriction for the type replaces it.
                UpdateSpawnRestrictions(new(type, 0));
                DespawnForSpecificSpawnType(type);
            }
    }

    /// <summary>The walls on which the activity may ask for words.</summary>
    public WallSpawnsSpawnResult SetupWalls(ActivityType activity)
    {
        // The lists are shared by each copy of the struct, so walls from several groups add up.
        // The strategy is that of the last matching group, or Distinct if there is none.
        var result = new WallSpawnsSpawnResult(WallSpawnStrategy.Distinct, [], []);
        foreach (var group in _activityTypeSpawnGroups)
            if (!group.IsAlwaysAvailable && group.CanBeUsedForActivityType(activity))
            {
                var (strategy, picked, buffer) = group.SetupWalls();
                result.PickedWalls.AddRange(picked);
                result.BufferWalls.AddRange(buffer);
                result = result with { WallSpawnStrategy = strategy };
            }
        return result;
    }

    public void UpdateSpawnRestrictions(SpawnRestrictionData restriction) => _spawnAmountRestrictions[restriction.SpawnableType!] = restriction;

    /// <summary>
    /// The count is of places filled before this one: with MaxSpawns 3, the third asks with 2 and
    /// passes, the fourth asks with 3 and doesn't. A type without an entry has no limit.
    /// </summary>
    private bool IsRestricted(SpawnableType type, int count) => _spawnAmountRestrictions.TryGetValue(type, out var restriction) && count >= restriction.MaxSpawns;

    private void OnUpdateSpawnRestrictions(UpdateSpawnRestrictions update)
    {
        if (update.SpawnRestriction.SpawnableType is not { } type)
        {
            Log.Error(kSystemPrefix + "Spawnrestrictions requested, but no spawnabletype was speccified!");
            return;
        }
        UpdateSpawnRestrictions(update.SpawnRestriction);
        if (update.RespawnAffectedType)
            DespawnForSpecificSpawnType(type);
    }

    private void DespawnForSpecificSpawnType(SpawnableType type)
    {
        // Reaches only places that were laid out, not what was made by hand. It walks a copy,
        // since a despawn may change the set, and Holds leaves out what has gone already.
        foreach (var state in _spawnPointStates.GetValueOrDefault(type, []))
            foreach (var spawnable in state.ActiveSpawnables.ToArray())
                if (state.Holds(spawnable))
                    spawnable.Despawn();
    }
}
