namespace Vorn.Project.Pawn;

/// <summary>Kerbs, door sills and toys on the ground: low things are stepped on, not run into.</summary>
public sealed partial class PawnMotor
{
    private const float HighestStep = 0.35f;

    /// <summary>How far beyond the edge the foot comes down.</summary>
    private const float Reach = 0.4f;

    private readonly Collider[] _inTheWay = new Collider[4];
    private bool _isAtStep;

    /// <summary>The last simulation pushed the pawn back from something low.</summary>
    private void NoticeStep(in ContactPoint point, float steepest) =>
        _isAtStep |= point.Normal.Y < steepest && point.Position.Y - _rigidbody.Position.Y < HighestStep
            && Vector3.Dot(point.Normal, _lastWorldMoveDir) < 0;

    private void TakeStep()
    {
        var isAtStep = _isAtStep;
        _isAtStep = false;
        if (!isAtStep || !MayMove || IsGrinding || !_moveInput.HasMoveInput || InRagdollMode || _jumpState.NumFramesSinceLastJump <= StepsToLeaveGround)
            return;
        var feet = _rigidbody.Position;
        var way = _moveInput.WorldMoveDirection.Flat().Unit();
        if (!Physics.Ray(feet + way * Reach + new Vector3(0, HighestStep + 0.05f, 0), -Vector3.UnitY, out var top, HighestStep + 0.05f, _config.GroundLayerMask)
            || top.Normal.Y < 0.7f || top.Point.Y - feet.Y < 0.005f)
            return;
        var above = feet with { Y = top.Point.Y + 0.01f };
        if (IsTaken(above + way * 0.1f))
            return;
        _rigidbody.MoveTo(above);
        // The speed from before the bump.
        var speed = _velocityLastFrame.Flat();
        if (Vector3.Dot(speed, way) > Vector3.Dot(_rigidbody.Velocity, way))
            _rigidbody.Velocity = speed;
    }

    private bool IsTaken(Vector3 feet)
    {
        var count = Physics.InCapsule(feet + new Vector3(0, 0.92f, 0), 0.27f, 1.74f, _inTheWay, _config.GroundLayerMask);
        for (var i = 0; i < count; i++)
            if (_inTheWay[i].Body != _rigidbody)
                return true;
        return false;
    }
}
