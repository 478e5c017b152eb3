/*
 * Holds the authored settings of races: rewards, checkpoint display, time formats and the lines
 * the race-giver speaks, plus the code that picks a reward and turns seconds into text.
 * FormatTimer chooses the format by the largest unit a time reaches, and FormatTimeComparison puts
 * its result into the better or worse format.
 */
using System.Globalization;

namespace Vorn.Project;

public enum RaceResult { NoRecord, FirstPlace, SecondPlace, ThirdPlace }

/// <summary>Which gates of a running race are seen.</summary>
public enum CheckPointModelMode { AlwaysEnabled, EnableOnlyCurrentTarget, EnableCurrentAndNextTarget }

/// <summary>What a race is worth, and what is said about it.</summary>
public sealed class RaceConfig : Asset
{
    [Authored] public bool EnableRaceActivity = true;
    [Authored] public TimeSpan CooldownDuration;
    [Authored] public bool RequiresDailyWordsCompleted = true;
    [Authored] public CheckPointModelMode CheckPointModelMode;
    [Authored] public ActivityConfig Config = new();

    [Authored] public ItemConfigValue FirstPlaceReward;
    [Authored] public ItemConfigValue SecondPlaceReward;
    [Authored] public ItemConfigValue ThirdPlaceReward;
    [Authored] public bool EnableRewardForTrackCompletion = true;
    [Authored] public ItemConfigValue CompletionReward;

    /// <summary>{0} is the time.</summary>
    [Authored] public AnnouncementConfig? CheckPointReachedMessage;

    /// <summary>
    /// The placeholders are filled from the largest unit down, with milliseconds last. The D
    /// specifiers work because whole numbers are passed, and an index beyond the values given makes
    /// string.Format throw.
    /// </summary>
    [Authored] public string HoursFormat = "{0:D2}:{1:D2}:{2:D2}.{3:D3}";
    [Authored] public string MinutesFormat = "{0:D2}:{1:D2}.{2:D3}";
    [Authored] public string SecondsFormat = "{0:D2}.{1:D3}";
    [Authored] public string MillisecondsFormat = ".{0:D3}";
    /// <summary>
    /// The difference is passed in already positive, so the sign is part of the text: 42.5 against
    /// a best of 43.25 gives +.750.
    /// </summary>
    [Authored] public string BetterCheckpointTimeFormat = "<color=green>+{0}</color=green>";
    [Authored] public string WorseCheckpointTimeFormat = "<color=red>-{0}</color=red>";
    [Authored] public string EqualCheckpointTime = "--";

    // What the race-giver says.
    [Authored] public string RaceAgainMessage = "Race is replayable!";
    [Authored] public AudioEvent? raceAgainAudioEvent;
    [Authored] public string RaceAgainDecline = "No thanks!";
    [Authored] public string RaceAgainAccept = "Ok!";
    [Authored] public string RaceAvailableMessage = "Race is available!";
    [Authored] public AudioEvent? RaceAvailableAudioEvent;
    [Authored] public string RaceAvailableAccept = "Ok!";
    [Authored] public string RaceNotAvailableMessage = "Race is not available!";
    [Authored] public AudioEvent? RaceNotAvailableAudioEvent;
    [Authored] public string RaceNotAvailableAccept = "Ok!";
    [Authored] public string RaceInProgressMessage = "Race is in progress!";
    [Authored] public AudioEvent? RaceInProgressAudioEvent;
    [Authored] public string RaceInProgressAccept = "Ok!";

    /// <summary>
    /// NoRecord, like any value without an arm of its own, falls through to the completion reward.
    /// </summary>
    public ItemConfigValue RewardFor(RaceResult result) => result switch
    {
        RaceResult.FirstPlace => FirstPlaceReward,
        RaceResult.SecondPlace => SecondPlaceReward,
        RaceResult.ThirdPlace => ThirdPlaceReward,
        _ => CompletionReward,
    };

    public string FormatTimer(float seconds)
    {
        // Rounds to whole milliseconds before splitting, so that a carry reaches the larger units:
        // 59.9996 becomes 60000 ms and reads 01:00.000 with the default formats.
        var time = TimeSpan.FromMilliseconds(Math.Round(seconds * 1000d));
        // The largest unit has to be tested first: an hour and 5 seconds has Minutes 0 and would
        // otherwise be shown as seconds alone. By default 75.25 gives 01:15.250 and 0.45 gives
        // .450.
        return time switch
        {
            { Hours: > 0 } => Format(HoursFormat, time.Hours, time.Minutes, time.Seconds, time.Milliseconds),
            { Minutes: > 0 } => Format(MinutesFormat, time.Minutes, time.Seconds, time.Milliseconds),
            { Seconds: > 0 } => Format(SecondsFormat, time.Seconds, time.Milliseconds),
            _ => Format(MillisecondsFormat, time.Milliseconds),
        };
    }

    /// <summary>More than the best run is what the child has gained on it.</summary>
    public string FormatTimeComparison(float current, float best) =>
        current < best ? Format(BetterCheckpointTimeFormat, FormatTimer(best - current))
        : current > best ? Format(WorseCheckpointTimeFormat, FormatTimer(current - best))
        : EqualCheckpointTime;

    private static string Format(string format, params object[] values) => string.Format(CultureInfo.InvariantCulture, format, values);
}
