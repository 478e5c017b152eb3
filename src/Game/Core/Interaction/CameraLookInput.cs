/*
 * Keeps one look movement and lets one finger at a time supply it. Each frame OnFrame walks the
 * touches: a new one is registered with whether it came down on the interface, a moving or resting
 * one is refreshed and offered to ProcessTouch, an ended one is released. The first eligible
 * finger holds the look through _hasInput and _inputID until it is released or the hold is
 * cleared. Mouse callers write the same vector and flag through the public methods.
 */
namespace Vorn.Core.Interaction;

/// <summary>How far the player turns the camera in this frame: by a finger that began beside the interface, by mouse or by gamepad.</summary>
public sealed class CameraLookInput : Component
{
    private readonly Dictionary<int, TouchInfo> _registeredTouches = [];
    private Vector2 _inputVector;
    private bool _hasInput;
    private int _inputID = -1;

    private record struct TouchInfo(bool WasInitiatedOverUI, Touch Touch);

    public bool HasInput => _hasInput;
    public Vector2 InputVector => _inputVector;

    public void HandleMouseButtonNonTouchInput(Vector2 previousPosition, Vector2 newPosition, bool? hasInput = null)
    {
        var isStill = Vector2.DistanceSquared(previousPosition, newPosition) < 1e-10f;
        _inputVector = isStill ? default : newPosition - previousPosition;
        // Without hasInput the movement itself decides. A caller that passes true keeps the look
        // held while the pointer rests, with a vector of zero.
        _hasInput = hasInput ?? !isStill;
    }

    public void ReleaseMouseInput() => (_hasInput, _inputVector) = (false, default);

    public void MarkInput(int id) => (_hasInput, _inputID) = (true, id);

    /// <summary>Something drawn lies under the pointer that does not let looks through.</summary>
    public bool CheckIfPointerInitiatedOverCanvasUI(int pointerId, Vector2 position) =>
        Pointers.Hit(position) is { } over && over.Get<Graphic>() != null && over.Get<CameraLookInputPassThrough>() == null;

    protected override void OnFrame()
    {
        foreach (var touch in Input.Touches)
            if (touch.Phase == TouchPhase.Began)
                RegisterTouch(touch, CheckIfPointerInitiatedOverCanvasUI(touch.Finger, touch.Position));
            else if (touch.Phase == TouchPhase.Ended)
                ReleaseTouch(touch.Finger);
            else
            {
                // ProcessTouch reads the delta from the dictionary, so this frame's touch has to
                // be stored before it runs.
                if (_registeredTouches.TryGetValue(touch.Finger, out var known))
                    _registeredTouches[touch.Finger] = known with { Touch = touch };
                ProcessTouch(touch.Finger);
            }
        if (!_hasInput)
            _inputVector = default;
    }

    protected override void OnDisabled()
    {
        // The keys are copied because ReleaseTouch takes entries out of the dictionary being
        // walked.
        foreach (var id in _registeredTouches.Keys.ToArray())
            ReleaseTouch(id);
    }

    protected override void OnFocus(bool focused) => _hasInput = false;

    private void RegisterTouch(Touch touch, bool wasInitiatedOverUI)
    {
        // A finger id can come back. Letting go of its old hold first keeps a new touch on the
        // interface from inheriting the look.
        ReleaseTouch(touch.Finger);
        _registeredTouches[touch.Finger] = new(wasInitiatedOverUI, touch);
    }

    private void ReleaseTouch(int id)
    {
        // Lifting a finger that does not hold the look leaves the holder alone.
        if (_registeredTouches.Remove(id) && _hasInput && _inputID == id)
            _hasInput = false;
    }

    private void ProcessTouch(int id)
    {
        // While finger 0 holds the look, finger 1 is ignored; once 0 is released, 1 takes over
        // when it is next processed.
        if (_hasInput && _inputID != id)
            return;
        if (!_registeredTouches.TryGetValue(id, out var info))
        {
            Log.Warning($"Attempt at processing input with id {id}, but no such id was found");
            return;
        }
        if (info.WasInitiatedOverUI)
            return;
        MarkInput(id);
        // In inches, so that a finger turns as far on every screen.
        _inputVector = info.Touch.Delta / Screen.DotsPerInch;
    }
}

/// <summary>An element with this one does not keep a finger from turning the camera.</summary>
public sealed class CameraLookInputPassThrough : Component;

public sealed class HudButton : Component, IPointerDown, IPointerUp, IPointerClick
{
    [Authored] public Hook OnPointerDown = new();
    [Authored] public Hook OnPointerUp = new();
    [Authored] public Hook OnPointerClick = new();

    void IPointerDown.OnPointerDown(PointerEvent pointer) => OnPointerDown.Raise();
    void IPointerUp.OnPointerUp(PointerEvent pointer) => OnPointerUp.Raise();
    void IPointerClick.OnPointerClick(PointerEvent pointer) => OnPointerClick.Raise();
}
