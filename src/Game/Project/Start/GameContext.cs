/*
 * Holds the services in one object, so that code built later can take what it needs from there.
 * Bootstrap creates a single instance and assigns the services step by step in Run, so a service
 * is null, despite its non-nullable type, until its step has passed. When a failed start is run
 * again, the same instance stays and its fields are assigned anew.
 */
using Vorn.Core.VornBackend;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>
/// The services built once at start-up, for those who come later. Each subsystem that start-up builds adds its line.
/// </summary>
public sealed class GameContext
{
    public RuntimeBuildInformation BuildInfo = null!;
    public AccountController AccountController = null!;
    public ProfileController ProfileController = null!;
    public GameConfigService GameConfigService = null!;
    public ProjectAnalytics Analytics = null!;
    public PopupViewController PopupViewController = null!;
    public AudioSettingsController AudioSettingsController = null!;
    public ThinkingOverlayController ThinkingOverlayController = null!;
    public FriendListStorage FriendListStorage = null!;
    public RateAppOverlayController RateAppOverlayController = null!;
    public WallClock Clock = null!;
    public SessionCache SessionCache = null!;
    public AppBackend AppBackend = null!;
    public ParentSection ParentSection = null!;
    public RemoteConfigSystem RemoteConfigSystem = null!;
    public SignInProviders SignInProviders = null!;
    public MobileNotificationBrain MobileNotificationBrain = null!;
    public BenchmarkTool BenchmarkTool = null!;
    public ParentToChildDeeplinkHandler ParentToChildDeeplinkHandler = null!;
    /// <summary>
    /// Built with the sign-in services, but started only after the start-up items have succeeded.
    /// </summary>
    public LoginDeeplinkHandler DeeplinkHandler = null!;
    public DeeplinkBlocker DeeplinkBlocker = null!;

    /// <summary>Comes with the version check.</summary>
    public string? OnboardingVideoURL;
}
