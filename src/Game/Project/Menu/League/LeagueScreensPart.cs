using Vorn.Project.Spawning;

namespace Vorn.Project;

/// <summary>What the child sees of its league: the board in town, the table with today's quests, other players, and the prize.</summary>
internal static class LeagueScreensPart
{
    public static LeagueEndedViewController Build(GameScene scene, LeagueController league, AreaLogicSystem areaLogic, SpawnSystem spawns)
    {
        var table = new LeagueViewController(scene, league);
        var otherPlayer = new LeagueOtherProfileViewController(scene);
        scene.States.RegisterState<LeagueViewGameState, OpenLeagueViewEvent>(new(scene, table, otherPlayer));
        areaLogic.OnAreaEntered += _ =>
        {
            otherPlayer.ForgetWordStats();
            // Also one in a zone that opens later.
            foreach (var board in FindAll<LeagueInWorldDisplay>(includeInactive: true))
            {
                board.Construct(league, scene.Profile, scene.Config.LeagueConfig);
                board.UpdateLeagueDisplay();
            }
        };
        // A day's first point comes after the area is entered, and in its room the child may have become somebody else.
        scene.Listening.To<ChangeStateEvent>(static change =>
        {
            if (change.ToState is PlayingState)
                LeagueInWorldDisplay.UpdateAll();
        });
        return new(scene, league, spawns);
    }
}
