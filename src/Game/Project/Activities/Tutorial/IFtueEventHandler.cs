using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Is told the state of its step when it registers and whenever that changes.</summary>
public interface IFtueEventHandler
{
    FtueId FtueId { get; }
    void SetFtueState(FtueStateType state);
}
