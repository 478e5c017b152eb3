/*
 * Holds a row of prizes keyed by position as text, with a pointer to the next one and the time
 * each was claimed.
 */
using System.Globalization;

namespace Vorn.Project.Storage;

/// <summary>The daily prizes, by position.</summary>
public sealed class RewardTrack
{
    public Dictionary<string, RewardItemValue> Rewards { get; set; } = [];
    /// <summary>The next one to claim.</summary>
    public int PositionInTrack { get; set; }

    /// <summary>
    /// Null when no prize has that position, as with position 3 in a track of "0" to "2".
    /// </summary>
    public RewardItemValue? GetCurrentRewardOrNull() => GetRewardOrNull(PositionInTrack);

    public RewardTrack Clone() => new()
    {
        Rewards = Rewards.ToDictionary(reward => reward.Key, reward => reward.Value.Clone()),
        PositionInTrack = PositionInTrack,
    };

    /// <summary>The device's date on which each prize was claimed, for people; null for those that were not.</summary>
    public string?[] ClaimedDateStrings() =>
    [
        .. Enumerable.Range(0, Rewards.Count).Select(position => GetRewardOrNull(position) is { } reward && !reward.ClaimTime.IsNever()
            ? TimeZoneInfo.ConvertTimeFromUtc(reward.ClaimTime, WallClock.Instance.Device.LocalTimeZone).ToString("MMM dd", CultureInfo.CurrentCulture)
            : null),
    ];

    /// <summary>
    /// Keys are plain invariant numbers counted from "0" without gaps. ClaimedDateStrings relies on
    /// that: with three prizes it looks up "0", "1" and "2", and a gap would show as unclaimed.
    /// </summary>
    private RewardItemValue? GetRewardOrNull(int position) => Rewards.GetValueOrDefault(position.ToString(CultureInfo.InvariantCulture));
}

public sealed class RewardItemValue
{
    public string? ItemId { get; set; }
    public ItemType ItemType { get; set; }
    public int Amount { get; set; }
    public bool CanOwnMultiple { get; set; }
    /// <summary>The zero date until then.</summary>
    public DateTime ClaimTime { get; set => field = value.AsUtc(); } = StoredDates.Never;

    /// <summary>
    /// Copies field by field, so a new property has to be added here too, or RewardTrack.Clone
    /// loses it.
    /// </summary>
    public RewardItemValue Clone() => new()
    {
        ItemId = ItemId,
        ItemType = ItemType,
        Amount = Amount,
        CanOwnMultiple = CanOwnMultiple,
        ClaimTime = ClaimTime,
    };
}
