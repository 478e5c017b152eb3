/*
 * Owns one overlay that is made once, kept across scenes and used again for each star. Showing it
 * resets the star, starts the Play coroutine on the overlay and calls back when the flight is
 * over. Hide breaks the flight off without calling back.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>Plays a star's way from the middle of the screen into the balance.</summary>
public sealed class StarOverlayController
{
    private readonly StarOverlay _overlay;
    /// <summary>
    /// The star's authored look, read before any flight, because the tweens change its position,
    /// scale and alpha for good.
    /// </summary>
    private readonly (Vector3 Position, Vector3 Scale, Color Color) _star;

    public StarOverlayController(StarOverlay template, WordStreakController wordStreak)
    {
        _overlay = Instantiate(template);
        KeepAcrossScenes(_overlay.Entity);
        _overlay.WordStreakProgressWidget.Initialize(wordStreak);
        _star = (_overlay.Star.Transform.LocalPosition, _overlay.Star.Transform.LocalScale, _overlay.Star.Color);
        Hide();
    }

    /// <param name="currentStarCount">With the new star.</param>
    public void ShowStarOverlay(int currentStarCount, Action onDone)
    {
        var star = _overlay.Star.Transform;
        (star.LocalPosition, star.LocalScale, _overlay.Star.Color) = _star;
        _overlay.StarShine.Entity.SetActive(true);
        // The new star isn't counted until it lands: for a count of 5 the balance shows 4 here,
        // and Play sets it to 5.
        _overlay.StarBalanceDisplay.IconValueView!.SetAmount(currentStarCount - 1);
        _overlay.Entity.SetActive(true);
        _overlay.WordStreakProgressWidget.DisplayStreakProgress();
        _overlay.Start(Play(currentStarCount, onDone));
    }

    /// <summary>Over a wall that has just been painted.</summary>
    public void ShowStarOverlayWithGraffitiCloud(int collectedStarCount, Action onDone)
    {
        _overlay.GraffitiCloud.SetActive(true);
        ShowStarOverlay(collectedStarCount, () =>
        {
            onDone();
            _overlay.GraffitiCloud.SetActive(false);
        });
    }

    /// <summary>Whoever waited for the end waits no longer.</summary>
    public void Hide()
    {
        _overlay.GraffitiCloud.SetActive(false);
        // Position and scale are tweened on the transform, alpha on the star itself, so both have
        // to be stopped.
        Tweens.KillAll(_overlay.Star.Transform);
        Tweens.KillAll(_overlay.Star);
        _overlay.Entity.SetActive(false);
    }

    private IEnumerator Play(int count, Action onDone)
    {
        var (star, balance, seconds) = (_overlay.Star, _overlay.StarBalanceDisplay, _overlay.StarAnimationDuration);
        _overlay.SignalOnShown();
        yield return Wait.Seconds(_overlay.InitialWaitTime);
        _overlay.StarShine.Entity.SetActive(false);
        star.Transform.TweenPosition(_overlay.StarBalanceDisplayIconTransform.Position, seconds);
        star.Transform.TweenScale(_overlay.StarTargetScale, seconds);
        star.TweenAlpha(0, seconds);
        // The three tweens run side by side, so one wait covers them.
        yield return Wait.Seconds(seconds);
        balance.SignalOnHighlight();
        balance.IconValueView!.SetAmount(count);
        yield return Wait.Seconds(_overlay.StarAddedWaitTime);
        balance.SignalOnRemoveHighlight();
        // Hidden before the callback, so that a callback which shows the overlay again isn't
        // undone here.
        _overlay.Entity.SetActive(false);
        onDone();
    }
}
