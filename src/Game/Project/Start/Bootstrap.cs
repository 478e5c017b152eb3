using System.Globalization;
using Vorn.Core.Bootstrapping;
using Vorn.Core.Deeplinking;
using Vorn.Core.ErrorHandling;
using Vorn.Core.VornBackend;
using Vorn.Core.VornCloudStore;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>
/// Where everything begins: builds the services of the whole application in one order, runs the start-up steps and
/// asks for the first session. Afterwards it listens for requests that concern the application as a whole.
/// </summary>
public sealed class Bootstrap : Component
{
    public const string kSceneName = "Main";

    [Authored] private PopupView _popupViewTemplate = null!;
    [Authored] private OrientationView _orientationViewTemplate = null!;
    [Authored] private ThinkingOverlay _thinkingOverlayTemplate = null!;
    [Authored] private RateAppOverlay _rateAppOverlayTemplate = null!;
    [Authored] private AppSplashView _appSplashScreenView = null!;
    [Authored] private CheckVersionConfig _checkVersionConfig = null!;
    [Authored] private AssetRef<GameConfig> _gameConfigAssetReference;
    [Authored] private AttributionConfig _attributionConfig = null!;
    [Authored] private AudioSettingsConfig? _audioSettingsConfigBuild;
    [Authored] private AssetRef<AudioSettingsConfig> _audioSettingsConfigReference;
    [Authored] private MobileAttribution _attribution = null!;
    [Authored] private MobileNotificationBrain _mobileNotificationBrain = null!;
    [Authored] private AppConfig _backendAppConfig = null!;
    [Authored] private FeatureFlagSystemConfig _featureFlagConfig = null!;
    [Authored] private SchoolsSignInProvidersConfig _schoolsSignInProvidersConfig = null!;
    [Authored] private ParentToChildDeeplinkHandlerConfig _parentToChildDeeplinkHandlerConfig = null!;
    [Authored] private LoginDeeplinkHandlerConfig _loginDeeplinkHandlerConfig = null!;

    private readonly CancellationTokenSource _cts = new();
    private readonly GameContext _context = new();
    private readonly Listening _listening = new();
    private ScreenViewController _screens = null!;
    private AppBackendRequester _requester = null!;
    private CloudAuthVornClient _cloudAuth = null!;
    private CloudDocumentDataManager _documents = null!;
    private PlayerAuthenticationHelper _playerAuthentication = null!;
    private VornDeeplinkSystem? _deeplinks;
    private SessionManager? _sessionManager;

    public static bool IsPresent => GameLoop.Current.Find<Bootstrap>() != null;

    private static EnvironmentData Environment => EnvironmentConfig.Current;
    private static BackendEnvironmentSetupData Backend => Environment.BackendEnvironmentSetupData;

    protected override void OnStarted()
    {
        RequestBehaviourVorn.OnUnauthorized += OnUnauthorized;
        _listening.To<StartNewSessionEvent>(HandleStartNewSessionEvent);
        _listening.To<RequestApplicationQuitEvent>(HandleRequestApplicationQuitEvent);
        _listening.To<GameProgressEvent>(HandleGameProgressEvent);
        _listening.To<WordActivityInteractionStartedEvent>(HandleWordActivityInteractionStartedEvent);
        _listening.To<WordActivityInteractionEvent>(HandleWordActivityInteractionEvent);
        Run().Forget();
    }

    protected override void OnRemoved()
    {
        RequestBehaviourVorn.OnUnauthorized -= OnUnauthorized;
        _listening.Dispose();
        if (_deeplinks != null)
            AppLinks.Unsubscribe(_deeplinks.HandleDeeplink);
        _cts.Cancel();
    }

    private async Task Run()
    {
        GameLoop.Current.Keep(this);
        KeepAcrossScenes(Entity);
        try
        {
            ReadBuildInformation();
            ShowSplash();
            BuildScreenServices();
            await GameLoop.Current.Get<GameServices>().Connect(_context.PopupViewController);
            ReportCrashes();
            ConnectBackend();
            await ConnectDatabase();
            await LoadConfiguration();
            BuildProfile();
            BuildAccount();
            BuildSignIn();
            BuildSessions();
            FillDeveloperConsole();
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            Log.Exception(exception);
            OfferAnotherStart(() => Run().Forget());
            return;
        }
        await RunAppStartItems();
    }

