/*
 * Strikes whoever a charge ran into and answers, by the kind of victim, whether the charge has
 * done its work. An update takes collision and victim from the Board, works out strength and
 * direction, and hands the finished attack to the victim; if either is missing it fails and
 * strikes nobody. OnStop clears both, so a later run can't strike on an old collision.
 */
namespace Vorn.Project.AI.BehaviourTree;

/// <summary>What a charge does to whom it has run into.</summary>
public sealed class ChargeEffect : ActionNode
{
    public enum ChargeImpactEffect { KnockBack, PushToSide }

    /// <summary>After whom it answers that it is content.</summary>
    public enum StopEvent { OnHitPawn, OnHitAny, OnHitGoon, NoStopping }

    [Authored] private ChargeImpactEffect _chargeImpactEffect;

    /// <summary>The faster it is, the farther they fly.</summary>
    [Authored] private bool _useCollisionVelocity;

    /// <summary>Metres a second.</summary>
    [Authored("_impactForce")] private float _impactForceForPawn;
    [Authored] private float _impactForceForGoons;
    [Authored] private float _upwardsAngle = 25;
    [Authored] private float _sidewaysAngle = 25;
    [Authored] private StopEvent _stopEvent;

    protected override TaskResult OnUpdate()
    {
        if (Board is not { LastCollision: { } collision, LastAttackedCharacter: { } victim })
            return TaskResult.Failure;
        var force = victim.CharacterType switch
        {
            AttackInfo.CharacterType.Goon => _impactForceForGoons,
            AttackInfo.CharacterType.Pawn => _impactForceForPawn,
            // No charge moves a street cleaner either.
            _ => 0,
        };
        // A force of 2 at a speed of 6 becomes 12; a goon that has come to rest pushes with 0.
        if (_useCollisionVelocity)
            force *= Goon.Physics.Velocity.Length();
        // A goon is only pushed; anyone else loses 1 hit point, even where the force is 0.
        victim.Attack(new()
        {
            Attacker = Goon.Attackable,
            Victim = victim,
            Point = collision.Point ?? victim.Transform.Position,
            InterruptsThroughInvulnerability = true,
            DamageOfAttack = victim.CharacterType == AttackInfo.CharacterType.Goon ? 0 : 1,
            ForceToApply = AttackInfo.KnockBackVector(PushDirection(collision), _upwardsAngle) * force,
        });
        // NoStopping falls through to the last arm, where the comparison makes it a no.
        return When(_stopEvent switch
        {
            StopEvent.OnHitPawn => victim.CharacterType == AttackInfo.CharacterType.Pawn,
            StopEvent.OnHitGoon => victim.CharacterType == AttackInfo.CharacterType.Goon,
            _ => _stopEvent == StopEvent.OnHitAny,
        });
    }

    protected override void OnStop() => (Board.LastCollision, Board.LastAttackedCharacter, Board.AttackHit) = (null, null, false);

    private Vector3 PushDirection(GoonCollision collision)
    {
        var way = (collision.Other.Body?.Position ?? collision.Other.Transform.Position) - Goon.Physics.Position;
        var push = way.Flat().Unit();
        // Who stands higher would be pushed up its belly.
        if (push == default || way.Y > 0)
            push = Goon.transform.Forward;
        if (_chargeImpactEffect == ChargeImpactEffect.KnockBack)
            return push;
        // Who stands to the right is turned by the positive angle. Straight ahead the product is
        // 0, which counts as left; so does the fallback to Forward.
        var side = Vector3.Dot(push, Goon.transform.Right) > 0 ? _sidewaysAngle : -_sidewaysAngle;
        return Vector3.Transform(push, Angles.ToRotation(0, side, 0));
    }
}
