using Vorn.Project.Spawning;

namespace Vorn.Project;

/// <summary>The week is over: says who has won, and lets the child catch what its place has brought.</summary>
public sealed class LeagueEndedViewController(GameScene scene, LeagueController league, SpawnSystem spawns)
{
    private const int MostBags = 10, LeastSingleCoins = 5;

    private LeagueConfig Config => scene.Config.LeagueConfig;

    /// <summary>The first place has most to catch.</summary>
    public static (int Bags, int BagAmount, int SingleCoins) Split(int reward, int placement)
    {
        var bags = Math.Max(0, MostBags - placement);
        var bagAmount = bags == 0 ? 0 : Math.Max(0, (reward - LeastSingleCoins) / bags);
        return (bags, bagAmount, reward - bagAmount * bags);
    }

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
            ThrowCoins(reward.Amount, placement);
            league.LeagueEndAccepted();
            scene.Screens.HideLatest();
            onAccepted();
            Config.LeagueEndedRewardAudio?.PlayOneShot();
        });
    });

    private void ThrowCoins(int reward, int placement)
    {
        var (bags, bagAmount, singleCoins) = Split(reward, placement);
        var (pattern, pawn) = (Config.LeagueEndedSpawnPatternSettings, scene.Pawn.Transform);
        if (bagAmount > 0)
            Routine.Run(SpawnPatternHelpers.SpawnInSpherePatternWithSpawnableCallback(
                spawns, pattern, Config.CoinbagSpawnableType, bags, pawn, ignoreVelocityGating: true, trackBySpawnSystem: false, null,
                bag => bag.Get<CurrencyPickup>()!.SetAmount(bagAmount)));
        Routine.Run(SpawnPatternHelpers.SpawnInSpherePattern(
            spawns, pattern, Config.SingleCoinSpawnableType, singleCoins, pawn, ignoreVelocityGating: true, trackBySpawnSystem: false, null));
    }
}