    private void ReadBuildInformation()
    {
        _context.BuildInfo = EnvironmentConfig.BuildInfo;
        _context.Clock = WallClock.Instance;
#if DEBUG
        // Families get a release build: a child would soon tap it open, and there a profile is removed at one press.
        if (Environment.Client.DebugWindowEnabled)
            DeveloperConsole.Current.Initialise();
#endif
        Log.Info($"Bootstrapping Nuvira version '{_context.BuildInfo.AsLongVersion}'");
        _context.AudioSettingsController = new(_audioSettingsConfigBuild, _audioSettingsConfigReference);
    }

    private void ShowSplash()
    {
        _screens = ScreenViewController.Instance;
        _screens.Construct(new OrientationHelper(new OrientationViewController(_orientationViewTemplate)));
        _screens.NavigateToTemplate(_appSplashScreenView, view => view.VersionText!.Text = _context.BuildInfo.AsLongVersion);
    }

    private void BuildScreenServices()
    {
        _context.Analytics = new(_attribution, Backend.AttributionUseDevEnvironment);
        _context.ParentSection = new();
        _context.ThinkingOverlayController = new(_thinkingOverlayTemplate);
        _context.PopupViewController = new(_screens, _popupViewTemplate);
        Browser.Unopened = address => _context.PopupViewController.OpenAcceptPopup(address.Scheme == Uri.UriSchemeMailto
            ? $"This computer has no mail program that the game can open. The address is<br><b>{address.UserInfo}@{address.Host}</b>"
            : "This computer has no browser that the game can open.", null);
        RequestBehaviourBase.Initialize(new AsyncErrorPopup(_context.ThinkingOverlayController, _context.PopupViewController), _context.ThinkingOverlayController);
    }

    /// <summary>As soon as there is somebody to tell.</summary>
    private void ReportCrashes()
    {
        SentryWrapper.SetupSentry(Environment.SentrySetupData, _context.BuildInfo);
        SentryWrapper.SetTag("longVersion", _context.BuildInfo.AsLongVersion);
        SentryWrapper.SetTag("isChromebook", PlatformDetectionUtilities.IsChromebook() ? "true" : "false");
        SentryWrapper.SetTag(ProjectAnalytics.DeviceTag, _context.Analytics.AnalyticsUserId);
    }

    private void ConnectBackend()
    {
        var settings = Environment.WebRequesterSettings;
        _context.Analytics.DeliverTo(Backend.GameServerUrl);
        _requester = new(_backendAppConfig.AppId.ToString(), _context.BuildInfo.AsAnalyticsVersion, Backend.GameServerUrl, settings.RequestTimeoutInSeconds, settings.EnableDebugMode);
        _context.AppBackend = AppBackend.Initialize(_requester, _cts.Token);
        FeatureFlagSystem.Load(_featureFlagConfig.GetFeatureFlagsForEnvironmentId(_context.BuildInfo.BuildEnvironmentData.EnvironmentId) ?? []);
        FeatureFlagSystem.UseLocalFlagsOnlyInDebugBuildAndEditor = _featureFlagConfig.DebugUseLocalFlagsOnly;
    }

    private async Task ConnectDatabase()
    {
        var app = await VornCloudStore.Initialize();
        _cloudAuth = CloudAuthVornClient.Initialize(_requester, app);
        _documents = CloudDocumentDataManager.Initialize(
            _backendAppConfig.StorageConfig.IdleTimeBeforeSave, Backend.LogLevel, _cloudAuth, app, Backend.EnableCloudStoreDataValidationMode);
        _context.FriendListStorage = _documents.FriendListStorage;
        _context.FriendListStorage.OnFriendAccepted += _context.Analytics.FriendSystem_FriendAccepted;
        _context.FriendListStorage.OnFriendRequestSent += _context.Analytics.FriendSystem_FriendRequested;
    }

