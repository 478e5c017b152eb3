/*
 * Wires the game scene together. Construct takes the services from the context, builds the parts
 * in a fixed sequence, registers the game states and subscribes to events. The parts share one
 * GameScene, which carries the word controller, the state machine, the profile switch handlers and
 * the listening that ends with it. Later steps read fields that earlier ones set, so a line moved
 * up can hand on null. StopListening takes back the subscriptions made on the profile controller.
 */
using Vorn.Project.Pawn;
using Vorn.Project.Spawning;

namespace Vorn.Project;

/// <summary>
/// Builds everything that lives in the game scene, by hand and in one order. Read it as a table of contents: a method for each
/// heading, a line for each thing that is built.
/// </summary>
public sealed partial class GameSceneController
{
    /// <summary>
    /// These fields are null until Construct and its Build methods fill them. The null! only quiets
    /// the compiler, so it gives no warning when one is read too early.
    /// </summary>
    private GameContext _context = null!;
    private GameScene _scene = null!;
    private ScreenViewController _screenViewController = null!;
    private SessionManager _sessionManager = null!;
    private AreaLoadingView _areaLoadingView = null!;
    private AreaLoader _areaLoader = null!;
    private WordStreakController _wordStreakController = null!;
    private PnsManager _practiceLayer = null!;
    private CompleteWordActivityOverlayController _starProgress = null!;
    private WordEngineAssetPrefetcher _wordPrefetcher = null!;
    private SeasonController _seasonController = null!;
    private DailyStreakInGameController _dailyStreak = null!;
    private NotificationController _notificationController = null!;
    private AreaOrderSystem _areaOrderSystem = null!;
    private FocusPart _focus = null!;
    private LeagueController _leagueController = null!;
    private TutorialMessages _tutorialMessages = null!;
    private GraffitiObjectSystem _walls = null!;

    /// <summary>Once for the process. The first state comes with the first request for an area.</summary>
    public void Construct(GameContext context, SessionManager sessionManager)
    {
        Log.Info("Constructing GameSceneController");
        GameLoop.Current.Keep(this);
        (_context, _sessionManager) = (context, sessionManager);
        // Must come first: the profile controller assigned here is read by the next statement.
        TakeServices();
        var words = new WordActivityController(
            _profileController.WordActivities, context.Clock, context.AppBackend, _profileController, _profileController.WordEvents, GameConfig.DebugWordsList);
        _scene = new(context, words, _hud, _pawn, _pawnInput, _gameInput, _mainCamera);
        // Makes the streak and star controllers, which the activities take in BuildWorld.
        // BuildProgress then makes the season controller, which spawning, the area logic and the
        // focus part need, so these four calls can't change places freely.
        BuildWords();
        BuildProgress();
        BuildWorld();
        BuildDay();
        MarkersPart.Build(_scene, _markerManager);
        _notificationController = MenuPart.Build(_scene, AreaLogic, SettingsPart.Build(_scene), SchoolPart.Build(_scene, AreaLogic));
        ShopsPart.Build(_scene, _notificationController);
        _practiceLayer = WordGamesPart.Build(_scene, _wordStreakController, _walls);
        // Needs the focus part and the league controller from BuildDay. It sets the state machine
        // that the deeplink blockers and the idle tracker take right after.
        BuildStates();
        _context.DeeplinkBlocker.AddGameBlockers(_stateMachine!);
        BuildTracking();
        BuildPawn();
        HookUpWorld();
        HudPart.Build(_scene, AreaLogic, _seasonController, _notificationController, _starProgress, _tutorialMessages);
        CharactersPart.Build(_scene);
        BuildDeveloperConsole();
        _gameInput.Construct(_hud, _pawn, _pawnInput);
        // Switched on only when all the parts above are in place.
        Enabled = true;
    }

    private void TakeServices()
    {
        _profileController = _context.ProfileController;
        _gameConfigService = _context.GameConfigService;
        _friendListStorage = _context.FriendListStorage;
        _analytics = _context.Analytics;
        _screenViewController = ScreenViewController.Instance;
        _timePlayedTracker = new(_context.Clock);
    }

    private void BuildWords()
    {
        // Handlers are asked in the order in which they are added, so the word controller forgets
        // the former child before the assignments, the reward track and the season do.
        _scene.ProfileSwitchHandlers.Add(_scene.Words);
        // Both listeners get each word, the word controller first, as a delegate calls its targets
        // in the order of subscription. StopListening removes both.
        _profileController.OnWordExposureAdded += _scene.Words.ConsumeWord;
        _profileController.OnWordExposureAdded += _profileController.AssignmentsProfileController.NotifyWordExposure;
        _wordStreakController = new(_profileController.WordStreak, _profileController.LeagueModel, GameConfig, _analytics);
        _starProgress = new(GameConfig.WordGames.StarProgress, _scene.Words, GameConfig, _profileController.RewardTrack);
        _wordPrefetcher = new(
            WordEngineAssetManager.Instance, _screenViewController, _context.PopupViewController, GameConfig.GameSceneConfig.WordAssetDownloaderView, _analytics);
    }

