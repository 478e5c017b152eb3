/*
 * Turns hard contacts of a carryable into attacks. OnContactEnter measures the hit, looks for an
 * IAttackable below or above the entity it met, and strikes each one once until the next pick-up
 * clears _attackablesHit. A destructable object then breaks and goes to Hidden.
 */
namespace Vorn.Project;

public sealed partial class CarryableObject
{
    private const float KnockUpwards = 25;

    /// <summary>Metres a second that a hit must exceed to count.</summary>
    [Authored] private float _attackMagnitudeThreshold = 3;
    [Authored] private float _throwAttackImpactForce = 5;
    [Authored] private bool _throwsCountAsAttacks = true;

    private readonly List<IAttackable> _attackablesHit = [];
    /// <summary>
    /// Shared by the room check before a release and by WakeNeighbours, so its contents last only
    /// until the next query.
    /// </summary>
    private readonly Collider[] _neighbourCollidersCheckResults = new Collider[10];
    private Vector3 _cachedVelocity;

    void IContactHandler.OnContactEnter(Contact contact)
    {
        if (!_throwsCountAsAttacks || contact.Points.IsEmpty)
            return;
        var point = contact.Points[0];
        // Uses the velocity kept by OnStep, because the collision may already have changed the
        // body's own.
        var magnitude = AttackInfo.ApproachSpeed(point.Normal, _cachedVelocity);
        if (magnitude <= _attackMagnitudeThreshold)
            return;
        var other = contact.Other.Entity;
        if ((other.GetInChildren<IAttackable>() ?? other.GetInParents<IAttackable>()) is not { } victim || _attackablesHit.Contains(victim))
            return;
        _attackablesHit.Add(victim);
        // A pawn takes no blow, but a destructable object still breaks on it. With the defaults a
        // hit at speed 4 pushes with 4, one at 8 with 5.
        if (victim.CharacterType != AttackInfo.CharacterType.Pawn)
            victim.Attack(new AttackInfo
            {
                Victim = victim,
                Point = point.Position,
                InterruptsThroughInvulnerability = true,
                DamagesThroughInvulnerability = true,
                ForceToApply = Math.Clamp(magnitude, 0, _throwAttackImpactForce) * AttackInfo.KnockBackVector(-point.Normal, KnockUpwards),
                DamageOfAttack = 1,
            });
        if (_config.Destructable)
            Break();
    }

    /// <summary>Hidden, or it would be offered again, unseen, as soon as the pawn has left it.</summary>
    private void Break()
    {
        SetState(CarryableState.Hidden);
        // SetState leaves the collider alone, so it is switched off here; Respawn switches it on
        // again.
        _collider.Enabled = false;
        OnDestroyed.Raise();
    }
}
