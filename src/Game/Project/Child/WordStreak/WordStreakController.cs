/*
 * Reacts to the course of word games by changing the stored streak, granting rewards, and telling
 * quests, analytics and mobile notifications about it. The profile model holds the count and the
 * mark of a loss today; this class decides when they change and who hears of it. The count is
 * changed before anything is reported, so listeners and analytics see the new value.
 */
namespace Vorn.Project;

/// <summary>Rewards word games without mistakes, the more the longer none was made.</summary>
public sealed class WordStreakController(WordStreakProfileModel wordStreakModel, LeagueProfileModel leagueProfileModel, GameConfig gameConfig, ProjectAnalytics analytics)
{
    public event Action? OnWordStreakLost;

    public int CurrentStreak => wordStreakModel.CurrentStreak;
    public WordStreakConfig WordStreakConfig => gameConfig.WordStreakConfig;
    public GameConfig GameConfig => gameConfig;

    /// <summary>
    /// Ends the streak in the middle of a game. Quest progress and analytics are left to the
    /// completion of the game.
    /// </summary>
    public void OnWrongWordChoice()
    {
        wordStreakModel.WordStreakLost();
        OnWordStreakLost?.Invoke();
        NotifyStreakLost();
    }

    public void OnWordGameCompleted(bool withoutMistake)
    {
        if (!withoutMistake)
        {
            leagueProfileModel.ResetQuestProgressOfUnfinishedQuest(QuestType.ObtainWordStreakCountOfX);
            wordStreakModel.WordStreakLost();
            OnWordStreakLost?.Invoke();
            // The streak has just been set to zero, so zero is what gets reported, with no reward.
            analytics.WordStreak(CurrentStreak, null);
            NotifyStreakLost();
            return;
        }
        // Counts this game first, as the reward goes by the new length: the fifth clean game in a
        // row asks for the reward of 5, not of 4.
        wordStreakModel.WordGameCompletedWithoutMistakes();
        QuestProgressEvent.CompleteQuest(QuestType.StartAWordStreak).Raise();
        QuestProgressEvent.AddProgress(QuestType.ObtainWordStreakCountOfX, 1).Raise();
        var reward = WordStreakConfig.RewardForStreak(CurrentStreak);
        wordStreakModel.TryGrantStreakReward(reward, out var wasGranted);
        // A reward that couldn't be added is reported as none.
        analytics.WordStreak(CurrentStreak, wasGranted ? reward : null);
        new MobileNotificationEvent { Type = MobileNotificationEvent.EventTypes.WordStreakReachThreshold, WordStreakReachThreshold = CurrentStreak }.Raise();
    }

    /// <summary>The day ends with the pop quiz.</summary>
    public void UpdateWordStreakEndOfDayQuests()
    {
        if (!wordStreakModel.DidLoseStreakToday)
            QuestProgressEvent.CompleteQuest(QuestType.CompleteTheDayWithoutLosingAWordStreak).Raise();
    }

    private static void NotifyStreakLost() =>
        new MobileNotificationEvent { Type = MobileNotificationEvent.EventTypes.WordStreakLost, WordStreakLost = true }.Raise();
}
