namespace Vorn.Project;

/// <summary>A point of a round that is worth a pause.</summary>
public sealed class AmbientCharacterLookAroundWaypoint : Component
{
    [Authored] private FtueId? _enablingFtueOrNone;

    public bool CanStopAndIdle => _enablingFtueOrNone is null or { IsCompleted: true };
}
