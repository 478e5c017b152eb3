/*
 * Input is polled once a frame and turned into movement, camera turns, jumps, interactions and
 * presses on screens. Construct must run first: it supplies the HUD, the pawn and the timers, and
 * until then OnFrame and OnLateFrame return at once. OnFrame reads the keys and calls the action
 * methods, which the HUD buttons call as well, and these ask IsInputEnabled before they act.
 * SetDisabledInputState decides what is off, while _frameOfReturn keeps the press that gave play
 * back from acting in it. OnLateFrame then advances the timers, hands over the look and clears the
 * marks of the frame.
 */
using Vorn.Core.Interaction;

namespace Vorn.Project.Pawn;

/// <summary>
/// The one door through which the player's input enters the game: reads the action maps, steers pawn and camera,
/// and keeps what is switched off just now.
/// </summary>
[RunOrder(10)]
public sealed partial class GameInput : Component, IScreenMouse
{
    public enum ActionMaps { PawnActions, LookInput, UI }

    /// <summary>
    /// A set bit means switched off. The AllBut values are complements: AllButCameraPan is ~4, so
    /// testing it against CameraPan gives 0 and against Jump gives 16.
    /// </summary>
    [Flags]
    public enum DisabledInput
    {
        None = 0,
        Movement = 2,
        CameraPan = 4,
        Interact = 8,
        Jump = 16,
        SwitchTransitMode = 32,
        ToggleMainMenu = 64,
        AllButMovement = ~Movement,
        AllButCameraPan = ~CameraPan,
        AllButInteractAndCameraPan = ~(Interact | CameraPan),
        AllButToggleMainMenu = ~ToggleMainMenu,
        AllButSwitchTransitMode = ~SwitchTransitMode,
        AllButCameraPanAndJump = ~(CameraPan | Jump),
        AllButCameraPanAndSwitchTransitMode = ~(CameraPan | SwitchTransitMode),
        AllButMovementAndCameraPanAndJump = ~(Movement | CameraPan | Jump),
        All = -1,
    }

    [Authored] private GameInputConfig _config = new();
    [Authored] private InputAction _movementInputAction = null!;
    [Authored] private InputAction _jumpInputAction = null!;
    [Authored] private InputAction _interactInputAction = null!;
    [Authored] private InputAction _switchTransitModeInputAction = null!;
    [Authored] private InputAction _powerUpBurgerInputAction = null!;
    [Authored] private InputAction _powerUpPizzaInputAction = null!;
    [Authored] private AudioEvent? _eatenAudioEvent;
    [Authored] private AudioEvent? _vehicleTakenOutAudioEvent;
    [Authored] private AudioEvent? _vehiclePutAwayAudioEvent;
    [Authored] private InputAction _onQuickTravelInputAction = null!;
    [Authored] private InputAction _onGamepadCameraPanInputAction = null!;
    [Authored] private InputAction _onMouseMovementInputAction = null!;

    /// <summary>
    /// Indexed by the number of an ActionMaps value, so the order here must match that enum.
    /// </summary>
    private readonly InputMap[] _maps = [Input.Map("PawnActions"), Input.Map("LookInput"), Input.Map("UIActions")];
    private readonly List<string> _inputStateLog = [];
    private HudView _hud = null!;
    private PawnController _pawnController = null!;
    private PawnInputController _pawnInputController = null!;
    private DurationTimer _onJumpTimer = null!;
    private DurationTimer _onInteractTimer = null!;
    /// <summary>
    /// What is off now, as bits. SetDisabledInputState replaces it whole and never merges, so a
    /// caller must pass all that should be off.
    /// </summary>
    private DisabledInput _disabledInput;
    /// <summary>
    /// The frame in which play was last given back. OnFrame ignores the jump and interact keys in
    /// that frame.
    /// </summary>
    private int _frameOfReturn = -1;
    private bool _initialized;

    /// <summary>The last one created.</summary>
    public static GameInput? Instance => GameLoop.Current.Find<GameInput>();

