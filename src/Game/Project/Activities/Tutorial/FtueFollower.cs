using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Hears of its step as long as it is switched on.</summary>
public abstract class FtueFollower : Component, IFtueEventHandler
{
    [Authored] private FtueId _ftueId = null!;

    public FtueId FtueId => _ftueId;

    public abstract void SetFtueState(FtueStateType state);

    protected override void OnEnabled() => FtueSystem.Instance.RegisterCompletedHandler(this);
    protected override void OnDisabled() => FtueSystem.Instance.UnregisterCompletedHandler(this);
}
