/*
 * Shows one assignment with its name, date, progress, reward and a list of word buttons that folds
 * out. Construct fills everything and adds the click handlers, so it is meant to be called once
 * for each widget. Claiming and opening words are left to the callbacks, while the hooks tell the
 * scene what happened. OnCompletedAssignment isn't raised here but by AssignmentsViewController.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>One list of words: how far the child is with it, and what it brings.</summary>
public sealed class AssignmentWidget : Component
{
    [Authored] public Transform AssignmentWordListParent = null!;
    [Authored] public Label AssignmentNameText = null!;
    [Authored] public Label DueOrEndedText = null!;
    [Authored] public Label DateText = null!;
    [Authored] public Label ProgressText = null!;
    [Authored] public Slider ProgressSlider = null!;
    [Authored] public VornButton ClaimRewardButton = null!;
    [Authored] public ItemDisplayWidget RewardDisplayWidget = null!;
    [Authored] public VornButton ExpandWordListButton = null!;
    [Authored] public Entity RewardClaimedElement = null!;
    [Authored] public WordButtonWidget AssignmentWordButtonWidgetTemplate = null!;
    [Authored] public string ProgressBarTextFormat = "{0}% completed";
    [Authored] public Hook OnExpandWordListClicked = new();
    [Authored] public Hook OnRetractWordListClicked = new();
    [Authored] public Hook OnCompletedAssignment = new();
    [Authored] public Hook OnRewardClaimable = new();
    [Authored] public Hook OnRewardClaimed = new();

    /// <param name="onClaimReward">Says whether there was a reward.</param>
    /// <param name="onOpenWord">Takes the word's id.</param>
    public void Construct(
        AssignmentInfo assignment, string statusText, string dueDate, ItemConfigValue reward, GameConfig gameConfig, bool rewardClaimed,
        Func<bool> onClaimReward, Action<string> onOpenWord)
    {
        foreach (var word in assignment.AssignmentWordsById.Values)
        {
            var button = Instantiate(AssignmentWordButtonWidgetTemplate, AssignmentWordListParent);
            button.ColoredFeedbackElements.SetActive(word.Completed);
            button.Label.Text = word.WordText;
            // Each button captures the word of its own turn of the loop, so it opens that word and
            // not the last one.
            button.Button.onClick.Add(() => onOpenWord(word.WordId));
        }
        RewardDisplayWidget.SetItem(reward, gameConfig);
        (AssignmentNameText.Text, DueOrEndedText.Text, DateText.Text) = (assignment.AssignmentName, statusText, dueDate);
        SetProgress(assignment.ProgressPercentage);

        // Progress is a fraction, so 1 means all done. The button needs that and an unclaimed
        // reward.
        var isComplete = assignment.ProgressPercentage >= 1;
        ClaimRewardButton.Entity.SetActive(isComplete && !rewardClaimed);
        ClaimRewardButton.onClick.Add(() =>
        {
            // If the claim is refused, the button stays and can be pressed again.
            if (!onClaimReward())
                return;
            ClaimRewardButton.Entity.SetActive(false);
            OnRewardClaimed.Raise();
        });
        if (isComplete)
            OnRewardClaimable.Raise();
        // A finished assignment claimed earlier raises both hooks, and the claimed one has to come
        // last to have the final word.
        if (rewardClaimed)
            OnRewardClaimed.Raise();

        AssignmentWordListParent.Entity.SetActive(false);
        ExpandWordListButton.onClick.Add(() =>
        {
            // The list starts folded, so the first press opens it. The state is read from the
            // entity itself and needs no field.
            var opens = !AssignmentWordListParent.Entity.Active;
            AssignmentWordListParent.Entity.SetActive(opens);
            (opens ? OnExpandWordListClicked : OnRetractWordListClicked).Raise();
        });
    }

    public void SetProgress(float progress)
    {
        // The cast cuts off decimals instead of rounding: 0.756 gives 75, so an unfinished
        // assignment isn't rounded up to 100.
        ProgressText.Text = string.Format(CultureInfo.InvariantCulture, ProgressBarTextFormat, (int)(progress * 100));
        ProgressSlider.SetSilently(progress);
    }
}
