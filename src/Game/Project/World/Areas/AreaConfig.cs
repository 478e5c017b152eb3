/*
 * Holds the authored settings of one area, which the loader, the area logic and the area order
 * read. FindFault checks them against the other content: first the starting zone, then the town
 * plan behind the base scene with its place names, walls and race. A fault in the config itself
 * comes back as text, while a bad place name is thrown as a ContentException that points at the
 * place's own file and line. Null means that no fault was found, also when there is no town plan
 * to check against.
 */
namespace Vorn.Project;

/// <summary>Chooses the base scene of an area.</summary>
public enum SceneTimeOfDay { Day, Night }

public enum LevelProgressType { Standard, NoProgression }

/// <summary>The hub or a district: its scenes, its zones, and what there is to do.</summary>
public sealed class AreaConfig : ItemConfigBase, ICheckedRecord
{
    [Authored] public AssetRef<Sprite> TeaserImage;

    // Features
    [Authored] public int MaxWordInteractionsInArea = 7;
    [Authored] public List<ActivityType> Activities = [];
    [Authored] public AreaSpawnerSettings SpawnerSettings = new();
    [Authored] public bool EnemiesActive;
    [Authored] public bool ScanOnEnter;
    /// <summary>
    /// Frees the area from the wall and race checks in FindFault, and keeps it running behind
    /// popups in AreaLogicSystem.
    /// </summary>
    [Authored] public bool IsHubWorld;
    [Authored] public bool IsReleasedInProduction;

    // Level progression
    [Authored] public LevelProgressType AreaProgressionType = LevelProgressType.NoProgression;
    [Authored] public ItemConfigValue AreaCompletionReward;
    [Authored] public AreaProgressionConfig? ProgressionConfig;
    [Authored] public bool HasWallSpawnsSetup;
    /// <summary>
    /// Null means that AreaLogicSystem.TriggerAreaFtue does nothing for this area.
    /// </summary>
    [Authored] public FtueId? InitiateTargetFTUEOnEnter;

    // Race default best times
    [Authored] private float _firstBestTimeInSeconds = 180;
    [Authored] private float _secondsBestTimeInSeconds = 240;
    [Authored] private float _thirdBestTimeInSeconds = 300;

    // Time of day
    [Authored] public bool TimeOfDayOverrideEnabled;
    [Authored] public SceneTimeOfDay TimeOfDayOverride;

    // Scenes and lighting
    [Authored] public string StartingZoneId = "";
    [Authored] public List<string> AdditionalUnlockedZones = [];
    [Authored] public AssetRef<Scene> MainMenuBackgroundScene;
    /// <summary>
    /// AreaLoader loads it first and makes it the active scene; FindFault uses its key to find both
    /// the zone and the town.
    /// </summary>
    [Authored] public AssetRef<Scene> BaseScene;
    [Authored] public bool HasBakedLighting;
    /// <summary>
    /// Without a valid reference here a night load falls back to BaseScene and to its lighting
    /// flag.
    /// </summary>
    [Authored] public AssetRef<Scene> BaseSceneNight;
    [Authored] public bool HasBakedLightingNight;
    [Authored] public List<AssetRef<Scene>> Scenes = [];

    public override ItemType ItemType => ItemType.Area;
    public string Id => ItemId;
    /// <summary>
    /// Builds a new list at each read, so changing the result does not change the config. Unless
    /// authored otherwise it holds 180, 240 and 300.
    /// </summary>
    public List<float> DefaultBestTimesForRace => [_firstBestTimeInSeconds, _secondsBestTimeInSeconds, _thirdBestTimeInSeconds];

    /// <summary>The scenes of the day.</summary>
    public IEnumerable<AssetRef<Scene>> AllScenes => Scenes.Prepend(BaseScene);

    public override string ToString() => Name;

    /// <summary>Whoever comes through a door finds walls for its words, and a race when they are done.</summary>
    public string? FindFault()
    {
        if (BaseScene.Key is { } scene && Content.Current.FindFault<Zone>(scene, StartingZoneId) is { } wrong)
            return $"{nameof(StartingZoneId)}: {wrong}";
        if (Content.Current.GetOrNull<Town>(BaseScene.Key ?? "")?.Plan.Places is not { } places)
            return null;
        foreach (var place in places)
            if (TownNames.FindFault(place, places) is { } fault)
                throw new ContentException(place.File, place.Line, fault, place.Name);
        if (IsHubWorld)
            return null;
        // With the defaults 7 words and 1 additional object make 8.
        var wanted = MaxWordInteractionsInArea + SpawnerSettings.AdditionalAvailableGraffitiObjects;
        // Counts spots, not walls, and only on walls without a zone: two such walls with 5 and 3
        // spots give 8, which just meets the default.
        if (places.Where(static place => place is { Kind: "wall", Zone: null }).Sum(static place => place.Spots.Count) is var walls && walls < wanted)
            return $"{wanted} walls are wanted for {MaxWordInteractionsInArea} words, and there are {walls}.";
        return places.Exists(static place => place is { Kind: "race", Spots.Count: >= 2 }) ? null : "there is no race with a start and a finish, so there is nothing to do once the words are done.";
    }

    [AuthoredRecord]
    public sealed class AreaSpawnerSettings
    {
        public int AdditionalAvailableGraffitiObjects = 1;
    }
}
