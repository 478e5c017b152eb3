namespace Vorn.Project;

/// <summary>The game was started to be measured, with nobody there: it writes its report and ends.</summary>
public sealed class TestLab
{
    public const string ResultsFile = "benchmark.txt";

    /// <summary>Which areas; none in a game that is played.</summary>
    public int? Scenario { get; set; }
    public float MostSeconds { get; set; } = float.PositiveInfinity;

    public static TestLab Current => GameLoop.Current.Get<TestLab>();

    public async Task Benchmark(GameConfig gameConfig, BenchmarkTool benchmarkTool)
    {
        try
        {
            var result = await benchmarkTool.RunBenchmarkAreasAsync(ChooseAreas(gameConfig, Scenario!.Value));
            Log.Info(result.ToString());
            DataFolder.Replace(ResultsFile, $"{result}\n\n{result.MarkdownResults()}\n");
            SlackDispatcher.PostBenchmark(result.AsSlackMessage());
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
        }
        finally
        {
            GameLoop.Current.Quit("everything is measured");
        }
    }

    /// <summary>1 is the hub, 2 the yard, 100 to 200 every area there is, from 1000 on each area by its number; anything else is what families can reach.</summary>
    public static List<AreaConfig> ChooseAreas(GameConfig gameConfig, int scenario) => scenario switch
    {
        1 => [gameConfig.StartingArea],
        2 => gameConfig.Areas.FindAll(area => area.Id.Equals("ClatterYard", StringComparison.OrdinalIgnoreCase)),
        >= 100 and <= 200 => gameConfig.Areas,
        >= 1000 and <= 2000 => [gameConfig.Areas[Math.Min(scenario - 1000, gameConfig.Areas.Count - 1)]],
        _ => gameConfig.Areas.FindAll(area => area.IsReleasedInProduction),
    };
}
