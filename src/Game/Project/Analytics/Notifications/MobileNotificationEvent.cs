namespace Vorn.Project;

/// <summary>Something happened today that a reminder may speak of. Fill the type and the field of that name.</summary>
public sealed class MobileNotificationEvent : IGameEvent
{
    public EventTypes Type;

    /// <summary>Whoever receives the event fills it in.</summary>
    public string ProfileGuid = "";

    public int WordStreakReachThreshold;
    public bool WordStreakLost;
    public int DailystreakReachThreshold;
    public bool DailystreakLost;
    public bool DailystreakAtRisk;
    public string[]? PlayerHasMadeMoreThanOneMistakeOnTheseWordsDuringWordGames;
    public AreaConfig[]? PlayerHasReclaimedALevel;
    public string[]? PlayerHasLearnedTheseNewWordsToday;
    public string[]? PlayerHasMasteredTheseNewWordsToday;
    public string[]? PlayerIsWorkingHardAtLearningWord;
    public bool ClosedAppWithoutCompletingTheirDailyWordStars;
    public bool ClosedAppWithoutCompletingThePopQuiz;

    public enum EventTypes
    {
        None,
        WordStreakReachThreshold,
        WordStreakLost,
        DailystreakReachThreshold,
        DailystreakLost,
        DailystreakAtRisk,
        PlayerHasMadeMoreThanOneMistakeOnTheseWordsDuringWordGames,
        PlayerHasReclaimedALevel,
        PlayerHasLearnedTheseNewWordsToday,
        PlayerHasMasteredTheseNewWordsToday,
        PlayerIsWorkingHardAtLearningWord,
        ClosedAppWithoutCompletingTheirDailyWordStars,
        ClosedAppWithoutCompletingThePopQuiz,
    }
}
