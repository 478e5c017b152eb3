/*
 * Shows a header and a text from the config and waits for its one button. Continue is the only
 * answer there is, so the finished task says no more than that the parent pressed on, and
 * TrackingPrePromptFlow awaits it without using the result.
 */
namespace Vorn.Project;

/// <summary>Tells a parent what the system is about to ask.</summary>
public sealed class TrackingPrePromptView : ScreenView
{
    [Authored] public VornButton ContinueButton = null!;
    [Authored] public Label HeaderLabel = null!;
    [Authored] public Label DescriptionLabel = null!;
}

public sealed class TrackingPrePromptViewConfig : Asset
{
    [Authored] public string HeaderText = "Welcome to Rovlex";
    [Authored]
    public string DescriptionText =
        "We can send you personalized updates on your child's progress if you allow tracking.\n\nWe will never serve ads in the game or sell your data.";
}

public enum TrackingPrePromptResult { Continue }

public sealed class TrackingPrePromptViewController(ScreenViewController screenViewController, TrackingPrePromptView template, TrackingPrePromptViewConfig config)
{
    /// <summary>
    /// The texts are set while the screen is being wired, so they are in place before it can be
    /// seen.
    /// </summary>
    public Task<TrackingPrePromptResult> OpenTrackingPrePromptView(CancellationToken ct) =>
        screenViewController.AskAsync<TrackingPrePromptView, TrackingPrePromptResult>(template, (view, answer) =>
        {
            (view.HeaderLabel.Text, view.DescriptionLabel.Text) = (config.HeaderText, config.DescriptionText);
            view.ContinueButton.onClick.Add(() => answer(TrackingPrePromptResult.Continue));
        }, ct);
}