    private void BuildProgress()
    {
        _scene.ProfileSwitchHandlers.AddRange([_profileController.AssignmentsProfileController, _profileController.RewardTrack]);
        // Inactive children are searched too, so a debug view that is switched off in the HUD is
        // still found.
        _seasonController = new(_profileController, GameConfig.SeasonControllerConfig, _context.Clock, _hud.GetInChildren<DebugHudView>(includeInactive: true));
        // The season is refreshed before BuildWorld and BuildDay hand this controller to other
        // parts.
        _seasonController.RefreshActiveSeason();
        _scene.ProfileSwitchHandlers.Add(_seasonController);
        var streakView = new DailyStreakInGameView(GameConfig.DailyStreakConfig, _hud.GetInChildren<DailyStreakWidget>(includeInactive: true), _hud);
        _dailyStreak = new(_profileController.DailyStreak, streakView, _context.AccountController);
    }

    private void BuildWorld()
    {
        _areaLoadingView = Instantiate(GameConfig.GameSceneConfig.AreaLoadingView);
        _areaLoader = new();
        _areaOrderSystem = new AreaOrderSystem(GameConfig.AreaOrderSystemConfig, GameConfig.PlayTestConfig, RemoteSettings.GetText(ABTestingKeysAndDefaultValues.kRemoteConfig_AreaOrder, ABTestingKeysAndDefaultValues.kRemoteConfig_AreaOrder_Default));
        _walls = new(GameConfig.GraffitiObjectSystemConfig, _profileController);
        // The order follows the constructors: the activities take the spawn system, and the area
        // logic takes both, along with the walls and the area order. What needs the area logic can
        // only be built after this method.
        SpawnSystem = SpawnPart.Build(_scene, _seasonController);
        ActivitySystem = ActivitiesPart.Build(_scene, _wordStreakController, _starProgress, _seasonController, _walls, SpawnSystem);
        _areaLogic = new(
            _profileController, [SpawnSystem, new AmbientCharacterSpawnSystem(_scene), VoiceOverAudioController.Instance!], _pawn, _seasonController, _areaOrderSystem, _walls, ActivitySystem, SpawnSystem,
            new(GameConfig.PlayerGuidanceSystemConfig, _scene.Words, _seasonController));
    }

    /// <summary>What ends the day, and what the child is shown of it.</summary>
    private void BuildDay()
    {
        _leagueController = LeaguePart.Build(_scene);
        var playTests = new GamePlayTestController(GameConfig.PlayTestConfig, _scene.Words, _context.ThinkingOverlayController, _profileController, AreaLogic);
        // Takes the daily streak from BuildProgress and the league from the line above, so it
        // can't move before either.
        PopQuizPart.Build(_scene, _wordStreakController, _timePlayedTracker, _dailyStreak, _leagueController, playTests);
        // Its constructor already registers the camera sequence state on the scene's state
        // machine, before BuildStates adds the others.
        _focus = new(_scene, AreaLogic, ActivitySystem, _seasonController);
    }

    private void BuildStates()
    {
        // One instance for the playing state here and for the HUD, which is built later from the
        // same field.
        _tutorialMessages = new(_scene);
        var playing = new PlayingState(_scene, AreaLogic, ActivitySystem, _tutorialMessages, _focus);
        var restartSession = new RestartSessionState(_screenViewController, _areaLoader, AreaLogic, _areaLoadingView, _sessionManager, _profileController);
        var leagueEnded = LeagueScreensPart.Build(_scene, _leagueController, AreaLogic, SpawnSystem);
        // The news needs the league screens built just above, and the loading state below takes
        // the news in turn.
        var hubNews = new HubNews(
            _profileController, GameConfig, _scene.Words, _dailyStreak, _leagueController, _seasonController, _context.PopupViewController, leagueEnded);
        var loadingArea = new LoadingAreaState(
            _scene, _areaLoader, AreaLogic, _areaLoadingView, _screenFader, _wordPrefetcher, hubNews, _seasonController, ActivitySystem, _focus);
        var dayEnded = new DayEndedState(_context.PopupViewController, GameConfig.DailyActivities);

        // One loading state answers three events: load an area, go to the hub, and load an area
        // with an activity. Because it is the same instance, whatever it keeps is shared by all
        // three ways in.
        _stateMachine = _scene.States
            .RegisterState<PlayingState, StartPlayEvent>(playing)
            .RegisterStateWithEnterEvent<RestartSessionState, StartNewSessionEvent>(restartSession)
            .RegisterStateWithEnterEvent<LoadingAreaState, LoadAreaEvent>(loadingArea)
            .RegisterStateWithEnterEvent<LoadingAreaState, GoToHubworldEvent>(loadingArea)
            .RegisterStateWithEnterEvent<LoadingAreaState, LoadAreaWithActivityEvent>(loadingArea)
            .RegisterState<SeasonVesselInteractionState, StartSeasonVesselInteractionEvent>(
                new(AreaLogic, _seasonController, _context.PopupViewController, GameConfig.StartingArea))
            .RegisterState<DayEndedState, DayEndedStateEvent>(dayEnded)
            .RegisterState<RateAppState, RateAppEvent>(new(_gameInput, _context.RateAppOverlayController));
    }

