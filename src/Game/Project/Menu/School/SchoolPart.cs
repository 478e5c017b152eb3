/*
 * Builds the assignments screen's controller once and ties it to a game state that
 * SchoolAssignmentEvent leads to, to a chip on the HUD, and to the caller, who gets the controller
 * back. Each area entry decides whether the chip is seen, and the profile's assignment updates
 * decide what it says.
 */
namespace Vorn.Project;

/// <summary>For children who come through their school: what the teacher has asked for, on the HUD, over the street and in the menu.</summary>
internal static class SchoolPart
{
    public static AssignmentsViewController Build(GameScene scene, AreaLogicSystem areaLogic)
    {
        var (config, profile) = (scene.Config, scene.Profile);
        var card = new DefinitionCardViewController(scene.Screens, config.WordGames.WordCard, WordEngineAssetManager.Instance, scene.Input, config.WordGames.WallLettering);
        var assignments = new AssignmentsViewController(
            config.GameSceneConfig.AssignmentsView, config.GameSceneConfig.AssignmentsViewMainMenu, scene.Screens, profile.AssignmentsProfileController, card, config, scene.Context.Clock);
        scene.States.RegisterState<SchoolAssignmentState, SchoolAssignmentEvent>(new(assignments));

        var chip = scene.Hud.AssignmentsHudWidget;
        areaLogic.OnAreaEntered += _ => chip.Entity.SetActive(scene.Account.IsSchoolAccount);
        profile.AssignmentsProfileController.OnAssignmentsUpdated += chip.UpdateAssignmentHudWidget;
        // The removal is handed over together with the subscription, or the profile's event would
        // go on holding the chip's handler.
        scene.Listening.Until(() => profile.AssignmentsProfileController.OnAssignmentsUpdated -= chip.UpdateAssignmentHudWidget);
        return assignments;
    }
}
