namespace Vorn.Project;

/// <summary>What a spawn point spawns, and when it fills again.</summary>
[AuthoredRecord]
public sealed class SpawnPointSettings
{
    public SpawnableType? Type;
    public bool OnlySpawnsWhenAreaIsReclaimed;
    public bool Respawns = true;

    /// <summary>Who took it finds the place empty until the next play day.</summary>
    public bool OncePerDay;

    /// <summary>Seconds until it fills again.</summary>
    public float RespawnMin = 5;
    public float RespawnMax = 1000;
}
