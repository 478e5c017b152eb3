/*
 * Listens to ActivityChanged and shows either the progress or the completed part of the HUD, or
 * hides itself when there is no activity or its configuration doesn't want the generic display.
 * The numbers come from the activity's state at the time of the event, so each progress needs an
 * event of its own.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>Shows on the HUD how far the child is with what there is to do here.</summary>
public sealed class ActivityHudView : Component
{
    [Authored] public Entity InProgressRoot = null!;
    [Authored] public Label InProgressText = null!;
    [Authored] public Image InProgressImage = null!;
    [Authored] public SteppedProgressBar? ProgressBar;
    [Authored] public Entity CompletedRoot = null!;
    [Authored] public Image? CompletedImage;
    [Authored] public Label? CompletedText;
    [Authored] public SteppedProgressBar? CompletedBar;
    [Authored] public Hook OnCompleted = new();
    [Authored] public Entity? UnavailableRoot;
    [Authored] public Label? UnavilableText;
    [Authored] public VornButton? InfoButton;
    [Authored] public Entity? SpraycansRoot;

    /// <summary>
    /// Carries a completion from OnActivityChanged to the next OnEnabled, which clears it before
    /// raising OnCompleted, so one completion is announced once.
    /// </summary>
    private bool _shouldTriggerCompletedEventOnEnable;

    protected override void OnCreated()
    {
        // Registered here and removed in OnRemoved, not with enabling and disabling: the hidden
        // view needs this event to show itself again.
        GameEventChannel<ActivityChanged>.Instance.AddListener(OnActivityChanged);
        InfoButton?.onClick.Add(static () => new ActivityShowCurrentNotification().Raise());
        Entity.SetActive(false);
    }

    protected override void OnEnabled()
    {
        if (!_shouldTriggerCompletedEventOnEnable)
            return;
        _shouldTriggerCompletedEventOnEnable = false;
        OnCompleted.Raise();
    }

    protected override void OnRemoved() => GameEventChannel<ActivityChanged>.Instance.RemoveListener(OnActivityChanged);

    private void OnActivityChanged(ActivityChanged change)
    {
        if (change.Activity is not { Config.HudUseGeneric: true } activity)
        {
            Entity.SetActive(false);
            return;
        }
        var (config, state) = (activity.Config, activity.ProgressState);
        SpraycansRoot?.SetActive(config.HudShowSpraycans);
        UnavailableRoot?.SetActive(false);
        InProgressRoot.SetActive(!state.Completed);
        CompletedRoot.SetActive(state.Completed);
        // Set before SetActive(true), because OnEnabled reads it. A completion that is still
        // waiting isn't wiped out by a later change.
        _shouldTriggerCompletedEventOnEnable |= state.Completed;
        Entity.SetActive(true);
        if (state.Completed)
            ShowCompleted(config, state);
        else
            ShowProgress(config, state);
    }

    private void ShowCompleted(ActivityConfig config, ActivityProgressState state)
    {
        if (CompletedBar == null)
            return;
        Fill(CompletedBar, state);
        // Asked after filling, so the sound plays only if the new value has set the bar running.
        if (CompletedBar.IsRunning)
            config.completedActivityAudioEvent?.PlayOneShot();
    }

    private void ShowProgress(ActivityConfig config, ActivityProgressState state)
    {
        InProgressImage.Sprite = config.ObjectiveIconInProgress;
        InProgressText.Text = string.Format(CultureInfo.InvariantCulture, config.HudInProgressTextFmt, state.CurrentValue, state.TargetValue);
        if (ProgressBar != null)
            Fill(ProgressBar, state);
        // Comes last, when the new text and icon are in place and their sizes count.
        ObjectUtilities.RebuildUiLayout(InProgressRoot);
    }

    private static void Fill(SteppedProgressBar bar, ActivityProgressState state)
    {
        // The total goes first, so that the value is set against the steps of this activity and
        // not of the one before.
        bar.SetTotal(state.TargetValue);
        bar.SetValue(state.CurrentValue);
    }
}
