/*
 * Shows the name and progress of the current assignment and a highlight when a reward can be
 * claimed. The desktop and mobile layouts are separate branches, of which one is active at a time.
 * Pressing the button only raises SchoolAssignmentEvent; opening the list is up to whoever
 * listens.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>The current assignment on the HUD.</summary>
public sealed class AssignmentsHudWidget : Component
{
    [Authored] private VornButton _openAssignmentsButton = null!;
    [Authored] private Label _assignmentNameText = null!;
    [Authored] private Slider _assignmentProgressSlider = null!;
    [Authored] private Label _assignmentSliderTextElement = null!;
    [Authored] private Hook _assignmentReachedFullProgress = new();
    [Authored] private Entity _desktopElementsParent = null!;
    [Authored] private Entity _desktopElementsHighlight = null!;
    [Authored] private Entity _mobileElementsParent = null!;
    [Authored] private Entity _mobileElementsHighlight = null!;
    [Authored] private string _noCurrentAssignmentText = "No active Assignment";
    [Authored] private string _assignmentSliderFormatText = "{0}%";

    /// <summary>
    /// Kept together with _canClaim, because the highlight depends on both and they change at
    /// different times.
    /// </summary>
    private bool _isDesktopMode;
    private bool _canClaim;

    protected override void OnCreated()
    {
        _openAssignmentsButton.onClick.Add(static () => new SchoolAssignmentEvent().Raise());
        SetIsDesktopMode(Pawn.GameInput.DesktopModeEnabled);
    }

    public void SetIsDesktopMode(bool desktop)
    {
        _isDesktopMode = desktop;
        _mobileElementsParent.SetActive(!desktop);
        _desktopElementsParent.SetActive(desktop);
        ShowHighlight();
    }

    /// <summary>
    /// Without an assignment the name is null and progress 0, but a reward from another assignment
    /// can still light the highlight.
    /// </summary>
    public void UpdateAssignmentHudWidget(AssignmentInfo? currentAssignmentOrNull, bool anyClaimableAssignmentRewardAvailable) =>
        Show(currentAssignmentOrNull?.AssignmentName, currentAssignmentOrNull?.ProgressPercentage ?? 0, anyClaimableAssignmentRewardAvailable);

    /// <param name="name">None when there is nothing to do.</param>
    public void Show(string? name, float progress, bool canClaim)
    {
        _canClaim = canClaim;
        ShowHighlight();
        _assignmentNameText.Text = name ?? _noCurrentAssignmentText;
        // Without a name the label shows the fallback text, and the slider and its number are
        // hidden.
        _assignmentSliderTextElement.Entity.SetActive(name != null);
        _assignmentProgressSlider.Entity.SetActive(name != null);
        _assignmentSliderTextElement.Text = string.Format(CultureInfo.InvariantCulture, _assignmentSliderFormatText, (int)(progress * 100));
        _assignmentProgressSlider.SetSilently(progress);
        // Raised at each call with full progress, not just when it is first reached.
        if (name != null && progress >= 1)
            _assignmentReachedFullProgress.Raise();
    }

    /// <summary>
    /// Called by both setters, so their order doesn't matter and the highlight moves along when the
    /// layout changes.
    /// </summary>
    private void ShowHighlight()
    {
        _desktopElementsHighlight.SetActive(_canClaim && _isDesktopMode);
        _mobileElementsHighlight.SetActive(_canClaim && !_isDesktopMode);
    }
}
