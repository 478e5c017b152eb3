using Vorn.Project.Spawning;

namespace Vorn.Project;

/// <summary>Lets rewards burst out of a painted wall, towards whoever stands before it.</summary>
public sealed class WallRewards(GameScene scene, SpawnSystem spawns, SeasonController seasons)
{
    /// <param name="isEndOfActivity">A season may have its own; and the way home is not offered before all are collected.</param>
    public void Spawn(List<ConeSpawnPatternAndSpawnablePair> rewards, GraffitiObject? wall, bool isEndOfActivity)
    {
        if (!Alive(wall))
        {
            Log.Warning("No wall target found to spawn rewards at! Might be due to cheat completion");
            return;
        }
        var isInSeason = isEndOfActivity && wall.ParentZone is { } zone && seasons.IsAreaContainedInActiveSeason(zone.Area.AreaId);
        if (isInSeason)
            Log.Info("Overriding spawned rewards for active season.");
        foreach (var reward in rewards)
        {
            var (type, count) = (reward.SpawnableType!, reward.Settings.BaseSettings.Count);
            if (isInSeason && seasons.GetCurrentSeasonSpawnOverrideOrNull(type) is { } season)
                (type, count) = (season.SpawnableTypeOverride.To!, season.ShouldOverrideAmount ? season.Amount : count);
            spawns.ThrowReward(wall.RewardSpawnTransform, reward.Settings, type, count, scene.Pawn, trackBySpawnSystem: isEndOfActivity);
        }
    }
}
