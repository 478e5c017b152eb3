/*
 * Picks one priority for a hub from its tutorial, pop quiz, time of day, gates and doors, then
 * sets highlights and markers on gates, doors and vendors to match. RefreshGuidanceForArea is the
 * way in: it chooses the priority, wipes the old feedback and hands over to ApplyPriorityInArea,
 * which goes through the zones. The wipe must come first, because the cases for gates and doors
 * set only what their priority needs and leave the rest as it is. Those steps read
 * CurrentPriority, so it has to be set before they run.
 */
namespace Vorn.Project;

/// <summary>Somewhere something changed that may change where the child should go next.</summary>
public readonly record struct RefreshPlayerGuidanceSystemEvent(string ReasonForRefresh) : IGameEvent;

public sealed class PlayerGuidanceSystemConfig : Asset
{
    /// <summary>Until then the tutorial leads.</summary>
    [Authored] public FtueId? SystemDormantUntilFtudIdCompleted;
    /// <summary>
    /// Governs the highlight alone: when false, a door that is unlockable but not yet unlocked
    /// still gets its marker in an open zone.
    /// </summary>
    [Authored] public bool ShowPurchasableDoorsInNonCompletedAreasAndUnvisitedVendors;
    [Authored] public bool AllowDoorInteractionsDuringPopQuizPriority = true;
}

/// <summary>Works out what is most worth doing in the hub, lets that shine, and marks the rest on the map.</summary>
public sealed class PlayerGuidanceSystem(PlayerGuidanceSystemConfig config, WordActivityController wordActivityController, SeasonController seasonController)
{
    private const string LogPrefix = "PlayerGuidanceSystem: ";

    /// <summary>
    /// The chain of conditions in RefreshGuidanceForArea ranks these, not their numbers. Dormant is
    /// zero, so CurrentPriority holds it until the first refresh.
    /// </summary>
    public enum Priority
    {
        Dormant,
        Ftue,
        OnlyPopquiz,
        NightTime,
        OnlyUnlockableGates,
        NonCompletedAreasAndUnvisitedVendors,
        AffordableAreasAndUnvisitedVendors,
        RandomUnlockedDoorAndUnvisitedVendorsFallback,
    }

    public Priority CurrentPriority { get; private set; }

    /// <summary>
    /// Nothing here watches the area, so the result stands until the next call.
    /// </summary>
    public void RefreshGuidanceForArea(Area area)
    {
        // Gates count in locked zones too, whereas the doors below count only in unlocked ones.
        var hasUnlockableGate = area.Zones.Any(static zone => zone.AreaGates.Any(static gate => gate.IsUnlockable));
        var hasUncompletedArea = false;
        foreach (var zone in area.UnlockedZones)
            if (zone.AreaDoors.FirstOrDefault(static door => door.Unlocked && !door.IsLevelProgressionCompleted) is { } uncompleted)
            {
                hasUncompletedArea = true;
                Log.Info($"{LogPrefix}Found uncompleted area: {uncompleted.TargetArea.Id}");
            }
        var openDoors = area.UnlockedZones.SelectMany(static zone => zone.AreaDoors).ToList();
        if (!area.Config.IsHubWorld)
        {
            // Outside a hub only the priority changes; the feedback of the area's objects is left
            // alone.
            CurrentPriority = Priority.Dormant;
            return;
        }
        // The first condition that holds wins. At night with an unlockable gate the result is
        // NightTime, so that gate gets no highlight. With no tutorial id configured the pattern
        // fails and the choice starts at the pop quiz.
        CurrentPriority = config.SystemDormantUntilFtudIdCompleted is { IsCompleted: false } ? Priority.Ftue
            : wordActivityController.PopQuizState == PopQuizState.Available ? Priority.OnlyPopquiz
            : area.TimeOfDay == SceneTimeOfDay.Night ? Priority.NightTime
            : hasUnlockableGate ? Priority.OnlyUnlockableGates
            : hasUncompletedArea ? Priority.NonCompletedAreasAndUnvisitedVendors
            : openDoors.Exists(static door => door.IsUnlockable) ? Priority.AffordableAreasAndUnvisitedVendors
            : openDoors.Exists(static door => door.Unlocked) ? Priority.RandomUnlockedDoorAndUnvisitedVendorsFallback
            : Priority.Dormant;
        DisableAllFeedback(area);
        if (CurrentPriority == Priority.Dormant)
        {
            // A hub without doors has nothing to lead to.
            if (area.Zones.Any(static zone => zone.AreaDoors.Count > 0))
                Log.Error($"{LogPrefix} Unable to apply any designed priority. No conditions were met to highlight anything, as a result this user gets no guidance in {area.Config.Name}.");
            return;
        }
        ApplyPriorityInArea(area);
    }

    /// <summary>
    /// Vendors lose only their highlight here; ApplyToVendors writes their markers outright, on or
    /// off.
    /// </summary>
    private static void DisableAllFeedback(Area area)
    {
        foreach (var zone in area.Zones)
        {
            foreach (var gate in zone.AreaGates)
                Show(gate, highlight: false, marker: false);
            foreach (var door in zone.AreaDoors)
            {
                Show(door, highlight: false, marker: false);
                // Undoes what OnlyPopquiz may have switched off, since no other priority touches
                // this state.
                door.SetInteractableState(true);
            }
            foreach (var vendor in zone.GearVendors)
                vendor.SetHighlightFeedback(false);
            foreach (var vendor in zone.FoodVendors)
                vendor.SetHighlightFeedback(false);
        }
    }

