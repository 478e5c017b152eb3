using Vorn.Project.Pawn;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Stands a dressed character in front of a camera of its own, whose picture a menu shows.</summary>
public sealed class CharacterUIDisplayer : Component
{
    [Authored] private Transform? _pawnGraphicsParent;
    /// <summary>For small pictures the figure alone is enough.</summary>
    [Authored] private bool _showsVehicle = true;

    private Action? _onDestroy;
    private PawnGraphicsController? _graphics;

    public void DisplayCharacterAndGearset(GameConfig gameConfig, CharacterConfig character, GearSet gearSet) =>
        CreateGraphics(gameConfig).RefreshModel(character, gearSet);

    public void DisplayCharacterAndGearset(GameConfig gameConfig, CharacterConfig character, GearSetConfigs gear) =>
        CreateGraphics(gameConfig).RefreshModel(character, gear);

    public void DisplayCurrentProfile(GameConfig gameConfig, CharacterProfileController profile) => CreateGraphics(gameConfig).ReflectProfileState(profile);

    public void Cheer() => _graphics?.PawnGraphics?.SetAnimationTrigger("Celebrating");

    public void SetGraphicsParentActiveState(bool active) => _pawnGraphicsParent!.Entity.SetActive(active);

    // The window's size stretches everything below a canvas, but not the figure and its camera.
    protected override void OnLateFrame()
    {
        if (Transform.Parent?.WorldScale is { X: > 0, Y: > 0, Z: > 0 } stretched)
            Transform.LocalScale = Vector3.One / stretched;
    }

    protected override void OnRemoved() => _onDestroy?.Invoke();

    private PawnGraphicsController CreateGraphics(GameConfig gameConfig)
    {
        var graphics = new PawnGraphicsController(gameConfig, _pawnGraphicsParent!, isMenuContext: true);
        _onDestroy += graphics.Cleanup;
        graphics.OnPawnGraphicsFullyLoaded += (_, _) => SetGraphicsParentActiveState(true);
        // Comes after the figure, also when it was there before.
        graphics.OnVehicleLoaded += _ => graphics.PawnGraphics?.GetInChildren<MenuVehicleModel>(includeInactive: true)?.Entity.SetActive(_showsVehicle);
        return _graphics = graphics;
    }
}
