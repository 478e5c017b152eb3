/*
 * Decides what becomes of a thing that falls into a deadly place. A signal from the input reaches
 * OnTriggerEvent, which first reports a fallen body that isn't the pawn and then hands over to
 * DeathLogic. That is static and needs only a signal and a kind of death, so it works without a
 * DeathCollision too. The signal's value plays no part.
 */
using Vorn.Project.Pawn;
using Vorn.Project.TriggerSystem;

namespace Vorn.Project;

/// <summary>Water, lava, a bottomless pit: the child is brought back, things return to where they began, coins come to the child.</summary>
public sealed class DeathCollision : TriggerReceiverBase
{
    [Authored] public DeathHandlerConfig.PawnDeathType DeathType;

    /// <summary>Where something other than the child has fallen in.</summary>
    public event Action<Vector3>? OnThingFellIn;

    protected override void OnCreated()
    {
        // Subscribes to the input; without it no signal would arrive.
        base.OnCreated();
        Entity.Layer = GameLayers.DeathCollider;
    }

    protected override void OnTriggerEvent(TriggerEventSignal signal)
    {
        // Told before DeathLogic, which may move the body away from where it fell in.
        if (signal.Other is { IsTrigger: false, Body: { } body } && body.Get<PawnController>() == null)
            OnThingFellIn?.Invoke(body.Position);
        DeathLogic(signal, DeathType);
    }

    public static void DeathLogic(TriggerEventSignal signal, DeathHandlerConfig.PawnDeathType deathType)
    {
        if (signal.Other is not { IsTrigger: false, Entity.IsStatic: false } other)
            return;
        // The first match decides, so a pawn is never also treated as an enemy, a carryable or a
        // pickup.
        if (other.Entity.Get<PawnController>() is { } pawn)
            pawn.DeathHandler?.Death(deathType, zoneSpawnPoint: false);
        else if (Trigger.IsCorrectLayer(other.Entity, Trigger.EnemyNpcLayer))
            other.Entity.GetInParents<NpcBehaviourRunner>()?.Blackboard?.KillImmediately();
        else if (signal.HasHitCarryableObject(out var carryable))
            carryable.OnRespawn(0);
        else if (other.Entity.Layer == GameLayers.Attackable)
            Destroy(other);
        else if (other.Entity.GetInParents<PickupBase>() is { IsBeingPickedUp: false } pickup)
        {
            pickup.SkipDelay();
            new RegisterPickup(pickup).Raise();
        }
    }

    private static void Destroy(Collider other)
    {
        // Leaves a collider alone when something attackable hangs below it; only one that belongs
        // to an attackable parent passes the hit on.
        if (other.Entity.GetInChildren<IAttackable>() != null || other.Entity.GetInParents<IAttackable>() is not { } victim)
            return;
        victim.Attack(new()
        {
            Victim = victim,
            Point = victim.Transform.Position,
            InstantKill = true,
            DamagesThroughInvulnerability = true,
            InterruptsThroughInvulnerability = true,
            CausesStumble = false,
        });
    }
}
