namespace Vorn.Project;

/// <summary>The day's schedule.</summary>
public sealed class WordActivities
{
    /// <summary>In the order in which they are to be played.</summary>
    public List<WordActivityContext> AllPendingWords { get; init; } = [];

    /// <summary>For an activity that finds nothing to do.</summary>
    public List<WordData> FallbackWords { get; init; } = [];

    public List<WordData> PopQuizzes { get; set; } = [];

    /// <summary>Practices that were played already when the schedule was built.</summary>
    public int CollectedWordStarsToday { get; init; }

    public int TotalWordStarsToday { get; init; }

    public bool HasNextActivity => AllPendingWords.Count > 0;

    public WordsForActivity GetWords()
    {
        var words = new WordsForActivity();
        foreach (var practice in AllPendingWords)
        {
            words.AllWordsForActivity.Add(practice);
            (practice.Word.IsLate() ? words.LateRepetitions : words.EarlyRepetitions).Add(practice);
        }
        return words;
    }

    /// <summary>Takes the first such practice off the schedule.</summary>
    public void ConsumeWord(string wordId, WordActivityType activity)
    {
        var index = AllPendingWords.FindIndex(practice => practice.Activity == activity && practice.Word.Id == wordId);
        if (index >= 0)
            AllPendingWords.RemoveAt(index);
    }
}

/// <summary>The schedule as one activity sees it.</summary>
public sealed class WordsForActivity
{
    public List<WordActivityContext> AllWordsForActivity { get; } = [];
    public List<WordActivityContext> EarlyRepetitions { get; } = [];
    public List<WordActivityContext> LateRepetitions { get; } = [];

    public override string ToString() =>
        $"AllWordsForActivity contains {AllWordsForActivity.Count} amount of words total and {EarlyRepetitions.Count} early repetitions and {LateRepetitions.Count} late repetitions";
}

internal static class WordStages
{
    public static bool IsNew(this in WordData word) => word.AvailableActivities is { Length: > 0 } && word.CompletedActivities is not { Length: > 0 };

    public static bool IsRepetition(this in WordData word) => word.AvailableActivities is { Length: > 0 } && word.CompletedActivities is { Length: > 0 };

    /// <summary>Has been filled into a sentence once.</summary>
    public static bool IsLate(this in WordData word) => word.CompletedActivities is { } completed && Array.IndexOf(completed, WordActivityType.MatchSentenceBlank) >= 0;
}
