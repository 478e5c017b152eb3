/*
 * Hits something attackable when it begins to touch the volume, as a solid contact or as a
 * trigger. Both ways meet in Attack, which finds the victim, fills the attack from the config and
 * raises the hook. Staying inside brings no further hit from here.
 */
namespace Vorn.Project;

/// <summary>A hazard: it hits whoever touches it.</summary>
public sealed class AttackVolume : Component, IContactHandler, ITriggerHandler
{
    [Authored] private AttackConfig _attackConfig = new();
    [Authored] private Hook _OnAttack = new();

    void IContactHandler.OnContactEnter(Contact contact) => Attack(contact.Other);
    void ITriggerHandler.OnTriggerEnter(Collider other) => Attack(other);

    /// <summary>Level, and a little upwards.</summary>
    public static Vector3 KnockBackVector(Transform own, Transform victim) => AttackInfo.KnockBackVector(own.Position - victim.Position);

    private void Attack(Collider other)
    {
        // What hangs below the collider is asked before what is above it. With nothing attackable
        // either way, there is neither a hit nor a hook.
        if ((other.Entity.GetInChildren<IAttackable>() ?? other.Entity.GetInParents<IAttackable>()) is not { } victim)
            return;
        victim.Attack(new()
        {
            Victim = victim,
            Point = victim.Transform.Position,
            InterruptsThroughInvulnerability = _attackConfig.AttackInterruptsEnemyAttack,
            DamagesThroughInvulnerability = _attackConfig.AttackDamagesThroughInvulnerability,
            InstantKill = _attackConfig.InstantKill,
            DamageOfAttack = _attackConfig.DamageOfAttack,
            ForceToApply = KnockBackVector(Transform, victim.Transform) * _attackConfig.Force,
            CausesStumble = false,
        });
        _OnAttack.Raise();
    }
}
