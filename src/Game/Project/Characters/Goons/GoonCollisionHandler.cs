/*
 * Sorts the contacts of a goon and of its doll's parts into facts on the blackboard, direct hits,
 * effects and death by falling. Contacts of the goon's own body go straight to Collision, while
 * those of the parts come through GoonBodyPart and are filtered in BodyPartCollision first.
 * Collision treats a valid charge before a tumbling doll, then checks for a deadly fall in either
 * case. Flags on the blackboard are only raised here, so whoever reads them has to clear them.
 * Contacts that come before there is a blackboard are dropped.
 */
using Vorn.Project.AI.BehaviourTree;
using Vorn.Project.Pawn;
using Vorn.Project.TriggerSystem;

namespace Vorn.Project;

/// <summary>Tells the tree what a charge ran into and who came near, and lets a tumbling doll be kicked, break things and fall to its end.</summary>
public sealed class GoonCollisionHandler : Component, IContactHandler
{
    /// <summary>What is touched from above is ground, or every kerb would end a charge.</summary>
    private const float LevelEnough = 0.6f;
    private const float BetweenHitsOfTheDead = 0.5f;
    private const float HitSpeed = 15;

    [Authored] private TriggerBase? _proximityTrigger;

    /// <summary>What a doll gets from a pawn that walks into it, in metres a second.</summary>
    [Authored] private float _ragdollPushForce = 3;
    [Authored] private float _hitForceMultiplier = 1;

    /// <summary>From this speed on a tumbling doll hits what it touches.</summary>
    [Authored] private float _ragdollAttackMagnitudeThreshold = 3;
    [Authored] private float _fallDeathMagnitudeThreshold = 9;

    private NpcBehaviourRunner _runner = null!;
    private GoonRagdollHandler _ragdollHandler = null!;
    private GoonAttackable _attackable = null!;
    /// <summary>
    /// Negative infinity lets the first touch of a dead doll through, however early in the game it
    /// comes.
    /// </summary>
    private double _lastDeadBodyHitTime = double.NegativeInfinity;

    void IContactHandler.OnContactEnter(Contact contact) => Collision(contact);

    /// <summary>One of the doll's own parts has touched something.</summary>
    public void BodyPartCollision(Contact contact)
    {
        // The doll's parts touch each other all the time, so its own bodies are left out.
        // AllowCollisions holds back the parts of a living goon only; a dead one still collides.
        if (_runner.Blackboard is not { } board || _ragdollHandler.Owns(contact.Other.Body) || (!_ragdollHandler.AllowCollisions && board.IsVulnerable))
            return;
        if (board.IsDead && IsCharacter(contact.Other))
        {
            var last = _lastDeadBodyHitTime;
            // The time is stored even when the touch is then dropped, so the pause counts from the
            // last touch, not from the last hit. With touches at 0, 0.3 and 0.6 seconds only the
            // first passes; the next to pass must come more than 0.5 seconds after its forerunner.
            _lastDeadBodyHitTime = Time.Now;
            if (Time.Now - last <= BetweenHitsOfTheDead)
                return;
        }
        Collision(contact);
    }

    protected override void OnCreated()
    {
        (_runner, _ragdollHandler, _attackable) = (Get<NpcBehaviourRunner>()!, Get<GoonRagdollHandler>()!, Get<GoonAttackable>()!);
        _proximityTrigger?.SubscribeToTrigger(ProximityTrigger);
    }

    private void Collision(Contact contact)
    {
        if (_runner.Blackboard is not { } board)
            return;
        // Looks below the touched entity first and then above it, because the collider may sit on
        // a child of the one that can be attacked. Null means plain surroundings.
        var victim = contact.Other.Entity.GetInChildren<IAttackable>() ?? contact.Other.Entity.GetInParents<IAttackable>();
        if (board.AttackIsValid)
            HitInCharge(board, victim, contact);
        else if (_ragdollHandler.Enabled && victim != null)
            HitAsDoll(board, victim, contact);
        // Runs after the charge or doll handling, with or without a victim. The speed is the
        // doll's cached one, downwards: with a threshold of 9, -9.5 kills and -9 does not. A pawn
        // touched in a valid charge does not count as the ground. The blow goes through the goon's
        // own Attack, without an attacker, so its tree learns of it like any other.
        var isPawn = board.AttackIsValid && victim?.CharacterType == AttackInfo.CharacterType.Pawn;
        if (!isPawn && _ragdollHandler.Enabled && _ragdollHandler.CachedVelocity.Y < -_fallDeathMagnitudeThreshold)
            _attackable.Attack(new()
            {
                Victim = _attackable,
                Point = PointOf(contact) ?? Transform.Position,
                InterruptsThroughInvulnerability = true,
                DamagesThroughInvulnerability = true,
                InstantKill = true,
                DamageOfAttack = 1,
            });
    }

