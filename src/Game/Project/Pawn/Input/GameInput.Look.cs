namespace Vorn.Project.Pawn;

/// <summary>Turning the camera, who holds the mouse, and which controls are on the screen.</summary>
public sealed partial class GameInput
{
    public enum PlatformInputType { Uninitialized, Touch, Keyboard }

    private const string kDesktopMouseSensitivityKey = "DesktopMouseSensitivity";

    /// <summary>A held stick says the same in every frame, a mouse only what it moved since the last one.</summary>
    private const float FramesASecond = 60;

    /// <summary>The settings' slider runs over this range.</summary>
    public const float MinimumMouseSensitivityFactor = 0.2f;
    public const float MaximumMouseSensitivityFactor = 5;

    private PlatformInputType _platformInputType;
    private bool _mousePanning;
    private bool _gamepadCameraPanning;
    private Vector2 _mouseMovement;
    private Vector2 _gamepadCameraPanThisFramePosition;

    /// <summary>Keyboard and mouse instead of fingers. Developers may play as on a tablet.</summary>
    public static bool DesktopModeEnabled
    {
        get => PlatformDetectionUtilities.GetDeviceOS() is DeviceOS.StandaloneWindows or DeviceOS.Chromebook;
        set
        {
            PlatformDetectionUtilities.Pretend(value ? null : DeviceOS.Android);
            Instance?.CaptureMouseAndUpdateHudElements();
        }
    }

    public float DesktopMouseSensitivitySetting
    {
        get => Preferences.GetFloat(kDesktopMouseSensitivityKey, 1);
        set => Preferences.Set(kDesktopMouseSensitivityKey, value);
    }

    public void CaptureMouseAndUpdateHudElements()
    {
        SwitchActivePlatformInputHud();
        SetMouseCaptured(DesktopModeEnabled);
        _mousePanning = DesktopModeEnabled;
        StopCameraPan();
    }

    public void ReleaseMouseAndStopCameraPan()
    {
        if (!DesktopModeEnabled)
            return;
        SetMouseCaptured(false);
        _mousePanning = false;
        StopCameraPan();
    }

    public static void SetMouseCaptured(bool captured) => (Input.CursorLocked, Input.CursorVisible) = (captured, !captured);

    /// <summary>Buttons for fingers, or pictures of keys.</summary>
    private void SwitchActivePlatformInputHud()
    {
        var type = DesktopModeEnabled ? PlatformInputType.Keyboard : PlatformInputType.Touch;
        if (!_initialized || type == _platformInputType)
            return;
        _platformInputType = type;
        Input.MouseIsFinger = type == PlatformInputType.Touch;
        _hud.ShowControls(type);
        ShowQuickTravel();
    }

    /// <summary>There is no way to the hub from the hub.</summary>
    private void ShowQuickTravel()
    {
        _hud.QuickTravelButton.Root.SetActive(!_isCurrentAreaHubworld && !DesktopModeEnabled);
        _hud.DesktopQuickTravelHotkey.Root.SetActive(!_isCurrentAreaHubworld && DesktopModeEnabled);
    }

    /// <summary>For now: a captured mouse turns the camera again as soon as it may.</summary>
    private void StopCameraPan()
    {
        _mouseMovement = default;
        if (_initialized)
            _pawnInputController.LookInput?.ReleaseMouseInput();
    }

    private void ReadLook()
    {
        if (!IsInputEnabled(DisabledInput.CameraPan))
        {
            _pawnInputController.LookInput?.ReleaseMouseInput();
            return;
        }
        var pan = _onGamepadCameraPanInputAction.Value;
        var isPanning = pan.LengthSquared() >= 1e-10f;
        // Below a popup no mouse has its say after the stick, and the camera would go on turning.
        if (_gamepadCameraPanning && !isPanning)
            _pawnInputController.LookInput?.ReleaseMouseInput();
        _gamepadCameraPanning = isPanning;
        _gamepadCameraPanThisFramePosition = pan * new Vector2(1, _config.GamepadCameraHeightFactor) * (_config.GamepadCameraPanSensitivity * Time.UnscaledDelta * FramesASecond);
        if (DesktopModeEnabled && _mousePanning)
            _mouseMovement = _onMouseMovementInputAction.Value * (_config.MouseCameraPanSensitivity * DesktopMouseSensitivitySetting);
    }

    private void HandOverLook()
    {
        if (_pawnInputController.LookInput is not { } look)
            return;
        if (_gamepadCameraPanning && _mouseMovement == default)
            look.HandleMouseButtonNonTouchInput(default, _gamepadCameraPanThisFramePosition);
        else if (DesktopModeEnabled && _mousePanning)
            look.HandleMouseButtonNonTouchInput(default, _mouseMovement);
        _mouseMovement = default;
    }
}
