namespace Vorn.Project.AI.BehaviourTree;

/// <summary>Finds out who came near, and whether it can be pushed: the pawn, or a goon that lives.</summary>
public sealed class CanAffectOther : ActionNode
{
    protected override TaskResult OnUpdate()
    {
        var other = Board.ProximityTriggerEventSignal.Other!.Entity;
        if ((other.GetInChildren<IAttackable>() ?? other.GetInParents<IAttackable>()) is not { } target)
            return TaskResult.Failure;
        Board.ProximityAttackTarget = target;
        return When(target.CharacterType == AttackInfo.CharacterType.Pawn || target is GoonAttackable { IsVulnerable: true });
    }
}

/// <summary>Somebody is near, and the goon is in a state to do something about it.</summary>
public sealed class ProximityAttackAllowed : ActionNode
{
    protected override TaskResult OnUpdate()
    {
        if (Board.IsVulnerable && Board.ProximityTriggerEventSignal.Other != null)
            return TaskResult.Success;
        (Board.ProximityTriggered, Board.ProximityTriggerEventSignal) = (false, default);
        return TaskResult.Failure;
    }
}

/// <summary>Pushes another goon out of its way. The pawn is only bumped on purpose.</summary>
public sealed class ProximityAttack : ActionNode
{
    private const float UpwardsAngle = 20;

    [Authored] private float _forceAppliedToGoons;

    protected override TaskResult OnUpdate()
    {
        if (Board.ProximityAttackTarget is not { CharacterType: not AttackInfo.CharacterType.Pawn } target)
            return TaskResult.Success;
        var force = target.CharacterType switch
        {
            AttackInfo.CharacterType.None => 0,
            AttackInfo.CharacterType.Goon => _forceAppliedToGoons,
            _ => throw new ArgumentOutOfRangeException(nameof(target), target.CharacterType, "Nobody pushes it aside."),
        };
        target.Attack(new()
        {
            Attacker = Goon.Attackable,
            Victim = target,
            Point = target.Transform.Position,
            ForceToApply = AttackInfo.KnockBackVector(target.Transform.Position - Goon.Position, UpwardsAngle) * force,
        });
        return TaskResult.Success;
    }
}

/// <summary>Goons take what they get.</summary>
public sealed class CounterAttack : ActionNode
{
    protected override TaskResult OnUpdate() => TaskResult.Failure;
}
