/*
 * Raises the facts that reminders depend on and then chooses and raises today's reminders within a
 * daily limit. The constructor reports unseen shop items, and entering a hub reports the state of
 * its doors and zones. Entering any area then asks NotificationSelector for reminders, raises
 * them, resets their saved relevance and adds them to the day's count. Start and stop of play go
 * to the sub-controllers, which plan and cancel their own reminders apart from that count.
 */
namespace Vorn.Project;

/// <summary>Reports how the city stands for this child, and chooses the day's reminders whenever it enters an area.</summary>
public sealed class MobileNotificationController
{
    private readonly MobileNotificationBrain _brain;
    private readonly ProfileController _profileController;
    /// <summary>
    /// Only ScheduleNotificationsForToday adds to this, so reminders planned by the sub-controllers
    /// use up none of the daily limit.
    /// </summary>
    private readonly DayRecord<int> _countNotificationsSentToday = new("MobileNotificationDailyData");
    private readonly MobileNotificationSubController[] _subControllers;

    public MobileNotificationController(MobileNotificationBrain brain, ProfileController profileController)
    {
        (_brain, _profileController) = (brain, profileController);
        // Built before the check below, so both exist even without a loaded profile; they test
        // IsLoaded themselves at each call.
        _subControllers = [new ComebackNextDaySubController(brain, profileController), new DayCycleSubController(brain, profileController)];
        if (!profileController.IsLoaded)
            return;
        var unseen = profileController.Vendor.UnlockedButNotVisitedVendors;
        // Raises one fact per vendor, but the state resolver keeps a single entry for each
        // StateType, so the last vendor raised is the one it remembers.
        foreach (var vendor in Content.Current.GetAll<GearVendorConfig>().Where(vendor => unseen.Contains(vendor.Id)))
            new MobileNotificationState { StateType = MobileNotificationState.StateTypes.NewItemsAreInTheShopThatThePlayerHasntSeen, GearVendorConfig = vendor }.Raise();
    }

    public void OnEnteredArea(Area area, bool isHub)
    {
        // The hub's facts go out before the choice below, because the selector weighs reminders by
        // them.
        if (isHub)
            ReportHub(area);
        ScheduleNotificationsForToday();
    }

    /// <summary>
    /// Ends the fact PlayerHasEnoughStarsToUnlockALevel, with which NegativeEventMap pairs it.
    /// </summary>
    public static void OnUnlockedArea(AreaConfig area) => Report(MobileNotificationState.StateTypes.PlayerUnlockedALevel, area);

    public void OnPlayerStartedPlaying()
    {
        foreach (var scheduler in _subControllers)
            scheduler.OnPlayerStartedPlaying();
    }

    /// <summary>
    /// Each sub-controller first cancels what it had planned and then plans anew, so repeated stops
    /// don't pile up reminders.
    /// </summary>
    public void OnPlayerStoppedPlaying()
    {
        foreach (var scheduler in _subControllers)
            scheduler.OnPlayerStoppedPlaying();
    }

    private void ReportHub(Area hub)
    {
        // Doors in locked zones are left out here; those zones are covered by the gate check at
        // the end.
        var open = hub.Zones.Where(zone => zone.Unlocked).SelectMany(zone => zone.AreaDoors).ToArray();
        foreach (var door in open.Where(door => door is { Unlocked: true, IsLevelProgressionCompleted: false, TargetArea.ProgressionConfig.AmountOfProgressRequiredToCompleteArea: > 0 }))
            Report(MobileNotificationState.StateTypes.LevelHasUncompletedMissions, door.TargetArea);
        // Comes after the uncompleted levels because it is their counterpart: the resolver
        // compares this level's name with the last uncompleted one, which keeps standing if the
        // names differ.
        foreach (var door in open.Where(door => door is { Unlocked: true, IsLevelProgressionCompleted: true }))
            Report(MobileNotificationState.StateTypes.LevelIsReclaimed, door.TargetArea);
        // Exactly the required number of stars is enough.
        foreach (var door in open.Where(door => !door.Unlocked && door.RequiredStars <= _profileController.CollectedStarCount))
            Report(MobileNotificationState.StateTypes.PlayerHasEnoughStarsToUnlockALevel, door.TargetArea);
        foreach (var zone in hub.Zones.Where(zone => !zone.Unlocked && zone.AreaGates.Any(gate => gate.IsUnlockable)))
            new MobileNotificationState { StateType = MobileNotificationState.StateTypes.PlayerHasEnoughStarsToUnlockADistrict, ZoneRef = zone }.Raise();
    }

    private static void Report(MobileNotificationState.StateTypes type, AreaConfig area) => new MobileNotificationState { StateType = type, LevelRef = area }.Raise();

    private void ScheduleNotificationsForToday()
    {
        // With a limit of 3 and 1 already sent, 2 are left. Zero or less ends the day's choice.
        var left = _brain.MaxNotificationToSendPerDay - _countNotificationsSentToday.Value;
        if (left <= 0)
            return;
        var chosen = NotificationSelector.GetNotificationsForToday(_brain, left);
        foreach (var template in chosen)
        {
            template.Raise(_brain, WallClock.Instance.Now);
            Remember(template);
        }
        _countNotificationsSentToday.Value += chosen.Length;
    }

    private void Remember(MobileNotification template)
    {
        // Without a match Array.Find gives a default stub whose AssetID is null, and then nothing
        // is saved.
        var stub = Array.Find(_brain.GetMobileNotificationDynamicallyPersistantData(), stub => stub.AssetID == template.Id);
        if (stub.AssetID == null)
            return;
        // The selector passes over a relevance of 0, so the reminder must earn points again
        // through its states or events before it returns.
        stub.RelevancePoints = 0;
        // The selector stops offering an urgent reminder once this count is above its limit.
        if (stub.IsUrgent)
            stub.CountUrgentsRaised++;
        // The changes reach the saved data only through this call.
        _brain.SetMobileNotificationDynamicallyPersistantData(stub);
    }
}
