namespace Vorn.Project;

/// <summary>Where a door leads, the marker that takes the child there, and the place in front of it for who comes back.</summary>
public sealed class AreaDoorTeleporter : Component
{
    [Authored] public WorldArMarker ArMarker = null!;
    [Authored] public Entity PawnSpawnLocation = null!;
    [Authored] public AreaConfig TargetArea = null!;

    // The way back is found by this name, so it must be the only one.
    protected override void OnCreated() => PawnSpawnLocation.Name += TargetArea?.Name;
}

/// <summary>Tells what lies behind a door.</summary>
public sealed class DoorSign : Component
{
    [Authored] public Label DoorSignText = null!;
}
