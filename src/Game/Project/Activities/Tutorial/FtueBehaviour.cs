/*
 * Turns news of a step's state into a start and an end for subclasses. SetFtueState compares it
 * with a remembered flag, so repeated news of the same kind calls nothing twice; being disabled
 * while the step runs also ends it, through OnDeactivated alone.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Something that happens as long as its step runs.</summary>
public abstract class FtueBehaviour : FtueFollower
{
    private bool _inProgress;

    protected static FtueSystem Ftue => FtueSystem.Instance;

    public override void SetFtueState(FtueStateType state)
    {
        var isRunning = state == FtueStateType.Initiated;
        if (isRunning == _inProgress)
            return;
        if (isRunning)
            OnActivated();
        else
        {
            OnCompleted();
            OnDeactivated();
        }
        _inProgress = isRunning;
    }

    protected virtual void OnActivated() { }

    /// <summary>Also when the step is over without having been done.</summary>
    protected virtual void OnDeactivated() { }
    protected virtual void OnCompleted() { }

    protected void CompleteFtue() => FtueId.Complete();

    protected override void OnDisabled()
    {
        // Unregisters first, so that no news of the step comes in once the cleanup is done.
        base.OnDisabled();
        if (_inProgress)
            OnDeactivated();
        _inProgress = false;
    }
}
