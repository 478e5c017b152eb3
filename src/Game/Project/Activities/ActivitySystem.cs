/*
 * Holds the running activity and the area it belongs to, and leads them through a visit. EnterArea
 * notes the area, StartActivity makes an activity current and subscribes to its end, and
 * FrameUpdate drives it. It stops being current when it raises OnActivityFinished, or when
 * LeaveArea, QuitArea or ResetNonPersistedRuntimeState aborts it. Finishing books and saves the
 * progress at once, and leaves the message and the offer of the way home to the callback of the
 * star overlay.
 */
using Vorn.Project.Messages;
using Vorn.Project.Spawning;

namespace Vorn.Project;

/// <summary>
/// Chooses what there is to do in an area, starts it when the child arrives, celebrates and books it when it is done, and ends it
/// when the child leaves before that.
/// </summary>
public sealed class ActivitySystem(
    GameScene scene, IReadOnlyList<IActivity> activities, MissionReports reports, SeasonController seasons,
    SpawnSystem spawns, AutomaticQuickTravelPopupSystem wayHome, CompleteWordActivityOverlayController starProgress) : IProfileSwitchHandler
{
    private const string kLogPrefix = "ActivitySystem: ";

    private IActivity? _currentActivity;
    /// <summary>
    /// Must be set by EnterArea before an activity finishes, since FinishActivitySequence uses it
    /// without a check.
    /// </summary>
    private Area? _area;
    /// <summary>
    /// Set only by LeaveArea. It lasts until the stars are shown, another activity starts or the
    /// runtime state is reset.
    /// </summary>
    private ActivityData? _abortedActivityDataOrNull;

    /// <summary>The child has done the activity of an area, and has seen what that brought.</summary>
    public event Action<Area>? OnAreaWordActivityCompleted;

    public bool IsAnyActivityActive => _currentActivity != null;

    /// <summary>What has not begun can't be broken off: whoever goes home then is asked as always.</summary>
    public bool RequiresCustomQuickTravelHandling => _currentActivity is { Config.HasCustomAbortQueryHandling: true, ProgressState.CurrentValue: > 0 };

    public AssetRef<Sprite> WorldArStarIcon => Config.WorldArStarIcon;
    public IReadOnlyList<IActivity> DebugActivities => activities;
    public IActivity? DebugCurrentActivity => _currentActivity;

    private ActivitySystemConfig Config => scene.Config.ActivitySystem;

    public void EnterArea(Area area) => _area = area;

    public IActivity FindActivityFor(ActivityType type) =>
        activities.FirstOrDefault(activity => activity.ActivityType == type) ?? throw new ArgumentException($"Activity '{type}' does not exist");

    public IActivity? GetNextWordActivityOrNull() => scene.Words.HasNextActivity ? activities.FirstOrDefault(static activity => activity.ActivityType == ActivityType.DailyWords) : null;

    public int GetAreaProgress(AreaConfig area) => scene.Profile.Area.GetAreaProgress(area);

    /// <summary>Words as long as the day has some, then races: there is always something to do.</summary>
    public IActivity? GetNextActivityForAreaOrNull(AreaConfig area)
    {
        if (scene.Words.HasNextActivity)
        {
            if (area.Activities.Contains(ActivityType.DailyWords))
                return GetNextWordActivityOrNull();
            // Words are left but this area doesn't offer them: that is logged as an error, and the
            // child gets a race instead.
            Log.Error($"{kLogPrefix}Unable to find activity {ActivityType.DailyWords} in area {area}. Using {ActivityType.RaceActivity} as fallback activity.");
        }
        // Throws when no race is registered, so the null of this method comes only from the branch
        // for words.
        return FindActivityFor(ActivityType.RaceActivity);
    }

    /// <summary>Travels to the area, where its next activity begins.</summary>
    public void AutoStartNextActivity(AreaConfig area, string? hubWorldSpawnTarget, AreaEnteredAction areaEnteredAction) => new LoadAreaWithActivityEvent
    {
        Area = area,
        ActivityOrNone = GetNextActivityForAreaOrNull(area)?.ActivityType ?? ActivityType.None,
        HubWorldSpawnTarget = hubWorldSpawnTarget,
        AreaEnteredAction = areaEnteredAction,
    }.Raise();

    public void StartActivity(IActivity activity, Area area)
    {
        Log.Info($"{kLogPrefix}Starting '{activity.ActivityType}'");
        _abortedActivityDataOrNull = null;
        // Subscribes before the activity starts, so that an end raised during its own start is
        // heard too.
        SetCurrent(activity);
        spawns.PrepareActivitySpawns(activity.ActivityType, activity.Config.InitialSpawnRestrictions);
        reports.Started(activity.ActivityType, area.AreaId);
        activity.StartActivity(area);
        // Raised after the start, so listeners read the progress of this visit.
        new ActivityChanged(activity).Raise();
        if (Config.FirstActivityStartedFtueId is { IsCompleted: false } firstStart)
            firstStart.Complete();
    }

    public void FrameUpdate()
    {
        // The way home is offered only while nothing is going on and no popup is open.
        if (_currentActivity != null)
            _currentActivity.FrameUpdate();
        else if (scene.Popups.ActivePopupsCount == 0)
            wayHome.FrameUpdate();
    }

    /// <summary>The child wants to go home although something is not done yet.</summary>
    public void QueryAbortActivity(AreaEnteredAction areaEnteredAction)
    {
        if (RequiresCustomQuickTravelHandling)
        {
            _currentActivity!.CustomAbortQuery(areaEnteredAction);
            return;
        }
        // Play halts before the question appears. Declining raises StartPlayEvent to go on, and
        // accepting raises GoToHubworldEvent.
        new ChangeStateToNoneEvent().Raise();
        // In an area of the active season the popup names the season's hub and plays its exit
        // sound; elsewhere it names the starting area and plays the general one.
        var isInSeason = _area != null && seasons.IsAreaContainedInActiveSeason(_area.AreaId);
        var hub = isInSeason ? seasons.CurrentSeasonOrNull!.HubArea.PrettyName : scene.Config.StartingArea.PrettyName;
        scene.Popups.OpenQueryPopup(
            string.Format(Config.AbortActivityMessage, hub), () => new GoToHubworldEvent(areaEnteredAction).Raise(), static () => new StartPlayEvent().Raise(),
            Config.AbortActivityTitle, string.Format(Config.AbortActivityAcceptButtonText, hub), Config.AbortActivityDeclineButtonText,
            Config.AbortActivityGenericPopupTemplate, isInSeason ? seasons.CurrentSeasonOrNull!.ExitLevelToSeasonHubAudioEvent : Config.AbortActivityAudioEvent);
    }

    public void LeaveArea()
    {
        // The local variable keeps the activity, because Abort clears the field before the aborted
        // one is noted.
        if (_currentActivity is { } activity)
        {
            Abort(activity);
            _abortedActivityDataOrNull = new(activity);
        }
        // Raised even when nothing was running, so the HUD hides in either case.
        new ActivityChanged(null).Raise();
        // Done while the child was called away: nobody is here to celebrate.
        starProgress.ClearOverlayAndSignalOnDone(signalOnDone: false);
        wayHome.StopAndCleanupAllTriggers();
        _area = null;
    }

    /// <summary>
    /// Unlike LeaveArea this keeps the area, raises no event and remembers no stars to show later.
    /// </summary>
    public void QuitArea()
    {
        if (_currentActivity != null)
            Abort(_currentActivity);
    }

    public void ResetNonPersistedRuntimeState()
    {
        QuitArea();
        (_area, _abortedActivityDataOrNull) = (null, null);
    }

    /// <summary>Stars that were earned in an activity left halfway are celebrated at home.</summary>
    public void ConsumeAbortedActivityData()
    {
        if (_abortedActivityDataOrNull is not { } aborted)
            return;
        // Cleared before the overlay opens, so the same stars aren't celebrated twice. The null
        // after it means that nothing follows the overlay.
        _abortedActivityDataOrNull = null;
        starProgress.ShowWordActivityCompletion(aborted, null);
    }

    public void StopOfferingTheWayHome() => wayHome.StopAndCleanupAllTriggers();

    public void DebugFinishCurrentActivity(bool completeWords)
    {
        if (_currentActivity == null)
            return;
        _currentActivity.DebugFinishActivity(completeWords);
        wayHome.StopAndCleanupAllTriggers();
    }

    public void DebugReloadCurrentActivity(bool completeWords)
    {
        // Both are copied first, because finishing may clear the current activity while the event
        // below still needs its type.
        if (_currentActivity is not { } activity || _area is not { } area)
            return;
        activity.DebugFinishActivity(completeWords);
        new LoadAreaWithActivityEvent { Area = area.Config, ActivityOrNone = activity.ActivityType, AreaEnteredAction = AreaEnteredAction.Debug }.Raise();
    }

    /// <summary>
    /// The old activity is unsubscribed before the new one is subscribed. An activity that was
    /// replaced can't book an end here, and starting the same one again doesn't make it count
    /// twice.
    /// </summary>
    private void SetCurrent(IActivity? activity)
    {
        if (_currentActivity != null)
            _currentActivity.OnActivityFinished -= FinishActivitySequence;
        _currentActivity = activity;
        if (activity != null)
            activity.OnActivityFinished += FinishActivitySequence;
    }

    private void Deactivate(IActivity activity)
    {
        Log.Info($"{kLogPrefix}Deactivating '{activity.ActivityType}'");
        SetCurrent(null);
    }

    private void Abort(IActivity activity)
    {
        Log.Info($"{kLogPrefix}Aborting '{activity.ActivityType}'");
        reports.Aborted(activity.ActivityType);
        activity.Abort();
        Deactivate(activity);
    }

    /// <summary>
    /// Runs when the current activity raises its end. All that has to last is booked and saved
    /// before the overlay opens, so leaving during the celebration loses none of it.
    /// </summary>
    private void FinishActivitySequence(ActivityData finished)
    {
        // The child may be somewhere else before all is shown.
        var (activity, area) = (finished.Activity!, _area!);
        spawns.DespawnActivitySpawns();
        // Asked before the progress is booked, so the message later tells whether the reward could
        // be added at the moment of finishing.
        var canGetReward = area.Config.AreaCompletionReward.Item is { } reward && scene.Profile.CanAddItem(reward);
        scene.Profile.Area.AddAreaProgress(area.Config, activity.ActivityType, scene.Profile, scene.Analytics);
        Log.Info($"{kLogPrefix}Claiming '{activity.ActivityType}'");
        // From here on IsAnyActivityActive is false, also while the stars are still being shown,
        // and a LeaveArea during that time has nothing to abort.
        Deactivate(activity);
        // Applies when the daily words are done although further word activities are still
        // available.
        if (scene.Words is { HasCompletedDailyWords: true, HasCompletedAvailableWordActivities: false })
            scene.Profile.DailyActivities.DailyWordsCompleted();
        reports.Finished(activity.ActivityType);
        activity.SpawnActivityRewards();
        scene.Profile.SaveNow();
        starProgress.ShowWordActivityCompletion(finished, () =>
        {
            // A race and a sentence game have forgotten by now that they were complete, so the overlay can't arm this for them.
            if (Alive(area) && seasons.GetHubToReturnTo(area.Config, scene.Config.StartingArea) != area.Config)
                wayHome.ActivateTriggersForAutomaticQuickTravel(activity.ActivityType);
            // A hub has nothing to win back.
            if (activity.Config.MissionFinishedMessageTemplate is { } message && area.Config.ProgressionConfig != null)
                new ShowMessageEvent
                {
                    MessageType = Config.ActivityFinishedMessageType,
                    MessageTemplate = message,
                    OnMessageInstantiated = view => view.PrepareWithArea(scene, area.Config, canGetReward),
                }.Raise();
            // Comes after the message has been requested, and also when the area no longer exists
            // by then.
            OnAreaWordActivityCompleted?.Invoke(area);
        });
    }
}
