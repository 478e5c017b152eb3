using static Vorn.Project.MobileNotification;
using Stub = Vorn.Project.Storage.MobileNotificationDynamicData.MobileNotificationStub;

namespace Vorn.Project;

public enum MobileNotificationPermissionRequestType { PermissionRequested, PermissionGranted, PermissionDenied }

/// <summary>The one way by which a reminder reaches the device: it asks whether the family wants it, and whether the device lets it.</summary>
public sealed class MobileNotificationBrain : Component
{
    private const string kHasAskedPermissionKey = "HasAskedNotificationPermission";
    private const string kAuthorizedToSendNotificationsKey = "AuthorizedToSendNotificationsKey";
    private const string LogPrefix = "MobileNotificationBrain: ";

    [Authored] public MobileNotificationStorageConfig MobileNotificationStorageConfig = new();

    /// <summary>Of those that are chosen each day; come-back reminders are extra.</summary>
    [Authored] public int MaxNotificationToSendPerDay = 2;

    /// <summary>The window has come to the front, at this local time.</summary>
    [Authored] public Hook<DateTime> OnPlayerStartedPlaying = new();

    /// <summary>The child has turned to another window.</summary>
    [Authored] public Hook<DateTime> OnPlayerStoppedPlaying = new();

    /// <summary>Somebody followed a reminder into the game. Only its identifier is known.</summary>
    [Authored] public Hook<ScheduleMobileNotificationEvent> OnNotificationClicked = new();

    private readonly Queue<ScheduleMobileNotificationEvent> _beforeReceivedPermissionPendingNotificationQueue = [];
    private readonly INotificationAPI _notificationPlatform = new MobileNotificationPlatformDesktop();
    private readonly Listening _listening = new();
    private ProjectAnalytics _analytics = null!;
    private ProfileController _profileController = null!;
    private AccountController _accountController = null!;
    private bool _isPlaying;

    public enum NotificationChannel { Game, ParentInsights, ChildReminders, News, Updates }

    public MobileNotificationEventResolver NotificationEventResolver { get; } = new();
    public MobileNotificationStateResolver NotificationStateResolver { get; } = new();
    public MobileNotificationPlaceholders Placeholders { get; } = new();

    /// <summary>None before the first game scene.</summary>
    public MobileNotificationController? NotificationController { get; private set; }

    public bool HasAskedPermission
    {
        get => Preferences.GetInt(kHasAskedPermissionKey) != 0;
        private set => Preferences.Set(kHasAskedPermissionKey, value ? 1 : 0);
    }

    public bool AuthorizedToSendNotifications
    {
        get => Preferences.GetInt(kAuthorizedToSendNotificationsKey) != 0;
        private set => Preferences.Set(kAuthorizedToSendNotificationsKey, value ? 1 : 0);
    }

    public string ProfileGuid => _profileController.ProfileGuidOrNull ?? "";

    public bool HasCompletedPopQuizToday =>
        _profileController is { IsLoaded: true, WordActivities: { HasDailyActivities: true, HasCompletedPopQuizToday: true } };

    /// <summary>What the device's own clock shows: it is the one that rings.</summary>
    internal static DateTime Now => GameLoop.Current.Clock.GetLocalNow().DateTime;

    public void ConstructBootStrap(ProjectAnalytics analytics, ProfileController profileController, AccountController accountController)
    {
        (_analytics, _profileController, _accountController) = (analytics, profileController, accountController);
        _listening.To<ScheduleMobileNotificationEvent>(HandleMobileNotification);
        _listening.To<MobileNotificationState>(NotificationStateResolver.HandleMobileNotificationState);
        _listening.To<MobileNotificationEvent>(HandleMobileNotificationGameEvent);
        accountController.OnReminderWishesChanged += CancelUnwanted;
        _notificationPlatform.Initialize(this);
    }

