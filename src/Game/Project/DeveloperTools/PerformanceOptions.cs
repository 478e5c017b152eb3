namespace Vorn.Project;

/// <summary>How well the game runs here, and what makes it lighter.</summary>
public sealed class PerformanceOptions(GameConfig gameConfig) : IDebugCategory
{
    public string CategoryName => "Performance";

    public void Benchmark_Current_Level() => Measure(tool => tool.BenchmarkCurrentAreaAsync());
    public void Benchmark_All_Levels() => Measure(tool => tool.BenchmarkAllAreasAsync());

    /// <summary>Steps of the simulation in a second.</summary>
    [Option(Least = 1, Most = 500)] public float Physics_Fps { get => MathF.Round(1 / Time.StepLength); set => Time.StepLength = 1 / MathF.Max(1, value); }
    public void Physics_Fps_30() => Physics_Fps = 30;
    public bool RealtimeShadows { get => Quality.Shadows; set => Quality.Shadows = value; }
    [Option(Least = 0.1, Most = 1, Step = 0.1)] public float ResolutionScale { get => Quality.RenderScale; set => Quality.RenderScale = value; }

    /// <summary>0 for as many as the screen shows.</summary>
    [Option(Least = 0, Most = 240)] public int TargetFrameRate { get => Quality.MostPicturesASecond; set => Quality.MostPicturesASecond = value; }

    private void Measure(Func<BenchmarkTool, Task> measure)
    {
        DeveloperConsole.Current.DestroyPanel();
        measure(new(gameConfig)).Forget();
    }
}
