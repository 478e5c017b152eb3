namespace Vorn.Project;

/// <summary>The kinds of practice. The backend knows them by name.</summary>
public enum WordActivityType
{
    /// <summary>Put the word together from its syllables.</summary>
    AssembleSyllables = 0,
    MatchSynonyms = 1,
    MatchCollocations = 2,
    /// <summary>Fill the blank of an example sentence.</summary>
    MatchSentenceBlank = 3,
    PopQuizSynonym = 4,
    PopQuizCollocation = 5,
    [Obsolete("Names the kind of the related word instead.")]
    PopQuiz = 6,
}

public static class WordActivityTypes
{
    /// <summary>The quiz ends the day; all others teach.</summary>
#pragma warning disable CS0618 // Stored results may still name it.
    public static bool IsQuiz(this WordActivityType activity) =>
        activity is WordActivityType.PopQuizSynonym or WordActivityType.PopQuizCollocation or WordActivityType.PopQuiz;
#pragma warning restore CS0618
}

/// <summary>Which related words a pair game uses.</summary>
public enum WordPairType { Synonyms = 0, Collocations = 1 }

/// <summary>One scheduled practice.</summary>
public record struct WordActivityContext(WordActivityType Activity, WordData Word);