    private void HitInCharge(GoonBlackboard board, IAttackable? victim, Contact contact)
    {
        if (victim == null)
        {
            // Only the first point is judged: a normal with Y 0.9 is floor and raises nothing, one
            // with 0.1 is a wall. A contact without points counts as a wall too. The |= keeps a
            // wall met earlier when floor is touched afterwards.
            board.CollidedWithEnvironment |= contact.Points is not [{ Normal.Y: > LevelEnough }, ..];
            return;
        }
        (board.LastAttackedCharacter, board.LastCollision) = (victim, new(contact.Other, PointOf(contact)));
        switch (victim.CharacterType)
        {
            case AttackInfo.CharacterType.Goon:
                (board.CollidedWithGoon, board.AttackHit) = (true, true);
                break;
            case AttackInfo.CharacterType.Object:
                board.AttackHit = true;
                break;
            // When the pawn wins, neither flag is raised, though the victim and the contact have
            // been noted above. Without contact points the pawn cannot win.
            case AttackInfo.CharacterType.Pawn when !PawnWins(contact):
                (board.CollidedWithPawn, board.AttackHit) = (true, true);
                break;
            case AttackInfo.CharacterType.None or AttackInfo.CharacterType.StreetCleaner:
                // These are struck at once from here, and AttackHit stays as it was. The push
                // points from the goon's collider to the victim.
                Hit(victim, contact, AttackInfo.KnockBackVector(victim.Transform.Position - contact.Own.Transform.Position) * (HitSpeed * _hitForceMultiplier));
                break;
        }
    }

    private void HitAsDoll(GoonBlackboard board, IAttackable victim, Contact contact)
    {
        switch (victim.CharacterType)
        {
            case AttackInfo.CharacterType.Goon:
                Trigger(GoonEffectsHandler.EffectTrigger.RagdollCollidedWithGoon);
                break;
            // A goon that is dead or has a blow waiting is not pushed, nor is one whose pawn has
            // just jump attacked. If no PawnController is found, the null passes the test and the
            // push happens. It points from the pawn to the touched part, so the doll is kicked
            // away.
            case AttackInfo.CharacterType.Pawn when board is { IsVulnerable: true, WasAttacked: false } && PawnOf(contact)?.PawnAttack.JumpAttackedRecently != true:
                Trigger(GoonEffectsHandler.EffectTrigger.RagdollCollidedWithPawn);
                _ragdollHandler.AddForceToTorso(AttackInfo.KnockBackVector(contact.Own.Transform.Position - contact.Other.Transform.Position) * _ragdollPushForce, null);
                break;
            // Speed counts in whatever direction, unlike in the check for a deadly fall. The hit
            // carries no force, only damage.
            case AttackInfo.CharacterType.Object when _ragdollHandler.CachedVelocity.Length() > _ragdollAttackMagnitudeThreshold:
                Hit(victim, contact, default);
                break;
        }
    }

    private void Hit(IAttackable victim, Contact contact, Vector3 force) => victim.Attack(new()
    {
        Attacker = _attackable,
        Victim = victim,
        Point = PointOf(contact) ?? victim.Transform.Position,
        ForceToApply = force,
        DamageOfAttack = 1,
        CausesStumble = false,
    });

    /// <summary>Who lands on a charging goon has hit first.</summary>
    private bool PawnWins(Contact contact) =>
        PawnOf(contact)?.PawnAttack is { ActiveJumpAttackConfig.AttackInterruptsEnemyAttack: true } attack && !contact.Points.IsEmpty
        && attack.AttackIsValid(_attackable, contact.Points[0].Position, contact.Own, contact.Points[0].Normal.Y);

    private void Trigger(GoonEffectsHandler.EffectTrigger effect)
    {
        _runner.Context.GoonContext.SoundEffects?.TriggerEffect(effect);
        _runner.Context.GoonContext.VisualEffects?.TriggerEffect(effect);
    }

    private void ProximityTrigger(TriggerEventSignal signal)
    {
        if (_runner.Blackboard is { } board)
            (board.ProximityTriggered, board.ProximityTriggerEventSignal) = (true, signal);
    }

    /// <summary>
    /// Null rather than zero, so that each caller can choose its own fallback position.
    /// </summary>
    private static Vector3? PointOf(Contact contact) => contact.Points.IsEmpty ? null : contact.Points[0].Position;

    private static PawnController? PawnOf(Contact contact) => contact.Other.Entity.GetInParents<PawnController>();

    /// <summary>
    /// A collider without a body is never a character, which spares the search through its parents.
    /// </summary>
    private static bool IsCharacter(Collider other) =>
        other.Body != null && (other.Entity.GetInParents<NpcBehaviourRunner>() != null || other.Entity.GetInParents<PawnMotor>() != null);
}

/// <summary>Hands on what one part of the doll touches.</summary>
internal sealed class GoonBodyPart : Component, IContactHandler
{
    public GoonCollisionHandler? Owner { get; set; }

    /// <summary>
    /// Without an owner the contact is simply dropped.
    /// </summary>
    void IContactHandler.OnContactEnter(Contact contact) => Owner?.BodyPartCollision(contact);
}