    private void BuildTracking()
    {
        // Takes the state machine, so BuildStates must have run.
        _idleTracker = new(_analytics, GameConfig.IdleTrackerConfig, _stateMachine!);
        _lowPerformanceSessionController = new(_analytics, GameConfig.LowPerformanceSessionControllerConfig, AreaLogic);
        // The practice layer comes from WordGamesPart, which Construct builds before this. Here
        // the shared tutorial system gets the current profile's progress.
        FtueSystem.Instance.Construct(_profileController.Ftue, _practiceLayer);
        _context.MobileNotificationBrain.ConstructGameSceneController(_scene.Words, _areaOrderSystem);
    }

    private void BuildPawn()
    {
        // The motor and the death handler share this one teleporter.
        var teleporter = new PawnTeleporter(_pawn, _pawnInput, _screenFader);
        _pawn.Motor.Teleporter = teleporter;
        _pawn.DeathHandler = new(_pawn, _pawnInput, teleporter, _hud, GameConfig.DeathHandlerConfig);
        // Inactive at first, as no area has been loaded at this point.
        _pawn.Motor.Active = false;
        _pawn.Motor.OnJumped += _ => _analytics.AreaSummaryTracker.NumJumps++;
        _pawn.Motor.OnGrindStarted += () => _analytics.AreaSummaryTracker.NumGrinds++;
        PawnPart.Build(_scene);
        _pawn.TryPickupCurrency = PickUpCurrency;
        _context.BenchmarkTool.Construct(_pawn, _pawnInput, SpawnSystem);
        GroundModifier.DefaultConfig = GameConfig.DefaultGroundModifierId;

        _pawnGraphicsController = new(GameConfig, _pawn.PawnGraphicsRoot, isMenuContext: false);
        // Subscribed before the first ReflectProfileState below, so that graphics or a vehicle
        // that load at once aren't missed.
        _pawnGraphicsController.OnPawnGraphicsFullyLoaded += (graphics, _) => _pawn.RegisterPawnGraphics(graphics);
        _pawnGraphicsController.OnVehicleLoaded += _pawn.SetEquippedVehicle;
        _pawnGraphicsController.ReflectProfileState(_profileController.Character);
        // The call above dresses the pawn for the present selection, and this one follows later
        // changes. It is a named method so that StopListening can remove it.
        _profileController.Character.OnSelectionChanged += DressPawn;
    }

    private void HookUpWorld()
    {
        // Of the two entry handlers added in this method, this one runs first, before the
        // notifications hear of the area.
        AreaLogic.OnAreaEntered += OnAreaEntered;
        AreaLogic.OnAreaExited += OnAreaExited;
        AreaLogic.OnAreaEntered += area => _context.MobileNotificationBrain.NotificationController!.OnEnteredArea(AreaLogic.CurrentArea!, area.Config.IsHubWorld);
        AreaLogic.OnZoneEntered += _ => AudioClipPlayer.ResetStaticValues();
        ActivitySystem.OnAreaWordActivityCompleted += OnMissionCompleted;
        // Subscriptions made through Listening end with the scene, so they need no counterpart in
        // StopListening.
        _scene.Listening.To<RequestGoToHubworldEvent>(OnRequestGoToHubworld);
        _scene.Listening.To<RequestZoneUnlockEvent>(OnRequestZoneUnlock);
        _scene.Listening.To<RequestGateUnlockEvent>(OnRequestGateUnlock);
        _scene.Listening.To<RequestUnlockDoorEvent>(OnRequestUnlockDoor);
        _scene.Listening.To<PlayerAFKEvent>(OnPlayerAway);
        _scene.Listening.To<StartNewSessionEvent>(_ => OnSessionEnding());
        // A child that is added takes the other one's place before its session begins.
        _profileController.OnUnloading += OnSessionEnding;
    }

    /// <summary>For a scene that goes: what it listened to stays.</summary>
    private void StopListening()
    {
        // Undoes the subscriptions that BuildWords, BuildPawn and HookUpWorld make on the profile
        // controller and its character. A new one there needs a line here, and a named method,
        // since a lambda written out again is not sure to match the one that was added.
        if (_scene != null)
            _profileController.OnWordExposureAdded -= _scene.Words.ConsumeWord;
        _profileController.OnWordExposureAdded -= _profileController.AssignmentsProfileController.NotifyWordExposure;
        _profileController.Character.OnSelectionChanged -= DressPawn;
        _profileController.OnUnloading -= OnSessionEnding;
    }
}
