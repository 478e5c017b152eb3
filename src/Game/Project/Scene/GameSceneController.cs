using Vorn.Core.VornCloudStore;
using Vorn.Project.Pawn;
using Vorn.Project.Spawning;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Holds state that belongs to one child and is not stored: forgets it when a session begins.</summary>
public interface IProfileSwitchHandler
{
    void ResetNonPersistedRuntimeState();
}

/// <summary>
/// The root of the game scene: drives the game's states, frame by frame and step by step. The scene is built once and
/// serves every later session.
/// </summary>
[RunOrder(-100)]
public sealed partial class GameSceneController : Component
{
    public const string kSceneName = "Game";

    [Authored] private HudView _hud = null!;
    [Authored] private PawnController _pawn = null!;
    [Authored] private PawnInputController _pawnInput = null!;
    [Authored] private Camera _mainCamera = null!;
    [Authored] private GameInput _gameInput = null!;
    [Authored] private ScreenFaderView _screenFader = null!;
    [Authored] private WorldArMarkerManager _markerManager = null!;

    private ProfileController _profileController = null!;
    private GameConfigService _gameConfigService = null!;
    private FriendListStorage _friendListStorage = null!;
    private ProjectAnalytics _analytics = null!;
    private TimePlayedTracker _timePlayedTracker = null!;
    private GameStateMachine? _stateMachine;
    private AreaLogicSystem? _areaLogic;
    private LowPerformanceSessionController _lowPerformanceSessionController = null!;
    private IdleTracker _idleTracker = null!;
    private PawnGraphicsController? _pawnGraphicsController;

    /// <summary>None until the game scene is being built.</summary>
    public static GameSceneController? Instance => GameLoop.Current.Find<GameSceneController>();

    /// <summary>The pawn has its body.</summary>
    public bool HasFinishedConstructing => _pawn.Graphics != null;

    public ProfileController Profile => _profileController;
    public HudView Hud => _hud;
    public PawnController Pawn => _pawn;
    public GameConfig GameConfig => _gameConfigService.Value;
    public AreaLogicSystem AreaLogic => _areaLogic!;
    public ActivitySystem ActivitySystem { get; private set; } = null!;
    public SpawnSystem SpawnSystem { get; private set; } = null!;

    /// <summary>The season that is on, or none.</summary>
    public SeasonConfig? Season => _seasonController?.CurrentSeasonOrNull;
    public WordActivityController WordActivityController => _scene.Words;
    public WordStreakController WordStreakController => _wordStreakController;
    public RateAppOverlayController RateApp => _context.RateAppOverlayController;
    public BenchmarkTool BenchmarkTool => _context.BenchmarkTool;
    public IGameControllerState? CurrentState => _stateMachine?.Current;

    private bool IsInArea => _areaLogic?.CurrentArea != null;

    protected override void OnCreated()
    {
        Enabled = false;
        _hud.Entity.SetActive(false);
        RandomUtilities.Seed((int)WallClock.Instance.Now.Ticks);
    }

    protected override void OnFrame()
    {
        _hud.Speed.SetSpeed(_pawn.Motor.Velocity.Length());
        _stateMachine!.ExecuteCurrentState();
        _idleTracker.Tick();
        if (_profileController.IsLoaded)
            _timePlayedTracker.Tick(isTouched: DocumentsSaver.UserInputDetected || Input.MouseDelta != Vector2.Zero);
        if (_stateMachine.Current is PlayingState or GraffitiWallMiniGameState)
        {
            _analytics.AreaSummaryTracker.AddFrameTimeToBucket(PerformanceCounters.CpuMainThreadFrameTime / 1000);
            _lowPerformanceSessionController.CheckFrames();
        }
        _notificationController.RaiseQueuedEvents();
    }

    protected override void OnStep() => _stateMachine!.ExecuteCurrentFixedState();

    protected override void OnPause(bool paused)
    {
        if (Instance == null || !IsInArea)
            return;
        if (paused)
        {
            BookPlayTime();
            _analytics.AreaSummary(AreaSummaryAction.AppPaused);
            return;
        }
        _timePlayedTracker.Reset();
        _analytics.ResetAreaSummary();
    }

    protected override void OnQuit()
    {
        if (Instance == null)
            return;
        _stateMachine?.Current?.Quit();
        if (IsInArea)
        {
            ActivitySystem.QuitArea();
            BookPlayTime();
            _analytics.AreaSummary(AreaSummaryAction.AppQuit);
        }
        _friendListStorage.OnQuit();
    }

    protected override void OnRemoved()
    {
        _pawnGraphicsController?.Cleanup();
        _debugCategories?.Cleanup();
    }

    /// <summary>Every session begins with the pawn on foot and nothing left of the child before.</summary>
    public void ResetNonPersistedRuntimeState()
    {
        foreach (var handler in _scene.ProfileSwitchHandlers)
            handler.ResetNonPersistedRuntimeState();
        _timePlayedTracker.Reset();
        // The door that the last child went through may be behind a gate for this one.
        AreaLogic.HubWorldSpawnTarget = null;
        _pawn.TransitMode = TransitMode.Parkour;
        _pawn.Abilities.RemoveAllAbilities();
        FtueSystem.Instance.TellAllHandlers();
        _context.MobileNotificationBrain.FollowWishes();
    }

    /// <summary>Only tablets that pretend to be desktops need their screen set up; this program doesn't run on them.</summary>
    public void InitPlatform() { }

    /// <summary>Building failed halfway: as if the scene had never been there.</summary>
    public void Discard()
    {
        Enabled = false;
        GameLoop.Current.Forget<GameSceneController>();
        _scene?.Dispose();
        StopListening();
        Scenes.Unload(kSceneName);
    }

    private void BookPlayTime()
    {
        if (_timePlayedTracker.CurrentPlayTimeSecondsOrNull is { } minutes)
            _profileController.AddCurrentDayTimePlayed(minutes);
        _timePlayedTracker.Consume();
    }
}
