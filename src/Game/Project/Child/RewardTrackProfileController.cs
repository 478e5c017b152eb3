/*
 * Keeps the row of daily prizes in the progress document, by position, and finds the matching
 * config items for display. Claiming gives the prize at the current position and moves on; past
 * the end, the row counts as completed and a new one is made. The first rows are authored, later
 * ones are rolled from the layout. ValidateRewardTrack repairs a stored row against what the child
 * owns by now. The config items are cached in _trackRewards, which holds until it is set to null.
 */
using System.Globalization;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>The row of daily prizes: each completed day takes the next one, and a finished row makes room for a new one.</summary>
public sealed class RewardTrackProfileController(
    IProfileStorage<ProfileStateDocument> storage, ItemProfileHelper itemHelper, DayCycleRewardConfig config) : IProfileSwitchHandler
{
    private const int LengthOfFallbackTrack = 5;

    /// <summary>A food of early versions; stored tracks may still promise it.</summary>
    private const string RetiredFood = "Food_ZapWrap";

    /// <summary>
    /// Null means that the next read of CurrentTrackRewards looks the stored row up again.
    /// </summary>
    private ItemConfigValue[]? _trackRewards;

    public RewardTrack? CurrentDailyPrizeTrack => Document.CurrentDailyPrizeTrack;
    public int DailyPrizeTracksCompleted => Document.CompletedDailyPrizeTracks;
    public RewardItemValue? CurrentDailyPrizeReward => CurrentDailyPrizeTrack?.GetCurrentRewardOrNull();

    /// <summary>The prizes as designers wrote them, by position.</summary>
    public ItemConfigValue[] CurrentTrackRewards => _trackRewards ??= FindTrackRewards();

    /// <summary>
    /// Goes through storage.Value with a null check and not through Document, so it may be asked
    /// before a child is loaded and is then false.
    /// </summary>
    public bool IsRewardTrackReadable => storage.Value?.CurrentDailyPrizeTrack is { Rewards.Count: > 0 } track && IsInside(track);

    private ProfileStateDocument Document => storage.Value!;

    public RewardTrack? GetCurrentPrizeTrack() => CurrentDailyPrizeTrack;

    /// <summary>
    /// The cache belongs to one child's row; without this the next child would be shown the prizes
    /// of the one before.
    /// </summary>
    public void ResetNonPersistedRuntimeState() => _trackRewards = null;

    public void CreateNewTrackIfNoTrackExists()
    {
        // An empty or used-up row counts as none. With five prizes, positions 0 to 4 are inside
        // and 5 is not.
        if (CurrentDailyPrizeTrack is not { Rewards.Count: > 0 } track || !IsInside(track))
            CreateNewDailyPrizeTrack();
    }

    public void CreateNewDailyPrizeTrack()
    {
        var rewards = PrizesForDayCycleTrack();
        Log.Info($"Created new PrizeTrack: {string.Join(", ", rewards.Select(reward => $"{reward.Key}: {reward.Value.ItemId} x{reward.Value.Amount}"))}");
        Document.CurrentDailyPrizeTrack = new() { Rewards = rewards };
    }

    public ItemConfigValue GetCurrentDailyPrizeReward()
    {
        CreateNewTrackIfNoTrackExists();
        var position = CurrentDailyPrizeTrack!.PositionInTrack;
        // The array has one entry for each stored prize, so a position beyond it means that row
        // and position don't fit together.
        if (position >= CurrentTrackRewards.Length)
        {
            Log.Error(
                $"Position in track ({position}) out of bounds of current track length ({CurrentTrackRewards.Length}). Should not happen!\n" +
                "Attempting to create new track, in case of a bad track stored in profile.");
            CreateNewDailyPrizeTrack();
            // Without this the return below would still look into the old row.
            _trackRewards = null;
        }
        return CurrentTrackRewards[CurrentDailyPrizeTrack!.PositionInTrack];
    }

    public void ClaimRewardAndProgressTrack()
    {
        var track = CurrentDailyPrizeTrack!;
        // Expects a row with a prize at its position and doesn't create one, unlike
        // GetCurrentDailyPrizeReward.
        var reward = track.GetCurrentRewardOrNull()!;
        // Built from the stored prize and not from the config, so the child gets the item and
        // amount that the row holds.
        itemHelper.AddItem(new(new GenericItem(reward.ItemId!, reward.ItemType, reward.CanOwnMultiple), reward.Amount), addBadge: true);
        reward.ClaimTime = WallClock.Instance.Device.GetUtcNow().UtcDateTime;
        track.PositionInTrack++;
        // In a row of five, claiming at position 4 moves it to 5, which ends the row.
        if (!IsInside(track))
        {
            // Counts before the new row is made, because PrizesForDayCycleTrack picks the row by
            // this number; the other way round the same intro row would come again.
            Document.CompletedDailyPrizeTracks++;
            CreateNewDailyPrizeTrack();
            _trackRewards = null;
        }
    }

    /// <summary>Before the track is shown: no prize still to come may be missing or owned already.</summary>
    public void ValidateRewardTrack()
    {
        CreateNewTrackIfNoTrackExists();
        // Repairs a copy. The document gets it only if something changed, so a sound row causes no
        // write, and an exception halfway leaves the stored one whole.
        var track = CurrentDailyPrizeTrack!.Clone();
        var spares = new Stack<ItemConfigValue>(FirstXUnownedItemsOrFallback(config.MaxAmountOfRewards));
        // Uses the highest key and not the count, so that gaps are found: keys 0, 1 and 3 give a
        // length of 4, and position 2 is filled. Max needs at least one key, and each key must be
        // a whole number.
        var length = track.Rewards.Keys.Max(key => int.Parse(key, CultureInfo.InvariantCulture)) + 1;
        var changed = false;
        // Starts at the current position. Prizes already claimed are owned by now and would
        // otherwise be replaced.
        for (var position = track.PositionInTrack; position < length; position++)
        {
            if (!track.Rewards.TryGetValue(Key(position), out var reward))
            {
                // An ordinary slot is rolled as in a new row. A special slot, or a position beyond
                // the layout, where slot is null, takes a spare.
                var slot = config.TrackLayout.ElementAtOrDefault(position);
                var added = slot is { IsSpecialReward: false } ? RollPrize(slot) : NextSpare();
                Log.Error($"RewardTrack.Rewards contained no key for index {position}. Added {added.Item.ItemId} at the index.");
                track.Rewards[Key(position)] = CreateStoredItemValue(added);
                changed = true;
            }
            else if (!reward.CanOwnMultiple && !itemHelper.CanAddItem(new GenericItem(reward.ItemId!, reward.ItemType, false)))
            {
                // Only a one-time prize that the child can't take any more gets here; one that can
                // be owned many times stays.
                var instead = NextSpare();
                Log.Info(
                    $"Already acquired item in Daily prize RewardTrack, itemId: {reward.ItemId}\nReplacing it with itemId: {instead.Item.ItemId}. " +
                    "This should only happen for old users who played prior to DayCycle implementation.");
                track.Rewards[Key(position)] = CreateStoredItemValue(instead);
                changed = true;
            }
        }
        if (!changed)
            return;
        Document.CurrentDailyPrizeTrack = track;
        _trackRewards = null;

        // From the end of the list: what fills it up goes before the special prizes at its head.
        ItemConfigValue NextSpare() => spares.TryPop(out var spare) ? spare : config.FallbackReward;
    }

    /// <summary>One-time prizes that the child doesn't have yet, filled up with the fallback.</summary>
    private List<ItemConfigValue> FirstXUnownedItemsOrFallback(int count)
    {
        // Returns exactly count entries, in config order. If three are asked for and only A is
        // still unowned, the list is A, fallback, fallback.
        var prizes = config.OneTimePrizes.Select(prize => prize.ItemConfigValue).Where(prize => itemHelper.CanAddItem(prize.Item)).Take(count).ToList();
        while (prizes.Count < count)
        {
            Log.Warning("PrizeTrack ran out of unowned items for rewards, using fallback");
            prizes.Add(config.FallbackReward);
        }
        return prizes;
    }

    private Dictionary<string, RewardItemValue> PrizesForDayCycleTrack()
    {
        // The number of completed rows is the index. With two intro rows, a child with 0 or 1
        // completed gets the first or second, and from 2 on the prizes are rolled.
        var prizes = DailyPrizeTracksCompleted < config.IntroRewardTracks.Count
            ? IntroPrizes(config.IntroRewardTracks[DailyPrizeTracksCompleted].TrackPrizes)
            : RolledPrizes();
        // Both sources are lazy and take from a queue as they are read, so they must be run
        // through just once, which happens here.
        return prizes.Index().ToDictionary(prize => Key(prize.Index), prize => CreateStoredItemValue(prize.Item));
    }

    private IEnumerable<ItemConfigValue> IntroPrizes(List<ItemConfigValue> authored)
    {
        // An empty row or one above the maximum isn't used; five fallback prizes take its place.
        if (authored.Count < 1 || authored.Count > config.MaxAmountOfRewards)
        {
            Log.Error(
                $"Track with length {authored.Count}. Track length must be in the range [1,{config.MaxAmountOfRewards}] (Inclusive). Creating track with fallback-rewards.");
            return Enumerable.Repeat(config.FallbackReward, LengthOfFallbackTrack);
        }
        // Holds as many as the longest row allowed above, so Dequeue can't run out even if each
        // authored prize has to be replaced.
        var special = new Queue<ItemConfigValue>(FirstXUnownedItemsOrFallback(config.MaxAmountOfRewards));
        return authored.Select(prize => itemHelper.CanAddItem(prize.Item) ? prize : special.Dequeue());
    }

    private IEnumerable<ItemConfigValue> RolledPrizes()
    {
        // The list fixes the rolls, since they are read twice below. Left lazy, they would be
        // rolled anew each time, and the queue could hold too few prizes for the special slots.
        var isSpecial = config.TrackLayout.Select(slot => slot.IsSpecialReward || RandomUtilities.Range(0f, 1f) < slot.ChanceForSpecialReward).ToList();
        var special = new Queue<ItemConfigValue>(FirstXUnownedItemsOrFallback(isSpecial.Count(one => one)));
        return config.TrackLayout.Select((slot, i) => isSpecial[i] ? special.Dequeue() : RollPrize(slot));
    }

    private static ItemConfigValue RollPrize(DayCycleRewardConfig.PrizeSlot slot) => RandomUtilities.RollTable(slot.Prizes.ToArray(), prize => prize.Weight).Item;

    private ItemConfigValue[] FindTrackRewards()
    {
        var rewards = CurrentDailyPrizeTrack?.Rewards ?? [];
        // A missing key gives null and so the fallback, which keeps each index equal to its
        // position in the row.
        return [.. Enumerable.Range(0, rewards.Count).Select(position => Find(rewards.GetValueOrDefault(Key(position))))];

        ItemConfigValue Find(RewardItemValue? reward)
        {
            if (reward != null && itemHelper.GetItemConfigValueOrNull(new(new GenericItem(reward.ItemId!, reward.ItemType, reward.CanOwnMultiple), reward.Amount)) is { } found)
                return found;
            // The retired food is replaced without an error, as old rows may well hold it. A
            // missing prize has no ItemId and is logged like any unknown one.
            if (reward?.ItemId != RetiredFood)
                Log.Error($"Could not find item from Daily Reward Track with ItemId: {reward?.ItemId} and ItemType {reward?.ItemType} in configs. Using fallback reward.");
            return config.FallbackReward;
        }
    }

    /// <summary>
    /// Stores just what is needed to give the item and to find it in the config again.
    /// </summary>
    private static RewardItemValue CreateStoredItemValue(ItemConfigValue value) => new()
    {
        ItemId = value.Item.ItemId,
        ItemType = value.Item.ItemType,
        Amount = value.Amount,
        CanOwnMultiple = value.Item.CanOwnMultiple,
    };

    private static bool IsInside(RewardTrack track) => track.PositionInTrack < track.Rewards.Count;

    /// <summary>
    /// The culture is fixed so that the keys read back the same on each device; ValidateRewardTrack
    /// parses them in the same way.
    /// </summary>
    private static string Key(int position) => position.ToString(CultureInfo.InvariantCulture);
}
