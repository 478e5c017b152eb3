using System.Collections;
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Free play: the child runs through the area and the world moves.</summary>
public sealed class PlayingState(GameScene scene, AreaLogicSystem areaLogic, ActivitySystem activitySystem, TutorialMessages tutorialMessages, FocusPart focus) : IGameControllerState
{
    /// <summary>Nobody is torn out of a jump, a ride, a mishap, a question or a sentence to look at something.</summary>
    private bool MayLookElsewhere => focus.Focus.AllowedToRun && scene.Screens.ActivePopupsCount == 0 && !scene.Hud.IsSayingSomething
        && scene.Pawn is { Motor: { Grounded: true, IsGrinding: false, IsCarried: false }, DeathHandler: not { IsDead: true } };

    public void Enter(IGameControllerState? previous)
    {
        MusicController.Instance?.WorldUnMuted();
        Device.StaysAwake = true;
        GameInput.Instance?.SetActionMapEnabledState(GameInput.ActionMaps.PawnActions, true);
        // After loading it is there already, and showing it anew would wipe away what it tells just now.
        if (scene.Screens.TopScreen != scene.Hud)
            scene.Screens.NavigateTo(scene.Hud);
        if (scene.Hud.DebugHudDisabled)
        {
            scene.Hud.Entity.SetActive(false);
            Log.Info("UI turned off in debug settings, skipping navigating to hud");
        }
        scene.Camera.Enabled = true;
        areaLogic.NotifyWordStarViewsIfChanged(beforeAreaEnter: false);
        SetPawnActive(true);
        NpcBehaviourBrain.Instance.IsPaused = false;
        areaLogic.UpdateActive = true;
        focus.IdleCountdown.EnteredPlayingState(true);
    }

    public IEnumerator Execute(GameStateMachine stateMachine)
    {
        while (true)
        {
            if (MayLookElsewhere && focus.Focus.ConsumeRegisteredCameraFocusRequests())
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
        scene.Pawn.Abilities.UpdateActiveAbilities();
        if (scene.Profile.DailyActivities.IsExpired)
            new DayEndedStateEvent().Raise();
    }

    public void ExecuteFixed(GameStateMachine stateMachine) => areaLogic.AreaFixedUpdate();

    public void Exit(IGameControllerState? next)
    {
        GameInput.Instance?.SetActionMapEnabledState(GameInput.ActionMaps.PawnActions, false);
        NpcBehaviourBrain.Instance.IsPaused = true;
        scene.Pawn.PickupPickupsImmediately();
        scene.Screens.NavigateToNone();
        SetPawnActive(false);
        areaLogic.UpdateActive = false;
        focus.IdleCountdown.EnteredPlayingState(false);
    }

    private void SetPawnActive(bool active)
    {
        scene.Pawn.Motor.Active = active;
        if (scene.Pawn.Graphics is { } graphics)
        {
            graphics.AnimatorActive = active;
            graphics.PawnModel.VehicleAudio?.SetMuted(!active);
            // A ride that stands still for a visit to the child's room isn't heard there.
            if (active)
                graphics.ResumeRideSound();
            else
                graphics.ClearGroundAudio();
        }
        // Nor does rough ground under a ride that stands still shake the town behind a menu.
        if (!active)
            CameraShake.Instance?.SetEndCameraShakeTime(0);
        scene.PawnInput.InControl = active && !tutorialMessages.HoldsPawn;
    }

    private void CatchFall()
    {
        if (areaLogic.CurrentArea is not { } area || scene.Pawn.WorldPosition.Y >= area.ResetFloorY)
            return;
        scene.Pawn.Motor.KillVelocity();
        if (PawnSpawnLocationUtility.GetPawnSpawnLocationOrNull(area.AreaId, fallbackAllowed: true) is { } location)
            scene.Pawn.Teleport(location.Transform.Position, location.Transform.Rotation);
        else if (scene.Pawn.Motor.Teleporter is { } teleporter)
            scene.Pawn.Teleport(teleporter.SpawnLocation.Position, teleporter.SpawnLocation.Rotation);
    }
}
