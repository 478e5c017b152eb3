namespace Vorn.Project.AI.BehaviourTree;

/// <summary>Takes the hit points of the last blow.</summary>
public sealed class SufferDamage : ActionNode
{
    /// <summary>Only what kills at once still does.</summary>
    [Authored] private bool _immortal;

    protected override TaskResult OnUpdate()
    {
        if (_immortal)
            return TaskResult.Success;
        if (Board.AttackInfo is not { DamageOfAttack: > 0 } attack)
            return TaskResult.Failure;
        Board.DamageSuffered += attack.DamageOfAttack;
        return TaskResult.Success;
    }
}

/// <summary>Flies as the last blow sends it.</summary>
public sealed class SufferAttackEffect : ActionNode
{
    protected override TaskResult OnUpdate()
    {
        if (Board.AttackInfo == null)
            return TaskResult.Failure;
        Goon.Attackable.SufferEffectsOfAttack();
        return TaskResult.Success;
    }
}
