namespace Vorn.Project.AI.BehaviourTree;

/// <summary>Sets something, and is done.</summary>
public abstract class SwitchNode : ActionNode
{
    [Authored] protected bool _newState;

    protected override TaskResult OnUpdate()
    {
        Switch();
        return TaskResult.Success;
    }

    protected abstract void Switch();
}

public sealed class LockAttackSequence : SwitchNode
{
    protected override void Switch() => Board.AttackSequenceLocked = _newState;
}

/// <summary>As long as one goon is in combat, no wall can be used: only from the scraping to the end of a charge.</summary>
public sealed class ToggleCombatState : SwitchNode
{
    protected override void Switch() => Board.CanInterruptWordGames = _newState;
}

/// <summary>On its feet, or free to be thrown.</summary>
public sealed class ToggleKinematicIsRequired : SwitchNode
{
    protected override void Switch() => Goon.GoonMotor.ToggleKinematicIsRequired(_newState);
}

/// <summary>Asks for an attack on the pawn that came near.</summary>
public sealed class ToggleAttackIsForced : SwitchNode
{
    public enum ForcedAttackType { Any, BullRush, Default }

    [Authored] private ForcedAttackType _forcedAttackType;

    protected override void Switch()
    {
        if (!_newState)
            Board.AttackIsForced = false;
        else if (Board.ProximityAttackTarget!.CharacterType == AttackInfo.CharacterType.Pawn)
            (Board.AttackIsForced, Board.AttackSequenceLocked, Board.ForcedAttackType) = (true, false, _forcedAttackType);
    }
}

/// <summary>Vulnerability follows death alone; older trees still say it.</summary>
public sealed class ToggleInvulnerable : SwitchNode
{
    protected override void Switch() { }
}

/// <inheritdoc cref="ToggleInvulnerable"/>
public sealed class ToggleVulnerable : SwitchNode
{
    protected override void Switch() { }
}
