using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Starts a step where another is done.</summary>
public sealed class FtueInitiator : Component
{
    [Authored] private FtueId _ftueToCheck = null!;
    [Authored] private FtueId _ftueToInitiateIfNone = null!;

    protected override void OnStarted()
    {
        if (_ftueToCheck.IsCompleted && FtueSystem.Instance.GetFtueState(_ftueToInitiateIfNone) == FtueStateType.None)
            FtueSystem.Instance.SetFtueState(_ftueToInitiateIfNone, FtueStateType.Initiated, null);
    }
}
