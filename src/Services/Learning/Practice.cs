using Vorn.Services.Words;

namespace Vorn.Services;

/// <summary>The ways to practise a word. The names travel as they stand.</summary>
internal enum Practice { AssembleSyllables, MatchSynonyms, MatchCollocations, MatchSentenceBlank, PopQuizSynonym, PopQuizCollocation, PopQuiz }

/// <summary>
/// When a word comes back, and how. A new word is met twice on its first day; then the pauses grow,
/// and after the last step the word is mastered.
/// </summary>
internal static class RepetitionPlan
{
    private enum Game { Syllables, Pair, Sentence }

    private static readonly (Game Game, int DaysAfterLast)[] Steps =
    [
        (Game.Syllables, 0), (Game.Pair, 0), (Game.Sentence, 1), (Game.Pair, 2),
        (Game.Sentence, 4), (Game.Syllables, 8), (Game.Pair, 16), (Game.Sentence, 32),
    ];

    public static int Length => Steps.Length;

    public static int LongestPause { get; } = Steps.Max(step => step.DaysAfterLast);

    /// <summary>How many play days the word rests before this step.</summary>
    public static int Pause(int step) => Steps[step].DaysAfterLast;

    /// <summary>After the last step the last game goes on asking.</summary>
    public static Practice For(BankWord word, int step) => Steps[Math.Min(step, Steps.Length - 1)].Game switch
    {
        Game.Syllables => Practice.AssembleSyllables,
        Game.Sentence => Practice.MatchSentenceBlank,
        _ => word.Synonyms.Count > 0 ? Practice.MatchSynonyms : Practice.MatchCollocations,
    };

    public static Practice Quiz(BankWord word) => word.Synonyms.Count > 0 ? Practice.PopQuizSynonym : Practice.PopQuizCollocation;

    public static bool IsQuiz(Practice practice) => practice is Practice.PopQuizSynonym or Practice.PopQuizCollocation or Practice.PopQuiz;
}
