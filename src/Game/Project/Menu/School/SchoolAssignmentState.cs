using System.Collections;

namespace Vorn.Project;

/// <summary>The street waits while the child looks at what its teacher has asked for.</summary>
public sealed class SchoolAssignmentState(AssignmentsViewController assignments) : IGameControllerState
{
    public void Enter(IGameControllerState? previous) => assignments.OpenAssignmentsView(static () => new StartPlayEvent().Raise());

    public IEnumerator Execute(GameStateMachine stateMachine)
    {
        yield return null;
    }

    public void ExecuteFixed(GameStateMachine stateMachine) { }
    public void Exit(IGameControllerState? next) { }
}
