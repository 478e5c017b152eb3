namespace Vorn.Project;

/// <summary>How well the game runs here, and what makes it lighter.</summary>
public sealed class PerformanceOptions(BenchmarkTool benchmarkTool, AreaLogicSystem areaLogic) : IDebugCategory
{
    private const string PawnCamera = "/PlayerCamera$";

    /// <summary>Of a screen without fine print.</summary>
    private const float UsualDpi = 96;

    private float _resolutionScale = Quality.RenderScale;

    public string CategoryName => "Performance";

    /// <summary>Off, what is out of sight stays awake; only its components rest. The area begins anew.</summary>
    public bool AllowObjectCulling
    {
        get => CullSystem.Instance is { AllowObjectCulling: true };
        set
        {
            if (CullSystem.Instance is not { } culling)
                return;
            culling.AllowObjectCulling = value;
            areaLogic.DebugReloadCurrentArea();
        }
    }

    public void Benchmark_Current_Level() => Measure(benchmarkTool.BenchmarkCurrentAreaAndPostResultsAsync);
    public void Benchmark_All_Levels() => Measure(benchmarkTool.BenchmarkAllAreasAndPostResultsAsync);

    public void Fps_30() => Target_Fps = 30;
    public void Fps_60() => Target_Fps = 60;
    public void Fps_Native() => Target_Fps = Window.RefreshRate;
    public void Fps_Default() => Target_Fps = 0;

    /// <summary>0 for as many as the screen shows.</summary>
    [Option(Least = 0, Most = 240)] public int Target_Fps { get => Quality.MostPicturesASecond; set => Quality.MostPicturesASecond = value; }

    public void Disable_Pawn_Camera() => VfxOptions.WithMatchingObjects(PawnCamera, static camera => camera.SetActive(false));
    public void Enable_Pawn_Camera() => VfxOptions.WithMatchingObjects(PawnCamera, static camera => camera.SetActive(true));

    public void Disable_All_Mesh_Colliders()
    {
        foreach (var collider in FindAll<MeshCollider>())
            collider.Enabled = false;
    }

    /// <summary>Steps of the simulation in a second.</summary>
    [Option(Least = 1, Most = 500)] public float Physics_Fps { get => MathF.Round(1 / Time.StepLength); set => Time.StepLength = 1 / MathF.Max(1, value); }
    public void Physics_Fps_30() => Physics_Fps = 30;
    public bool RealtimeShadows { get => Quality.Shadows; set => Quality.Shadows = value; }

    public bool AlwaysAllowRealtimeShadows
    {
        get => FeatureFlagSystem.IsEnabled(FeatureFlag.AllowRealTimeShadowsOnLowEndDevices);
        set => FeatureFlagSystem.SetFlagState(FeatureFlag.AllowRealTimeShadowsOnLowEndDevices, value);
    }

    /// <summary>Above 1 finer versions of things are kept farther away.</summary>
    [Option(Least = 0.2, Most = 4, Step = 0.2)] public float LodBias { get => Quality.DetailBias; set => Quality.DetailBias = value; }

    /// <summary>Off, the picture is as fine as the window whatever the scale.</summary>
    public bool ResolutionScaleEnabled { get => Quality.RenderScale == _resolutionScale; set => Quality.RenderScale = value ? _resolutionScale : 1; }
    [Option(Least = 0.1, Most = 1, Step = 0.1)] public float ResolutionScale { get => _resolutionScale; set => Quality.RenderScale = _resolutionScale = value; }
    public int ResolutionScaleDpi => (int)(Quality.RenderScale * UsualDpi * Window.Scale);

    private void Measure(Func<Task> measure)
    {
        DeveloperConsole.Current.DestroyPanel();
        measure().Forget();
    }
}
