/*
 * Sets an animator trigger for each authored entry whose state equals the reported one. Several
 * entries may share a state, and their triggers are then set in list order; without a match the
 * animator is left alone.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Tells an animator the state of a step.</summary>
public sealed class FtueAnimator : FtueFollower
{
    [Authored] private Animator _animator = null!;
    [Authored] private List<FtueAnimationData> _ftueAnimationDatas = [];

    public override void SetFtueState(FtueStateType state)
    {
        foreach (var data in _ftueAnimationDatas)
            if (data.FtueState == state)
                _animator.SetTrigger(data.AnimationTrigger);
    }

    [AuthoredRecord]
    public sealed class FtueAnimationData
    {
        public FtueStateType FtueState;
        public string AnimationTrigger = "";
    }
}
