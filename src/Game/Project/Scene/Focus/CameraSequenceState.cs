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
        // What else waits follows at once: a child that has just begun to run would be stopped again.
        do
            yield return cameraFocusSystem.RunSequence();
        while (cameraFocusSystem.ConsumeRegisteredCameraFocusRequests());
        new StartPlayEvent().Raise();
    }

    public void ExecuteFixed(GameStateMachine stateMachine) => areaLogic.AreaFixedUpdate();

    public void Exit(IGameControllerState? next)
    {
        areaLogic.UpdateActive = false;
        cameraFocusSystem.BreakOff();
    }
}
