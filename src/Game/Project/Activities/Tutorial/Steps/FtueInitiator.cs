/*
 * Initiates a step from OnStarted if another is completed, and only while the first is at None, so
 * progress isn't set back.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Starts a step where another is done.</summary>
public sealed class FtueInitiator : Component
{
    [Authored] private FtueId _ftueToCheck = null!;
    [Authored] private FtueId _ftueToInitiateIfNone = null!;

    protected override void OnStarted()
    {
        if (_ftueToCheck.IsCompleted && _ftueToInitiateIfNone.State == FtueStateType.None)
            _ftueToInitiateIfNone.Initiate();
    }
}
