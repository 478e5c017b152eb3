/*
 * Changes the league of the current profile and makes the result visible. Starting and expiring
 * alter the league model first and then reload the starting area through an event, so the area is
 * entered with the changed data. Quests are completed by events, not by writing to the model.
 */
namespace Vorn.Project;

/// <summary>Begins, ends and wins leagues.</summary>
public sealed class LeagueOptions(LeagueController league, ProfileController profile, GameConfig gameConfig) : IDebugCategory
{
    public string CategoryName => "LeagueOptions";

    public void Open_League_View()
    {
        if (profile.LeagueModel.CurrentLeagueOrNull == null)
        {
            Log.Warning("No league is running. Start one first.");
            return;
        }
        DeveloperConsole.Current.HidePanel();
        new OpenLeagueViewEvent().Raise();
    }

    public void Start_New_League()
    {
        if (!league.MeetsRequirementsForLeagues)
        {
            // The full requirements are handed over, not the missing difference, so the profile
            // may end up above them.
            profile.DebugAddWordStars(gameConfig.LeagueConfig.LeagueAvailabilityStarRequirement);
            profile.DebugAddDaysPlayed(gameConfig.LeagueConfig.LeagueAvailabilityDaysPlayedRequirement);
            Log.Warning("LeagueOptions: Profile did not meet requirements for starting a new League, added stars and days played to make it meet requirements!");
        }
        profile.LeagueModel.Debug_Wipe_Current_League();
        ReloadStartingArea();
    }

    public void Expire_Current_League()
    {
        profile.LeagueModel.Debug_Expire_league();
        ReloadStartingArea();
    }

    public void Refresh_League_Displays() => LeagueInWorldDisplay.UpdateAll();

    public void Complete_All_Quests()
    {
        foreach (var quest in gameConfig.LeagueConfig.LeagueQuests)
            QuestProgressEvent.CompleteQuest(quest.QuestType).Raise();
        // Queued after the quest events have been raised, so the announcements follow the
        // completions.
        league.QueueLeagueAnnouncements();
    }

    public void Log_League_Data() => Log.Info($"Log_League_Data: {(profile.LeagueModel.CurrentLeagueOrNull is { } running ? Json.Write(running) : "")}");

    public int Set_LeaguePoints
    {
        // Gives 0 without a valid profile or a running league. Validity is asked first, before the
        // league model is touched.
        get => profile.IsValid ? profile.LeagueModel.CurrentLeagueOrNull?.LeaguePoints ?? 0 : 0;
        set => profile.LeagueModel.Debug_Set_LeaguePoints(value);
    }

    private void ReloadStartingArea() => new LoadAreaEvent { Area = gameConfig.StartingArea, AreaEnteredAction = AreaEnteredAction.Debug }.Raise();
}
