/*
 * Builds a character with its gear through a PawnGraphicsController and holds it at one moment of
 * a clip. OnEnabled creates the controller once, then asks it for the model each time; Pose runs
 * right after that and again whenever figure or vehicle reports that it has loaded. OnDisabled
 * cleans the controller up but keeps it, with its subscriptions, for the next time.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>A dressed character, frozen in one moment of a clip: for scenes and shop windows.</summary>
public sealed class PosedPawn : Component
{
    [Authored] private CharacterConfig? _characterConfig;
    [Authored] private VehicleConfig? _vehicle;

    // What is missing or doesn't fit is replaced by the character's own.
    [Authored] private HatConfig? _hat;
    [Authored] private OutfitConfig? _outfit;
    [Authored] private BackpackConfig? _backpack;
    [Authored] private ShoeConfig? _shoes;
    [Authored] private bool _isMenu;
    [Authored] private TransitMode _transitMode;

    /// <summary>Seconds into the clip.</summary>
    [Authored] private float _animationTime;
    [Authored] private AnimationClip? _clip;

    private PawnGraphicsController? _graphicsController;

    protected override void OnEnabled()
    {
        if (_characterConfig is not { } character || _vehicle == null)
            return;
        if (_graphicsController == null)
        {
            _graphicsController = new(null, Transform, _isMenu);
            _graphicsController.OnPawnGraphicsFullyLoaded += (_, _) => Pose();
            _graphicsController.OnVehicleLoaded += _ => Pose();
        }
        _graphicsController.RefreshModel(character, new GearSetConfigs
        {
            Hat = Fitting(_hat, _hat?.GearRestrictions) ?? character.DefaultHat,
            Outfit = Fitting(_outfit, _outfit?.GearRestrictions) ?? character.DefaultOutfit,
            Backpack = Fitting(_backpack, _backpack?.GearRestrictions) ?? character.DefaultBackpack,
            Shoes = Fitting(_shoes, _shoes?.GearRestrictions) ?? character.DefaultShoes,
            Vehicle = _vehicle,
            FallbackVehicle = _vehicle,
        });
        // Serves a model that is ready by now; otherwise Pose returns at once and the load events
        // call it again.
        Pose();
    }

    protected override void OnDisabled() => _graphicsController?.Cleanup();

    /// <summary>
    /// Gear left empty has null restrictions, which do not equal true, so the result is null and
    /// the caller's ?? takes the default. Relies on OnEnabled having checked the character first.
    /// </summary>
    private T? Fitting<T>(T? gear, GearRestrictions? restrictions) where T : class => restrictions?.DoesFitCharacter(_characterConfig!) == true ? gear : null;

    private void Pose()
    {
        if (_graphicsController is not { IsReady: true, PawnGraphics: { } graphics })
            return;
        graphics.PawnModel.SetParkourMode(_transitMode == TransitMode.Parkour);
        if (_clip != null)
            graphics.Get<Animator>()!.Hold(_clip, _animationTime);
    }
}
