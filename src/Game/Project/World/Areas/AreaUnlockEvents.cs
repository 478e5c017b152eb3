namespace Vorn.Project;

/// <summary>The child opens zones of the area that it is in.</summary>
public readonly record struct RequestZoneUnlockEvent(string AreaId, ZoneUnlockerConfig Config) : IGameEvent;

/// <summary>The child opens the zone behind a gate of the area that it is in.</summary>
public readonly record struct RequestGateUnlockEvent(string AreaId, string ZoneId) : IGameEvent;

/// <summary>The child opens the door to another area.</summary>
public readonly record struct RequestUnlockDoorEvent(AreaConfig AreaConfig, Action? OnUnlockedCallback) : IGameEvent;

/// <summary>Which zones open together, and for how many word stars.</summary>
public sealed class ZoneUnlockerConfig : Asset
{
    [Authored] public List<string> TargetZoneIds = [];
    [Authored] public int MinWordStars;
}
