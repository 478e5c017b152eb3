/*
 * Builds the scene's LeagueController and ties it in: it hears of profile switches, is disposed
 * through the scene's Listening, and is shared with the LeagueOptions.
 */
namespace Vorn.Project;

/// <summary>Leagues in the game scene.</summary>
internal static class LeaguePart
{
    public static LeagueController Build(GameScene scene)
    {
        var league = new LeagueController(scene.Config.LeagueConfig, scene.Profile, scene.Analytics);
        scene.ProfileSwitchHandlers.Add(league);
        scene.Listening.Until(league.Dispose);
        scene.Options.Add(new LeagueOptions(league, scene.Profile, scene.Config));
        return league;
    }
}
