/*
 * Keeps at most one character shown and one in preparation, and leads requests through
 * RefreshModel. The same character only gets new gear; another goes to SwitchCharacter, which
 * loads its model, builds it far away and waits until its gear has ended loading.
 * HandleOnGearLoadedOnNewModel then swaps it in, or throws it away for a queued request.
 * _loadingCharacterConfig is the lock: while it is set, requests go to the queue, so a path that
 * ends a switch has to clear it before calling RefreshModel again.
 */
using Vorn.Project.Storage;

namespace Vorn.Project.Pawn;

/// <summary>
/// Shows one character at one place. A new character is dressed out of sight and takes the old one's place
/// when all its gear is there; of requests made meanwhile only the latest counts.
/// </summary>
public sealed class PawnGraphicsController(GameConfig? gameConfig, Transform pawnGraphicsRoot, bool isMenuContext)
{
    private static readonly Vector3 OutOfSight = new(-999999, 0, 0);

    private readonly GameConfig? _gameConfig = gameConfig;
    private readonly Transform _pawnGraphicsRoot = pawnGraphicsRoot;
    private readonly bool _isMenuContext = isMenuContext;
    private PawnGraphics? _currentPawnGraphics;
    private PawnGraphics? _newPawnGraphics;
    /// <summary>
    /// The gear last asked for, so during a switch it already names the new model's set while the
    /// old model is still shown.
    /// </summary>
    private GearSetConfigs? _currentGearSet;
    private CharacterConfig? _currentCharacterConfig;
    private AssetHandle<CharacterModelConfig>? _currentModelHandle;
    private CharacterConfig? _loadingCharacterConfig;
    private AssetHandle<CharacterModelConfig>? _loadingModelHandle;
    private CharacterConfig? _queuedCharacterConfig;
    private GearSetConfigs? _queuedGearSet;
    private Action? _newModelCompleted;

    /// <summary>A new model stands there with all its gear.</summary>
    public event Action<PawnGraphics, GearSetConfigs>? OnPawnGraphicsFullyLoaded;
    public event Action<VehicleConfig>? OnVehicleLoaded;

    public CharacterConfig? CurrentCharacterConfig => _currentCharacterConfig;
    public PawnGraphics? PawnGraphics => _currentPawnGraphics;
    /// <summary>Nobody stands here, and nobody comes.</summary>
    public bool HasFailed => !Alive(_currentPawnGraphics) && _loadingCharacterConfig == null;

    /// <summary>
    /// Looks at the shown model alone, so it can be true while another character is being prepared.
    /// </summary>
    public bool IsReady => Alive(_currentPawnGraphics) && _currentGearSet != null && !_currentPawnGraphics.PawnModel.IsLoadingGear;

    public void ReflectProfileState(CharacterProfileController profile)
    {
        var character = _gameConfig!.GetCharacterConfigOrNull(profile.CurrentCharacter) ?? _gameConfig.DefaultCharacters[0];
        RefreshModel(character, GearSetConfigs.BuildsGearSetConfigs(profile.GetGearSetForCharacter(character), _gameConfig.GearConfig, profile.OwnedVehicles.Count > 0));
    }

    public void RefreshModel(string characterId, GearSet? equippedGear) => RefreshModel(_gameConfig!.GetCharacterConfigOrNull(characterId), equippedGear);

    public void RefreshModel(CharacterConfig? character, GearSet? equippedGear)
    {
        // Gear handed in for an unknown character is dropped with it, so the default character
        // comes in its own DefaultGearSet.
        if (character == null)
            (character, equippedGear) = (_gameConfig!.DefaultCharacters[0], null);
        RefreshModel(character, GearSetConfigs.BuildsGearSetConfigs(equippedGear ?? character.DefaultGearSet, _gameConfig!.GearConfig, hasAnyVehicles: true));
    }

    public void RefreshModel(CharacterConfig character, GearSetConfigs gear)
    {
        // Even a request for the character now being loaded is queued; its model is then built
        // anew with the later gear.
        if (_loadingCharacterConfig != null)
        {
            Log.Info("Already loading character. Queuing character switch");
            (_queuedCharacterConfig, _queuedGearSet) = (character, gear);
            return;
        }
        if (Alive(_currentPawnGraphics) && _currentCharacterConfig?.ItemId == character.ItemId)
        {
            _currentPawnGraphics.PawnModel.EquipSet(gear, character);
            _currentGearSet = gear;
            return;
        }
        SwitchCharacter(character, gear);
    }

    public void Cleanup()
    {
        Remove(_currentPawnGraphics);
        DropNewModel();
        _currentModelHandle?.Release();
        _loadingModelHandle?.Release();
        (_currentPawnGraphics, _currentGearSet, _loadingCharacterConfig) = (null, null, null);
        (_queuedCharacterConfig, _queuedGearSet) = (null, null);
    }

