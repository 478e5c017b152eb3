/*
 * Holds the zones of the loaded area and passes changes in unlocking, word stars, seasons and time
 * of day on to them. Construct has to run first: it sets the config, collects the zones, picks the
 * one to spawn in and returns it. RefreshActiveZones can be called again later, whenever the saved
 * state has unlocked more. Zones report back through NotifyZoneEntered, which raises OnZoneEntered
 * for listeners outside.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>The loaded area with its zones.</summary>
public sealed class Area : Component
{
    [Authored] private float _resetFloorY = -100;

    private readonly List<ZoneConfig> _zoneConfigs = [];
    private AreaConfig _config = null!;
    private List<Zone> _zones = [];

    public event Action<Zone>? OnZoneEntered;

    /// <summary>
    /// Searched anew on each use. Inactive vessels must be included, because UpdateSeasonAssets
    /// switches vessels off and has to find them again for a later season.
    /// </summary>
    private IEnumerable<SeasonTravelVesselController> Vessels => _zones.SelectMany(static zone => zone.GetAllInChildren<SeasonTravelVesselController>(includeInactive: true));

    /// <summary>Who falls below this is put back.</summary>
    public float ResetFloorY => _resetFloorY;
    /// <summary>
    /// Null until Construct has run, and AreaId throws before then.
    /// </summary>
    public AreaConfig Config => _config;
    public string AreaId => _config.ItemId;
    public IReadOnlyList<Zone> Zones => _zones;
    public IReadOnlyList<ZoneConfig> ZoneConfigs => _zoneConfigs;
    public IEnumerable<Zone> UnlockedZones => _zones.Where(zone => zone.Unlocked);
    public SceneTimeOfDay TimeOfDay { get; private set; }

    /// <summary>
    /// The zone is never null: when the chosen one isn't found, FallBack supplies another.
    /// </summary>
    public readonly record struct ConstructResult(Zone StartingZone);

    public ConstructResult Construct(AreaConfig config, AreaState state, string? spawnZoneIdOverride, SceneTimeOfDay timeOfDay, AreaOrderSystem areaOrderSystem)
    {
        (_config, TimeOfDay) = (config, timeOfDay);
        _zones = [.. Zone.AllObjects];
        // FallBack takes the first zone as its last resort, so at least one must exist.
        if (_zones.Count == 0)
            throw new InvalidOperationException($"Area {config.Id} has no zones.");
        var spawnZoneId = ChooseSpawnZone(config, state, spawnZoneIdOverride);

        Zone? spawnZone = null;
        foreach (var zone in _zones)
        {
            zone.Construct(this, areaOrderSystem);
            var isSpawnZone = zone.Id == spawnZoneId;
            // Only the spawn zone keeps its spawn location active. If no zone has the chosen id,
            // all of them are off after this loop.
            zone.PawnSpawnLocation?.Entity.SetActive(isSpawnZone);
            if (isSpawnZone)
                spawnZone = zone;
        }
        RefreshActiveZones(state);
        foreach (var zone in _zones)
            zone.SetTimeOfDay(timeOfDay);
        return new(spawnZone ?? FallBack(config, state, spawnZoneIdOverride));
    }

    /// <summary>Every zone is told anew whether it is open.</summary>
    public void RefreshActiveZones(AreaState state)
    {
        // The list is emptied and refilled in place, so whoever holds ZoneConfigs sees the new
        // content, and must not be looping over it meanwhile.
        _zoneConfigs.Clear();
        foreach (var zone in _zones)
        {
            zone.SetUnlocked(state.UnlockedZones.ContainsKey(zone.Id));
            if (zone.Unlocked)
                _zoneConfigs.Add(new(zone.Id));
        }
    }

    public void NotifyZoneEntered(Zone zone) => OnZoneEntered?.Invoke(zone);

    public void UpdateWordStars(int wordStars, bool beforeAreaEnter)
    {
        foreach (var zone in _zones)
            foreach (var view in zone.WordStarProfileViews)
                view.WordStarsChanged(wordStars, beforeAreaEnter);
    }

    public void UpdateSeasonAssets(SeasonController seasonController)
    {
        foreach (var vessel in Vessels)
        {
            // Without a current season every vessel is switched off.
            vessel.Entity.SetActive(seasonController.CurrentSeasonIdOrNull is { } current && vessel.AreaSeasonalAssetConfigs.Contains(current));
            // Only vessels that sail in this season are constructed, and after they have been
            // activated.
            if (vessel.Entity.Active)
                vessel.Construct(seasonController, this);
        }
        // With no season there is nothing to apply, and the zones' seasonal assets stay as they
        // are.
        if (seasonController.CurrentSeasonIdOrNull is not { } season)
            return;
        Log.Info($"Applying relevant active state for seasonal assets, season: {season.Id}.");
        foreach (var zone in _zones)
            foreach (var asset in zone.AreaSeasonAssets)
                asset.SetActiveState(season);
    }

    /// <summary>
    /// If several vessels are active, the first in the order of the zones is taken.
    /// </summary>
    public SeasonTravelVesselController? GetActiveSeasonTravelVesselOrNull() => Vessels.FirstOrDefault(static vessel => vessel.Entity.Active);

    /// <summary>Where the doors of this area lead, each place once.</summary>
    public List<AreaConfig> GetTargetAreasFromDoors() =>
        [.. _zones.SelectMany(zone => zone.AreaDoors).Select(door => door.TargetArea).OfType<AreaConfig>().Distinct()];

    /// <summary>
    /// An override wins, even over a locked zone, and is not checked here; Construct notices when
    /// no zone has that id. Next comes the saved zone if it is unlocked, and otherwise the starting
    /// zone of the config. With a saved zone "b" and only "a" unlocked, the child starts in the
    /// starting zone.
    /// </summary>
    private static string ChooseSpawnZone(AreaConfig config, AreaState state, string? spawnZoneIdOverride)
    {
        if (!string.IsNullOrEmpty(spawnZoneIdOverride))
            return spawnZoneIdOverride;
        if (string.IsNullOrEmpty(state.CurrentZone))
            return config.StartingZoneId;
        if (state.UnlockedZones.ContainsKey(state.CurrentZone))
            return state.CurrentZone;
        Log.Warning($"Area: CurrentZone '{state.CurrentZone}' is locked. Spawning in starting zone '{config.StartingZoneId}'");
        return config.StartingZoneId;
    }

    /// <summary>A zone that an update renamed must not leave the child without a place to stand.</summary>
    private Zone FallBack(AreaConfig config, AreaState state, string? spawnZoneIdOverride)
    {
        // The starting zone is tried first, and the first zone of the list only if that is missing
        // too.
        var zone = _zones.Find(candidate => candidate.Id == config.StartingZoneId) ?? _zones[0];
        if (!string.IsNullOrEmpty(spawnZoneIdOverride))
            Log.Error($"Area: spawn zone override {spawnZoneIdOverride} could not be found. Falling back to first zone");
        else if (state.CurrentZone != null)
            Log.Error($"Area: Start zone {state.CurrentZone} could not be found. Falling back to first zone: {zone.Name}");
        // The loop in Construct found no match and switched this location off, so it has to be
        // turned on again.
        zone.PawnSpawnLocation?.Entity.SetActive(true);
        return zone;
    }
}
