/*
 * Puts gear on a character's renderers as it loads. Construct has to run first, as it sets the
 * character config and the menu flag; EquipSet then starts the loads in the slots. A load ends in
 * the callback made by Arrived, which puts the piece on and raises OnGearLoadingCompleted once no
 * slot is loading. The vehicle goes on to SetupVehicleModelForCurrentContext, which SetParkourMode
 * also calls. A mesh with more bones than its renderer is refused, and what was worn before stays.
 */
namespace Vorn.Project.Pawn;

/// <summary>Dresses a character's model: hat with hair and head, outfit, backpack, shoes and the vehicle.</summary>
public sealed partial class PawnModel : Component
{
    [Authored] private PawnVehicleAudio? _vehicleAudio;
    [Authored] private FigureRenderer _hairMeshRenderer = null!;
    [Authored] private FigureRenderer _headMeshRenderer = null!;
    [Authored] private FigureRenderer _outfitMeshRenderer = null!;
    [Authored] private FigureRenderer _backpackMeshRenderer = null!;
    [Authored] private FigureRenderer? _vehicleMeshRenderer;
    [Authored] private FigureRenderer? _shoesMeshRenderer;
    [Authored] private FigureRenderer? _tailMeshRenderer;
    [Authored] private Entity? _headAddonRoot;
    [Authored] private Entity? _headAlternateAddonRoot;
    [Authored] private Animator _animator = null!;
    [Authored] private Entity? _legacyVehicleRoot;
    [Authored] private Transform _vehicleParent = null!;
    [Authored] private Transform? _squashAndStretchTransform;
    [Authored] public Entity? WeaponRoot;

    /// <summary>Its local x and y say where the eyes look.</summary>
    [Authored] public Transform? EyeMeta;
    [Authored] public Transform? BackpackRootTransform;

    /// <summary>Only the vehicle is loaded; the rest stays as written on the template.</summary>
    [Authored] private bool _ignoreCustomizations;

    /// <summary>
    /// One slot for each kind of gear, so the pieces load side by side and may end in any order.
    /// </summary>
    private readonly AssetHandle<HatConfig, HatModelConfig> _hat = new();
    private readonly AssetHandle<OutfitConfig, OutfitModelConfig> _outfit = new();
    private readonly AssetHandle<ShoeConfig, ShoeModelConfig> _shoes = new();
    private readonly AssetHandle<BackpackConfig, BackpackModelConfig> _backpack = new();
    private readonly AssetHandle<VehicleConfig, VehicleModelConfig> _vehicle = new();
    private CharacterModelConfig _characterConfig = null!;
    private FigureRenderer? _headAddonMeshRenderer;
    /// <summary>
    /// The head material that UpdateEyeUV shifts; -1 means there are no eyes to move.
    /// </summary>
    private int _eyeMaterialIndex = -1;
    private bool _inParkourMode;
    private bool _inMenu;
    /// <summary>
    /// A load can end after removal; its callback looks at this before touching a renderer.
    /// </summary>
    private bool _hasBeenDestroyed;
    private string? _vehicleInstanceId;
    private PawnVehicleModel? _vehicleInstance;
    private string? _menuVehicleModelInstanceId;
    private MenuVehicleModel? _menuVehicleModelInstance;

    public event Action<VehicleConfig>? OnVehicleLoaded;
    public event Action? OnGearLoadingCompleted;

    public PawnVehicleAudio? VehicleAudio => _vehicleAudio;
    /// <summary>
    /// Stays on the previous vehicle until the next one has loaded, and is null before the first.
    /// </summary>
    public VehicleConfig? LoadedVehicleConfig => _vehicle.Gear;
    public bool IsLoadingGear => _hat.IsLoading || _outfit.IsLoading || _shoes.IsLoading || _backpack.IsLoading || _vehicle.IsLoading;

