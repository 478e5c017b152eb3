namespace Vorn.Project;

/// <summary>Shows how far the download of the day's words is, and may ask before it begins.</summary>
public sealed class WordEngineAssetPrefetcherView : ScreenView
{
    [Authored] public VornButton? DownloadButton;
    [Authored] public Entity? DownloadPromptRoot;
    [Authored] public Label? DownloadPromptAmountText;
    [Authored] public string DownloadPromptAmountTextFmt = "{0:0.0} MB";
    [Authored] public Entity? DownloadingStatusRoot;
    [Authored] public Label? DownloadingStatusText;
    [Authored] public string DownloadingStatusTextFmt = "{0}/{1}";
    [Authored] public Slider? DownloadProgresSlider;
    [Authored] public bool AutomaticallyStartDownload = true;

    /// <param name="value">0 to 1.</param>
    public void ReportProgress(float value)
    {
        if (DownloadProgresSlider != null)
            DownloadProgresSlider.Value = value;
    }
}
