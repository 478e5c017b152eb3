namespace Vorn.Project;

/// <summary>How much a simulated child plays, and what it earns.</summary>
public sealed partial class DaySimulatorRulesConfig : Asset
{
    [Authored] public int MaxNewWordsPerDay = 3;
    [Authored] public int MaxNewWordsPerDayOnDay0 = 8;
    [Authored] public int MaxEarlyRepetitionsPerDay = 16;
    [Authored] public int MaxWordExposuresPerDay = 24;
    [Authored] public int MaxCatchupWordsPerActivity = 5;
    [Authored] public int PopQuizMaxWords = 5;
    [Authored] public FeatureFlag[] SimulationFeatureFlags = [];
    [Authored] public ActivitySettings[] Activities = [];
}

[AuthoredRecord]
public struct ActivitySettings
{
    public ActivityType Activity;
    public int MaxWords;
    public ActivityWordSettings? ActivityWordSettings;
    public int BaseCoinReward;
    public int CoinsPerWord;
    public int BaseDurationInSeconds;
    public int DurationPerWordInSeconds;
}

[AuthoredRecord]
public sealed class ActivityWordSettings
{
    public int MaxEarlyRepetitionsIfNoLateRepetitionsInActivity = 7;
    public int MaxEarlyRepetitionsInActivity = 6;
    public int MaxLateRepetitions = 6;
}

public enum SimulatedActivityType { WordJumble = 0, Synonyms = 1, Sentence = 2 }

/// <summary>When a word comes back, and as what.</summary>
public sealed class DaySimulatorRepScheduleConfig : Asset
{
    [Authored] public string Description = "";
    [Authored] public RepetitionSchedule[] RepetitionSchedules = [];
}

[AuthoredRecord]
public sealed class RepetitionSchedule
{
    public SpacedRepetitionEntry[] Value = [];
}

/// <summary>The practice after so many completed ones, and how long after the day of the last one it is due.</summary>
[AuthoredRecord]
public struct SpacedRepetitionEntry
{
    public UTimeSpan OffsetFromLastExposure;
    public SimulatedActivityType SimulatedActivity;
}

public sealed class SimulatedPlayerConfig : Asset
{
    [Authored] public bool WordStewEnabled = true;

    /// <summary>Repeated day after day; none means every day.</summary>
    [Authored] public bool[] PlaysOnDay = [];

    /// <summary>The schedule that each new word follows, repeated word after word.</summary>
    [Authored] public int[] RepetitionScheduleOnWord = [];

    public int GetRepetitionScheduleIndex(int wordIndex, int scheduleCount)
    {
        if (RepetitionScheduleOnWord.Length == 0)
            return 0;
        var index = RepetitionScheduleOnWord[wordIndex % RepetitionScheduleOnWord.Length];
        if (index >= 0 && index < scheduleCount)
            return index;
        Log.Warning($"Simulated player uses repetition schedule out of range: {index}. Max value is {scheduleCount - 1}");
        return Math.Clamp(index, 0, scheduleCount - 1);
    }
}

public sealed class DaySimulatorSetupConfig : Asset
{
    [Authored] public DaySimulatorRulesConfig? Config;
    [Authored] public SimulatedPlayerConfig? Player;
    [Authored] public DaySimulatorRepScheduleConfig? RepetitionSchedule;

    public bool HasMissingRef => Config == null || Player == null || RepetitionSchedule == null;
}
