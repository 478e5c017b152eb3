using Vorn.Core.Interaction;
using Vorn.Project.Messages;

namespace Vorn.Project;

/// <summary>Parts of the HUD that input modes show and hide together.</summary>
[Flags]
public enum HudVisibilityFlags { None = 0, Controls = 1, MenuButtons = 2, Info = 4, Inventory = 8, All = -1 }

/// <summary>
/// What the child sees while it plays. The view holds the widgets and hands them out; its own popups take it off the screen
/// as long as they are open.
/// </summary>
public sealed class HudView : ScreenView
{
    [Authored] private List<CanvasGroup> _safeAreaCanvasGroups = [];
    [Authored] private VirtualJoystick? _joystick;
    [Authored] private HudButton? _jumpButton;
    [Authored] private HudButton? _worldInteractionButton;
    [Authored] private SpeedHudView? _speed;
    [Authored] private IconValueView? _starIconValueView;
    [Authored] private TransitModeHudView? _transitMode;
    [Authored] private QuickTravelHudView? _quickTravelButton;
    [Authored] private QuickTravelHudView? _desktopQuickTravelHotkey;
    [Authored] private Entity? _profileButtonNotificationBubble;
    [Authored] private AnnouncementHudView? _announcements;
    [Authored] private FtueMessageHudView? _ftueMessage;
    [Authored] private FtueMessageHudView? _ftueMessageFullscreen;
    [Authored] private VornButton? _settings;
    [Authored] private MessageSystem? _messageSystem;
    [Authored] private DebugHudView? _debugHudView;
    [Authored] private Entity? _profileButtonNotificationBubbleDesktop;
    [Authored] private List<HudGroup> _hudGroups = [];
    [Authored] private FoodHudView? _food;
    [Authored] private FoodHudDesktopView? _foodDesktop;
    [Authored] private AbilitiesHudView? _abilities;
    [Authored] private Entity? _touchControls;
    [Authored] private Entity? _desktopControls;

    private PopupViewController? _popupViewController;

    [AuthoredRecord]
    public sealed class HudGroup
    {
        public HudVisibilityFlags Group;
        public List<Entity> HudItems = [];
    }

    public SpeedHudView Speed => _speed!;
    public VirtualJoystick JoyStick => _joystick!;
    public HudButton JumpButton => _jumpButton!;
    public HudButton WorldInteractionButton => _worldInteractionButton!;
    public TransitModeHudView TransitMode => _transitMode!;
    public QuickTravelHudView QuickTravelButton => _quickTravelButton!;
    public QuickTravelHudView DesktopQuickTravelHotkey => _desktopQuickTravelHotkey!;
    public AnnouncementHudView Annoucements => _announcements!;
    public FtueMessageHudView FtueMessage => _ftueMessage!;
    public FtueMessageHudView FtueMessageFullScreen => _ftueMessageFullscreen!;
    public MessageSystem MessageSystem => _messageSystem!;
    public VornButton Settings => _settings!;
    public DebugHudView DebugHudView => _debugHudView!;
    public FoodHudView Food => _food!;
    public FoodHudDesktopView FoodDesktop => _foodDesktop!;
    public AbilitiesHudView Abilities => _abilities!;

    /// <summary>Popups and messages opened here and not yet answered.</summary>
    public int NumberOfVisiblePopups { get; set; }

    public void Construct(PopupViewController popupViewController)
    {
        _popupViewController = popupViewController;
        _ftueMessage?.Construct();
    }

    public void OpenQueryPopup(PopupView? popup, string message, Action? onAccepted, Action? onDeclined, string? title = null, string acceptButtonText = "Yes",
        string declineButtonText = "No", AudioEvent? audio = null, Action<PopupView>? onStartedShowing = null)
    {
        TakeAway();
        _popupViewController!.OpenQueryPopup(message,
            () =>
            {
                MusicController.Instance?.StopAllVoice();
                Entity.SetActive(true);
                onAccepted?.Invoke();
                NumberOfVisiblePopups--;
            },
            () =>
            {
                MusicController.Instance?.StopAllVoice();
                onDeclined?.Invoke();
                Entity.SetActive(true);
                NumberOfVisiblePopups--;
            },
            title, acceptButtonText, declineButtonText, popup, audio, onStartedShowing);
    }

    public void OpenAcceptPopup(PopupView? popup, string message, Action? onAccepted, string? title = null, string acceptButtonText = "Ok",
        AudioEvent? audio = null, Action<PopupView>? onPreparedView = null)
    {
        TakeAway();
        _popupViewController!.OpenAcceptPopup(message,
            () =>
            {
                MusicController.Instance?.StopAllVoice();
                Entity.SetActive(true);
                onAccepted?.Invoke();
                NumberOfVisiblePopups--;
            },
            title, acceptButtonText, popup, audio, onPreparedView);
    }

    /// <param name="tapToContinueDelayOverride">Seconds; 0 or less for the bubble's own delay.</param>
    public void ShowMessage(string message, Entity? imageTemplate, Entity? iconTemplate, bool requireTapToContinue, bool isFullscreen,
        AudioEvent? voiceAudioEvent, Action? onTappedToContinue, float tapToContinueDelayOverride = -1, bool reverseAlignment = false)
    {
        SetSafeAreasVisibility(!isFullscreen);
        if (isFullscreen)
            FtueMessage.HideMessageImmediately();
        NumberOfVisiblePopups++;
        (isFullscreen ? FtueMessageFullScreen : FtueMessage).ShowMessage(message, imageTemplate, iconTemplate, requireTapToContinue, voiceAudioEvent,
            () =>
            {
                onTappedToContinue?.Invoke();
                NumberOfVisiblePopups--;
            },
            tapToContinueDelayOverride, reverseAlignment);
    }

    public void HideMessage()
    {
        FtueMessageFullScreen.HideMessage();
        FtueMessage.HideMessage();
        SetSafeAreasVisibility(true);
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

    public void RefreshMainMenuNotification(bool hasNotification)
    {
        _profileButtonNotificationBubble?.SetActive(hasNotification);
        _profileButtonNotificationBubbleDesktop?.SetActive(hasNotification);
    }

    public void ShowControls(Game.GameInput.PlatformInputType type)
    {
        _touchControls?.SetActive(type == Game.GameInput.PlatformInputType.Touch);
        _desktopControls?.SetActive(type == Game.GameInput.PlatformInputType.Keyboard);
    }

    public override void Shown()
    {
        _joystick?.ResetState();
        // A popup that another navigation swept away never answered.
        NumberOfVisiblePopups = 0;
        base.Shown();
    }

    private void TakeAway()
    {
        NumberOfVisiblePopups++;
        Entity.SetActive(false);
    }

    private void SetSafeAreasVisibility(bool visible)
    {
        foreach (var area in _safeAreaCanvasGroups)
            area.Alpha = visible ? 1 : 0;
    }
}
