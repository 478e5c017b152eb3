/*
 * Fills placeholders such as {coins} in reminder texts with the child's current values. Construct
 * stores one function per placeholder, and ParsePlaceholder runs those that occur in a text.
 * Construct has to come first, since with an empty map every text is returned unchanged. A null
 * value makes the whole result null, which tells the caller that the text can't be used.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Vorn.Project;

/// <summary>What the texts of reminders can say about the child. A value that it doesn't have takes the whole text out.</summary>
public sealed partial class MobileNotificationPlaceholders
{
    /// <summary>
    /// Item ids, matched without regard to case. A text that names one of these prizes is dropped,
    /// though {daily_reward_type} still gives their type.
    /// </summary>
    private static readonly HashSet<string> TooSmallAPrize = new(StringComparer.OrdinalIgnoreCase) { "Coins", "Spraycans", "Food_Burger", "Food_Pizza", "Food_Zapwrap" };

    /// <summary>
    /// Keys include the braces, because they are looked up with the whole match. Functions are kept
    /// instead of values, so each text shows the state at the time it is parsed.
    /// </summary>
    private readonly Dictionary<string, Func<object?>> _placeholderMap = [];

    public void Construct(ProfileController profile, AreaOrderSystem areaOrderSystem, WordActivityController words)
    {
        Add("{profile_name}", () => profile.IsProfileNameAnonymous ? null : profile.ProfileName);
        Add("{daily_reward_name}", () => profile.RewardTrack.GetCurrentDailyPrizeReward().Item is { } prize && !TooSmallAPrize.Contains(prize.ItemId) ? prize.PrettyName : null);
        Add("{daily_reward_type}", () => profile.RewardTrack.GetCurrentDailyPrizeReward().Item?.ItemType);
        // A balance of 0 is still a value and is written out, unlike the counts that pass through
        // AboveZero.
        Add("{coins}", () => profile.Currency.GetBalance("Coins").Amount);
        Add("{remaining_words_today}", () => AboveZero(WordsLeft()));
        // Without cached word data WordsLeft is 0, which drops the text just as a finished day
        // does.
        Add("{remaining_words_today_plural_walls}", () => WordsLeft() switch { 0 => null, 1 => "wall", _ => "walls" });
        Add("{total_stars}", () => profile.CollectedStarCount);
        Add("{next_area_name}", () => NextArea()?.Area?.PrettyName);
        Add("{next_area_stars}", () => StarsLeft());
        Add("{next_area_stars_plural_stars}", () => StarsLeft() switch { null => null, 1 => "star", _ => "stars" });
        Add("{dailystreak_count}", () => AboveZero(profile.DailyStreak.CurrentStreakCount));
        Add("{dailystreak_hours_remaining}", () => AboveZero(profile.DailyStreak.HoursUntilStreakExpiration));

        // Wraps each function so that an unloaded profile yields null before any of its data is
        // touched.
        void Add(string placeholder, Func<object?> value) => _placeholderMap[placeholder] = () => profile.IsLoaded ? value() : null;
        int WordsLeft() => words.HasCachedData ? words.PendingWordsCount : 0;
        AreaOrderConfig.AreaUnlockRequirement? NextArea() => areaOrderSystem.CurrentOrder.GetNextAreaUnlockRequirement(profile.CollectedStarCount);
        // Speaks only of an area within reach: with 50 stars required, 43 collected gives 7, but
        // 38 would leave 12 and gives null. No next area gives null too.
        int? StarsLeft() => NextArea()?.WordStarRequirement - profile.CollectedStarCount is { } stars and <= 10 ? stars : null;
        static int? AboveZero(int value) => value > 0 ? value : null;
    }

    /// <param name="listOfPlaceholders">A text that lists none of those that are known stays as it is.</param>
    public string? ParsePlaceholder(string rawInputString, List<string> listOfPlaceholders) =>
        listOfPlaceholders.Exists(_placeholderMap.ContainsKey) ? ParseStringPlaceholders(rawInputString) : rawInputString;

    private string? ParseStringPlaceholders(string inputString)
    {
        var isComplete = true;
        var text = Braces.Replace(inputString, match =>
        {
            // Unknown placeholders stay in the text as written and don't make it incomplete.
            if (!_placeholderMap.TryGetValue(match.Value, out var value))
                return match.Value;
            var found = value();
            // One missing value is enough to drop the text, whatever the later matches find.
            isComplete &= found != null;
            return Convert.ToString(found, CultureInfo.InvariantCulture) ?? "";
        });
        return isComplete ? text : null;
    }

    /// <summary>
    /// The lazy match ends at the first closing brace, so "{coins} of {total_stars}" is two matches
    /// and not one.
    /// </summary>
    [GeneratedRegex(@"\{.+?\}")]
    private static partial Regex Braces { get; }
}
