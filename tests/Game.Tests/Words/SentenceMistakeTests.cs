namespace Vorn.Project.Tests;

/// <summary>A child has chosen a wrong word for a sentence.</summary>
public sealed class SentenceMistakeTests : WordGameTest
{
    private readonly WordData _word = BankWords.Find("butterfly");
    private bool _isFinished;

    private SentenceGameView View => Sentences.View!;

    /// <summary>While the row is away a pointer has nothing to press, but the ring of the keys still stands on a word.</summary>
    [Fact]
    public void TheOtherWordsCanBeChosenOnceTheyAreBack()
    {
        Err();
        Seconds(4);
        Assert.Equal(View.OffScreenLocalPosition, View.AnswersArea.Transform.LocalPosition);
        Press(isRight: true);
        Seconds(6);
        Assert.False(_isFinished);
        Press(isRight: true);
        Seconds(4);
        Assert.True(_isFinished);
    }

    [Fact]
    public void TheLostStreakPromisesWhatTheNextGameBrings()
    {
        for (var i = 0; i < 4; i++)
            Streak.OnWordGameCompleted(true);
        Err();
        var reward = View.WordStreakWidget.GetInChildren<IconValueView>()!;
        Assert.Equal("1", reward.GetInChildren<Label>()!.Text);
    }

    private void Err()
    {
        Begin(_word, _word.Sentences![0], _ => _isFinished = true);
        Seconds(1);
        Press(isRight: false);
    }

    private void Press(bool isRight) =>
        View.AnswerWidgets.First(answer => answer.AnswerText == new SentenceGameContext(_word, _word.Sentences![0]).CorrectAnswerText == isRight).Button.Press();
}
