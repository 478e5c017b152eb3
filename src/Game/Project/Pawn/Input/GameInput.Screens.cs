namespace Vorn.Project.Pawn;

/// <summary>Keys and gamepad for what lies over the game, and what that switches off below.</summary>
public sealed partial class GameInput
{
    [Authored] private InputAction _onAcceptUI = null!;
    [Authored] private InputAction _onGoBackUI = null!;

    /// <summary>The gamepad's button that says yes is also the one that jumps.</summary>
    [Authored] private InputAction _onAcceptUIByJump = null!;

    /// <summary>Who pressed E to talk goes on with it. Elsewhere it would answer questions and buy things unread.</summary>
    [Authored] private InputAction _onGoOnTalking = null!;

    private ScreenView? _topScreen;
    private DurationTimer _topScreenTimer = null!;
    private DurationTimer _onAcceptHudTimer = null!;
    private DurationTimer _onDeclineHudTimer = null!;

    /// <summary>A key that closed something must not open something else in the same frame.</summary>
    public bool DeclinedHudThisFrame { get; set; }

    /// <summary>False while something lies over the menu that its key would close as well.</summary>
    public bool CanCloseMainMenu { get; set; } = true;

    /// <summary>Presses on the interface are ignored for a moment, so that the one that opened a screen does not also close it.</summary>
    public void TriggerUIActionGracePeriod(float customDuration)
    {
        _onAcceptHudTimer.Reset(customDuration > 0 ? customDuration : _config.AcceptHUDTimerDuration);
        _onDeclineHudTimer.Reset(customDuration > 0 ? customDuration : _config.DeclineHUDTimerDuration);
    }

    public void HookUp(PopupViewController popups)
    {
        popups.OnStartedShowingAcceptPopup += popup => HoldPlayerFor(popup, "accept popup", popup.AcceptButton);
        popups.OnStartedShowingQueryPopup += popup => HoldPlayerFor(popup, "query popup", popup.DeclineButton);
        popups.OnAccept += _ => ReturnToLesson("popupview accepted");
        popups.OnDecline += _ =>
        {
            ReturnToLesson("popupview declined");
            DeclinedHudThisFrame = true;
        };
    }

    public void HookUp(FoodVendorViewController food, GearVendorViewController gear)
    {
        food.OnStartedShowingView += _ => EnterShop("show food vendor");
        food.OnCloseClicked += _ => LeaveShop("food vendor closed");
        gear.OnStartedShowing += _ => EnterShop("show gear vendor");
        gear.OnCloseClicked += _ => LeaveShop("gear vendor closed");
    }

    private void EnterShop(string source)
    {
        SetDisabledInputState(DisabledInput.All, source);
        KillVelocity();
    }

    private void LeaveShop(string source)
    {
        SetDisabledInputState(DisabledInput.None, source);
        DeclinedHudThisFrame = true;
    }

    private void HoldPlayerFor(PopupView popup, string source, VornButton? wayBack)
    {
        popup.OnGoBackRequested += () =>
        {
            if (wayBack is not { IsInteractable: true })
                return;
            DeclinedHudThisFrame = true;
            wayBack.Press();
        };
        SetDisabledInputState(DisabledInput.AllButCameraPan, $"{source} show");
        PopupViewController.WhenUnanswered(popup, () => ReturnToLesson($"{source} swept away"));
        KillVelocity();
    }

    private void ReadScreenKeys()
    {
        // Only the topmost screen hears the key, whatever was opened before it.
        var screen = ScreenViewController.Instance.TopScreen;
        if (screen != _topScreen)
            _topScreenTimer.Reset();
        _topScreen = screen;
        var hasJustOpened = !_topScreenTimer.HasElapsed;
        // Who is jumping would say yes to a question unread.
        var accepts = _onAcceptUI.WasPressed || _onAcceptUIByJump.WasPressed && !hasJustOpened;
        var wanted = accepts && !Focus.TookConfirmation ? screen?.ConfirmButton : _onGoOnTalking.WasPressed ? screen?.GoOnButton : null;
        // Who presses twice to begin a talk would end it unheard.
        if (hasJustOpened && wanted == screen?.GoOnButton)
            wanted = null;
        if (wanted is { IsInteractable: true, Entity.ActiveInScene: true } && _onAcceptHudTimer.HasElapsed && _onInteractTimer.HasElapsed)
        {
            _onAcceptHudTimer.Reset(_config.AcceptHUDTimerDuration);
            _onJumpTimer.Reset();
            _onInteractTimer.Reset();
            _hadInputThisFrame = true;
            wanted.Press();
        }
        if (_onGoBackUI.WasPressed && _onDeclineHudTimer.HasElapsed)
        {
            _onDeclineHudTimer.Reset(_config.DeclineHUDTimerDuration);
            _hadInputThisFrame = true;
            ScreenViewController.Instance.RequestGoBack();
        }
    }
}
