namespace Vorn.Project;

/// <summary>Who has started a sentence game.</summary>
public enum SentenceGameActivitySource { Regular = 0, LateRepetitionWall = 1, EarlyRepetition = 2 }

/// <summary>One sentence of the sentence game with its word.</summary>
public readonly record struct SentenceGameContext(WordData Word, SentenceData SentenceData)
{
    /// <summary>Stands where the word goes.</summary>
    public const string Blank = "_";

    /// <summary>One answer button.</summary>
    public readonly record struct SentenceGameAnswerContent(string WordId, WordFragment WordFragment, WordFragmentWithNullableAudio? Definition)
    {
        public string AnswerText => WordFragment.Text;
    }

    public WordFragment CorrectAnswer => SentenceData.HasWordOverride ? SentenceData.WordOverride : Word.FullWord;
    public string CorrectAnswerText => CorrectAnswer.Text;

    /// <summary>The text before the blank, the blank, and the text after it; both texts may be empty.</summary>
    public List<string> BuildSentenceParts()
    {
        var parts = SentenceData.Sentence.Split(Blank);
        if (parts.Length <= 2)
            return [parts[0], Blank, .. parts[1..]];
        Log.Error(
            $"SentenceGameContext was unable to split the Sentence data meaningfully. Got {parts.Length} entries, 1 or 2 were expected. Sentence data must contain 1 and only 1 underscore to represent the missing word.");
        return [];
    }

    /// <summary>The wrong words and the right one, in a new order each time.</summary>
    public List<SentenceGameAnswerContent> PrepareAnswers()
    {
        var answers = (SentenceData.WrongWords ?? []).Select(wrong => new SentenceGameAnswerContent(wrong.Id, wrong.FullWord, wrong.Definition)).ToList();
        var definition = new WordFragmentWithNullableAudio { Text = Word.Definition.Text, Audio = Word.Definition.Audio };
        answers.Add(new(Word.Id, CorrectAnswer, definition));
        RandomUtilities.ShuffleInPlace(answers);
        return answers;
    }

    public string GetCategory()
    {
        if (SentenceData.Categories is [{ CategoryName: { Length: > 0 } name }, ..])
            return name;
        Log.Error($"No category defined for SentenceGameWord: {Word.FullWord.Text}. Category will be empty as a result.");
        return "";
    }
}
