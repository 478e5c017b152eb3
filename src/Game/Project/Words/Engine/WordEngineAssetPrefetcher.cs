/*
 * Finds out which files the practices still need, asks or begins by itself in a popup, and
 * downloads them. PrefetchWordsAsync runs the steps in order: Prepare fills the popup and
 * completes the start task, DownloadAsync repeats the download through failures, and Report,
 * called while files arrive, moves the bar and the text. The view and the counters are fields that
 * these steps share, so an instance handles one run at a time.
 */
using System.Diagnostics;
using System.Globalization;
using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>Sees to it that everything the day's practices say is on this device, with a popup when there is something to fetch.</summary>
public sealed class WordEngineAssetPrefetcher(
    WordEngineAssetManager assetManager, ScreenViewController screenViewController, PopupViewController popupViewController,
    WordEngineAssetPrefetcherView viewTemplate, ProjectAnalytics analytics)
    : IProgress<HttpUtilities.FetchFileProgress>
{
    /// <summary>
    /// The second disk failure within one run ends it; the first still leads to the retry popup.
    /// </summary>
    private const int MostDiskFailures = 2;
    private const float BytesPerMegabyte = 1024 * 1024;

    private WordEngineAssetPrefetcherView? _viewInstance;
    private int _totalFilesExpected;
    private int _chunkFilesExpected;
    private int _downloadedFilesPrevious;
    private int _downloadedFiles;

    public async Task PrefetchWordsAsync(IReadOnlyList<WordActivityContext> practices, CancellationToken token)
    {
        var files = assetManager.GetFilesToDownload(practices);
        if (files.Count == 0)
            return;

        // Completed by Prepare at once or by the download button, whichever way the view is set
        // up.
        var start = new TaskCompletionSource();
        screenViewController.PopupTemplate(viewTemplate, view => Prepare(view, WordEngineAssetManager.GetEstimatedAmountOfBytesToDownload(files), start));
        analytics.Onboarding("asset_download_popup");
        // Runs from before the prompt, so the reported duration includes the time until the button
        // is pressed.
        var stopwatch = Stopwatch.StartNew();
        await start.Task.WaitAsync(token);

        (_totalFilesExpected, _chunkFilesExpected, _downloadedFilesPrevious, _downloadedFiles) = (0, 0, 0, 0);
        if (await DownloadAsync(files, token))
            analytics.Onboarding_WithStepDuration("asset_download_completed", (float)stopwatch.Elapsed.TotalSeconds);
        screenViewController.Hide(_viewInstance!);
        _viewInstance = null;
    }

    public void Report(HttpUtilities.FetchFileProgress value)
    {
        // A report that comes when no view is held has nothing to draw on and is dropped.
        if (_viewInstance == null)
            return;
        // The largest total seen stands for the whole run. A smaller one means a new round whose
        // own count begins at 0 again. After 4 of 10 files, a report of 1 of 6 resets the previous
        // count, raises the sum to 5 and shows 5/10.
        if (value.TotalFiles > _totalFilesExpected)
            (_totalFilesExpected, _chunkFilesExpected) = (value.TotalFiles, value.TotalFiles);
        else if (value.TotalFiles < _chunkFilesExpected)
            (_chunkFilesExpected, _downloadedFilesPrevious) = (value.TotalFiles, 0);
        // One report adds one file at most, and a repeated count adds nothing.
        if (value.DownloadedFiles > _downloadedFilesPrevious)
        {
            _downloadedFilesPrevious = value.DownloadedFiles;
            _downloadedFiles++;
        }
        _viewInstance.ReportProgress((float)_downloadedFiles / _totalFilesExpected);
        if (_viewInstance.DownloadingStatusText is { } status)
            status.Text = string.Format(CultureInfo.InvariantCulture, _viewInstance.DownloadingStatusTextFmt, _downloadedFiles, _totalFilesExpected);
    }

    /// <summary>False when this device can't keep the files: the game goes on without them.</summary>
    private async Task<bool> DownloadAsync(List<HttpUtilities.FetchFileInfo> files, CancellationToken token)
    {
        // Only disk failures are counted, and a network failure in between does not reset them.
        // Network failures are retried without limit, and cancellation leaves the loop as an
        // exception.
        for (var diskFailures = 0; ;)
        {
            try
            {
                await assetManager.PrefetchWordDataAssetsAsync(files, this, token);
                return true;
            }
            catch (NetworkException)
            {
                await popupViewController.OpenAcceptPopupAsync("Please check your internet connection and retry");
            }
            catch (IOException failure)
            {
                if (++diskFailures == MostDiskFailures)
                {
                    Log.Exception(failure);
                    return false;
                }
                await popupViewController.OpenAcceptPopupAsync(
                    "Unable to download assets. Check that you have enough space free on your device and try again", "Download Error", "Retry");
            }
        }
    }

    private void Prepare(WordEngineAssetPrefetcherView view, int bytes, TaskCompletionSource start)
    {
        _viewInstance = view;
        // With the view's default format, 3,145,728 bytes read as 3.0 MB.
        if (view.DownloadPromptAmountText is { } amount)
            amount.Text = string.Format(CultureInfo.InvariantCulture, view.DownloadPromptAmountTextFmt, bytes / BytesPerMegabyte);
        ShowPrompt(view, !view.AutomaticallyStartDownload);
        if (view.AutomaticallyStartDownload)
            start.SetResult();
        else
            view.DownloadButton?.onClick.Add(() =>
            {
                ShowPrompt(view, false);
                start.TrySetResult();
            });
    }

    private static void ShowPrompt(WordEngineAssetPrefetcherView view, bool isPrompt)
    {
        view.DownloadPromptRoot?.SetActive(isPrompt);
        view.DownloadButton?.Entity.SetActive(isPrompt);
        view.DownloadingStatusRoot?.SetActive(!isPrompt);
    }
}
