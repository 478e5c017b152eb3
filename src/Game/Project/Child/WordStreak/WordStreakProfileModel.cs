/*
 * Stores the streak in the loaded profile, with a separate mark that it was lost today, and adds
 * streak rewards to the child's items.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>How many word games in a row the child has finished without a mistake.</summary>
public sealed class WordStreakProfileModel(IProfileStorage<ProfileStateDocument> storage, ItemProfileHelper itemProfileHelper)
{
    public int CurrentStreak => storage.Value!.CurrentWordStreak;
    public bool DidLoseStreakToday => storage.Value!.DidLoseWordStreakToday;

    public void WordGameCompletedWithoutMistakes() => Set(CurrentStreak + 1);

    /// <summary>
    /// The mark outlasts the count: clean games after a loss build a new streak but leave the day
    /// marked.
    /// </summary>
    public void WordStreakLost()
    {
        storage.Value!.DidLoseWordStreakToday = true;
        Set(0);
    }

    /// <summary>
    /// Asks before adding, so an item that can't be added changes nothing and the caller learns of
    /// it through the flag.
    /// </summary>
    public void TryGrantStreakReward(ItemConfigValue reward, out bool wasGranted)
    {
        wasGranted = itemProfileHelper.CanAddItem(reward.Item);
        if (!wasGranted)
            return;
        itemProfileHelper.AddItem(reward.AsItemValue, addBadge: true);
    }

    public void Debug_Set_Streak_Progress(int streak)
    {
        if (streak < 0)
            Log.Info("Debug: Attempted to set Word Streak to a negative value. Not allowed. Setting to 0 instead.");
        // A negative value such as -3 becomes 0, which keeps the count from going below zero.
        Set(Math.Max(0, streak));
    }

    private void Set(int streak) => storage.Value!.CurrentWordStreak = streak;
}
