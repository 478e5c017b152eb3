namespace Vorn.Project.Pawn;

/// <summary>What the camera follows: beside the pawn at once, but steady in height while it jumps.</summary>
[RunOrder(40)]
public sealed class PawnCameraFocus : Component
{
    [Authored] private PawnMotor _motor = null!;
    [Authored] private float _minOffsetY;
    [Authored] private float _maxOffsetY = 1.5f;

    /// <summary>Share of the remaining height for each second on the ground.</summary>
    [Authored] private float _smoothFactor = 5;

    private Vector3 _localOffset;
    private Transform _focusTarget = null!;

    protected override void OnCreated()
    {
        _focusTarget = Transform.Parent!;
        _localOffset = Transform.LocalPosition;
        Transform.SetParent(null);
        _motor.OnTeleported += (position, rotation, _) => Transform.Place(position + Vector3.Transform(_localOffset, rotation), rotation);
    }

    protected override void OnLateFrame()
    {
        if (!Alive(_focusTarget))
            return;
        var anchor = _focusTarget.PointToWorld(_localOffset);
        // The pawn may rise above the point that the camera keeps, and fall a little below it.
        var height = Math.Clamp(Transform.Position.Y, anchor.Y + _minOffsetY, anchor.Y + _maxOffsetY);
        if (_motor.Grounded)
            height = float.Lerp(height, anchor.Y, Math.Clamp(_smoothFactor * Time.Delta, 0, 1));
        Transform.Place(anchor with { Y = height }, _focusTarget.Rotation);
    }
}
