using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Water, lava, a bottomless pit: whoever falls in is brought back.</summary>
public sealed class DeathCollision : Component, ITriggerHandler
{
    [Authored] public DeathHandlerConfig.PawnDeathType DeathType;

    protected override void OnCreated() => Entity.Layer = GameLayers.DeathCollider;

    public void OnTriggerEnter(Collider other) => DeathLogic(other, DeathType);

    /// <summary>A pawn that fell in while another death was still running would stay in the water for good.</summary>
    public void OnTriggerStay(Collider other) => DeathLogic(other, DeathType);

    public static void DeathLogic(Collider other, DeathHandlerConfig.PawnDeathType deathType) =>
        other.Entity.Get<PawnController>()?.DeathHandler?.Death(deathType, zoneSpawnPoint: false);
}
