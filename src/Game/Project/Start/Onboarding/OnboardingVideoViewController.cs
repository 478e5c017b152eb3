/*
 * Plays the onboarding film and reports how it ended. The player's events and the two buttons all
 * lead to the local Answer, which notes the seconds watched and completes the screen. After that
 * the result, the address and the seconds go to the analytics.
 */
namespace Vorn.Project;

public enum OnboardingVideoViewResult { Finished, Failed, Skipped, GoBack }

public sealed class OnboardingVideoViewController(ScreenViewController screenViewController, OnboardingVideoView template, ProjectAnalytics analytics, string? videoUrl)
{
    public async Task<OnboardingVideoViewResult> OpenOnboardingVideoViewAsync(CancellationToken ct)
    {
        var secondsWatched = 0f;
        var result = await screenViewController.AskAsync<OnboardingVideoView, OnboardingVideoViewResult>(template, (view, answer) =>
        {
            var player = view.VideoPlayer;
            player.Address = videoUrl ?? "";
            view.SetLoadingElementsActive();
            // What becomes of a failure is decided by the waits below.
            player.Failed += message =>
            {
                Log.Error(message);
                view.StartFailedToLoadVideoRoutine(() => Answer(OnboardingVideoViewResult.Failed));
            };
            player.Prepared += () =>
            {
                // Stops the longest wait begun below; otherwise it would report a failure in the
                // middle of a running film.
                view.StopAllRoutines();
                view.SetVideoActive();
                player.Play();
            };
            player.Ended += () => Answer(OnboardingVideoViewResult.Finished);
            view.BackButton.onClick.Add(() => Answer(OnboardingVideoViewResult.GoBack));
            view.SkipVideoButton.onClick.Add(() => Answer(OnboardingVideoViewResult.Skipped));
            // With the view's defaults this callback comes after about 22 seconds: 20 of waiting
            // and 2 with the sentence on screen.
            view.StartMaxWaitForVideoLoadRoutine(() =>
            {
                Log.Error($"Onboarding video failed to prepare without error from VideoPlayer, after max-configured wait duration. Shouldn't happen - empty URL can cause this.\nURL of video attempted to load: '{videoUrl}'");
                Answer(OnboardingVideoViewResult.Failed);
            });
            // Comes last, so that no event of the player is raised before its handler is attached.
            player.Prepare();

            void Answer(OnboardingVideoViewResult given)
            {
                // Read before answering, because the view disposes the player when it is removed.
                secondsWatched = player.SecondsPlayed;
                answer(given);
            }
        }, ct);
        analytics.VideoOnboardingResults(result.ToString(), videoUrl ?? "", secondsWatched);
        return result;
    }
}
