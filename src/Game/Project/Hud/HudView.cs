using System.Collections;
using Vorn.Core.Interaction;
using Vorn.Project.Messages;
using Vorn.Project.Pawn;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Parts of the HUD that input modes show and hide together.</summary>
[Flags]
public enum HudVisibilityFlags { None = 0, Controls = 1, MenuButtons = 2, Info = 4, Inventory = 8, All = -1 }

/// <summary>
/// What the child sees while it plays. The view holds the widgets and hands them out; its own popups take it off the screen
/// as long as they are open.
/// </summary>
public sealed partial class HudView : ScreenView, IProfileSwitchHandler
{
    [Authored] private List<CanvasGroup> _safeAreaCanvasGroups = [];
    [Authored] private VirtualJoystick? _joystick;
    [Authored] private HudButton? _jumpButton;
    [Authored] private WorldInteractionHudButton? _worldInteractionButton;
    [Authored] private WorldInteractionHudButton? _worldInteractionHotkey;
    [Authored] private SpeedHudView? _speed;
    [Authored] private IconValueView? _starIconValueView;
    [Authored] private TransitModeHudView? _transitMode;
    [Authored] private QuickTravelHudView? _quickTravelButton;
    [Authored] private QuickTravelHudView? _desktopQuickTravelHotkey;
    [Authored] private Entity? _profileButtonNotificationBubble;
    [Authored] private AnnouncementHudView? _announcements;
    [Authored] private FtueMessageHudView? _ftueMessage;
    [Authored] private FtueMessageHudView? _ftueMessageFullscreen;

    /// <summary>How many seconds a remark can still be read once its voice has ended.</summary>
    [Authored] private float _remarkLingerTime = 3;

    /// <summary>Seconds until a lesson that nobody follows is said again.</summary>
    [Authored] private float _lessonPause = 15;

    /// <summary>Seconds until who comes back to a place is told the same again.</summary>
    [Authored] private float _toldPause = 60;
    [Authored] private VornButton? _settings;
    [Authored] private List<VornButton> _mainMenuButtons = [];
    [Authored] private ProfileCurrencyBalanceWidget? _coinsBalanceWidget;
    [Authored] private ProfileCurrencyBalanceWidget? _seasonalCurrencyBalance;
    [Authored] private MessageSystem? _messageSystem;
    [Authored] private Entity? _roomForStarBar;
    [Authored] private DebugHudView? _debugHudView;
    [Authored] private Entity? _profileButtonNotificationBubbleDesktop;
    [Authored] private List<HudGroup> _hudGroups = [];
    [Authored] private FoodHudView? _food;
    [Authored] private FoodHudDesktopView? _foodDesktop;
    [Authored] private AbilitiesHudView? _abilities;
    [Authored] private AssignmentsHudWidget? _assignmentsHudWidget;
    [Authored] private Entity? _touchControls;
    [Authored] private Entity? _desktopControls;

    private readonly HashSet<FtueMessageHudView> _waitingForTap = [];
    private double _saidUntil;

    /// <summary>None when something has cut it short.</summary>
    private AudioEvent? _lastSaid;

    /// <summary>Until when nobody has to be told it again.</summary>
    private readonly Dictionary<AudioEvent, double> _toldUntil = [];

    /// <summary>What happens once a message is said: it goes, or its voice comes again.</summary>
    private Routine? _followUp;
    private ProfileController? _profileController;
    private NotificationController? _notificationController;
    private FriendListStorage? _friendListStorage;
    private PopupViewController? _popupViewController;

    [AuthoredRecord]
    public sealed class HudGroup
    {
        public HudVisibilityFlags Group;
        public List<Entity> HudItems = [];
    }

    /// <summary>Its bubble may be gone already: the child has run on, and still listens.</summary>
    public bool IsSayingSomething => Time.Now < _saidUntil;

    public SpeedHudView Speed => _speed!;
    public VirtualJoystick JoyStick => _joystick!;
    public HudButton JumpButton => _jumpButton!;
    public WorldInteractionHudButton WorldInteractionButton => _worldInteractionButton!;
    public WorldInteractionHudButton WorldInteractionDesktopHotkey => _worldInteractionHotkey!;

    /// <summary>The one that is on the screen.</summary>
    public WorldInteractionHudButton CurrentWorldInteraction => GameInput.DesktopModeEnabled ? WorldInteractionDesktopHotkey : WorldInteractionButton;
    public TransitModeHudView TransitMode => _transitMode!;
    public QuickTravelHudView QuickTravelButton => _quickTravelButton!;
    public QuickTravelHudView DesktopQuickTravelHotkey => _desktopQuickTravelHotkey!;
    public AnnouncementHudView Annoucements => _announcements!;
    public FtueMessageHudView FtueMessage => _ftueMessage!;
    public FtueMessageHudView FtueMessageFullScreen => _ftueMessageFullscreen!;
    public MessageSystem MessageSystem => _messageSystem!;
    public VornButton Settings => _settings!;
    public IReadOnlyList<VornButton> MainMenuButtons => _mainMenuButtons;
    public DebugHudView DebugHudView => _debugHudView!;
    public FoodHudView Food => _food!;
    public FoodHudDesktopView FoodDesktop => _foodDesktop!;
    public AbilitiesHudView Abilities => _abilities!;

