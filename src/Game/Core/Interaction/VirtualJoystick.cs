/*
 * Turns a finger on the stick into a vector of length 0 to 1, which GetState shapes with the
 * caller's dead and max zones. Pointer events set _isDown and go through Drag, which updates the
 * vector and the knob; release or disabling goes through ResetState, which puts everything back to
 * rest. Callers poll GetState, and OnFrame only fades the canvas group.
 */
namespace Vorn.Core.Interaction;

/// <summary>The movement stick of the touch layout. While no finger holds it the keyboard's arrows stand in.</summary>
public sealed class VirtualJoystick : Component, IPointerDown, IPointerDrag, IPointerUp
{
    [Authored] private Image? _backgroundImage;
    [Authored] private Image? _joystickImage;

    /// <summary>Off, the stick jumps to wherever the finger comes down.</summary>
    [Authored] private bool _fixedPosition = true;
    [Authored] private bool _followFinger;
    [Authored] private float _followFingerRadius = 100;
    [Authored] private bool _fadeWhenActive = true;
    [Authored] private CanvasGroup? _canvasGroup;
    [Authored] private float _fadeDuration = 0.5f;
    [Authored] public Hook OnPointerDownEvent = new();
    [Authored] public Hook OnPointerUpEvent = new();

    private Vector2 _inputVector;
    /// <summary>
    /// Where the base rests, read once on creation. ResetState returns it there after MoveBase or
    /// following has shifted it.
    /// </summary>
    private Vector2 _centerPosition;
    private bool _isDown;

    public record struct InputState
    {
        public bool IsDown;
        public Vector2 Direction;
        public bool InMaxZone;
        public bool IsOutsideDeadZone;
    }

    public bool FixedPosition { get => _fixedPosition; set => _fixedPosition = value; }
    public float FollowFingerRadius { get => _followFingerRadius; set => _followFingerRadius = value; }
    public bool FadeWhenActive { get => _fadeWhenActive; set => _fadeWhenActive = value; }
    public Image? Background => _backgroundImage;

    public InputState GetState(float deadZone, float maxZone)
    {
        // A hidden stick reports nothing, not even held keys.
        if (!Entity.ActiveInScene || _backgroundImage is not { Entity.ActiveInScene: true })
            return default;
        if (!_isDown)
            return FromKeyboard(deadZone, maxZone);
        var length = _inputVector.Length();
        // A finger exactly on the centre counts as down without a direction; going on would divide
        // by zero.
        if (length == 0)
            return new() { IsDown = true };
        // Rescales the span between the zones to 0 to 1. With zones 0.2 and 0.8 a length of 0.5
        // gives (0.5 - 0.2) / 0.6 = 0.5. Equal zones give 0 rather than a division by zero.
        var strength = deadZone == maxZone ? 0 : Math.Clamp((length - deadZone) / (maxZone - deadZone), 0, 1);
        return new() { IsDown = true, Direction = _inputVector * (strength / length), InMaxZone = maxZone <= length, IsOutsideDeadZone = deadZone <= length };
    }

    private static InputState FromKeyboard(float deadZone, float maxZone)
    {
        // Opposite keys cancel out. Up and right give (1, 1), which is divided by its length 1.41
        // so that diagonals are no faster; the zones are compared with the undivided length.
        var axes = new Vector2(Axis(Key.Left, Key.A, Key.Right, Key.D), Axis(Key.Down, Key.S, Key.Up, Key.W));
        var length = axes.Length();
        return length > 0
            ? new() { IsDown = true, Direction = axes / length, InMaxZone = maxZone <= length, IsOutsideDeadZone = deadZone <= length }
            : default;

        static float Axis(Key less, Key alsoLess, Key more, Key alsoMore) =>
            (Input.IsHeld(more) || Input.IsHeld(alsoMore) ? 1 : 0) - (Input.IsHeld(less) || Input.IsHeld(alsoLess) ? 1 : 0);
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        _isDown = true;
        // The base moves before Drag measures, so a free stick starts with the finger at its
        // centre.
        if (!_fixedPosition)
            MoveBase(pointer);
        Drag(pointer);
        OnPointerDownEvent.Raise();
    }

    public void OnPointerDrag(PointerEvent pointer)
    {
        // ResetState can clear the press while a finger is still down, as on disabling. The next
        // drag then counts as a new press.
        if (!_isDown)
            OnPointerDown(pointer);
        else
            Drag(pointer);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        // Raised before the reset, so listeners can still read the last direction.
        OnPointerUpEvent.Raise();
        ResetState();
    }

    public void ResetState()
    {
        (_isDown, _inputVector) = (false, default);
        if (_backgroundImage != null)
            _backgroundImage.Rect.Position = _centerPosition;
        if (_joystickImage != null)
            _joystickImage.Rect.Position = default;
    }

    protected override void OnCreated() => _centerPosition = _backgroundImage?.Rect.Position ?? default;

    protected override void OnDisabled() => ResetState();

    protected override void OnFrame()
    {
        if (!_fadeWhenActive || _canvasGroup == null)
            return;
        // The share of a full fade that fits in this frame: 0.1 s of 0.5 s is 0.2. A duration of
        // zero or less finishes at once.
        var step = _fadeDuration > 0 ? Time.Delta / _fadeDuration : 1;
        _canvasGroup.Alpha += Math.Clamp((_isDown ? 0 : 1) - _canvasGroup.Alpha, -step, step);
    }

    private void MoveBase(PointerEvent pointer)
    {
        var rect = _backgroundImage!.Rect;
        rect.Position += pointer.On(rect) - rect.Area.Center;
    }

    private void Drag(PointerEvent pointer)
    {
        var rect = _backgroundImage!.Rect;
        var local = pointer.On(rect) - rect.Area.Center;
        if (_followFinger && !_fixedPosition && local.Length() > _followFingerRadius)
        {
            // The part of the way beyond the radius. At a distance of 150 and a radius of 100 the
            // base moves 50 towards the finger, and 100 remain.
            var step = local * (1 - _followFingerRadius / local.Length());
            rect.Position += step;
            local -= step;
        }
        var half = rect.ActualSize / 2;
        // Measured in halves of the base: 50 units from the centre of a base 200 wide is 0.5.
        // Anything longer than 1 is cut to 1, which also stops the knob at the edge.
        _inputVector = local / half;
        if (_inputVector.Length() > 1)
            _inputVector = Vector2.Normalize(_inputVector);
        if (_joystickImage != null)
            _joystickImage.Rect.Position = _inputVector * half;
    }
}
