/*
 * Holds the authored settings of the league and finds rewards, opponents and quests in its lists.
 * The three lookups take the first match and log an error when there is none. Rewards and
 * opponents then have a fallback, so their callers can go on; a missing quest gives null, which
 * the caller must check. LeagueController reads the settings and passes in placements that count
 * from 0.
 */
using Vorn.Project.Messages;

namespace Vorn.Project;

/// <summary>
/// The order matters, because RewardForPlacement compares the number behind each name with a
/// placement counted from 0: FirstPlace is 0 and TenthPlace is 9. A name inserted in between would
/// shift the rewards after it.
/// </summary>
public enum LeaguePlacement { FirstPlace, SecondthPlace, ThirdPlace, FourthPlace, FifthPlace, SixthPlace, SeventhPlace, EightPlace, NinthPlace, TenthPlace }

[AuthoredRecord]
public sealed class LeagueRewardForRank
{
    public LeaguePlacement LeaguePlacement;
    public int RewardAmount;
}

/// <summary>The weekly league: who plays, what there is to do, and what a place is worth.</summary>
public sealed class LeagueConfig : Asset
{
    /// <summary>
    /// The child comes on top of these. Nine opponents make ten players with placements 0 to 9,
    /// just as many as LeaguePlacement names; with more, the last places would get the fallback
    /// reward.
    /// </summary>
    [Authored] public int LeagueFakePlayerAmount = 9;
    [Authored] public int QuestsPerDayInLeagueForFakePlayers = 8;
    [Authored] public List<FakeLeaguePlayerConfig> FakeLeaguePlayerConfigs = [];
    [Authored] public List<FakeLeaguePlayerProfileProgressConfig> FakeLeaguePlayerProfileProgressConfigs = [];
    [Authored] public List<FakeLeaguePlayerTypeConfig> FakeLeaguePlayerTypeConfigs = [];

    // Rewards
    [Authored] public CurrencyConfig RewardCurrency = null!;
    /// <summary>
    /// Found by placement and not by position, so the order is free. If a placement appears twice,
    /// the first entry counts.
    /// </summary>
    [Authored] public List<LeagueRewardForRank> LeagueRewardsByRank = [];
    [Authored] public CurrencyValueConfig FallbackReward = new();
    [Authored] public FakeLeaguePlayerConfig FallbackFakePlayer = null!;

    /// <summary>{0} is what the first place gets.</summary>
    [Authored] public string NewLeagueStartedCameraTourMessageFormat = "A new League has begun! {0} coins for 1st place!";
    [Authored] public AudioEvent? NewLeagueStartedCameraStepAudioEvent;
    [Authored] public Entity? NewLeagueStartedCameraStepPortraitTemplate;
    [Authored] public CameraFocusStepCategory? NewLeagueStartedCameraFocusStepCategory;
    [Authored] public CameraFocusStepPriorityId? NewLeagueStartedCameraFocusStepPriorityId;

    // Who may take part
    [Authored] public int LeagueAvailabilityStarRequirement = 6;
    /// <summary>
    /// Both this and the star requirement must be met. By default a child with 6 stars and 1 day
    /// played has to wait, and with 2 days it may take part.
    /// </summary>
    [Authored] public int LeagueAvailabilityDaysPlayedRequirement = 2;

    // Quests
    [Authored] public List<Quest> LeagueQuests = [];
    [Authored] public int FreeQuestsPerDay = 1;
    [Authored] public int EasyQuestsPerDay = 3;
    [Authored] public int HardQuestsPerDay = 5;

    // Screens
    [Authored] public LeagueView LeagueViewTemplate = null!;
    [Authored] public PopupView? LeagueQuestPopupViewTemplate;

    /// <summary>How names are painted where another player is looked at.</summary>
    [Authored] public GraffitiViewConfig LeaguePlayerGraffitiViewConfig = null!;
    [Authored] public LeagueEndedView LeagueEndedViewTemplate = null!;
    [Authored] public AudioEvent? LeagueEndedVoiceOverAudio;
    [Authored] public AudioEvent? LeagueEndedRewardAudio;

    // What the prize is caught as
    [Authored] public SpawnableType CoinbagSpawnableType = null!;
    [Authored] public SpawnableType SingleCoinSpawnableType = null!;
    [Authored] public PhysicsPatternSpawnerSettings LeagueEndedSpawnPatternSettings = new();

    // Messages
    [Authored] public MessageType? LeagueMessageType;
    /// <summary>
    /// Without a template no message is shown for the event, but the quest still counts as
    /// completed.
    /// </summary>
    [Authored] public Entity? QuestCompletedMessageTemplate;
    [Authored] public Entity? LeagueRankChangedMessageTemplate;
    [Authored] public string QuestCompleteMessageFormat = "{0}";
    /// <summary>
    /// {0} is the place as text, such as "2nd". The format as it stands here shows just that.
    /// </summary>
    [Authored] public string LeagueRankChangedMessageFormat = "{0}";

    /// <summary>
    /// Derived from the three amounts, by default 1 + 3 + 5 = 9, so it follows when one of them is
    /// changed.
    /// </summary>
    public int QuestsPerDayInLeagueForRealPlayers => FreeQuestsPerDay + EasyQuestsPerDay + HardQuestsPerDay;

    public CurrencyValueConfig RewardForPlacement(int placement)
    {
        // Placement 2 finds the entry for ThirdPlace and gives its amount in RewardCurrency.
        if (LeagueRewardsByRank.Find(reward => (int)reward.LeaguePlacement == placement) is { } found)
            return new() { Config = RewardCurrency, Amount = found.RewardAmount };
        Log.Error($"Couldn't find a reward for the League placement {(LeaguePlacement)placement}, returning fallback.");
        return FallbackReward;
    }

    public FakeLeaguePlayerConfig GetFakeLeaguePlayerConfigById(string id)
    {
        // A stored league may still name an opponent that has since left the list; the fallback
        // then takes its place.
        if (FakeLeaguePlayerConfigs.Find(player => player.Id == id) is { } found)
            return found;
        Log.Error($"Failed to find FakeLeaguePlayerConfig with id '{id}', returning fallback.");
        return FallbackFakePlayer;
    }

    public Quest? GetQuestForQuestTypeOrNull(QuestType type)
    {
        var quest = LeagueQuests.Find(quest => quest.QuestType == type);
        if (quest == null)
            Log.Error($"Unable to find quest of type: {type}, returning null");
        return quest;
    }
}