    private void ApplyPriorityInArea(Area area)
    {
        Log.Info($"{LogPrefix}Setting up for priority: {CurrentPriority}");
        // Without a season the left side is null, so the comparison is false.
        var isSeasonHub = seasonController.CurrentSeasonOrNull?.HubArea == area.Config;
        foreach (var zone in area.Zones)
        {
            foreach (var gate in zone.AreaGates)
                ApplyTo(gate, zone.Unlocked);
            foreach (var door in zone.AreaDoors)
                ApplyTo(door, zone.Unlocked);
            ApplyToVendors(zone, isSeasonHub, area.TimeOfDay);
        }
        // Doors have no case for this priority in ApplyTo, so the one picked here is the only one
        // lit. In the season's hub no door is picked.
        if (CurrentPriority == Priority.RandomUnlockedDoorAndUnvisitedVendorsFallback && !isSeasonHub)
            ShowRandomDoor(area);
    }

    /// <summary>Shops that the child has never been in call for it, when nothing more important does.</summary>
    private void ApplyToVendors(Zone zone, bool isSeasonHub, SceneTimeOfDay timeOfDay)
    {
        var areCalling = zone.Unlocked && CurrentPriority switch
        {
            Priority.NightTime or Priority.NonCompletedAreasAndUnvisitedVendors or Priority.AffordableAreasAndUnvisitedVendors => true,
            Priority.RandomUnlockedDoorAndUnvisitedVendorsFallback => !isSeasonHub,
            _ => false,
        };
        foreach (var vendor in zone.GearVendors)
        {
            vendor.SetPointOfInterestFeedback(zone.Unlocked);
            // In the season's hub the season alone decides, whatever areCalling says and even if
            // the shop was visited. The name config means the vendor's own here and hides the
            // system's settings.
            vendor.SetHighlightFeedback(vendor.Config is { } config && (isSeasonHub
                ? timeOfDay != SceneTimeOfDay.Night && seasonController.IsVendorActiveSeasonVendorWithUnlockableContent(config)
                : areCalling && !vendor.IsVisited));
        }
        foreach (var vendor in zone.FoodVendors)
        {
            vendor.SetPointOfInterestFeedback(zone.Unlocked);
            // Food shops have no season rule, so in the season's hub they still call at night.
            vendor.SetHighlightFeedback(areCalling && vendor is { Config: not null, IsVisited: false });
        }
    }

    private void ApplyTo(AreaGate gate, bool isZoneOpen)
    {
        switch (CurrentPriority)
        {
            case Priority.Ftue:
                gate.SetHighlightsFeedback(gate.HasAccessibleUnvisitedChildDoor);
                break;
            case Priority.OnlyUnlockableGates:
                Show(gate, gate.IsUnlockable, gate.IsUnlockable);
                break;
            case Priority.NightTime or Priority.NonCompletedAreasAndUnvisitedVendors or Priority.AffordableAreasAndUnvisitedVendors:
                // Marks the gates whose zone is still closed.
                gate.SetPointOfInterestFeedback(!isZoneOpen);
                break;
        }
    }

    private void ApplyTo(AreaDoor door, bool isZoneOpen)
    {
        switch (CurrentPriority)
        {
            case Priority.Ftue:
                // && binds tighter than ||, so an unlockable door counts as new whatever its
                // parent gate or earlier visits.
                var isNew = door.Unlocked && door.IsParentGateUnlocked && !door.Visited || door.IsUnlockable;
                Show(door, isNew, isNew);
                break;
            case Priority.OnlyPopquiz:
                door.SetInteractableState(config.AllowDoorInteractionsDuringPopQuizPriority);
                break;
            case Priority.NightTime:
                door.SetDoorPointOfInterestFeedback(isZoneOpen && door.Unlocked);
                break;
            case Priority.OnlyUnlockableGates:
                door.SetDoorPointOfInterestFeedback(door.IsUnlockable || door.Unlocked);
                break;
            case Priority.NonCompletedAreasAndUnvisitedVendors:
                var isWanted = door.Unlocked || door.IsUnlockable && config.ShowPurchasableDoorsInNonCompletedAreasAndUnvisitedVendors;
                // A completed, unlocked door keeps its marker but loses the highlight.
                Show(door, isZoneOpen && isWanted && !door.IsLevelProgressionCompleted, isZoneOpen && (door.Unlocked || door.IsUnlockable));
                break;
            case Priority.AffordableAreasAndUnvisitedVendors:
                // Unlocked doors in open zones are all completed by now, or the priority before
                // this would have won; they get just a marker.
                Show(door, isZoneOpen && door.IsUnlockable, isZoneOpen && (door.IsUnlockable || door.Unlocked));
                break;
        }
    }

    /// <summary>Everything is won back and bought: any door will do.</summary>
    private static void ShowRandomDoor(Area area)
    {
        // The list can't be empty: this priority is chosen only when an unlocked zone has an
        // unlocked door. Each refresh draws anew, so the lit door may change.
        var doors = area.UnlockedZones.SelectMany(static zone => zone.AreaDoors).Where(static door => door.Unlocked).ToList();
        Show(RandomUtilities.RandomElement(doors), highlight: true, marker: true);
        Log.Info($"{LogPrefix} Unable to apply any designed priority, so will guide user to a random unlocked door as a fallback.");
    }

    private static void Show(AreaGate gate, bool highlight, bool marker)
    {
        gate.SetHighlightsFeedback(highlight);
        gate.SetPointOfInterestFeedback(marker);
    }

    private static void Show(AreaDoor door, bool highlight, bool marker)
    {
        door.SetHighLightFeedback(highlight);
        door.SetDoorPointOfInterestFeedback(marker);
    }
}
