namespace Vorn.Project;

/// <summary>How much a child practises in a play day.</summary>
public sealed class WordActivitySystemConfig : Asset
{
    [Authored] public int MaxNewWordsPerDay = 6;

    /// <summary>Practices of any kind.</summary>
    [Authored] public int MaxWordExposuresPerDay = 20;

    /// <summary>Practices of words that were never in a sentence, first ones included.</summary>
    [Authored] public int MaxEarlyRepetitionsPerDay = 16;

    [Authored] public LexileScoresConfig? LexileScores;
}

/// <summary>The reading level that belongs to a reading age.</summary>
public sealed class LexileScoresConfig : Asset
{
    /// <summary>The age of the first row.</summary>
    [Authored] public int MinimumReadingAge = 6;

    /// <summary>One for each whole year.</summary>
    [Authored] public LexileInfo[] ReadingAgeLexileScores = [];

    public LexileInfo GetLexileInfoForReadingAge(float readingAge) =>
        ReadingAgeLexileScores[Math.Clamp((int)MathF.Floor(readingAge) - MinimumReadingAge, 0, ReadingAgeLexileScores.Length - 1)];

    public (int Min, int Max) GetLexileRangeForReadingAge(float readingAge)
    {
        var info = GetLexileInfoForReadingAge(readingAge);
        return (info.LexileMin, info.LexileMax);
    }
}

[AuthoredRecord]
public sealed class LexileInfo
{
    /// <summary>Words that the settings show for the chosen age.</summary>
    public string DifficultyExamples = "";
    public int LexileMin;
    public int LexileMax;
}
