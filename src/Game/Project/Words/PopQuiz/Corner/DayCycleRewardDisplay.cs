/*
 * Puts the current daily prize of the reward track on an item widget; Construct has to come before
 * the first update.
 */
namespace Vorn.Project;

/// <summary>Shows today's prize in the world.</summary>
public sealed class DayCycleRewardDisplay : Component
{
    [Authored] private ItemDisplayWidget _itemDisplay = null!;

    private RewardTrackProfileController _rewardTrack = null!;
    private GameConfig _gameConfig = null!;

    public void Construct(RewardTrackProfileController rewardTrack, GameConfig gameConfig) => (_rewardTrack, _gameConfig) = (rewardTrack, gameConfig);

    public void UpdateItemDisplay()
    {
        // The check comes first, so the prize read next is the one the track holds after it.
        _rewardTrack.ValidateRewardTrack();
        _itemDisplay.SetItem(_rewardTrack.GetCurrentDailyPrizeReward(), _gameConfig);
    }
}
