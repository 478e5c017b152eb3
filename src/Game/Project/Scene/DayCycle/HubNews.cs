using System.Collections;

namespace Vorn.Project;

/// <summary>What a new day and the return to the hub bring the child: its streak, its league, and farewell to a season.</summary>
public sealed class HubNews(
    ProfileController profile, GameConfig gameConfig, WordActivityController words, DailyStreakInGameController dailyStreak, LeagueController league,
    SeasonController season, PopupViewController popups, LeagueEndedViewController leagueEnded)
{
    /// <summary>One may still be in another hub while another comes to the board before it.</summary>
    private readonly HashSet<string?> _childrenWithNewLeague = [];

    /// <summary>Before an area loads.</summary>
    public void SetUpDay(AreaConfig area)
    {
        profile.DailyActivities.SetupDayCyclesCompleted();
        if (profile.DailyActivities.IsExpired)
            profile.DailyActivities.SetupNewDay();
        if (area == gameConfig.StartingArea)
            season.EndSeasonThatIsOver();
        dailyStreak.EvaluateStreak(area.IsHubWorld);
    }

    /// <summary>Before it is entered, so that it shows today's league.</summary>
    public void RefreshLeague(AreaConfig area)
    {
        if (!area.IsHubWorld)
            return;
        league.RefreshLeague(out var isNew);
        if (isNew)
            _childrenWithNewLeague.Add(profile.ProfileGuid);
    }

    /// <summary>Once it is entered, with what else the camera shows there.</summary>
    public void RegisterTours(Area area)
    {
        // The board stands where play starts, not in the hub of a season.
        if (area.Config == gameConfig.StartingArea && _childrenWithNewLeague.Remove(profile.ProfileGuid))
            league.RegisterNewLeagueStartedCamTour(area);
    }

    /// <summary>Once the child can see where it is.</summary>
    public IEnumerator Tell(AreaConfig area, AreaEnteredAction action)
    {
        if (area == gameConfig.StartingArea && league.HasLeagueThatEnded)
            yield return EndLeague();
        if (area == gameConfig.StartingArea && season.HasExposedSeasonThatHasExpired)
            yield return EndSeason();
        if (!area.IsHubWorld)
            yield break;
        if (action == AreaEnteredAction.Boot && !words.HasCompletedAvailableWordActivities)
            yield return TellStreak();
        if (league.HasActiveLeague)
        {
            league.OnQuestProgress(QuestProgressEvent.CompleteQuest(QuestType.LogIn));
            league.QueueLeagueAnnouncements();
        }
    }

    private IEnumerator EndLeague()
    {
        var isAccepted = false;
        leagueEnded.OpenLeagueEndedView(() => isAccepted = true);
        while (!isAccepted)
            yield return null;
    }

    private IEnumerator EndSeason()
    {
        var isAccepted = false;
        var (message, title, acceptButtonText, popup, audio) = season.GetEndOfSeasonAcceptPopupConfig();
        popups.OpenAcceptPopup(
            message,
            () =>
            {
                season.EndExposedSeason();
                if (audio != null)
                    UIAudioManager.Instance?.StopGroupOfAudioEvent(audio);
                isAccepted = true;
            },
            title, acceptButtonText, popup, audio);
        while (!isAccepted)
            yield return null;
    }

    private IEnumerator TellStreak()
    {
        var isDone = false;
        if (dailyStreak.CurrentState == DailyStreakState.OnStreak)
            dailyStreak.ShowOnStreakAnnouncementForDay();
        dailyStreak.ShowStreakAtRiskPopupForDay(() => isDone = true);
        while (!isDone)
            yield return null;
    }
}
