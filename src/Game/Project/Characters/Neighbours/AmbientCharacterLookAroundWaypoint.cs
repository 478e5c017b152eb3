using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>A point of a round that is worth a pause.</summary>
public sealed class AmbientCharacterLookAroundWaypoint : Component
{
    [Authored] private FtueId? _enablingFtueOrNone;

    public bool CanStopAndIdle => _enablingFtueOrNone == null || FtueSystem.Instance.GetFtueState(_enablingFtueOrNone) == FtueStateType.Completed;
}
