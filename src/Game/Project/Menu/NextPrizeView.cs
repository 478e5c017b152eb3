/*
 * Shows the next prize with an icon, a label and a slider that follow the state of the daily quiz.
 * Show sets all of them anew at each call, so nothing is left over from the state before.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>What the child gets next, and what it takes: stars first, then the quiz, and after that a night's sleep.</summary>
public sealed class NextPrizeView : Component
{
    [Authored] private WordStarProgressBar _progress = null!;
    [Authored] private Image _icon = null!;
    [Authored] private Entity _tomorrow = null!;
    [Authored] private Sprite? _starsMissing;
    [Authored] private Sprite? _quizWaits;
    [Authored] private Sprite? _dayIsDone;

    public void Show(PopQuizState state, WordStarProgressData stars, ItemConfigValue prize, GameConfig gameConfig)
    {
        _icon.Sprite = state switch
        {
            PopQuizState.NeedToCompleteDailyWordStars => _starsMissing,
            PopQuizState.Available => _quizWaits,
            _ => _dayIsDone,
        };
        // Star numbers count only while stars are missing: with 3 remaining the label reads 3.
        // Otherwise it is empty and the slider is full, though hidden once the day is completed.
        var isMissing = state == PopQuizState.NeedToCompleteDailyWordStars;
        _progress.Label.Text = isMissing ? stars.RemainingWordStarsToday.ToString(CultureInfo.InvariantCulture) : "";
        _progress.Slider.SetSilently(isMissing ? stars.CurrentWordStarProgress : 1);
        _progress.Slider.Entity.SetActive(state != PopQuizState.CompletedForToday);
        _tomorrow.SetActive(state == PopQuizState.CompletedForToday);
        _progress.ItemDisplayWidget.SetItem(prize, gameConfig);
    }
}
