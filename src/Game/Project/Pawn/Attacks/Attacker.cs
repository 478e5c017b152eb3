/*
 * Turns a hard enough collision into a killing hit. OnStep keeps the body's velocity from each
 * step, and OnContactEnter measures the impact by that kept value.
 */
namespace Vorn.Project;

/// <summary>A moving thing that hits what it runs into, but never the pawn.</summary>
public sealed class Attacker : Component, IContactHandler
{
    private const float ForcePerSpeed = 4;

    [Authored] private Body? _rigidbody;
    [Authored] private float _attackMagnitudeThreshold = 3;

    private Vector3 _cachedVelocity;

    protected override void OnCreated() => _rigidbody ??= Get<Body>();

    // The contact itself has already changed it.
    protected override void OnStep() => _cachedVelocity = _rigidbody!.Velocity;

    void IContactHandler.OnContactEnter(Contact contact)
    {
        if (contact.Points.IsEmpty || contact.Other.Entity.GetInParents<IAttackable>() is not { } victim || victim.CharacterType == AttackInfo.CharacterType.Pawn)
            return;
        var point = contact.Points[0];
        // Running level at 5 straight into something gives 5, above the default threshold of 3; at
        // 60 degrees from the normal it gives 2.5 and nothing is hit.
        var speed = AttackInfo.ApproachSpeed(point.Normal, _cachedVelocity);
        if (speed <= _attackMagnitudeThreshold)
            return;
        // The normal is turned round to push the victim onwards; a speed of 5 makes a push of 20.
        victim.Attack(new()
        {
            Victim = victim,
            Point = point.Position,
            InterruptsThroughInvulnerability = true,
            DamagesThroughInvulnerability = true,
            InstantKill = true,
            DamageOfAttack = 1,
            ForceToApply = AttackInfo.KnockBackVector(-point.Normal) * (speed * ForcePerSpeed),
        });
    }
}
