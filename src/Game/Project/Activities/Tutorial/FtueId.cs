using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Names a step of the tutorial; progress stores its state under this name.</summary>
public sealed class FtueId : IdAsset<FtueId>
{
    public bool IsCompleted => FtueSystem.Instance.GetFtueState(this) == FtueStateType.Completed;

    public void Complete() => FtueSystem.Instance.SetFtueState(this, FtueStateType.Completed, null);
}

/// <summary>From the start of one step to the end of another.</summary>
[AuthoredRecord]
public struct FtueInterval
{
    public FtueId? firstFtue;
    public FtueId? lastFtue;

    public readonly bool IsValid => firstFtue != null && lastFtue != null;
    public readonly bool IsInInterval => IsValid && FtueSystem.Instance.GetFtueState(firstFtue!) != FtueStateType.None && !lastFtue!.IsCompleted;
    public readonly bool IsInValidInterval => IsInInterval;
}