    private async Task LoadConfiguration()
    {
        _context.GameConfigService = new(null);
        await _context.GameConfigService.LoadAsync(_gameConfigAssetReference);
        if (TestLab.Current.Scenario != null)
            _context.GameConfigService.Value.UseTestLabPlayTestConfig();
        _context.BenchmarkTool = new(_context.GameConfigService.Value);
        // The child will want to be there soon.
        Content.Current.ReadAhead(_context.GameConfigService.Value.StartingArea.BaseScene.Key ?? "");
        Content.Current.ReadAhead(GameSceneController.kSceneName);
    }

    private void BuildProfile()
    {
        WordEngineAssetManager.CreateSingleton(WordEngineAssetManagerConfig.DefaultConfig);
        var data = new ProfileDataController(_context.AppBackend, _cloudAuth, _documents);
        _context.ProfileController = new(_context.GameConfigService, _context.Clock, data, _context.AppBackend, _context.Analytics);
        _context.SessionCache = new();
    }

    private void BuildAccount()
    {
        _context.RemoteConfigSystem = new(_context.Analytics);
        _playerAuthentication = new(_context.AppBackend);
        _context.MobileNotificationBrain = _mobileNotificationBrain;
        _context.AccountController = new(
            _context.ProfileController, _context.Analytics, _cloudAuth, _documents.AccountStorage, _documents, _context.AppBackend, _playerAuthentication, _context.RemoteConfigSystem);
        _context.RateAppOverlayController = new(
            _rateAppOverlayTemplate, _context.AccountController, _context.ProfileController, _context.GameConfigService.Value.RateAppConfig, _context.BuildInfo.Version.AsShortVersion);
    }

    private void BuildSignIn()
    {
        var (context, schools) = (_context, _schoolsSignInProvidersConfig);
        var redirectUri = PlatformDetectionUtilities.IsIOSPlatform() ? context.AppBackend.GetAppleAuthURL() : Backend.DeeplinkRedirectURI;
        _deeplinks = new(Backend.DeeplinkLoggingEnabled);
        var clever = schools.CleverSignInSettings.Enabled ? new SchoolsServiceSignInController(schools.CleverSignInSettings, Backend.CleverClientId, redirectUri) : null;
        var wonde = schools.WondeSignInSettings.Enabled && !FeatureFlagSystem.IsEnabled(FeatureFlag.WondeDisabled)
            ? new SchoolsServiceSignInController(schools.WondeSignInSettings, Backend.WondeClientId, redirectUri) : null;
        var edlink = schools.EdLinkSignInSettings.Enabled ? new SchoolsServiceSignInController(schools.EdLinkSignInSettings, Backend.EdLinkClientId, redirectUri) : null;
        var schoolToken = schools.SchoolsServiceAuthTokenControllerSettings.Enabled ? new SchoolsAuthTokenSignInController(schools.SchoolsServiceAuthTokenControllerSettings) : null;

        context.SignInProviders = new(new(context.Analytics, context.AppBackend, context.PopupViewController), clever, wonde, edlink, context.GameConfigService.Value.OnboardingConfig);
        if (AppleSignInController.IsSupported)
            context.SignInProviders.SetAppleSignInController(new(context.PopupViewController, context.GameConfigService.Value.AccountManagementMessagesConfig, context.Analytics, context.AppBackend));
        context.ParentToChildDeeplinkHandler = new(_screens, _parentToChildDeeplinkHandlerConfig, context.AccountController, context.AppBackend, context.Analytics, redirectUri);
        context.DeeplinkBlocker = new();
        context.DeeplinkHandler = new(context, _deeplinks, _loginDeeplinkHandlerConfig, schoolToken);
    }

    private void BuildSessions() =>
        _sessionManager = new(new(_context, _screens, _context.PopupViewController), _screens, _context.PopupViewController, _context.ThinkingOverlayController);

