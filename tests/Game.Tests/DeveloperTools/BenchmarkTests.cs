using Vorn.Journeys;

namespace Vorn.Project.Tests;

public sealed class BenchmarkTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("benchmark-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void ThePawnWalksItsPathAndTheReportTellsHowSmoothItWas()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        var areas = GameRun.Game.GameConfig.Areas.FindAll(area => area.Id is "GullQuay");
        BenchmarkResult? measured = null;
        Measure().Forget();
        run.Until(() => measured != null, "the end of the path", 120);
        Assert.Equal(areas.Select(area => area.Id), measured!.AreaResults.Select(area => area.AreaName));
        Assert.All(measured.AreaResults, area => Assert.True(area.AverageFps > 0 && area.PercentileMilliseconds > 0));
        Assert.Equal([], run.Lines.Where(line => line.Message.Contains("end of its path")).Select(line => line.Message));

        async Task Measure() => measured = await new BenchmarkTool(GameRun.Game.GameConfig).RunBenchmarkAreasAsync(areas);
    }

    [Theory]
    [InlineData(39.4f, 10, 20, 30, 40)]
    [InlineData(7, 7)]
    public void TheSlowestFramesButTwoOfAHundred(float expected, params int[] times) =>
        Assert.Equal(expected, BenchmarkResult.Percentile([.. times.Select(time => (float)time)], 0.98f), 0.01f);
}
