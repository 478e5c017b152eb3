/*
 * Keeps the latest report of each state type for the day, marked as still standing or not.
 * HandleMobileNotificationState sets that mark by comparing a report with its counterpart from
 * NegativeEventMap, and may change the counterpart's mark as well. NotificationSelector then calls
 * HasNegativeState, which silences a reminder whose fact has been overtaken.
 */
using StateTypes = Vorn.Project.MobileNotificationState.StateTypes;

namespace Vorn.Project;

/// <summary>Which of today's facts still speak for a reminder, and which have been overtaken.</summary>
public sealed class MobileNotificationStateResolver
{
    private readonly DayRecord<List<MobileNotificationStateData>> _dailyData = new("MobileNotificationStateResolverDailyData");

    public void HandleMobileNotificationState(MobileNotificationState report)
    {
        var states = _dailyData.Value;
        var data = new MobileNotificationStateData { StateType = report.StateType, Reference = report.Reference };
        // A type without a pair gives the default tuple, and so no counterpart is looked for.
        var pair = MobileNotificationState.NegativeEventMap.FirstOrDefault(pair => pair.Positive == report.StateType || pair.Negative == report.StateType);
        var isNegative = report.StateType == pair.Negative;
        var counterpart = pair == default ? null : states.Find(state => state.StateType == (isNegative ? pair.Positive : pair.Negative));
        // With no counterpart reported today, the report speaks for itself: a fact stands, and an
        // ending counts as negative.
        if (counterpart == null)
            data.IsPositiveForTheDay = !isNegative;
        else if (!IsAboutAPlace(report.StateType) || data.Reference != null)
        {
            // Another shop, district or level than the one that was meant changes nothing for that one.
            data.IsPositiveForTheDay = IsAboutAPlace(report.StateType) && data.Reference != counterpart.Reference;
            // Only an ending changes the stored fact. If level A has enough stars, unlocking A
            // turns that fact negative, while unlocking B leaves it standing. A fact reported
            // after its ending is marked itself but leaves the ending as it was.
            if (isNegative)
                counterpart.IsPositiveForTheDay = data.IsPositiveForTheDay;
        }
        // Replaces the earlier report of this type, whichever place it named.
        states.RemoveAll(state => state.StateType == report.StateType);
        states.Add(data);
        _dailyData.Value = states;
    }

    /// <summary>The first of the declared facts that was reported today decides.</summary>
    public bool HasNegativeState(IEnumerable<MobileNotificationState> declared)
    {
        var states = _dailyData.Value;
        // Goes by the order of the declaration, not by the time of the reports. If none was
        // reported the answer is false, so silence doesn't hold a reminder back.
        return declared.Select(awaited => states.Find(state => state.StateType == awaited.StateType)).FirstOrDefault(state => state != null) is { IsPositiveForTheDay: false };
    }

    /// <summary>
    /// Depends on the order of the enum, from the shop facts through districts to levels.
    /// </summary>
    private static bool IsAboutAPlace(StateTypes type) => type is >= StateTypes.NewItemsAreInTheShopThatThePlayerHasntSeen and <= StateTypes.LevelIsReclaimed;

    public sealed class MobileNotificationStateData
    {
        public StateTypes StateType { get; set; }
        public string? Reference { get; set; }
        public bool IsPositiveForTheDay { get; set; }
    }
}
