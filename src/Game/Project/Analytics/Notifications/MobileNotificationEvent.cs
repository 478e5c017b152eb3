/*
 * Carries one happening of the day, and serves both as the report and as the pattern that a
 * reminder declares in its EventList. Type selects which field matters, and Count and Names read
 * that field for MobileNotificationEventResolver. The resolver compares names where the kind has
 * them and counts otherwise, so report and pattern must fill the same field.
 */
namespace Vorn.Project;

/// <summary>Something happened today that a reminder may speak of. Fill the type and the field of that name.</summary>
[AuthoredRecord]
public sealed class MobileNotificationEvent : IGameEvent
{
    /// <summary>
    /// Fields that belong to another type are ignored, even when filled.
    /// </summary>
    public EventTypes Type;

    /// <summary>
    /// Compared for equality: a reported streak of 5 meets a declared 5, but not a declared 3.
    /// </summary>
    public int WordStreakReachThreshold;
    /// <summary>
    /// Flags become 1 or 0 in Count, so a report with its flag left false doesn't meet a
    /// declaration that sets it to true.
    /// </summary>
    public bool WordStreakLost;
    public int DailystreakReachThreshold;
    public bool DailystreakLost;
    public bool DailystreakAtRisk;
    /// <summary>
    /// Null reads as an empty list in Names, which still marks the kind as one compared by names.
    /// </summary>
    public string[]? PlayerHasMadeMoreThanOneMistakeOnTheseWordsDuringWordGames;
    /// <summary>
    /// Compared by PrettyName, so areas that share that name count as the same.
    /// </summary>
    public AreaConfig[]? PlayerHasReclaimedALevel;
    public string[]? PlayerHasLearnedTheseNewWordsToday;
    public string[]? PlayerHasMasteredTheseNewWordsToday;
    public string[]? PlayerIsWorkingHardAtLearningWord;
    public bool ClosedAppWithoutCompletingTheirDailyWordStars;
    public bool ClosedAppWithoutCompletingThePopQuiz;

    /// <summary>The count of a streak; 1 for what merely happened.</summary>
    internal int Count => Type switch
    {
        EventTypes.WordStreakReachThreshold => WordStreakReachThreshold,
        EventTypes.DailystreakReachThreshold => DailystreakReachThreshold,
        EventTypes.WordStreakLost => WordStreakLost ? 1 : 0,
        EventTypes.DailystreakLost => DailystreakLost ? 1 : 0,
        EventTypes.DailystreakAtRisk => DailystreakAtRisk ? 1 : 0,
        EventTypes.ClosedAppWithoutCompletingTheirDailyWordStars => ClosedAppWithoutCompletingTheirDailyWordStars ? 1 : 0,
        EventTypes.ClosedAppWithoutCompletingThePopQuiz => ClosedAppWithoutCompletingThePopQuiz ? 1 : 0,
        _ => 0,
    };

    /// <summary>The words or areas it is about; none for kinds that only count.</summary>
    internal IEnumerable<string>? Names => Type switch
    {
        EventTypes.PlayerHasMadeMoreThanOneMistakeOnTheseWordsDuringWordGames => PlayerHasMadeMoreThanOneMistakeOnTheseWordsDuringWordGames ?? [],
        EventTypes.PlayerHasReclaimedALevel => PlayerHasReclaimedALevel?.Select(area => area.PrettyName) ?? [],
        EventTypes.PlayerHasLearnedTheseNewWordsToday => PlayerHasLearnedTheseNewWordsToday ?? [],
        EventTypes.PlayerHasMasteredTheseNewWordsToday => PlayerHasMasteredTheseNewWordsToday ?? [],
        EventTypes.PlayerIsWorkingHardAtLearningWord => PlayerIsWorkingHardAtLearningWord ?? [],
        _ => null,
    };

    /// <summary>
    /// A new member needs a field and an arm in Count or Names. Without an arm, Count is 0 and
    /// Names is null on both sides, so any report of that type would meet any declaration of it.
    /// </summary>
    public enum EventTypes
    {
        /// <summary>
        /// A declaration left at this default is never met; the resolver skips it.
        /// </summary>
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
