/*
 * Clears the screen stack, opens the settings popup and idles until the callback given to it
 * raises StartPlayEvent.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>The player wants the settings.</summary>
public sealed record OpenSettingsEvent : IGameEvent;

/// <summary>The world waits while the settings are open.</summary>
public sealed class SettingsViewState(SettingsViewController settingsViewController, ScreenViewController screenViewController) : IGameControllerState
{
    public void Enter(IGameControllerState? previous) => screenViewController.NavigateToNone();

    public IEnumerator Execute(GameStateMachine stateMachine)
    {
        settingsViewController.PopupSettingsView(static () => new StartPlayEvent().Raise());
        // Never ends by itself; the machine drops this routine when it switches state.
        while (true)
            yield return null;
    }

    public void ExecuteFixed(GameStateMachine stateMachine) { }
    public void Exit(IGameControllerState? next) { }
}
