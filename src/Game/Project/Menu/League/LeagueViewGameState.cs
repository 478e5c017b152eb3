/*
 * Keeps the game in the league screens, with input disabled, until the table is closed. Execute
 * opens the table and polls _currentNavigation, which the callbacks given to the two view
 * controllers change: a click on a player leads to the profile, closing the profile leads back to
 * the table, and closing the table leads to Exit and StartPlayEvent.
 */
using System.Collections;
using Vorn.Project.Pawn;

namespace Vorn.Project;

public sealed class OpenLeagueViewEvent : IGameEvent;

/// <summary>The child looks at its league, and from there at whoever plays in it.</summary>
public sealed class LeagueViewGameState(GameScene scene, LeagueViewController leagueViewController, LeagueOtherProfileViewController leagueOtherProfileViewController)
    : IGameControllerState
{
    public enum LeagueViewNavigation { LeagueView, LeaguePlayerProfile, Exit }

    private LeagueViewNavigation _currentNavigation;
    private Scene? _previousActiveScene;

    public void Enter(IGameControllerState? previous) => scene.Input.SetDisabledInputState(GameInput.DisabledInput.All, "league");

    public IEnumerator Execute(GameStateMachine stateMachine)
    {
        // Kept before a profile can be opened, since that makes its own scene active.
        _previousActiveScene = Scenes.Active;
        // OpenTable also resets _currentNavigation; left at Exit from an earlier visit, it would
        // end the loop at once.
        OpenTable();
        while (_currentNavigation != LeagueViewNavigation.Exit)
            yield return null;
        new StartPlayEvent().Raise();
    }

    public void ExecuteFixed(GameStateMachine stateMachine) { }

    public void Exit(IGameControllerState? next)
    {
        scene.Input.SetDisabledInputState(GameInput.DisabledInput.None, "league closed");
        // The state may also be left while a profile is open, whose scene is then still the active
        // one.
        BackToTown();
    }

    private void OpenTable()
    {
        _currentNavigation = LeagueViewNavigation.LeagueView;
        leagueViewController.OpenLeagueView(() => _currentNavigation = LeagueViewNavigation.Exit, OpenProfile);
    }

    private void OpenProfile(FakeLeaguePlayerConfig? player, FakeLeaguePlayerProfileProgressConfig? statistics)
    {
        // A second click while a profile is opening is ignored.
        if (_currentNavigation != LeagueViewNavigation.LeagueView)
            return;
        _currentNavigation = LeagueViewNavigation.LeaguePlayerProfile;
        leagueOtherProfileViewController.OpenOtherProfileView(player, statistics, () =>
        {
            BackToTown();
            OpenTable();
        });
    }

    private void BackToTown()
    {
        if (_previousActiveScene is { IsLoaded: true } town)
            Scenes.SetActive(town);
    }
}
