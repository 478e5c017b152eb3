/*
 * Reads and updates the race times stored in the area profile and hands out the reward for a
 * finish. Two records are kept per area: the times at each gate of the best run, and up to three
 * finish times, which are merged with the area's authored ones on reading.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>The child's best times in each area, and what beating the best there is worth.</summary>
public sealed class RaceProfileController(AreaProfileController areas, GameConfigService gameConfig, ItemProfileHelper itemHelper)
{
    private const int kMaxTimeEntries = 3;

    public RaceConfig raceConfig => gameConfig.Value.RaceConfig;

    public RaceTrackData GetRaceTrackDataForArea(string areaId) => areas.GetArea(areaId).RaceTrackData;

    /// <summary>From gate to gate; the database gives lists back in any order.</summary>
    public List<float> GetPlayersBestCheckpointTimesInArea(string areaId) => [.. GetRaceTrackDataForArea(areaId).BestCheckpointTimes.Order()];

    /// <summary>The area's own times stand in for those whom the child has not beaten yet.</summary>
    public List<float> GetTopThreeRaceTimesInArea(string areaId)
    {
        // Authored times of 50, 60, 70 with an own time of 55 give 50, 55, 60. An area without a
        // config adds none.
        var authored = gameConfig.Value.GetAreaConfigOrNull(areaId)?.DefaultBestTimesForRace ?? [];
        return [.. authored.Concat(GetRaceTrackDataForArea(areaId).PlayersBestTrackTimes).Order().Take(kMaxTimeEntries)];
    }

    public bool TryBeatPersonalBest(string areaId, IReadOnlyList<float> checkpointTimes)
    {
        var data = GetRaceTrackDataForArea(areaId);
        var best = data.BestCheckpointTimes;
        if (best.Count > 0 && best.Count != checkpointTimes.Count)
        {
            Log.Warning("Mismatch on amount of checkpoints, when testing personal best.");
            return false;
        }
        // Only the finish decides, and the list is then replaced whole, so the stored times stem
        // from a single run. An equal finish keeps the old run.
        if (best.Count > 0 && checkpointTimes[^1] >= best[^1])
            return false;
        data.BestCheckpointTimes = [.. checkpointTimes];
        return true;
    }

    public RaceResult TryBeatTopThree(string areaId, float finishTime)
    {
        // The place has to be found before the time is stored, or the run would be compared with
        // itself. Against 50, 60, 70 a finish of 55 comes second, and one of exactly 60 comes
        // third, since only a slower time gives way.
        var result = GetTopThreeRaceTimesInArea(areaId).FindIndex(time => time > finishTime) switch
        {
            0 => RaceResult.FirstPlace,
            1 => RaceResult.SecondPlace,
            2 => RaceResult.ThirdPlace,
            _ => RaceResult.NoRecord,
        };
        // Comes before the early return, so a finish without a record is rewarded too.
        itemHelper.AddItem(raceConfig.RewardFor(result).AsItemValue, addBadge: true);
        if (result == RaceResult.NoRecord)
            return result;
        var data = GetRaceTrackDataForArea(areaId);
        data.PlayersBestTrackTimes = [.. data.PlayersBestTrackTimes.Append(finishTime).Order().Take(kMaxTimeEntries)];
        return result;
    }
}
