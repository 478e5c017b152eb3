/*
 * Queues the camera steps that present a season, each with a message filled from the season's
 * config. One entry point announces the season at its vessel, the other runs on entering the
 * season's hub and decides which introductions are still due. Both need a current season and take
 * their cameras from the area's active vessel, so without a vessel nothing is shown. What has been
 * shown is kept partly for the session and partly in the season profile.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>What the camera shows of a season: that it is there, and in its hub what there is to do.</summary>
public sealed partial class SeasonController
{
    /// <summary>
    /// Set by RefreshActiveSeason. If the last area is won after that, this is still false and the
    /// hub celebrates; at the next refresh it becomes true and the hub stays quiet. A season
    /// without areas counts as completed from the start.
    /// </summary>
    private bool _currentSeasonAreasCompletedInPriorSession;

    public void RegisterSeasonAvailableWelcomeMessageCameraTour(Area area)
    {
        if (FindVessel(area) is not { } vessel)
            return;
        var season = CurrentSeasonOrNull!;
        Show(
            vessel.SeasonVesselAvailableInHubCamStepCameraOrNull, Fill(season.SeasonAvailableCameraStepMessage, season.PrettyName, DaysLeftBeforeSeasonEndsText(season)),
            season.SeasonAvailableCameraStepAudioEvent, category: _config.SeasonIntroCameraFocusStepCategory, priority: _config.SeasonIntroCameraFocusStepPriorityId);
    }

    public void OnSeasonHubEntered(Area area)
    {
        // The caller must make sure that a season is active; nothing here checks it.
        var season = CurrentSeasonOrNull!;
        // Who has said farewell to the former season only today brings home the currency of this one already.
        RememberFirstMeeting(season);
        // The meeting is recorded before this exit, so it counts even where no vessel is found.
        // The visit is not: HasVisitedSeasonHubThisSession stays false and the introduction
        // remains due.
        if (FindVessel(area) is not { } vessel)
            return;
        if (!HasVisitedSeasonHubThisSession)
        {
            Show(vessel.SeasonHubIntroCamStepCameraOrNull, Fill(season.HubIntroCameraStepMessage, season.PrettyName), season.HubIntroCameraStepAudioEvent);
            // Shown shops are recorded only when the step concludes, so an introduction that never
            // got that far is due again in a later session.
            if (!_seasonProfile.HasShownShopIntroduction)
                Show(
                    vessel.SeasonShopIntroCamStepCameraOrNull,
                    Fill(season.ShopIntroductionCameraStepMessage, season.SeasonCurrencyConfig.IconMarkUpTag, season.SeasonCurrencyConfig.PrettyName),
                    season.ShopIntroductionCameraStepAudioEvent, _seasonProfile.RecordShopIntroduction);
        }
        if (!_currentSeasonAreasCompletedInPriorSession && HasReclaimedAllOfCurrentSeasonAreas)
            Show(
                vessel.SeasonAreasReclaimedCamStepCameraOrNull, Fill(season.ReclaimedAllSeasonAreasCameraStepMessage, season.PrettyName),
                season.ReclaimedAllSeasonAreasCameraStepAudioEvent);
        HasVisitedSeasonHubThisSession = true;
    }

    private SeasonTravelVesselController? FindVessel(Area area)
    {
        var vessel = area.GetActiveSeasonTravelVesselOrNull();
        if (vessel == null)
            Log.Error($"Found no active {nameof(SeasonTravelVesselController)} in area {area.AreaId} for seasonId {CurrentSeasonIdOrNull?.Id}");
        return vessel;
    }

    private static string Fill(string format, params object[] values) => string.Format(CultureInfo.InvariantCulture, format, values);

    /// <summary>
    /// Portrait and season are read at the time of the call, so this too needs a current season.
    /// </summary>
    private void Show(
        VirtualCamera? camera, string message, AudioEvent? voice, Action? onConcluded = null, CameraFocusStepCategory? category = null, CameraFocusStepPriorityId? priority = null) =>
        new RegisterSimpleCameraSequenceStep(new(
            new() { OverrideCamera = camera, Message = message, PortraitTemplate = CurrentSeasonOrNull!.CameraStepPortraitTemplate, Voice = voice, OnStepConcluded = onConcluded }, PriorityId: priority, CategoryOrNull: category)).Raise();
}
