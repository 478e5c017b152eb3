/*
 * Shows one question with three levels and completes with GoBack or Continue. The chosen level is
 * not passed on, so the caller can't tell the three buttons apart.
 */
namespace Vorn.Project;

public enum FineTuneViewResult { GoBack, Continue }

/// <summary>Asks how well the child reads. All three answers lead on: the words find their level by themselves.</summary>
public sealed class FineTuneViewController(ScreenViewController screenViewController, FineTuneView template)
{
    private const string kRemoteConfig_FineTuneHeaderText = "FineTune_HeaderText";

    public Task<FineTuneViewResult> OpenFineTuneViewAsync(CancellationToken ct) => screenViewController.AskAsync<FineTuneView, FineTuneViewResult>(template, (view, answer) =>
    {
        var texts = view.FineTuneViewSettings;
        // The remote text, looked up with the authored one at hand, is put into the authored
        // format, which therefore needs a {0} to show it.
        view.HeaderLabel.Text = string.Format(texts.FineTuneViewHeaderTextFormat, RemoteSettings.GetText(kRemoteConfig_FineTuneHeaderText, texts.FineTuneViewHeaderText));
        view.BackButton.onClick.Add(() => answer(FineTuneViewResult.GoBack));
        foreach (var level in (VornButton[])[view.BeginnerButton, view.IntermediateButton, view.AdvancedButton])
            level.onClick.Add(() => answer(FineTuneViewResult.Continue));
    }, ct);
}
