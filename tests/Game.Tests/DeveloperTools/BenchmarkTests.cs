/*
 * Checks the benchmark at three levels: in a running game, in its arithmetic and in its printed
 * tables. The first two tests start a GameRun in a temporary folder and push its frames forward
 * until a log line or result appears. The others call BenchmarkTool and BenchmarkResult directly
 * with fixed numbers.
 */
using Vorn.Journeys;

namespace Vorn.Project.Tests;

public sealed class BenchmarkTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test, so no two share a folder. The run inside a test is
    /// disposed before Dispose deletes it.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("benchmark-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>The yard has two of them.</summary>
    [Fact]
    public void ThePawnWalksItsPathsAndTheReportTellsHowSmoothItWas()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        BenchmarkResult? measured = null;
        // Started without waiting, because the game only advances while this method runs its
        // frames; awaiting here would leave the walk standing still.
        Measure().Forget();
        run.Until(() => run.Lines.Exists(line => line.Message == "Started Benchmark"), "the start of the path");
        // The way home.
        run.Press(Key.H);
        run.Frames(20);
        Assert.Equal(0, ScreenViewController.Instance.ActivePopupsCount);
        run.Until(() => measured != null, "the end of the path");
        var area = Assert.Single(measured!.AreaResults);
        Assert.Equal("ClatterYard", area.AreaName);
        Assert.True(area is { AverageFps: > 0, PercentileMilliseconds: > 0 });
        Assert.Contains(run.Lines, line => line.Message.StartsWith("Benchmarked Area ClatterYard: Spline 0: avg fps: "));
        Assert.DoesNotContain(run.Lines, line => line.Message.Contains("end of its path"));

        async Task Measure() => measured = await GameRun.Game.BenchmarkTool.RunBenchmarkAreasAsync(TestLab.ChooseAreas(GameRun.Game.GameConfig, 2));
    }

    /// <summary>Nobody at the keys: what a tester has set measures the first area, and the keys come back.</summary>
    [Fact]
    public void TheFirstAreaIsMeasuredWhereTestersWantIt()
    {
        using var run = new GameRun(_folder, GameRun.WithSettings(_folder, "PlayTest", """
            type: PlayTestConfig
            Enabled: true
            BenchmarkEnabled: true
            SkipOnboarding: true
            SkipCharacterSelectionScreen: true
            SkipAllFtue: true
            """));
        run.Host.Loop.Get<TestLab>().MostSeconds = 2;
        run.Until(() => run.Lines.Exists(line => line.Message.StartsWith("Benchmark Results (1)")), "the report");
        Assert.Single(run.Lines, line => line.Message == "Started Benchmark");
        var start = GameRun.Game.Pawn.Transform.Position;
        // After the report the pawn must obey the keys again, moving more than one unit in 60
        // frames.
        run.Press(Key.W, 60);
        Assert.True(Vector3.Distance(start, GameRun.Game.Pawn.Transform.Position) > 1);
    }

    /// <summary>
    /// For 10, 20, 30 and 40 ms the 98th percentile lies at 0.98 times 3, or 2.94 steps along,
    /// which gives 30 + 0.94 * 10 = 39.4. The rate is the mean of 100, 50, 33.33 and 25, so 52.08,
    /// and not the 40 that the mean time would give. A single frame is its own percentile.
    /// </summary>
    [Theory]
    [InlineData(39.4f, 52.08f, 10, 20, 30, 40)]
    [InlineData(7, 142.86f, 7)]
    public void TheSlowestFramesButTwoOfAHundredAndTheMeanOfTheRates(float percentile, float rate, params int[] milliseconds)
    {
        var measured = BenchmarkTool.GetResults([.. milliseconds.Select(time => time / 1000f)]);
        Assert.Equal(percentile, measured.PercentileMilliseconds, 0.01f);
        Assert.Equal(rate, measured.AverageFps, 0.01f);
    }

    [Fact]
    public void TheTableMarksWhatIsGoodEnoughToPlay()
    {
        using var loop = new GameLoop();
        using var content = GameHost.OpenContent(new HostOptions().ContentFolders);
        var result = new BenchmarkResult();
        result.AddAreaResult("AreaConfig_Zeta", 40, 58.3f);
        result.AddAreaResult("Area_Park", 39.99f, 25);
        Assert.EndsWith("\nAvg Fps: 00:58, 98th %ile: 00:40, Zeta\nAvg Fps: 00:25, 98th %ile: 00:40, Park", result.ToString());
        // The mark follows the percentile, not the average: 25 fps allows 40 ms a frame, and
        // exactly 40.00 already fails, though Zeta averages 58.3. Park comes first here, while the
        // plain text keeps the order of adding.
        Assert.Equal("""
            ```Area        Avg Fps    98th %ile         Result
            Park        25.00      39.99 ms 25 fps   ✅
            Zeta        58.30      40.00 ms 25 fps   ❌
            ```
            """, result.MarkdownResults());
    }
}
