/*
 * Joins the configured areas with what the profile's document records about them: visits, open
 * doors and zones, graffiti and finished activities. GetCurrentArea picks the area to enter,
 * AddAreaProgress counts activities and gives the reward, and HandleAreaProgressionChanges adapts
 * the counts when requirements change. Edits go straight into the document in memory; the class
 * itself asks for a save only through TriggerSave, so a caller of the other methods has to see to
 * it.
 */
using System.Diagnostics.CodeAnalysis;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Where the child is, what is open to it, and how far it has won back each area.</summary>
public sealed class AreaProfileController(
    GameConfigService gameConfig, IProfileStorage<ProfileStateDocument> storage, NotificationProfileController notification)
{
    /// <summary>
    /// Needs a loaded profile. It is read afresh at each use, so nothing here holds on to the
    /// document of a former profile.
    /// </summary>
    private ProfileStateDocument Document => storage.Value!;
    private GameConfig Config => gameConfig.Value;

    public string? SelectedAreaId => Document.CurrentArea;

    public void SelectArea(AreaConfig area)
    {
        Document.CurrentArea = area.Id;
        GetArea(area.Id).Visited = true;
        if (notification.AreaNotificationIds.Contains(area.Id))
            notification.ConsumeNotification(ItemType.Area, area.Id);
    }

    /// <summary>
    /// Adds a new state for an area that has no record yet; use TryGetArea where a mere question
    /// must not leave one behind.
    /// </summary>
    public AreaState GetArea(string areaId) => Document.Areas.GetOrNew(areaId);

    public bool TryGetArea(string areaId, [NotNullWhen(true)] out AreaState? state) => Document.Areas.TryGetValue(areaId, out state);

    /// <summary>The area that the child was last sent to, opened for it; the starting area when that one is gone.</summary>
    public AreaContext GetCurrentArea()
    {
        // A child without an area gets the starting area written down as its choice.
        var id = Document.CurrentArea ??= Config.StartingArea.Id;
        var area = Config.GetAreaConfigOrNull(id);
        if (area == null)
        {
            // Only the result changes: the unknown id stays in the document, so each call falls
            // back and warns again until another area is selected.
            area = Config.StartingArea;
            Log.Warning($"Unable to find AreaConfig for area '{id}'. Switching to starting area '{area}'");
        }
        var state = GetArea(area.Id);
        state.Unlock(area);
        return new(area, state);
    }

    public void SelectZone(Zone zone) => GetArea(zone.Area.AreaId).CurrentZone = zone.Id;

    /// <summary>
    /// Opens the zone only; the area's own Unlocked flag is left to UnlockDoor.
    /// </summary>
    public void UnlockZone(string areaId, string zoneId) => GetArea(areaId).UnlockedZones[zoneId] = true;

    /// <summary>Leaves the zones behind it as they are. False when it stood open.</summary>
    public bool UnlockDoor(string areaId)
    {
        if (GetArea(areaId).Unlocked)
            return false;
        GetArea(areaId).Unlocked = true;
        return true;
    }

    public int GetAreaProgress(AreaConfig area) => TryGetArea(area.Id, out var state) ? state.TimesCompleted : 0;

    /// <summary>
    /// An area without progression counts as completed from the start, one that lacks its
    /// configuration as not completed.
    /// </summary>
    public bool IsAreaProgressCompleted(AreaConfig area)
    {
        if (area.AreaProgressionType == LevelProgressType.NoProgression)
            return true;
        if (area.ProgressionConfig == null)
        {
            Log.Error($"No ProgressionConfig assigned to {area.Name}, will consider it not complete.");
            return false;
        }
        return GetAreaProgress(area) >= area.ProgressionConfig.AmountOfProgressRequiredToCompleteArea;
    }

    /// <summary>
    /// Starts from the recorded areas, so one without a record is not counted. Areas without
    /// progression are left out because IsAreaProgressCompleted would say true for them, and ids
    /// that are no longer configured are passed over.
    /// </summary>
    public int GetReclaimedAreasCount() => Document.Areas.Keys.ToArray().Count(id =>
        Config.GetAreaConfigOrNull(id) is { } area && area.AreaProgressionType != LevelProgressType.NoProgression && IsAreaProgressCompleted(area));

    /// <summary>Counts a finished activity. The one that completes the area brings its reward, once.</summary>
    public void AddAreaProgress(AreaConfig area, ActivityType activityType, ProfileController profile, ProjectAnalytics analytics)
    {
        if (activityType is not (ActivityType.DailyWords or ActivityType.SentenceGame))
            return;
        // Counted before the configuration is looked at, so the activity is recorded even when no
        // reward can be worked out.
        GetArea(area.Id).TimesCompleted++;
        if (area.ProgressionConfig == null)
        {
            Log.Error($"No ProgressionConfig assigned to {area.Name}, bailing.");
            return;
        }
        // Tests for equality so that the reward comes once: with 5 required, the fifth activity
        // brings it and the sixth, at 6, does not.
        if (area.AreaProgressionType != LevelProgressType.Standard || GetAreaProgress(area) != area.ProgressionConfig.AmountOfProgressRequiredToCompleteArea)
            return;

        var reward = area.AreaCompletionReward;
        if (!profile.CanAddItem(reward.Item))
        {
            Log.Info($"Could not add item {reward.Item?.Name ?? "null"} for completing area {area.Name}, giving fallback reward instead.");
            reward = Config.AreaProgressRewardsConfig.FallbackReward;
        }
        profile.AddFreeItem(reward.AsItemValue);
        analytics.LevelCompletionRewardClaimed(area.Id, reward);
    }

    /// <summary>When designers change what an area requires, a child that was on its way keeps the way that was left.</summary>
    public void HandleAreaProgressionChanges(IEnumerable<AreaConfig> areas)
    {
        foreach (var area in areas)
        {
            // An area without a record is skipped and gets none here.
            if (area.ProgressionConfig == null || !TryGetArea(area.Id, out var state))
                continue;
            var (before, now) = (state.LastSeenCompletionsRequiredForReclaim, area.ProgressionConfig.AmountOfProgressRequiredToCompleteArea);
            // A remembered 0 means that no requirement has been noted yet; then the present one is
            // only stored, as it is for areas that are locked or have no progress.
            if (before != 0 && before != now && state is { Unlocked: true, TimesCompleted: > 0 })
            {
                var reaches = state.TimesCompleted >= now;
                if (now > before && reaches)
                    continue;
                // From 5 to 8 with 3 done, the count becomes 6, and 2 are left as before. A child
                // with 5 of 5 gets 8 and stays completed, without passing through the reward in
                // AddAreaProgress. From 8 down to 5 with 6 done, the count becomes 4; with 3 done
                // it stays 3.
                if (now > before)
                    state.TimesCompleted += now - before;
                else if (reaches)
                    // One short, so that the next completion brings the reward again.
                    state.TimesCompleted = Math.Max(0, now - 1);
            }
            state.LastSeenCompletionsRequiredForReclaim = now;
        }
    }

    public void UpdateTagStateForGraffitiObjectInArea(string areaId, string graffitiObjectId, TagState tag) =>
        GetArea(areaId).Graffiti[graffitiObjectId] = tag;

    /// <param name="saveInBackground">False when more follow and <see cref="TriggerSave"/> ends them.</param>
    public void ClearTagStateForGraffitiObjectInArea(string areaId, string graffitiObjectId, bool saveInBackground)
    {
        // Puts a blank tag in place of the old one; the object's entry itself remains.
        GetArea(areaId).Graffiti[graffitiObjectId] = new();
        if (saveInBackground)
            TriggerSave();
    }

    public void TriggerSave() => storage.SaveInBackground();

    public void DebugUnlockAllAreas()
    {
        foreach (var area in Config.Areas)
            if (!GetArea(area.Id).Unlocked)
                (GetArea(area.Id).Unlocked, GetArea(area.Id).Visited) = (true, true);
    }

    public void DebugClearGraffitiStates() => GetCurrentArea().State.Graffiti.Clear();

    public void DebugLockZonesInArea()
    {
        var (area, state) = GetCurrentArea();
        state.UnlockedZones.Clear();
        // Has to follow the clearing, which would otherwise wipe the zones that Unlock opens as
        // well.
        state.Unlock(area);
    }

    public void DebugProgressAreaToCompletionThreshold(AreaConfig area)
    {
        if (area.ProgressionConfig == null)
        {
            Log.Error($"No ProgressionConfig assigned to {area.Name}, bailing.");
            return;
        }
        GetCurrentArea().State.TimesCompleted = Math.Max(0, area.ProgressionConfig.AmountOfProgressRequiredToCompleteArea - 1);
    }
}
