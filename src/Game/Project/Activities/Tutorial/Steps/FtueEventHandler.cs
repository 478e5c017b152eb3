using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Shows an object from the start of a step on, and marks it as long as the step runs.</summary>
public sealed class FtueEventHandler : Component, IFtueEventHandler
{
    [Authored] private FtueId _ftueId = null!;
    [Authored] private Entity? _rootObject;
    [Authored] private Entity? _ftueHighlightObject;

    public FtueId FtueId => _ftueId;

    public void SetFtueState(FtueStateType state)
    {
        _rootObject?.SetActive(state != FtueStateType.None);
        _ftueHighlightObject?.SetActive(state == FtueStateType.Initiated);
    }

    protected override void OnEnabled() => FtueSystem.Instance.RegisterCompletedHandler(this);
    protected override void OnDisabled() => FtueSystem.Instance.UnregisterCompletedHandler(this);
}
