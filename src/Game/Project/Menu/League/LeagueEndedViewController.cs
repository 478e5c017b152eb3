using Vorn.Project.Spawning;

namespace Vorn.Project;

/// <summary>The week is over: says who has won, and lets the child catch what its place has brought.</summary>
public sealed class LeagueEndedViewController(GameScene scene, LeagueController league, SpawnSystem spawns)
{
    private const int MostBags = 10, LeastSingleCoins = 5;

    private LeagueConfig Config => scene.Config.LeagueConfig;

    public void OpenLeagueEndedView(Action onAccepted) => scene.Screens.PopupTemplate(Config.LeagueEndedViewTemplate, view =>
    {
        var placement = league.EndedLeaguePlacement;
        var reward = league.RewardForPlacement(placement);
        var winner = placement == 0 ? null : league.WinningFakePlayerConfigOrNull;
        view.Show(LeagueController.PlacementText(placement), winner?.PlayerName ?? scene.Profile.ProfileName ?? "", reward);
        if (winner != null)
            view.CharacterUIDisplayer.DisplayCharacterAndGearset(scene.Config, winner.CharacterConfig, winner.GearSetConfig);
        else
            view.CharacterUIDisplayer.DisplayCurrentProfile(scene.Config, scene.Profile.Character);
        Config.LeagueEndedVoiceOverAudio?.PlayOneShot();
        view.AcceptButton.onClick.Add(() =>
        {
            // Two fingers on it catch one prize.
            if (!league.HasLeagueThatEnded)
                return;
            scene.Profile.Currency.AddCurrency(reward.AsValue);
            league.LeagueEndAccepted();
            ThrowCoins(reward.Amount, placement);
            scene.Screens.HideLatest();
            onAccepted();
            Config.LeagueEndedRewardAudio?.PlayOneShot();
        });
    });

    /// <summary>What flies is the child's already, so that none is lost when it runs on or the game ends. The first place has most to catch.</summary>
    private void ThrowCoins(int reward, int placement)
    {
        var bags = Math.Max(0, MostBags - placement);
        var inBags = bags == 0 ? 0 : Math.Max(0, (reward - LeastSingleCoins) / bags) * bags;
        if (inBags > 0)
            Throw(Config.CoinbagSpawnableType, bags);
        Throw(Config.SingleCoinSpawnableType, reward - inBags);

        void Throw(SpawnableType type, int count) => Routine.Run(SpawnPatternHelpers.SpawnInSpherePatternWithSpawnableCallback(
            spawns, Config.LeagueEndedSpawnPatternSettings, type, count, scene.Pawn.Transform, ignoreVelocityGating: true, trackBySpawnSystem: false, null,
            static thrown => thrown.Get<CurrencyPickup>()!.SetAmount(0)));
    }
}
