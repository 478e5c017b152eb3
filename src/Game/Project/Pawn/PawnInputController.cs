/*
 * Each late frame takes the stick state left by SetInputState, combines it with two stored camera
 * axes and hands the motor a world direction. The axes are stored so that the camera can swing
 * without bending the run. In the same pass, look input goes to the free look camera, or Recenter
 * decides whether that camera swings back. A teleport reported by the motor starts
 * DoForcePosition, which sets the camera and the stored axes one frame later.
 */
using System.Collections;
using Vorn.Core.Interaction;

namespace Vorn.Project.Pawn;

/// <summary>Turns the stick into a direction as the camera sees it, and steers the camera.</summary>
[RunOrder(20)]
public sealed class PawnInputController : Component
{
    [Authored] private PawnMotor _motor = null!;
    [Authored] private PawnInputControllerConfig _config = new();
    [Authored] private CameraLookInput? _lookInput;
    [Authored] private FreeLookCamera? _freeLookCamera;

    /// <summary>So much does only another key or a flick of the stick change the direction in one frame; degrees.</summary>
    private const float NewInputAngle = 30;

    /// <summary>A held stick keeps its direction while the camera swings behind the pawn.</summary>
    [Authored] private bool _lockCameraLookOnFirstInput = true;

    /// <summary>The master switch of the player's control.</summary>
    public bool InControl;

    /// <summary>
    /// With the lock on, these axes can differ from the camera's own: they change on new stick
    /// input, when the player looks around, and after a teleport.
    /// </summary>
    private Vector3 _camForward = Vector3.UnitZ;
    private Vector3 _camRight = Vector3.UnitX;
    private bool _hadMoveInputLastFrame;
    private Vector2 _lastDirection;
    private float _timeSinceLastLookInput;
    private VirtualJoystick.InputState _currentInputState;

    public CameraLookInput? LookInput => _lookInput;
    public PawnInputControllerConfig Config => _config;
    public FreeLookCamera? FreeLookCamera => _freeLookCamera;

    /// <summary>
    /// Good for one controlled frame. OnLateFrame clears the state after use, so without a new call
    /// the stick counts as released.
    /// </summary>
    public void SetInputState(VirtualJoystick.InputState state) => _currentInputState = state;

    protected override void OnCreated() => _motor.OnTeleported += (_, rotation, camera) =>
    {
        // On an inactive entity no coroutine is started, and camera and axes stay as they are.
        if (Entity.ActiveInScene)
            Start(DoForcePosition(rotation, camera));
    };

    protected override void OnLateFrame()
    {
        if (!InControl)
        {
            _motor.UpdateInput(default);
            SetCameraInput(default);
            SetRecentering(false);
            return;
        }
        var state = _currentInputState;
        // Unscaled, so the cooldown after look input runs on in slow motion. Look input sets it
        // back to 0 below.
        _timeSinceLastLookInput += Time.UnscaledDelta;
        if ((!_lockCameraLookOnFirstInput || IsNewInput(state)) && Camera.Main is { } camera)
            (_camForward, _camRight) = (camera.Transform.Forward, camera.Transform.Right);
        // Computed before TurnWithLook, so a turn made by hand shows in the direction from the
        // next frame on.
        var direction = _camRight * state.Direction.X + _camForward * state.Direction.Y;

        var look = Vector2.Zero;
        if (_lookInput is { HasInput: true })
        {
            (look, _timeSinceLastLookInput) = (_lookInput.InputVector, 0);
            SetRecentering(false);
            TurnWithLook(look.X);
        }
        else
            Recenter(state, direction);
        SetCameraInput(look);

        _motor.UpdateInput(new()
        {
            HasMoveInput = state.IsOutsideDeadZone,
            InputStrength01 = state.Direction.Length(),
            WorldMoveDirection = direction,
            IsMaxThrottle = state.InMaxZone,
            InControl = true,
        });
        (_hadMoveInputLastFrame, _lastDirection, _currentInputState) = (state.IsOutsideDeadZone, state.Direction, default);
    }

    /// <summary>
    /// Compares with the previous frame only. From up (0, 1) to right (1, 0) is 90 degrees and new;
    /// a stick rolled 5 degrees per frame is not, however far it gets.
    /// </summary>
    private bool IsNewInput(in VirtualJoystick.InputState state) => state.IsOutsideDeadZone && (!_hadMoveInputLastFrame
        || new Vector3(state.Direction, 0).AngleTo(new(_lastDirection, 0)) > NewInputAngle);

