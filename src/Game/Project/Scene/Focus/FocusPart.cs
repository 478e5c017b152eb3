/*
 * Builds the camera focus system, the daily welcome, the area tours and the idle countdown, all in
 * the constructor. One sequence runner, looked up in the scene, serves both the focus system and
 * the tours, so it must exist beforehand. The constructor also registers the state that plays
 * requested sequences and ties the focus system's disposal to the scene's listening.
 */
namespace Vorn.Project;

/// <summary>What takes the camera and leads the child, in the game scene.</summary>
public sealed class FocusPart
{
    public FocusPart(GameScene scene, AreaLogicSystem areaLogic, ActivitySystem activities, SeasonController seasons)
    {
        var runner = FindFirst<CameraFocusSequenceRunner>()!;
        // The quiz check is passed as a function, so its answer is the one at the time of asking.
        Focus = new(runner, scene.Config.CameraFocusSystemConfig, scene.Config.PlayTestConfig, () => scene.Words.HasCompletedPopQuizToday);
        Welcome = new(scene.Config.DailyWelcomeMessageSystemConfig, () => scene.Words.PopQuizState);
        Tours = new(new(areaLogic, scene.Screens, runner, scene.Pawn), Focus, scene.Screens, seasons, Welcome, scene.Config);
        IdleCountdown = FindFirst<HubworldIdleCountdown>()!;
        IdleCountdown.Construct(scene, activities);
        FindFirst<GuidanceLine>()!.Construct(scene);
        scene.States.RegisterState<CameraSequenceState, RunCameraSequence>(new(scene.Screens, Focus, areaLogic));
        scene.ProfileSwitchHandlers.AddRange([Focus, Welcome]);
        scene.Listening.Until(Focus.Dispose);
        scene.Listening.To<RefreshPlayerGuidanceSystemEvent>(refresh => areaLogic.RefreshPlayerGuidanceForCurrentArea(refresh.ReasonForRefresh));
    }

    public CameraFocusSystem Focus { get; }
    public AreaTours Tours { get; }
    public DailyWelcomeMessageSystem Welcome { get; }
    public HubworldIdleCountdown IdleCountdown { get; }
}
