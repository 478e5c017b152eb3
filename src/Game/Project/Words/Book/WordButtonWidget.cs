using System.Collections;

namespace Vorn.Project;

/// <summary>A word in the book or in a teacher's list. Pressed, it opens its card.</summary>
public sealed class WordButtonWidget : Component
{
    [Authored] public VornButton Button = null!;
    [Authored] public Label Label = null!;
    [Authored] public Entity TimerGroup = null!;
    [Authored] public Label TimerLabel = null!;

    /// <summary>For a word that is done.</summary>
    [Authored] public Entity ColoredFeedbackElements = null!;

    private Routine? _timer;

    public WordData Word { get; private set; }

    public void Show(WordData word)
    {
        Word = word;
        Label.Text = word.FullWord.Text;
        Entity.SetActive(true);
    }

    public void ResetStateElements()
    {
        _timer?.Stop();
        TimerGroup.SetActive(false);
        ColoredFeedbackElements.SetActive(false);
    }

    /// <summary>Until the word can be practised again.</summary>
    public void StartTimer(DateTime endUtc)
    {
        _timer?.Stop();
        TimerGroup.SetActive(true);
        _timer = Start(CountDown(endUtc));
    }

    private IEnumerator CountDown(DateTime endUtc)
    {
        for (var left = endUtc - WallClock.Instance.NowUtc; left > TimeSpan.Zero; left = endUtc - WallClock.Instance.NowUtc)
        {
            TimerLabel.Text = $"{(int)left.TotalHours:00}:{left:mm\\:ss}";
            yield return Wait.RealSeconds(1);
        }
        TimerGroup.SetActive(false);
    }
}
