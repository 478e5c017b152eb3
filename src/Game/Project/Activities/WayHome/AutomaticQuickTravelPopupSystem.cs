/*
 * Waits after a finished activity for a good moment, then raises RequestGoToHubworldEvent.
 * ActivateTriggersForAutomaticQuickTravel picks the settings for the activity and notes where the
 * pawn stands, and FrameUpdate then checks them. Null settings mean that nothing is awaited, which
 * is how StopAndCleanupAllTriggers ends it.
 */
using Vorn.Project.Spawning;

namespace Vorn.Project;

/// <summary>Offers the way home, once, when an activity is done and the child stands still.</summary>
public sealed class AutomaticQuickTravelPopupSystem(PawnController pawn, AutomaticQuickTravelPopupSystemConfig config, SpawnSystem spawns, HudView hud)
{
    private const float kTimeBetweenChecks = 0.5f;

    private float _timeSinceLastCheck;
    private float _timeSinceMoving;
    private float _timeSinceTriggerStarted;
    private AutomaticQuickTravelTriggerSettings? _currentActivityTriggerSettings;
    private Vector3? _missionEndPositionOrNull;

    private bool IsMoving => !pawn.Motor.Grounded || pawn.Motor.CurrentMoveInput.HasMoveInput || pawn.Motor.IsGrinding;

    public void ActivateTriggersForAutomaticQuickTravel(ActivityType activityType)
    {
        if (config.RequiredCompletedFtueForSystemToBeActive is not { IsCompleted: true })
            return;
        _currentActivityTriggerSettings = config.GetTriggerSettingsForActivityOrDefault(activityType).TriggerSettings;
        (_timeSinceTriggerStarted, _missionEndPositionOrNull) = (0, pawn.WorldPosition);
    }

    public void StopAndCleanupAllTriggers() => (_currentActivityTriggerSettings, _timeSinceTriggerStarted, _missionEndPositionOrNull) = (null, 0, null);

    public void FrameUpdate()
    {
        // Time stands still while the HUD is off or a message is shown or pending, so
        // TimerDuration counts only frames that get past here.
        if (_currentActivityTriggerSettings is not { } settings || !hud.IsRunning || hud.MessageSystem.HasCurrentOrPendingMessage)
            return;
        _timeSinceTriggerStarted += Time.Delta;
        _timeSinceLastCheck += Time.Delta;
        if (IsMoving)
            _timeSinceMoving = 0;
        // One moving frame puts the count back to 0, and the triggers aren't looked at until the
        // whole delay has passed again.
        if (_timeSinceMoving < config.DelayAfterMovingBeforePopupShows)
        {
            _timeSinceMoving += Time.Delta;
            return;
        }
        if (_timeSinceLastCheck < kTimeBetweenChecks)
            return;
        _timeSinceLastCheck = 0;
        if (!IsTimeToGo(settings))
            return;
        // Cleared before the event goes out, so the next frame doesn't ask again and a handler
        // that activates the triggers anew isn't undone.
        StopAndCleanupAllTriggers();
        new RequestGoToHubworldEvent(IgnorePromptIfActivityEnded: false, AreaEnteredAction.AutomaticQuicktravelPopup).Raise();
    }

    /// <summary>
    /// Each flag switches on its own condition and one is enough; with none set the question never
    /// comes.
    /// </summary>
    private bool IsTimeToGo(AutomaticQuickTravelTriggerSettings settings) =>
        settings.TriggerAfterTimer && _timeSinceTriggerStarted >= settings.TimerDuration
        || settings.TriggerAfterCollectingRewardPickups && !spawns.HasTrackedManuallySpawnedSpawnables()
        || settings.TriggerByDistanceFromMissionEndSource && _missionEndPositionOrNull is { } end
            && Vector3.Distance(pawn.WorldPosition, end) >= settings.TriggerDistanceFromMissionEndSource;
}