    /// <summary>For children of a class.</summary>
    public AssignmentsHudWidget AssignmentsHudWidget => _assignmentsHudWidget!;

    /// <summary>Popups and messages opened here and not yet answered.</summary>
    public int NumberOfVisiblePopups { get; set; }

    public void Construct(
        ProfileController? profileController, NotificationController? notificationController, FriendListStorage? friendListStorage, PopupViewController popupViewController)
    {
        (_profileController, _notificationController, _friendListStorage, _popupViewController) = (profileController, notificationController, friendListStorage, popupViewController);
        _ftueMessage?.Construct();
    }

    public void OpenQueryPopup(PopupView? popup, string message, Action? onAccepted, Action? onDeclined, string? title = null, string acceptButtonText = "Yes",
        string declineButtonText = "No", AudioEvent? audio = null, Action<PopupView>? onStartedShowing = null)
    {
        MakeWayFor(audio);
        _popupViewController!.OpenQueryPopup(message, Accepted(onAccepted),
            () =>
            {
                MusicController.Instance?.StopAllVoice();
                onDeclined?.Invoke();
                Entity.SetActive(true);
                NumberOfVisiblePopups--;
            },
            title, acceptButtonText, declineButtonText, popup, audio, Counted(onStartedShowing));
    }

    public void OpenAcceptPopup(PopupView? popup, string message, Action? onAccepted, string? title = null, string acceptButtonText = "Ok",
        AudioEvent? audio = null, Action<PopupView>? onPreparedView = null)
    {
        MakeWayFor(audio);
        _popupViewController!.OpenAcceptPopup(message, Accepted(onAccepted), title, acceptButtonText, popup, audio, Counted(onPreparedView));
    }

    /// <param name="tapToContinueDelayOverride">Seconds; 0 or less for the bubble's own delay.</param>
    public void ShowMessage(string message, Entity? imageTemplate, Entity? iconTemplate, bool requireTapToContinue, bool isFullscreen,
        AudioEvent? voiceAudioEvent, Action? onTappedToContinue, float tapToContinueDelayOverride = -1, bool reverseAlignment = false)
    {
        _followUp?.Stop();
        var bubble = isFullscreen ? FtueMessageFullScreen : FtueMessage;
        SetSafeAreasVisibility(!isFullscreen);
        if (isFullscreen)
            FtueMessage.HideMessageImmediately();
        // The bubble forgets a step that still waits for its tap.
        if (_waitingForTap.Remove(bubble))
            NumberOfVisiblePopups--;
        NumberOfVisiblePopups++;
        if (requireTapToContinue)
            _waitingForTap.Add(bubble);
        // A lesson comes with a sign of what to do, and stays until that is done. A remark would hide what it speaks of.
        var isRemark = !requireTapToContinue && iconTemplate == null;
        // Who runs in and out of a place can read its words each time, but isn't told them each time.
        var isTold = !requireTapToContinue && voiceAudioEvent != null && Time.Now < _toldUntil.GetValueOrDefault(voiceAudioEvent);
        bubble.ShowMessage(message, imageTemplate, iconTemplate, requireTapToContinue, isTold ? null : voiceAudioEvent,
            () =>
            {
                if (_waitingForTap.Remove(bubble) && isFullscreen)
                    SetSafeAreasVisibility(true);
                onTappedToContinue?.Invoke();
                NumberOfVisiblePopups--;
            },
            tapToContinueDelayOverride, reverseAlignment);
        var voiceSeconds = voiceAudioEvent?.GetClip()?.Clip?.Length ?? 0;
        // A tap ends the voice as well.
        if (!isTold)
        {
            ForgetCutShort();
            (_lastSaid, _saidUntil) = (voiceAudioEvent, requireTapToContinue ? 0 : Time.Now + voiceSeconds);
            if (voiceAudioEvent != null && !requireTapToContinue)
                _toldUntil[voiceAudioEvent] = _saidUntil + _toldPause;
        }
        _followUp = Routine.Run(isRemark ? HideOnceSaid(voiceSeconds) : SayAgain(bubble, voiceAudioEvent));
    }

    public void HideMessage()
    {
        _followUp?.Stop();
        FtueMessageFullScreen.HideMessage();
        FtueMessage.HideMessage();
        SetSafeAreasVisibility(true);
    }

    /// <summary>What is said lies at the upper edge, where it hides least, and below the bar of the day's stars while that is shown.</summary>
    public void MakeRoomForStarBar(bool isShown) => _roomForStarBar?.SetActive(isShown);

    public void ShowCoinsBalance()
    {
        Log.Info("Hud now showing coins");
        _seasonalCurrencyBalance!.Entity.SetActive(false);
        _coinsBalanceWidget!.Entity.SetActive(true);
    }