    /// <summary>Who turns the camera by hand turns the run with it.</summary>
    private void TurnWithLook(float input)
    {
        if (_freeLookCamera == null)
            return;
        var turn = Angles.ToRotation(0, input * _freeLookCamera.HeadingSpeed, 0);
        (_camForward, _camRight) = (Vector3.Transform(_camForward, turn), Vector3.Transform(_camRight, turn));
    }

    private void Recenter(in VirtualJoystick.InputState state, Vector3 direction)
    {
        if (_freeLookCamera == null)
            return;
        var isMoving = state.IsOutsideDeadZone;
        // The first matching case wins: a pushed stick uses the moving time even on a grind, if
        // that option is on. Null means the camera stays where it is.
        var time = isMoving && _config.RecenterCameraWhenMoving ? MovingTime(state.Direction.Length())
            : _config.RecenterCameraOnGrinds && _motor.IsGrinding ? _config.RecenterDurationOnGrinds
            : !isMoving && _config.RecenterCameraWhenNotMoving ? _config.RecenterDurationWhileNotMoving
            : (float?)null;
        // Only the sign of this value counts below. With the default curve, running straight away
        // gives 0 and no swing, while a dot product of 0.5 gives about 0.47 and allows it.
        var turning = _config.RecenterTurningInfluenceCurve.Evaluate(Vector3.Dot(direction.Unit(), _camForward.Flat().Unit()));
        var recenters = time != null && turning > 0 && _timeSinceLastLookInput >= _config.RecenterCooldownAfterLookInput;
        // A swing already under way eases towards the new time: from 0.4 to 0.7 with factor 1 and
        // a frame of 0.02 s it becomes 0.406. A fresh one takes the full time at once.
        var heading = _freeLookCamera.HeadingRecentering;
        if (recenters && heading.IsEnabled)
            heading.Time = float.Lerp(heading.Time, time!.Value, Math.Clamp(_config.RecenterLerpFactor * Time.Delta, 0, 1));
        else if (recenters)
        {
            // Drops what is left of an earlier swing on both axes before SetRecentering enables
            // them again.
            heading.Cancel();
            _freeLookCamera.HeightRecentering.Cancel();
            heading.Time = time!.Value;
        }
        SetRecentering(recenters);
    }

    /// <summary>
    /// By strength, a curve value of 0 gives the duration at minimum input and 1 the normal one.
    /// With the defaults 100 and 0.7, a value of 0.5 gives 50.35 seconds.
    /// </summary>
    private float MovingTime(float strength) => _config.RecenterByJoystickStrength
        ? float.Lerp(_config.RecenterDurationAtMinimumJoystickInput, _config.RecenterDuration, Math.Clamp(_config.JoystickStrenghRecenterFactorCurve.Evaluate(strength), 0, 1))
        : _config.RecenterDuration;

    private void SetRecentering(bool enabled)
    {
        if (_freeLookCamera != null)
            _freeLookCamera.HeadingRecentering.IsEnabled = _freeLookCamera.HeightRecentering.IsEnabled = enabled;
    }

    private void SetCameraInput(Vector2 look)
    {
        if (_freeLookCamera != null)
            (_freeLookCamera.Heading.Input, _freeLookCamera.Height.Input) = (look.X, look.Y);
    }

    /// <summary>After a teleport the camera stands behind the pawn at once, or where it stood when the place was recorded.</summary>
    private IEnumerator DoForcePosition(Quaternion rotation, PawnTeleporter.CameraTeleportData? camera)
    {
        // The held key is read after this wait, so it is the state of the later frame that counts,
        // not that of the teleport.
        yield return null;
        if (_freeLookCamera == null)
            yield break;
        // A recorded camera rotation takes precedence over that of the pawn.
        var forward = Vector3.Transform(Vector3.UnitZ, camera?.Rotation ?? rotation);
        _freeLookCamera.Height.Value = camera?.FreelookCameraY ?? 0.5f;
        // Heading in degrees from the Z axis: a forward of (1, 0, 0) gives 90, and (0, 0, 1) gives
        // 0.
        _freeLookCamera.Heading.Value = MathF.Atan2(forward.X, forward.Z) * 180 / MathF.PI;
        _freeLookCamera.ForgetPreviousState();
        // A key that is still held leads on from where the camera looks now; after a mishap away from there, whichever key it is.
        if (camera != null && _hadMoveInputLastFrame)
            forward = Vector3.Transform(forward, Angles.ToRotation(0, -MathF.Atan2(_lastDirection.X, _lastDirection.Y) * 180 / MathF.PI, 0));
        (_camForward, _camRight) = (forward, Vector3.Cross(Vector3.UnitY, forward));
    }
}
