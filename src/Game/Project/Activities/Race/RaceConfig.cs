using System.Globalization;

namespace Vorn.Project;

public enum RaceResult { NoRecord, FirstPlace, SecondPlace, ThirdPlace }

/// <summary>What a race is worth.</summary>
public sealed class RaceConfig : Asset
{
    [Authored] public ItemConfigValue FirstPlaceReward;
    [Authored] public ItemConfigValue SecondPlaceReward;
    [Authored] public ItemConfigValue ThirdPlaceReward;
    [Authored] public ItemConfigValue CompletionReward;

    // Of a time; the first number is the largest part that isn't 0.
    [Authored] public string HoursFormat = "{0:D2}:{1:D2}:{2:D2}.{3:D3}";
    [Authored] public string MinutesFormat = "{0:D2}:{1:D2}.{2:D3}";
    [Authored] public string SecondsFormat = "{0:D2}.{1:D3}";
    [Authored] public string MillisecondsFormat = ".{0:D3}";

    public ItemConfigValue RewardFor(RaceResult result) => result switch
    {
        RaceResult.FirstPlace => FirstPlaceReward,
        RaceResult.SecondPlace => SecondPlaceReward,
        RaceResult.ThirdPlace => ThirdPlaceReward,
        _ => CompletionReward,
    };

    public string FormatTimer(float seconds)
    {
        var time = TimeSpan.FromMilliseconds(Math.Round(seconds * 1000.0));
        return time switch
        {
            { Hours: > 0 } => Format(HoursFormat, time.Hours, time.Minutes, time.Seconds, time.Milliseconds),
            { Minutes: > 0 } => Format(MinutesFormat, time.Minutes, time.Seconds, time.Milliseconds),
            { Seconds: > 0 } => Format(SecondsFormat, time.Seconds, time.Milliseconds),
            _ => Format(MillisecondsFormat, time.Milliseconds),
        };

        static string Format(string format, params object[] parts) => string.Format(CultureInfo.InvariantCulture, format, parts);
    }
}