    private void SwitchCharacter(CharacterConfig character, GearSetConfigs gear)
    {
        Log.Info($"Switch character: {character}");
        _loadingModelHandle?.Release();
        _loadingCharacterConfig = character;
        _loadingModelHandle = character.ModelReference.Load();
        // The model config is waited for on the spot; the gear is what loads in the background.
        if (_loadingModelHandle.WaitForCompletion() is not { } model)
        {
            Log.Error($"Unable to load PawnModelGraphics: {character.ModelReference}");
            _loadingCharacterConfig = null;
            GoOnAfterFailure(character);
            return;
        }
        DropNewModel();
        _newPawnGraphics = InstantiatePawnGraphics(model, character, gear);
        _newPawnGraphics.AnimatorActive = IsAnimatorOfShownActive;
        // With nothing left to load no completion will follow, so the handler is called directly;
        // otherwise the model would stay out of sight.
        if (!_newPawnGraphics.PawnModel.IsLoadingGear)
        {
            HandleOnGearLoadedOnNewModel();
            return;
        }
        _newModelCompleted = HandleOnGearLoadedOnNewModel;
        _newPawnGraphics.PawnModel.OnGearLoadingCompleted += _newModelCompleted;
    }

    /// <summary>
    /// Read when the new model is built and again at the swap, because the shown animator may be
    /// switched in between. With nobody shown it is true.
    /// </summary>
    private bool IsAnimatorOfShownActive => !Alive(_currentPawnGraphics) || _currentPawnGraphics.AnimatorActive;

    /// <summary>A character that can't be loaded must not hold up the next one, nor leave the child without a body.</summary>
    private void GoOnAfterFailure(CharacterConfig failed)
    {
        // The waiting request comes first. Otherwise, and only if nobody is shown, the first
        // default character is tried in its own gear; the comparison with the failed one keeps it
        // from retrying itself without end.
        if (TakeQueued() is ({ } queued, { } queuedGear))
            RefreshModel(queued, queuedGear);
        else if (!Alive(_currentPawnGraphics) && _gameConfig?.DefaultCharacters.FirstOrDefault() is { } other && other != failed)
            RefreshModel(other, null as GearSet);
    }

    private PawnGraphics InstantiatePawnGraphics(CharacterModelConfig model, CharacterConfig character, GearSetConfigs gear)
    {
        var graphics = Instantiate(model.PawnGraphics, _pawnGraphicsRoot);
        graphics.Transform.LocalPosition = OutOfSight;
        graphics.Transform.LocalRotation = Quaternion.Identity;
        // Must come before EquipSet, because arriving pieces read the config and the menu flag set
        // here.
        graphics.PawnModel.Construct(model, _isMenuContext);
        // A model still out of sight keeps quiet about its vehicle; the swap reports it later.
        graphics.PawnModel.OnVehicleLoaded += vehicle =>
        {
            if (graphics == _currentPawnGraphics)
                OnVehicleLoaded?.Invoke(vehicle);
        };
        graphics.PausePawnVfx();
        graphics.PawnModel.EquipSet(gear, character);
        _currentGearSet = gear;
        return graphics;
    }

    private void HandleOnGearLoadedOnNewModel()
    {
        var arrived = _newPawnGraphics!;
        // One completion is enough: later gear changes on the shown model raise the same event,
        // and by then _newPawnGraphics is null.
        arrived.PawnModel.OnGearLoadingCompleted -= _newModelCompleted;
        // Say B was loading when C and then D were asked for: D has overwritten C, so B is dropped
        // unseen and D starts. If D is the character already shown, RefreshModel merely equips it.
        if (TakeQueued() is ({ } queued, { } queuedGear))
        {
            DropNewModel();
            _loadingCharacterConfig = null;
            _loadingModelHandle?.Release();
            RefreshModel(queued, queuedGear);
            return;
        }
        arrived.AnimatorActive = IsAnimatorOfShownActive;
        Remove(_currentPawnGraphics);
        arrived.Transform.LocalPosition = Vector3.Zero;
        // Released only after the model built from it is removed; the loading handle then becomes
        // the current one.
        _currentModelHandle?.Release();
        (_currentPawnGraphics, _newPawnGraphics) = (arrived, null);
        (_currentModelHandle, _loadingModelHandle) = (_loadingModelHandle, null);
        (_currentCharacterConfig, _loadingCharacterConfig) = (_loadingCharacterConfig, null);
        // Raised after the fields have changed over, so a listener reading PawnGraphics finds the
        // new model.
        OnPawnGraphicsFullyLoaded?.Invoke(arrived, _currentGearSet!);
        if (arrived.PawnModel.LoadedVehicleConfig is { } vehicle)
            OnVehicleLoaded?.Invoke(vehicle);
    }

    private (CharacterConfig?, GearSetConfigs?) TakeQueued()
    {
        var queued = (_queuedCharacterConfig, _queuedGearSet);
        (_queuedCharacterConfig, _queuedGearSet) = (null, null);
        return queued;
    }

    private void DropNewModel()
    {
        Remove(_newPawnGraphics);
        _newPawnGraphics = null;
    }

    private static void Remove(PawnGraphics? graphics)
    {
        if (!Alive(graphics))
            return;
        graphics.Entity.SetActive(false);
        Destroy(graphics.Entity);
    }
}
