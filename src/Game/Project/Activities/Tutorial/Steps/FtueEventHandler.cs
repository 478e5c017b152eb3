using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Shows an object from the start of a step on, and marks it as long as the step runs.</summary>
public sealed class FtueEventHandler : FtueFollower
{
    [Authored] private Entity? _rootObject;
    [Authored] private Entity? _ftueHighlightObject;

    public override void SetFtueState(FtueStateType state)
    {
        _rootObject?.SetActive(state != FtueStateType.None);
        _ftueHighlightObject?.SetActive(state == FtueStateType.Initiated);
    }
}
