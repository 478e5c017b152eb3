/*
 * Applies the play test settings to the running game: one method forces tutorial steps into a
 * state, the other hangs the teleporters below the hub. Both do nothing while the config is
 * disabled.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

public static class PlayTestExecutor
{
    /// <summary>Puts the tutorial steps that testers named into their state.</summary>
    public static void ExecuteFTUEs(GameConfig gameConfig)
    {
        var config = gameConfig.PlayTestConfig;
        if (!config.Enabled)
            return;
        // One try spans both lists: the first step that throws is logged and ends the run, the
        // steps after it keep their state, and the caller carries on.
        try
        {
            foreach (var step in config.CompletedFTUE)
                FtueSystem.Instance.SetFtueState(step, FtueStateType.Completed, step.Id + " Forced Completed by PlayTest Config.");
            foreach (var step in config.NotCompletedFTUE)
                FtueSystem.Instance.SetFtueState(step, FtueStateType.Initiated, step.Id + " Forced Initiated by PlayTest Config.");
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }

    public static void SpawnAreaTeleporters(PlayTestConfig config, Area hub)
    {
        if (config is { Enabled: true, AreaTeleportersEnabled: true } && hub.Config.IsHubWorld)
            new Entity(nameof(AreaTeleporters), hub.Transform).Add<AreaTeleporters>().Construct(config);
    }
}
