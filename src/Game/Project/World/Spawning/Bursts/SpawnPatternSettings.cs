namespace Vorn.Project;

/// <summary>How things fly out of a place.</summary>
[AuthoredRecord]
public sealed class PhysicsPatternSpawnerSettings
{
    /// <summary>Seconds before the first.</summary>
    public float InitialDelay;

    /// <summary>Seconds over which they are spread evenly.</summary>
    public float DurationOfSpawning = 1;

    /// <summary>Metres from the middle, towards where each flies.</summary>
    public float SpawnOffsetDistance = 1;

    /// <summary>Seconds until the pawn can pick it up; for pickups only.</summary>
    public float DelayBeforePickupFliesToPawn = 0.8f;
    public float InitialVelocityMin = 10;
    public float InitialVelocityMax = 13;
    public int Count;

    /// <summary>Comes to the pawn without being touched.</summary>
    public bool PickupAutoSetMagnetic;
}

/// <summary>The same, out of a wall. Angles in degrees, distances in metres.</summary>
[AuthoredRecord]
public sealed class ConeSpawnPatternProviderSettings
{
    public PhysicsPatternSpawnerSettings BaseSettings = new();

    /// <summary>Either way; 90 flies along the wall.</summary>
    public float HorizontalAngleRange = 45;

    /// <summary>0 straight ahead, 90 straight up.</summary>
    public float UpwardsVerticalRange = 10;
    public float HorizontalSpawnPosRandomOffset;
    public float VerticalSpawnPosRandomOffset;
}

public sealed class ConeSpawnPatternConfig : Asset
{
    [Authored] public ConeSpawnPatternProviderSettings Settings = new();
}

public sealed class SphereSpawnPatternConfig : Asset
{
    [Authored] public PhysicsPatternSpawnerSettings Settings = new();
}

public sealed class SphereSpawnPatternTypePairConfig : Asset
{
    [Authored] public SpawnableType? SpawnableType;
    [Authored] public PhysicsPatternSpawnerSettings Settings = new();
}

[AuthoredRecord]
public sealed class ConeSpawnPatternAndSpawnablePair
{
    public SpawnableType? SpawnableType;
    public ConeSpawnPatternConfig? SpawnPatternConfig;

    public ConeSpawnPatternProviderSettings Settings => SpawnPatternConfig!.Settings;
}

[AuthoredRecord]
public sealed class SphereSpawnPatternAndSpawnablePair
{
    public SpawnableType? SpawnableType;
    public SphereSpawnPatternConfig? SpawnPatternConfig;

    public PhysicsPatternSpawnerSettings Settings => SpawnPatternConfig!.Settings;
}
