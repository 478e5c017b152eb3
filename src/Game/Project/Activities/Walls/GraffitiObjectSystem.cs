/*
 * Ties together the walls in the scene, the tags stored for them in the profile, and the purse.
 * InitializeForArea comes first, as it sets the area and fills the dictionary; a Setup method then
 * decides which walls are free, and AddAwakenedWalls lets latecomers catch up. A touch runs
 * through GraffitiObjectInteractHandler, which checks the price and raises
 * OnSuccessfulWallInteraction, while painting and payment follow in SubmitGraffitiResult. When
 * currency changes, the walls are told again whether they can be paid for.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Knows the walls of the area and what is painted on them, decides which can be painted, and takes their price.</summary>
public sealed class GraffitiObjectSystem
{
    private readonly GraffitiObjectSystemConfig _config;
    private readonly ProfileController _profile;
    /// <summary>
    /// Keyed by ObjectId and cleared only by InitializeForArea. Destroyed walls may therefore
    /// linger here, and have to be tested with Alive before use.
    /// </summary>
    private readonly Dictionary<string, GraffitiObject> _graffitiObjects = [];

    /// <summary>
    /// Remembered for walls that wake later; a new area does not reset it.
    /// </summary>
    private GraffitiObjectSystemPhase _currentPhase;

    /// <summary>What a wall is on which the child has painted nothing, and which nobody has chosen.</summary>
    private GraffitiObjectTagPhase _phaseOfFreeWalls;
    private Area? _currentArea;
    /// <summary>
    /// Held while its template is in use, and released by LoadCharacterGraffiti before another is
    /// loaded. Null means that the fallback template is used.
    /// </summary>
    private AssetHandle<Entity>? _characterGraffiti;

    public GraffitiObjectSystem(GraffitiObjectSystemConfig config, ProfileController profile)
    {
        (_config, _profile) = (config, profile);
        profile.Currency.OnCurrencyChanged += (_, _) => UpdateCurrencyForGraffitiObjects();
    }

    /// <summary>The child may paint this wall now.</summary>
    public event Action<GraffitiObject>? OnSuccessfulWallInteraction;

    public IReadOnlyDictionary<string, GraffitiObject> GraffitiObjects => _graffitiObjects;

    private Area? CurrentArea => Alive(_currentArea) ? _currentArea : null;
    /// <summary>
    /// Waits for a load still under way, so reading this can hold up the caller.
    /// </summary>
    private Entity CharacterGraffiti => _characterGraffiti?.WaitForCompletion() ?? _config.FallBackCharacterGraffitiTemplate;

    /// <summary>
    /// The order counts: AddWalls reads the area, to find its tags, and the character's template,
    /// so both must be set before it runs.
    /// </summary>
    public void InitializeForArea(Area area)
    {
        _graffitiObjects.Clear();
        (_currentArea, _phaseOfFreeWalls) = (area, GraffitiObjectTagPhase.Disabled);
        LoadCharacterGraffiti();
        AddWalls(GraffitiObject.AllObjects);
    }

    /// <summary>The walls of a zone wake with it, perhaps in the middle of a mission.</summary>
    public void AddAwakenedWalls()
    {
        // The list is made at once because AddWalls fills the dictionary this query looks into;
        // evaluated again afterwards, it would no longer find the walls just added.
        var awakened = GraffitiObject.AllObjects.Where(wall => !_graffitiObjects.ContainsKey(wall.ObjectId)).ToList();
        if (awakened.Count == 0 || CurrentArea is not { } area)
            return;
        AddWalls(awakened);
        foreach (var wall in awakened)
        {
            wall.SetPhase(_currentPhase);
            // Painted walls got their phase from their tag in AddWalls. The others take the one
            // that free walls were last given, so they match those that were awake at the time.
            if (FindTag(area, wall) is { HasWord: false, HasCharacterGraffiti: false })
                wall.SetGraffitiObjectTagPhase(_phaseOfFreeWalls);
        }
        UpdateCurrencyForGraffitiObjects();
    }

    /// <summary>
    /// Needs _currentArea to be set. A wall without Config never enters the dictionary, which is
    /// why the Setup methods can rely on Config for each wall they find there.
    /// </summary>
    private void AddWalls(IEnumerable<GraffitiObject> walls)
    {
        var characterGraffiti = CharacterGraffiti;
        foreach (var wall in walls)
        {
            if (wall.Config == null)
            {
                Log.Error($"GraffitiObject missing config '{wall.ObjectId}!", wall);
                continue;
            }
            // Of two walls with the same name the later one takes the entry, so only that one
            // hears of later phases and prices.
            if (_graffitiObjects.TryGetValue(wall.ObjectId, out var first))
            {
                Log.Error($"Duplicate graffiti object '{wall.ObjectId}", wall);
                Log.Error($"    {wall.ObjectId} in zone {first.ParentZone?.Id} was added first", first);
            }
            wall.Construct(characterGraffiti, GraffitiObjectInteractHandler, _config.GraffitiCostCurrency);
            _graffitiObjects[wall.ObjectId] = wall;
            // No phase is set here for a wall without a tag; free walls get theirs from the Setup
            // methods or AddAwakenedWalls.
            if (!Tags(_currentArea!.AreaId).TryGetValue(wall.ObjectId, out var tag))
                continue;
            wall.SetCurrentTagStateData(tag);
            // If a tag holds both, the picture outranks the word; a tag with neither leaves the
            // wall disabled.
            wall.SetGraffitiObjectTagPhase(
                tag.HasCharacterGraffiti ? GraffitiObjectTagPhase.HasCharacterGraffiti : tag.HasWord ? GraffitiObjectTagPhase.HasWordGraffiti : GraffitiObjectTagPhase.Disabled);
        }
    }

    /// <summary>A mission with walls of its own: neighbours have painted the others.</summary>
    public void SetupGraffitiObjectsForGraffitiActivity(IReadOnlyList<GraffitiObjectConfig> selected)
    {
        if (FindCurrentArea() is not { } area)
            return;
        // A word outlasts this unless its wall is selected. Walls with the character's picture
        // count among the others, so their tags are cleared and neighbours paint over them.
        var others = _graffitiObjects.Values.Where(wall => !selected.Contains(wall.Config!) && !FindTag(area, wall).HasWord).Select(static wall => wall.Config!).ToList();
        _phaseOfFreeWalls = GraffitiObjectTagPhase.HasFriendlyGraffiti;
        SetGraffitiObjectsState(area.AreaId, others, _phaseOfFreeWalls);
        SetGraffitiObjectsState(area.AreaId, selected, GraffitiObjectTagPhase.Taggable);
    }

    /// <summary>All free walls can be painted. Where they are too few, some of the child's own pictures make room.</summary>
    public void SetupGraffitiObjectsForArea(int minActiveGraffitiObjectsInArea)
    {
        if (FindCurrentArea() is not { } area)
            return;
        Log.Info($"Setting up graffiti objects for area {area.AreaId}");
        var painted = _graffitiObjects.Values.Where(wall => FindTag(area, wall) is { HasWord: true } or { HasCharacterGraffiti: true }).ToList();
        var free = _graffitiObjects.Values.Except(painted).ToList();
        // With a minimum of 5, 3 free walls and 4 painted ones, 2 are missing, so two painted
        // walls picked by chance join the free ones. If enough are free the number is zero or less
        // and none is taken; if too few are painted, the error is logged and all of them are
        // taken.
        var missing = minActiveGraffitiObjectsInArea - free.Count;
        if (missing > painted.Count)
            Log.Error("Area does not have enough graffiti objects to satisfy 'minActiveGraffitiObjectsInArea'");
        RandomUtilities.ShuffleInPlace(painted);
        foreach (var wall in painted.Take(Math.Max(0, missing)))
        {
            Log.Info($"  Clearing GraffitiObject {wall.Config!.Id}");
            free.Add(wall);
        }
        _phaseOfFreeWalls = GraffitiObjectTagPhase.Taggable;
        // The loop above only lists the walls; it is this call that wipes their stored tags.
        SetGraffitiObjectsState(area.AreaId, [.. free.Select(static wall => wall.Config!)], _phaseOfFreeWalls);
    }

    public void SetPhase(GraffitiObjectSystemPhase phase)
    {
        _currentPhase = phase;
        ForEachWall(wall => wall.SetPhase(_currentPhase));
    }

    /// <summary>
    /// Stored tags are not touched, so the paint can come back when InitializeForArea reads them
    /// again.
    /// </summary>
    public void DisableAllGraffitiObjects()
    {
        _phaseOfFreeWalls = GraffitiObjectTagPhase.Disabled;
        ForEachWall(static wall => wall.SetGraffitiObjectTagPhase(GraffitiObjectTagPhase.Disabled));
    }

    /// <summary>
    /// The result says whether the wall may be painted. No money is taken here, so a child who
    /// breaks off after this point has paid nothing through this method.
    /// </summary>
    public bool GraffitiObjectInteractHandler(GraffitiObject wall)
    {
        if (CanAffordGraffitiObject(wall))
        {
            wall.HidePropagandaAndEnableGraffitiBackground();
            OnSuccessfulWallInteraction?.Invoke(wall);
            return true;
        }
        var price = wall.CurrencyValueConfig!.AsValue;
        _profile.Currency.RaiseNotEnoughCurrency(price);
        // With a price of 5 and a balance of 3 the message says 2.
        _config.NotEnoughCurrencyToPaintMessage?.RaiseGameEventWithMessageFormat(price.Amount - _profile.Currency.GetBalance(price.Id).Amount);
        return false;
    }

    /// <summary>Paints the word on the wall, for good, takes the price and books the word for the child.</summary>
    /// <returns>The letters in which it stands there.</returns>
    public GraffitiViewConfig SubmitGraffitiResult(GraffitiObject wall, PnsResult result)
    {
        // The template number is drawn once and kept in the tag, so the wall, the profile and the
        // letters returned below agree.
        var tag = new TagState
        {
            Word = result.Word.FullWord.Text,
            Word2 = result.SelectedWordOption,
            WordActivityId = (int)result.Activity,
            TemplateId = wall.GetRandomTemplateId(),
        };
        Paint(wall, tag, GraffitiObjectTagPhase.HasWordGraffiti);
        SpendPrice(wall);
        LogHelpers.GameTuning("Painting Graffiti", $"{wall.CurrencyValueConfig?.Amount ?? 0}");
        _profile.SubmitPnsResult(result);
        return _config.GraffitiViewCollectionConfig.GetGraffitiViewConfig(tag.TemplateId);
    }

    /// <summary>
    /// A wall without a price, or with a price of 0, books nothing.
    /// </summary>
    public void SpendPrice(GraffitiObject wall)
    {
        if (wall.CurrencyValueConfig is { Amount: > 0 } price)
            _profile.Currency.SpendCurrency(price.AsValue);
    }

    /// <summary>
    /// Takes no price itself, unlike SubmitGraffitiResult; SpendPrice is there for callers who want
    /// it taken.
    /// </summary>
    public void AppleCharacterTagToGraffitiObjectInArea(GraffitiObject wall)
    {
        // The child may have become somebody else since it came here.
        LoadCharacterGraffiti();
        // The wall gets the template before Paint changes its phase, so the change finds the
        // present character's picture.
        wall.SetCharacterGraffiti(CharacterGraffiti);
        Paint(wall, new() { HasCharacterGraffiti = true }, GraffitiObjectTagPhase.HasCharacterGraffiti);
    }

    /// <summary>
    /// Changes only the wall in the scene; the profile is written by Paint. The tag is handed over
    /// before the phase, as in AddWalls.
    /// </summary>
    public void OnGraffitiObjectWasPainted(string objectId, TagState state, GraffitiObjectTagPhase phase)
    {
        if (!_graffitiObjects.TryGetValue(objectId, out var wall))
        {
            Log.Error($"GraffitiObjectId '{objectId}' does not exist in area {CurrentArea?.AreaId}");
            return;
        }
        // The area may be gone while its last word is still being booked.
        if (!Alive(wall))
            return;
        wall.SetCurrentTagStateData(state);
        wall.SetGraffitiObjectTagPhase(phase);
    }

    /// <summary>
    /// Wipes the stored paint of the listed walls and puts them in the given phase. A null list
    /// logs an error, and null or empty ends here without a save.
    /// </summary>
    public void SetGraffitiObjectsState(string areaId, IReadOnlyList<GraffitiObjectConfig>? graffitiObjects, GraffitiObjectTagPhase phase)
    {
        if (graffitiObjects == null)
            Log.Error("Provided graffitiObjects list was null!");
        if (graffitiObjects is not { Count: > 0 })
            return;
        foreach (var config in graffitiObjects)
        {
            // Saving is held back for the single wall and done once after the loop. The tag is
            // cleared even if the wall is not in the dictionary, which only logs an error.
            _profile.Area.ClearTagStateForGraffitiObjectInArea(areaId, config.Id, saveInBackground: false);
            if (_graffitiObjects.TryGetValue(config.Id, out var wall))
                wall.SetGraffitiObjectTagPhase(phase);
            else
                Log.Error($"GraffitiObjectId '{config.Id}' does not exist in area {CurrentArea?.AreaId}");
        }
        _profile.Area.TriggerSave();
        // A wall that costs nothing can be paid for although no purse has changed.
        UpdateCurrencyForGraffitiObjects();
    }

    public void UpdateCurrencyForGraffitiObjects()
    {
        if (CurrentArea != null)
            ForEachWall(wall => wall.NotifyAffordable(CanAffordGraffitiObject(wall)));
    }

    /// <summary>
    /// A missing price counts as one that cannot be paid.
    /// </summary>
    public bool CanAffordGraffitiObject(GraffitiObject wall) => wall.CurrencyValueConfig is { } price && _profile.Currency.CanAfford(price.AsValue);

    private Dictionary<string, TagState> Tags(string areaId) => _profile.Area.GetArea(areaId).Graffiti;

    /// <summary>
    /// A wall with no stored tag gets a new, empty one, so callers need no null check. It is not
    /// put into the profile, so changes made to it would be lost.
    /// </summary>
    private TagState FindTag(Area area, GraffitiObject wall) => Tags(area.AreaId).GetValueOrDefault(wall.ObjectId) ?? new();

    private Area? FindCurrentArea()
    {
        if (CurrentArea == null)
            Log.Warning("GraffitiObjectSystem: tried setting up graffitiobjects while area was null!");
        return CurrentArea;
    }

    private void Paint(GraffitiObject wall, TagState tag, GraffitiObjectTagPhase phase)
    {
        // When the area in the scene is gone, the profile still knows which one the child was in,
        // so the paint can be stored under its name.
        var area = CurrentArea?.AreaId ?? _profile.Area.GetCurrentArea().Config.Id;
        // The profile comes first: the tag is then kept even if the wall itself has been destroyed
        // and the next call passes it over.
        _profile.Area.UpdateTagStateForGraffitiObjectInArea(area, wall.ObjectId, tag);
        OnGraffitiObjectWasPainted(wall.ObjectId, tag, phase);
    }

    /// <summary>They go with their area, and a new session announces every purse before the next one is entered.</summary>
    private void ForEachWall(Action<GraffitiObject> action)
    {
        // The action must not add walls, as a dictionary that grows while it is being enumerated
        // throws.
        foreach (var wall in _graffitiObjects.Values)
            if (Alive(wall))
                action(wall);
    }

    private void LoadCharacterGraffiti()
    {
        _characterGraffiti?.Release();
        // Cleared at once, because a character without a valid picture loads nothing below and the
        // released handle must not be read again.
        _characterGraffiti = null;
        if (_profile.Character.CurrentCharacterConfig is { CharacterGraffiti: { IsValid: true } own })
            _characterGraffiti = own.Load();
    }
}
