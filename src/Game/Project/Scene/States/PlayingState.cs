using System.Collections;
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Free play: the child runs through the area and the world moves.</summary>
public sealed class PlayingState(
    HudView hud, AreaLogicSystem areaLogic, PawnController pawn, PawnInputController pawnInput, ScreenViewController screenViewController,
    Camera mainCamera, ProfileController profileController, ActivitySystem activitySystem, TutorialMessages tutorialMessages, FocusPart focus) : IGameControllerState
{
    public void Enter(IGameControllerState? previous)
    {
        MusicController.Instance?.WorldUnMuted();
        Device.StaysAwake = true;
        GameInput.Instance?.SetActionMapEnabledState(GameInput.ActionMaps.PawnActions, true);
        // After loading it is there already, and showing it anew would wipe away what it tells just now.
        if (screenViewController.TopScreen != hud)
            screenViewController.NavigateTo(hud);
        if (hud.DebugHudDisabled)
        {
            hud.Entity.SetActive(false);
            Log.Info("UI turned off in debug settings, skipping navigating to hud");
        }
        mainCamera.Enabled = true;
        areaLogic.NotifyWordStarViewsIfChanged(beforeAreaEnter: false);
        SetPawnActive(true);
        areaLogic.UpdateActive = true;
        focus.IdleCountdown.EnteredPlayingState(true);
    }

    public IEnumerator Execute(GameStateMachine stateMachine)
    {
        while (true)
        {
            // Nobody is torn out of a jump, a ride or a question to look at something.
            if (pawn.Motor is { Grounded: true, IsGrinding: false } && screenViewController.ActivePopupsCount == 0 && focus.Focus.AllowedToRun && focus.Focus.ConsumeRegisteredCameraFocusRequests())
            {
                new RunCameraSequence().Raise();
                yield break;
            }
            // One fault must not end the rescue from falls and the change of days for good.
            Guard.Call(this, static state => state.Play());
            yield return null;
        }
    }

    private void Play()
    {
        activitySystem.FrameUpdate();
        areaLogic.UpdateSpawning();
        CatchFall();
        InvestigationEventManager.Update();
        pawn.Abilities.UpdateActiveAbilities();
        if (profileController.DailyActivities.IsExpired)
            new DayEndedStateEvent().Raise();
    }

    public void ExecuteFixed(GameStateMachine stateMachine) => areaLogic.AreaFixedUpdate();

    public void Exit(IGameControllerState? next)
    {
        GameInput.Instance?.SetActionMapEnabledState(GameInput.ActionMaps.PawnActions, false);
        pawn.PickupPickupsImmediately();
        screenViewController.NavigateToNone();
        SetPawnActive(false);
        areaLogic.UpdateActive = false;
        focus.IdleCountdown.EnteredPlayingState(false);
    }

    private void SetPawnActive(bool active)
    {
        pawn.Motor.Active = active;
        if (pawn.Graphics is { } graphics)
        {
            graphics.AnimatorActive = active;
            graphics.PawnModel.VehicleAudio?.SetMuted(!active);
        }
        pawnInput.InControl = active && !tutorialMessages.HoldsPawn;
    }

    private void CatchFall()
    {
        if (areaLogic.CurrentArea is not { } area || pawn.WorldPosition.Y >= area.ResetFloorY)
            return;
        pawn.Motor.KillVelocity();
        if (PawnSpawnLocationUtility.GetPawnSpawnLocationOrNull(area.AreaId, fallbackAllowed: true) is { } location)
            pawn.Teleport(location.Transform.Position, location.Transform.Rotation);
        else if (pawn.Motor.Teleporter is { } teleporter)
            pawn.Teleport(teleporter.SpawnLocation.Position, teleporter.SpawnLocation.Rotation);
    }
}
