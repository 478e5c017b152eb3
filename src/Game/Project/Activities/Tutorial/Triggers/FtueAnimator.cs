using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Tells an animator the state of a step.</summary>
public sealed class FtueAnimator : Component, IFtueEventHandler
{
    [Authored] private Animator _animator = null!;
    [Authored] private FtueId _ftueId = null!;
    [Authored] private List<FtueAnimationData> _ftueAnimationDatas = [];

    public FtueId FtueId => _ftueId;

    public void SetFtueState(FtueStateType state)
    {
        foreach (var data in _ftueAnimationDatas)
            if (data.FtueState == state)
                _animator.SetTrigger(data.AnimationTrigger);
    }

    protected override void OnEnabled() => FtueSystem.Instance.RegisterCompletedHandler(this);
    protected override void OnDisabled() => FtueSystem.Instance.UnregisterCompletedHandler(this);

    [AuthoredRecord]
    public sealed class FtueAnimationData
    {
        public FtueStateType FtueState;
        public string AnimationTrigger = "";
    }
}
