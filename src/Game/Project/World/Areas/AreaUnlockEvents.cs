namespace Vorn.Project;

/// <summary>The child opens zones of the area that it is in.</summary>
public readonly record struct RequestZoneUnlockEvent(string AreaId, ZoneUnlockerConfig Config) : IGameEvent;

/// <summary>The child opens the zone behind a gate of the area that it is in.</summary>
public readonly record struct RequestGateUnlockEvent(string AreaId, string ZoneId) : IGameEvent;

/// <summary>The child opens the door to another area.</summary>
public readonly record struct RequestUnlockDoorEvent(AreaConfig AreaConfig, Action? OnUnlockedCallback) : IGameEvent;

/// <summary>Something large has opened in front of the child.</summary>
/// <param name="Calm">Seconds of undisturbed play before the child is told: behind a gate the camera looks round first.</param>
public readonly record struct PlaceOpenedEvent(string Name, float Calm = 0) : IGameEvent;

/// <summary>Which zones open together, and for how many word stars.</summary>
public sealed class ZoneUnlockerConfig : Asset
{
    [Authored] public List<string> TargetZoneIds = [];
    [Authored] public int MinWordStars;
}