    public void Construct(CharacterModelConfig characterConfig, bool inMenu)
    {
        (_characterConfig, _inMenu) = (characterConfig, inMenu);
        if (_tailMeshRenderer != null)
        {
            // Without a skin material the tail is given an empty list.
            if (characterConfig.TailMesh != null)
                Wear(_tailMeshRenderer, characterConfig.TailMesh, characterConfig.SkinMaterial is { } skin ? [skin] : []);
            _tailMeshRenderer.Entity.SetActive(characterConfig.TailMesh != null);
        }
        if (inMenu)
            _shoesMeshRenderer?.Entity.SetActive(true);
        // The layer comes from the parent, so the model must already hang below it; without a
        // parent the layer is left alone.
        if (Transform.Parent is { } parent)
            SetLayer(parent.Entity.Layer);
    }

    /// <summary>Starts loading every piece and returns at once; pieces appear as they arrive.</summary>
    public void EquipSet(GearSetConfigs set, CharacterConfig character)
    {
        if (!_ignoreCustomizations)
        {
            // A hat can have its own model for this character, found by item id; with no match
            // null is passed and the slot uses the hat's usual reference.
            var hatForCharacter = set.Hat?.CharacterToHatModelMap.Find(pair => pair.Character?.ItemId == character.ItemId)?.ModelConfigReference;
            // The hair under the hat can be overridden per character too; without a match
            // AssignHatMesh gets null and takes the hat's own hair.
            _hat.Load(set.Hat, character.DefaultHat, hatForCharacter, Arrived<HatConfig, HatModelConfig>((_, hat) =>
                AssignHatMesh(hat, hat.CharacterHairModelOverrides.Find(pair => pair.Character?.ItemId == character.ItemId)?.Mesh)));
            _outfit.Load(set.Outfit, character.DefaultOutfit, null, Arrived<OutfitConfig, OutfitModelConfig>((gear, outfit) =>
            {
                AssignOutfitMesh(outfit);
                // A tail needs both an outfit that allows it and a character that has one.
                _tailMeshRenderer?.Entity.SetActive(gear.TailEnabled && _characterConfig.TailMesh != null);
            }));
            _backpack.Load(set.Backpack, character.DefaultBackpack, null, Arrived<BackpackConfig, BackpackModelConfig>((_, bag) =>
                TryWear(_backpackMeshRenderer, bag.Model, bag.Materials)));
            _shoes.Load(set.Shoes, character.DefaultShoes, null, Arrived<ShoeConfig, ShoeModelConfig>((_, shoes) =>
                TryWear(_shoesMeshRenderer, shoes.Model, shoes.Materials)));
        }
        _vehicle.Load(set.Vehicle, set.FallbackVehicle, null, Arrived<VehicleConfig, VehicleModelConfig>((gear, _) =>
        {
            // The vehicle is set up before listeners hear of it.
            SetupVehicleModelForCurrentContext();
            OnVehicleLoaded?.Invoke(gear);
        }));
    }

    public void SetParkourMode(bool onFoot)
    {
        _inParkourMode = onFoot;
        SetupVehicleModelForCurrentContext();
    }

    /// <summary>The eyes follow the animated marker.</summary>
    public void UpdateEyeUV()
    {
        if (_eyeMaterialIndex >= 0 && EyeMeta is { } eyes)
            _headMeshRenderer.Shift(_eyeMaterialIndex, "_Albedo", new(eyes.LocalPosition.X, eyes.LocalPosition.Y));
    }

    public void SetLayer(int layer)
    {
        Entity.Layer = layer;
        // Renderers that are null are passed over. The head addon's renderer changes with the hat,
        // which is why HandleHeadAddonOverride sets the layer again.
        foreach (var part in new[] { _headMeshRenderer, _hairMeshRenderer, _outfitMeshRenderer, _backpackMeshRenderer, _shoesMeshRenderer, _vehicleMeshRenderer, _tailMeshRenderer, _headAddonMeshRenderer })
            part?.SetLayer(layer);
    }

    protected override void OnRemoved()
    {
        _hasBeenDestroyed = true;
        _vehicle.SafeRelease();
        _hat.SafeRelease();
        _outfit.SafeRelease();
        _backpack.SafeRelease();
        _shoes.SafeRelease();
    }

