/*
 * Chooses the starting area, sees that the game scene is loaded and its controller constructed,
 * waits for the character and raises the event that enters the area. ExecuteAsync runs these steps
 * in order and reports a missing area, controller or character as a failed result; a failed scene
 * load, a throwing constructor delegate or a cancellation leaves it as an exception. The session
 * scene is unloaded only once the controller is ready, so an earlier exit doesn't remove it.
 */
using Vorn.Core.Bootstrapping;
using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>The last step of a session's start: brings up the game scene, or takes the one that is there, and sends the child into an area.</summary>
public sealed class LoadGameSceneBI(
    GameConfig gameConfig, ProjectAnalytics analytics, ThinkingOverlayController thinkingOverlay, BenchmarkTool benchmarkTool, Action<GameSceneController> gameSceneConstructor)
    : IBootstrapItem
{
    /// <summary>Whose model is missing wears the first character's; when that is missing too, waiting doesn't help.</summary>
    private const double MostSecondsForTheCharacter = 20;

    public string? Name => null;

    public async Task<BootstrapItemResult> ExecuteAsync(IBoostrapProgressView view, CancellationToken ct)
    {
        var (area, activity) = ChooseStart();
        new GameProgressEvent(new SessionStarted { StartDt = WallClock.Instance.Now }).Raise();
        if (area == null)
            return BootstrapItemResult.FromFailure("Unable to get current area.");

        if (!Scenes.IsLoaded(GameSceneController.kSceneName))
            await LoadGameScene();
        // A newer session may have begun meanwhile; the scene is then its own to use.
        ct.ThrowIfCancellationRequested();
        if (FindFirst<GameSceneController>(includeInactive: true) is not { } controller)
            return BootstrapItemResult.FromFailure("Unable to find GameSceneController");

        Scenes.SetActive(Scenes.Find(GameSceneController.kSceneName)!);
        // A controller that is already set as Instance is taken as it stands; the constructor
        // delegate isn't run on it again.
        if (GameSceneController.Instance == null)
            Construct(controller);
        // The limit is a moment in real time: a wait begun at second 100 fails on the first frame
        // after second 120. A controller that has finished already costs no frame.
        for (var patience = Time.RealNow + MostSecondsForTheCharacter; !controller.HasFinishedConstructing;)
        {
            await Frames.Next(ct);
            ct.ThrowIfCancellationRequested();
            if (Time.RealNow > patience)
                return BootstrapItemResult.FromFailure("Unable to load the character.");
        }
        ct.ThrowIfCancellationRequested();
        controller.InitPlatform();
        controller.ResetNonPersistedRuntimeState();
        if (Scenes.IsLoaded(SessionManager.kSceneName))
            Scenes.Unload(SessionManager.kSceneName);
        PlayTestExecutor.ExecuteFTUEs(gameConfig);

        // With a test scenario the benchmark takes the place of entering an area. It isn't
        // awaited, so this step succeeds while it still runs.
        if (TestLab.Current.Scenario != null)
            TestLab.Current.Benchmark(gameConfig, benchmarkTool).Forget();
        else
            EnterFirstArea(area, activity);
        return BootstrapItemResult.FromSuccess();
    }

    private (AreaConfig? Area, ActivityType Activity) ChooseStart()
    {
        var playTest = gameConfig.PlayTestConfig;
        Log.Info($"PlayTestConfig Enabled: {playTest.Enabled}\n{(playTest.Enabled ? playTest.ToString() : "")}");
        if (!playTest.Enabled || !playTest.OverrideStartArea)
            return (gameConfig.StartingArea, ActivityType.None);
        // Used up at the moment of choosing, in the shared config: the next session starts in
        // StartingArea, even if this one fails later.
        if (playTest.LoadAreaOnlyOnce)
            playTest.OverrideStartArea = false;
        // A name that no area bears gives null, which ExecuteAsync turns into a failure.
        return (gameConfig.Areas.Find(area => area.Name == playTest.StartAreaAndActivity.Area), playTest.StartAreaAndActivity.Activity);
    }

    private void EnterFirstArea(AreaConfig area, ActivityType activity)
    {
        var isMeasured = gameConfig.PlayTestConfig is { Enabled: true, BenchmarkEnabled: true };
        new LoadAreaWithActivityEvent { Area = area, ActivityOrNone = activity, AreaEnteredAction = isMeasured ? AreaEnteredAction.BenchmarkTool : AreaEnteredAction.Boot }.Raise();
        if (isMeasured)
            benchmarkTool.BenchmarkCurrentAreaAndPostResultsAsync().Forget();
    }

    private async Task LoadGameScene()
    {
        thinkingOverlay.Show();
        try
        {
            analytics.IngameOnboarding("loading_game", null);
            var load = Scenes.LoadAdditive(GameSceneController.kSceneName);
            // Waits without the token, so a load once begun is seen to its end; the caller checks
            // for cancellation afterwards.
            while (!load.Done)
                await Frames.Next();
            if (load.Error is { } error)
                throw error;
        }
        finally
        {
            thinkingOverlay.Hide();
        }
    }

    /// <summary>A half-built game scene would take every later request for a session and answer none: away with it.</summary>
    private void Construct(GameSceneController controller)
    {
        try
        {
            // Only what the delegate throws before it returns is caught here; work that goes on
            // later is watched through HasFinishedConstructing.
            gameSceneConstructor(controller);
        }
        catch
        {
            controller.Discard();
            throw;
        }
    }
}