    public void ShowSeasonalCurrencyBalance(CurrencyConfig seasonCurrencyConfig)
    {
        Log.Info("Hud now showing seasonal currency");
        if (_seasonalCurrencyBalance!.IsInitialized && _seasonalCurrencyBalance.Currency != seasonCurrencyConfig)
            _seasonalCurrencyBalance = _seasonalCurrencyBalance.ReplaceByNew();
        if (!_seasonalCurrencyBalance.IsInitialized)
            _seasonalCurrencyBalance.Initialize(seasonCurrencyConfig);
        _seasonalCurrencyBalance.Entity.SetActive(true);
        _coinsBalanceWidget!.Entity.SetActive(false);
    }

    /// <summary>A group is meant when all of its flags are among the given ones.</summary>
    public void SetActiveHudGroups(bool value, HudVisibilityFlags hudGroups)
    {
        foreach (var group in _hudGroups)
            if ((group.Group & ~hudGroups) == 0)
                foreach (var item in group.HudItems)
                    if (Alive(item))
                        item.SetActive(value);
                    else
                        Log.Warning($"Missing reference in HUD group {group.Group}", this);
    }

    public void RefreshStarCount(int currentStars) => _starIconValueView!.SetAmount(currentStars);

    public void RefreshMainMenuNotification()
    {
        var hasNews = _notificationController is { HasMainMenuNotification: true };
        _profileButtonNotificationBubble?.SetActive(hasNews);
        _profileButtonNotificationBubbleDesktop?.SetActive(hasNews);
    }

    public void ShowControls(GameInput.PlatformInputType type)
    {
        _touchControls?.SetActive(type == GameInput.PlatformInputType.Touch);
        _desktopControls?.SetActive(type == GameInput.PlatformInputType.Keyboard);
        _assignmentsHudWidget?.SetIsDesktopMode(type == GameInput.PlatformInputType.Keyboard);
    }

    private IEnumerator HideOnceSaid(float voiceSeconds)
    {
        yield return Wait.Seconds(voiceSeconds + _remarkLingerTime);
        HideMessage();
    }

    /// <summary>Who can't read and wasn't listening has nothing but the voice. It gets rarer: nobody is to be nagged.</summary>
    private IEnumerator SayAgain(FtueMessageHudView bubble, AudioEvent? voice)
    {
        for (var pause = _lessonPause; ; pause *= 2)
        {
            // While a word or its meaning is told, it waits: two voices at once are none.
            for (var seen = 0f; seen < pause; seen += Entity.ActiveInScene && VoiceOverAudioController.Instance is not { IsPlayingAudio: true } ? Time.Delta : 0)
                yield return null;
            if (!bubble.IsShowing)
                yield break;
            voice?.PlayOneShot();
        }
    }

    /// <summary>The HUD leaves the screen, for another one or for a popup of its own.</summary>
    public event Action? OnDeactivated;

    protected override void OnDisabled()
    {
        ForgetCutShort();
        OnDeactivated?.Invoke();
    }

    /// <summary>The next child hasn't been told anything.</summary>
    public void ResetNonPersistedRuntimeState() => _toldUntil.Clear();

    private void ForgetCutShort()
    {
        if (!IsSayingSomething || _lastSaid == null)
            return;
        _toldUntil.Remove(_lastSaid);
        _lastSaid = null;
    }

    protected override void OnRemoved() => _followUp?.Stop();

    public override void Shown()
    {
        _joystick?.ResetState();
        RefreshMainMenuNotification();
        if (_profileController != null)
        {
            RefreshStarCount(_profileController.CollectedStarCount);
            _profileController.OnWordStarCountChanged += RefreshStarCount;
            _notificationController!.OnMainMenuNoticationChanged += OnNewsChanged;
            _friendListStorage!.OnFriendViewNotificationDataUpdate += RefreshMainMenuNotification;
        }
        base.Shown();
    }

    public override void Hidden()
    {
        if (_profileController != null)
        {
            _profileController.OnWordStarCountChanged -= RefreshStarCount;
            _notificationController!.OnMainMenuNoticationChanged -= OnNewsChanged;
            _friendListStorage!.OnFriendViewNotificationDataUpdate -= RefreshMainMenuNotification;
        }
        base.Hidden();
    }

    private void OnNewsChanged(bool hasNews) => RefreshMainMenuNotification();

    private void MakeWayFor(AudioEvent? voice)
    {
        if (voice != null)
            VoiceOverAudioController.SilenceEverybody();
        NumberOfVisiblePopups++;
        Entity.SetActive(false);
    }

    private Action Accepted(Action? onAccepted) => () =>
    {
        MusicController.Instance?.StopAllVoice();
        Entity.SetActive(true);
        onAccepted?.Invoke();
        NumberOfVisiblePopups--;
    };

    /// <summary>A popup that another screen sweeps away is gone as well, though nobody has answered.</summary>
    private Action<PopupView> Counted(Action<PopupView>? fill) => popup =>
    {
        PopupViewController.WhenUnanswered(popup, () => NumberOfVisiblePopups--);
        fill?.Invoke(popup);
    };

    private void SetSafeAreasVisibility(bool visible)
    {
        foreach (var area in _safeAreaCanvasGroups)
            area.Alpha = visible ? 1 : 0;
    }
}
