using System.Diagnostics;
using Vorn.Project.Game;
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Measures how smoothly areas run on this device, while the pawn walks along their paths.</summary>
public sealed class BenchmarkTool(GameConfig gameConfig)
{
    private const float DurationWithoutPath = 15;
    private const float DurationWithPath = 120;
    private const double MostSecondsToLoad = 120;

    /// <summary>Cuts every run short.</summary>
    public float MostSeconds { get; init; } = float.PositiveInfinity;

    private static CancellationToken Quit => GlobalCancellationSources.ApplicationQuit.Token;

    public async Task BenchmarkCurrentAreaAsync()
    {
        var result = new BenchmarkResult();
        result.AddAreaResult(GameSceneController.Instance!.AreaLogic.CurrentArea!.AreaId, await Measure());
        Log.Info(result.ToString());
    }

    /// <summary>All that families can reach, and home again.</summary>
    public async Task BenchmarkAllAreasAsync()
    {
        Log.Info((await RunBenchmarkAreasAsync(gameConfig.Areas.FindAll(area => area.IsReleasedInProduction))).ToString());
        new LoadAreaEvent { Area = gameConfig.StartingArea, AreaEnteredAction = AreaEnteredAction.Debug }.Raise();
    }

    public async Task<BenchmarkResult> RunBenchmarkAreasAsync(IReadOnlyList<AreaConfig> areas)
    {
        var result = new BenchmarkResult();
        foreach (var area in areas)
        {
            Log.Info($"Benchmarking Area {area.Name}.");
            new LoadAreaEvent { Area = area, AreaEnteredAction = AreaEnteredAction.BenchmarkTool }.Raise();
            if (await HasEntered(area))
                result.AddAreaResult(area.Id, await Measure());
            else
                Log.Error($"{area.Name} can't be measured: nobody could play there within {MostSecondsToLoad} seconds.");
        }
        return result;
    }

    private static async Task<bool> HasEntered(AreaConfig area)
    {
        for (var patience = Time.RealNow + MostSecondsToLoad; Time.RealNow < patience;)
        {
            await Frames.Next(Quit);
            if (GameSceneController.Instance is { CurrentState: PlayingState } game && game.AreaLogic.CurrentArea?.AreaId == area.Id)
                return true;
        }
        return false;
    }

    /// <summary>The duration of every frame, in seconds.</summary>
    private async Task<List<float>> Measure()
    {
        var pawn = GameSceneController.Instance!.Pawn;
        var keys = FindFirst<PawnInputController>()!;
        var walker = FindFirst<BenchmarkPath>() is { } path ? new PawnWalkerStateMachine(pawn, path) : null;
        var frameTimes = new List<float>();
        GameInput.Instance?.SetDisabledInputState(GameInput.DisabledInput.All, "BenchmarkTool");
        keys.Enabled = false;
        try
        {
            for (var end = Time.RealNow + MathF.Min(MostSeconds, walker == null ? DurationWithoutPath : DurationWithPath); Time.RealNow < end && walker is not { IsFinished: true };)
            {
                // The game's own time doesn't tell how long the slowest frames really took.
                var begun = Stopwatch.GetTimestamp();
                await Frames.Next(Quit);
                frameTimes.Add((float)Stopwatch.GetElapsedTime(begun).TotalSeconds);
                walker?.Update();
            }
            if (walker is { IsFinished: false })
                Log.Warning($"The pawn has not come to the end of its path in {GameSceneController.Instance!.AreaLogic.CurrentArea?.AreaId}; it is at {pawn.Transform.Position:0}.");
            return frameTimes;
        }
        finally
        {
            pawn.Motor.KillVelocity();
            keys.Enabled = true;
            GameInput.Instance?.SetDisabledInputState(GameInput.DisabledInput.None, "BenchmarkTool");
        }
    }
}
