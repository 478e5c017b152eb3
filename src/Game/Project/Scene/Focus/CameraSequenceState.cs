using System.Collections;

namespace Vorn.Project;

/// <summary>The child is shown something that was asked for while it played.</summary>
public readonly record struct RunCameraSequence : IGameEvent;

/// <summary>The camera has the word. The world moves on, and when all is said the child plays again.</summary>
public sealed class CameraSequenceState(ScreenViewController screenViewController, CameraFocusSystem cameraFocusSystem, AreaLogicSystem areaLogic) : IGameControllerState
{
    public bool ShowsWorld => true;

    public void Enter(IGameControllerState? previous)
    {
        screenViewController.NavigateToNone();
        areaLogic.UpdateActive = true;
    }

    public IEnumerator Execute(GameStateMachine stateMachine)
    {
        yield return cameraFocusSystem.RunSequence();
        new StartPlayEvent().Raise();
    }

    public void ExecuteFixed(GameStateMachine stateMachine) => areaLogic.AreaFixedUpdate();

    public void Exit(IGameControllerState? next)
    {
        areaLogic.UpdateActive = false;
        // Somebody else wanted the game before the sequence was over.
        if (cameraFocusSystem.HasAssignedSequence)
            cameraFocusSystem.Clear();
    }
}
