/*
 * Fills the street when an area is entered: ChoosePoints picks one place for each character,
 * Create builds a controller for it, and Appear shows it with lines for the current star count.
 * The controllers stay in _spawnStates until the area unloads or a despawn request removes one. In
 * between, FrameUpdate renews the lines when the star count changes, and a new character selection
 * swaps who is hidden. Places are not chosen again before the next AreaEntered.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Somebody has to leave the street.</summary>
public readonly record struct RequestCharacterDespawnEvent(string CharacterId) : IGameEvent;

/// <summary>Decides who is in the street when an area is entered, and where. Whom the child plays is not.</summary>
public sealed class AmbientCharacterSpawnSystem : IAreaLogicHandler
{
    /// <summary>Farther away nobody sees them.</summary>
    private const float Reach = 60;

    private readonly GameConfig _gameConfig;
    private readonly ProfileController _profile;
    /// <summary>
    /// Keyed by the CharacterId of the place's config. The character being played has an entry too,
    /// only hidden, so that it can step into the street when another is selected.
    /// </summary>
    private readonly Dictionary<string, SpawnState> _spawnStates = [];
    private int _stars;

    public AmbientCharacterSpawnSystem(GameScene scene)
    {
        (_gameConfig, _profile) = (scene.Config, scene.Profile);
        _profile.Character.OnSelectionChanged += OnCharacterSelected;
        scene.Listening.Until(() => _profile.Character.OnSelectionChanged -= OnCharacterSelected);
        scene.Listening.To<RequestCharacterDespawnEvent>(request => TryDespawnCharacter(request.CharacterId));
    }

    public bool ActiveWhileZoneIsLocked => false;

    private AmbientCharaterSpawnSystemConfig Config => _gameConfig.AmbientCharacterSpawnSystem;

    public void AreaEntered(AreaContext areaContext, Area area)
    {
        _spawnStates.Clear();
        // Has to be set before ChoosePoints runs, which reads it both to admit places and to rank
        // them.
        _stars = _profile.CollectedStarCount;
        // One who is written wrongly keeps nobody else away.
        foreach (var point in ChoosePoints())
            Guard.Call(() => Create(point, areaContext.Config));
        foreach (var state in _spawnStates.Values)
            if (state.Controller.AmbientCharacterId != _profile.Character.CurrentCharacter)
                Guard.Call(() => state.Appear(_stars));
    }

    public void FrameUpdate()
    {
        if (_stars == _profile.CollectedStarCount)
            return;
        _stars = _profile.CollectedStarCount;
        // Hidden ones are passed over, as Appear gives them the count of that moment.
        foreach (var state in _spawnStates.Values)
            if (state.Controller.IsSpawned)
                state.Controller.RefreshWordStars(_stars);
    }

    public void AreaUnloading()
    {
        foreach (var state in _spawnStates.Values)
            Destroy(state.Controller.Entity);
        _spawnStates.Clear();
    }

    public void TryDespawnCharacter(string characterId)
    {
        // The entry goes together with the entity, so a later selection cannot try to show a
        // destroyed controller. An unknown id does nothing.
        if (_spawnStates.Remove(characterId, out var state))
            Destroy(state.Controller.Entity);
    }

    // The new one leaves the street, and the one before is back in it.
    private void OnCharacterSelected(CharacterConfig character, GearSet gear)
    {
        foreach (var (id, state) in _spawnStates)
            if (id == character.ItemId)
                state.Controller.Despawn();
            else if (!state.Controller.IsSpawned)
                state.Appear(_profile.CollectedStarCount);
    }

    /// <summary>One place for each character: the one that asks for most stars; among equals the first of all, or any.</summary>
    private IEnumerable<AmbientCharacterSpawnPoint> ChoosePoints()
    {
        // The list is complete before the first yield, so Create never instantiates while
        // AllObjects is being walked.
        var points = new List<AmbientCharacterSpawnPoint>();
        foreach (var point in AmbientCharacterSpawnPoint.AllObjects)
            if (point.Config == null)
                Log.Error($"Missing config on {point.Name}. Spawn point will be ignored.", point);
            else if (point.Config.WordstarRequirementData.IsMetBy(_stars))
                points.Add(point);
        foreach (var places in points.GroupBy(static point => point.Config!.CharacterId))
        {
            // A place without requirements has null here, which Max passes over and which equals
            // only another null. With best minimums 5, none, 5 the first place is taken; with
            // none, 5, 5 one of the last two is drawn. If all have none, the first is taken.
            var best = places.Max(point => point.Config!.WordstarRequirementData.BestMinimum(_stars));
            var equals = places.Where(point => point.Config!.WordstarRequirementData.BestMinimum(_stars) == best).ToArray();
            yield return equals[0] == places.First() ? equals[0] : RandomUtilities.RandomElement(equals);
        }
    }

    private void Create(AmbientCharacterSpawnPoint point, AreaConfig area)
    {
        // A character that could not be built gets no entry, so the other methods need no check
        // for a missing controller.
        if (CreateController(point, area) is { } controller)
            _spawnStates[point.Config!.CharacterId] = new(controller, point);
    }

    private AmbientCharacterControllerBase? CreateController(AmbientCharacterSpawnPoint point, AreaConfig area) =>
        point.Config!.Type == AmbientCharacterType.Playable ? CreatePawn(point, area) : CreateNpc(point.Config.CharacterId);

    private AmbientPawnController? CreatePawn(AmbientCharacterSpawnPoint point, AreaConfig area)
    {
        var id = point.Config!.CharacterId;
        if (_gameConfig.GetCharacterConfigOrNull(id) is not { } character)
        {
            Log.Error($"Area {area.ItemId} has spawn point '{point.Name}' that references non existant character '{id}'");
            return null;
        }
        var controller = Instantiate(Config.AmbientCharacterControllerTemplate);
        controller.Construct(character, new(_gameConfig, controller.Transform, isMenuContext: false), _profile);
        return controller;
    }

    private AmbientNpcController? CreateNpc(string id)
    {
        var config = Array.Find(Config.AmbientCharacterSpawnConfigs, one => one.Name == id);
        // Checked before anything is instantiated, so a faulty config leaves no graphics behind in
        // the scene.
        if (config is not { NpcControllerConfig: { } behaviour, NpcGraphicTemplate: { } looks })
        {
            Log.Error($"Missing AmbientNpcControllerConfig for id {id} in {Config.Name}");
            return null;
        }
        var graphics = Instantiate(looks);
        if (config.Clothes is { } clothes)
        {
            graphics.Transform.LocalScale = new(clothes.Size);
            clothes.Dress(graphics.Transform);
        }
        // Comes after dressing, so that mesh renderers the clothes may have added get the same
        // limit.
        foreach (var renderer in graphics.GetAllInChildren<MeshRenderer>())
            renderer.Reach = Reach;
        var controller = Instantiate(config.NpcControllerTemplate ?? Config.DefaultAmbientNPCController);
        controller.Name = id;
        controller.Construct(graphics, behaviour);
        return controller;
    }

    private sealed record SpawnState(AmbientCharacterControllerBase Controller, AmbientCharacterSpawnPoint SpawnPoint)
    {
        public void Appear(int stars)
        {
            // The order matters: RefreshWordStars reads its lines through CurrentSpawnPoint, which
            // SpawnAt sets. The other way round a hidden character would find no lines and could
            // not be spoken to.
            Controller.SpawnAt(SpawnPoint);
            Controller.RefreshWordStars(stars);
        }
    }
}
