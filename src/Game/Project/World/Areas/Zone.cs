namespace Vorn.Project;

/// <summary>A part of an area, named by its object, with everything below it that takes part in the area's life.</summary>
public sealed class Zone : SceneObject<Zone>
{
    [Authored] private string _prettyName = "";
    [Authored] public Hook OnZoneLocked = new();
    [Authored] public Hook OnZoneUnlocked = new();

    private Area _area = null!;

    public string PrettyName => _prettyName.Length > 0 ? _prettyName : Name;
    public string Id { get; private set; } = "";
    public bool Unlocked { get; private set; }
    public Area Area => _area;

    /// <summary>Only that of the zone in which the child starts is awake.</summary>
    public PawnSpawnLocation? PawnSpawnLocation { get; private set; }
    public IReadOnlyList<IAreaLogicHandler> AreaLogicHandlers { get; private set; } = [];
    public IReadOnlyList<IWordStarProfileView> WordStarProfileViews { get; private set; } = [];
    public IReadOnlyList<AreaGate> AreaGates { get; private set; } = [];
    public IReadOnlyList<AreaDoor> AreaDoors { get; private set; } = [];
    public IReadOnlyList<GearVendor> GearVendors { get; private set; } = [];
    public IReadOnlyList<FoodVendor> FoodVendors { get; private set; } = [];
    public IReadOnlyList<AreaSeasonAsset> AreaSeasonAssets { get; private set; } = [];
    public RaceTrackController? RaceTrackController { get; private set; }
    public IReadOnlyList<ActivityTypeSpawnGroup> ActivityTypeSpawnGroups { get; private set; } = [];

    protected override void OnCreated() => GetZoneObjects();

    /// <summary>Gathers what stands below the zone; later arrivals are not seen.</summary>
    public void GetZoneObjects()
    {
        Id = Name;
        // It sleeps once the child has started in another zone.
        PawnSpawnLocation ??= GetInChildren<PawnSpawnLocation>();
        AreaLogicHandlers = GetAllInChildren<IAreaLogicHandler>(includeInactive: true);
        WordStarProfileViews = GetAllInChildren<IWordStarProfileView>(includeInactive: true);
        AreaGates = GetAllInChildren<AreaGate>(includeInactive: true);
        AreaDoors = GetAllInChildren<AreaDoor>(includeInactive: true);
        GearVendors = GetAllInChildren<GearVendor>(includeInactive: true);
        FoodVendors = GetAllInChildren<FoodVendor>(includeInactive: true);
        AreaSeasonAssets = GetAllInChildren<AreaSeasonAsset>(includeInactive: true);
        RaceTrackController = GetInChildren<RaceTrackController>();
        ActivityTypeSpawnGroups = GetAllInChildren<ActivityTypeSpawnGroup>(includeInactive: true);
    }

    public void Construct(Area area, AreaOrderSystem areaOrderSystem)
    {
        _area = area;
        foreach (var door in AreaDoors)
            door.RequiredStars = areaOrderSystem.GetWordStarRequirement(door.TargetArea);
        foreach (var gate in AreaGates)
            gate.DetermineStarRequirement();
        RaceTrackController?.Construct();
    }

    /// <summary>The hooks are raised on every call, also when nothing changed.</summary>
    public void SetUnlocked(bool unlocked)
    {
        Unlocked = unlocked;
        (unlocked ? OnZoneUnlocked : OnZoneLocked).Raise();
    }

    public void SetTimeOfDay(SceneTimeOfDay timeOfDay)
    {
        foreach (var handler in GetAllInChildren<ITimeOfDayChangedHandler>(includeInactive: true))
            handler.TimeOfDayChanged(timeOfDay);
    }
}

/// <summary>Awake at one time of day only.</summary>
public sealed class TimeOfDayObjectEnabler : Component, ITimeOfDayChangedHandler
{
    [Authored] public SceneTimeOfDay TimeOfDay;
    [Authored] public Entity? Target;

    public void TimeOfDayChanged(SceneTimeOfDay timeOfDay) => (Target ?? Entity).SetActive(timeOfDay == TimeOfDay);
}
