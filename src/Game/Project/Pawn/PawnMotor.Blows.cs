namespace Vorn.Project.Pawn;

/// <summary>Blows, and the daze after them: until it lands or the daze is over, the pawn hardly steers or brakes.</summary>
public sealed partial class PawnMotor
{
    private bool _attackEffectQueued;
    private Vector3 _attackImpulse;

    /// <summary>A blow takes effect in the next step.</summary>
    public void ReceiveAttack(Vector3 direction, bool isDirectAttack, int coinDroppedAmount, float force)
    {
        if (isDirectAttack)
            OnAttackedByOther?.Invoke(coinDroppedAmount);
        (_attackImpulse, _attackEffectQueued) = (direction * force, true);
        SetDazed();
    }

    private void ApplyAttack()
    {
        if (!_attackEffectQueued)
            return;
        KillVelocity();
        (_hasReceivedMoveInputSinceGrinding, _attackEffectQueued) = (false, false);
        if (MayMove)
            _rigidbody.Velocity = _attackImpulse;
    }

    public void SetDazed() => Modifiers.DazedStatus.StartEffect(_config.DazedDuration);

    public void EndDazeOnGrounded()
    {
        if (Modifiers.Dazed)
            Modifiers.DazedStatus.EndEffect();
    }
}
