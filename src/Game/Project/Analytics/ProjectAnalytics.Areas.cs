/*
 * Reports each visit to an area, with the counts gathered during it. AreaEntered opens a visit
 * under a fresh instance id, AreaSummary sends what was counted since the last summary, and
 * AreaExited sends a final summary before it clears the ids. The tracker and its start time are
 * replaced together, while idle seconds are kept apart from them and emptied when read. Other
 * event groups of the class put the same area ids on their own events, through AddArea or
 * directly.
 */
using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>Why a summary is sent before the child leaves, or because it does.</summary>
public enum AreaSummaryAction { AreaExited, AppPaused, AppQuit }

public sealed partial class ProjectAnalytics
{
    private const int CurrencyItemType = 1;

    /// <summary>
    /// New at each AreaEntered, so two visits to the same area can be told apart; null outside an
    /// area.
    /// </summary>
    private string? _areaInstanceId;
    private string? _areaId;
    /// <summary>
    /// Time.RealNow when the current tracker was made, so a duration runs from the last summary and
    /// not from entry.
    /// </summary>
    private double _summarySince;
    private float _idleSeconds;

    /// <summary>Whoever sees a thing happen counts it here. Ask anew each time: after each summary there is another one.</summary>
    public AreaSummaryTracker AreaSummaryTracker { get; private set; } = new();

    public void AreaEntered(string areaId, AreaEnteredAction action, float loadingTimeInSeconds)
    {
        (_areaInstanceId, _areaId) = (Guid.NewGuid().ToString(), areaId);
        // Drops counts made between areas, so that the first summary covers this visit only.
        ResetAreaSummary();
        RecordEvent(AddArea(new("areaEntered")).AddParam("action", action.ToString()).AddParam("loadDuration", loadingTimeInSeconds), addChildId: true);
    }

    public void AreaExited()
    {
        // Must come before the ids are cleared, since AreaSummary sends nothing without an area
        // id.
        AreaSummary(AreaSummaryAction.AreaExited);
        (_areaInstanceId, _areaId) = (null, null);
    }

    /// <summary>
    /// Leaves the idle seconds alone; those are emptied by GetAndConsumeIdleDuration.
    /// </summary>
    public void ResetAreaSummary() => (AreaSummaryTracker, _summarySince) = (new(), Time.RealNow);

    public void AreaSummary(AreaSummaryAction action)
    {
        // Outside an area nothing is sent, and the counts stay until the next reset.
        if (string.IsNullOrEmpty(_areaId))
            return;
        var seen = AreaSummaryTracker;
        // Coins go to the parents' report instead.
        if (seen.NumCoinsPickedUp > 0)
            new GameProgressEvent(new ItemReceived { Item = new() { Id = "Coins", Type = CurrencyItemType }, TotalAmount = seen.NumCoinsPickedUp }).Raise();
        // With 100 at the last reset and 130.4 now, areaDuration is 30. Building the event also
        // empties the idle seconds, so it must be built once for each summary.
        RecordEvent(
            AddArea(new GameEvent("areaSummary").AddParam("action", action.ToString()))
                .AddParam("fpsBucketGood", seen.FpsBucketGood)
                .AddParam("fpsBucketBad", seen.FpsBucketBad)
                .AddParam("fpsBucketHorrible", seen.FpsBucketHorrible)
                .AddParam("fpsBucketCount", seen.FpsBucketCount)
                .AddParam("numGrinds", seen.NumGrinds)
                .AddParam("numJumps", seen.NumJumps)
                .AddParam("numShopsVisited", seen.NumShopsVisited)
                .AddParam("numSpraycansPickedUp", seen.NumSpraycansPickedUp)
                .AddParam("numStreetCleanerFails", seen.NumStreetCleanerFails)
                .AddParam("numStreetCleanerDetected", seen.NumStreetCleanerDetected)
                .AddParam("numStreetCleanerZapped", seen.NumStreetCleanerZapped)
                .AddParam("numFoodPowerUpsConsumed", seen.NumFoodPowerUpsConsumed)
                .AddParam("areaDuration", (int)Math.Round(Time.RealNow - _summarySince))
                .AddParam("numGoonsAttacked", seen.NumGoonsAttacked)
                .AddParam("numAttacksFromGoons", seen.NumAttacksFromGoons)
                .AddParam("numPaddingWallsDone", seen.NumPaddingWallsDone)
                .AddParam("idleDuration", GetAndConsumeIdleDuration()),
            addChildId: true);
        // What was told once must not be told again when a paused game ends.
        ResetAreaSummary();
    }

    public void AddIdleDuration(float seconds)
    {
        if (seconds < 0)
            Log.Error($"An attempt was made to add a negative idle duration of {seconds}. Bailing since negative duration makes no sense.");
        else
            _idleSeconds += seconds;
    }

    public float GetAndConsumeIdleDuration()
    {
        var seconds = _idleSeconds;
        _idleSeconds = 0;
        return seconds;
    }

    public bool IsHorribleFPSRatioAboveThresholdForLowPerformanceSession(LowPerformanceSessionControllerConfig config)
    {
        var (horrible, count) = (AreaSummaryTracker.FpsBucketHorrible, AreaSummaryTracker.FpsBucketCount);
        // The cast forces floating-point division: 30 of 120 gives 0.25, and a count of zero
        // throws nothing.
        var ratio = (double)horrible / count;
        // The ratio must exceed the limit, so 0.25 against 0.25 isn't enough. The negated
        // comparison also turns away NaN, which 0 of 0 gives.
        if (count < config.MinimumFrameBucketCountBeforeApply || !(ratio > config.BadFramesRatioRequiredToApply))
            return false;
        Log.Info($"Horrible FPS threshold identified. FpsBucketHorrible: {horrible}, FpsBucketCount: {count}, ratio: {ratio}");
        return true;
    }

    /// <summary>
    /// The area id comes from the caller, but the instance id from the visit under way, so it is
    /// null outside an area.
    /// </summary>
    public void LowPerformanceSessionDetected(string? areaId) =>
        RecordEvent(new GameEvent("lowPerformanceSessionDetected").AddParam("areaInstanceID", _areaInstanceId).AddParam("areaID", areaId), addChildId: true);

    public void FriendSystem_FriendAccepted() => RecordEvent(new("friendAccepted"), addChildId: true);

    public void FriendSystem_FriendRequested() => RecordEvent(new("friendRequested"), addChildId: true);

    private GameEvent AddArea(GameEvent gameEvent) => gameEvent.AddParam("areaID", _areaId).AddParam("areaInstanceID", _areaInstanceId);
}