    /// <summary>Until this call the hub is deaf.</summary>
    public void Construct(HudView hud, PawnController pawnController, PawnInputController pawnInputController)
    {
        (_hud, _pawnController, _pawnInputController) = (hud, pawnController, pawnInputController);
        (_onJumpTimer, _onInteractTimer) = (new(_config.JumpTimerDuration), new(_config.InteractTimerDuration));
        _topScreenTimer = new(_config.TopScreenTimerDuration);
        (_onAcceptHudTimer, _onDeclineHudTimer) = (new(_config.AcceptHUDTimerDuration), new(_config.DeclineHUDTimerDuration));
        // The pawn's keys stay off until someone enables their map, while interface and camera
        // listen from the start.
        SetActionMapEnabledState(ActionMaps.PawnActions, false);
        SetActionMapEnabledState(ActionMaps.UI, true);
        SetActionMapEnabledState(ActionMaps.LookInput, true);
        // The buttons call the same methods as the keys, but without the timer and popup tests
        // that OnFrame makes for keys.
        hud.JumpButton.OnPointerDown.Add(Jump);
        hud.WorldInteractionButton.Button!.OnPointerDown.Add(OnInteract);
        hud.TransitMode.Button.onClick.Add(OnSwitchTransitMode);
        hud.QuickTravelButton.QuickTravelButton.onClick.Add(RequestQuickTravel);
        pawnController.OnTransitModeChanged += hud.TransitMode.SetSprite;
        // Must be set before the next call, which returns without choosing any controls while this
        // is false.
        _initialized = true;
        SwitchActivePlatformInputHud();
    }

    public void SetActionMapEnabledState(ActionMaps map, bool enabled)
    {
        // The number of the map becomes an array index below, so an undefined value is refused
        // here.
        if (!Enum.IsDefined(map))
            throw new ArgumentOutOfRangeException(nameof(map), map, null);
        if (map == ActionMaps.LookInput && !enabled)
            StopCameraPan();
        // Otherwise the press that closed a screen could also make the pawn jump or interact in
        // this frame.
        if (map == ActionMaps.PawnActions && enabled)
            _frameOfReturn = Time.Frame;
        _maps[(int)map].Enabled = enabled;
    }

    /// <summary>
    /// True only if none of the asked bits is off. None passes whatever is switched off, as long as
    /// the pawn is in control. All includes SwitchTransitMode, so it also fails until the vehicle
    /// is unlocked.
    /// </summary>
    public bool IsInputEnabled(DisabledInput input) =>
        _initialized && _pawnInputController.InControl && (_disabledInput & input) == 0 && ((input & DisabledInput.SwitchTransitMode) == 0 || HasUnlockedVehicle);

    /// <summary>Replaces what was switched off before: the last caller wins.</summary>
    public void SetDisabledInputState(DisabledInput type, string source)
    {
        // Each call that leaves Interact on marks the frame, even if it was on before.
        if ((type & DisabledInput.Interact) == 0)
            _frameOfReturn = Time.Frame;
        _disabledInput = type;
        if ((type & DisabledInput.CameraPan) != 0)
            StopCameraPan();
        _inputStateLog.Add($"DisableInput - type {type}, source: [{source}], resulting disabledState: {_disabledInput}");
        // Only the newest 200 changes are kept: the 201st pushes out the oldest.
        if (_inputStateLog.Count > 200)
            _inputStateLog.RemoveAt(0);
    }

    public void PrintInputStateLog()
    {
        Log.Info($"InputStateLog changes recorded: {_inputStateLog.Count}");
        foreach (var line in _inputStateLog)
            Log.Info(line);
    }

    /// <summary>
    /// Doesn't ask _onJumpTimer itself. It only restarts it, and OnFrame holds back the key until
    /// it has elapsed.
    /// </summary>
    public void Jump()
    {
        if (!IsInputEnabled(DisabledInput.Jump))
            return;
        _pawnController.Motor.Jump();
        _onJumpTimer.Reset();
        _hadInputThisFrame = true;
    }

