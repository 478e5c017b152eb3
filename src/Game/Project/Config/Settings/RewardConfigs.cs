/*
 * Holds the amounts and prizes for finished areas, school assignments, the daily track and word
 * streaks, plus the thresholds for asking for a rating. Most of it is plain authored data.
 * WordStreakConfig also computes: it finds the reward that a streak has earned and the length of
 * the longest tier.
 */
namespace Vorn.Project;

/// <summary>What it takes to finish an area.</summary>
public sealed class AreaProgressionConfig : Asset
{
    [Authored] public int AmountOfProgressRequiredToCompleteArea = 5;
    [Authored] public Entity? LevelProgressionWidget;
}

public sealed class AreaProgressRewardsConfig : Asset
{
    /// <summary>For an area whose own reward can't be given.</summary>
    [Authored] public ItemConfigValue FallbackReward;
}

public sealed class AssignmentForSchoolsConfig : Asset
{
    [Authored] public ItemConfigValue AssignmentCompletionReward;
}

/// <summary>The daily prize track.</summary>
public sealed class DayCycleRewardConfig : Asset
{
    [Authored] public int MaxAmountOfRewards = 5;
    [Authored] public List<PrizeSlot> TrackLayout = [];
    [Authored] public List<IntroTrack> IntroRewardTracks = [];
    [Authored] public List<OneTimePrize> OneTimePrizes = [];
    /// <summary>
    /// A struct, so if left unset it isn't null but carries a null Item and an Amount of 0.
    /// </summary>
    [Authored] public ItemConfigValue FallbackReward;

    [AuthoredRecord]
    public sealed class PrizeSlot
    {
        public bool IsSpecialReward;
        public float ChanceForSpecialReward;
        public List<PrizeSlotItem> Prizes = [];
    }

    [AuthoredRecord]
    public sealed class PrizeSlotItem
    {
        public ItemConfigValue Item;
        public int Weight;
    }

    [AuthoredRecord]
    public sealed class IntroTrack
    {
        public List<ItemConfigValue> TrackPrizes = [];
    }

    [AuthoredRecord]
    public sealed class OneTimePrize
    {
        public ItemConfigValue ItemConfigValue;
    }
}

/// <summary>What words learned without a mistake in a row give.</summary>
public sealed class WordStreakConfig : Asset
{
    [Authored] public ItemConfigValue FallbackReward;
    [Authored] public List<string> StreakProgressMessages = [];
    [Authored] public List<StreakRewardTier> StreakRewardTiers = [];

    /// <summary>
    /// Max throws on an empty list of numbers, hence the check on Count first. The outer Math.Max
    /// keeps negative requirements from showing through.
    /// </summary>
    public int MaxStreakTier => StreakRewardTiers.Count == 0 ? 0 : Math.Max(0, StreakRewardTiers.Max(tier => tier.StreakRequirement));

    /// <summary>The highest tier that the streak reaches; of equal ones the later.</summary>
    public ItemConfigValue RewardForStreak(int streak)
    {
        // With tiers 3, 5 and 5, a streak of 2 gives the fallback, 4 gives the tier of 3, and 6
        // gives the second tier of 5. The order of different requirements in the list doesn't
        // matter. Starting best at 0 leaves out tiers with a negative requirement.
        var (reward, best) = (FallbackReward, 0);
        foreach (var tier in StreakRewardTiers)
            if (tier.StreakRequirement <= streak && tier.StreakRequirement >= best)
                (reward, best) = (tier.Reward, tier.StreakRequirement);
        return reward;
    }

    public string GetRandomStreakProgressMessage() => RandomUtilities.RandomElementWithFallback(StreakProgressMessages, StreakProgressMessages[0]);

    /// <summary>
    /// Reorders the authored list in place. List.Sort isn't stable, so tiers with equal
    /// requirements may swap, and RewardForStreak decides between those by their order.
    /// </summary>
    public void SortStreakRewardTiersByRequirement() => StreakRewardTiers.Sort((a, b) => a.StreakRequirement.CompareTo(b.StreakRequirement));

    [AuthoredRecord]
    public sealed class StreakRewardTier
    {
        public int StreakRequirement;
        public ItemConfigValue Reward;
    }
}

public sealed class RateAppConfig : Asset
{
    [Authored] public int MinimumTotalStarsRequired = 15;
    [Authored] public int MinimumDailyStarsRequired = 3;
    [Authored] public int MinimumHoursBetweenPrompts = 48;
}