    private void FillDeveloperConsole()
    {
        var console = DeveloperConsole.Current;
        if (!console.IsInitialised)
            return;
        AccountStateSystemInfo.AddInfo(console, _context.AccountController);
        console.AddInfo("Session", "Current time", () => _context.Clock.NowUtc.ToString(CultureInfo.CurrentCulture));
        console.AddInfo("Session", "Rovlex Day started at", () => _context.ProfileController.DailyActivities.DayStartedAtUtc?.ToString(CultureInfo.CurrentCulture) ?? "N/A");
        console.AddObject(new InitialProjectDebugOptions(_context.AccountController, _context.AppBackend, Backend.GameServerUrl, _context.SignInProviders));
        console.AddObject(new ABTestingOptions(ABTestingDebugView.Create(_context)));
        console.AddObject(new DeeplinkOptions(_context.DeeplinkHandler, _context.DeeplinkBlocker));
        console.AddInfo("Notifications", "HasAskedPermission", () => _mobileNotificationBrain.HasAskedPermission.ToString());
        console.AddInfo("Notifications", "AuthorizedToSendNotifications", () => _mobileNotificationBrain.AuthorizedToSendNotifications.ToString());
        FeatureFlagSystem.CreateFeatureFlagDebugInfoEntries(console);
        console.AddObject(new QuickOptions());
    }

    private async Task RunAppStartItems()
    {
        var account = _context.AccountController;
        IBootstrapItem[] items =
        [
            new AnalyticsBI(_context.Analytics, _attribution, _attributionConfig, Environment, account.IsLoggedIn ? account.AccountGuid : null),
            new CheckVersionBI(
                _context.BuildInfo.Version.AsShortVersion, _context.PopupViewController, _documents.VersionManifests, _checkVersionConfig, _context.Analytics, _context),
            new LocalDeviceDataVerificationBI(_context.AppBackend),
            new InitializeOnlineServicesBI(_playerAuthentication, _context.RemoteConfigSystem),
        ];
        try
        {
            if (!await new BootstrapContext().ExecuteAsync(new NullBootstrapProgressView(), items, _cts.Token))
            {
                OfferAnotherStart(() => RunAppStartItems().Forget());
                return;
            }
            _context.DeeplinkHandler.Start();
            AppLinks.Subscribe(_deeplinks!.HandleDeeplink);
            // Analytics, which hears of every reminder that is opened, has begun by now.
            _mobileNotificationBrain.ConstructBootStrap(_context.Analytics, _context.ProfileController, _context.AccountController);
            _sessionManager!.StartNewSession(new(_context.DeeplinkHandler.HasCachedDeeplinkData ? SessionActionType.Deeplink : SessionActionType.AppStart, null));
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            OfferAnotherStart(() => RunAppStartItems().Forget());
        }
    }

    /// <summary>Nobody shall be left alone with the splash.</summary>
    private void OfferAnotherStart(Action start)
    {
        if (!_cts.IsCancellationRequested)
            _context.PopupViewController?.OpenAcceptPopup("App encountered an unforeseen error.", start);
    }

    private void HandleStartNewSessionEvent(StartNewSessionEvent request)
    {
        Focus.Set(null);
        if (GameSceneController.Instance != null)
            Log.Info("GameSceneController active. Start new session will be handled by: RestartSessionState");
        else
            _sessionManager?.StartNewSession(request);
    }

    private void HandleRequestApplicationQuitEvent(RequestApplicationQuitEvent request) =>
        _context.PopupViewController.OpenQueryPopup(request.PopupConfig, () => GameLoop.Current.Quit("the player leaves"), null);

    private void HandleGameProgressEvent(GameProgressEvent progress) => _context.ProfileController?.ProgressReportGameEvents.LogEvent(progress);
    private void HandleWordActivityInteractionStartedEvent(WordActivityInteractionStartedEvent started) => _context.ProfileController?.WordEvents.StartWordActivity(started);
    private void HandleWordActivityInteractionEvent(WordActivityInteractionEvent answer) => _context.ProfileController?.WordEvents.RegisterWordInteraction(answer);

    /// <summary>The new session is asked for before the profile hears that its login has ended.</summary>
    private void OnUnauthorized()
    {
        new StartNewSessionEvent(SessionActionType.Unauthorized, null).Raise();
        if (_context.ProfileController is { IsLoaded: true } profile)
            profile.OnProfileUnauthorized();
    }
}
