/*
 * Turns a model about its Y axis by the sideways movement of the pointer. Each drag event turns it
 * at once and leaves its amount in _rotation, which OnFrame uses up after release.
 */
namespace Vorn.Core;

/// <summary>Turns a model by dragging across an element; let go, it turns on for a moment.</summary>
public sealed class DragToRotate : Component, IPointerDown, IPointerUp, IPointerDrag
{
    [Authored] private Transform? _rotationTarget;
    [Authored] private float _sensitivity = 1;
    [Authored] private bool _enableInertiaOnRelease = true;
    [Authored] private float _dampeningFactor = 0.1f;

    private float _rotation;
    private bool _hasInput;

    public void OnPointerDown(PointerEvent pointer) => _hasInput = true;

    public void OnPointerUp(PointerEvent pointer) => _hasInput = false;

    public void OnPointerDrag(PointerEvent pointer)
    {
        _rotation = -pointer.Delta.X;
        Turn();
    }

    protected override void OnFrame()
    {
        // While the pointer is down, only drag events turn the model.
        if (!_enableInertiaOnRelease || _hasInput || _rotation == 0)
            return;
        Turn();
        // Shrinks once a frame: with 0.1, a last drag of 10 turns on by 10, 1, 0.1 and so on,
        // until the cut-off below sets it to zero.
        _rotation *= _dampeningFactor;
        if (MathF.Abs(_rotation) < 1e-4f)
            _rotation = 0;
    }

    private void Turn()
    {
        if (Alive(_rotationTarget))
            _rotationTarget.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, _sensitivity * _rotation * MathF.PI / 180);
    }
}
