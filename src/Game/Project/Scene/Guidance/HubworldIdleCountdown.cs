using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>When the hub offers a child that starts nothing a trip.</summary>
public sealed class HubworldIdleCountdownConfig : Asset
{
    [Authored] public FtueId? FtueCompleteId;
    [Authored] public bool ShowOnlyOncePerSession;

    /// <summary>A "no" counts until the next visit, or until a door opens.</summary>
    [Authored] public bool ShowPopupOncePerAreaLoad;
    [Authored] public float DurationInSeconds = 3;
    [Authored] public float DurationInSecondsInEditor = 300;
    [Authored] public float GracePeriodDurationInSeconds = 1;
}

/// <summary>
/// Offers a child that wanders about the hub a trip to one of the areas that are open to it. Only time on the ground counts, so
/// the question never comes in the middle of a jump.
/// </summary>
public sealed class HubworldIdleCountdown : Component
{
    [Authored] private HudView _hud = null!;
    [Authored] private HubworldIdleCountdownConfig _config = new();
    [Authored] private PopupView? _popupViewReference;

    /// <summary>{0} is the place.</summary>
    [Authored] private string _popupMessage = "{0}";
    [Authored] private string _acceptButtonText = "Yes";
    [Authored] private string _cancelButtonText = "No";

    private readonly DurationTimer _timer = new(45);
    private readonly DurationTimer _gracePeriodTimer = new(1);
    private List<AreaConfig> _teleportableAreas = [];
    private bool _paused;
    private bool _isDisplayingPopup;
    private bool _hasShownPopupThisSession;
    private bool _hasShownPopupToPlayerDuringThisAreaLoadAndPlayerDeclined;
    private bool _isNightTime;
    private bool _inHub;
    private bool _isDebugDisabled;
    private GameScene _scene = null!;
    private ActivitySystem _activities = null!;

    private bool IsSilent => _isDebugDisabled
        || _isDisplayingPopup || _hud.NumberOfVisiblePopups > 0 || ScreenViewController.Instance.ActivePopupsCount > 0 || _teleportableAreas.Count == 0 || _isNightTime || !_inHub
        // A lap round the town is under way.
        || _activities.RequiresCustomQuickTravelHandling
        // Who is being taught to ride can't walk, and in another place nobody would say why.
        || !_scene.Input.IsInputEnabled(GameInput.DisabledInput.Movement)
        || _scene.Config.PlayTestConfig is { Enabled: true, HubworldIdleCountdownDisabled: true } || !_scene.Pawn.Motor.Grounded || _scene.Pawn.Motor.IsGrinding
        // On the ferry there is nothing to start.
        || _scene.Pawn.Motor.IsCarried
        || _config.ShowPopupOncePerAreaLoad && _hasShownPopupToPlayerDuringThisAreaLoadAndPlayerDeclined
        || _config.ShowOnlyOncePerSession && _hasShownPopupThisSession
        || _config.FtueCompleteId is { IsCompleted: false };

    public void Construct(GameScene scene, ActivitySystem activities) => (_scene, _activities) = (scene, activities);

    public void OnEnteredHub(Area loadedArea, bool isHub, bool isNightTime)
    {
        // It counts once the child plays: what is told on arrival may take its time.
        (Enabled, _inHub, _isNightTime, _isDisplayingPopup) = (false, isHub, isNightTime, false);
        _hasShownPopupToPlayerDuringThisAreaLoadAndPlayerDeclined = false;
        BuildAreaList(loadedArea);
        ResetTimers();
    }

    public void EnteredPlayingState(bool entered)
    {
        Enabled = entered;
        _gracePeriodTimer.Reset();
        // Whoever took the screen meanwhile swept the question away.
        _isDisplayingPopup = false;
    }

    public void OnUnlockedDoor(Area currentArea)
    {
        BuildAreaList(currentArea);
        _hasShownPopupToPlayerDuringThisAreaLoadAndPlayerDeclined = false;
    }

    public void Debug_Disable_HubIdle(bool disabled) => _isDebugDisabled = disabled;

    protected override void OnPause(bool paused) => _paused = paused;

    protected override void OnFrame()
    {
        if (IsSilent)
            return;
        if (_timer.HasElapsed)
        {
            if (_gracePeriodTimer.HasElapsed)
            {
                ResetTimers();
                ShowPopup();
            }
            if (!_paused)
                _gracePeriodTimer.UpdateTimer();
        }
        if (!_paused)
            _timer.UpdateTimer();
    }

    private void ResetTimers()
    {
        _timer.Reset(_config.DurationInSeconds);
        _gracePeriodTimer.Reset(_config.GracePeriodDurationInSeconds);
    }

    /// <summary>What the open doors lead to, and where something is left to win back.</summary>
    private void BuildAreaList(Area area) => _teleportableAreas =
    [
        .. area.UnlockedZones.SelectMany(static zone => zone.AreaDoors)
            .Where(static door => door.Unlocked && !door.IsLevelProgressionCompleted && door.TargetArea.ProgressionConfig?.AmountOfProgressRequiredToCompleteArea > 0)
            .Select(static door => door.TargetArea),
    ];

    private void ShowPopup()
    {
        Log.Info("HubworldIdleCountdown: ShowPopup");
        (_hasShownPopupThisSession, _isDisplayingPopup) = (true, true);
        var area = RandomUtilities.RandomElement(_teleportableAreas);
        // The popup speaks for itself, so the HUD knows of no voice to make way for.
        VoiceOverAudioController.SilenceEverybody();
        _hud.OpenQueryPopup(
            _popupViewReference, _popupMessage.Replace("{0}", area.PrettyName),
            () =>
            {
                _isDisplayingPopup = false;
                _scene.Analytics.PacingPopupResult(PacingPopupShown.HubworldIdle, PacingPopupAction.Accepted, area.Id);
                _activities.AutoStartNextActivity(area, null, AreaEnteredAction.HubworldIdleCountdown);
            },
            () =>
            {
                (_isDisplayingPopup, _hasShownPopupToPlayerDuringThisAreaLoadAndPlayerDeclined) = (false, true);
                _scene.Analytics.PacingPopupResult(PacingPopupShown.HubworldIdle, PacingPopupAction.Declined, area.Id);
            },
            "", _acceptButtonText, _cancelButtonText, null,
            popup =>
            {
                _scene.Input.TriggerUIActionGracePeriod(0.5f);
                popup.Get<HubworldIdleCountdownPopupViewModule>()?.PopulateActivityView(area, _activities.GetNextActivityForAreaOrNull(area));
                _scene.Analytics.PacingPopupShown(PacingPopupShown.HubworldIdle, area.Id);
            });
    }
}

/// <summary>Shows in the question where the trip would go.</summary>
public sealed class HubworldIdleCountdownPopupViewModule : Component
{
    [Authored] private SpriteLoaderAsync? _spriteLoader;
    [Authored] private Transform _activityProgressViewParent = null!;

    public void PopulateActivityView(AreaConfig area, IActivity? next)
    {
        LevelDoorProgress.Show(area, next, _activityProgressViewParent);
        LevelDoorProgress.ShowTeaser(area, _spriteLoader);
        ObjectUtilities.RebuildUiLayout(_activityProgressViewParent.Entity);
        ObjectUtilities.RebuildUiLayout(Entity);
    }
}
