/*
 * Holds the triggers for each activity and a fallback, which AutomaticQuickTravelPopupSystem looks
 * up when it is activated. A trigger's number counts only when its flag is set.
 */
namespace Vorn.Project;

/// <summary>When a child that has done its activity is asked whether it wants to go home.</summary>
public sealed class AutomaticQuickTravelPopupSystemConfig : Asset
{
    /// <summary>
    /// While this is null or not completed, no triggers are activated.
    /// </summary>
    [Authored] public FtueId? RequiredCompletedFtueForSystemToBeActive;

    /// <summary>Seconds of standing still.</summary>
    [Authored] public float DelayAfterMovingBeforePopupShows = 1.5f;
    [Authored] public List<ActivityTriggerPair> ActivityQuickTravelTriggers = [];
    [Authored] public AutomaticQuickTravelTriggerSettings DefaultSettings = new();

    public ActivityTriggerPair GetTriggerSettingsForActivityOrDefault(ActivityType activityType)
    {
        // The first pair for an activity wins; a second for the same one is never reached.
        if (ActivityQuickTravelTriggers.Find(pair => pair.ActivityType == activityType) is { } found)
            return found;
        Log.Info($"No triggers set up for activity {activityType}, returning default settings.");
        // The pair is new and not added to the list, but it shares DefaultSettings, so a change to
        // its settings would reach other activities that fall back.
        return new() { ActivityType = activityType, TriggerSettings = DefaultSettings };
    }
}

[AuthoredRecord]
public sealed class ActivityTriggerPair
{
    public ActivityType ActivityType;
    public AutomaticQuickTravelTriggerSettings TriggerSettings = new();
}

/// <summary>The first that holds brings the question.</summary>
[AuthoredRecord]
public sealed class AutomaticQuickTravelTriggerSettings
{
    public bool TriggerAfterTimer;
    public float TimerDuration;
    public bool TriggerByDistanceFromMissionEndSource;
    public float TriggerDistanceFromMissionEndSource;
    public bool TriggerAfterCollectingRewardPickups;
}
