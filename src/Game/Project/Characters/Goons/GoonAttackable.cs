namespace Vorn.Project;

/// <summary>What a goon does with a hit: it goes onto the blackboard, and the tree decides.</summary>
public sealed class GoonAttackable : Component, IAttackable
{
    [Authored] public Hook OnAttacked = new();
    [Authored] private AttackableHealth? _attackableHealthOrNull;

    private NpcBehaviourRunner _runner = null!;
    private GoonRagdollHandler _ragdollHandler = null!;
    private AttackInfo? _lastAttackInfo;

    public bool CanBeJumpAttacked { get; set; } = true;
    public AttackInfo.CharacterType CharacterType => AttackInfo.CharacterType.Goon;
    public CapsuleCollider Collider { get; private set; } = null!;
    public bool IsDead => _runner.Blackboard is { IsDead: true };
    public bool IsVulnerable => !IsDead;
    public bool Invulnerable => IsDead;
    public bool Ragdolled => _runner.Blackboard is { RagdollEnabled: true };

    /// <summary>The top of its head.</summary>
    public float MaxY => Ragdolled ? _ragdollHandler.MaxY : Collider.Bounds.Max.Y;

    public void Attack(AttackInfo info)
    {
        // It bumps nobody any more, though its tree learns of the blow only later.
        if (info is { IsJumpAttack: true, InterruptsThroughInvulnerability: true } && _runner.Blackboard is { } board)
            board.AttackIsValid = false;
        // Who is landed on is flat first; the blow counts when it pops up again.
        if (info.IsJumpAttack && !Ragdolled && Get<SoftHead>() is { } head)
            head.Flatten(() => Take(info));
        else
            Take(info);
    }

    public void CounterAttack(AttackInfo info)
    {
        if (info is { AllowCounterAttacks: true, Attacker: { } attacker })
            attacker.Attack(new() { Attacker = this, Victim = attacker, Point = info.Point, ForceToApply = -info.ForceToApply });
    }

    /// <summary>The tree lets the last hit count.</summary>
    public void SufferEffectsOfAttack()
    {
        OnAttacked.Raise();
        _attackableHealthOrNull?.Attack(_lastAttackInfo!);
        if (_attackableHealthOrNull is not { Health: > 0 })
            _ragdollHandler.QueueKnockout(_lastAttackInfo!);
    }

    protected override void OnCreated() =>
        (_runner, _ragdollHandler, Collider) = (Get<NpcBehaviourRunner>()!, Get<GoonRagdollHandler>()!, Get<CapsuleCollider>()!);

    private void Take(AttackInfo info)
    {
        if (_runner.Blackboard is not { } board)
            return;
        _lastAttackInfo = info;
        (board.AttackInfo, board.WasAttacked) = (info, true);
    }
}