    public void ConstructGameSceneController(WordActivityController wordActivityController, AreaOrderSystem areaOrderSystem)
    {
        Placeholders.Construct(_profileController, areaOrderSystem, wordActivityController);
        NotificationController = new(this, _profileController);
        // Before new ones are planned: these take over the names of the former.
        Notifications.OpenPressed();
        StartPlaying();
    }

    /// <summary>With each session another family may have come.</summary>
    public void FollowWishes()
    {
        // A parent may have switched some off on another device.
        CancelUnwanted();
        // What the parent wants was said on the family's first device; nobody asks on the others.
        if (IsWanted(new()))
            RequestPermission(static _ => { });
    }

    /// <summary>Drops what nobody wants, what is too late and what the device doesn't allow; keeps it while the device hasn't been asked.</summary>
    public void HandleMobileNotification(ScheduleMobileNotificationEvent notification)
    {
        if (!IsWanted(notification) || notification.DeliveryAt < Now)
            return;
        if (!HasAskedPermission)
        {
            Log.Info($"{LogPrefix}Added notification to pending queue - HasAskedPermission: False");
            _beforeReceivedPermissionPendingNotificationQueue.Enqueue(notification);
            return;
        }
        if (!AuthorizedToSendNotifications)
        {
            _beforeReceivedPermissionPendingNotificationQueue.Clear();
            return;
        }
        if (notification.identifier.Length > 0)
            _analytics.MobileNotificationSent(notification.identifier);
        _notificationPlatform.SendNotification(notification);
    }

    public void CancelNotification(string id) => _notificationPlatform.CancelNotification(id);

    /// <summary>Asks the device once.</summary>
    /// <param name="callback">Hears the answer; true when it was asked before, whatever was answered then.</param>
    public void RequestPermission(Action<bool> callback)
    {
        if (HasAskedPermission)
            callback(true);
        else
            Ask(callback).Forget();
    }

    public void DeclineNotifications()
    {
        (HasAskedPermission, AuthorizedToSendNotifications) = (true, false);
        _analytics.MobileNotificationPermissionRequest(MobileNotificationPermissionRequestType.PermissionDenied);
    }

    /// <param name="identifier">None when the reminder had no name.</param>
    public void PlayerClickedOnNotification(string? identifier)
    {
        if (_profileController is { IsLoaded: true })
            _profileController.MobileNotifications.SetMobileNotificationProfileData(
                _profileController.MobileNotifications.GetMobileNotificationProfileData().Select(stub => Judge(stub, identifier)));
        if (!string.IsNullOrEmpty(identifier))
            _analytics.MobileNotificationOpened(identifier);
        OnNotificationClicked.Raise(new() { identifier = identifier ?? "" });
    }

    /// <summary>What is remembered about each kind of reminder.</summary>
    public Stub[] GetMobileNotificationDynamicallyPersistantData() =>
        _profileController.IsLoaded ? _profileController.MobileNotifications.GetMobileNotificationProfileData() : [];

    public void SetMobileNotificationDynamicallyPersistantData(Stub stub) => _profileController.MobileNotifications.SetSingleMobileNotificationProfileData(stub);

    protected override void OnFocus(bool focused)
    {
        (focused ? OnPlayerStartedPlaying : OnPlayerStoppedPlaying).Raise(Now);
        if (focused)
            StartPlaying();
        else
            StopPlaying();
    }

    protected override void OnQuit()
    {
        if (_profileController is { IsLoaded: true } && !HasCompletedPopQuizToday)
            new MobileNotificationEvent
            {
                Type = MobileNotificationEvent.EventTypes.ClosedAppWithoutCompletingThePopQuiz,
                ClosedAppWithoutCompletingThePopQuiz = true,
            }.Raise();
        // A window can be closed while it is looked at.
        StopPlaying();
    }

    protected override void OnRemoved()
    {
        _listening.Dispose();
        _notificationPlatform.Dispose();
    }

