/*
 * Builds pawn graphics for the menu below one parent transform and fills them from a character
 * with its gear, or from a profile. The parent is activated when the graphics report that they are
 * fully loaded, and removing the component cleans up what was built.
 */
using Vorn.Project.Pawn;
using Vorn.Project.Storage;

namespace Vorn.Core;

/// <summary>Stands a dressed character in front of a camera of its own, whose picture a menu shows.</summary>
public sealed class CharacterUIDisplayer : Component
{
    [Authored] private Transform? _pawnGraphicsParent;

    private Action? _onDestroy;

    public void DisplayCharacterAndGearset(GameConfig gameConfig, CharacterConfig character, GearSet gearSet) =>
        CreateGraphics(gameConfig).RefreshModel(character, gearSet);

    public void DisplayCurrentProfile(GameConfig gameConfig, CharacterProfileController profile) => CreateGraphics(gameConfig).ReflectProfileState(profile);

    public void SetGraphicsParentActiveState(bool active) => _pawnGraphicsParent!.Entity.SetActive(active);

    protected override void OnRemoved() => _onDestroy?.Invoke();

    private PawnGraphicsController CreateGraphics(GameConfig gameConfig)
    {
        var graphics = new PawnGraphicsController(gameConfig, _pawnGraphicsParent!, isMenuContext: true);
        // Added, not assigned: after two display calls, removal runs two cleanups.
        _onDestroy += graphics.Cleanup;
        graphics.OnPawnGraphicsFullyLoaded += (_, _) => SetGraphicsParentActiveState(true);
        return graphics;
    }
}
