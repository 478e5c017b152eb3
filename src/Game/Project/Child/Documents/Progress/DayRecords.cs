namespace Vorn.Project.Storage;

public sealed class DailyStreak
{
    /// <summary>The last day that counted.</summary>
    public DateTime LastDate { get; set => field = value.AsUtc(); } = StoredDates.Never;
    public int Counter { get; set; }
}

/// <summary>The counters of one play day; each day begins with a new record.</summary>
public sealed class DailyActivities
{
    public int Stars { get; set; }
    public int CollectedCoins { get; set; }
    public int NewWordsToday { get; set; }
    public int EarlyRepetitionsToday { get; set; }
    public int WordRepetitions { get; set; }
    public bool PopQuizCompleted { get; set; }
    public bool DailyWordsCompleted { get; set; }
    /// <summary>Places that fill once a day and were emptied.</summary>
    public Dictionary<string, bool> TakenSpawns { get; set; } = [];
    public DateTime StartedTimeUtc { get; set => field = value.AsUtc(); } = StoredDates.Never;
}

/// <summary>How far the child is with one word.</summary>
public sealed class WordState
{
    public int SentenceGameSuccesses { get; set; }
    public int PopQuizSuccesses { get; set; }
    public int PopQuizFailures { get; set; }
    /// <summary>In the syllable game.</summary>
    public int Tier1Successes { get; set; }
    /// <summary>In the synonym and collocation games.</summary>
    public int Tier2Successes { get; set; }
    public DateTime LastWordExposure { get; set => field = value.AsUtc(); } = StoredDates.Never;
}
