using Vorn.Project.Pawn;
using Vorn.Project.TriggerSystem;

namespace Vorn.Project;

/// <summary>Water, lava, a bottomless pit: whoever falls in is brought back.</summary>
public sealed class DeathCollision : TriggerReceiverBase
{
    [Authored] public DeathHandlerConfig.PawnDeathType DeathType;

    protected override void OnCreated()
    {
        base.OnCreated();
        Entity.Layer = GameLayers.DeathCollider;
    }

    protected override void OnTriggerEvent(TriggerEventSignal signal) => DeathLogic(signal, DeathType);

    public static void DeathLogic(TriggerEventSignal signal, DeathHandlerConfig.PawnDeathType deathType)
    {
        if (!signal.HasHitTriggerCollider)
            signal.Other?.Entity.Get<PawnController>()?.DeathHandler?.Death(deathType, zoneSpawnPoint: false);
    }
}
