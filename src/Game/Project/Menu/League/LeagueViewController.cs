/*
 * Builds the league table from the stored league. FindEntries joins the stored opponents with
 * their configs, adds the child and sorts by points; the position in that order is the placement
 * from which AddRow takes the reward and picks the leader. AddQuest adds the quests, whose popups
 * share _hasQuestPopupOpen. What follows a click on a player or on closing is left to the
 * callbacks of OpenLeagueView.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>Fills the table of the league: the child among its opponents, and what it can do for a point today.</summary>
public sealed class LeagueViewController(GameScene scene, LeagueController league)
{
    private bool _hasQuestPopupOpen;

    /// <summary>
    /// Player is null for the child's own row; Statistics may also be null for an opponent.
    /// </summary>
    private readonly record struct Entry(FakeLeaguePlayerConfig? Player, FakeLeaguePlayerProfileProgressConfig? Statistics, int Points);

    /// <param name="onPlayerClicked">None for both is the child itself.</param>
    public void OpenLeagueView(Action onClosed, Action<FakeLeaguePlayerConfig?, FakeLeaguePlayerProfileProgressConfig?>? onPlayerClicked)
    {
        // A running league is a precondition: FindEntries reads its players without asking whether
        // there is one.
        var running = scene.Profile.LeagueModel.CurrentLeagueOrNull!;
        Log.Info($"Opening LeagueView:\n{running}");
        _hasQuestPopupOpen = false;
        scene.Screens.NavigateToTemplate(scene.Config.LeagueConfig.LeagueViewTemplate, view =>
        {
            view.OnGoBackRequested += view.CloseButton.Press;
            view.CloseButton.onClick.Add(onClosed);
            view.SetHeader(league.DaysFromLeagueEnd);
            // Placement counts from 0. With 40 points for the child and 55, 40 and 10 for
            // opponents, the order is 55, child, 40, 10, so the child gets placement 1. Opponents
            // whose id has no config are left out before the counting.
            foreach (var (placement, entry) in FindEntries().Index())
                AddRow(view, placement, entry, onPlayerClicked);
            foreach (var quest in league.LeagueQuestStates)
                AddQuest(view, quest);
        });
    }

    /// <summary>The sort keeps the child before those who have as many points.</summary>
    private IEnumerable<Entry> FindEntries() =>
        from entry in scene.Profile.LeagueModel.CurrentLeagueOrNull!.FakeLeaguePlayers!
            .Select(stored => (Config: scene.Config.LeagueConfig.FakeLeaguePlayerConfigs.Find(player => player.Id == stored.Key), Stored: stored))
            .Where(static player => player.Config != null)
            .Select(player => new Entry(player.Config, league.GetFakeLeaguePlayerStatsOrNull(player.Stored.Key), league.GetPoints(player.Stored.Value)))
            .Prepend(new(null, null, league.CurrentLeaguePoints))
        orderby entry.Points descending
        select entry;

    private void AddRow(LeagueView view, int placement, Entry entry, Action<FakeLeaguePlayerConfig?, FakeLeaguePlayerProfileProgressConfig?>? onPlayerClicked)
    {
        var (config, profile) = (scene.Config, scene.Profile);
        var name = entry.Player?.PlayerName ?? profile.GetUserFacingPlayerTag(GraffitiGameConfig.PlayerTagMaxLength);
        var character = entry.Player?.CharacterConfig ?? profile.Character.CurrentCharacterConfig!;
        if (placement == 0)
        {
            view.SetLeader(name);
            if (entry.Player is { } leader)
                view.CharacterUIDisplayer.DisplayCharacterAndGearset(config, leader.CharacterConfig, leader.GearSetConfig);
            else
                view.CharacterUIDisplayer.DisplayCurrentProfile(config, profile.Character);
        }
        var row = view.AddRow(placement);
        row.Populate(name, entry.Points, league.RewardForPlacement(placement), character.IconReference);
        if (entry.Player == null)
        {
            row.OnIsRealPlayer.Raise();
            view.Show(row);
        }
        row.PlayerProfileInfoButton.onClick.Add(() =>
        {
            view.CharacterUIDisplayer.SetGraphicsParentActiveState(false);
            onPlayerClicked?.Invoke(entry.Player, entry.Statistics);
        });
    }

    private void AddQuest(LeagueView view, QuestState quest)
    {
        var widget = view.AddQuest();
        widget.DisplayQuest(Fill(quest.Title), quest.Completed, scene.Words.HasCompletedPopQuizToday);
        widget.Button.onClick.Add(() =>
        {
            if (_hasQuestPopupOpen)
                return;
            // Stays set until the popup's callback clears it, so a second press, on this or
            // another quest, opens nothing on top.
            _hasQuestPopupOpen = true;
            scene.Popups.OpenAcceptPopup(Fill(quest.Description), () => _hasQuestPopupOpen = false, Fill(quest.Title), "Ok", scene.Config.LeagueConfig.LeagueQuestPopupViewTemplate);
        });

        // A {0} in the text becomes the required progress: "Learn {0} words" with 5 gives "Learn 5
        // words". Other braces are read as format too, so a literal one must be doubled.
        string Fill(string text) => string.Format(CultureInfo.InvariantCulture, text, quest.TotalProgressRequired);
    }
}