    /// <summary>Throws what the hands hold, or else hits a goon in reach, or uses what is offered, or swings at the air.</summary>
    public void OnInteract()
    {
        if (!IsInputEnabled(DisabledInput.Interact))
            return;
        // Counts as a sign of life even when there turns out to be nothing to use.
        _hadInputThisFrame = true;
        // Full hands come first, so a carried thing is dealt with before any attack or marker is
        // considered.
        if (_pawnController.CurrentCarriedObject is { } carried)
        {
            _pawnController.ProcessInteractedCarryable(carried);
            ReportInteraction(succeeded: true);
            return;
        }
        // The attack learns whether a marker outside combat is on offer. If it takes the press,
        // the marker is left alone; if there is neither, nothing is reported.
        var marker = WorldArMarker.CurrentTarget;
        if (_pawnController.PawnAttack.Interact(hasValidArMarkerTarget: marker is { InCombatState: false }) || marker == null)
            return;
        // A marker blocked by combat reports neither success nor failure.
        if (marker.Interact(out var isBlockedByCombat))
            ReportInteraction(succeeded: true);
        else if (!isBlockedByCombat)
            ReportInteraction(succeeded: false);
    }

    private void ReportInteraction(bool succeeded)
    {
        var button = _hud.CurrentWorldInteraction;
        (succeeded ? button.OnInteractionSucceded : button.OnInteractionFailed).Raise();
        // Only a success starts the pause, so a failed press of the key may be repeated at once.
        if (succeeded)
            _onInteractTimer.Reset();
    }

    public void OnSwitchTransitMode()
    {
        if (!IsInputEnabled(DisabledInput.SwitchTransitMode))
            return;
        // The mode is compared after setting it, so that a sound is heard only if it really
        // changed.
        var before = _pawnController.TransitMode;
        _pawnController.TransitMode = before == TransitMode.Parkour ? TransitMode.Vehicle : TransitMode.Parkour;
        if (_pawnController.TransitMode != before)
            _pawnController.Graphics?.PlayAudioEvent(before == TransitMode.Parkour ? _vehicleTakenOutAudioEvent : _vehiclePutAwayAudioEvent);
        _hadInputThisFrame = true;
    }

    /// <summary>Nothing is wasted on a child that can't move just now.</summary>
    public bool Eat(string food)
    {
        _hadInputThisFrame = true;
        // The order matters: the first test also guards against a HUD not yet given, and food is
        // consumed only once the others have passed. None asks for no single control, so switched
        // off bits don't prevent eating.
        if (!IsInputEnabled(DisabledInput.None) || !_hud.Entity.ActiveInScene || !_hud.FoodDesktop.TryConsumeFood(food))
            return false;
        _pawnController.Graphics?.PlayAudioEvent(_eatenAudioEvent);
        return true;
    }

    /// <summary>
    /// Construct must have run, since the HUD is updated here. The stored value also stops the away
    /// timer while in the hub.
    /// </summary>
    public void OnAreaEntered(bool enteredHubworld)
    {
        _isCurrentAreaHubworld = enteredHubworld;
        ShowQuickTravel();
    }

    public void KillVelocity() => _pawnController.Motor.KillVelocity();

    private static void RequestQuickTravel() => new RequestGoToHubworldEvent(IgnorePromptIfActivityEnded: false, AreaEnteredAction.QuickTravel).Raise();

    protected override void OnCreated()
    {
        GameLoop.Current.Keep(this);
        GameEventChannel<ActivityChanged>.Instance.AddListener(OnActivityChanged);
        HookUpTutorial();
    }

    protected override void OnEnabled() => _ftueStateCallback.Enable();

    protected override void OnDisabled() => _ftueStateCallback.Disable();

    /// <summary>
    /// Matches OnCreated and not OnEnabled, so the current activity is still followed while the
    /// component is disabled.
    /// </summary>
    protected override void OnRemoved() => GameEventChannel<ActivityChanged>.Instance.RemoveListener(OnActivityChanged);

