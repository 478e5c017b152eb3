using System.Collections;
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>The child is asked whether it likes the game.</summary>
public readonly record struct RateAppEvent : IGameEvent;

public sealed class RateAppState(GameInput input, RateAppOverlayController rateApp) : IGameControllerState
{
    public void Enter(IGameControllerState? previous)
    {
        input.SetActionMapEnabledState(GameInput.ActionMaps.PawnActions, false);
        rateApp.Show();
    }

    public IEnumerator Execute(GameStateMachine stateMachine)
    {
        while (rateApp.IsVisible)
            yield return null;
        // After loading the HUD is there already, and nobody else gives the camera its mouse back.
        rateApp.Hide();
        new StartPlayEvent().Raise();
    }

    public void ExecuteFixed(GameStateMachine stateMachine) { }

    /// <summary>It outlives the scene: a session that ends without an answer would leave it over the next one.</summary>
    public void Exit(IGameControllerState? next) => rateApp.RateAppOverlayInstance.SetActive(false);
}
