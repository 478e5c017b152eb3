namespace Vorn.Project.Spawning;

/// <summary>Remembers with the child's play day which places it has emptied that fill once a day only.</summary>
public sealed class OnceADay(DailyActivitiesProfileController today)
{
    public bool IsTaken(Area area, SpawnerBase spawner) => today.HasTakenSpawn(KeyOf(area, spawner));

    public void Take(Area area, SpawnerBase spawner) => today.TakeSpawn(KeyOf(area, spawner));

    // A dot would part the key when it is saved by its path.
    private static string KeyOf(Area area, SpawnerBase spawner) => $"{area.AreaId}/{spawner.Name}".Replace('.', '_');
}
