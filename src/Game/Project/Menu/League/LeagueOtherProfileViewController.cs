/*
 * Opens the profile scene of a league player and fills it with figure, name, progress and word
 * statistics. Without a player it shows the child's own profile. The word statistics come later
 * through ShowWordStats, which keeps the service's answer for further visits until ForgetWordStats
 * is called. The caller's onClosed has to lead away from the view and make the earlier scene
 * active again.
 */
using Vorn.Core.VornBackend;
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Visits a player of the league at home, or the child itself.</summary>
public sealed class LeagueOtherProfileViewController(GameScene scene)
{
    /// <summary>Asked for once in each place.</summary>
    private GetWordStatsResponse? _cachedWordStatsResponse;

    public void ForgetWordStats() => _cachedWordStatsResponse = null;

    /// <param name="player">None for the child.</param>
    public void OpenOtherProfileView(FakeLeaguePlayerConfig? player, FakeLeaguePlayerProfileProgressConfig? statistics, Action onClosed) =>
        scene.Screens.NavigateToScene<LeagueOtherProfileView>(LeagueOtherProfileView.kLeagueProfileViewScene, view =>
        {
            Scenes.SetActive(view.Entity.Scene!);
            var figure = new PawnGraphicsController(scene.Config, view.PawnGraphicsParent, isMenuContext: true);
            figure.OnPawnGraphicsFullyLoaded += (_, _) => view._beforeGearLoadedDummyBackground?.SetActive(false);
            view.OnHidden += figure.Cleanup;
            view.OnGoBackRequested += view.BackButton.Press;
            view.BackButton.onClick.Add(() =>
            {
                // A second press before the view is gone must not run onClosed again.
                view.BackButton.Interactable = false;
                onClosed();
            });
            if (player == null)
                figure.ReflectProfileState(scene.Profile.Character);
            else
                figure.RefreshModel(player.CharacterConfig, player.GearSetConfig);
            view.PlayerNameTag.ApplyConfigSingleWord(
                scene.Config.LeagueConfig.LeaguePlayerGraffitiViewConfig, player?.PlayerName ?? scene.Profile.GetUserFacingPlayerTag(GraffitiGameConfig.PlayerTagMaxLength));
            view.ProfileInfoDisplayWidget.Populate(scene.Profile, statistics);
            ShowWordStats(view, statistics).Forget();
        });

    private async Task ShowWordStats(LeagueOtherProfileView view, FakeLeaguePlayerProfileProgressConfig? statistics)
    {
        try
        {
            // Assigned when the answer arrives: after a failure the field stays null and the next
            // visit asks again. The answer is about the child, also when the statistics passed
            // beside it belong to another player.
            _cachedWordStatsResponse ??= await scene.Profile.GetWordStatsAsync(GlobalCancellationSources.ApplicationQuit.Token);
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            Log.Exception(exception);
            return;
        }
        if (Alive(view))
            view.ProfileInfoDisplayWidget.PopulateWordStats(_cachedWordStatsResponse, statistics);
    }
}
