/*
 * Fades the alpha of an image to one of two set targets, in a routine that moves on once a frame.
 * FadeIn and FadeOut share Fade, which stops the running routine before it starts another.
 */
using System.Collections;

namespace Vorn.Core;

/// <summary>Fades an image in and out.</summary>
[Needs(typeof(Image))]
public sealed class FadeBehaviour : Component
{
    private const float ShortestFade = 0.05f;

    [Authored] private Image? _image;
    [Authored] private float _fadeInTargetAlpha = 1;
    [Authored] private float _fadeInTime = 0.25f;
    [Authored] private float _fadeOutTargetAlpha;
    [Authored] private float _fadeOutTime = 0.25f;

    private Routine? _running;

    protected override void OnCreated() => _image ??= Get<Image>();

    protected override void OnDisabled() => _running?.Stop();

    public void FadeIn() => Fade(_fadeInTargetAlpha, _fadeInTime);

    public void FadeOut() => Fade(_fadeOutTargetAlpha, _fadeOutTime);

    private void Fade(float alpha, float seconds)
    {
        if (!Entity.ActiveInScene)
            return;
        _running?.Stop();
        // The lower limit keeps the division in FadeTo away from zero; a set time of 0 takes 0.05
        // seconds.
        _running = Start(FadeTo(_image!, alpha, MathF.Max(ShortestFade, seconds)));
    }

    private static IEnumerator FadeTo(Image image, float alpha, float seconds)
    {
        // Starts from the present colour, so a fade broken off at alpha 0.4 is continued from 0.4
        // without a jump.
        var start = image.Color;
        for (var time = 0f; time < seconds; time += Time.Delta)
        {
            image.Color = start.WithAlpha(float.Lerp(start.A, alpha, Math.Clamp(time / seconds, 0, 1)));
            yield return null;
        }
        image.Color = start.WithAlpha(alpha);
    }
}
