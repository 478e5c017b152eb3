using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Names a step of the tutorial; progress stores its state under this name.</summary>
public sealed class FtueId : IdAsset<FtueId>
{
    public FtueStateType State => FtueSystem.Instance.GetFtueState(this);
    public bool IsCompleted => State == FtueStateType.Completed;

    public void Initiate() => Set(FtueStateType.Initiated);
    public void Complete() => Set(FtueStateType.Completed);
    public void Set(FtueStateType state) => FtueSystem.Instance.SetFtueState(this, state, null);
}

/// <summary>From the start of one step to the end of another.</summary>
[AuthoredRecord]
public struct FtueInterval
{
    public FtueId? firstFtue;
    public FtueId? lastFtue;

    public readonly bool IsValid => firstFtue != null && lastFtue != null;
    public readonly bool IsInInterval => IsValid && firstFtue!.State != FtueStateType.None && !lastFtue!.IsCompleted;
    public readonly bool IsInValidInterval => IsInInterval;
}
