namespace Vorn.Project;

/// <summary>Shows at the end of an activity how far the day's stars have come.</summary>
public sealed class CompleteWordActivityOverlayController
{
    private readonly CompleteWordActivityOverlay _completeWordActivityOverlayInstance;
    private readonly WordActivityController _words;
    private readonly GameConfig _gameConfig;
    private readonly RewardTrackProfileController _rewardTrack;
    private Action? _currentOnDone;

    public CompleteWordActivityOverlayController(CompleteWordActivityOverlay template, WordActivityController words, GameConfig gameConfig, RewardTrackProfileController rewardTrack)
    {
        (_words, _gameConfig, _rewardTrack) = (words, gameConfig, rewardTrack);
        _completeWordActivityOverlayInstance = Instantiate(template);
        KeepAcrossScenes(_completeWordActivityOverlayInstance.Entity);
        _completeWordActivityOverlayInstance.Entity.SetActive(false);
    }

    /// <summary>The bar lies at the upper edge from now on, or no longer.</summary>
    public event Action<bool>? OnBarShown;

    public bool CanShowAnythingWith(ActivityData data) =>
        data.Activity != null && (data.Activity.ProgressState.Completed || !data.DoesActivityAwardStarProgress || _words.HasStarProgress);

    /// <param name="onDone">After the overlay, or at once when there is nothing to show.</param>
    /// <param name="canConsume">False leaves the new stars for a later showing; the callback waits for it.</param>
    public void ShowWordActivityCompletion(ActivityData data, Action? onDone, bool canConsume = true)
    {
        _currentOnDone = onDone;
        if (!CanShowAnythingWith(data))
        {
            Log.Info($"Couldnt show anything for {data.Activity?.ActivityType ?? ActivityType.None}");
            ClearOverlayAndSignalOnDone(signalOnDone: true);
            return;
        }
        if (!canConsume)
            return;
        var hadProgress = _words.TryConsumeStarProgressData(out var progress);
        var showsBar = data.DoesActivityAwardStarProgress;
        if (showsBar && !hadProgress)
        {
            Log.Warning("WordActivityCompletionOverlay unable to find progress despite parsed activity should have given some. Bailing because unable to show anything.");
            ClearOverlayAndSignalOnDone(signalOnDone: true);
            return;
        }
        var overlay = _completeWordActivityOverlayInstance;
        overlay.Entity.SetActive(true);
        overlay.Progressbar.Entity.SetActive(showsBar);
        OnBarShown?.Invoke(showsBar);
        if (showsBar)
            overlay.RewardItemDisplayWidget.SetItem(_rewardTrack.GetCurrentDailyPrizeReward(), _gameConfig);
        overlay.StartShowRoutine(showsBar, hadProgress, _gameConfig.DailyActivities.WordCompletedFormat, progress, () => ClearOverlayAndSignalOnDone(signalOnDone: true));
    }

    public void ClearOverlayAndSignalOnDone(bool signalOnDone)
    {
        _completeWordActivityOverlayInstance.StopShowRoutine();
        _completeWordActivityOverlayInstance.Entity.SetActive(false);
        OnBarShown?.Invoke(false);
        // Forgotten first: what follows may lead here again.
        var onDone = _currentOnDone;
        _currentOnDone = null;
        if (signalOnDone)
            onDone?.Invoke();
    }
}