    private void HandleMobileNotificationGameEvent(MobileNotificationEvent report)
    {
        if (!_profileController.IsLoaded)
            return;
        NotificationEventResolver.HandleMobileNotificationGameEvent(report, ProfileGuid);
        // One that nobody could show yet would ask to save what is lost by now.
        if (report.Type is not (MobileNotificationEvent.EventTypes.DailystreakAtRisk or MobileNotificationEvent.EventTypes.DailystreakLost)
            || MobileNotificationStorageConfig.GetNotificationFromId("DailyStreakAtRisk") is not { } reminder)
            return;
        if (report.DailystreakAtRisk)
            reminder.Raise(this, _profileController.DailyStreak.StreakExpirationDate.AddDays(-1));
        else
            reminder.CancelAllScheduledNotifications(this);
    }

    private void StartPlaying()
    {
        if (_isPlaying || NotificationController == null)
            return;
        _isPlaying = true;
        MobileNotificationTimePredictor.PlayerStartedPlayingAt(Now);
        NotificationController.OnPlayerStartedPlaying();
    }

    private void StopPlaying()
    {
        if (_isPlaying)
            NotificationController!.OnPlayerStoppedPlaying();
        _isPlaying = false;
    }

    /// <summary>Who switched the child's reminders off gets none of them, whatever else is on.</summary>
    private bool IsWanted(ScheduleMobileNotificationEvent notification)
    {
        var (parents, children) = (_accountController.GetNotificationsInsightsForParentsEnabled(), _accountController.GetNotificationsRemindersForChildrenEnabled());
        return (notification.MobileNotification?.TargetAudience, notification.Channel) switch
        {
            (NotificationTarget.Parent, _) or (null, NotificationChannel.ParentInsights) => parents,
            (NotificationTarget.Child, _) or (null, NotificationChannel.ChildReminders) => children,
            _ => parents || children,
        };
    }

    /// <summary>What is planned already would still come tomorrow.</summary>
    private void CancelUnwanted()
    {
        foreach (var channel in Enum.GetValues<NotificationChannel>())
            if (!IsWanted(new() { Channel = channel }))
                _notificationPlatform.CancelChannel(channel);
    }

    private async Task Ask(Action<bool> callback)
    {
        _analytics.MobileNotificationPermissionRequest(MobileNotificationPermissionRequestType.PermissionRequested);
        HasAskedPermission = true;
        AuthorizedToSendNotifications = await _notificationPlatform.RequestPermission();
        _analytics.MobileNotificationPermissionRequest(
            AuthorizedToSendNotifications ? MobileNotificationPermissionRequestType.PermissionGranted : MobileNotificationPermissionRequestType.PermissionDenied);
        SubmitPreInitializedNotificationQueue();
        callback(AuthorizedToSendNotifications);
    }

    /// <summary>Each is judged anew, and may come back into the queue.</summary>
    private void SubmitPreInitializedNotificationQueue()
    {
        var waiting = _beforeReceivedPermissionPendingNotificationQueue.ToArray();
        _beforeReceivedPermissionPendingNotificationQueue.Clear();
        foreach (var notification in waiting)
            HandleMobileNotification(notification);
    }

    /// <summary>What was opened counts for more from now on, everything else for less.</summary>
    private Stub Judge(Stub stub, string? opened)
    {
        var isOpened = !string.IsNullOrEmpty(opened) && stub.AssetID.Contains(opened, StringComparison.Ordinal);
        var impact = isOpened ? Math.Max(stub.ImpactPoints, MobileNotificationStorageConfig.GetNotificationFromId(stub.AssetID)?.ImpactPoints ?? 0) + 1 : stub.ImpactPoints - 1;
        stub.ImpactPoints = Math.Clamp(impact, 0, kMaxImpact);
        if (isOpened && stub is { IsUrgent: true, CountUrgentsRaised: > 0 })
            stub.CountUrgentsRaised--;
        return stub;
    }
}
