namespace Vorn.Project;

/// <summary>Why an area is entered. Analytics and the developer's tools tell them apart by number and name.</summary>
public enum AreaEnteredAction
{
    None = 0,
    Boot = 1,
    QuickTravel = 2,
    Door = 3,
    WorldAreaTeleporter = 4,
    TeleportToAreaTrigger = 5,
    ExitGate = 6,
    Activity = 7,
    Debug = 8,
    BenchmarkTool = 9,
    HubworldIdleCountdown = 10,
    AutomaticQuicktravelPopup = 11,
}

/// <summary>Takes the child to an area.</summary>
public record struct LoadAreaEvent : IGameEvent
{
    public AreaConfig Area;
    public string? StartingZoneIdOrNull;

    /// <summary>The name of an object in the hub at which the child appears.</summary>
    public string? HubWorldSpawnTarget;
    public AreaEnteredAction AreaEnteredAction;

    public override readonly string ToString() => $"Area: {Area}, StartingZoneIdOrNull: {StartingZoneIdOrNull}, HubWorldSpawnTarget: {HubWorldSpawnTarget}";
}

/// <summary>Takes the child to an area, where an activity begins at once.</summary>
public record struct LoadAreaWithActivityEvent : IGameEvent
{
    public AreaConfig Area;
    public string? StartingZoneIdOrNull;
    public ActivityType ActivityOrNone;
    public string? HubWorldSpawnTarget;
    public AreaEnteredAction AreaEnteredAction;

    public override readonly string ToString() =>
        $"Area: {Area}, StartingZoneIdOrNull: {StartingZoneIdOrNull}, ActivityOrNone: {ActivityOrNone}HubWorldSpawnTarget: {HubWorldSpawnTarget}";
}

/// <summary>Takes the child back to the hub.</summary>
public record struct GoToHubworldEvent(AreaEnteredAction AreaEnteredAction) : IGameEvent
{
    public override readonly string ToString() => $"AreaEnteredAction: {AreaEnteredAction}";
}

/// <summary>Asks to go back to the hub; the child may be asked whether it wants to.</summary>
/// <param name="IgnorePromptIfActivityEnded">Travels without the question when no activity is running.</param>
public record struct RequestGoToHubworldEvent(bool IgnorePromptIfActivityEnded, AreaEnteredAction AreaEnteredAction) : IGameEvent;

/// <summary>Back to free play.</summary>
public record struct StartPlayEvent : IGameEvent;

/// <summary>The play day is over.</summary>
public record struct DayEndedStateEvent : IGameEvent;
