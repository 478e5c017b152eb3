/*
 * Counts as active only in areas whose config has enemies active: entering an area keeps that flag
 * and switches the object on or off by it. Enabling the point turns off respawning in its
 * settings.
 */
namespace Vorn.Project;

/// <summary>Where an enemy turns up, once a visit, unless the area has none.</summary>
[Needs(typeof(GoonPatrol))]
public sealed class EnemySpawnPoint : SpawnPoint, IAreaLogicHandler
{
    [Authored] public GoonPatrol? Patrol;
    [Authored] public bool EnemiesEnabledInArea;
    [Authored] public bool ActiveWhileZoneIsLocked { get; set; } = true;

    public override bool IsSpawnerActive => EnemiesEnabledInArea && base.IsSpawnerActive;

    public void AreaEntered(AreaContext areaContext, Area area)
    {
        EnemiesEnabledInArea = areaContext.Config.EnemiesActive;
        Entity.SetActive(EnemiesEnabledInArea);
    }

    protected override void OnEnabled()
    {
        if (_settings != null)
            _settings.Respawns = false;
    }
}
