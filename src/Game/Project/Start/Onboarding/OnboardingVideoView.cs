/*
 * Shows one of three things at a time, the wheel, the film or the sentence about the failure, and
 * runs the timed waits between them. The controller drives it: it shows the wheel, starts the
 * longest wait, and then either shows the film or starts the failure routine. Both failure
 * routines end in FailThen, which leaves the sentence up for a while before it calls back.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>The film that shows a new family what the game is. While it loads a wheel turns; when it doesn't come, a sentence says so.</summary>
public sealed class OnboardingVideoView : ScreenView
{
    [Authored] public VornButton BackButton = null!;
    [Authored] public VornButton SkipVideoButton = null!;
    [Authored] public Entity VideoObject = null!;
    [Authored] public Entity LoadingSpinner = null!;
    [Authored] public Entity VideoUnavailableText = null!;
    [Authored] private float _waitAfterFailureDuration = 2;
    [Authored] private float _maxWaitBeforeDefaultingToFailureDuration = 20;
    [Authored] private float _minTimeSpentLoading = 3;

    private float _timeSpentLoading;

    public VideoPlayer VideoPlayer { get; } = new();

    public void SetLoadingElementsActive() => Show(LoadingSpinner);

    public void SetVideoActive()
    {
        // Needs the player's picture, so it is called from Prepared and not earlier.
        VideoObject.Get<Image>()!.Sprite = new(VideoPlayer.Picture!);
        Show(VideoObject);
    }

    public void SetLoadingFailed() => Show(VideoUnavailableText);

    public void StartMaxWaitForVideoLoadRoutine(Action callback) => Start(WaitAndCallback(_maxWaitBeforeDefaultingToFailureDuration, () => FailThen(callback)));

    /// <summary>
    /// Keeps the wheel from flashing by. With the defaults, a failure after 1 second waits 2 more,
    /// one after 5 seconds waits 0; then the sentence stays for 2 seconds before the callback.
    /// </summary>
    public void StartFailedToLoadVideoRoutine(Action callback) => Start(WaitAndCallback(Math.Max(0, _minTimeSpentLoading - _timeSpentLoading), () => FailThen(callback)));

    protected override void OnFrame()
    {
        if (LoadingSpinner.Active)
            _timeSpentLoading += Time.Delta;
    }

    protected override void OnRemoved() => VideoPlayer.Dispose();

    private void FailThen(Action callback)
    {
        SetLoadingFailed();
        Start(WaitAndCallback(_waitAfterFailureDuration, callback));
    }

    private static IEnumerator WaitAndCallback(float seconds, Action callback)
    {
        yield return Wait.Seconds(seconds);
        callback();
    }

    private void Show(Entity shown)
    {
        foreach (var element in (Entity[])[VideoObject, LoadingSpinner, VideoUnavailableText])
            element.SetActive(element == shown);
    }
}
