namespace Vorn.Project.Pawn;

/// <summary>One key leads to the child's room and back.</summary>
public sealed partial class GameInput
{
    [Authored] private InputAction _onToggleMainMenu = null!;
    [Authored] private InputAction _onOpenAssignments = null!;
    [Authored] private FtueId? _ftueCharacterSelect;

    /// <summary>Who has not chosen yet who it is can't leave the choice.</summary>
    private bool HasChosenCharacter => _ftueCharacterSelect is null or { IsCompleted: true };

    private void ReadMenuKey()
    {
        if (!_onToggleMainMenu.WasPressed || (_disabledInput & DisabledInput.ToggleMainMenu) != 0 || DeclinedHudThisFrame || !HasChosenCharacter)
            return;
        if (!Scenes.IsLoaded(MainMenuController.kSceneName))
        {
            // The key closes what lies over the town first.
            if (!_hud.Entity.ActiveInScene || ScreenViewController.Instance.ActivePopupsCount > 0)
                return;
            new OpenMenuEvent(MenuView.Inventory).Raise();
        }
        else if (CanCloseMainMenu && ScreenViewController.Instance.ActivePopupsCount == 0)
            new StartPlayEvent().Raise();
        _hadInputThisFrame = true;
    }

    /// <summary>Only children of a class have assignments on their HUD.</summary>
    private void ReadAssignmentsKey()
    {
        if (!_onOpenAssignments.WasPressed || !_hud.Entity.ActiveInScene || _hud.GetInChildren<AssignmentsHudWidget>() is not { Entity.ActiveInScene: true })
            return;
        new SchoolAssignmentEvent().Raise();
        _hadInputThisFrame = true;
    }
}
