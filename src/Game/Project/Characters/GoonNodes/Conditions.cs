/*
 * Lets a behaviour tree branch on the state of the goon and the pawn. An update reads a flag on
 * the Board, or asks the goon's own parts, and passes the result through When. Flags that stand
 * for an event are lowered in OnStop and not while answering, so the answer stays the same for as
 * long as the node runs.
 */
namespace Vorn.Project.AI.BehaviourTree;

// Questions with one answer. Those about something that happened use it up: asked again, they say no.

public sealed class AttackDamagesThroughInvulnerability : ActionNode
{
    /// <summary>
    /// No attack on the Board counts as no.
    /// </summary>
    protected override TaskResult OnUpdate() => When(Board.AttackInfo is { DamagesThroughInvulnerability: true });
}

public sealed class AttackInterruptsInvulnerable : ActionNode
{
    protected override TaskResult OnUpdate() => When(Board.AttackInfo is { InterruptsThroughInvulnerability: true });
}

public sealed class AttackIsForced : ActionNode
{
    [Authored] private ToggleAttackIsForced.ForcedAttackType _forcedAttackType;
    [Authored] private bool _resetOnStop;

    /// <summary>
    /// Any matches whatever was forced; otherwise the kinds must be equal. A node set to BullRush
    /// says no while Default is forced.
    /// </summary>
    protected override TaskResult OnUpdate() =>
        When(Board.AttackIsForced && (_forcedAttackType == ToggleAttackIsForced.ForcedAttackType.Any || _forcedAttackType == Board.ForcedAttackType));

    /// <summary>
    /// This looks neither at the answer nor at the kind: with the reset on, a node that asked for
    /// another kind lowers the flag too.
    /// </summary>
    protected override void OnStop() => Board.AttackIsForced &= !_resetOnStop;
}

public sealed class AttackSequenceLocked : ActionNode
{
    protected override TaskResult OnUpdate() => When(Board.AttackSequenceLocked);
}

/// <summary>There is a way to where the pawn stands.</summary>
public sealed class CanReachPawn : ActionNode
{
    /// <summary>
    /// Compares areas of the path graph and searches no way, so it is cheap to ask at every update.
    /// </summary>
    protected override TaskResult OnUpdate() => When(Goon.PawnController?.CurrentPathGraphArea == Goon.PathFinder.CurrentPathGraphArea);
}

public sealed class DidHitEnvironment : ActionNode
{
    protected override TaskResult OnUpdate() => When(Board.CollidedWithEnvironment);
    protected override void OnStop() => Board.CollidedWithEnvironment = false;
}

public sealed class DidHitPawn : ActionNode
{
    protected override TaskResult OnUpdate() => When(Board.CollidedWithPawn);
    protected override void OnStop() => Board.CollidedWithPawn = false;
}

public sealed class HitAttackable : ActionNode
{
    protected override TaskResult OnUpdate() => When(Board.AttackHit);
    /// <summary>
    /// ChargeEffect lowers this flag as well when it stops, so whichever stops first uses up the
    /// hit for both.
    /// </summary>
    protected override void OnStop() => Board.AttackHit = false;
}

public sealed class InPatrolMode : ActionNode
{
    protected override TaskResult OnUpdate() => When(Board.InPatrolMode);
}

public sealed class InProximityToPawn : ActionNode
{
    [Authored] private float _range = 15;

    /// <summary>
    /// Squares on both sides save a root: a range of 15 compares with 225, and exactly 15 away is
    /// not near.
    /// </summary>
    protected override TaskResult OnUpdate() => When(Vector3.DistanceSquared(Goon.PawnPosition, Goon.Position) < _range * _range);
}

public sealed class InRagdollMode : ActionNode
{
    protected override TaskResult OnUpdate() => When(Goon.RagdollHandler.Enabled);
}

public sealed class IsDead : ActionNode
{
    protected override TaskResult OnUpdate() => When(Board.IsDead);
}

public sealed class IsInvulnerable : ActionNode
{
    protected override TaskResult OnUpdate() => When(Board.IsInvulnerable);
}

public sealed class PawnIsDead : ActionNode
{
    /// <summary>
    /// Without a pawn, or without its death handler, the answer is no.
    /// </summary>
    protected override TaskResult OnUpdate() => When(Goon.PawnController?.DeathHandler is { IsDead: true });
}

public sealed class ProximityTriggered : ActionNode
{
    protected override TaskResult OnUpdate() => When(Board.ProximityTriggered);
    /// <summary>
    /// Lowers only the flag; the signal that says who came near stays on the Board for the nodes
    /// that read it.
    /// </summary>
    protected override void OnStop() => Board.ProximityTriggered = false;
}

public sealed class ShouldBeKilledImmediately : ActionNode
{
    protected override TaskResult OnUpdate() => When(Board.ShouldBeKilledImmediately);
}

public sealed class WasAttacked : ActionNode
{
    protected override TaskResult OnUpdate() => When(Board.WasAttacked);
    protected override void OnStop() => Board.WasAttacked = false;
}
