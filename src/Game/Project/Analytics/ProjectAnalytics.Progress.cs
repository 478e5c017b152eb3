/*
 * Reports daily activities, streaks, claimed rewards and trades. Most operations build a flat
 * GameEvent, let AddItem attach the reward, and pass it to RecordEvent, which adds the child and
 * account ids. PurchaseItem hands nested data straight to Record instead, so those ids aren't
 * added to a transaction. Its list of costs is a lazy query, read only when the data is, so the
 * source must not change before then.
 */
namespace Vorn.Project;

public sealed partial class ProjectAnalytics
{
    public void DailyActivitiesCompleted() => RecordEvent(AddArea(new("dailyActivitiesCompleted")), addChildId: true);

    public void DailyActivitiesRewardClaimed(ItemConfigValue? rewardOrNull) => RecordEvent(AddItem(new("dailyActivitiesRewardClaimed"), rewardOrNull), addChildId: true);

    /// <summary>
    /// The area is the caller's, not the current one, and no area instance id goes with it.
    /// </summary>
    public void LevelCompletionRewardClaimed(string areaId, ItemConfigValue? rewardOrNull) =>
        RecordEvent(AddItem(new GameEvent("levelCompletionRewardClaimed").AddParam("areaID", areaId), rewardOrNull), addChildId: true);

    public void DailyStreak(int count) => RecordEvent(new GameEvent("dailyStreak").AddParam("streakCount", count), addChildId: true);

    public void DailyStreakSaved(int count) => RecordEvent(new GameEvent("dailyStreakSaved").AddParam("streakCount", count), addChildId: true);

    public void WordStreak(int streak, ItemConfigValue? rewardOrNull) =>
        RecordEvent(AddItem(new GameEvent("wordStreak").AddParam("streakCount", streak), rewardOrNull), addChildId: true);

    public void LeagueLeaderboardClicked() => RecordEvent(new GameEvent("leagueLeaderboardClicked"), addChildId: true);

    /// <summary>A trade inside the game, with the game's own money.</summary>
    public void PurchaseItem(string transactionName, IItem item, int amount, IEnumerable<CurrencyValue> costs) => Record("transaction", new
    {
        name = transactionName,
        type = "PURCHASE",
        received = new { name = item.ItemId, type = item.ItemType.ToString(), amount },
        spent = costs.Select(cost => new { name = cost.Id, amount = cost.Amount }),
    });

    /// <summary>
    /// A null reward, or one without an Item, returns the event unchanged, so the claim is still
    /// reported but without the three item parameters.
    /// </summary>
    private static GameEvent AddItem(GameEvent gameEvent, ItemConfigValue? itemOrNull) => itemOrNull is not { Item: { } item } value ? gameEvent
        : gameEvent.AddParam("itemAmount", value.Amount).AddParam("itemName", item.ItemId).AddParam("itemType", item.ItemType.ToString());
}
