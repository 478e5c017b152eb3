namespace Vorn.Project;

/// <summary>What the daily quests of the league ask for. The numbers stand in stored progress.</summary>
public enum QuestType
{
    LogIn = 0,
    StartAMission = 1,
    CompleteAWordGame = 2,
    ObtainXWordStars = 3,
    CompleteAMission = 4,
    CompleteATimedMission = 5,
    StartAWordStreak = 6,
    CompletePopQuiz = 7,
    CompletePopQuizWithoutMistakes = 8,
    ObtainWordStreakCountOfX = 9,
    CompleteAMissionWithoutLosingWordStreak = 10,
    CompleteTheDayWithoutLosingAWordStreak = 11,
    CompleteTwoMissions = 12,
    EarnAWordStar = 13,
    CompleteTheDayIn20Minutes = 14,
}

/// <summary>Reports progress without knowing whether a league runs or which quests it has today.</summary>
public readonly record struct QuestProgressEvent(QuestType QuestType, int AmountOfProgress, bool ShouldCompleteAllProgress) : IGameEvent
{
    public static QuestProgressEvent CompleteQuest(QuestType questType) => new(questType, 0, true);

    public static QuestProgressEvent AddProgress(QuestType questType, int amount) => new(questType, amount, false);
}
