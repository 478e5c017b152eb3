/*
 * Keeps a single record in the profile document of the season the child has met: its id, the time
 * of meeting and whether its shop was introduced. The record is read from storage at each access
 * and not cached, so it follows whatever document the storage holds. A record has to be reset
 * before another season can be recorded.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Which season the child has met last.</summary>
public sealed class SeasonProfileController(IProfileStorage<ProfileStateDocument> storage, IWallClock clock)
{
    private const string LogPrefix = "SeasonProfileController: ";

    public string? CurrentlyExposedSeasonIdOrNull => Exposure?.SeasonId;
    public DateTime? TimeOfExposedSeasonOrNull => Exposure?.TimeOfExposure;
    /// <summary>
    /// Answers for the recorded season, which can be a former one until its exposure is reset.
    /// </summary>
    public bool HasSeenShopForCurrentSeason => HasShownShopIntroduction;

    public bool HasShownShopIntroduction
    {
        get
        {
            if (Exposure == null)
                Log.Error($"{LogPrefix}No season exposed at time of checking whether seasonal shop has been introduced. Defaulting to false (not shown).");
            // With no record the pattern fails and gives false, after the error above.
            return Exposure is { HasShownShopIntro: true };
        }
    }

    private ProfileStateDocument.SeasonExposure? Exposure => storage.Value!.LastSeasonExposureOrNull;

    public DateTime? GetTimeOfLastExposedSeason() => TimeOfExposedSeasonOrNull;

    public void RecordShopIntroduction()
    {
        if (Exposure is { } exposure)
            exposure.HasShownShopIntro = true;
        else
            Log.Error($"{LogPrefix}Season exposure was null at time of trying to record shop introduction for a season. Shouldn't happen.");
    }

    public void RecordSeasonExposure(SeasonConfig season)
    {
        Log.Info($"{LogPrefix}Recording season exposure, id: {season.SeasonId.Id}.");
        // A second season never overwrites the first: the old id is still needed to find the
        // currency that EndExposedSeason converts.
        if (Exposure == null)
            storage.Value!.LastSeasonExposureOrNull = new() { SeasonId = season.SeasonId.Id, TimeOfExposure = clock.NowUtc };
        else
            Log.Error($"{LogPrefix}Already has a season-exposure. Shouldn't record new season exposure before properly ending last season. Ignoring.");
    }

    public void ResetSeasonExposure() => storage.Value!.LastSeasonExposureOrNull = null;
}
