/*
 * Builds the spawn system for a game scene, which asks for the pawn's position anew through a
 * function, and hands its Dispose to the scene's listening.
 */
namespace Vorn.Project.Spawning;

/// <summary>What lies about in the areas.</summary>
internal static class SpawnPart
{
    public static SpawnSystem Build(GameScene scene, SeasonController season)
    {
        var system = new SpawnSystem(scene.Config.SpawnSystemConfig, () => scene.Pawn.WorldPosition, season, new(scene.Profile.DailyActivities));
        scene.Listening.Until(system.Dispose);
        return system;
    }
}