    /// <summary>What every slot does when its load has ended; a failed one counts as ended too.</summary>
    private Action<TGear, TModel?> Arrived<TGear, TModel>(Action<TGear, TModel> wear) where TModel : class => (gear, model) =>
    {
        if (_hasBeenDestroyed)
            return;
        if (model != null)
            wear(gear, model);
        // Each slot looks at all five, so the last one to end raises the event: a hat arriving
        // while the outfit still loads stays silent.
        if (!IsLoadingGear)
            OnGearLoadingCompleted?.Invoke();
    };

    private void AssignHatMesh(HatModelConfig hat, FigureMesh? hairOverride)
    {
        // Hair comes first and decides: if its mesh doesn't fit, head and addons stay as they
        // were.
        if (!TryWear(_hairMeshRenderer, hairOverride ?? hat.HairModel, hat.GetHairMaterials(_characterConfig.SkinMaterial)))
            return;
        // Has to precede ShowHead, because it chooses the addon renderer that ShowHead switches.
        HandleHeadAddonOverride(hat);
        if (hat.HideHead)
        {
            Wear(_headMeshRenderer, null, []);
            ShowHead(false);
            _eyeMaterialIndex = -1;
            return;
        }
        // Model, materials and eye index are taken together from one source, as the index only
        // fits its own material list.
        var (model, materials, eyes) = hat.HeadModel != null
            ? (hat.HeadModel, hat.HeadMaterials, hat.EyeMaterialIndex)
            : (_characterConfig.HeadModel, _characterConfig.HeadMaterials, _characterConfig.EyeMaterialIndex);
        if (!IsMeshCompatible(model, _headMeshRenderer))
            return;
        ShowHead(true);
        _eyeMaterialIndex = eyes;
        Wear(_headMeshRenderer, model, materials);
    }

    private void ShowHead(bool shown)
    {
        _headMeshRenderer.Enabled = shown;
        if (_headAddonMeshRenderer != null)
            _headAddonMeshRenderer.Enabled = shown;
    }

    private void HandleHeadAddonOverride(HatModelConfig hat)
    {
        if (_headAddonRoot == null)
            return;
        // Without an alternate root the usual one stays on, even if the hat asks for the other.
        var usesAlternate = _headAlternateAddonRoot != null && hat.UseAlternateHeadAddon;
        _headAddonRoot.SetActive(!usesAlternate);
        _headAlternateAddonRoot?.SetActive(usesAlternate);
        _headAddonMeshRenderer = (usesAlternate ? _headAlternateAddonRoot : _headAddonRoot)!.GetInChildren<FigureRenderer>();
        if (Transform.Parent is { } parent)
            SetLayer(parent.Entity.Layer);
    }

    /// <summary>
    /// The character's skin goes into the outfit's materials at the index the outfit names.
    /// </summary>
    private void AssignOutfitMesh(OutfitModelConfig outfit) =>
        TryWear(_outfitMeshRenderer, outfit.Model, outfit.Materials.WithSkin(outfit.SkinMaterialIndex, _characterConfig.SkinMaterial));

    /// <summary>
    /// False means nothing was put on, either because the character has no such renderer, which
    /// isn't logged, or because the mesh doesn't fit, which is.
    /// </summary>
    private bool TryWear(FigureRenderer? renderer, FigureMesh? mesh, List<Material> materials)
    {
        if (renderer == null || !IsMeshCompatible(mesh, renderer))
            return false;
        Wear(renderer, mesh, materials);
        return true;
    }

    private static void Wear(FigureRenderer renderer, FigureMesh? mesh, List<Material> materials)
    {
        renderer.Materials = materials;
        renderer.Mesh = mesh;
    }

    private bool IsMeshCompatible(FigureMesh? mesh, FigureRenderer renderer)
    {
        // A null mesh always fits, so a renderer can be emptied. A renderer with 50 bones takes a
        // mesh with 50 or fewer; one with 51 is refused and logged.
        if (mesh == null || renderer.BoneCount >= mesh.BoneCount)
            return true;
        Log.Error($"Attempting to load incompatible {renderer.Name} meshes '{mesh.Name}' on {Name} (mesh: {mesh.BoneCount} > renderer: {renderer.BoneCount}) ", this);
        return false;
    }
}