    protected override void OnFrame()
    {
        if (!_initialized)
            return;
        ReadMenuKey();
        ReadAssignmentsKey();
        ReadLook();
        _pawnInputController.SetInputState(ReadMovement());
        // The tap of a touchpad that has closed a card or answered a question is over within a frame. It was not meant for what the child stands before.
        // Nor is a press on a question that lay below the one just answered.
        var isMeantForPlay = _frameOfReturn != Time.Frame && ScreenViewController.Instance.ActivePopupsCount == 0;
        if (isMeantForPlay && _jumpInputAction.WasPressed && _onJumpTimer.HasElapsed)
            Jump();
        if (isMeantForPlay && _interactInputAction.WasPressed && _onInteractTimer.HasElapsed)
            OnInteract();
        // Switching and eating don't ask isMeantForPlay; they rely on the tests in their own
        // methods.
        if (_switchTransitModeInputAction.WasPressed)
            OnSwitchTransitMode();
        if (_powerUpBurgerInputAction.WasPressed)
            Eat("Food_Burger");
        if (_powerUpPizzaInputAction.WasPressed)
            Eat("Food_Pizza");
        // ShowQuickTravel shows this hint only in desktop mode and outside the hub, so its
        // visibility stands for both conditions.
        if (_onQuickTravelInputAction.WasPressed && _hud.DesktopQuickTravelHotkey.Root.ActiveInScene && ScreenViewController.Instance.ActivePopupsCount == 0)
            RequestQuickTravel();
        // Comes after OnInteract, whose success restarts _onInteractTimer. That keeps the same
        // press from also answering a screen it has just opened.
        ReadScreenKeys();
    }

    protected override void OnLateFrame()
    {
        if (!_initialized)
            return;
        _onJumpTimer.UpdateTimer();
        _onInteractTimer.UpdateTimer();
        _topScreenTimer.UpdateTimer();
        _onAcceptHudTimer.UpdateTimer();
        _onDeclineHudTimer.UpdateTimer();
        HandOverLook();
        // Cleared only after OnFrame, so that ReadMenuKey can still see a closing that happened
        // earlier in the frame.
        DeclinedHudThisFrame = false;
        // Uses up _hadInputThisFrame, so it must follow everything in the frame that sets it.
        CheckWhetherAway();
        if (Input.WasPressed(Key.O) && (Input.IsHeld(Key.LeftAlt) || Input.IsHeld(Key.RightAlt)))
            ToggleDeveloperConsole();
    }

    private void ToggleDeveloperConsole()
    {
        var console = DeveloperConsole.Current;
        // An open console can be closed at any time, but it opens only over a visible HUD.
        if (console.IsOpen)
            console.HidePanel();
        else if (_hud.Entity.ActiveInScene)
            console.ShowPanel();
    }

    private VirtualJoystick.InputState ReadMovement()
    {
        // The empty state is still passed on by OnFrame, so the pawn gets no movement instead of
        // keeping the last one.
        if (!IsInputEnabled(DisabledInput.Movement))
            return default;
        var config = _pawnInputController.Config;
        // A held key or stick takes precedence over the joystick on the screen.
        if (!_movementInputAction.IsHeld)
        {
            var stick = _hud.JoyStick.GetState(config.JoystickDeadZonePct, config.JoystickMaxZonePct);
            // Adds to what was noted earlier in the frame; a plain assignment would erase a key
            // press.
            _hadInputThisFrame |= stick.IsDown;
            return stick;
        }
        _hadInputThisFrame = true;
        var value = _movementInputAction.Value;
        // Both limits are inclusive. A value of (0.6, 0.8) has length 1 and is in the max zone for
        // any limit up to 1.
        return new()
        {
            IsDown = true,
            Direction = value,
            InMaxZone = config.JoystickMaxZonePct <= value.Length(),
            IsOutsideDeadZone = config.JoystickDeadZonePct <= value.Length(),
        };
    }
}
