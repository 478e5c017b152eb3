using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Something that happens as long as its step runs.</summary>
public abstract class FtueBehaviour : Component, IFtueEventHandler
{
    [Authored] private FtueId _ftueId = null!;

    private bool _inProgress;

    public FtueId FtueId => _ftueId;

    protected static FtueSystem Ftue => FtueSystem.Instance;

    public void SetFtueState(FtueStateType state)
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

    protected void CompleteFtue() => _ftueId.Complete();

    protected override void OnEnabled() => Ftue.RegisterCompletedHandler(this);

    protected override void OnDisabled()
    {
        Ftue.UnregisterCompletedHandler(this);
        if (_inProgress)
            OnDeactivated();
        _inProgress = false;
    }
}
