/*
 * Two states lead from one session to the next. DayEndedState waits for the child to accept a
 * popup, then raises StartNewSessionEvent, which RestartSessionState takes. That one cancels a
 * start still running, unloads the area and, depending on the action, the profile, and then calls
 * the session manager. Both put the machine into its none-state before they pass control on.
 */
using System.Collections;
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Tells the child that a new day has begun, and begins it.</summary>
public sealed class DayEndedState(PopupViewController popupViewController, DailyActivitiesConfig config) : IGameControllerState
{
    public void Enter(IGameControllerState? previous) { }

    public IEnumerator Execute(GameStateMachine stateMachine)
    {
        var accepted = false;
        popupViewController.OpenAcceptPopup(
            config.NewDayPopupMesssage, () => accepted = true, config.NewDayPopupTitle, config.NewDayPopupAcceptButtonText, config.NewDayPopupTemplate, config.NewDayPopupAudioEvent);
        while (!accepted)
            yield return null;
        stateMachine.ChangeStateToNone();
        // SkipOnboarding keeps the profile loaded through the restart.
        new StartNewSessionEvent(SessionActionType.SkipOnboarding, null).Raise();
    }

    public void ExecuteFixed(GameStateMachine stateMachine) { }
    public void Exit(IGameControllerState? next) { }
}

/// <summary>Takes down what is being played, so that a new session can begin.</summary>
public sealed class RestartSessionState(
    ScreenViewController screenViewController, AreaLoader areaLoader, AreaLogicSystem areaLogic, AreaLoadingView loadingView, SessionManager sessionManager, ProfileController profileController)
    : IGameControllerState, IGameControllerStateEnterEvent<StartNewSessionEvent>
{
    /// <summary>
    /// Set by EnterWithEvent before Enter runs; Execute reads its action and hands it on.
    /// </summary>
    private StartNewSessionEvent _event;

    public void EnterWithEvent(StartNewSessionEvent value) => _event = value;

    public void Enter(IGameControllerState? previous)
    {
        // A start that isn't done yet would go on to send the child into an area.
        sessionManager.CancelRunningStartSessionFlow();
        screenViewController.NavigateTo(loadingView);
        GameInput.Instance?.SetActionMapEnabledState(GameInput.ActionMaps.PawnActions, false);
    }

    public IEnumerator Execute(GameStateMachine stateMachine)
    {
        areaLogic.UnloadCurrentArea();
        yield return areaLoader.UnloadArea();
        // A new day goes on with the same profile; other actions drop it if it is loaded.
        if (profileController.IsLoaded && _event.Action != SessionActionType.SkipOnboarding)
        {
            Log.Info("RestartSesstionState - unload profile");
            var unload = profileController.UnloadAsync(GlobalCancellationSources.ApplicationQuit.Token);
            // Polled rather than awaited, so a failed unload is logged below and the new session
            // still starts.
            while (!unload.IsCompleted)
                yield return null;
            if (unload.Exception is { } failure)
                Log.Exception(failure.InnerException ?? failure);
        }
        // Must come before StartNewSession, or it could throw out a state which the new session
        // has already entered.
        stateMachine.ChangeStateToNone();
        sessionManager.StartNewSession(_event);
    }

    public void ExecuteFixed(GameStateMachine stateMachine) { }
    public void Exit(IGameControllerState? next) { }
}
