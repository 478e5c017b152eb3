using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>For designers to wire: a control or an animation sets a step.</summary>
public sealed class FtueStateChanger : Component
{
    [Authored] public FtueId FtueId = null!;
    [Authored] public FtueStateType State;

    public void ChangeFtueState() => FtueId.Set(State);
}
